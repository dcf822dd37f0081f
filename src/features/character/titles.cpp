/*
 * Keeps the player's titles in step with the server and sends the wish to wear one. The messages
 * at the end fill PLAYER::titleDic, and SortTitle then restores its order, which has to happen
 * after every change because the map itself only keeps the order of insertion. TitlesChanged also
 * refreshes the role panel if it is visible.
 */
#include "features/character/titles.h"

#include "app/steps.h"
#include "base/format.h"
#include "base/log.h"
#include "config/data_list_manager.h"
#include "config/text.h"
#include "features/camps/camp_id.h"
#include "features/camps/camp_manager.h"
#include "features/character/panel_role_info.h"
#include "net/messages/character.h"
#include "net/requests/character.h"
#include "ui/notices.h"
#include "ui/ui.h"

Title::Title(int id, int isEquip) : id(id), isEquip(isEquip), data(DataListManager::inst.GetData("Title", id)) {}

Color TitleOutline(const Row& title) {
  constexpr std::pair<std::string_view, std::uint32_t> kColours[] = {
      {"green", 0x477030}, {"blue", 0x639FDB}, {"purple", 0x917FE3}, {"orange", 0xBF6230}, {"gold", 0x948A00}};
  for (auto [name, rgb] : kColours)
    if (name == title.Get("effcolor")) return Color::Hex(rgb);
  // Black stands for a missing or unlisted effcolor.
  return {0, 0, 0};
}

OrderedMap<int, Title> PLAYER::titleDic;
void CharacterEnd::Titles() { PLAYER::titleDic.Clear(); }

static void SortTitle() {
  std::vector<Title> titles;
  for (auto& [id, title] : PLAYER::titleDic) titles.push_back(title);
  // False sorts before true, so a worn title of order 9, (false, 9), comes before an unworn one of
  // order 1, (true, 1). Equal keys keep their earlier order.
  std::ranges::stable_sort(titles, {}, [](const Title& title) { return std::pair(!title.IsWorn(), title.Order()); });
  PLAYER::titleDic.Clear();
  for (auto& title : titles) PLAYER::titleDic.Set(title.id, title);
}
static void TitlesChanged() {
  SortTitle();
  if (UI::IsPanelVisible<Panel_RoleInfo>()) UI::GetPanel<Panel_RoleInfo>()->Refresh();
}

// Changes only the local state and sends nothing; an id the player doesn't have is ignored.
void PLAYER::TakeOffTitle(int titleID) {
  auto title = titleDic.Find(titleID);
  if (!title) return;
  title->isEquip = Title::kNotWorn;
  TitlesChanged();
}

bool PLAYER::WearOrTakeOffTitle(int titleID) {
  constexpr int kLeaderOfCamp = 100;  // plus the camp
  // Title 101 gives camp 1; ids whose difference is no camp skip both leader checks.
  if (int camp = titleID - kLeaderOfCamp; CampId::IsCamp(camp)) {
    if (auto mine = CampManager::CurCamp(); !mine || mine->ID != camp) {
      UI::FloatingBox(Format(TEXT::MESSAGE("NotThisCampLeader"), camp == CampId::Freedom ? "自由联盟" : "皇家卫队"));
      return false;
    }
    if (!CampManager::IsCampLeader) {
      UI::FloatingMessage("NotCampLeader");
      return false;
    }
  }
  // True means only that the request went out. The map stays as it is until an answer changes it.
  NET::GAME_REQ::Request_EquipTitle(titleID);
  return true;
}

namespace NET::GAME_RES {

void OnTitleList(const PKS_ZC_TITLE_LIST& m) {
  // Titles are added or overwritten by id; those absent from the message stay in the map.
  for (auto& title : m.Titles) PLAYER::titleDic.Set(title.Id, Title(title.Id, title.EquipIndex));
  SortTitle();
}

void OnUpdateTitle(const PKS_ZC_UPDATE_TITLE& m) {
  if (m.CoverId > 0) PLAYER::titleDic.Remove(m.CoverId);
  const Title title(m.Titles->Id, m.Titles->EquipIndex);
  // Must be asked before the Set below, after which every title would count as known. A title that
  // merely changes its worn state thus brings no tip.
  if (!PLAYER::titleDic.Contains(title.id))  // above the effect of the quest or level that earned it
    UI::FloatingBox(Format(TEXT::MESSAGE("ObtainTitleTip"), title.data.Name()), {.layerName = "UI_Overstory"});
  PLAYER::titleDic.Set(title.id, title);
  TitlesChanged();
}

void OnEquipTitleFailed(const PKS_ZC_EQUIP_TITLE_FAILED& m) {
  constexpr std::pair<int, const char*> kReasons[] = {{67, "TitleNotFir"},
                                                      {68, "CampNotLeader"},
                                                      {79, "TitleNoMarried"},
                                                      {81, "TitleMarriageTimeError"},
                                                      {85, "HappyRankSecond"}};
  LogInfo(Format("The title can't be worn: {0}", m.result));
  // A result that isn't in the list is logged above but shows the player nothing.
  for (auto [result, key] : kReasons)
    if (result == m.result) UI::FloatingMessage(key);
}

}  // namespace NET::GAME_RES
