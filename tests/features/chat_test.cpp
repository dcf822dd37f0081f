// The chat's texts: channels, the strip, broadcasts and private talks.
#include <gtest/gtest.h>

#include "app/cfg_save.h"
#include "app/refresh_timer.h"
#include "app/steps.h"
#include "config/text.h"
#include "engine/text/font.h"
#include "features/chat/chat_texts.h"
#include "features/chat/input_module.h"
#include "features/chat/panel_chat.h"
#include "features/chat/panel_chat_person.h"
#include "features/chat/tab_channel_data_manager.h"
#include "features/chat_world.h"
#include "features/dungeons/dungeon_info.h"
#include "features/family/family_manager.h"
#include "net/messages/friends.h"
#include "net/questions.h"
#include "notify/notice_manager.h"
#include "ui/delayed_refresh.h"
#include "ui/panel_stack.h"

using Said = std::vector<std::string>;
using ChatType = DEF_CHAT::Type;

TEST(Chat, BadEntriesOfAListCostOnlyThemselves) {
  ChatWorld world;
  BlockList::Add(6606);
  // Channel 6 is the map's, while 9 and 0 belong to no channel. The good entry at the end shows
  // that reading goes on after a bad one instead of giving up the rest of the list.
  world.Receive(PKS_ZC_CHAT_LIST{.list = {{.uid = 5, .chatChannel = 6, .content = "first"},
                                          {.uid = 6606, .chatChannel = 6, .content = "blocked"},
                                          {.uid = 5, .chatChannel = 9, .content = "no channel"},
                                          {.uid = 5, .chatChannel = 0, .content = "no channel"},
                                          {.uid = 5, .chatChannel = 6, .content = "last"}}});
  EXPECT_EQ(world.Lines(world.Window(ChatType::All)), (Said{"first", "last"}));
}

TEST(Chat, QueuesHoldOneMoreThanTheirCapAndViewsTheCap) {
  ChatWorld world;
  for (auto text : {"1", "2", "3", "4", "5"}) world.Hear(ChatType::Map, text);
  // Five lines came in and four are kept, one more than the three a view shows. The count is taken
  // before the window opens, because opening it may use up the unread lines.
  EXPECT_EQ(world.chats.Channel(ChatType::Map).Unread.Count(), 4);
  EXPECT_EQ(world.Lines(world.Window(ChatType::Map)), (Said{"3", "4", "5"}));
}

TEST(Chat, TheNewestLineIsInSightAndTheOldestCanBeReached) {
  ChatWorld world;
  auto window = world.Window(ChatType::All);
  for (int i = 0; i < 20; ++i) world.Hear(ChatType::Team, std::to_string(i));
  world.Frame();
  EXPECT_EQ(world.Lines(window).back(), "19");
  // Twenty lines are held, but fewer than ten rows exist, so rows are made for what is in sight
  // and not for the whole history.
  EXPECT_LT(world.Lines(window).size(), 10u);
  for (int i = 0; i < 8; ++i) Part(window.object->AllBelow<MsgBaseItem>()[2]->object).Drag({0, -250});
  world.Run(1);
  EXPECT_EQ(world.Lines(window).front(), "0");
  // The view stands at the oldest line now. A new line has to bring it back to the end.
  world.Hear(ChatType::Team, "new");
  world.Frame();
  EXPECT_EQ(world.Lines(window).back(), "new");
}

TEST(Chat, MissingCapsLeaveTheNewestLine) {
  ChatWorld world;
  // The row names the channel but gives no caps. That must mean neither an empty chat nor an
  // endless one: the newest line stays, in the window and on the strip.
  world.Table(R"(<idspace id="ChatConfig"><row id="1" name="Map"/></idspace>)");
  auto strip = world.Open<Panel_Chat>();
  for (auto text : {"1", "2"}) world.Hear(ChatType::Map, text);
  EXPECT_EQ(world.Lines(world.Window(ChatType::Map)), Said{"2"});
  EXPECT_EQ(strip["Table"]->ChildCount(), 1);
}

