// The player's skills: what the server's answers change, and what the screens ask for.
#include "net/messages/skills.h"
#include "app/steps.h"
#include "engine/platform/input_device.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/skills/list_item_skill_icon.h"
#include "features/skills/panel_skill_op.h"
#include "features/skills/panel_skill_preview.h"
#include "features/skills/panel_skill_slot.h"
#include "features/skills/skill_dragging.h"
#include "features/skills/skill_inventory.h"
#include "features/skills/skill_inventory_lists.h"
#include "features/skills/skill_locks.h"
#include "features/skills/skill_upgrade.h"
#include "login/session.h"
#include "player/player_world.h"

namespace {
// A player of level 30 with four skills in slots 0 to 3. Slots count from 0 here, while the places
// in requests count from 1.
struct Learned : PlayerWorld {
  Learned() {
    // 1213 is the combo of 1201 and 1203. No row joins 1202 with another skill, which the tests on
    // dropping skills rely on.
    Table(R"(<idspace id="Skill"><r id="1201" SkillName="A" CoolTime="5" icon="skill_slash" AtlasName="Skill"/>
      <r id="1202" SkillName="B"/><r id="1203" SkillName="C"/><r id="1213" SkillName="AC"/>
      <r id="1205" SkillName="U"/><r id="1299" SkillName="U2"/></idspace>)");
    // At level 30 the skill 1203 stays locked until 40. The ultimate 1205 has a successor, 1299,
    // tied to job 103, which is the next job of 102.
    Table(
        R"(<idspace id="SkillExpand"><r id="1201" OpenLevel="1" MaxLevel="60"/><r id="1202" OpenLevel="5" MaxLevel="60"/>
      <r id="1203" OpenLevel="40" MaxLevel="60"/><r id="1213" OpenLevel="1"/>
      <r id="1205" OpenLevel="1" Type="1" MaxLevel="10" NextId="-103-:1299"/></idspace>)");
    // Prices exist for levels 5 and 6 alone; a level without a row can't be bought at any price.
    Table(R"(<idspace id="SkillCost"><r id="5" cost="500"/><r id="6" cost="600"/></idspace>)");
    Table(R"(<idspace id="Job"><r id="102" Level="5" NextJob="103" MaxSkillCnt="4" BasicSkill1="1201" BasicSkill2="1202"
      BasicSkill3="1203" BasicSkill4="1205"/></idspace>)");
    Table(R"(<idspace id="Limit"><r id="45" level="90"/></idspace>)");
    actor->jobData = PLAYER::actorData = DataListManager::inst.GetData("Job", 102);
    Hold(CurrenciesType::GOLD, 550);
    // The arguments are skill, level and slot. 1202 is already as high as the player, so it can't
    // be raised, while 1201 at level 5 can.
    PLAYER::UpdateBasicSkillList({base::Make<SkillInfo>(1201, 5, 0), base::Make<SkillInfo>(1202, 30, 1),
                                  base::Make<SkillInfo>(1203, 1, 2), base::Make<SkillInfo>(1205, 1, 3)});
    // Has to follow the list, since it sets the locks on the skills that were just put in.
    PLAYER::UpdateBasicSkillLockStatus(30, 0);
  }
  static Shared<SkillInfo> Skill(int slot) { return PLAYER::GetBasicSkillInfoBySlot(slot); }
  // Takes the next request off the queue as place and skill, or gives nothing when none is left. A
  // skill of 1000 empties the place.
  std::optional<std::pair<int, int>> Equips() {
    auto sent = Sent<PKS_CZ_SKILLBOTTON>();
    if (!sent) return {};
    return std::pair(sent->activebtn, sent->skillid_btn1);
  }
  // The touch begins and moves in separate frames and is never ended, so the drag is still going
  // on when the test hides the panel.
  void BeginToDrag(const Part& icon) {  // the finger stays on the glass
    const Vector2 place = icon.Pixel();
    InputDevice::FeedTouch(1, TouchPhase::Began, place);
    Frame();
    InputDevice::FeedTouch(1, TouchPhase::Moved, place + Vector2(0, 100));
    Frame(2);
  }
};
}  // namespace

