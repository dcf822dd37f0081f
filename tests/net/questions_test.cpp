// Requests without an answer yet: their button takes no further taps, and the back key gives them up.
#include "net/questions.h"

#include "config/world_types.h"
#include "engine/controls/events.h"
#include "engine/platform/input_device.h"
#include "engine/widgets/sprite.h"
#include "engine/world/collider.h"
#include "features/quests/quest_manager.h"
#include "net/messages/all.h"
#include "net/net.h"
#include "peer.h"
#include "player/player.h"
#include "scene/map_manager.h"
#include "ui/message_box.h"
#include "ui/wait.h"
#include "world.h"

namespace {

// A world with the network layer set up and one button of 80 by 80 under the point that Tap
// touches. The tests give this button a new handler whenever it is to ask for something else.
struct Shop : World {
  Shop() {
    NET::Init();
    buy = Make<Sprite>("buy")->object;
    buy->Get<Sprite>()->SetSize(80, 80);
    buy->Add<Collider>();
  }
  // One whole touch, then 0.45 s for what it sets off. That is longer than the short spell after
  // an answer in which a repeated tap is dropped, and much shorter than the time a request without
  // an answer is held back.
  void Tap() {
    for (auto phase : {TouchPhase::Began, TouchPhase::Ended}) InputDevice::FeedTouch(1, phase, {640, 360});
    Run(0.45f);
  }
  // How many requests result from so many hasty taps, one every 0.4 s.
  template <class Request>
  int Taps(int count, const Request& request) {
    // The handler of the previous call is replaced, and the request is copied into the new one, so
    // one button can stand for several in turn.
    Listen(buy).click = Bind(buy.Get(), [=](Ptr<Object>) { NET::Send(request); });
    for (int i = 0; i < count; ++i) Tap();
    // Sent hands out one request of this type per call and yields nothing once they are used up.
    // Each call of Taps therefore counts afresh, as long as none were left over from before.
    int heard = 0;
    while (Sent<Request>()) ++heard;
    return heard;
  }
  Ref<Object> buy;
};

// Plays the arrival of an answer. While the local object lives, the network layer takes what runs
// for the answer's handler, so the requests in thenAsks count as its follow-ups. The result is
// read before that scope closes. Many tests ignore it and only want what the arrival does to the
// open requests.
template <class Answer>
bool IsWanted(const auto&... thenAsks) {  // whether the answer's handler may open something
  const NET::Answering answering(Answer::messageId);
  (NET::Send(thenAsks), ...);
  return !NET::IsAnswerLeft();
}

// Asks so many times, each in a box of its own.
void AskAndPay(int boxes) {
  // The count travels as the argument of the answer. AskAndPay(2) raises a box that carries 1, its
  // yes raises one that carries 0, and the yes to that sends the request. A no ends the chain with
  // nothing sent.
  const auto answer = [](bool isYes, int left) {
    if (isYes) AskAndPay(left);
  };
  if (boxes > 0) UI::MessageBox_YesNo("?", answer, boxes - 1);
  else NET::Send(PKS_CZ_RESET_DUNGEON_NUMBER{});
}

}  // namespace

TEST(RestingButtons, WakeAtTheAnswer) {
  Shop shop;
  const PKS_CZ_OPEN_ELECTION request;
  EXPECT_EQ(shop.Taps(3, request), 1);
  // An answer to something else must leave the button at rest.
  IsWanted<PKS_ZC_HEARTBEAT>();
  EXPECT_EQ(shop.Taps(1, request), 0);
  IsWanted<PKS_ZC_OPEN_ELECTION>();
  EXPECT_EQ(shop.Taps(2, request), 1);

  // The open request went out with the first of the two taps, so it is 0.9 + 4 = 4.9 s old at the
  // next tap and still holds. At the last tap it is 4.9 + 0.45 + 10 = 15.35 s old and counts as
  // lost.
  shop.Run(4);
  EXPECT_EQ(shop.Taps(1, request), 0) << "on a line that stands still";
  shop.Run(10);
  EXPECT_EQ(shop.Taps(1, request), 1) << "it won't come any more";
}

