// Friends: finding and adding them, hearts, duels, and parting.
#include "features/friends/friends.h"
#include "engine/controls/events.h"

#include "features/friends/panel_friends_info.h"
#include "features/teams/team_manager.h"
#include "hud/auto_hunt.h"
#include "player/currencies.h"
#include "player/player.h"
#include "practice/company.h"
#include "practice/friends.h"
#include "practice/looks.h"
#include "scene/map_manager.h"
#include "tour/chapter.h"
#include "tour/servers.h"
#include "tour/stage.h"
#include "ui/ui.h"

namespace tour {
namespace {

constexpr const char* Sought = "半夏";

void OpenFriends() {
  // The button may be folded away; a tap on the player's portrait then brings it out.
  if (!CanTap("Sprite_Firends")) Tap("Widget_Hud_Player/Texture_job");
  Tap("Sprite_Firends");
  WaitFor("Panel_Friends/ListItem_Friends");
}

// --- somebody in the town

void ChooseFor(const std::string& name, const std::string& action) {
  CloseScreens();
  // Person, portrait and list entry are one chain, which starts again from the person when a link
  // of it is lost. The first success returns; the twelfth failure is thrown on, so the step fails
  // with the real reason.
  for (int triesLeft = 12; triesLeft > 0; --triesLeft) {
    try {
      TapPerson(name);
      Tap("Widget_Hud_Target/Texture_job");
      return Tap("Widget_Hud_Target/PopList/" + action);
    } catch (const Lost&) {  // the list goes with the line
      if (triesLeft == 1) throw;
    }
  }
}
std::string Neighbour() {
  practice::World& world = ServerWorld();
  practice::Player& me = OnServer();
  // Four things are asked: online, not yet standing in the world, not the one AddFriends will
  // search for, and not a friend. A friend would leave the count in MeetANeighbour as it was.
  // Whoever fits is summoned to the spot the player is heading for.
  for (const auto* one : practice::CompanyNear(world, me.level, practice::CompanySize))
    if (practice::IsOnline(world, one->Uid()) && !world.FindPlayer(one->Uid()) && one->name != Sought &&
        !practice::AreFriends(me, one->Uid()))
      return practice::Summon(world, one->Uid(), me.zone, me.to).name;
  throw Lost("nobody is there");
}
void MeetANeighbour() {
  const int friends = Friends::allFriends.Count();
  const std::string name = Neighbour();
  // FightADuel comes several steps later and needs this same person, so the name is noted rather
  // than kept in a variable.
  Note("neighbour", name);
  Wait(1);
  ChooseFor(name, "Sprite_Chat");
  ExpectText("Panel_ChatPerson/Label_Name", name);
  ChooseFor(name, "Sprite_Friend");
  ExpectEqual(
      "friends", [] { return Friends::allFriends.Count(); }, friends + 1);
  ChooseFor(name, "Sprite_InviteTeam");
  Expect("they are a team", TeamManager::InTeam);
  // The button for leaving may not be showing; openTeam then unfolds the team's list.
  if (!CanTap("Widget_Team/leave")) Tap("openTeam");
  Tap("Widget_Team/leave");
  Expect("the team is left", [] { return !TeamManager::InTeam(); });
}

// --- the list of friends

void SendAHeart() {
  OpenFriends();
  Tap("Panel_Friends/ListItem_Friends#1/Sprite_Func");
  ExpectText("Panel_Friends/Label_SRLoveCnt", "1/10");
  Wait(0.5f);  // no double tap
  // The tap goes to the button's place on the screen, whatever has become of the button. If it
  // fell through to the row behind, a talk would open, which is what the next check looks for.
  TapPixel(Pointer::PixelOf(*The("Panel_Friends/ListItem_Friends#1/Sprite_Func")));
  Wait(0.5f);
  Expect("a heart that is sent leads nowhere", [] { return !Sees("Panel_Communicate"); });
  Picture("friends", 2);
}

void CollectAHeart() {
  // Taken before the tap, so the gain can be compared with Friends::Physical(), the game's own
  // amount for a heart.
  const int stamina = Coins(CurrenciesType::Physical);
  Tap("Panel_Friends/Sprite_Love");
  Tap("Panel_Friends/ListItem_FriendsLove#0/Sprite_Func");
  ExpectEqual(
      "stamina", [] { return Coins(CurrenciesType::Physical); }, stamina + Friends::Physical());
  Picture("hearts", 2);
}

// Not the one who is looked for afterwards.
std::string SomebodyNearby() {
  // The search runs on the server, in the player's zone, and takes the first who fits. Sought is
  // left out because AddFriends counts on two different people: from 5 friends to 6 here, then to
  // 7 by the search.
  for (const auto* one : ServerWorld().In<practice::Player>(OnServer().zone))
    if (one->Wanders() && one->name != Sought && !practice::AreFriends(OnServer(), one->Uid())) return one->name;
  throw Lost("nobody is there");
}
void AddFriends() {
  const int before = Friends::allFriends.Count();
  Tap("Panel_Friends/Sprite_NearPlayer");
  // The row is found by name, as its place in the list isn't known.
  Tap("Panel_Friends/ListItem_Friends[" + SomebodyNearby() + "]/Sprite_Func");
  ExpectEqual(
      "friends", [] { return Friends::allFriends.Count(); }, before + 1);
  Picture("players nearby");
  Tap("Panel_Friends/Sprite_Find");
  Type("Panel_Friends/Input", Sought);
  Tap("Panel_Friends/Sprite_FindOK");
  ExpectText("Panel_Friends/FindResult", Sought);
  Picture("a search", 2);
  Tap("Panel_Friends/FindResult/Sprite_Func");
  ExpectEqual(
      "friends", [] { return Friends::allFriends.Count(); }, before + 2);
}

void Part() {
  const int before = Friends::allFriends.Count();
  Tap("Panel_Friends/Sprite_Delete");
  Picture("choosing whom to remove", 2);
  // The name has to be read before the tap, to check that the question is about the person in this
  // row and not a neighbouring one.
  const std::string leaving = TextOf("Panel_Friends/ListItem_Friends#2/Label_Name");
  Tap("Panel_Friends/ListItem_Friends#2/Sprite_Func");
  ExpectText("Panel_MessageBox", leaving);
  Tap("[确定]");
  ExpectEqual(
      "friends", [] { return Friends::allFriends.Count(); }, before - 1);
  // ChooseAPartnerFromTheChat compares this number after the restart, which shows that the parting
  // and the new friends were kept.
  Note("friends", std::to_string(before - 1));
}

void AskForDuels() {
  // An offline friend is found by the text in the row, and the refusal is read as the message that
  // follows the tap.
  TapAndRead("Panel_Friends/ListItem_Friends[离线]/Sprite_Fight", "[婉拒了切磋]");
  Tap("Panel_Friends/Sprite_Close");
  const auto& other = *practice::Company(ServerWorld())[40];
  // The invitation is sent straight from the server in the name of somebody who does nothing, so
  // it can be turned down without a second player.
  OnServer().Send(PKS_ZC_ASK_PVP_CHALLENGE{other.Uid(), other.name, other.level});
  Picture("an invitation", 2);
  Tap("[取消]");
}

void FightADuel() {
  ChooseFor(Noted("neighbour"), "Sprite_Fight");
  Arrive();
  Picture("a duel", 4);
  // The toggle is tapped just when the automatic fight is off; otherwise the tap would switch it
  // off and nobody would fight until the result.
  if (!PLAYER::auto_hunt) Tap("Toggle_AutoHunt");
  WaitFor("Panel_ArenaResult", 120);
  Picture("its end", 2);
  Tap("Panel_ArenaResult/Sprite_Mask");
  Arrive();
  Expect("it is back in the town", MapManager::IsTown);
  Picture("back from the duel");
  // Blocking comes last, for this neighbour is needed for the duel before it.
  ChooseFor(Noted("neighbour"), "Sprite_Forbid");
  TapAndRead("Button_Yes", "[已屏蔽该玩家]");
}

void ChooseAPartnerFromTheChat() {
  ExpectEqual(
      "friends", [] { return Friends::allFriends.Count(); }, std::stoi(Noted("friends")));
  Tap("Panel_Chat/Sprite_Icon");
  Tap("Panel_ChatAbove/Sprite_Friend");
  Tap(std::string("Panel_Friends/ListItem_Friends[") + Sought + "]/Sprite_Fight");
  ExpectText("Panel_ChatPerson/Label_Name", std::string("与好友 ") + Sought);
  Picture("a new talk");
}

// SendAHeart opens the friends' panel, and the steps after it tap straight into it until
// AskForDuels closes it. Moving one of them out of this row means opening the panel there. The
// restart then makes the list come afresh from the server.
const Chapter chapter("friends", {},
                      {{"a neighbour", MeetANeighbour},
                       {"sending a heart", SendAHeart},
                       {"collecting one", CollectAHeart},
                       {"adding friends", AddFriends},
                       {"parting", Part},
                       {"duels that are refused", AskForDuels},
                       {"a duel", FightADuel},
                       Restart(),
                       {"a partner for the chat", ChooseAPartnerFromTheChat}});

// No tap in the tour leads to this panel, so it is filled with the details of a practice player
// and shown by hand.
const NoWayTo friendsInfo("Panel_FriendsInfo", [] {
  const auto& other = *practice::Company(ServerWorld())[40];
  PKS_ZC_FRIEND_DETAIL detail{other.Uid(), other.name, other.character->job, other.level, other.power, 12, 85};
  detail.weapon = practice::WeaponOf(other);
  // A negative equip_index marks a thing that isn't worn; it stays out of the list.
  for (auto& item : other.character->items)
    if (item.equip_index >= 0) detail.equipList.push_back({item.equip_index, item.type_id});
  // The panel gets its contents before it becomes visible, so it isn't seen empty.
  UI::GetPanel<Panel_FriendsInfo>()->Init(detail, Make<Friend>(other.Uid()));
  UI::SetVisiblePanel<Panel_FriendsInfo>(true);
});

}  // namespace
}  // namespace tour