TEST(SkillStore, LevelsTakeGoldAndAHigherPlayer) {
  Learned world;
  EXPECT_TRUE(PLAYER::JudgeSkillUpgrade(*world.Skill(0)));
  // This looks up the level above its argument, row 6 for 5, while the judgement below takes row 5
  // itself: 499 gold is too little and the fixture's 550 is enough.
  EXPECT_EQ(PLAYER::GetSkillUpgradeNeededMoney(5), 600);
  EXPECT_FALSE(PLAYER::JudgeSkillUpgrade(499, 30, 5));
  // The gold would do, but a skill of level 5 can't rise above a player of level 5.
  EXPECT_FALSE(PLAYER::JudgeSkillUpgrade(500, 5, 5));
  EXPECT_FALSE(PLAYER::JudgeSkillUpgradeMoney(1'000'000, 60)) << "no such level is for sale";
  // Static, so that the lambda can count without a capture and the counter still exists if the
  // callback is kept beyond the test.
  static int calls = 0;
  PLAYER::RequestSkillLevelUp(1201, [] { ++calls; });
  EXPECT_EQ(world.Sent<PKS_CZ_SKILLUP>()->skillid, 1201);
  // One request gets two answers. The failure must neither run the callback nor drop it, because
  // the success after it still has to call it.
  world.Receive(PKS_ZC_SKILLUP{.skilllevel = 5, .skillid = 1201, .Result = PKS_ZC_SKILLUP::RESULT::FAILED});
  EXPECT_EQ(calls, 0);
  world.Receive(PKS_ZC_SKILLUP{.skilllevel = 6, .skillid = 1201, .Result = PKS_ZC_SKILLUP::RESULT::SUCCESS});
  EXPECT_EQ(calls, 1);
  EXPECT_EQ(world.Skill(0)->Level, 6);
}

TEST(SkillStore, ANewOrderKeepsLevelsAndRunningTimes) {
  Learned world;
  world.Skill(0)->StartCD();
  // The message carries ids without levels or cooldowns, so these have to be taken over from the
  // skills already held. 1205 moves from slot 3 to slot 1, and 1202, which isn't named, is no
  // longer equipped.
  world.Receive(PKS_ZC_SKILL_LIST{
      .SkillId1 = 1201, .SkillId2 = 1205, .SkillId3 = 1000, .SkillId4 = 1203, .SkillId5 = 1000, .SkillId6 = 1000});
  EXPECT_TRUE(world.Skill(0)->IsOnCD());
  EXPECT_EQ(world.Skill(0)->Level, 5);
  EXPECT_EQ(world.Skill(1)->skillID, 1205);
  EXPECT_FALSE(world.Skill(2)) << "1000 stands for none";
  EXPECT_EQ(PLAYER::GetEquippedSkill(1)->skillID, 1205);
  EXPECT_FALSE(PLAYER::CheckSkillEquipped(1202));
  EXPECT_FALSE(world.Skill(0)->IsLocked);
  EXPECT_TRUE(world.Skill(3)->IsLocked) << "needs level 40";
}

TEST(SkillStore, ASkillOpensEvenIfItsNoticeWasLost) {
  Learned world;
  // Stands for a lock that was left behind. The arrival works the locks out again from the level:
  // 1202 needs 5 and opens, 1203 needs 40 and stays shut.
  world.Skill(1)->IsLocked = true;
  Arrival::SkillLocks();
  EXPECT_FALSE(world.Skill(1)->IsLocked);
  EXPECT_TRUE(world.Skill(2)->IsLocked) << "needs level 40";
}

