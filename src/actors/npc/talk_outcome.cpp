// What a talk leads to: quests are handed in, somebody's services are used, fights begin.
#include "actors/actor.h"
#include "actors/npc/panel_interaction_info.h"
#include "app/steps.h"
#include "base/format.h"
#include "base/text.h"
#include "config/text.h"
#include "engine/widgets/grid.h"
#include "features/dungeons/dungeon_info.h"
#include "features/dungeons/dungeon_rewards.h"
#include "features/dungeons/panel_dungeon_stage.h"
#include "features/quests/quest_manager.h"
#include "features/shop/panel_shop_new.h"
#include "net/requests/dungeons.h"
#include "net/requests/quests.h"
#include "player/bag.h"
#include "player/function_router.h"
#include "player/limit_id.h"
#include "player/player.h"
#include "ui/message_box.h"
#include "ui/notices.h"
#include "ui/panel_stack.h"
#include "ui/rewards.h"
#include "ui/ui.h"

using NET::GAME_REQ::QuestComplete;

// Only keeps the two values: OpenDungeonMap passes them on once the reward button is clicked in
// map mode.
void Panel_Interaction_Info::SetDungeonMapInfo(int page, int type) {
  mMapPage = page;
  mMapType = type;
}

// The player has left the talk: stop following the quest that led here, or it would lead back at once.
void Panel_Interaction_Info::OnButtonClose() {
  RunSteps(Moment::JourneyOff);
  OnCloseBtnClick();
}

// --- quests

bool Panel_Interaction_Info::IsTrigger(const Shared<Quest>& quest) const {
  // The test for an empty name keeps somebody nameless from matching a quest that has no
  // complete_trigger. Null quests are turned down here too, so callers may pass them.
  return quest && !mNPCData.Name().empty() && quest->data.Get("complete_trigger") == mNPCData.Name();
}
bool Panel_Interaction_Info::CanHandIn(const Shared<Quest>& quest) const {
  return IsTrigger(quest) && quest->IsComplete && quest->CanShow();
}
Shared<Quest> Panel_Interaction_Info::TreasureQuest() const {
  return QuestManager::GetCompleteTreasureQuestByNPCName(mNPCData.Name());
}

// "6:1003": this one is to be fought, in that dungeon.
static int DungeonOf(const Quest& quest) {
  constexpr int kChallenge = 6;
  // "6:1003" gives 1003, while "5:1003" or a lone "6" gives 0, which callers take as no fight.
  auto guide = SplitInts(quest.data.Get("Guide"), ":");
  return guide.size() > 1 && guide[0] == kChallenge ? guide[1] : 0;
}
// Doesn't ask whether the quest is complete; mQuestComplete looks at that first and fights only if
// it isn't.
bool Panel_Interaction_Info::IsChallenge() const {
  auto main = QuestManager::curMainQuest;
  return IsTrigger(main) && DungeonOf(*main) != 0;
}

void Panel_Interaction_Info::ShowRewards() {
  // The main quest counts only when it can be handed in, but a side quest of this person shows its
  // rewards before it is complete. A treasure quest comes last, and without any quest the list is
  // filled with nothing.
  auto quest = CanHandIn(QuestManager::curMainQuest) ? QuestManager::curMainQuest
               : IsTrigger(curBrunchQuest)           ? curBrunchQuest
                                                     : TreasureQuest();
  FillRewards(RewardGrid(), quest ? UI::RewardsOf(quest->RewardList) : std::vector<UI::Reward>());
}
Ptr<Object> Panel_Interaction_Info::RewardGrid() const { return (mLeftMode ? mLeft : mRight)->FindDeep("RewardGrid"); }

// Equipment and money need no room in the bag.
static int GetQuestRewardCnt(const Row& row) {
  using enum PLAYER::RewardInfo::RewardType;
  // Counts entries, not amounts: one entry for an item and one for a pet make 2, however many
  // pieces the first one gives. Text that can't be parsed isn't counted.
  auto rewards = PLAYER::GetRewardList(row, "Reward");
  return static_cast<int>(std::ranges::count_if(rewards, [](const std::string& text) {
    auto reward = PLAYER::ParseReward(text);
    return reward && (reward->Type == FASHION || reward->Type == ITEM || reward->Type == PET);
  }));
}

void Panel_Interaction_Info::OnGetRewardClick() {
  // This only starts a delayed routine, so the quests below are dealt with before the map appears.
  if (mMapMode) OpenDungeonMap();
  CheckQuestDone();
}

// The row of rewards serves only to work out the room needed; handIn does the work and finds its
// quest itself. With enough room it runs at once. Otherwise the player chooses between clearing
// the bag, which leaves the quest unfinished for now, and handing in all the same.
void Panel_Interaction_Info::HandInOrAsk(const Row& rewards, void (Panel_Interaction_Info::*handIn)()) {
  if (PLAYER::CheckPackageVolume(GetQuestRewardCnt(rewards))) {
    (this->*handIn)();
    return OnCloseBtnClick();
  }
  // Runs whenever the player answers, by which time the quests may have changed. That is why each
  // handIn checks or looks up its quest again instead of being given one.
  auto answered = [this, handIn](bool makeRoom) {
    if (makeRoom) {
      PLAYER::ShowPackage();
      return SetVisible(false);
    }
    (this->*handIn)();
    OnCloseBtnClick();
  };
  UI::MessageBox_YesNo("PackFullQuest", "ClearPack", "CommitQuest", ::Bind(this, answered));
}