// On a line that stands still a button wakes long before the answer.
TEST(Purchases, AreMadeOnceBeforeTheAnswerOrTheLoss) {
  Shop shop;
  shop.PrepareScreens();
  const PKS_CZ_BUY_GIFT_SHOP two{.Id = 2}, three{.Id = 3};
  EXPECT_EQ(shop.Taps(1, two), 1);
  shop.Run(9);
  // The first purchase is 9.45 s old and still open. This tap sends nothing, but it brings up the
  // sign that the next line looks for.
  EXPECT_EQ(shop.Taps(1, two), 0);
  EXPECT_TRUE(UI::IsWaiting()) << "the player sees why nothing happens";
  IsWanted<PKS_ZC_BUY_GIFT_SHOP>();
  EXPECT_FALSE(UI::IsWaiting());
  shop.Run(0.5f);  // it fades
  EXPECT_EQ(shop.Taps(1, two), 1);
  shop.Run(4);
  EXPECT_EQ(shop.Taps(1, three), 1) << "another thing is another purchase";
  shop.Run(4);
  // Here the connection is lost and no question is kept. Both purchases may then be made again,
  // though neither got an answer.
  NET::ForgetAllBut({});
  for (const auto& request : {two, three}) {
    EXPECT_EQ(shop.Taps(1, request), 1);
    shop.Run(4);
  }
  // This is asked after both purchases. When its answer comes, the server must have dealt with
  // them as well, so the next tap on the first one goes through without an answer of its own.
  EXPECT_EQ(shop.Taps(1, PKS_CZ_OPEN_ELECTION{}), 1);
  IsWanted<PKS_ZC_OPEN_ELECTION>();
  EXPECT_EQ(shop.Taps(1, two), 1) << "the server has gone on: its answer has another name than expected";
}

// An answer may fit several open requests, and one of them may never get any. An arrival settles them all.
TEST(Purchases, ArentHeldOnceThePlayerIsElsewhere) {
  Shop shop;
  // Nothing in this test answers the challenge by name. It stays open beside the boss request, and
  // the answer on entering a dungeon may be taken for either of them.
  const PKS_CZ_JJC_CHALLENGE_PC challenge;
  const PKS_CZ_ENTER_TEAM_BOSS_DUNGEON boss;
  // The zone changes between two messages, and the heartbeat is the first one handled in the new
  // zone. If the answer had been credited to the challenge alone, the boss request would stay open
  // and the tap of the next visit would send nothing.
  const auto arrive = [] {
    IsWanted<PKS_ZC_ENTER_DUNGEON>();
    MapManager::zoneID += 5;
    IsWanted<PKS_ZC_HEARTBEAT>();
  };
  EXPECT_EQ(shop.Taps(1, challenge), 1);
  shop.Run(4);
  for (int visits = 0; visits < 3; ++visits) {
    EXPECT_EQ(shop.Taps(1, boss), 1);
    arrive();
    shop.Run(4);
  }
  // The zone is shared by all tests of the program, so it is put back.
  MapManager::zoneID = 0;
}

// Both requests are answered by the same message. The first arrival belongs to the older request,
// so the second one is still held; only the second arrival frees it.
TEST(Purchases, ArentFreedByTheAnswerToAnother) {
  Shop shop;
  shop.PrepareScreens();
  const PKS_CZ_REFRESH_DAILY_QUEST_STARS one;
  const PKS_CZ_QUICK_REFRESH_DAILY_QUEST_STARS all;
  EXPECT_EQ(shop.Taps(1, one), 1);
  shop.Run(4);
  EXPECT_EQ(shop.Taps(1, all), 1);
  IsWanted<PKS_ZC_QUEST>();
  shop.Run(4);
  EXPECT_EQ(shop.Taps(1, all), 0);
  IsWanted<PKS_ZC_QUEST>();
  // The refused tap has raised the waiting sign, which needs this time to fade before a tap gets
  // through.
  shop.Run(0.5f);
  EXPECT_EQ(shop.Taps(1, all), 1);
}