TEST(SkillStore, BreakingThroughReplacesTheSkill) {
  Learned world;
  using Answer = PKS_ZC_SKILL_BREAKTHROUGH;
  world.Receive(Answer{.SkillId = 1202, .NextId = 1299, .Result = Answer::RESULT::FAILED});
  EXPECT_EQ(world.Skill(1)->skillID, 1202);
  world.Receive(Answer{.SkillId = 1202, .NextId = 1299, .Result = Answer::RESULT::SUCCESS});
  EXPECT_EQ(world.Skill(1)->skillID, 1299);
  // The successor takes over slot and level of the skill it replaces.
  EXPECT_EQ(world.Skill(1)->Level, 30);
  EXPECT_FALSE(PLAYER::GetBasicSkillInfoBySkillID(1202));
  // 7 is no skill of this player, so there is no slot to take over and the new one goes to the
  // ultimate's.
  world.Receive(Answer{.SkillId = 7, .NextId = 1213, .Result = Answer::RESULT::SUCCESS});
  EXPECT_EQ(world.Skill(PLAYER::UltimateSlot)->skillID, 1213) << "one that the player didn't have";
}

TEST(SkillStore, TheArenaHasASetOfItsOwn) {
  Learned world;
  PLAYER::SkillInventoryMode = PLAYER::InventoryMode::JJC;
  // No set has come from the server yet, so the places that aren't being filled are sent as 1000.
  PLAYER::Request_SkillInventoryEquipSkill(2, 1203);
  EXPECT_EQ(world.Sent<PKS_CZ_JJC_SAVE_SKILL>()->Skills, (List<int>{1000, 1203, 1000}));
  world.Receive(PKS_ZC_JJC_SKILL{.Skills = {1201, 1202, 1203}});
  PLAYER::Request_SkillInventoryEquipSkill(2, 1204);
  EXPECT_EQ(world.Sent<PKS_CZ_JJC_SAVE_SKILL>()->Skills, (List<int>{1201, 1204, 1203})) << "the others stay";
  // The set is still the server's {1201, 1202, 1203}, since the save of 1204 was never answered.
  // 1203 takes place 1, and 1201 from there moves to place 3, where 1203 was.
  PLAYER::Request_SkillInventoryEquipSkill(1, 1203);
  EXPECT_EQ(world.Sent<PKS_CZ_JJC_SAVE_SKILL>()->Skills, (List<int>{1203, 1202, 1201})) << "none is there twice";
  EXPECT_TRUE(PLAYER::CheckInventorySkillEquipped(1203));
  EXPECT_EQ(PLAYER::CheckCanUsedSkillID(), 1205) << "the first that is free";
  // Changes to the arena's set must not touch the ordinary bar, so no request for that one may
  // have left.
  EXPECT_FALSE(world.Equips());
}

// Also after a combo has fought there, and its two have been raised since.
TEST(SkillStore, TheSetForTheArenaHasThePresentLevels) {
  Learned world;
  PLAYER::SkillInventoryMode = PLAYER::InventoryMode::JJC;
  world.Receive(PKS_ZC_JJC_SKILL{.Skills = {1202, 1213, 1000}});
  // The combo takes slot 0 first, and then its part 1201 comes back. What was kept of the combo
  // from then must not fix its level.
  for (const int first : {1213, 1201})
    world.Receive(PKS_ZC_SKILL_LIST{.SkillId1 = first, .SkillId2 = 1202, .SkillId3 = 1203});
  world.Receive(PKS_ZC_SKILLUP{.skilllevel = 11, .skillid = 1201, .Result = PKS_ZC_SKILLUP::RESULT::SUCCESS});
  EXPECT_EQ(PLAYER::GetInventoryEquippedSkill(0)->Level, 30);
  // A combo's level is the mean of its two skills: 1201 was raised to 11 and 1203 is at 1, which
  // makes 6.
  EXPECT_EQ(PLAYER::GetInventoryEquippedSkill(1)->Level, (11 + 1) / 2);
  EXPECT_EQ(PLAYER::GetInventoryComboSkillsArray()[0]->Level, (11 + 1) / 2);
}

