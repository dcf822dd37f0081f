/*
 * Drives short notices, message lines, the waiting sign and the fade to black through UI calls,
 * then steps simulated time and looks at what is on the screen. Many times are checked from both
 * sides, a moment before a change and a moment after, so a new duration in the screens needs new
 * steps here. Wait and FadeOut are also called again while an earlier call is still at work.
 */
#include "ui/notices.h"

#include "config/text.h"
#include "engine/controls/events.h"
#include "engine/widgets/draw_panel.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "ui/message_line.h"
#include "ui/wait.h"
#include "world.h"

namespace {
struct NoticeScreens : World {
  NoticeScreens() { PrepareScreens(); }
  // Has comes first, so a name that isn't in the tree gives false and is never indexed.
  bool Shown(std::string_view name) { return ui.Has(name) && ui[name].Shown(); }
};
constexpr std::string_view kToast = "Panel_DungeonToast(Clone)";
int g_ended = 0;
void Ended() { ++g_ended; }
}  // namespace

TEST(Notices, ComeAndGo) {
  NoticeScreens world;
  UI::FloatingBox("背包已满", {.depth = 52, .width = 900});
  auto toast = world.ui[kToast];
  EXPECT_EQ(toast->LocalPosition(), Vector3(0, 0, -400));
  EXPECT_EQ(toast->Get<DrawPanel>()->Depth(), 52);
  EXPECT_EQ(toast->FindDeep("Sprite_BG")->Get<Sprite>()->Width(), 600);  // whatever width is requested
  world.Run(1.1f);
  EXPECT_EQ(toast["Label_Description"].Text(), "背包已满");
  world.Run(0.2f);
  EXPECT_FALSE(toast.object);

  UI::PVPFloating("开战", {.width = 640});
  EXPECT_EQ(world.ui["Panel_UIFloating(Clone)"]->FindDeep("Sprite_BG")->Get<Sprite>()->Width(), 640);
}

TEST(Notices, DontCoverAQuestion) {
  NoticeScreens world;
  // The notice's centre must rise by at least 206 + 28 = 234, or its lower edge would lie over the
  // box.
  constexpr float halfABox = 206, halfANotice = 28;
  UI::FloatingBox("获得 60 钻石");
  world.Frame();
  EXPECT_EQ(world.ui[kToast]->LocalPosition().y, 0);
  UI::MessageBox_YesNo("花 150 元购买这个礼包？");
  world.Frame();
  EXPECT_GE(world.ui[kToast]->LocalPosition().y, halfABox + halfANotice);
}

TEST(Notices, AreReadInThePlayersLanguage) {
  NoticeScreens world;
  world.Table(R"(<idspace id="StringMessage"><row name="Pray failed" chs="祈祷失败"/></idspace>)");
  TEXT::BindTable();
  UI::FloatingBox("Pray failed");
  EXPECT_EQ(world.ui[kToast].Text(), "祈祷失败");
}

TEST(Notices, RewardsComeOneAfterAnother) {
  NoticeScreens world;
  // The last argument is the place in the queue: notice 1 is read 1.5 s after the calls, and its
  // depth is 100 + 1.
  UI::RewardToast("金币 × 10", 100, 0);
  UI::RewardToast("面包 × 1", 100, 1);
  world.Run(0.6f);
  EXPECT_EQ(world.ui[kToast].Text(), "金币 × 10");
  EXPECT_EQ(world.ui.object->Find(kToast)->LocalPosition().y, 0);
  world.Run(0.9f);
  EXPECT_EQ(world.ui[kToast].Text(), "面包 × 1");
  EXPECT_EQ(world.ui[kToast]->Get<DrawPanel>()->Depth(), 101);
  world.Run(1.2f);
  EXPECT_FALSE(world.ui.Has(kToast));
}

TEST(Notices, TheLineOfAPanelIsReused) {
  NoticeScreens world;
  UI::MessageLine("nobody shows it");
  auto hud = UI::MadePanel("Panel_PlayerInfoSimple");
  hud->SetVisible(true);
  auto line = hud->messageLine;
  // Counted with the reusable line already in place, so that later only the delayed ones add to
  // it.
  const int parts = hud->object->ChildCount();
  auto label = line->object->Find("Label_Message")->Get<Label>();
  UI::MessageLine("first", true);
  // Stepped by hand, without the world's frames, so the times are exact.
  line->Process(0.1f);
  EXPECT_FLOAT_EQ(label->object->LocalScale().x, 1.2f);
  line->Process(0.9f);
  UI::MessageLine("second");
  // The second text starts its own time although the line has run for 1 s: full at 1.1 s, half
  // faded at 1.35 s.
  line->Process(1.1f);
  EXPECT_EQ(label->Text(), "second");
  EXPECT_EQ(label->Alpha(), 1);
  line->Process(0.25f);
  EXPECT_NEAR(label->Alpha(), 0.5f, 0.01f);

  // A delayed one is an object of its own, and ends with its time or with its panel.
  UI::MessageLine_Reward("第二章", 0.2f);
  UI::MessageLine_Reward("第三章", 5);
  EXPECT_EQ(hud->object->ChildCount(), parts + 2);
  // The first one's delay and showing are over; the other still waits for its 5 s and goes when
  // the panel is hidden.
  world.Run(1.1f);
  EXPECT_EQ(hud->object->ChildCount(), parts + 1);
  hud->SetVisible(false);
  world.Frame();
  EXPECT_EQ(hud->object->ChildCount(), parts);
}