TEST(Purchases, ArentMadeByATapThatComesJustAfterALateAnswer) {
  Shop shop;
  const PKS_CZ_BUY_GIFT_SHOP gift{.Id = 2};
  EXPECT_EQ(shop.Taps(1, gift), 1);
  IsWanted<PKS_ZC_BUY_GIFT_SHOP>();
  // This tap falls in the same moment as the answer and is dropped, since the player can't have
  // seen the result yet. The next one comes 0.45 s later and counts.
  EXPECT_EQ(shop.Taps(1, gift), 0);
  EXPECT_EQ(shop.Taps(1, gift), 1);
}

// "确定" goes with its tap. What had raised its box would offer the same for the old price.
TEST(Purchases, ArentOfferedAgainBeforeTheAnswer) {
  Shop shop;
  shop.PrepareScreens();
  // Taps the button and tells whether a box came up. If the tap sent the election request, its
  // answer is played here, and the box is raised inside the answer's scope. That is the case of 0
  // boxes, where the tap itself opens nothing.
  const auto offers = [&] {
    shop.Tap();
    if (shop.Sent<PKS_CZ_OPEN_ELECTION>()) {
      const NET::Answering answering(PKS_ZC_OPEN_ELECTION::messageId);
      AskAndPay(1);
    }
    shop.Run(0.4f);
    return shop.ui.Has("Panel_MessageBox(Clone)");
  };
  for (const int boxes : {1, 2, 0}) {
    SCOPED_TRACE(boxes == 0 ? "a box that an answer raises" : std::to_string(boxes) + " boxes");
    Listen(shop.buy).click = Bind(shop.buy.Get(), [boxes](Ptr<Object>) {
      if (boxes > 0) AskAndPay(boxes);
      else NET::Send(PKS_CZ_OPEN_ELECTION{});
    });
    // The rest must end both ways, with the answer and with the loss of the line. Each round
    // starts with a button that is awake again.
    for (const bool isLost : {false, true}) {
      EXPECT_TRUE(offers());
      while (shop.ui.Has("Panel_MessageBox(Clone)")) shop.ui["Panel_MessageBox(Clone)"].Click("Button_Yes");
      // The loop above says yes to one box after another until none is left, so with two boxes the
      // payment follows from the second.
      EXPECT_TRUE(shop.Sent<PKS_CZ_RESET_DUNGEON_NUMBER>());
      EXPECT_FALSE(offers());
      // The frame in between lets the button really go through being hidden. Its rest must not be
      // forgotten by that.
      shop.buy->SetActive(false);
      shop.Frame();
      shop.buy->SetActive(true);
      EXPECT_FALSE(offers()) << "hidden and shown again";
      if (isLost) NET::ForgetAllBut({});
      else IsWanted<PKS_ZC_RESET_DUNGEON_NUMBER>();
      shop.Run(0.3f);  // a tap that comes just after a late answer was meant for the same
    }
    EXPECT_TRUE(offers());
    // A no closes the box without a payment, so the next case starts with nothing open.
    shop.ui["Panel_MessageBox(Clone)"].Click("Button_No");
  }
}

// There the payment's own button rests, and its new price shows what has come of it.
TEST(Purchases, DontKeepTheirWindowFromReopening) {
  Shop shop;
  shop.PrepareScreens();
  shop.Template("UI/Panel/Panel_Counter", R"(<DrawPanel components="IPanel"/>)");
  const auto counter = UI::MadePanel("Panel_Counter");
  // These buttons stand 200 to either side, clear of the shop's own button, which is 80 wide.
  // Their handlers are bound to the counter.
  const auto button = [&](const char* name, float x, auto tapped) {
    const auto sprite = shop.Make<Sprite>(name, counter->object);
    sprite->SetSize(80, 80);
    sprite->object->SetLocalPosition({x, 0, 0});
    Listen(sprite).click = Bind(counter.Get(), [=](Ptr<Object>) { tapped(); });
    return Part(sprite->object);
  };
  const Part pay = button("pay", 200, [] { NET::Send(PKS_CZ_BUY_GIFT_SHOP{.Id = 2}); });
  const Part close = button("close", -200, [=] { counter->SetVisible(false); });
  Listen(shop.buy).click = Bind(counter.Get(), [=](Ptr<Object>) { counter->SetVisible(true); });
  shop.Tap();
  pay.Click();
  close.Click();
  // The payment is still without an answer here. Only the button that sent it may rest, and the
  // one that opens the window must work.
  shop.Tap();
  EXPECT_TRUE(shop.Sent<PKS_CZ_BUY_GIFT_SHOP>());
  EXPECT_TRUE(counter->IsVisible());
}