TEST(SkillScreen, PlacesOpenWithLevelAndJob) {
  struct {
    // Level and job both limit the places: level 13 opens three in job 3, two in job 2 and none in
    // job 1, while level 4 has one even in job 3.
    int level, job, places;
  } cases[] = {{2, 3, 0}, {4, 3, 1}, {13, 1, 0}, {13, 2, 2}, {13, 3, 3}};
  for (auto& c : cases) EXPECT_EQ(SkillInventorySlots::OpenCount(c.level, c.job), c.places) << c.level << " " << c.job;
}

TEST(SkillScreen, ExplainsAndRaisesSkills) {
  Learned world;
  auto screen = world.Open<Panel_SkillOP>();
  world.Run(0.5f);
  EXPECT_FALSE(screen["SkillDetailInfo"].Shown());
  screen.Click("BasicSkill/Basic1/Sprite_Icon");
  EXPECT_TRUE(screen["SkillDetailInfo"].Shown());
  EXPECT_EQ(screen["SkillDetailInfo/Basic/Label_Name"].Text(), "A");
  EXPECT_FALSE(world.Sent<PKS_CZ_SKILLUP>());
  // Until this button is pressed, a click on a skill explains it; afterwards the same click asks
  // to raise it.
  screen.Click("Btn/LevelUp/Sprite_BtnBG");
  world.Frame(2);
  screen.Click("BasicSkill/Basic2/Sprite_Icon");
  EXPECT_FALSE(world.Sent<PKS_CZ_SKILLUP>()) << "as high as the player";
  // Level 5 is below the player's 30 and 550 gold covers the 500, so this click does ask.
  screen.Click("BasicSkill/Basic1/Sprite_Icon");
  EXPECT_EQ(world.Sent<PKS_CZ_SKILLUP>()->skillid, 1201);
}

TEST(SkillScreen, WaitsBehindTheEdgeUntilItIsPulledOut) {
  Learned world;
  world.PrepareScreens();
  // Set before the panel opens, so that it already starts behind the edge. An x above 1000 is out
  // of sight, and pulling it out brings it to 0.
  UI::GetPanel<Panel_SkillOP>()->HideMode = true;
  auto screen = world.Open<Panel_SkillOP>();
  world.Run(0.5f);
  EXPECT_GT(screen->object->LocalPosition().x, 1000);
  screen["Drag"].Drag({-80, 0});
  world.Run(0.5f);
  EXPECT_EQ(screen->object->LocalPosition().x, 0);
  screen->OnButtonClose();
  world.Run(0.5f);
  EXPECT_FALSE(screen->IsVisible());
  EXPECT_TRUE(UI::IsPanelVisible<Panel_SkillSlot>());
}

TEST(SkillScreen, SkillsAreDraggedBetweenThePlaces) {
  Learned world;
  auto screen = world.Open<Panel_SkillOP>();
  world.Run(0.5f);
  screen["Slot/Slot1/Sprite_Icon"].DragTo(screen["Slot/Slot2/Sprite_Icon"]);
  std::vector<std::pair<int, int>> sent;
  // Reads all requests but checks the first alone: place 1 is emptied before the skill is set
  // elsewhere.
  for (auto body = world.Equips(); body; body = world.Equips()) sent.push_back(*body);
  ASSERT_FALSE(sent.empty());
  EXPECT_EQ(sent.front(), std::pair(1, 1000)) << "first off its old place";
}

TEST(SkillScreen, ASkillThatIsDraggedWhileItClosesGoesWithIt) {
  Learned world;
  auto screen = world.Open<Panel_SkillOP>();
  world.Run(0.5f);
  // With true the count has to take in icons of a hidden screen as well, or it couldn't be
  // compared after SetVisible(false).
  const auto icons = [&] { return screen->object->AllBelow<SkillDrag>(true).size(); };
  const auto all = icons();
  world.BeginToDrag(screen["Slot/Slot1/Sprite_Icon"]);
  // Dragging adds one icon, the one under the finger. It has to go with the screen and must not
  // equip anything on its way out.
  EXPECT_EQ(icons(), all + 1);
  screen->SetVisible(false);
  EXPECT_EQ(icons(), all);
  EXPECT_FALSE(world.Equips());
}