TEST(Wait, ItsTimeLimitDoesntEndALaterWait) {
  NoticeScreens world;
  UI::Wait(true, Ended);
  world.Run(3);
  EXPECT_TRUE(world.Shown("Panel_Wait(Clone)"));
  // A new wait ends the one before, which calls Ended at once. At 6 s the first limit has passed,
  // but this wait is only 3 s old; at 8.5 s it is 5.5 s old and has ended.
  UI::Wait(true, Ended);
  EXPECT_EQ(g_ended, 1);
  world.Run(3);  // the first one's 5 s are over
  EXPECT_TRUE(world.Shown("Panel_Wait(Clone)"));
  EXPECT_EQ(g_ended, 1);
  world.Run(2.5f);
  EXPECT_FALSE(world.ui.Has("Panel_Wait(Clone)"));
  EXPECT_EQ(g_ended, 2);
  UI::ReleaseWait();
  EXPECT_EQ(g_ended, 2);

  UI::Wait("正在连接");
  world.Run(6);
  EXPECT_EQ(world.ui["Panel_MessageBox(Clone)"]["Label_Message"].Text(), "正在连接");
  UI::ReleaseWait();
  EXPECT_FALSE(world.ui.Has("Panel_MessageBox(Clone)"));
}

// Most answers come soon, and nothing flickers then.
TEST(Wait, StopsTouchesAtOnceAndIsSeenOnlyAfterAMoment) {
  NoticeScreens world;
  const auto look = [&](const char* sign) { return world.ui[sign]->Get<DrawPanel>()->Alpha(); };
  const auto takesTouches = [] { return bool(Pointer::ObjectAt({640, 360})); };
  UI::Wait();
  for (int frame = 0; frame < 5; ++frame) {
    EXPECT_TRUE(takesTouches());
    EXPECT_LT(look("Panel_Wait(Clone)"), 0.01f);
    world.Frame();
  }
  UI::ReleaseWait();
  EXPECT_FALSE(takesTouches());

  UI::Wait();
  world.Run(0.5f);
  EXPECT_EQ(look("Panel_Wait(Clone)"), 1);
  UI::Wait("正在连接");
  EXPECT_EQ(look("Panel_MessageBox(Clone)"), 1) << "the player waits on";
  UI::ReleaseWait();
}

TEST(Wait, DoesNotFlashUpWhileTheScreenDarkens) {
  NoticeScreens world;
  UI::Wait("正在连接");
  for (int frame = 0; frame < 40; ++frame) {
    UI::FadeOut();
    world.Frame();
    EXPECT_LT(world.ui["Panel_MessageBox(Clone)"]->Get<DrawPanel>()->Alpha(), 0.01f);
  }
  UI::ReleaseWait();
  UI::FadeIn();
}

TEST(Wait, GivesUpAfterATimeWithoutAnAnswer) {
  NoticeScreens world;
  UI::Wait(false);
  // The release has to end the patience too, or the box would come up later with nobody waiting.
  UI::ReleaseWait();
  world.Run(UI::kPatience + 1);
  EXPECT_FALSE(world.ui.Has("Panel_MessageBox(Clone)"));

  for (bool withText : {false, true}) {
    if (withText) UI::Wait("正在连接");
    else UI::Wait(false);
    world.Run(UI::kPatience - 1);
    EXPECT_TRUE(UI::IsWaiting());
    world.Run(2);
    EXPECT_FALSE(UI::IsWaiting());
    Part box = world.ui["Panel_MessageBox(Clone)"];
    EXPECT_EQ(box["Label_Message"].Text(), "DISCONNECTED");
    // A notice with the same text is reused while open, so the first pass must not leave its box
    // to the second.
    engine::Destroy(box.object);
  }
  UI::WaitInLine();
  world.Run(2 * UI::kPatience);
  EXPECT_TRUE(UI::IsWaiting());
  UI::ReleaseWait();
}

TEST(Wait, TheScreenFadesToBlackOnce) {
  NoticeScreens world;
  // Asked again in each frame, the fade must go on and not start over, or two more frames wouldn't
  // finish it.
  for (int i = 0; i < 14; ++i) {
    UI::FadeOut();
    EXPECT_FALSE(UI::IsFadeEnd());
    world.Frame();
  }
  world.Frame(2);
  EXPECT_TRUE(UI::IsFadeEnd());
  UI::FadeIn();
  EXPECT_TRUE(world.Shown("Panel_Fade(Clone)"));
  world.Run(0.6f);
  EXPECT_FALSE(world.Shown("Panel_Fade(Clone)"));
}