TEST(Chat, ALineIsCheckedBeforeItGoes) {
  ChatWorld world;
  // Ten diamonds pay for a broadcast in a test further down, so nine is one too few. The long text
  // for the same channel is still refused for its length, which shows that length is checked
  // before the price.
  world.Hold(CurrenciesType::Diamond, 9);
  const struct {
    ChatType channel;
    std::string text;
    const char* refusal;
  } cases[] = {{ChatType::Camp, "hi", "NeedJoinCamp"},
               {ChatType::Team, "hi", "NeedJoinTeam"},
               {ChatType::Family, "hi", "NeedJoinFamily"},
               {ChatType::All, "hi", "ChatForbidden"},
               {ChatType::Map, "", "InputTip"},
               {ChatType::Map, std::string(31, 'a'), "WordCntLimit"},
               {ChatType::Notice, std::string(26, 'a'), "SpeakerContentTooLong"},
               {ChatType::Notice, "hi", "SpeakerNoDiamon"}};
  for (auto& c : cases) {
    world.Write(world.Window(c.channel), c.text);
    EXPECT_TRUE(world.Shows(c.refusal)) << c.refusal;
    EXPECT_FALSE(world.Sent<PKS_CZ_CHAT>()) << c.refusal;
  }
}

TEST(Chat, ThePauseKeepsTheTextAndOldLinesCanBeRecalled) {
  ChatWorld world;
  auto window = world.Window(ChatType::Map);
  auto field = window["Sprite_Input"].Get<Input>();
  // The braces look like a placeholder for the text formatter. They have to go out, be shown and
  // be recalled exactly as typed.
  world.Write(window, "one {0}");
  const auto sent = world.Sent<PKS_CZ_CHAT>();
  ASSERT_TRUE(sent);
  EXPECT_EQ(std::tuple(sent->chatChannel, std::string(sent->content), sent->param), std::tuple(6, "one {0}", 0));

  // Comes too soon after the first line, so nothing is sent and the text stays in the field. After
  // two seconds the button alone sends it, without typing it again.
  world.Write(window, "two");
  EXPECT_FALSE(world.Sent<PKS_CZ_CHAT>());
  EXPECT_EQ(field->Value(), "two");
  world.Run(2);
  window.Click("Sprite_SendBtn");
  EXPECT_EQ(world.Lines(window), (Said{"one {0}", "two"}));

  // Recalling starts with the newest line and goes back. Only two were sent, so the third click
  // comes round to the first again.
  for (auto recalled : {"two", "one {0}", "two"}) {
    window.Click("Sprite_Recent");
    EXPECT_EQ(field->Value(), recalled);
  }
  EXPECT_EQ(world.Lines(world.Window(ChatType::All)), (Said{"one {0}", "two"}));
}

struct BroadcastWorld : ChatWorld {
  static constexpr int kDone = 0, kNotAllowed = 33, kMe = 7;
  BroadcastWorld() {
    Table(R"(<idspace id="Card"><row id="50011" Type="3" ItemType="104" IsVisible="1"/></idspace>)");
    Table(R"(<idspace id="Announce"><row id="0" name="speaker" dec="{0}{1}{2}" type="1"/></idspace>)");
    PLAYER::current_character_uid = kMe;
  }
  // Plays the announcement that the server sends to everybody, with the player's own uid as the
  // sender. The chat must recognise it as the line it is already waiting for.
  void HearMyself(const std::string& text) {
    Receive(PKS_ZC_ANNOUNCEMENT{.type = 0, .list = {"", std::to_string(kMe), "Ann", "9", "", text, ""}});
  }
};

TEST(Chat, ABroadcastTakesAHornOrAsksForDiamonds) {
  BroadcastWorld world;
  world.Hold(CurrenciesType::Diamond, 10);
  auto window = world.Window(ChatType::Notice);
  world.Write(window, "paid");
  // Without a horn the price has to be confirmed first, so nothing is sent before the click on
  // Yes. The item uid 0 then stands for paying with diamonds; with a horn in the bag its own uid,
  // 44, is sent and no question is needed.
  EXPECT_FALSE(world.Sent<PKS_CZ_USE_SPEAKER>());
  world.ui.Click("Button_Yes");
  EXPECT_EQ(world.Sent<PKS_CZ_USE_SPEAKER>().value().itemUid, 0u);

  world.Give(44, 50011);
  world.Run(6);
  world.Write(window, "horn");
  EXPECT_FALSE(world.Sent<PKS_CZ_USE_SPEAKER>()) << "the first one is still on its way";
  world.Receive(PKS_ZC_USE_SPEAKER{.result = world.kDone});
  window.Click("Sprite_SendBtn");
  EXPECT_EQ(world.Sent<PKS_CZ_USE_SPEAKER>().value().itemUid, 44u);
}

