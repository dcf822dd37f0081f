// The arena: a ranked fight and its record, a friend's challenge, and the maps where experience is fought over.
#include "features/arena/arena.h"

#include "actors/actor.h"
#include "features/arena/jjc_manager.h"
#include "features/arena/pvp_exp_manager.h"
#include "features/friends/friend.h"
#include "features/friends/panel_friends_info.h"
#include "hud/auto_hunt.h"
#include "net/messages/friends.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "practice/company.h"
#include "tour/chapter.h"
#include "tour/playing.h"
#include "tour/servers.h"
#include "ui/ui.h"

namespace tour {
namespace {

void LookAround() {
  Tap("Widget_Function/Sprite_Arena");
  WaitFor("Panel_Arena/bottom/5");
  Picture("the ladder", 2);
  Tap("Panel_Arena/Sprite_RuleDetail");
  WaitFor("Panel_ArenaRules");
  Picture("the rules");
  Tap("Panel_ArenaRules/Sprite_Close");
}

void Challenge() {
  const int rank = PLAYER::rank, challenges = PLAYER::challengeCnt;
  Tap("Panel_Arena/bottom/5");
  Picture("a rival", 1);
  Tap("Panel_ArenaRival/Sprite_Fight");
  Arrive();
  Picture("ready", 1);
  Picture("the fight", 3);
  if (!PLAYER::auto_hunt) Tap("Toggle_AutoHunt");
  WaitFor("Panel_ArenaResult", 120);
  Picture("the result", 2);
  Tap("Panel_ArenaResult/Sprite_Mask");
  Arrive();
  WaitFor("Panel_Arena/bottom/5");
  Expect("a better rank", [=] { return PLAYER::rank < rank; });
  ExpectEqual(
      "challenges", [] { return PLAYER::challengeCnt; }, challenges - 1);
}

void WatchToTheEnd() {
  WaitFor("Panel_PVP", 20);
  Picture("a replay", 8);
  Expect("both fighters are seen", [] {
    return JJCManager::inst().Fighter(0)->object->Active() && JJCManager::inst().Fighter(1)->object->Active();
  });
  WaitFor("Panel_ArenaResult", 120);
  Tap("Panel_ArenaResult/Sprite_Mask");
  Expect("the stage is gone", [] { return !JJCManager::IsReplay() && !JJCManager::isJJC; });
}

void WatchTheRecord() {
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
void ChallengeAFriend() {
  const auto& other = *practice::Company(ServerWorld())[40];
  const PKS_ZC_FRIEND_DETAIL detail{other.Uid(), other.name, other.character->job, other.level, other.power, 12, 85};
  UI::GetPanel<Panel_FriendsInfo>()->Init(detail, Make<Friend>(other.Uid()));
  UI::SetVisiblePanel<Panel_FriendsInfo>(true);
  Tap("Panel_FriendsInfo/Sprite_Fight");
  WatchToTheEnd();
  Picture("back in the town", 3);
  Expect("the player is seen", [] { return PLAYER::CurrentActor()->object->Active(); });
  CloseScreens();
}

void GatherExperience() {
  Tap("Widget_Function/Sprite_WorldMap");
  Tap("Panel_EnterWorldMap/[自由历练]");
  Tap("Panel_MessageBoxInfo1/Button_Yes");
  Arrive();
  WaitFor("Panel_PVPExp");
  Expect("on an experience map", PVPExpManager::IsInMap);
  Picture("an experience map", 12);
}

const Chapter chapter("arena", {},
                      {{"looking around", LookAround},
                       {"a challenge", Challenge},
                       {"its record", WatchTheRecord},
                       {"a friend's challenge", ChallengeAFriend},
                       {"an experience map", GatherExperience}});

}  // namespace
}  // namespace tour
