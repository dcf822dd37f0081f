// The server's messages about the player's mounts, and queries by other features.
#include "config/data_list_manager.h"
#include "config/game_constants.h"
#include "config/text.h"
#include "features/mounts/mount_activity.h"
#include "features/mounts/mount_list.h"
#include "features/mounts/panel_mount_activity.h"
#include "features/mounts/panel_mount_level.h"
#include "features/mounts/panel_mount_new.h"
#include "features/mounts/pet_info.h"
#include "features/pet_tree/pet_tree.h"
#include "features/pets/pet_list.h"
#include "features/welfare/holiday.h"
#include "net/messages/mounts.h"
#include "net/questions.h"
#include "net/requests/mounts.h"
#include "notify/red_event_manager.h"
#include "player/actor_info.h"
#include "player/card_info.h"
#include "player/currencies.h"
#include "player/inventory.h"
#include "player/player.h"
#include "scene/map_manager.h"
#include "scene/sound.h"
#include "ui/message_box.h"
#include "ui/notices.h"
#include "ui/purchase.h"
#include "ui/ui.h"

namespace PLAYER {

// The three values are static in PetInfo and hold for all mounts at once. Whoever needs the old
// ones must read them before this call, as OnMountLevel does.
void InitMount(const PKS_ZC_PET_MOUNTS_STRENGTHEN& m) {
  PetInfo::exp = m.Exp;
  PetInfo::propLevel = m.Level;
  PetInfo::immuneLevel = m.StarLevel;
}

// True when a further level exists, the stars reach what that level asks, and at least one piece
// of some material is held. If the next level's row asks for 3 stars, 2 stars give false whatever
// the player holds.
bool MountCondition1() {
  return PetInfo::HasNextLevel() && PetInfo::immuneLevel >= PetInfo::ImmuneLevelLimit() &&
         std::ranges::any_of(GetMountLvMaterial(), [](auto& item) { return item->CurrentCount() >= 1; });
}
bool MountCondition2() {
  // At the last star ImmuneNextLevel stays at the current one, so a row can still be found; IsOver
  // is what rules that case out below.
  Row star = DataListManager::inst.GetData("PetMountImmune", PetInfo::ImmuneNextLevel());
  auto holds = [&](const char* id, const char* count) {
    auto item = GetCardByID(star.GetInt(id));
    // An item that can't be found counts as not held, even where the row asks for none.
    return item && item->CurrentCount() >= star.GetInt(count);
  };
  // The row is tested first, so that none of its cells, nor the lambda that reads them, is used
  // when it is missing.
  return star && !PetInfo::IsOver() && HeldCoin(CurrenciesType::GOLD) >= star.GetInt("Cost") &&
         holds("ItemID1", "Num1") && holds("ItemID2", "Num2");
}

bool IsHolidayMountDue() {
  // The first holiday mount in the order of the tree decides alone; later ones aren't looked at.
  for (auto& [id, mount] : PetTree::Pets)
    if (GameManager::IsHolidayMount(mount->ConditionKVP().first)) return mount->OtherCondition() && !mount->IsHave;
  return false;
}

bool ToggleRide(const PetInfo& mount) {
  const bool ridden = mount.IsRidden();
  // Only getting off is tied to a town; getting on isn't checked here.
  if (ridden && !MapManager::IsTown()) {
    UI::FloatingMessage("CantDismount");
    return false;
  }
  SaveCurPlayerDir();
  // The request carries the opposite of the present state, which itself isn't changed here. True
  // therefore means that the request went out, not that the server agreed.
  NET::GAME_REQ::Request_Mount(mount.ID(), !ridden, current_character_Id);
  return true;
}

// --- answers

static bool RedrawIfShown(std::string_view screen) {
  const bool shown = UI::IsPanelVisible(screen);
  if (shown) UI::FindPanel(screen)->Invalidate();
  return shown;
}

static void OnMountActivated() {
  // The answer has no mount in it, so the ID comes from the question that it belongs to. There may
  // be none; then no mount is marked, but the screens are still redrawn.
  const auto id = NET::AnsweredAbout();
  if (id)
    if (auto mount = PetTree::Pets.Find(*id)) (*mount)->IsHave = true;
  RedrawIfShown("Panel_MountNew");
  RedrawIfShown("Panel_ChristmasActivity");
  RedEventManager::Raise(RedEvent::ChristmasMount);
  const auto offered = MountActivityManager::curPetInfo;
  // The offer closes only if the activated mount is the one on offer. A missing ID equals no
  // mount's ID, so the panel then stays open.
  if (UI::IsPanelVisible<Panel_MountActivity>() && offered && offered->ID() == id) {
    UI::HidePanel<Panel_MountActivity>();
    UI::FloatingMessage("PackBuySuccess");
  }
}

void OnActivateMounts(const PKS_ZC_ACTIVATE_MOUNTS& m) {
  using enum PKS_ZC_ACTIVATE_MOUNTS::RESULT;
  switch (m.Result) {
    case SUCCESS: OnMountActivated(); break;
    case DIAMOND_ERROR: UI::AskToPay(TEXT::LABEL("BuyDiamond")); break;
    case VIP_LEVEL_ERROR:
      UI::MessageBox_YesNo(TEXT::LABEL("VIPLevelNotEnough"), "MESSAGE_YES", "MESSAGE_NO", UI::PayBoxCallBack,
                           SOUND_PATH::BuyFaild);
      break;
    case FAIL: UI::FloatingMessage("ActivateMountFail"); break;
    case GOLD_ERROR: UI::FloatingMessage("NOTENOUGH_GOLD"); break;
    case LEADER_ERROR: UI::FloatingMessage("NeedCampLeader"); break;
    case LEVEL_ERROR: UI::FloatingMessage("LackLevel"); break;
    default: break;
  }
}

void OnUpdateMounts(const PKS_ZC_UPDATE_MOUNT_PET_LIST& m) {
  for (auto& entry : m.Pets) {
    // The entry has to be added before the lookup below. A type that the tree lacks still gives
    // null and is skipped.
    AddPet(entry);
    auto mount = GetPetById(entry.TypeId);
    if (!mount) continue;
    mount->IsEquip = entry.EquipIndex != -1;
    mount->Level = entry.Level;
    // Each entry overwrites this, so the last one with a known type remains.
    if (auto me = CurrentActorInfo()) me->lastMount = mount->ID();
  }
  if (!m.Pets.empty()) RedrawIfShown("Panel_MountNew");
  RedrawIfShown("Panel_Attack");
}

void OnMounts(const PKS_ZC_PET_MOUNTS& m) {
  if (m.Result == PKS_ZC_PET_MOUNTS::RESULT::LEADER_ERROR) UI::FloatingMessage("NotCampLeader");
}

void OnMountLevel(const PKS_ZC_MOUNTS_STRENGTHEN_LEVEL& m) {
  if (m.Result != PKS_ZC_MOUNTS_STRENGTHEN_LEVEL::RESULT::SUCCESS) return;
  // InitMount overwrites the level, so the old one is kept to tell a new level from mere
  // experience: 4 to 5 plays the level-up sound and effect, 4 to 4 only the other sound.
  const int before = PetInfo::propLevel;
  InitMount(*m.Info);
  // With the panel closed the values are updated without sound or effect.
  if (!RedrawIfShown("Panel_MountLevel")) return;
  const bool raised = PetInfo::propLevel != before;
  SOUND::PlaySound(raised ? "Sound/system/sys_levelup" : SOUND_PATH::EquipReinforce_JiHuo);
  if (raised) UI::GetPanel<Panel_MountLevel>()->playEff();
}

void OnMountStar(const PKS_ZC_MOUNTS_STRENGTHEN_STAR& m) {
  if (m.Result != PKS_ZC_MOUNTS_STRENGTHEN_STAR::RESULT::SUCCESS) return;
  // Unlike with levels, this sound plays even when the panel is closed; only the effect needs it.
  SOUND::PlaySound("Sound/system/sys_levelup");
  InitMount(*m.Info);
  if (RedrawIfShown("Panel_MountLevel")) UI::GetPanel<Panel_MountLevel>()->playEff();
}

}  // namespace PLAYER

namespace NET::GAME_RES {

void OnActivateMounts(const PKS_ZC_ACTIVATE_MOUNTS& m) { PLAYER::OnActivateMounts(m); }
void OnUpdateMounts(const PKS_ZC_UPDATE_MOUNT_PET_LIST& m) { PLAYER::OnUpdateMounts(m); }
void OnMounts(const PKS_ZC_PET_MOUNTS& m) { PLAYER::OnMounts(m); }
void OnMountLevel(const PKS_ZC_MOUNTS_STRENGTHEN_LEVEL& m) { PLAYER::OnMountLevel(m); }
void OnMountStar(const PKS_ZC_MOUNTS_STRENGTHEN_STAR& m) { PLAYER::OnMountStar(m); }

}  // namespace NET::GAME_RES
