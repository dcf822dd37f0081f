// The mailbox and its screen.
#include <gtest/gtest.h>

#include <set>

#include "config/text.h"
#include "features/mail/account_binding.h"
#include "features/mail/email_manager.h"
#include "features/mail/panel_email.h"
#include "features/social_world.h"
#include "login/server_manager.h"
#include "net/messages/character.h"
#include "net/messages/mail.h"
#include "ui/delayed_refresh.h"
#include "ui/ui.h"

namespace {
// Plays the mailbox against a scripted server: messages go in through Receive, the screen is
// tapped, and the tests then read its labels, the static state of EmailManager and the requests
// that went out. MailWorld supplies the tables and bag space that this needs, and OpenWithLetters
// brings up a filled list. Sent takes a request out of the queue, so a test that cares about the
// next one has to empty it first. New lists get 0.3 seconds of frames before their rows are
// touched.
struct MailWorld : SocialWorld {
  MailWorld() {
    Table(R"(<idspace id="Card"><row id="31001" ItemName="Potion" Type="3" Quality="2" IsVisible="1"/></idspace>)");
    Table(
        R"(<idspace id="ConstConfig"><row id="1" EmailItemTimeOut="7" WXBindURL="http://h/b?g={0}|r={1}|s={2}|n={3}"/></idspace>)");
    Hold(CurrenciesType::InventoryMaxCount, 4);
  }
  OpenScreen<Panel_Email> OpenWithLetters() {
    auto screen = Open<Panel_Email>();
    // Letter 3 has a time that is no date and is left out, so two rows come up. The newest stands
    // first, which puts gift in row 0 and old in row 1.
    Receive(
        PKS_ZC_EMAIL_OPENE_BOX{.Emails = {{.Uid = 1, .Title = "old", .Time = "2025-12-01 10:00:00"},
                                          {.Uid = 2, .Title = "gift", .Rewards = "3:5", .Time = "2025-12-02 10:00:00"},
                                          {.Uid = 3, .Title = "broken", .Time = "someday"}}});
    Run(0.3f);
    return screen;
  }
};
}  // namespace

// Rewards are id:count pairs between bars. In the last case the first 3 has no count, the two
// pairs for id 3 share one entry and the piece after the last bar is empty, which leaves one
// currency.
TEST(Mail, BadAttachmentsAreLeftOut) {
  const struct {
    const char* text;
    int currencies, items;
  } cases[] = {{"", 0, 0}, {"-7", 0, 0}, {"100:1|101:2", 1, 1}, {"3|3:5|3:6|", 1, 0}};
  for (auto& c : cases) {
    const auto mail = Email::Letter({.Rewards = c.text, .Time = "2025-12-01"});
    EXPECT_EQ(std::pair(mail->ResRewardDic.Count(), mail->ItemRewardDic.Count()), std::pair(c.currencies, c.items))
        << c.text;
  }
}

TEST(Mail, ABodyGoesToTheLetterThatItNames) {
  MailWorld world;
  auto screen = world.OpenWithLetters();
  ASSERT_EQ(EmailManager::emailList.Count(), 2);
  // Both letters are opened before an answer comes, the old one last, so the body has to find its
  // letter by Uid and not by the latest tap.
  for (int row : {0, 1}) Part(screen["Pages/Letters/ScrollView/grid"]->Child(row)).Click();
  // The repeated answer may lower the unread count just once: of two letters, old is still unread.
  for (int i = 0; i < 2; ++i) world.Receive(PKS_ZC_EMAIL_READ{.Uid = 2, .Body = "for you"});
  world.Receive(PKS_ZC_EMAIL_READ{.Uid = 99, .Body = "for nobody"});
  EXPECT_EQ(screen["Label_TitleText"].Text(), "gift");
  EXPECT_EQ(screen["Label_Detail"].Text(), "for you");
  EXPECT_EQ(EmailManager::UnreadCnt(), "1");
  // Gift is the newest letter, so a step to the left finds no neighbour and gives a notice
  // instead.
  screen.Click("Sprite_Left");
  EXPECT_TRUE(world.Shows("FirstEmail"));
}

TEST(Mail, ALetterThatComesWhileTheBoxIsOpenIsNotMissed) {
  MailWorld world;
  auto screen = world.Open<Panel_Email>();
  world.Receive(PKS_ZC_EMAIL_OPENE_BOX{});
  world.Run(0.3f);
  // The reminder comes after the list on show, so neither the HUD's refresh nor closing the screen
  // may put the dot out.
  world.Receive(PKS_ZC_EMAIL_REMIND{});
  UI::ReflushEmail();  // the HUD shows the mailbox
  world.Frame();
  screen->SetVisible(false);
  EXPECT_TRUE(EmailManager::isHaveRedPoint);
  screen->SetVisible(true);
  world.Receive(PKS_ZC_EMAIL_OPENE_BOX{});
  world.Run(0.3f);
  // This time the screen stays open. The reminder carries no letter, so the row has to come from
  // the list that follows it.
  world.Receive(PKS_ZC_EMAIL_REMIND{});
  world.Frame();
  world.Receive(PKS_ZC_EMAIL_OPENE_BOX{.Emails = {{.Uid = 1, .Title = "new", .Time = "2025-12-01 10:00:00"}}});
  world.Run(0.3f);
  EXPECT_EQ(screen["Pages/Letters/ScrollView/grid"]->ChildCount(), 1);
}

// One that was read and holds nothing is gone from the next list.
TEST(Mail, ArrowsOnAGoneLetterLeadToItsNeighbours) {
  MailWorld world;
  auto screen = world.Open<Panel_Email>();
  const auto list = [&](std::vector<int> days) {
    PKS_ZC_EMAIL_OPENE_BOX box;
    // The day doubles as the Uid and stands behind a written zero, so it must lie between 1 and 9.
    for (int day : days) box.Emails.push_back({.Uid = day, .Title = "t", .Time = Format("2025-12-0{0} 10:00:00", day)});
    world.Receive(box);
    world.Run(0.3f);
  };
  for (const auto& [button, uid] : {std::pair("Sprite_Right", 1), {"Sprite_Left", 3}}) {
    list({1, 2, 3});
    Part(screen["Pages/Letters/ScrollView/grid"]->Child(1)).Click();
    world.Receive(PKS_ZC_EMAIL_READ{.Uid = 2});
    // Letter 2 was in the middle of 3, 2, 1, and the rows are now 4, 3, 1. The arrows go by where
    // it stood: right to the older 1, left to the newer 3. Earlier read requests are emptied out
    // before the tap, or Sent would give back one of those.
    list({1, 3, 4});
    while (world.Sent<PKS_CZ_EMAIL_READ>()) continue;
    screen.Click(button);
    EXPECT_EQ(world.Sent<PKS_CZ_EMAIL_READ>()->Uid, uid) << button;
    world.Receive(PKS_ZC_EMAIL_READ{.Uid = uid});
  }
}

TEST(Mail, AnAttachmentThatFailedStays) {
  MailWorld world;
  auto screen = world.OpenWithLetters();
  Part(screen["Pages/Letters/ScrollView/grid"]->Child(0)).Click();
  world.Receive(PKS_ZC_EMAIL_READ{.Uid = 2, .Body = ""});
  using enum PKS_ZC_ATTACHMENT_PICKUP::RESULT;
  // Failure goes first because success takes the letter away. The answer here holds just a result,
  // so the letter must be known from the request.
  for (auto result : {FAILED_OTHERERROR, SUCCESS}) {
    // Looked up below EmailDetail, since the item rows have a button of the same name.
    screen["EmailDetail"].Click("Sprite_FuncBtn");
    EXPECT_EQ(world.Sent<PKS_CZ_PICKUP_ATTACHMENT>().value().Uid, 2);
    world.Receive(PKS_ZC_ATTACHMENT_PICKUP{result});
    EXPECT_EQ(EmailManager::GetEmailIdx(2), result == SUCCESS ? -1 : 0);
    EXPECT_EQ(world.Shows("BoxGetSuccess"), result == SUCCESS);
  }
}

TEST(Mail, ItemsThatComeUnaskedAreNoSuccess) {
  MailWorld world;
  const PKS_ZC_EMAILITEM potion{.Uid = 1, .TypeId = 31001, .PileNum = 2, .SendTime = DateTime::Now().ToString()};
  EmailManager::BindRewards({potion, potion, {.Uid = 2, .TypeId = 5, .SendTime = potion.SendTime}});
  auto screen = world.OpenWithLetters();
  screen.Click("Tab2");
  screen.Click("Sprite_GetAllBtn");
  EXPECT_TRUE(world.Sent<PKS_CZ_GET_EMAILITEMS>());
  auto more = potion;
  more.Uid = 3;
  world.Receive(PKS_ZC_UPDATE_EMAILITEMS{.UpdateList = {more}});
  EXPECT_FALSE(world.Shows("BoxGetSuccess"));
  auto joined = more;
  joined.Uid = 4;
  joined.PileNum = 9;
  // Pile 4 replaces pile 3 in one update. Something is removed, yet nothing was taken, so a
  // removal alone proves no success.
  world.Receive(PKS_ZC_UPDATE_EMAILITEMS{.UpdateList = {joined}, .RemoveList = {3}});
  EXPECT_FALSE(world.Shows("BoxGetSuccess")) << "a larger pile took its place";
  // Now a held item goes without a replacement, and the unknown 77 and 78 don't disturb that. Pile
  // 4 is left to count; the repeated Uid 1 and the entry of type 5 add nothing.
  world.Receive(PKS_ZC_UPDATE_EMAILITEMS{.RemoveList = {1, 77, 78}});
  EXPECT_TRUE(world.Shows("BoxGetSuccess"));
  EXPECT_EQ(EmailManager::isRewardRedCnt(), 1);
}

TEST(Mail, TakingTheTopItemRepeatedlyGetsEachOne) {
  MailWorld world;
  const std::string now = DateTime::Now().ToString();
  EmailManager::BindRewards({{.Uid = 1, .TypeId = 31001, .PileNum = 1, .SendTime = now},
                             {.Uid = 2, .TypeId = 31001, .PileNum = 2, .SendTime = now},
                             {.Uid = 3, .TypeId = 31001, .PileNum = 3, .SendTime = now}});
  auto screen = world.OpenWithLetters();
  screen.Click("Tab2");
  world.Run(1);
  // Measured once, after the list has come to rest. The next row moves up under this point after a
  // removal, and a second request for the same item would leave fewer than three Uids in the set.
  const Vector2 top = Part(screen["Pages/Items/ScrollView/grid"]->Child(0))["Sprite_FuncBtn"].Pixel();
  std::set<std::uint64_t> taken;
  for (int i = 0; i < 3; ++i) {
    world.TapAt(top, 0.3f);
    const auto sent = world.Sent<PKS_CZ_GET_EMAILITEMS>();
    ASSERT_TRUE(sent);
    taken.insert(sent->ItemUid);
    world.Receive(PKS_ZC_UPDATE_EMAILITEMS{.RemoveList = {sent->ItemUid}});
    world.Run(0.1f);
  }
  EXPECT_EQ(taken.size(), 3u);
}

TEST(Mail, ALettersContentsAreAnnouncedOneASecond) {
  MailWorld world;
  world.Table(R"(<idspace id="StringMessage"><row id="1" name="GetCoin" chs="{0} of {1}"/></idspace>)");
  TEXT::BindTable();
  world.Open<Panel_Email>();
  world.Receive(PKS_ZC_EMAIL_OPENE_BOX{.Emails = {{.Uid = 1, .Rewards = "31001:2|3:5", .Time = "2025-12-01"}}});
  const auto screen = UI::GetPanel<Panel_Email>();
  // Has to run before DoMsg, which isn't told whose contents to announce.
  screen->DetailResult(EmailManager::emailList[0]);
  screen->Start(screen->DoMsg(false));
  // The currency is announced at once, although the letter's text names the potion first.
  EXPECT_FALSE(world.Shows("2 of Potion"));
  EXPECT_TRUE(world.Shows("5 of "));
  world.Run(1.1f);
  EXPECT_TRUE(world.Shows("2 of Potion"));
}

TEST(Mail, BindingEncodesTheNameAndReadsTheReply) {
  MailWorld world;
  world.info->name = "a&b";
  ServerManager::Instance().CurServer = Make<ServerItem>();
  ServerManager::Instance().CurServer->RealID = 12;
  // The bars of the table's address become ampersands. The one in the name must turn into %26, or
  // it would start a new parameter.
  EXPECT_EQ(AccountBinding::Address(), "http://h/b?g=18&r=127&s=12&n=a%26b");
  // None of these may count as bound: 10 contains the digit of success without being it, and a
  // reply need not be JSON at all.
  for (auto reply : {R"({"result":"1"})", R"({"result":-1})", "nothing", R"({"result":10})"}) {
    AccountBinding::TakeReply(reply);
    EXPECT_FALSE(world.Sent<PKS_CZ_BIND_QUIB_WECHAT>()) << reply;
  }
  AccountBinding::TakeReply(R"({"result":"0"})");
  EXPECT_TRUE(world.Sent<PKS_CZ_BIND_QUIB_WECHAT>());
}
