/*
 * Asks for one of three rankings of the open stage and draws it on the rank board. Select picks
 * the ranking, sends the request and starts a wait; the reply fills the lists in
 * FamilyDungeonManager, ends the wait and has the board refreshed, and Refresh draws from those
 * lists. For the summed damage, finishing a drag asks for a further page, which arrives by the
 * same path.
 */
#include "features/family/dungeon/stage_ranking.h"

#include "base/format.h"
#include "base/number.h"
#include "config/text.h"
#include "engine/controls/scroll_view.h"
#include "engine/core/describe.h"
#include "engine/widgets/draw_panel.h"
#include "engine/widgets/grid.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/family/family_info.h"
#include "features/ranks/panel_ranks.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "ui/list.h"
#include "ui/small_parts.h"
#include "ui/ui.h"
#include "ui/wait.h"

COMPONENT(ListItem_FamilyDungeonRankItem)
COMPONENT(ListItem_FamilyDungeonRankRes)

void ListItem_FamilyDungeonRankItem::Select(const std::string& parent, const std::string& child) {
  ListItem_RankItem::Select(parent, child);
  m_isNew = true;
  if (child == "FastPass") mMode = Mode::FastPass;
  if (child == "SingleDamage") mMode = Mode::SingleDamage;
  if (child == "FamilyDamage") mMode = Mode::FamilyDamage;
  // The callback belongs to the board, so one left by the summed ranking must go first; otherwise
  // a drag in another ranking would ask for its pages.
  auto& nextPage = UI::GetPanel<Panel_Ranks>()->OnDragFinishEvent;
  nextPage = nullptr;
  switch (mMode) {
    // Leaves before UI::Wait: no request was sent, so no reply would end the wait.
    case Mode::None: return;
    case Mode::FastPass: FamilyDungeonManager::RequestFastPassHistory(); break;
    case Mode::SingleDamage: FamilyDungeonManager::RequestSingleDamageHistory(); break;
    case Mode::FamilyDamage:
      FamilyDungeonManager::RequestFamilyDamageRank();
      nextPage = FamilyDungeonManager::RequestFamilyDamageHistory;
  }
  UI::Wait();
}

void ListItem_FamilyDungeonRankItem::Refresh() {
  using Manager = FamilyDungeonManager;
  using Place = ListItem_FamilyDungeonRankRes;
  constexpr int BestSingles = 10;
  bottom->SetActive(mMode == Mode::SingleDamage || mMode == Mode::FamilyDamage);
  // Without an own line the list takes its place.
  constexpr float ListHeight = 428, OwnLine = 80;
  // Without the own line the clip grows from 428 to 508 and its centre moves down by 40, half of
  // the gain. The upper edge therefore stays where it was and the list grows only downwards.
  const float more = bottom->Active() ? 0 : OwnLine;
  const auto view = list->object->Get<DrawPanel>();
  view->SetClip({0, -more / 2, view->Clip().z, ListHeight + more});
  if (mMode == Mode::FastPass) {
    FillList<Place>(grid, Manager::PassedFamily.Count(), [](auto& row, int i) { row.Init(Manager::PassedFamily[i]); });
  } else if (mMode == Mode::SingleDamage) {
    FillList<Place>(grid, Manager::SingleDamage.Count(),
                    [](auto& row, int i) { row.Init(Manager::SingleDamage[i], "FamilylDungeonSTop"); });
    const int rank = Manager::MSingleHis.Rank;
    // Only ranks 1 to 10 count as placed here; with 0 or 11 the own line says the player is beyond
    // the list.
    ShowOwnPlace(Manager::MSingleHis, rank >= 1 && rank <= BestSingles, "FamilylDungeonMSingle");
  } else if (mMode == Mode::FamilyDamage) {
    FillList<Place>(grid, Manager::TotalDamage.Count(),
                    [](auto& row, int i) { row.Init(Manager::TotalDamage.EntryAt(i).value, "FamilylDungeonMTotal"); });
    // In this ranking -1 alone means unplaced.
    ShowOwnPlace(Manager::MFamilyHis, Manager::MFamilyHis.Rank != -1, "FamilylDungeonMTotal");
  }
  // A newly chosen ranking starts at its top. The exchange clears the mark, so the refresh after a
  // later page leaves the scroll position alone.
  if (std::exchange(m_isNew, false)) list->Reset();  // but not for each further page
}

static std::string DamageLine(std::string_view format, std::uint64_t damage) {
  return Format(TEXT::LABEL(format), std::to_string(damage));
}

void ListItem_FamilyDungeonRankItem::ShowOwnPlace(const FamilyDungeonManager::DamageInfo& mine, bool ranked,
                                                  std::string_view format) {
  const auto me = PLAYER::CurrentActorInfo();
  const auto line = bottom->Get<RankRow>();
  // An unplaced player is passed as rank 0; the text below then says so in words, while the damage
  // is shown either way.
  line->Show(ranked ? mine.Rank : 0, me->name, "", true);
  line->Face()->Show(PLAYER::faceUrl, me->hudIcon);
  mLabels["Own1"]->SetText(TEXT::LABEL("ArenaMyRank") + (ranked ? ToText(mine.Rank) : TEXT::LABEL("JJCRankBeyond")));
  mLabels["Own2"]->SetText(DamageLine(format, mine.Damage));
}

void ListItem_FamilyDungeonRankRes::Init(const FamilyDungeonManager::PassFamilyInfo& place) {
  // A place without a family has only its rank. The crest, time and chief are left out and
  // Label_Note is switched on instead.
  const bool held = !place.FamilyName.empty();
  const auto row = object->Get<RankRow>();
  row->Show(place.Rank, place.FamilyName, held ? Format(TEXT::LABEL("PassTime"), place.PassTime.ToString()) : "");
  row->Face()->object->SetActive(false);
  Child("Sprite_Crest")->SetActive(held);
  Child<Sprite>("Sprite_Crest")->SetSpriteName(BannerOfFamily(place.FamilyName));
  Child<Label>("Label_Name")->SetText(held ? TEXT::LABEL("ZuZhang") + place.CheifName : "");
  Child("Label_Note")->SetActive(!held);
}

void ListItem_FamilyDungeonRankRes::Init(const FamilyDungeonManager::DamageInfo& place, std::string_view format) {
  const bool held = !place.Name.empty();
  const auto row = object->Get<RankRow>();
  // Held is tested before the uid, so that an empty place is never marked as the player's own.
  row->Show(place.Rank, place.Name, held ? DamageLine(format, place.Damage) : "",
            held && place.Uid == PLAYER::current_character_uid);
  row->Face()->object->SetActive(held);
  if (held) row->Face()->Show(place.faceUrl, place.Hud);
  Child("Sprite_Crest")->SetActive(false);
  Child<Label>("Label_Name")->SetText("");
  Child("Label_Note")->SetActive(!held);
}