// Only what has gone out stands in the chat, and once. All else is in its field again.
TEST(Chat, ARefusedBroadcastReturnsToItsField) {
  BroadcastWorld world;
  world.Give(44, 50011);
  const auto strip = world.Open<Panel_Chat>();
  const auto window = world.Window(ChatType::Notice);
  const auto field = window["Sprite_Input"].Get<Input>();
  // Each case is one way a broadcast can end, with whether the text went out. The first brings
  // both the confirmation and the announcement, which together may add only one line.
  const std::pair<std::function<void()>, bool> cases[] = {
      {[&] {
         world.Receive(PKS_ZC_USE_SPEAKER{.result = world.kDone});
         world.HearMyself("bread!");
       },
       true},
      {[&] { world.HearMyself("bread!"); }, true},  // a server that only tells everybody
      {[&] { world.Receive(PKS_ZC_USE_SPEAKER{.result = world.kNotAllowed}); }, false},
      {[] { NET::ForgetAllBut({}); }, false},  // with the connection
  };
  std::size_t said = 0;
  for (const auto& [answer, goesOut] : cases) {
    field->SetValue("");
    world.Write(window, "bread!");
    EXPECT_EQ(field->Value(), "");
    // The field is already empty, but the line isn't in the chat yet. It is held back until the
    // answer decides between the chat and the field.
    EXPECT_EQ(world.Lines(window).size(), said) << "nobody knows yet";
    answer();
    world.Run(1);
    if (goesOut) ++said;
    EXPECT_EQ(field->Value(), goesOut ? "" : "bread!");
    EXPECT_EQ(world.Lines(window).size(), said);
    EXPECT_EQ(strip["Table"]->ChildCount(), static_cast<int>(said));
    EXPECT_EQ(world.Lines(world.Window(ChatType::All)).size(), said);
    // Looking at the All window changed the chosen channel, so the broadcast channel is chosen
    // again for the next case. Dropping open questions and waiting six seconds keeps the previous
    // case from blocking the next write.
    world.Window(ChatType::Notice);
    NET::ForgetAllBut({});
    world.Run(6);
  }

  field->SetValue("");
  world.Write(window, "cheese!");
  // New text stands in the field when the first is lost. Putting the old one back would overwrite
  // it, so it stays reachable through the recall button only.
  field->SetValue("And");
  NET::ForgetAllBut({});
  world.Run(1);
  EXPECT_EQ(field->Value(), "And") << "the player writes already";
  window.Click("Sprite_Recent");
  EXPECT_EQ(field->Value(), "cheese!");
}

TEST(Chat, OnlyACompleteCallForHelpIsRead) {
  ChatWorld world;
  const auto read = [](const char* text, ChatType channel = ChatType::Family) {
    return ReadHelpCall(*MakeTextMsg(channel, Make<ChatPlayer>(), text));
  };
  // The parts after the word are map, channel, x and y. Only the whole form is accepted: too few
  // parts, letters, "nan" and 1e99, which is beyond a float, all give no call, and so does a good
  // text outside the family's channel.
  const HelpCall call = read("HELP:3:1:12.5:-4").value();
  EXPECT_EQ(std::tuple(call.mapID, call.channel, call.x, call.y), std::tuple(3, 1, 12.5f, -4.0f));
  for (auto text : {"HELP", "HELP:3:1:2", "HELP:a:1:2:3", "HELP:3:1:1e99:3", "HELP:3:1:nan:3", "hi:3:1:2:3"})
    EXPECT_FALSE(read(text)) << text;
  EXPECT_FALSE(read("HELP:3:1:2:3", ChatType::Map));
  world.Table(R"(<idspace id="Announce"><row id="1" name="family_help" dec=""/></idspace>)");
  EXPECT_FALSE(read("hi:3:1:2:3"));
}