TEST(SkillBar, AHeldSkillPullsTheSkillScreenOut) {
  Learned world;
  auto bar = world.Open<Panel_SkillSlot>();
  world.Run(0.5f);
  const Vector2 place = Part(bar->object->AllBelow<ListItem_SkillIcon>()[0]->object).Pixel();
  InputDevice::FeedTouch(1, TouchPhase::Began, place);
  // The finger rests for a second without moving. That brings the skill screen up, but still
  // behind the edge; the same touch then pulls it out by moving 40 to the left.
  world.Run(1);
  auto screen = UI::GetPanelExist<Panel_SkillOP>();
  ASSERT_TRUE(screen && screen->IsVisible());
  EXPECT_GT(screen->object->LocalPosition().x, 1000);
  InputDevice::FeedTouch(1, TouchPhase::Moved, place - Vector2(40, 0));
  world.Run(0.5f);
  EXPECT_EQ(screen->object->LocalPosition().x, 0);
}

TEST(SkillBar, SkillsAreDraggedBetweenItsPlaces) {
  Learned world;
  world.Receive(PKS_ZC_SKILL_LIST{.SkillId1 = 1201, .SkillId2 = 1202, .SkillId3 = 1203});
  auto bar = world.Open<Panel_SkillSlot>();
  bar->mIsEventoryMode = true;
  bar->Invalidate();
  world.Run(0.5f);
  const auto places = bar->object->AllBelow<ListItem_SkillIcon>();
  const Part first = places[0]->object, second = places[1]->object;
  const auto shown = [&] { return first["Sprite_icon"].Get<Sprite>()->IsEnabled(); };
  world.BeginToDrag(first);
  // The icon at the old place is hidden while its skill is being dragged, so hiding the bar has to
  // bring it back.
  EXPECT_FALSE(shown());
  bar->SetVisible(false);
  EXPECT_TRUE(shown()) << "hidden under the finger, it keeps its place";
  EXPECT_FALSE(world.Equips());
  bar->SetVisible(true);
  world.Run(0.5f);
  first.DragTo(second);
  // Here the skill is set to its new place first and the displaced one follows to the old place,
  // without a request that empties a place in between.
  EXPECT_EQ(world.Equips(), std::pair(2, 1201));
  EXPECT_EQ(world.Equips(), std::pair(1, 1202));
}

TEST(SkillScreen, TwoSkillsThatMakeNoComboChangePlaces) {
  Learned world;
  world.Table(R"(<idspace id="Limit"><r id="45" level="1"/></idspace>)");
  PLAYER::SkillInventoryMode = PLAYER::InventoryMode::JJC;
  world.Receive(PKS_ZC_JJC_SKILL{.Skills = {1201, 1000, 1000}});
  auto screen = world.Open<Panel_SkillOP>();
  world.Run(0.5f);
  // 1202 and 1201 make no combo, so the dragged skill takes the place. It comes from the list of
  // skills and not from a place of the set, so 1201 drops out.
  screen["BasicSkill/Basic2/Sprite_Icon"].DragTo(screen["Slot/Slot1/Sprite_Icon"]);
  List<int> set;
  while (auto sent = world.Sent<PKS_CZ_JJC_SAVE_SKILL>()) set = sent->Skills;
  EXPECT_EQ(set, (List<int>{1202, 1000, 1000}));
}

TEST(SkillPreview, ShowsTheUltimateSkillFirst) {
  Learned world;
  auto list = world.Open<Panel_SkillPreview>();
  list->Init(PLAYER::actorData, Panel_SkillPreview::Mode::Cur);
  std::string names;
  for (auto& row : list->object->AllBelow<ListItem_SkillItem>())
    names += row->object->FindDeep("Label_Name")->Get<Label>()->Text();
  // U is in slot 3 but comes first; the others follow in the order of their slots.
  EXPECT_EQ(names, "UABC");
  using Row = ListItem_SkillItem::Mode;
  EXPECT_EQ(Panel_SkillPreview::GetMode(Panel_SkillPreview::Mode::Cur, *world.Skill(2)), Row::CurLock);
  EXPECT_EQ(Panel_SkillPreview::GetMode(Panel_SkillPreview::Mode::Cur, *world.Skill(0)), Row::CurUnlock);
}

