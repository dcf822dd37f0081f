// Talking: in the channels, with a horn, in private, and with a face over one's head.
#include "practice/chat.h"

#include "actors/actor.h"
#include "features/chat/chat_manager.h"
#include "features/teams/team_manager.h"
#include "hud/hides_names.h"
#include "net/messages/wedding.h"
#include "player/player.h"
#include "practice/company.h"
#include "practice/teams.h"
#include "practice/zones.h"
#include "scene/map_manager.h"
#include "tour/chapter.h"
#include "tour/portrait.h"
#include "tour/servers.h"

namespace tour {
namespace {

// Broadcast uses up one of these for each line it sends, so the player must hold at least one.
constexpr int Horn = 50011;
using practice::Channel;

// Those of the company who are online, always the same.
practice::Player& Somebody(int number) {
  // Numbers count those left after the offline ones are taken out. If the second of four is
  // offline, number 1 means the third. A number past the end makes at() throw.
  auto all = practice::CompanyNear(ServerWorld(), 45, 20);
  std::erase_if(all, [](auto* one) { return !practice::IsOnline(ServerWorld(), one->Uid()); });
  return *all.at(static_cast<std::size_t>(number));
}
// Speaks from the server's side, so a line can come from somebody else without a tap on the
// screen.
void Hear(int who, Channel channel, const char* text) { practice::SayTo(OnServer(), Somebody(who), channel, text); }

void OpenChannel(const std::string& tab) {
  // Works from the folded strip as well as from the open panel, so a step needn't know how the one
  // before it ended.
  if (!Sees("Panel_ChatAbove")) Tap("Panel_Chat/Sprite_Icon");
  Tap("Panel_ChatAbove/Tab/" + tab);
}
// Serves the channels and the whispers alike, since both panels name their input and send button
// the same. GreetTheMap doesn't use it because it adds a face between typing and sending.
void Write(const std::string& panel, std::string_view text) {
  Type(panel + "/Sprite_Input", text);
  Tap(panel + "/Sprite_SendBtn");
}

void ReadTheStrip() {
  practice::SystemLine(OnServer(), "%M01勇士们在矿洞里发现了新的矿脉。");
  // Later steps look for this line and the next by their words: Block finds speaker 0 by the
  // missing healer, Whisper finds speaker 1 by the potions. A change of text here has to be made
  // there too.
  Hear(0, Channel::Map, "八点整打史莱姆王，还差一位治疗，谁有空？");
  Hear(1, Channel::Map, "我来！药都带够了/笑");
  ExpectText("Panel_Chat/ScrollView", "药都带够了");
  Picture("the strip");
  Tap("Panel_Chat/Sprite_Direct");
  Picture("the strip unfolded");
  // Folds the strip again, as it was found.
  Tap("Panel_Chat/Sprite_Direct");
}

void GreetTheMap() {
  OpenChannel("Map");
  Type("Panel_ChatAbove/Sprite_Input", "大家好，你好呀");
  Tap("Panel_ChatAbove/Sprite_Emotion");
  Picture("faces");
  Tap("Panel_ChatEmoticon/ListItem_ChatEmoticon#7");
  Tap("Panel_ChatAbove/Sprite_SendBtn");
  ExpectText("Panel_ChatAbove/ListItem_ChatTextOwn", "大家好");
  // Exactly one face, so it must have been turned into a picture within the player's own line.
  Expect("the line has its face", [] { return Count("ListItem_ChatTextOwn/face") == 1; });
  ExpectText("Panel_ChatAbove/Table/Map", OnServer().name);  // somebody greets back
  Picture("the map's channel");
  Tap("Panel_ChatAbove/Sprite_Setting");
  Tap("Panel_ChatSetting/Sprite_AutoSelection");
  // One tap must switch it on, so the setting has to be off when the chapter begins.
  Expect("speech plays by itself", [] { return ChatManager::Inst().IsAutoPlay(); });
  Picture("settings");
  Tap("Panel_ChatSetting/Sprite_Close");
}

void Broadcast() {
  const int horns = Owned(Horn);
  OpenChannel("Notice");
  Picture("an empty channel");
  Write("Panel_ChatAbove", "收蜂蜜面包，有多少要多少！");
  // A broadcast costs one horn: with 3 before, 2 must be left. The one own line in this channel
  // shows that it was sent once.
  ExpectEqual(
      "horns", [] { return Owned(Horn); }, horns - 1);
  ExpectEqual(
      "lines", [] { return Count("Panel_ChatAbove/ListItem_ChatTextOwn"); }, 1);
}

void HearTheOthers() {
  Hear(2, Channel::Team, "我在路牌这里，等你们/加油");
  Hear(3, Channel::Family, "家族的伙伴，我需要帮助！:3:1:12.5:-4");
  Hear(4, Channel::Camp, "今晚阵营战，大家记得提前到。带上火把和面包，天黑以前在喷泉边集合，别让星辉那边抢了先/怒");
  Picture("other channels have news");
  OpenChannel("All");
  ExpectText("Panel_ChatAbove/ListItem_ChatCall", Somebody(3).name);
  Picture("all channels");
  OpenChannel("System");
  // These words come from the system line that ReadTheStrip sent, so that step must have run.
  ExpectText("Panel_ChatAbove/Table/System", "新的矿脉");
  Picture("what the game says");
}

void Whisper() {
  OpenChannel("Map");
  Tap("Panel_ChatAbove/ListItem_ChatText[药都带够了]/HeadIcon");
  Picture("what to do with a player");
  Tap("Panel_Communicate/Sprite_Chat");
  Write("Panel_ChatPerson", "一起去副本吗？");
  ExpectText("Panel_ChatPerson/Person", "等我买两瓶药");
  // Two whispers from speaker 2 arrive while the talk with speaker 1 is open, so they remain
  // unread and the red mark must say 2.
  Hear(2, Channel::Personal, "在吗？");
  Hear(2, Channel::Personal, "借我两张扫荡券/害羞");
  ExpectText("Panel_ChatPerson/ListItem_Chater/Red", "2");
  Picture("a whisper");
  Tap("Panel_ChatPerson/Sprite_Close");
  Tap("Panel_ChatAbove/Sprite_Hide");
  Picture("whispers wait");
  Tap("Panel_Chat/Sprite_Person");
  ExpectText("Panel_ChatPerson/Person", "借我两张");
  Tap("Panel_ChatPerson/Sprite_Switch");
  Picture("ready to speak");
  PressBack();
}

void Block() {
  CloseScreens();
  OpenChannel("Map");
  Tap("Panel_ChatAbove/ListItem_ChatText[还差一位治疗]/HeadIcon");
  // Read from the screen and not from Somebody, so that the question is held against the name the
  // player has really tapped.
  const std::string name = TextOf("Panel_Communicate/Label_TargetName");
  Tap("Panel_Communicate/Sprite_Forbid");
  ExpectText("Panel_MessageBox", name);
  Picture("blocking is for good");
  Tap("[确定]");
  WaitUntilGone("Panel_Communicate");
  // The blocked player speaks first and another after him. Once the second line is there, the lack
  // of the first means that it was held back; alone it might just not have arrived yet.
  Hear(0, Channel::Map, "这句话看不见");
  Hear(1, Channel::Map, "这句话看得见");
  WaitFor("Panel_ChatAbove/[这句话看得见]");
  Expect("the blocked player is silent", [] { return !Sees("Panel_ChatAbove/[这句话看不见]"); });
  Tap("Panel_ChatAbove/Sprite_Hide");
}

void MakeAFace() {
  Tap("Button_Emoticon");
  Tap("Panel_Emoticon/ListItem_Emoticon#4");
  WaitFor("Emoticon/Icon");
  // Tests the place of the icon against what hides names over heads. A face that exists but lies
  // under a panel would fail here.
  Expect("nothing covers it", [] { return !HidesNames::Covers(The("Emoticon/Icon")->Position().XY()); });
  Picture("a face over the head");
}

void FindAWhisperThatHasWaited() {
  // Kept from before leaving, because the player is looked up in the world by this number while
  // the list of characters is open.
  const int uid = OnServer().Uid();
  OpenFromThePortrait("Sprite_System");
  Tap("Panel_Option/Sprite_ReplaceChar");
  Tap("Panel_QuitToBarrack/Button_Quit");
  WaitFor("Panel_Barracks", 60);
  // Sent before Btn_Start is tapped, so the whisper has to be stored and handed over on entering.
  // The qualified Somebody searches by uid, the plain one by place in the company.
  practice::SayTo(*practice::Somebody(ServerWorld(), uid), Somebody(2), Channel::Personal, "明天一起去钓鱼吧");
  Tap("Btn_Start");
  WaitForScene("Zone");
  WaitUntilGone("Panel_Loading", 120);
  CloseScreens();
  Tap("Panel_Chat/Sprite_Person");
  ExpectText("Panel_ChatPerson/Person", "明天一起去钓鱼吧");
  Picture("a whisper that has waited");
}

// ReadTheStrip has to come first: the steps for the other channels, whispering and blocking look
// for lines that it sent.
const Chapter chapter("chat", {},
                      {{"the strip", ReadTheStrip},
                       {"greeting the map", GreetTheMap},
                       {"a broadcast", Broadcast},
                       {"other channels", HearTheOthers},
                       {"whispering", Whisper},
                       {"blocking", Block},
                       {"making a face", MakeAFace},
                       {"a whisper that has waited", FindAWhisperThatHasWaited}});

// --- among one's own

// The member whom the text names answers; here that is one of the company.
void TalkIn(const std::string& tab, Channel channel) {
  auto others = practice::MembersOf(OnServer(), channel);
  // Keeps members who wander and are online, since one of them has to answer. With nobody left,
  // at(0) throws. The name put into the line decides who replies, and the reply is then looked for
  // under that name.
  std::erase_if(others, [](auto* one) { return !one->Wanders() || !practice::IsOnline(ServerWorld(), one->Uid()); });
  OpenChannel(tab);
  Write("Panel_ChatAbove", others.at(0)->name + "，你好");
  ExpectText("Panel_ChatAbove/Table/" + tab + "/ListItem_ChatTextOwn", "你好");
  ExpectText("Panel_ChatAbove/Table/" + tab + "/ListItem_ChatText[你好呀]", others.at(0)->name);
  Picture("talking in " + tab);
}

void TalkToTheCampAndTheFamily() {
  TalkIn("Camp", Channel::Camp);
  TalkIn("Family", Channel::Family);
}

void TalkToATeam() {
  OpenChannel("Team");
  Write("Panel_ChatAbove", "有人吗？");
  // The line must not appear among the player's own, as there is no team yet to hear it.
  Expect("without a team it is refused", [] { return !Sees("Panel_ChatAbove/Table/Team/ListItem_ChatTextOwn"); });
  OpenChannel("Family");
  // Takes the first mate from a line in the family's channel. TalkToTheCampAndTheFamily has left
  // an answer there, so it must run before this.
  Tap("Panel_ChatAbove/Table/Family/ListItem_ChatText/HeadIcon");
  Tap("Panel_Communicate/Sprite_InviteTeam");
  WaitUntil("it has a mate", [] { return TeamManager::InTeam(); });
  TalkIn("Team", Channel::Team);
  Tap("Panel_ChatAbove/Sprite_Hide");
  // The button may be folded away, and is unfolded only then. Leaving puts the player back to
  // being without a team.
  if (!CanTap("Widget_Team/leave")) Tap("openTeam");
  Tap("Widget_Team/leave");
}

void GoToHelp() {
  constexpr int Field = 2;
  // The numbers after the text say where the caller is: the first is the zone, the last two are x
  // and y. Here that is zone 2 at (4, 20), which the checks below compare with.
  Hear(3, Channel::Family, "家族的伙伴，我需要帮助！:2:1:4:20");
  Picture("a call for help");
  Tap("Panel_Chat/ListItem_ChatTip");
  Tap("Panel_ChatAbove/ListItem_ChatCall/BG");
  Picture("whether to go");
  Tap("Panel_MessageBoxInfo1/Button_Yes");
  Arrive();
  ExpectEqual(
      "the zone", [] { return MapManager::zoneID; }, Field);
  WaitUntil("it is with the caller", [] {
    const auto place = PLAYER::CurrentActor()->Pos();
    // Near enough is less than 1.5 away: (5, 21) is about 1.41 off and passes, (5.5, 20) is
    // exactly 1.5 off and doesn't.
    return std::hypot(place.x - 4, place.y - 20) < 1.5f;
  });
}

void CallForHelp() {
  constexpr int ContestedPlain = 501;
  // The server moves the player, so the step waits for the arrival before it taps the help button
  // of that zone.
  practice::EnterZone(OnServer(), ContestedPlain);
  Arrive();
  Tap("Widget_LeaveDungeon/Sprite_Help");
  Tap("Panel_Chat/Sprite_Family");
  // First the player's own call under its own name, then the answer of somebody in the family.
  // Both have to come through the same channel.
  WaitFor("Panel_ChatAbove/ListItem_ChatCall[" + OnServer().name + "]");
  WaitFor("Panel_ChatAbove/[我马上到]");
  Picture("its own call");
  Tap("Panel_ChatAbove/Sprite_Hide");
}

void TalkToTheLover() {
  const auto& lover = Somebody(5);
  // The message alone makes speaker 5 the lover on the player's side. Without it there would be
  // nobody behind Sprite_Lover to talk to.
  OnServer().Send(
      PKS_ZC_LOVER_CHAR_INFO{OnServer().Uid(), lover.Uid(), lover.name, lover.character->job, lover.level, true, ""});
  Tap("Panel_Chat/Sprite_Lover");
  Picture("the lover");
  Tap("Panel_Chat/PopList/Sprite_Chat");
  Write("Panel_ChatPerson", "在吗？");
  ExpectText("Panel_ChatPerson/Person", "在的在的");
}

// The family's talk comes before the team, which invites its mate from there. The last steps
// change zone and so come after it.
const Chapter channels("chat-channels", {},
                       {{"camp and family", TalkToTheCampAndTheFamily},
                        {"a team", TalkToATeam},
                        {"going to help", GoToHelp},
                        {"calling for help", CallForHelp},
                        {"the lover", TalkToTheLover}});

}  // namespace
}  // namespace tour