TEST(Chat, OthersTextsCantStretchARowOrNameAFile) {
  ChatWorld world;
  auto window = world.Window(ChatType::Map);
  std::string endless;
  // Repeats a line break, an escaped one, the start of a face and an open bracket, each of which
  // could add height or upset the markup. The row's size has to stay within bounds whatever a
  // sender puts into its text or name.
  for (int i = 0; i < 3000; ++i) endless += "\n\\n/笑[";
  world.Receive(PKS_ZC_CHAT_LIST{
      .list = {{.uid = 5, .chatChannel = 6, .hardFace = "../../Mail/letter", .content = endless, .name = endless}}});
  world.Frame(2);
  const auto row = window.object->GetBelow<MsgBaseItem>()->object;
  EXPECT_LT(Widget::Bounds(row).Size().y, 400);
  EXPECT_LT(Widget::Bounds(row).Size().x, 480);
  EXPECT_EQ(ShownFace("../../Mail/letter"), ShownFace(""));
  EXPECT_EQ(ShownName("DarkKnightMaster"), "DarkKnightMaster") << "a name may be as long as that";
}

TEST(Chat, TheWindowStaysWhenItIsReopenedWhileItLeaves) {
  ChatWorld world;
  auto window = world.Window(ChatType::Map);
  // Remembered before anything slides, so the last check can tell the window's proper place from
  // the point where an interrupted slide left it.
  const Vector3 place = window->LocalPosition();
  window.Click("Sprite_Hide");
  // Reopens the window while it slides out. The end of the old slide must not hide it, and the
  // newly chosen channel has to hold.
  world.Window(ChatType::Team);
  world.Run(1);
  EXPECT_TRUE(window.Shown());
  EXPECT_EQ(world.chats.CurType(), ChatType::Team);

  window.Click("Sprite_Hide");
  UI::HidePanelWithNpc();  // in the middle of its slide
  EXPECT_FALSE(window.Shown());
  UI::SetVisiblePanel<Panel_ChatAbove>(true);
  world.Run(1);
  EXPECT_EQ(window->LocalPosition(), place);
}

TEST(ChatStrip, CountsTheFamilyAndShowsTheRest) {
  ChatWorld world;
  FamilyManager::RealTimeFamilyId = 4;
  auto strip = world.Open<Panel_Chat>();
  world.Hear(ChatType::Map, "hello");
  world.Hear(ChatType::Family, "HELP:3:1:2:3");
  world.Hear(ChatType::Personal, "psst");
  world.Frame();
  // Three lines arrive, but only the map's becomes a row on the strip. The family's and the
  // private one are each counted on a label of their own.
  EXPECT_EQ(strip["Table"]->ChildCount(), 1);
  EXPECT_EQ(strip["Label_FamilyNum"].Text(), "1");
  EXPECT_EQ(strip["Label_Num"].Text(), "1");
  EXPECT_TRUE(strip["ListItem_ChatTip"].Shown());
  world.Run(3.1f);
  EXPECT_FALSE(strip["ListItem_ChatTip"].Shown());

  NoticeManager::Inst().AddFamilyMsg("party");
  EXPECT_TRUE(world.Shows("party"));
  auto window = world.Window(ChatType::Family);
  EXPECT_TRUE(window.object->GetBelow<ChatCallMsg>());
  // The party notice went through NoticeManager, not through a chat message, yet it has to become
  // a row in the family's window that carries the party flag.
  EXPECT_TRUE(window.object->GetBelow<MsgBaseItem>()->Data()->FamilyPartyFlag);
  UI::CloseCurOpenPanel();  // the back key
  world.Run(1);
  EXPECT_FALSE(strip["Sprite_FamilyRed"].Shown());
}

TEST(ChatStrip, TheFamilysLinesStayUnreadUntilItsTabHasBeenSeen) {
  ChatWorld world;
  FamilyManager::RealTimeFamilyId = 4;
  world.Open<Panel_Chat>();
  world.Window(ChatType::Family);
  UI::CloseCurOpenPanel();  // the back key
  world.Run(0.5f);
  // The window is closed but was last left on the family's tab. Arriving now, and then opening on
  // the map's tab, must not count as read; the count falls to 0 once the family's tab itself has
  // been shown.
  world.Hear(ChatType::Family, "are you there?");
  world.Frame();
  world.Window(ChatType::Map);
  EXPECT_EQ(Panel_Chat::FamilyUnread, 1);
  world.Window(ChatType::Family);
  world.Window(ChatType::Map);
  EXPECT_EQ(Panel_Chat::FamilyUnread, 0);
}

