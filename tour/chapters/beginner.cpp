// Beginners who follow the guide and the main quest, but now and then do something else, and leave the game wherever
// they stand. Nothing may hold them.
#include "actors/actor.h"
#include "app/game_manager.h"
#include "base/format.h"
#include "base/log.h"
#include "features/dungeons/dungeon_info.h"
#include "features/quests/guide_manager.h"
#include "features/quests/quest_manager.h"
#include "hud/auto_hunt.h"
#include "player/player.h"
#include "tour/chapter.h"
#include "tour/playing.h"
#include "tour/rough/rough.h"
#include "tour/stage.h"
#include "ui/panel_stack.h"

namespace tour {
namespace {

constexpr int GrownUp = 25;  // the level of the last skill; at 15 a character chooses its way

// --- something else

void Wander() {
  LogInfo("wanders off");
  Steer(Luck().RangeFloat(-1, 1), Luck().RangeFloat(-1, 1), Luck().RangeFloat(0.5f, 5));
}
void GoBack() {
  LogInfo("presses the back key");
  PressBack();
}
void TryThings() {
  for (int deeds = Luck().Range(1, 8); deeds > 0; --deeds) DoAnything(Daring::StaysHere);
}
void Dawdle() {
  LogInfo("dawdles");
  Wait(Luck().RangeFloat(1, 30));
}

// --- following the guide and the quest

// For how many seconds something has been the same.
class Since {
 public:
  double Of(const std::string& what) {
    if (std::exchange(m_what, what) != what) m_begin = TheStage().clock.seconds;
    return TheStage().clock.seconds - m_begin;
  }

 private:
  std::string m_what;
  double m_begin = 0;
};

// The guide's own way out is for players who don't want it: tapping what it shows has to lead on.
void TapWhatTheGuideShows() {
  constexpr int Most = 10;
  static int step = 0, taps = 0;
  const auto targets = GuideManager::CurGuideInfo->CurStep.OperationItem;
  if (std::exchange(step, GuideManager::CurGuideID) != GuideManager::CurGuideID) taps = 0;
  if (targets.empty() || !targets[0] || !Reachable(*targets[0])) return;
  if (++taps > Most) throw std::runtime_error(Format("step {0} of the guide leads nowhere", step));
  Tap(targets[0]);
}

// Whatever has come up and waits for an answer.
bool TapWhatIsOffered() {
  for (const char* button :
       {"Panel_Quit/Button_Close", "Panel_MessageBox/Button_Close", "Panel_MessageBox/Button_No",
        "Panel_Dead/Sprite_Recall", "Panel_Interaction_Info/Sprite_Mask", "Panel_DungeonResCard/Sprite_Confirm",
        "Panel_DungeonResCard/Card2", "Panel_DungeonRes/Sprite_Confirm", "Panel_DungeonEntry/Sprite_Entry",
        "Panel_JobChangingNew/ChangPanel/Sprite_Change", "Panel_JobChangingNew/NextJob/Sprite_Open"}) {
    if (!CanTap(button)) continue;
    Tap(button);
    return true;
  }
  return false;
}

// It stands still, and no monster dies: the next step is the player's.
bool IsIdle() {
  constexpr double InAFight = 20, Otherwise = 2;
  static Since since;
  const Vec2 at = PLAYER::CurrentActor()->Pos();
  const double still = since.Of(Format("{0:F0} {1:F0} {2}", at.x, at.y, QuestManager::curMainQuest->CurCount));
  return still > (PLAYER::auto_hunt ? InAFight : Otherwise);
}

void FollowTheQuest() {
  const std::string quests = "Widget_Quest/Widget_QuestItem";
  if (!IsIdle()) return;
  if (PLAYER::IsInDungeonMode()) Tap("Toggle_AutoHunt");
  else if (!CanTap(quests)) Tap("Widget_Quest/tweenclose");  // where it has folded them away
  else Tap(Format("{0}[{1}]", quests, QuestManager::curMainQuest->Name()));
}

void DoAsTold() {
  if (GameManager::CurrentScene() == "Login") return Enter(true);
  if (IsTravelling() || !PLAYER::CurrentActor()) return;
  if (GuideManager::HoldsScreens()) return TapWhatTheGuideShows();
  if (TapWhatIsOffered() || IsDungeonOver()) return;
  const bool isFree = PLAYER::IsInDungeonMode() ? UI::IsWorldUncovered() : UI::CheckIdleMode();
  if (isFree) FollowTheQuest();
  else CloseScreens();
}

// --- both

bool IsGrownUp() { return PLAYER::CurrentActor() && Level() >= GrownUp; }

std::string Progress() {
  if (!QuestManager::curMainQuest || !PLAYER::CurrentActor()) return "on the way";
  const auto& quest = *QuestManager::curMainQuest;
  return Format("quest {0} ({1}) at level {2} with {3} experience", quest.ID, quest.CurCount, Level(),
                Coins(CurrenciesType::Exp));
}

void PlayFor(double seconds) {
  constexpr double Longest = 600;  // without any progress
  constexpr void (*Ideas[])() = {Wander, Wander, GoBack, TryThings, TryThings, Dawdle};
  Since since;
  const double end = TheStage().clock.seconds + seconds;
  for (; !IsGrownUp() && TheStage().clock.seconds < end; Wait(0.3f)) {
    const std::string progress = Progress();
    const double still = since.Of(progress);
    if (still == 0) LogInfo(progress);
    if (still > Longest) throw Lost("it gets no further than " + progress);
    try {
      if (OneIn(10)) AnyOf(Ideas)();
      else DoAsTold();
    } catch (const Lost& lost) { LogInfo(lost.what()); }  // what it reached for has just gone
  }
}

// Then it closes the game, whatever is going on.
void PlayForAWhile() {
  std::uint64_t seed = TheStage().options.seed;
  for (const char letter : TheStage().folder.filename().string()) seed = seed * 31 + static_cast<unsigned char>(letter);
  Luck().Seed(seed * 31 + TheStage().clock.unixTicks);
  PlayFor(Luck().RangeFloat(10, 400));
}
void GrowUp() {
  constexpr double Hours = 2 * 3600;
  PlayForAWhile();
  PlayFor(Hours);
  Expect("it has grown up", IsGrownUp);
}

Chapter Beginner(const char* name) {
  return {name,
          {.player = Newcomer,
           .guided = true,
           .greeted = true,
           .gifted = true,
           .mortal = true,
           .tours = OrdinaryTour,
           .spared = "its player goes astray by itself"},
          {{"a while", PlayForAWhile},
           Restart(),
           {"another while", PlayForAWhile},
           Restart(),
           {"one more", PlayForAWhile},
           Restart(),
           {"growing up", GrowUp}}};
}
const Chapter beginner = Beginner("beginner"), second = Beginner("beginner-2"), third = Beginner("beginner-3");

}  // namespace
}  // namespace tour
