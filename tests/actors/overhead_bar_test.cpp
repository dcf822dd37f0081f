/*
 * Checks the bar that floats over an actor: the layers of life, name, title, gems and buffs, and
 * how it makes way for entries of the HUD. Bars builds on Zone and adds a camera, a second player
 * and the mayor; BarOf and PartOf reach an actor's bar and the pieces in it by name. Most tests
 * change the actor's Info or call the bar itself and let a frame or two pass, since the bar
 * catches up in its update. Entries with HidesNames are made by hand beside the bars, and where a
 * test destroys one it lets further frames run without it.
 */
#include "actors/floating.h"
#include "actors/zone.h"
#include "engine/controls/events.h"
#include "engine/draw/camera.h"
#include "engine/widgets/draw_panel.h"
#include "engine/widgets/label.h"
#include "engine/widgets/picture.h"
#include "engine/widgets/sprite.h"
#include "features/camps/camp_manager.h"
#include "features/mounts/pet_info.h"
#include "features/quests/quest_manager.h"
#include "hud/hides_names.h"
#include "hud/vek_gauage_bar.h"
#include "hud/widget_buff_list.h"
#include "net/messages/camps.h"
#include "net/messages/world.h"
#include "ui/ui.h"

namespace {

struct Bars : Zone {
  // Nobody has the id of Stone itself: the test of the camp's goods counts up from it and begins
  // at 61.
  static constexpr int Other = 8, Mayor = 50, Stone = 60;
  Bars() {
    PrepareScreens();
    Object::Make("Eye")->Add<Camera>()->object->SetPosition({0, 1, -10});
    Enter(Other, {1, 0});
    Receive(PKS_ZC_NPC_INFO{.instance_id = Mayor, .npcName = "ZhenZhang", .x = 2, .y = 1, .angle = 180});
    Frame(3);
  }
  // The actor must already have its bar, since the pointer is followed unchecked. The frames in
  // the constructor see to that for the people made there.
  VekGauageBar& BarOf(int id) { return *(*this)[id].m_gaugeBar; }
  Part PartOf(int id) { return Part(BarOf(id).object); }
  float Fill(int id, const char* layer) { return PartOf(id)[layer].Get<Sprite>()->FillAmount(); }
};

}  // namespace

TEST(OverheadBar, HealthDropsAtOnceAndTheLossFollows) {
  Bars zone;
  // 400 of 1000 is a fill of 0.4. The "increase" layer jumps there, "gauge" glides after it and
  // "decrease" stays full for a moment, which makes the loss visible; within two seconds they
  // agree.
  zone[Bars::Other].Info->hp = 400;  // of 1000
  zone.Frame(2);
  EXPECT_FLOAT_EQ(zone.Fill(Bars::Other, "increase"), 0.4f);
  EXPECT_GT(zone.Fill(Bars::Other, "gauge"), 0.4f);
  EXPECT_FLOAT_EQ(zone.Fill(Bars::Other, "decrease"), 1) << "for a moment";
  zone.Run(2);
  EXPECT_FLOAT_EQ(zone.Fill(Bars::Other, "gauge"), 0.4f);
  EXPECT_FLOAT_EQ(zone.Fill(Bars::Other, "decrease"), 0.4f);
  // Filling the bar in again must keep the values reached and not begin the glide from full once
  // more.
  zone[Bars::Other].UpdateGuage();
  EXPECT_FLOAT_EQ(zone.Fill(Bars::Other, "gauge"), 0.4f) << "also when the bar is filled in again";
}

TEST(OverheadBar, TheDeadHaveNoneUntilTheyRise) {
  Bars zone;
  zone[Bars::Other].Info->hp = 0;
  zone.Frame(2);
  auto bar = zone.PartOf(Bars::Other);
  EXPECT_FALSE(bar["name"].Shown() || bar["gauge"].Shown());
  // Changing the camp's part of the bar must not bring the life of a dead actor back into view.
  zone.BarOf(Bars::Other).SetCampVisible(false);
  EXPECT_FALSE(bar["gauge"].Shown());
  zone[Bars::Other].Info->hp = 1000;
  // Life is restored first and the bar told afterwards, so that the frames that follow find an
  // actor who is alive.
  zone.BarOf(Bars::Other).OnRevive();
  zone.Frame(2);
  EXPECT_TRUE(bar["name"].Shown() && bar["gauge"].Shown());
}

