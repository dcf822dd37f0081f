// A character finds nothing of the one who played before it. A traveller looks at every feature in a game that has just
// been started, and again after the veteran, on another server, has left everything lying: it always sees the same.
#include <regex>

#include "base/text.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "engine/widgets/ui_root.h"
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
#include "tour/stage.h"

namespace tour {
namespace {

// --- where everything is

struct Sight {
  const char* name;
  std::vector<std::string> way;  // taps; a way that begins with "then" goes on from the sight before
  const char* person = nullptr;  // to whom one talks first
};
const std::string Menu = "Widget_Function/Sprite_", Row = "Widget_Action_new/Sprite_";
const Sight sights[] = {
    {"the role", {Row + "Char"}},
    {"skills", {"then", "Panel_RoleInfo/Tab2"}},
    {"titles", {"then", "Panel_RoleInfo/Tab3"}},
    {"jobs", {Row + "Char", "Panel_RoleInfo/Sprite_JobInfo"}},
    {"equipment", {Row + "Equip"}},
    {"pet chests", {Row + "Pet", "Panel_Pet/TabGroup/Tab1"}},
    {"pets", {"then", "Panel_Pet/TabGroup/Tab2"}},
    {"mounts", {Row + "Mount"}},
    {"the camp", {Row + "Guild"}},
    {"the family", {"then", "Panel_Camp/TabGroup/Tab2"}},
    {"marriage", {"then", "Panel_Camp/TabGroup/Tab3"}},
    {"worship", {Row + "Guild", "Panel_Camp/Sprite_Worship"}},
    {"the election", {Row + "Guild", "Panel_Camp/Sprite_Election"}},
    {"friends", {Row + "Firends"}},
    {"hearts", {"then", "Panel_Friends/Sprite_Love"}},
    {"the bag", {Row + "Inventory"}},
    {"quests", {"Widget_Quest/openQuest"}},
    {"dungeons", {Menu + "Dun", "Panel_Battle/Single"}},
    {"benefits", {Menu + "Dun", "Panel_Battle/Benefit"}},
    {"the wonderland", {Menu + "Dun", "Panel_Battle/WonderLand"}},
    {"team dungeons", {Menu + "Dun", "Panel_Battle/Team", "Panel_TeamDungeon/Normal1"}},
    {"the arena", {Menu + "Arena"}},
    {"liveness", {Menu + "Journal"}},
    {"the calendar", {Menu + "Activity"}},
    {"the shop", {Menu + "Shop"}},
    {"advice", {Menu + "Stronger"}},
    {"welfare", {Menu + "welfare"}},
    {"the holiday", {Menu + "ChristmasActivity"}},
    {"VIP", {Menu + "VIP"}},
    {"packs", {Menu + "Recharge"}},
    {"the wheel", {Menu + "LuckyDraw"}},
    {"the diamond wheel", {Menu + "DiamondLuckyDraw"}},
    {"the pool", {Menu + "GoddessPool"}},
    {"red packets", {Menu + "RedPackWall"}},
    {"the world", {Menu + "WorldMap"}},
    {"mail", {Menu + "Mail"}},
    {"the chat", {"Panel_Chat/Sprite_Icon", "Panel_ChatAbove/Tab/All"}},
    {"monster cards", {"Panel_Interaction_Info/Sprite_Btn2"}, "卡片收藏家"},
    {"the handbook", {"then", "Panel_MonsterCardMain/Sprite_HandBook"}},
    {"the stable", {"Panel_Interaction_Info/Sprite_Btn2"}, "马夫 阿铃"},
    {"the pet tree", {"then", "Panel_Mount/Sprite_TreeBtn"}},
};

void ShowThePortraitsRow(bool shown) {
  if (CanTap(Row + "Char") == shown) return;
  Tap("Widget_Hud_Player/Texture_job");
  Wait(1);
}
void ClearTheView() {
  if (CanTap("Panel_ChatAbove/Sprite_Hide")) Tap("Panel_ChatAbove/Sprite_Hide");
  CloseScreens();
}
void GoTo(const Sight& sight) {
  const bool goesOn = sight.way.front() == "then";
  if (!goesOn) {
    ClearTheView();
    ShowThePortraitsRow(sight.way.front().starts_with(Row));
  }
  if (sight.person) TalkTo(sight.person, "Panel_Interaction_Info");
  for (auto tap = sight.way.begin() + goesOn; tap != sight.way.end(); ++tap) Tap(*tap);
}

// --- what is seen

using View = std::multiset<std::string>;
const std::string OldFriend = "老朋友";  // as everybody calls the veteran

// Every text, sprite and picture, each with its path. Left out is what changes by itself: clocks, who stands around,
// all small talk, and the arena's ladder, which the veteran joins. What was said to the veteran counts everywhere.
View Seen() {
  static const std::regex clock(R"(\d+( ?(:|时|分) ?\d+)+)");
  static const std::regex changing(
      "^Panel_(MiniMap|Notice|Floating)|Widget_DeviceInfoBar|Widget_Hud_Target|Label_Toast|ListItem_(FrontChatMsg|"
      "ChatText)|^Panel_ChatAbove/.*/empty|"
      "^Panel_Arena/(ModelRoot|.*MyRankValue)");
  View view;
  for (auto& widget : UiRoot::Current()->object->AllBelow<Widget>()) {
    if (!widget->IsActive() || widget->FinalAlpha() == 0) continue;
    const std::string path = PathTo(*widget->object);
    const auto* label = dynamic_cast<Label*>(widget.Get());
    const bool wasSaid = label && label->Text().find(OldFriend) != std::string::npos;
    if (!wasSaid && (!path.starts_with("Panel_") || std::regex_search(path, changing))) continue;
    if (label) view.insert(path + " " + std::regex_replace(Replace(label->Text(), "\n", " "), clock, "…"));
    else if (auto* sprite = dynamic_cast<Sprite*>(widget.Get())) view.insert(path + " " + sprite->SpriteName());
    else view.insert(path);
  }
  return view;
}

void LookAtEverything(const std::function<void(const std::string& sight)>& look) {
  const auto rest = [&](const std::string& sight) {
    Wait(3);  // for answers, motions and red dots
    look(sight);
  };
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
  const View view = Seen();
  Note(sight, Join(std::vector(view.begin(), view.end()), "\v"));
}

void ExpectWhatWasNoted(const std::string& sight) {
  constexpr std::size_t MostTold = 6;
  View before;
  const std::string noted = Noted(sight);
  for (auto line : Split(noted, "\v")) before.emplace(line);
  const View now = Seen();
  const auto tell = [&](const char* what, const View& one, const View& other) {
    std::vector<std::string> only;
    std::ranges::set_difference(one, other, std::back_inserter(only));
    only.resize(std::min(only.size(), MostTold));
    if (!only.empty()) Mistake(sight + what + Join(only, ", "));
  };
  tell(" also shows ", now, before);
  tell(" lacks ", before, now);
  if (now != before) Picture(sight, 0);
}

// --- the two players

constexpr int TravellersServer = 2;

void LogOut() {
  ShowThePortraitsRow(true);
  Tap(Row + "System");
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
  LogOut();
}

void LeadATeamIntoADungeon() {
  LogOut();
  EnterAs(Veteran, 1);
  CloseScreens();
  for (auto tap : {"Widget_Function/Sprite_Dun", "Panel_Battle/Team", "Panel_TeamDungeon/Normal1",
                   "Panel_TeamDungeonItem/[菌伞林]", "Panel_TeamNormalDungeon/Sprite_Func"})
    Tap(tap);
  for (int others = 1; others <= 3; ++others) {
    WaitFor("Panel_MessageBox/[想加入你的队伍]");
    Tap("Panel_MessageBox/Button_Yes");
    WaitUntil("one more in the team", [&] { return TeamManager::myTeam->GetMemberCnt() == others; });
  }
  Tap("Panel_TeamFull/Sprite_OK");
  Arrive();
  if (!PLAYER::auto_hunt) Tap("Toggle_AutoHunt");
  Wait(5);
}
void BeThrownOut() {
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