TEST(SkillPreview, EachPriceTellsWhetherItCanBePaidNow) {
  Learned world;
  auto list = world.Open<Panel_SkillPreview>();
  list->Init(PLAYER::actorData, Panel_SkillPreview::Mode::Cur);
  const auto rows = list->object->AllBelow<ListItem_SkillItem>();
  // Row 0 is the ultimate, so row 1 is A at level 5, whose price is 500.
  const auto price = rows[1]->object->FindDeep("Label_Flag")->Get<Label>();
  ASSERT_EQ(price->Text(), "500");
  const Color affordable = price->Colour();
  world.Hold(CurrenciesType::GOLD, 40);  // the rest went into another skill
  // A single frame has to be enough: the list isn't initialised again after the gold has changed.
  // 40 is below the price of 500, and 540 is above it.
  world.Frame();
  EXPECT_NE(price->Colour(), affordable);
  world.Hold(CurrenciesType::GOLD, 540);
  world.Frame();
  EXPECT_EQ(price->Colour(), affordable);
}

TEST(SkillPreview, PromisesASkillsGrowthOnlyIfANextJobHasIt) {
  Learned world;
  // A and U are at their highest level, so their rows show a note in place of a price.
  for (int slot : {0, 3}) world.Skill(slot)->Level = world.Skill(slot)->MaxLevel;
  // U has a successor for job 103, so its growth is promised if that job comes next. A has no
  // NextId and is at its best in both rounds.
  for (auto [next, note] : {std::pair{"103", "NeedJobUpgradeTip"}, {"", "SkillIsBest"}}) {
    world.Table(Format(R"(<idspace id="Job"><r id="102" MaxSkillCnt="4" BasicSkill1="1201" BasicSkill2="1202"
        BasicSkill3="1203" BasicSkill4="1205" NextJob="{0}"/></idspace>)",
                       next));
    // The Job table was replaced in this round, so the row is fetched again instead of using the
    // one the fixture had set.
    const Row job = world.actor->jobData = DataListManager::inst.GetData("Job", 102);
    auto list = world.Open<Panel_SkillPreview>();
    list->Init(job, Panel_SkillPreview::Mode::Cur);
    std::map<std::string, std::string> notes;
    for (auto& row : list->object->AllBelow<ListItem_SkillItem>())
      notes[row->object->FindDeep("Label_Name")->Get<Label>()->Text()] =
          row->object->FindDeep("Label_Flag")->Get<Label>()->Text();
    EXPECT_EQ(notes["U"], note);
    EXPECT_EQ(notes["A"], "SkillIsBest") << "no job has more of it";
  }
}

TEST(SkillStore, TwoPlainSkillsOnOnePlaceBecomeACombo) {
  Learned world;
  // Only two plain skills merge. A combo dropped on a plain skill stays as it is, and a plain one
  // dropped on a combo replaces it.
  for (auto [dropped, there, result] : {std::tuple{1201, 1203, 1213}, {1213, 1202, 1213}, {1202, 1213, 1202}})
    EXPECT_EQ(
        SkillDrag::CalTargetSkillID(*base::Make<SkillInfo>(dropped, 1, 0), base::Make<SkillInfo>(there, 1, 0).Get()),
        result);
  // Slot 2 holds 1203, so 1201 dropped there becomes 1213, although 1203 is still locked. On an
  // empty place a skill stays itself.
  EXPECT_EQ(SkillDrag::GetTargetSkillID(2, *world.Skill(0)), 1213);
  EXPECT_EQ(SkillDrag::CalTargetSkillID(*world.Skill(0), nullptr), 1201);
}
