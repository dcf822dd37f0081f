// A character finds nothing of the one who played before it. A traveller looks at every feature in a game that has just
// been started, and again after the veteran, on another server, has left everything lying: it always sees the same.
#include "base/text.h"
#include "features/teams/team_manager.h"
#include "hud/auto_hunt.h"
#include "net/messages/world.h"
#include "practice/chat.h"
#include "practice/company.h"
#include "practice/mail.h"
#include "practice/numbers.h"
#include "practice/quests.h"
#include "tour/chapter.h"
#include "tour/servers.h"
#include "tour/sights.h"
#include "tour/view.h"

namespace tour {
namespace {

// Has a newcomer on server 2 look at the whole game and note what it sees, then compares the same
// sights after the veteran has played on server 1 in the same running game. LookAtEverything fixes
// the route, and the function passed to it ignores, notes or compares what is there. The notes
// from "a fresh game" serve both later comparisons, so that step must come before them. From "the
// veteran" on there is no restart, since it would clear away the very leftovers that are looked
// for.
const std::string OldFriend = "老朋友";  // as everybody calls the veteran

void LookAtEverything(const std::function<void(const std::string& sight)>& look) {
  const auto rest = [&](const std::string& sight) {
    Wait(3);  // for answers, motions and red dots
    look(sight);
  };
  // Comes before ClearTheView, or the greeting would be gone before it was looked at.
  rest("what greets the player");
  ClearTheView();
  rest("the HUD");
  ShowThePortraitsRow(true);
  rest("the portrait's row");
  for (const Sight& sight : sights) {
    GoTo(sight);
    rest(sight.name);
  }
  ClearTheView();
}
void LookAround() {
  LookAtEverything([](auto&) {});
}

void NoteWhatIsSeen(const std::string& sight) {
  const View view = Seen(OldFriend);
  // One note holds the whole view, its lines joined by a vertical tab; ExpectWhatWasNoted must
  // split at the same character.
  Note(sight, Join(std::vector(view.begin(), view.end()), "\v"));
}

void ExpectWhatWasNoted(const std::string& sight) {
  View before;
  const std::string noted = Noted(sight);
  for (auto line : Split(noted, "\v")) before.emplace(line);
  ExpectSameView(sight, before, Seen(OldFriend));
}

// --- the two players

constexpr int TravellersServer = 2;

void LogOut() {
  ShowThePortraitsRow(true);
  Tap("Widget_Action_new/Sprite_System");
  Tap("Panel_Option/Sprite_ReplaceID");
  Tap("Panel_MessageBox/Button_Yes");
  WaitForScene("Login");
}

// Everything is open to it, and it has nothing but a camp.
void MakeATraveller() {
  EnterAs(Newcomer, TravellersServer);
  practice::Give(OnServer(), practice::Experience, practice::ExperienceFor(ServerWorld(), 55));
  practice::SkipTheStory(OnServer());
  OnServer().character->camp = 2;
  practice::SendMail(OnServer(), {.from = "橡木镇", .title = "欢迎", .body = "愿你旅途愉快。"});
}
// Some things are shown only once.
void SettleIn() {
  // What this round sees is thrown away. It uses up the first-time things, so that the notes taken
  // after the next restart don't contain them.
  EnterAs(Newcomer, TravellersServer);
  LookAround();
}
void SeeAFreshGame() {
  EnterAs(Newcomer, TravellersServer);
  LookAtEverything(NoteWhatIsSeen);
}

void BeTheVeteran() {
  EnterAs(Veteran, 1);
  LookAround();
}
void LeaveEverythingLying() {
  using practice::Channel;
  practice::Player& somebody = *practice::CompanyNear(ServerWorld(), 45, 1).front();
  for (Channel channel : {Channel::Camp, Channel::Team, Channel::Family, Channel::Map, Channel::Personal})
    practice::SayTo(OnServer(), somebody, channel, OldFriend + "，今晚一起去吗？");
  practice::SystemLine(OnServer(), OldFriend + "，你的委托报酬已经寄出。");
  practice::SendMail(OnServer(), {"面包房的小麦", "给老主顾", "刚出炉的。", {{practice::Gold, 1}}});
  practice::MailItems(OnServer(), {31001, 3});
  WaitFor("Panel_Chat/Sprite_Person");
  WalkTo(0, 0);
  Picture("what the veteran leaves");
  // Leaves by the menu with the mails unopened, and the game runs on into SeeTheSame.
  LogOut();
}

void LeadATeamIntoADungeon() {
  // The traveller is still playing from the step before.
  LogOut();
  EnterAs(Veteran, 1);
  CloseScreens();
  for (auto tap : {"Widget_Function/Sprite_Dun", "Panel_Battle/Team", "Panel_TeamDungeon/Normal1",
                   "Panel_TeamDungeonItem/[菌伞林]", "Panel_TeamNormalDungeon/Sprite_Func"})
    Tap(tap);
  for (int others = 1; others <= 3; ++others) {
    WaitFor("Panel_MessageBox/[想加入你的队伍]");
    Tap("Panel_MessageBox/Button_Yes");
    // The count must be 1 after the first yes and 3 after the last. Waiting for it keeps the next
    // round from answering the same request twice.
    WaitUntil("one more in the team", [&] { return TeamManager::myTeam->GetMemberCnt() == others; });
  }
  Tap("Panel_TeamFull/Sprite_OK");
  Arrive();
  // The button is a toggle, so a tap while the hunt is already on would end it.
  if (!PLAYER::auto_hunt) Tap("Toggle_AutoHunt");
  Wait(5);
}
void BeThrownOut() {
  // The other way out: the server ends the session in the middle of the dungeon, and LogOut's taps
  // are never made.
  OnServer().Send(PKS_ZC_AnotherSiteLogin{});
  Tap("Panel_MessageBox/Button_Close");
  WaitForScene("Login");
}

void SeeTheSame() {
  EnterAs(Newcomer, TravellersServer);
  LookAtEverything(ExpectWhatWasNoted);
  WalkTo(0, 0);
  Picture("the traveller after the veteran");
}

const Chapter chapter(
    "next-character",
    {.player = Nobody, .at = "2026-12-24 13:00", .greeted = true, .tours = OrdinaryTour, .lengthy = true},
    {{"a traveller", MakeATraveller},
     Restart(),
     {"settling in", SettleIn},
     Restart(),
     {"a fresh game", SeeAFreshGame},
     Restart(),
     {"the veteran", BeTheVeteran},
     {"logging out", LeaveEverythingLying},
     {"the traveller again", SeeTheSame},
     {"the veteran in a team's dungeon", LeadATeamIntoADungeon},
     {"its account is used elsewhere", BeThrownOut},
     {"the traveller once more", SeeTheSame}});

}  // namespace
}  // namespace tour
