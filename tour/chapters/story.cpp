// A new character follows the guide and the main quests to their end, with a restart on the way.
#include "actors/actor.h"
#include "base/format.h"
#include "base/log.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "engine/widgets/widget.h"
#include "features/dungeons/dungeon_info.h"
#include "features/pets/pet_list.h"
#include "features/quests/guide_manager.h"
#include "features/quests/quest_manager.h"
#include "features/quests/unlock_screens.h"
#include "hud/auto_hunt.h"
#include "player/card_info.h"
#include "player/inventory.h"
#include "player/limit_id.h"
#include "player/own_job.h"
#include "player/player.h"
#include "player/verification.h"
#include "tour/chapter.h"
#include "tour/playing.h"
#include "tour/stage.h"

namespace tour {
namespace {

enum { FirstDungeon = 1005, Middle = 1010, Epilogue = 10401 };
constexpr int ChoiceOfAJob = 1062;  // a step of the guide
constexpr int FirstWeapon = 2;      // its quality

Quest& MainQuest() { return *QuestManager::curMainQuest; }

// The guide's last step leaves the choice to the player. This one takes the second of the two lines, which brings
// another weapon and other skills.
void ChooseAPath() {
  const int other = SplitInts(PLAYER::OwnJob().Get("NextJob"), "|").at(1);
  Picture("two paths");
  Tap("Panel_GuideMask/Sprite_Switch");
  Picture("the other path");
  Tap("Panel_GuideMask/Sprite_Change");
  Expect("the character has the other job", [=] { return PLAYER::OwnJob().ID() == other; });
}

// The guide goes on from there to the family.
void ChooseACamp() {
  Tap("Panel_CampSelect/Sprite_selectR");
  Tap("Panel_MessageBoxInfo1/Button_Yes");
  WaitUntil("the guide to the family", [] { return FollowTheGuide(); });
  WaitFor("Panel_Camp/Family/Apply");
  Picture("families to choose from", 1);
}

// New skills and features show one after the other, and the guide waits for them.
void ReadTheNews() {
  for (const std::string notice : {"Panel_SkillUnLock", "Panel_MenuUnLock"}) {
    if (!Sees(notice)) continue;
    const auto title = The(notice)->Find("Sprite_TitleBg")->Get<Widget>();
    WaitUntil("the news to show", [&] { return !Sees(notice) || title->Alpha() == 1; });
    if (!Sees(notice)) continue;  // it was closing already
    if (Sees("Panel_GuideMask")) Mistake("the guide speaks over " + notice);
    Picture("something new", notice == "Panel_MenuUnLock" ? 0.7f : 0);  // when the burst is over
    WaitUntilGone(notice);
  }
}

// Whatever stands between the player and its next tap on the quest. False: nothing does.
bool AttendToTheScreen() {
  if (IsTravelling()) {
    Arrive();
  } else if (UnlockScreen::IsAnyShown()) {
    ReadTheNews();
  } else if (FollowTheGuide(ChoiceOfAJob)) {
    if (GuideManager::CurGuideID == ChoiceOfAJob) ChooseAPath();
    Wait(1);
    if (Sees("Panel_CampSelect")) ChooseACamp();
    if (!Sees("Panel_DungeonEntry")) CloseScreens();
  } else if (CanTap("Panel_Interaction_Info/Sprite_Mask")) {
    Picture(Format("the end of quest {0}", MainQuest().ID));
    HearOut();
  } else if (CanTap("Panel_EquipFast/Sprite_Equip")) {
    Tap("Panel_EquipFast/Sprite_Equip");
    Wait(3);
    CloseScreens();  // the guide waits until it has been put on in the bag
  } else if (CanTap("Panel_DungeonEntry/Sprite_Entry")) {
    Expect("the smith's weapon is worn", [] { return PLAYER::GetEquippedCard(0)->Quality() > FirstWeapon; });
    Tap("Panel_DungeonEntry/Sprite_Entry");
    WinDungeon(MainQuest().ID == FirstDungeon ? "the first dungeon" : "");
  } else {
    return false;
  }
  return true;
}

// Taps the quest whenever the character has nothing to do, or fights the wrong monsters for long.
void PlayQuest() {
  constexpr int MostRounds = 600, RoundsOfPatience = 12, RoundsOfAFight = 40;
  const int id = MainQuest().ID;
  LogInfo(Format("quest {0} at level {1}, with {2} experience", id, Level(), Coins(CurrenciesType::Exp)));
  if (Verification::Verify(LIMIT::Stronger) && PLAYER::m_pet_list.empty())
    Mistake("it is told to raise its pets, and has none");
  for (int round = 0, idle = RoundsOfAFight, count = 0; MainQuest().ID == id; ++round, Wait(0.5f)) {
    if (round > MostRounds) throw Lost(Format("quest {0} doesn't end", id));
    if (AttendToTheScreen()) continue;
    const bool getsOn = std::exchange(count, MainQuest().CurCount) != MainQuest().CurCount || Sees("Eff_UI_Zdxlz");
    idle = getsOn ? 0 : idle + 1;
    if (idle < (PLAYER::auto_hunt && !MainQuest().IsComplete ? RoundsOfAFight : RoundsOfPatience)) continue;
    idle = 0;
    CloseScreens();
    try {
      Tap("Widget_QuestItem[" + MainQuest().Name() + "]");
    } catch (const Lost&) {  // what the last tap has opened may have come up under the finger
      if (!AttendToTheScreen()) throw;
    }
  }
}

void PlayUntil(int quest) {
  while (MainQuest().ID < quest) PlayQuest();
  Wait(1);
  while (AttendToTheScreen()) Wait(1);
  CloseScreens();
}

// All that must be the same after the restart.
std::string Belongings() {
  std::map<std::uint64_t, std::string> sorted;
  for (auto& [uid, card] : PLAYER::inven) sorted[uid] = Format(" {0}x{1}", card->type_id, card->pileNum);
  std::string text = Format("level {0}, gold {1}, diamonds {2}, bag", Level(), Gold(), Diamonds());
  for (auto& [uid, item] : sorted) text += item;
  for (const auto uid : PLAYER::equipSlots) text += Format(" worn {0}", uid);
  sorted.clear();
  for (auto& [id, quest] : QuestManager::questDic)  // daily ones are listed only once they have progress
    if (quest->Type() != QuestTag::Activity) sorted[id] = Format(" quest {0}:{1}", id, quest->CurCount);
  for (auto& [id, quest] : sorted) text += quest;
  return text;
}

void OpenTheStages() {
  Tap("Widget_Function/Sprite_Dun");
  Tap("Panel_Battle/Single");
  Tap("Panel_DungeonStage/ListItem_DungeonStages#0");
}

void Begin() {
  PlayUntil(Middle);
  Expect("the guide has had it refined", [] { return PLAYER::GetEquippedCard(0)->RefineLevel == 1; });
}

void FindASheep() {
  Tap("Widget_QuestItem[走失的羊]");
  WaitFor("Panel_Collection", 90);
  Picture("catching a sheep");
  WaitUntil("the first sheep", [] { return QuestManager::questDic.At(2001)->CurCount > 0; });
  Steer(0, -1, 1);  // the others can wait
  Wait(5);
}

void OpenAChest() {
  const int diamonds = Diamonds();
  OpenTheStages();
  Tap("Panel_DungeonStage/Box1");
  Picture("an opened chest", 2.5f);
  Expect("the chest held diamonds", [&] { return Diamonds() > diamonds; });
  CloseScreens();
  Note("belongings", Belongings());
}

void LookAround() {
  Picture("after the restart");
  if (Belongings() != Noted("belongings")) Mistake("it had " + Noted("belongings") + "; it has " + Belongings());
  OpenTheStages();
  Tap("Panel_DungeonStage/Box1");
  Picture("the chest is still open", 2.5f);
  Expect("an opened chest gives nothing more", [] { return Belongings() == Noted("belongings"); });
  CloseScreens();
}

void End() {
  PlayUntil(Epilogue);
  Picture("the story is told");
  Expect("the guide has ended", [] { return GuideManager::IsOver; });
  constexpr int Never = 99;
  for (Row lock : *DataListManager::inst.Limit())
    if (const int level = lock.GetInt("level"); level < Never && level > Level())
      Mistake(Format("{0} is still locked at level {1}", lock.Name(), Level()));
}

const Chapter chapter("story", {.player = Newcomer, .guided = true, .mortal = true, .lengthy = true},
                      {{"the first half", Begin},
                       {"a lost sheep", FindASheep},
                       {"a chest", OpenAChest},
                       Restart(),
                       {"everything is as it was", LookAround},
                       {"the second half", End}});

// The monsters of the first dungeon don't wait until the guide has been read.
void FallUnderTheGuide() {
  while (MainQuest().ID < FirstDungeon) PlayQuest();
  WaitUntil("the guide to the dungeon", [] {
    if (!Sees("Panel_DungeonEntry")) AttendToTheScreen();
    return Sees("Panel_DungeonEntry");
  });
  Tap("Panel_DungeonEntry/Sprite_Entry");
  Arrive();
  WaitUntil("the guide", GuideManager::HoldsScreens);
  const double latest = TheStage().clock.seconds + 900;
  WaitUntil(
      "a foe", [=] { return Sees("Panel_DungeonFail") || TheStage().clock.seconds > latest; }, 1000);
  if (!Sees("Panel_DungeonFail")) return void(FollowTheGuide());  // by luck, no monster has come near
  Picture("fallen", 2);
  WaitUntil("the way home", IsTravelling, 60);
  Arrive();
  Expect("the guide waits for the next try", [] { return !GuideManager::HoldsScreens() && !Sees("Panel_GuideMask"); });
}

// Monsters need luck to find a player who stands still.
const Chapter dawdling("story-dawdling", {.player = Newcomer, .guided = true, .mortal = true, .tours = OrdinaryTour},
                       {{"a fall under the guide", FallUnderTheGuide}});

}  // namespace
}  // namespace tour