TEST(Purchases, ShowThatTheyWaitForAServerThatStandsStill) {
  Shop shop;
  shop.PrepareScreens();
  Peer zone;
  ASSERT_TRUE(zone.TakeIn());
  // The line is up, yet the server says nothing for a whole minute before the purchase.
  shop.Run(60);
  const PKS_CZ_BUY_GIFT_SHOP gift{.Id = 2};
  EXPECT_EQ(shop.Taps(1, gift), 1);
  shop.Run(4);
  // Waiting alone shows no sign. It is the second tap, held back on the next line, that raises it.
  EXPECT_FALSE(UI::IsWaiting());
  EXPECT_EQ(shop.Taps(1, gift), 0);
  EXPECT_TRUE(UI::IsWaiting());
  NET::Terminate();
}

// The answers to these don't say what they are about.
TEST(Purchases, KnowWhatTheirAnswersAreAbout) {
  Shop shop;
  const auto buy = [](int id) {
    // What is sent while this object lives is noted as being about the id. The matching answer
    // gives it back through AnsweredAbout, which is empty when no question is left.
    const NET::AskingAbout mount(id);
    NET::Send(PKS_CZ_ACTIVATE_MOUNTS{.TypeId = id});
  };
  const auto answered = [] {
    const NET::Answering answering(PKS_ZC_ACTIVATE_MOUNTS::messageId);
    return NET::AnsweredAbout().value_or(-1);
  };
  buy(1);
  NET::ForgetAllBut({});
  // The lost question about 1 must not shift the order. The repeated 4 is a purchase still open
  // and adds no question, so three answers yield 3, 4 and nothing.
  for (const int id : {3, 4, 4}) buy(id);
  EXPECT_EQ(answered(), 3);
  EXPECT_EQ(answered(), 4);
  EXPECT_EQ(answered(), -1);
}

// Nor do these, and what they are about stands in a variable.
TEST(Answers, BelongToTheChoiceMadeWithTheirRequest) {
  Shop shop;
  // The variable is registered by reference, so both are static and live equally long.
  static int chosen = 0;
  static const NET::Subjects subjects(chosen);
  const auto answered = [] {
    const NET::Answering answering(PKS_ZC_CAMP_VOTE::messageId);
    // While an answer is handled, the variable holds the choice made with its request. The
    // exchange reads it and writes -1 like a handler that is done with it, and then the scope
    // closes.
    return std::exchange(chosen, -1);
  };
  // The choice is set before Send runs, so each request is stored with its own: 1, then 2. The 3
  // chosen afterwards belongs to no request.
  for (const int uid : {1, 2}) NET::Send(PKS_CZ_CAMP_VOTE{.PcUid = chosen = uid});
  chosen = 3;
  EXPECT_EQ(answered(), 1);
  EXPECT_EQ(answered(), 2);
  EXPECT_EQ(chosen, 3) << "the latest choice is back";
  EXPECT_EQ(answered(), 3) << "nobody had asked";
  EXPECT_EQ(chosen, -1) << "what an answer sets stays where nothing else was chosen";
}