TEST(OverheadBar, PetsHaveOneToo) {
  constexpr int Pet = 40;
  Bars zone;
  zone.Receive(PKS_ZC_PET_SIMPLE_INFO{.petInfo = {{.instance_id = Pet,
                                                   .type_id = 40001001,
                                                   .hp = 5,
                                                   .hp_max = 9,
                                                   .pos = {{}},
                                                   .owner_instance_id = Zone::Me}}});
  zone.Frame(3);
  auto bar = zone.PartOf(Pet);
  EXPECT_TRUE(bar["name"].Shown() && bar["increase"].Shown());
  zone[Pet].Info->hp = 0;
  zone.Frame(2);
  EXPECT_FALSE(bar["name"].Shown() || bar["increase"].Shown());
}

TEST(OverheadBar, NamesMakeWayForTheHud) {
  Bars zone;
  auto name = zone.PartOf(Bars::Mayor)["name"].Get<Label>();
  auto life = zone.PartOf(Bars::Mayor)["gauge"].Get<Sprite>();
  auto entry = Object::Make("Entry");
  // Parent first, then the place on the screen: set the other way round, keeping the local
  // position would move the entry off the bar.
  entry->SetParent(zone.BarOf(Bars::Mayor).object->Parent(), engine::Parenting::KeepLocal);
  entry->SetPosition(zone.BarOf(Bars::Mayor).object->Position());
  // The room is a size with the entry in its middle, so it reaches 34 to either side and 48 up and
  // down. Moved 100 aside, the entry no longer touches the name.
  entry->Add<HidesNames>()->room = {68, 96};
  zone.Frame(2);
  EXPECT_EQ(name->Alpha(), 0);
  EXPECT_FALSE(life->IsEnabled());
  entry->SetActive(false);
  zone.Frame(2);
  EXPECT_EQ(name->Alpha(), 1) << "the HUD is folded";
  EXPECT_TRUE(life->IsEnabled());
  entry->SetActive(true);
  entry->SetLocalPosition(entry->LocalPosition() + Vector3{100, 0, 0});
  zone.Frame(2);
  EXPECT_EQ(name->Alpha(), 1) << "it stands beside the name";
  engine::Destroy(entry);
  // The bars look for entries in each update, so these frames try them with one that has just been
  // destroyed.
  zone.Frame(2);
}

TEST(OverheadBar, TownspeopleHaveANameOnly) {
  Bars zone;
  auto bar = zone.PartOf(Bars::Mayor);
  EXPECT_EQ(bar["name"].Text(), zone[Bars::Mayor].Info->name);
  EXPECT_FALSE(bar["background"].Shown() || bar["gauge"].Shown() || bar["gem"].Shown());
}

TEST(OverheadBar, GemsStandAboveTheTitle) {
  Bars zone;
  auto& bar = zone.BarOf(Bars::Other);
  auto gem = zone.PartOf(Bars::Other)["gem"];
  bar.ShowGem("3");
  EXPECT_FLOAT_EQ(gem->LocalPosition().y, 32);
  // The gem was there before the title, so the title has to lift one that is already shown, here
  // by 17 from 32 to 49.
  bar.ChangeTitle("Hero of the valley", false, {});
  EXPECT_FLOAT_EQ(gem->LocalPosition().y, 49);
  bar.ShowGem("0");
  EXPECT_FALSE(gem.Shown());
}

TEST(OverheadBar, UpdatingItLeavesTheGemsAsTheyAre) {
  Bars zone;
  const auto gem = zone.PartOf(Zone::Me)["gem"];
  zone.Receive(PKS_ZC_ACQUISITION_TASK{.GemId = 2});
  // Filling in the bar must not touch the gem in either direction: it neither hides one that is
  // carried nor brings back one that was handed in.
  zone[Zone::Me].UpdateGuage();
  EXPECT_TRUE(gem.Shown());
  zone.Receive(PKS_ZC_ACQUISITION_TASK{.GemId = 0});
  zone[Zone::Me].UpdateGuage();
  EXPECT_FALSE(gem.Shown()) << "it was handed in";
}