TEST(ChatInPrivate, EachPartnerHasItsLines) {
  ChatWorld world;
  world.Hear(ChatType::Personal, "from five", 5);
  // The pause gives the two partners different times, so the later one, 6, comes first and is open
  // when the screen appears. Partner 5 is then in row 1, with its line still unread.
  world.Run(1);
  world.Hear(ChatType::Personal, "from six", 6);
  auto screen = world.Open<Panel_ChatPerson>();
  EXPECT_EQ(world.Lines(screen), Said{"from six"});
  EXPECT_EQ(world.chats.UnreadPrivate(), 1);

  Part(screen["ChatTable/Table"]->Child(1)).Click();
  // The server reports partner 5 as offline. The line is sent all the same, on channel 8 with the
  // partner's uid as param, and a notice about the missing reply follows it.
  world.Receive(PKS_ZC_STREANGER_LIST{.strangerList = {{.uid = 5, .level = 9, .online = false}}});
  world.Frame();
  world.Write(screen, "hello");
  const auto sent = world.Sent<PKS_CZ_CHAT>().value();
  EXPECT_EQ(std::pair(sent.chatChannel, sent.param), std::pair(8, 5));
  EXPECT_EQ(world.Lines(screen), (Said{"from five", "hello", "NoReply"}));
  EXPECT_EQ(world.chats.UnreadPrivate(), 0);
}

TEST(ChatInPrivate, TheTimeIsShownInTwentyFourHours) {
  ChatWorld world;
  // An hour after noon is needed here: a morning time would look the same on a twelve-hour clock.
  // The seconds are left out of the label.
  RefreshTimer::Sync("2027-01-02 19:31:00", "2027-01-02 19:31:00");
  EXPECT_EQ(world.Open<Panel_ChatPerson>()["Label_Time"].Text(), "2027-01-02 19:31");
}

TEST(ChatInPrivate, AnUnsentLineWaitsForItsPartner) {
  ChatWorld world;
  for (int uid : {5, 6}) {
    world.Hear(ChatType::Personal, "psst", uid);
    world.Run(1);
  }
  auto screen = world.Open<Panel_ChatPerson>();
  const auto field = screen["Sprite_Input"].Get<Input>();
  const auto choose = [&](int row) { Part(screen["ChatTable/Table"]->Child(row)).Click(); };
  field->SetValue("for six");
  while (world.Sent<PKS_CZ_STRANGER_LIST>()) continue;
  // Earlier questions were taken from the queue just before, so the one found next comes from this
  // choice. The draft for 6 leaves the field without being sent and returns when its row is chosen
  // again.
  choose(1);
  EXPECT_EQ(field->Value(), "");
  EXPECT_EQ(world.Sent<PKS_CZ_STRANGER_LIST>()->uidList, base::List<std::int32_t>{5}) << "whether that one is there";
  field->SetValue("for five");
  choose(0);
  EXPECT_EQ(field->Value(), "for six");
  choose(1);
  EXPECT_EQ(field->Value(), "for five");
}

TEST(ChatInPrivate, APartnersNewNameIsShown) {
  ChatWorld world;
  // Reduces the label to the bare name, so the check compares just that. The next message from uid
  // 5 brings a new name, and the open screen has to take it over.
  world.Table(R"(<idspace id="StringLabel"><row name="ChatWith" chs="{0}"/></idspace>)");
  TEXT::BindTable();
  world.Hear(ChatType::Personal, "psst");
  auto screen = world.Open<Panel_ChatPerson>();
  world.Receive(PKS_ZC_CHAT_LIST{.list = {{.uid = 5, .chatChannel = 8, .content = "it's me", .name = "Benno"}}});
  world.Frame();
  EXPECT_EQ(screen["Label_Name"].Text(), "Benno");
}

TEST(ChatInPrivate, PartnersWithOddNamesAreKept) {
  ChatWorld world;
  // Characters that often separate or escape saved fields. The "%26" matters most: it is the usual
  // escape for "&", so decoding once too often would change the name.
  const std::string name = "A&B|C 5%26";
  world.Receive(PKS_ZC_CHAT_LIST{.list = {{.uid = 5, .chatChannel = 8, .content = "psst", .name = name}}});
  CFG_SAVE::SaveChatter();
  world.chats.ClearChatters();
  CFG_SAVE::LoadChatter();
  ASSERT_TRUE(world.chats.FindChatter(5));
  EXPECT_EQ(world.chats.FindChatter(5)->Name, name);
}