TEST(Answers, AreOvertakenByANewerRequest) {
  Shop shop;
  const auto isOvertaken = [] {
    const NET::Answering answering(PKS_ZC_TEAM_TYPE_LIST::messageId);
    return NET::IsOvertaken();
  };
  // The second list is asked for before the first has come. The first answer is thus out of date,
  // and the second is the one awaited.
  for (const int type : {301, 351}) NET::Send(PKS_CZ_TEAM_TYPE_LIST{.teamType = type});
  EXPECT_TRUE(isOvertaken());
  EXPECT_FALSE(isOvertaken());

  for (const int uid : {1, 2}) NET::Send(PKS_CZ_PLAYER_DETAIL_INFO{.uid = uid});
  // The body names player 2, so the answer goes to the second request although the first is older
  // and still open.
  const NET::Answering second(PKS_ZC_PLAYER_DETAIL_INFO::messageId, wire::Encode(PKS_ZC_PLAYER_DETAIL_INFO{.uid = 2}));
  EXPECT_FALSE(NET::IsOvertaken()) << "nobody tells of the first";
}

TEST(Answers, ArentConfusedWithNewsOfOtherPlayers) {
  Shop shop;
  // The message is encoded because the decision depends on whom its body names, not just on its
  // type.
  const auto hear = [&](const auto& m) {
    { const NET::Answering answering(m.messageId, wire::Encode(m)); }
    shop.Run(0.5f);  // the sign fades
  };
  const PKS_CZ_ITEM_USE use{.Uid = 5};
  PLAYER::current_character_Id = 7;
  EXPECT_EQ(shop.Taps(1, use), 1);
  hear(PKS_ZC_ITEM_USE{.InstanceId = 8});
  EXPECT_EQ(shop.Taps(1, use), 0);
  hear(PKS_ZC_ITEM_USE{.InstanceId = 7});
  EXPECT_EQ(shop.Taps(1, use), 1);
  hear(PKS_ZC_ITEM_USE{.Result = PKS_ZC_ITEM_USE::RESULT::FAILED_LEVELLIMIT});
  EXPECT_EQ(shop.Taps(1, use), 1) << "a refusal may name nobody";
  PLAYER::current_character_Id = 0;
  hear(PKS_ZC_ITEM_USE{.InstanceId = 7});
  EXPECT_EQ(shop.Taps(1, use), 1) << "while the hero has no id, nobody is another";
  // Settles the request of the last tap, so that nothing is open when the hero's id is set again.
  hear(PKS_ZC_ITEM_USE{});

  PLAYER::current_character_Id = 7;
  const PKS_CZ_EMOTICON smile{.emot_id = 3};
  EXPECT_EQ(shop.Taps(1, smile), 1);
  hear(PKS_ZC_EMOTICONLIST{.emoticonList = {{.character_instance_id = 8}, {.character_instance_id = 9}}});
  EXPECT_EQ(shop.Taps(1, smile), 0);
  // One entry for the hero among others is enough.
  hear(PKS_ZC_EMOTICONLIST{.emoticonList = {{.character_instance_id = 7}, {.character_instance_id = 9}}});
  EXPECT_EQ(shop.Taps(1, smile), 1);
  PLAYER::current_character_Id = 0;
  hear(PKS_ZC_EMOTICONLIST{});

  // Here it is the quest that must match: news of quest 4 leaves the request for quest 3 open.
  const PKS_CZ_REFRESH_DAILY_QUEST_STARS stars{.TaskId = 3};
  EXPECT_EQ(shop.Taps(1, stars), 1);
  hear(PKS_ZC_QUEST{.quest_id = 4});
  EXPECT_EQ(shop.Taps(1, stars), 0);
  hear(PKS_ZC_QUEST{.quest_id = 3});
  EXPECT_EQ(shop.Taps(1, stars), 1);
}