TEST(OverheadBar, ADrawnTitleSparklesAllOver) {
  Bars zone;
  zone.BarOf(Bars::Other).ChangeTitle("title_legend", true, {});
  const auto title = zone.PartOf(Bars::Other)["titlePicture"].Get<Picture>();
  // An empty picture would have an empty area, and a sparkle at its centre would prove nothing.
  ASSERT_GT(title->Height(), 0);
  ASSERT_EQ(title->object->ChildCount(), 1);
  EXPECT_EQ(title->object->Child(0)->LocalPosition().XY(), title->Area().Centre());
  zone[Bars::Other].Info->hp = 0;
  zone.Frame(2);
  EXPECT_FALSE(title->object->Child(0)->Active()) << "the dead bear none";
}

TEST(OverheadBar, RidersCarryItHigher) {
  Bars zone;
  auto height = [&] { return zone.BarOf(Bars::Other).object->LocalPosition().y; };
  const float before = height();
  // The two lists belong together by position. Mount 2 is the second id and so gets the second
  // height, 25; taking the first would give 10.
  Share::PetInfo::MountHeightIDs = {1, 2};
  Share::PetInfo::MountHeights = {10, 25};
  zone[Bars::Other].Info->mountId = 2;
  zone.Frame();
  EXPECT_NEAR(height(), before + 25, 1);
}

TEST(OverheadBar, RisesWithTheSaddle) {
  Bars zone;
  constexpr int Rider = 30;
  // Both on the same spot, so that the camera sees them from the same distance and their heights
  // on the screen can be compared.
  zone.Enter(Rider, {1, 0});  // where the other one stands
  CharacterManager::GetActorInfo(Rider)->mountId = 50001001;
  zone.Frame(3);
  // Measured from the model and not from the ground, so a bar that stayed behind at walking height
  // would come out too low. OnScreen is followed unchecked and needs a place in view.
  const auto overHead = [&](int id) {
    return zone.BarOf(id).object->Position().y - OnScreen(zone[id].mObject->Position())->y;
  };
  EXPECT_GT(overHead(Rider), overHead(Bars::Other) * 0.98f);
}

TEST(OverheadBar, TheOwnNameOfARiderStaysBelowTheHud) {
  Bars zone;
  constexpr int Rider = 30;
  zone.Enter(Rider);
  CharacterManager::GetActorInfo(Rider)->mountId = 50001001;
  zone.Frame(3);
  // From here on the rider is the player's own character, whose name is moved out of the way
  // instead of being hidden.
  PLAYER::current_character_Id = Rider;
  auto bar = zone.BarOf(Rider).object;
  const Vector3 free = bar->LocalPosition();
  auto entry = Object::Make("Entry");
  entry->SetParent(bar->Parent(), engine::Parenting::KeepLocal);
  entry->SetLocalPosition(free + Vector3{0, 40, 0});
  entry->Add<HidesNames>()->room = {68, 96};
  zone.Frame(2);
  // The entry's middle is 40 above the free place and its room reaches 48 down, so its lower edge
  // lies 8 below that place. The bar has to sink further than that.
  EXPECT_LT(bar->LocalPosition().y, free.y + 40 - 96 / 2);
  EXPECT_EQ(zone.PartOf(Rider)["name"].Get<Label>()->Alpha(), 1);
  engine::Destroy(entry);
  zone.Frame(2);
  EXPECT_NEAR(bar->LocalPosition().y, free.y, 1);
}

TEST(OverheadBar, SpeechMakesWayForTheHud) {
  Bars zone;
  zone[Bars::Mayor].PlayComment("Mayor", "Good morning", 5);
  zone.Frame(2);
  auto words = UI::GetGroupComment()->FindDeep("Label_Message")->Get<Label>();
  EXPECT_TRUE(words->IsEnabled());
  auto entry = Object::Make("Entry");
  entry->SetParent(UI::GetGroupComment(), engine::Parenting::KeepLocal);
  entry->SetPosition(words->object->Position());
  entry->Add<HidesNames>()->room = {68, 96};
  zone.Frame(2);
  EXPECT_FALSE(words->IsEnabled());

  auto list = Object::Make("List", UI::GetGroupComment())->Add<DrawPanel>();
  // The list's view lies 5000 away from the entry, which is therefore clipped. An entry nobody can
  // see takes no room from the words.
  list->SetClip({0, -5000, 100, 100});
  list->SetClipping(true);
  entry->Add<Widget>();
  entry->SetParent(list->object);
  zone.Frame(2);
  EXPECT_TRUE(words->IsEnabled()) << "the entry is scrolled out of sight";
}

