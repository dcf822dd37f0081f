// The arena: a ranked fight and its record, a friend's challenge, and the maps where experience is fought over.
#include "features/arena/arena.h"

#include "actors/actor.h"
#include "features/arena/jjc_manager.h"
#include "features/arena/pvp_exp_manager.h"
#include "features/friends/friend.h"
#include "features/friends/panel_friends_info.h"
#include "features/skills/skill_inventory.h"
#include "hud/auto_hunt.h"
#include "net/messages/arena.h"
#include "net/messages/friends.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "practice/company.h"
#include "practice/zones.h"
#include "scene/vek_game_camera.h"
#include "tour/chapter.h"
#include "tour/playing.h"
#include "tour/servers.h"
#include "ui/ui.h"

namespace tour {
namespace {

// Plays the arena through taps on named controls, and compares what the screens, the player's
// state and the server say before and after. One chapter leads from the ladder over skills, a won
// fight and replays to an experience map; the other through defeats, a paid cool-down, a bought
// challenge and the change of day. Their order matters: several steps begin on the screen that the
// one before left open, and the skill put together in SkillsAndShop is the one that Challenge
// expects in its fight.
int FirstSkill() { return PLAYER::GetBasicSkillInfoBySlot(0)->skillID; }

void LookAround() {
  Tap("Widget_Function/Sprite_Arena");
  WaitFor("Panel_Arena/bottom/5");
  Picture("the ladder", 2);
  Tap("Panel_Arena/Sprite_RuleDetail");
  WaitFor("Panel_ArenaRules");
  Picture("the rules");
  Tap("Panel_ArenaRules/Sprite_Close");
  Tap("Panel_Arena/top/0");
  Picture("the best one", 1);
  Tap("Panel_ArenaRival/Sprite_Detail");
  WaitFor("Panel_PlayerDetailInfo");
  Picture("its equipment", 1);
  PressBack();
  Tap("Panel_ArenaRival/PIcon1");
  Picture("its pet", 1);
  PressBack();
  Tap("Panel_ArenaRival/Sprite_InfoBack");
  // The text of the whole lower list serves as its fingerprint: any change of a rival in it will
  // do.
  std::string rivals = TextOf("Panel_Arena/bottom");
  Tap("Panel_Arena/Sprite_ChangeList");
  Expect("other rivals", [&] { return TextOf("Panel_Arena/bottom") != rivals; });
  // Has to be taken again. Compared with the first list, the next check would be met at once,
  // before the server's message has done anything.
  rivals = TextOf("Panel_Arena/bottom");
  OnServer().Send(PKS_ZC_JJC_NEW{.New = 1});  // it has been challenged, and may have another rank
  Expect("the ladder is told anew", [&] { return TextOf("Panel_Arena/bottom") != rivals; });
  Picture("the ladder, told anew", 1);
}

// Begins on the arena's screen and returns to it, for SkillsAndShop taps there next.
void ReadTheRanks() {
  Tap("Panel_Arena/Sprite_ShowRank");
  Picture("the ranks", 1);
  Tap("Panel_ArenaRecords/ListItem_RankRec#1");
  WaitFor("Panel_PlayerDetailInfo");
  PressBack();
  Tap("Panel_ArenaRecords/RankList/Top");
  Picture("the own rank", 1);
  Tap("Panel_ArenaRecords/Sprite_ShowFightRec");
  WaitFor("ListItem_ArenaRec");
  Expect("the news are read", [] { return !PLAYER::isRankGoDown; });
  Tap("Panel_ArenaRecords/Sprite_RecBack");
}

void SkillsAndShop() {
  // Noted before the skill screen opens, and compared once it is left.
  const Vector3 figures = The("Panel_Arena/ModelRoot")->LocalPosition();
  Tap("Panel_Arena/Sprite_Skills");
  Wait(1);
  Drag("Panel_SkillOP/Basic3/Sprite_Icon", "Panel_SkillOP/Slot1/Sprite_Icon");
  Expect("a skill is chosen for the arena", [] { return bool(PLAYER::GetInventoryEquippedSkill(0)); });
  // Dropped on the slot that the first drag has filled. Only with a skill already there can the
  // two combine, so the drags cannot change places.
  Drag("Panel_SkillOP/Basic1/Sprite_Icon", "Panel_SkillOP/Slot1/Sprite_Icon");
  Expect("two have become a third", [] {
    const auto first = PLAYER::GetInventoryEquippedSkill(0);
    return first && SkillInfo::IsComboSkill(first->skillID);
  });
  Tap("Panel_SkillOP/Slot1/Sprite_Icon");
  Picture("skills for the arena", 1);
  PressBack();
  Expect("the figures are back", [&] { return The("Panel_Arena/ModelRoot")->LocalPosition() == figures; });
  Tap("Panel_Arena/Sprite_Shop");
  Picture("the arena's shop", 1);
  Tap("Panel_ShopSystem/close");
  WaitFor("Panel_Arena/bottom/5");
}

void Challenge() {
  const int rank = PLAYER::rank, challenges = PLAYER::challengeCnt;
  Tap("Panel_Arena/bottom/5");
  Picture("a rival", 1);
  // Read outside the fight, where the ordinary skills apply. During the fight the first slot must
  // hold the combined skill, and afterwards this one again.
  const int skill = FirstSkill();
  Tap("Panel_ArenaRival/Sprite_Fight");
  Arrive();
  Expect("it has the skill that it has chosen", [] { return SkillInfo::IsComboSkill(FirstSkill()); });
  Picture("ready", 1);
  Picture("the fight", 3);
  // The control is a toggle: tapped while the automatic is on, it would switch it off, and nobody
  // would fight.
  if (!PLAYER::auto_hunt) Tap("Toggle_AutoHunt");
  WaitFor("Panel_ArenaResult", 120);
  Picture("the result", 2);
  Tap("Panel_ArenaResult/Sprite_Mask");
  Arrive();
  WaitFor("Panel_Arena/bottom/5");
  ExpectEqual("its usual skill", FirstSkill, skill);
  // Smaller is better: a win leads from rank 12 to 9, say.
  Expect("a better rank", [=] { return PLAYER::rank < rank; });
  ExpectEqual(
      "challenges", [] { return PLAYER::challengeCnt; }, challenges - 1);
}

// Nothing of it needs the server, which takes the player back meanwhile.
void WatchToTheEnd() {
  WaitFor("Panel_PVP", 20);
  // Cuts the connection while the replay runs. The checks below then show that logging in again
  // has neither removed the fighters nor ended the replay before its result.
  OnServer().guest->stream->Break();
  Picture("a replay", 8);
  Expect("the connection is back", IsOnline);
  Expect("both fighters are seen", [] {
    return JJCManager::inst().Fighter(0)->mObject->ActiveInScene() &&
           JJCManager::inst().Fighter(1)->mObject->ActiveInScene();
  });
  WaitFor("Panel_ArenaResult", 120);
  Tap("Panel_ArenaResult/Sprite_Mask");
  Expect("the stage is gone", [] { return !JJCManager::IsReplay() && !JJCManager::isJJC; });
}

void WatchTheRecord() {
  // Kept from before the replay, to tell afterwards that the current actor is the player's own.
  const std::string me = PLAYER::CurrentActorInfo()->name;
  Tap("Panel_Arena/Sprite_FightRec");
  Picture("the records", 1);
  Tap("ListItem_ArenaRec#0/Sprite_Camera");
  WatchToTheEnd();
  WaitFor("Panel_Arena", 20);
  Expect("the player is itself again",
         [&] { return PLAYER::CurrentActor() && PLAYER::CurrentActorInfo()->name == me; });
  CloseScreens();
}

// The game has no way to the screen that offers it.
void BeginAFriendsChallenge() {
  // Index 40 means that the company must have at least 41 members.
  const auto& other = *practice::Company(ServerWorld())[40];
  const PKS_ZC_FRIEND_DETAIL detail{other.Uid(), other.name, other.character->job, other.level, other.power, 12, 85};
  // The panel gets its friend before it is shown, as it would on the usual way.
  UI::GetPanel<Panel_FriendsInfo>()->Init(detail, Make<Friend>(other.Uid()));
  UI::SetVisiblePanel<Panel_FriendsInfo>(true);
  Tap("Panel_FriendsInfo/Sprite_Fight");
}
void ChallengeAFriend() {
  BeginAFriendsChallenge();
  WatchToTheEnd();
  Picture("back in the town", 3);
  Expect("the player is seen", [] { return PLAYER::CurrentActor()->object->Active(); });
  CloseScreens();
}

// The zone ends, and with it the stage.
void BeTakenFromAFight() {
  // Leaves the replay in the middle, so the clearing up cannot rely on the result screen that
  // WatchToTheEnd closes.
  BeginAFriendsChallenge();
  WaitFor("Panel_PVP", 20);
  // Lets the replay get going, so that the change of zone hits a running fight.
  Wait(4);
  practice::EnterZone(OnServer(), practice::ZoneNamed(ServerWorld(), "Field"));
  Arrive();
  Expect("names and lives are seen again", [] { return UI::GetGroupTitle()->Active(); });
  Expect("the camera looks straight at the hero", [] { return VekGameCamera::inst().widthOffset == 0; });
}

void GatherExperience() {
  Tap("Widget_Function/Sprite_WorldMap");
  Tap("Panel_EnterWorldMap/[自由历练]");
  Tap("Panel_MessageBoxInfo1/Button_Yes");
  Arrive();
  WaitFor("Panel_PVPExp");
  Expect("on an experience map", PVPExpManager::IsInMap);
  // Read after the arrival and before the hunt starts, so that only gold from this map counts.
  const int gold = Gold();
  if (!PLAYER::auto_hunt) Tap("Toggle_AutoHunt");
  WaitUntil(
      "experience", [] { return NumberIn("Panel_PVPExp/Label_Ratio2") > 0; }, 120);
  Expect("gold comes with it", [=] { return Gold() > gold; });
  Picture("an experience map", 2);
}

// --- a bad day

void Lose(const char* picture = nullptr) {
  // Loses one fight from the open arena screen and ends there again, which lets BuyAChallenge call
  // it repeatedly. Without a name for it, no picture is taken.
  const int rank = PLAYER::rank;
  Tap("Panel_Arena/bottom/3");
  Tap("Panel_ArenaRival/Sprite_Fight");
  Arrive();
  // The chapter's setting is not mortal, so the server would keep the player alive. This comes
  // after the arrival, when the fight's own scene is there.
  MakeFrail();
  WaitFor("Panel_ArenaResult", 120);
  if (picture) Picture(picture, 2);
  Expect("nobody is asked to revive", [] { return !Sees("Panel_Dead"); });
  WaitFor("Panel_Arena/bottom/3");  // the result leaves by itself
  Expect("the player lives, at the same rank",
         [=] { return PLAYER::CurrentActorInfo()->hp > 0 && PLAYER::rank == rank; });
}

// Its defeat also starts the cool-down that the next step pays to end.
void LoseAFight() {
  Tap("Widget_Function/Sprite_Arena");
  WaitFor("Panel_Arena/bottom/3");
  Lose("a lost fight");
}

void EndTheCooldown() {
  // Read before the purchase; the price checked below is 2 diamonds.
  const int diamonds = Diamonds();
  Tap("Panel_Arena/bottom/3");
  Picture("the cool-down", 1);
  Tap("Panel_ArenaRival/[立即挑战]");
  ExpectEqual("diamonds", Diamonds, diamonds - 2);
  WaitUntilGone("Panel_ArenaRival/Timer");
  // Back to the ladder, where BuyAChallenge looks for its rival.
  Tap("Panel_ArenaRival/Sprite_InfoBack");
}

void BuyAChallenge() {
  // Loses as many fights as there are challenges left, however many the earlier steps have used.
  while (PLAYER::challengeCnt > 0) {
    // Sits out the cool-down with a second to spare, so the next fight can begin without paying.
    Wait(static_cast<float>(Arena::challenge_CD) + 1);
    Lose();
  }
  const int diamonds = Diamonds();
  Tap("Panel_Arena/bottom/3");
  Picture("no challenge is left", 1);
  Tap("Panel_ArenaRival/[购买次数]");
  ExpectEqual("diamonds", Diamonds, diamonds - 10);
  ExpectText("Panel_ArenaRival/Label_InfoFightCntValue", "1/5");
  // The last defeat's cool-down still runs after the purchase. Only when it is over does the
  // button offer a fight again. The panel stays open for TheNextMorning.
  WaitUntilGone("Panel_ArenaRival/Timer", 130);
  ExpectText("Panel_ArenaRival/Label_Fight", "挑战");
}

// Looking at a rival then must not sell anything that is free again.
void TheNextMorning() {
  constexpr int Dawn = 5;
  const DateTime now = ServerWorld().Clock();
  // Stops three seconds short of five o'clock, so that the hour strikes while the panel is open. A
  // chapter begun on Thursday noon comes to Friday 04:59:57.
  ServerWorld().SetClock(now.Date().AddDays(1).AddHours(Dawn).AddSeconds(-3));
  // The panel has to follow by itself; nothing is tapped or reopened.
  ExpectText("Panel_ArenaRival/Label_InfoFightCntValue", "5/5");
  CloseScreens();
}
// Comes after the restart, so the full count must also hold for a newly started game and server,
// not just for the panel that was open.
void TheNextDay() {
  Tap("Widget_Function/Sprite_Arena");
  ExpectText("Panel_Arena/Label_FightCnt", "5/5");
}

// Each step uses up what the one before has left: a defeat, its cool-down, the remaining
// challenges, then a new day to restore them.
const Chapter losses("arena_losses", {},
                     {{"a lost fight", LoseAFight},
                      {"the cool-down", EndTheCooldown},
                      {"a bought challenge", BuyAChallenge},
                      {"the next morning", TheNextMorning},
                      Restart("sat 09:00"),
                      {"the next day", TheNextDay}});

// WatchTheRecord closes the screens at its end, so the last three steps start from the world and
// not from the ladder.
const Chapter chapter("arena", {},
                      {{"looking around", LookAround},
                       {"the ranks", ReadTheRanks},
                       {"skills and shop", SkillsAndShop},
                       {"a challenge", Challenge},
                       {"its record", WatchTheRecord},
                       {"a friend's challenge", ChallengeAFriend},
                       {"one that isn't seen to its end", BeTakenFromAFight},
                       {"an experience map", GatherExperience}});

}  // namespace
}  // namespace tour