void Panel_Interaction_Info::CheckQuestDone() {
  // A finished camp quest goes first and ends the matter, without a look at the room in the bag.
  if (auto build = QuestManager::campBuildQuest; IsTrigger(build) && build->IsComplete) {
    build->isCommit.Begin();
    QuestComplete(build->ID);
    return OnCloseBtnClick();
  }
  // Passed on even when incomplete: bQuestComplete then sends nothing, but the talk still closes.
  if (IsTrigger(curBrunchQuest)) return HandInOrAsk(curBrunchQuest->data, &Panel_Interaction_Info::bQuestComplete);
  if (auto treasure = TreasureQuest()) HandInOrAsk(treasure->data, &Panel_Interaction_Info::tQuestComplete);
  // mQuestComplete sorts out whether the quest belongs to this person, and whether it is handed in
  // or fought for.
  if (QuestManager::curMainQuest) HandInOrAsk(mData, &Panel_Interaction_Info::mQuestComplete);
}

// Both values are set before the request, so that they are in place when the answer is handled.
// The dungeon may be null; the request itself needs only the id.
static void Challenge(Shared<DungeonInfo> dungeon, int id) {
  PLAYER::CurDungeonInfo = dungeon;
  PLAYER::IsChallenageNPC = true;
  NET::GAME_REQ::Request_EnterDungeon(id, PLAYER::current_character_uid, PKS_CZ_ENTER_DUNGEON::DungeonIdType::Dungeon);
}
// Null when it is of another kind.
static Shared<DungeonInfo> SoloDungeon(int id, int hardest) {
  auto dungeon = PLAYER::GetDungeonInfo(id);
  // Relies on the order of the types: everything up to and including the given one passes. Quests
  // allow up to Elite, a person's own fight only up to Normal.
  return dungeon && dungeon->DungeonType <= hardest ? dungeon : nullptr;
}

void Panel_Interaction_Info::mQuestComplete() {
  auto main = QuestManager::curMainQuest;
  if (!IsTrigger(main)) return;
  // Completion is tested before the guide, or a quest already won would start its fight again. An
  // incomplete one with the guide "6:1003" enters dungeon 1003.
  if (main->IsComplete) return QuestComplete(main->ID);
  if (int dungeon = DungeonOf(*main)) Challenge(SoloDungeon(dungeon, DEF_DUNGEON::Elite), dungeon);
}
void Panel_Interaction_Info::bQuestComplete() {
  if (IsTrigger(curBrunchQuest) && curBrunchQuest->IsComplete) QuestComplete(curBrunchQuest->ID);
}
void Panel_Interaction_Info::tQuestComplete() {
  // Looked up anew, as the question about the bag may have stood open for a while.
  if (auto treasure = TreasureQuest()) QuestComplete(treasure->ID);
}

// The player's actor runs this, since the screen is gone by then.
static Routine ShowDungeonMap(int page, int type) {
  // The page and type are the routine's own copies, so nothing from here on reads the closed
  // screen.
  co_await Seconds(0.5);
  auto stage = UI::SetVisiblePanel<Panel_DungeonStage>(true);
  stage->SwitchTab(type == DEF_DUNGEON::Normal);
  stage->SwitchMap(page);
}
void Panel_Interaction_Info::OpenDungeonMap() { PLAYER::CurrentActor()->Start(ShowDungeonMap(mMapPage, mMapType)); }

// --- services

// If not, says from which level on.
static bool IsOpen(int limit) {
  if (Verification::Verify(limit)) return true;
  UI::FloatingBox(Format(TEXT::MESSAGE("FunctionOpenLevelLimit"), Verification::GetLimitLevel(limit)));
  return false;
}
static void OpenMounts() {
  UI::ClosePopupAll();
  PLAYER::ShowMount();
}

void Panel_Interaction_Info::OnClickTrans() {
  // The values must match FunctionType in the data, so the order counts: Stable is 2 and Market is
  // 5. Any other number just settles the quests and closes the talk.
  enum Service { ItemShop = 1, Stable, Wonderland, MonsterCards, Market };
  // Read first, so that the choice below doesn't depend on what the screen holds once it has
  // closed.
  const int service = mNPCData.GetInt("FunctionType");
  CheckQuestDone();
  OnCloseBtnClick();
  switch (service) {
    case ItemShop: PLAYER::OpenPanel(FUNCTION::ItemShop); break;
    case Stable:
      if (IsOpen(LIMIT::Pets)) OpenMounts();
      break;
    case Wonderland:
      if (IsOpen(LIMIT::WonderLand)) PLAYER::ShowWonderland();
      break;
    case MonsterCards: UI::MadePanel("Panel_MonsterCardMain")->SetVisible(true); break;
    case Market: {
      auto shop = UI::GetPanel<Panel_ShopNew>();
      // The tab is chosen before the shop is shown.
      shop->Init(Panel_ShopNew::FashionTab);
      shop->SetVisible(true);
    }
  }
}

void Panel_Interaction_Info::OnClickFight() {
  // Taken before the talk closes, like the service in OnClickTrans.
  const int dungeon = mNPCData.GetInt("FightID");
  CheckQuestDone();
  OnCloseBtnClick();
  Challenge(SoloDungeon(dungeon, DEF_DUNGEON::Normal), dungeon);
}