TEST(OverheadBar, ChangingLooksLeavesNothingBehindOnTheScreen) {
  Bars zone;
  for (const int who : {Bars::Me, static_cast<int>(Bars::Other)}) {
    zone[who].PlayEmoticon(1);
    zone[who].PlayComment("Hero", "Good morning", 1);
    zone.Frame();
    EXPECT_TRUE(UI::GetGroupComment()->FindDeep("Label_Message"));
    // The same id with a job builds the actor's looks anew while emoticon and speech are still up.
    // What belonged to the old looks has to go with them.
    zone.Receive(PKS_ZC_CHARACTER_INFO{.uid = who, .id = who, .jobID = "QiShi"});
    // Longer than the comment's one second, so whatever is still there would have stayed for good.
    zone.Run(1.5f);
    EXPECT_TRUE(UI::GetGroupComment()->Children().empty());
  }
}

TEST(OverheadBar, GoodsOfACampHaveAnOrder) {
  // Building comes first: "banzhuan_1" can be taken while the quest is unfinished and no longer.
  // "jiachi_1" needs the quest finished and a blessing left, so the fourth case fails for the
  // count alone.
  struct {
    const char* goods;
    bool complete;
    int blessings;
    bool taken;
  } cases[] = {{"jiachi_1", false, 1, false},
               {"banzhuan_1", false, 1, true},
               {"banzhuan_1", true, 1, false},
               {"jiachi_1", true, 0, false},
               {"jiachi_1", true, 1, true}};
  Bars zone;
  int id = Bars::Stone;
  for (auto& c : cases) {
    QuestManager::campBuildQuest = base::Make<Quest>();
    QuestManager::campBuildQuest->IsComplete = c.complete;
    CampManager::BlessingCount = c.blessings;
    // A new id in each round makes a new thing instead of renaming the one before.
    zone.Receive(PKS_ZC_NPC_INFOList{.goods_list = {{.InstanceId = ++id, .Name = c.goods, .X = 1, .Y = 2}}});
    zone.Frame(2);
    zone.BarOf(Zone::Me).EnableCollect(true, &zone[id]);
    engine::Listen(zone.PartOf(Zone::Me)["collect"].object).click(nullptr);
    // Asking also takes the request away, so a round that may send nothing doesn't find the one
    // before.
    EXPECT_EQ(zone.Sent<PKS_CZ_CHARACTER_COLLECT>().has_value(), c.taken) << c.goods << " " << c.complete;
  }
}

TEST(OverheadBar, ShowsBuffsOfEachKindOnce) {
  Bars zone;
  // Kind 1 comes twice but gets one entry, kind 2 is invisible and kind 3 gets its own, which
  // makes two.
  zone.Table(R"(<idspace id="Buff"><row id="1" name="a" IsVisible="1" Icon="x" DurationTime="10"/>
             <row id="2" name="b" IsVisible="0"/><row id="3" name="c" IsVisible="1" Type="FC"/></idspace>)");
  auto& actor = zone[Bars::Other];
  // Four buffs with ids of their own, so the two of kind 1 are different buffs and not one told
  // twice.
  for (int instance = 1; int kind : {1, 2, 1, 3})
    actor.Info->BuffAdd({.buff_instanceid = static_cast<std::uint32_t>(instance++),
                         .owner_instance_id = Bars::Other,
                         .id = kind,
                         .remnanttime = 5});
  // The buffs went straight into Info, past the messages, so the actor has to be told that its
  // list is out of date.
  actor.isInvalidateBuff = true;
  zone.Frame(2);
  auto list = zone.BarOf(Bars::Other).object->GetBelow<Widget_BuffList>();
  ASSERT_TRUE(list);
  ASSERT_EQ(list->object->ChildCount(), 2);
  EXPECT_EQ(list->object->Child(1)->LocalPosition().x, 50);
  // 5 seconds left of a DurationTime of 10.
  EXPECT_NEAR(Part(list->object->Child(0))["Sprite_Duration"].Get<Sprite>()->FillAmount(), 0.5f, 0.02f);
  // This comes from kind 3, the one row with a Type. Being dizzy hangs on that, not on the icon.
  EXPECT_TRUE(actor.Info->IsDizzy());
}