// A story would stand still, as long as any of its quests counted as handed in.
TEST(Answers, AreAwaitedUntilTheServerSendsThemOrMovesOn) {
  Shop shop;
  const auto hear = [](const auto& m) { const NET::Answering answering(m.messageId, wire::Encode(m)); };
  const PKS_CZ_QUEST_COMPLETE story{.quest_id = 1}, favour{.quest_id = 2}, building{.quest_id = 3};
  // This makes quest 3 the one for the camp's building, whose completion is answered by another
  // message than that of the other quests.
  const auto build = QuestManager::campBuildQuest = Make<Quest>();
  build->ID = building.quest_id;
  for (const auto& quest : {story, building}) NET::Send(quest);
  EXPECT_TRUE(NET::IsAsked(story));
  EXPECT_FALSE(NET::IsAsked(favour));
  // An answer of the right type but for quest 2 leaves quest 1 open. The one after it settles the
  // building quest alone.
  hear(PKS_ZC_INTERACTION_UIOPEN{.id = favour.quest_id});
  hear(PKS_ZC_ACQUISITION_TASK{});
  EXPECT_TRUE(NET::IsAsked(story));
  EXPECT_FALSE(NET::IsAsked(building));
  hear(PKS_ZC_INTERACTION_UIOPEN{.id = story.quest_id});
  EXPECT_FALSE(NET::IsAsked(story));

  NET::Send(favour);
  // Asked later and answered first, this shows that the server has passed the favour by.
  EXPECT_EQ(shop.Taps(1, PKS_CZ_OPEN_ELECTION{}), 1);
  EXPECT_TRUE(NET::IsAsked(favour));
  IsWanted<PKS_ZC_OPEN_ELECTION>();
  EXPECT_FALSE(NET::IsAsked(favour)) << "the server has gone on";
  QuestManager::campBuildQuest = nullptr;
}

// A player who thinks about it for long may be reminded.
TEST(Answers, ArentWaitedForWhenAnotherPlayerDecides) {
  Shop shop;
  shop.PrepareScreens();
  // Two quick taps still make one request. After three more seconds the same one goes out again
  // without an answer, where a purchase would be held back and show the sign.
  const auto asksAgain = [&](const auto& request) {
    EXPECT_EQ(shop.Taps(2, request), 1) << request.schema.name << ": a double tap";
    shop.Run(3);
    EXPECT_EQ(shop.Taps(1, request), 1) << request.schema.name;
    EXPECT_FALSE(UI::IsWaiting()) << request.schema.name;
    shop.Run(3);
  };
  asksAgain(PKS_CZ_INVITE_JOIN_TEAM{.inviteUid = 4});
  asksAgain(PKS_CZ_JOIN_TEAM{.teamID = 4});
  asksAgain(PKS_CZ_TRANSFER_CAPTAIN{.memberUid = 4});
  asksAgain(PKS_CZ_PVP_CHALLENGE{.destUid = 4});
}

// The other player is told of it, and would wait.
TEST(Answers, ArentExpectedAfterARefusal) {
  Shop shop;
  // No answer is awaited after a refusal, so the button doesn't rest and both taps count.
  EXPECT_EQ(shop.Taps(2, PKS_CZ_ANSWER_INVITE_JOIN_TEAM{.captainUid = 4, .agree = false}), 2);
  EXPECT_EQ(shop.Taps(2, PKS_CZ_ANSWER_JOIN_TEAM{.applyUid = 4, .agree = false}), 2);
  using Proposal = PKS_CZ_LOVER_GET_MARRIED_ANSWER;
  EXPECT_EQ(shop.Taps(2, Proposal{.Answer = Proposal::ANSWER::REFUSE}), 2);
}

// A second payment would go elsewhere, or end with an error after the success.
TEST(RestingButtons, PayOnceBeforeTheAnswer) {
  Shop shop;
  // The second argument only names the type of the answer. The last arrival leaves nothing open
  // for the next pair.
  const auto paysOnce = [&]<class Request, class Answer>(const Request& request, const Answer&) {
    EXPECT_EQ(shop.Taps(3, request), 1) << Request::schema.name;
    IsWanted<Answer>();
    shop.Run(0.3f);
    EXPECT_EQ(shop.Taps(1, request), 1) << Answer::schema.name;
    IsWanted<Answer>();
  };
  paysOnce(PKS_CZ_PET_BUY{}, PKS_ZC_PetBuy{});
  paysOnce(PKS_CZ_MONSTERCARD_REINFORCE{}, PKS_ZC_MONSTERCARD_REINFORCE{});
  paysOnce(PKS_CZ_ACTIVATE_MOUNTS{}, PKS_ZC_ACTIVATE_MOUNTS{});
  paysOnce(PKS_CZ_GET_GODDESS_POOL{}, PKS_ZC_GET_GODDESS_POOL{});
  paysOnce(PKS_CZ_JJC_BUY_CHALLENGE{}, PKS_ZC_JJC_BUY_CHALLENGE{});
  paysOnce(PKS_CZ_JJC_CHALLENGE_PC{}, PKS_ZC_JJC_CHALLENGE_RESULT{});
  paysOnce(PKS_CZ_ENTER_TEAM_BOSS_DUNGEON{}, PKS_ZC_ENTER_DUNGEON{});
  // A way to the world map counts as a payment and may end with either of two answers, so it is
  // tried with both.
  const PKS_CZ_QUEST_WRAP withTicket{.targetType = PathTarget::WorldMap};
  paysOnce(withTicket, PKS_ZC_ENTER_ZONE{});
  paysOnce(withTicket, PKS_ZC_CAMPBATTLE_NOTOPEN{});
  shop.Run(0.3f);
  EXPECT_EQ(shop.Taps(2, PKS_CZ_QUEST_WRAP{.targetType = PathTarget::Npc}), 2) << "a quest's way is free";
}

