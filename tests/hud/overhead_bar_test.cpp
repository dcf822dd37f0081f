/*
 * Checks what floats above an actor, the bar with its name and marks, and the list of buff icons.
 * The bar's tests share a fixture that spawns actor 20 and takes the bar from it, and they drive
 * it both by its own methods and through the actor's Info. The bar moves over several frames, so
 * its fills are read once soon after a change and again when they have settled.
 */
#include "actors/buff.h"
#include "actors/zone.h"
#include "engine/label.h"
#include "engine/sprite.h"
#include "hud/vek_gauage_bar.h"
#include "hud/widget_buff_list.h"

namespace {
struct Bars : Zone {
  Bars() {
    Spawn(20, {1, 0});
    Frame();
    Actor& actor = (*this)[20];
    // The title is made visible before the bar is taken from the actor.
    actor.SetVisibleTitle(true);
    bar = actor.m_gaugeBar;
  }
  Part Of(const char* name) { return Part(bar->object)[name]; }
  float Fill(const char* name) { return Of(name).Get<Sprite>()->FillAmount(); }
  Ref<VekGauageBar> bar;
};
}  // namespace

TEST(OverheadBar, HealthFollowsAndTheLossLingers) {
  Bars zone;
  zone.bar->SetState(100, 100, false);
  // 100 of 200 would be half, but a change of the maximum alone must not make the bar drop here.
  zone.bar->SetState(100, 200, false);  // only the maximum is new
  EXPECT_EQ(zone.Fill("Fill"), 1);
  zone[20].Info->nature.Set(NatureType::PRO_MAX_HP, 100);
  zone[20].Info->hp = 40;
  zone.bar->SetState(40, 100, true);
  zone.Frame(2);
  // After a loss from 100 to 40, "Increase" is at 0.4 within two frames, "Fill" is on its way
  // there and "Decrease" still stands at 1. After 1.5 seconds the last two have arrived as well.
  EXPECT_FLOAT_EQ(zone.Fill("Increase"), 0.4f);
  EXPECT_GT(zone.Fill("Fill"), 0.4f);
  EXPECT_LT(zone.Fill("Fill"), 0.9f);
  EXPECT_EQ(zone.Fill("Decrease"), 1);
  zone.Run(1.5f);
  EXPECT_FLOAT_EQ(zone.Fill("Fill"), 0.4f);
  EXPECT_FLOAT_EQ(zone.Fill("Decrease"), 0.4f);
  // A bar that is set up anew shows the health that its actor has.
  zone[20].UpdateGuage();
  EXPECT_FLOAT_EQ(zone.Fill("Fill"), 0.4f);
}

TEST(OverheadBar, TheDeadHaveNoName) {
  Bars zone;
  zone.bar->SetState(0, 100, true);
  zone[20].Info->hp = 0;
  zone.Frame(2);
  EXPECT_FALSE(zone.Of("Label_Name").Shown());
  zone.bar->SetCampVisible(false);
  EXPECT_FALSE(zone.Of("Gauge").Shown());
  zone.bar->OnRevive();
  EXPECT_TRUE(zone.Of("Label_Name").Shown());
  EXPECT_TRUE(zone.Of("Gauge").Shown());
}

TEST(OverheadBar, MarksStandAboveTheTitle) {
  Bars zone;
  const auto gem = [&] { return zone.Of("Sprite_Gem")->LocalPosition().y; };
  zone.bar->ChangeTitle("", false, {});
  zone.bar->ShowGem("3");
  EXPECT_EQ(gem(), 32);
  zone.bar->ChangeTitle("Friend", false, {});
  // ShowGem is called again after the title has changed, and a title lifts the gem by 17, from 32
  // to 49.
  zone.bar->ShowGem("3");
  EXPECT_EQ(gem(), 49);
}

TEST(Buffs, EachHasOneIconInRowsOfThree) {
  Zone zone;
  zone.PrepareScreens();
  Row visible = DataListManager::inst.GetData("Buff", 47);
  auto list = UI::CreateObjectItem<Widget_BuffList>(UI::GetGroupTitle());
  Actor_Info& info = *zone[Zone::Me].Info;
  // Id 3 comes twice, so five buffs make four icons. The third icon stands at -100, two steps of
  // 50 to the left, and the fourth begins a new row 50 lower.
  for (int id : {1, 2, 3, 3, 4}) {
    PKS_ZC_BUFF message{};
    auto buff = Shared<Buff>(new Buff(message, visible));
    buff->Packet.ID = id;
    buff->Packet.LifeTime = static_cast<float>(id);
    // Buff 3 has 3 of 6 seconds left, a fill of 0.5. Buff 4 has a total of 0, of which no share
    // can be taken, so its duration is hidden.
    buff->Packet.TotalActiveTime = id == 4 ? 0 : 6;
    info.m_buff_list.push_back(buff);
  }
  list->Bind(&zone[Zone::Me], true);
  list->Process(0);
  ASSERT_EQ(list->object->ChildCount(), 4);
  EXPECT_EQ(list->object->Child(2)->LocalPosition(), Vector3(-100, 0, 0));
  EXPECT_EQ(list->object->Child(3)->LocalPosition(), Vector3(0, -50, 0));
  EXPECT_FLOAT_EQ(Part(list->object->Child(2))["Sprite_Duration"].Get<Sprite>()->FillAmount(), 0.5f);
  EXPECT_FALSE(Part(list->object->Child(3))["Sprite_Duration"].Shown());
  list->OnBuffClick(list->object->Child(0));
  // The second click replaces the first one's message, so only one is open.
  list->OnBuffClick(list->object->Child(1));
  EXPECT_EQ(UI::GetGroupUIMSG()->ChildCount(), 1);
  list->Bind(nullptr, false);
  EXPECT_EQ(list->object->ChildCount(), 0);
}