TEST(ChatInPrivate, TheNextCharacterHasNoPartners) {
  ChatWorld world;
  world.Hear(ChatType::Personal, "psst");
  auto screen = world.Open<Panel_ChatPerson>();
  // Clears the partners while their screen is still open. With nobody chosen, a line written there
  // has no addressee and must not be sent.
  CharacterEnd::Chatters();
  world.Frame();
  world.Write(screen, "hello");
  EXPECT_FALSE(world.Sent<PKS_CZ_CHAT>());
  EXPECT_TRUE(world.chats.ChatterList.Empty());
  EXPECT_EQ(world.Lines(screen), Said{});
}

TEST(Chat, TheNextCharacterReadsNothingOfTheLast) {
  ChatWorld world;
  for (auto channel : {ChatType::Family, ChatType::Team}) world.Hear(channel, "our secret");
  CharacterEnd::Chatters();
  world.Open<Panel_Chat>();
  // All is checked as well because it gathers lines from other channels and could keep a copy. The
  // unread count is static, so it too has to be cleared with the character.
  for (auto channel : {ChatType::Family, ChatType::Team, ChatType::All})
    EXPECT_EQ(world.Lines(world.Window(channel)), Said{});
  EXPECT_EQ(Panel_Chat::FamilyUnread, 0);
  EXPECT_FALSE(world.Shows("our secret"));
}

TEST(Chat, AFaceIsDeletedAsAWhole) {
  ChatWorld world;
  world.Table(R"(<idspace id="ChatEmoticon"><row id="1" SpriteName="face_01"/></idspace>)");
  auto window = world.Window(ChatType::Map);
  auto field = window["Sprite_Input"].Get<Input>();
  field->SetValue("ab");
  const auto after = [&](const char* button) {
    window.Click("Sprite_Emotion");
    world.Run(0.3f);
    world.ui.Click(button);
    return field->Value();
  };
  // The face goes in as a sequence of several characters behind "ab". The first delete takes the
  // whole sequence, since half of it would remain as stray text; the next takes one letter.
  EXPECT_EQ(after("ListItem_ChatEmoticon(Clone)"), "ab" + InputModule::symbolList().at(0).sequence);
  EXPECT_EQ(after("Sprite_Delete"), "ab");
  EXPECT_EQ(after("Sprite_Delete"), "a");
}

TEST(Chat, RowsNameThePartnerWhileThePersonalChannelIsChosen) {
  ChatWorld world;
  auto window = world.Window(ChatType::Map);
  auto partner = Make<ChatPlayer>();
  partner->NickName = "Cleo";
  UI::GetPanel<Panel_ChatAbove>()->SetTargetFriend(partner);
  EXPECT_EQ(window["Label_Target"].Text(), "ToCleoSay");
  world.chats.SetCurType(ChatType::Personal);
  // The line arrives on the map's channel, but its row is worded as private talk, because the
  // wording follows the channel chosen now and not the line's own.
  world.Hear(ChatType::Map, "hello");
  world.Write(window, "hi");
  EXPECT_TRUE(world.Shows("Ben[-] [1494FF]SayToYou"));
  EXPECT_TRUE(world.Shows("SendTo[-][E7D9C7]Cleo"));
}

TEST(Chat, ARefusedWishToJoinIsNotToldAsSent) {
  ChatWorld world;
  // Being in a dungeon rules out joining a team, so the click must not lead to the message that
  // the wish is on its way.
  PLAYER::IsInDungeon = true;
  ShowCommunicate(Make<PersonChat>());
  world.Run(0.3f);
  world.ui.Click("Sprite_JoinTeam");
  EXPECT_FALSE(world.Shows("TeamJoinWait"));
}

TEST(Chat, NothingGrowsWhileTheVoiceServiceIsSilent) {
  ChatWorld world;
  for (int i = 0; i < 50; ++i) {
    ChatManager::UpdateTeamChannel();
    ChatManager::UpdateFamilyChannel();
    UI::Process();
  }
  // Fifty rounds ask for two channels, a hundred calls in all, and no answer comes. One waiting
  // entry for each channel may remain, so a repeated call must not add another.
  EXPECT_EQ(UI::Delayed(), 2);
}