TEST(RestingButtons, RecognizeAnswersWithOtherNamesOrNone) {
  Shop shop;
  EXPECT_EQ(shop.Taps(2, PKS_CZ_EXCHANGE{}), 1);
  IsWanted<PKS_ZC_EXCHANGERESULTLIST>();
  shop.Run(0.3f);
  // Nothing answers this request, so it never makes the button rest.
  EXPECT_EQ(shop.Taps(2, PKS_CZ_SAVE_GUIDE{}), 2);
  EXPECT_EQ(shop.Taps(2, PKS_CC_CARD_BUY{}), 1) << "it goes both ways";
}

TEST(BackKey, DropsARequestUntilItIsMadeAgain) {
  Shop shop;
  EXPECT_EQ(shop.Taps(1, PKS_CZ_OPEN_ELECTION{}), 1);
  EXPECT_TRUE(NET::LeaveQuestions());
  // The first press has used up the waiting button, so this one is free for the caller.
  EXPECT_FALSE(NET::LeaveQuestions()) << "the next press is for something else";
  EXPECT_TRUE(IsWanted<PKS_ZC_OPEN_CAMP_WORSHIP>()) << "nobody had asked for that";
  // The mark left by the back key is good for one answer. It swallows this one, and the next of
  // the same type is welcome again.
  EXPECT_FALSE(IsWanted<PKS_ZC_OPEN_ELECTION>());
  EXPECT_TRUE(IsWanted<PKS_ZC_OPEN_ELECTION>()) << "the server tells it unasked";

  shop.Taps(1, PKS_CZ_OPEN_ELECTION{});
  NET::LeaveQuestions();
  shop.Run(3);
  // Asking anew takes back the giving up, even though the first answer never came.
  shop.Taps(1, PKS_CZ_OPEN_ELECTION{});
  EXPECT_TRUE(IsWanted<PKS_ZC_OPEN_ELECTION>());
}

TEST(BackKey, DropsFollowUpRequestsToo) {
  Shop shop;
  shop.Taps(1, PKS_CZ_FAMILY_INFO{});
  // The detail answer is wanted and asks for more within its own scope. No button waits for that
  // second request, so the key reports nothing, yet its answer is dropped.
  EXPECT_TRUE(IsWanted<PKS_ZC_FAMILY_DETAIL_INFO>(PKS_CZ_FAMILY_PRACTICE_INFO{}));
  EXPECT_FALSE(NET::LeaveQuestions()) << "no button waits: the key closes something, too";
  EXPECT_FALSE(IsWanted<PKS_ZC_FAMILY_PRACTICE_INFO>());

  shop.Taps(1, PKS_CZ_FAMILY_INFO{});
  NET::LeaveQuestions();
  // The first request was already given up when its answer asks for more, and the follow-up
  // inherits that.
  EXPECT_FALSE(IsWanted<PKS_ZC_FAMILY_DETAIL_INFO>(PKS_CZ_FAMILY_PRACTICE_INFO{}));
  EXPECT_FALSE(IsWanted<PKS_ZC_FAMILY_PRACTICE_INFO>()) << "it follows from what was left";
}
