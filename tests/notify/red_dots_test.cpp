// Red dots: from what the player has to the marks on the HUD.
#include "actors/zone.h"
#include "app/refresh_timer.h"
#include "app/steps.h"
#include "engine/widgets/sprite.h"
#include "features/skills/skill_slots.h"
#include "hud/panel_player_info_simple.h"
#include "hud/widget_action_new.h"
#include "hud/widget_function.h"
#include "net/messages/friends.h"
#include "net/messages/shop.h"
#include "notify/red_event_manager.h"
#include "player/player_world.h"

namespace {
// What the player could improve is set up here with its exact price. Refining from level 0 takes
// 100 gold, two of 30001 and one of 30002, and raising a skill of level 5 takes 500 gold. The
// tests then miss or meet these by one.
struct RedDots : PlayerWorld {
  RedDots() {
    Table(R"(<idspace id="Card"><r id="31001" Type="4" Refine_Max_Lv="40" MaxRaiseStar="1"/>
      <r id="30001" Type="2"/><r id="30002" Type="2"/></idspace>)");
    Table(R"(<idspace id="EquipRefine"><r id="0" Cost="100" ItemID1="30001" Num1="2" ItemID2="30002" Num2="1"/>
      </idspace>)");
    Table(R"(<idspace id="SkillCost"><r id="5" cost="500"/></idspace>)");
    Table(R"(<idspace id="SkillExpand"><r id="1201" OpenLevel="1" MaxLevel="60"/></idspace>)");
    // Level 99 is out of reach for the player of these tests, who is at 30.
    Table(R"(<idspace id="Limit"><r id="57" level="99"/><r id="58" level="99"/></idspace>)");
    RedEventManager::Init();
  }
  static bool On(std::string_view node, std::string_view condition) { return RedEventManager::Node(node)[condition]; }
  // Raising an event only marks it. The conditions are worked out later, while the world runs, so
  // without the 0.6 s a test would read the dots as they were before.
  void Check(RedEvent event) {
    RedEventManager::Raise(event);
    Run(0.6f);
  }
};
}  // namespace

// A dot climbs from the single piece to the list of pieces and on to the HUD: `Refine` of "Equip7"
// lights "Equip7" of "EquipRefine", and that in the end "Stren" of "PlayerHud". A parent stays lit
// as long as one child is.
TEST(RedDots, APieceThatCanBeRefinedLightsEverythingAboveIt) {
  RedDots world;
  // The dots' names don't follow the places' numbers: the piece at place 0 belongs to "Equip1",
  // the one at place 10 to "Equip7".
  auto first = world.Give(1, 31001, 1, 0), second = world.Give(2, 31001, 1, 10);
  world.Give(3, 30001, 2);
  world.Give(4, 30002, 1);
  world.Hold(CurrenciesType::GOLD, 99);
  world.Check(RedEvent::Card);
  EXPECT_FALSE(world.On("PlayerHud", "Stren")) << "gold is short";

  // One more coin makes up the price of 100, and the event for gold alone has to be enough to look
  // at the pieces again.
  world.Hold(CurrenciesType::GOLD, 100);
  world.Check(RedEvent::Gold);
  for (auto condition : {"Equip1", "Equip7"}) EXPECT_TRUE(world.On("EquipRefine", condition)) << condition;
  EXPECT_TRUE(world.On("Equip7", "Refine"));
  EXPECT_FALSE(world.On("EquipRefine", "Equip2")) << "nothing is worn there";
  EXPECT_FALSE(world.On("EquipStar", "Equip1")) << "it has all its stars";

  first->RefineLevel = 30;  // as high as the player
  world.Check(RedEvent::Level);
  EXPECT_FALSE(world.On("Equip1", "Refine"));
  EXPECT_TRUE(world.On("PlayerHud", "Stren")) << "the other piece is left";
  // The place is changed by hand, so the list of worn pieces has to be bound anew before the event
  // makes the dots look at it.
  second->equip_index = -1;
  PLAYER::BindEquipList();
  world.Check(RedEvent::Card);
  EXPECT_FALSE(world.On("PlayerHud", "Stren"));
}

// The skill is at level 5, so row 5 sets its price at 500. With 499 gold the price isn't met. In
// the last case the gold is there, but a player of level 5 isn't above the skill.
TEST(RedDots, SkillsNeedGoldAndAHigherPlayer) {
  RedDots world;
  auto skill = ::Make<SkillInfo>(1201, 5, 0);
  PLAYER::UpdateBasicSkillList({skill});
  // Unlocked only after the list has taken it in, so this value stands whatever the update does to
  // the lock.
  skill->IsLocked = false;
  struct {
    int gold, playerLevel;
    bool lit;
  } cases[] = {{499, 30, false}, {500, 30, true}, {500, 5, false}};
  for (auto& c : cases) {
    world.Hold(CurrenciesType::GOLD, c.gold);
    world.info->level = c.playerLevel;
    world.Check(RedEvent::Gold);
    EXPECT_EQ(world.On("TopSkill", "Skill"), c.lit) << c.gold << " gold, level " << c.playerLevel;
  }
}

// What the list of skills can't do lights no dot, or nothing would put it out.
TEST(RedDots, MedicineAndOtherJobsSkillsLightNoDot) {
  // The skill is at level 5, its highest here, and one 30001 would turn it into the next. All
  // three cases have that item. The first fails by its `Type` of 2, the second because `NextId`
  // names job 8 and not 7, and the third shows that the same setup does light the dot.
  RedDots world;
  world.Table(R"(<idspace id="SkillExpand">
    <r id="9999" MaxLevel="5" ItemId="30001" Num="1" NextId="-8-:1301" Type="2"/>
    <r id="1201" MaxLevel="5" ItemId="30001" Num="1" NextId="-8-:1301"/></idspace>)");
  world.Table(R"(<idspace id="Job"><r id="7" /><r id="8"/></idspace>)");
  world.Give(3, 30001);
  for (auto [skill, job, lit] : {std::tuple{9999, 8, false}, {1201, 7, false}, {1201, 8, true}}) {
    auto info = ::Make<SkillInfo>(skill, 5, 0);
    PLAYER::UpdateBasicSkillList({info});
    info->IsLocked = false;
    // The job is set directly on the actor, so the event below has to be raised for the dots to
    // notice.
    world.actor->jobData = DataListManager::inst.GetData("Job", job);
    world.Check(RedEvent::Card);
    EXPECT_EQ(world.On("TopSkill", "Skill"), lit) << skill << " " << job;
  }
}

// Whatever the player gains or gives away may light a dot, or put it out.
TEST(RedDots, FollowTheBag) {
  RedDots world;
  world.Table(R"(<idspace id="CardConversion"><r id="30002" item1="30001" item2="30001" item3="30001"
    count="1" count1="1" count2="1" count3="1"/></idspace>)");
  // No event is raised here on purpose of the check: gaining or removing a card has to raise it by
  // itself, and this only gives the dots time to follow.
  const auto exchange = [&] {
    world.Run(0.6f);
    return world.On("Christmas", "Event");
  };
  EXPECT_FALSE(exchange());
  world.Give(1, 30001);
  EXPECT_TRUE(exchange());
  PLAYER::RemoveCard(1);
  EXPECT_FALSE(exchange());
}

TEST(RedDots, EventsWaitForThePlayer) {
  RedDots world;
  // Without a character the event must stay raised through a whole round, not be used up on
  // nobody. Once the id is 7 again, the next round handles it without a second `Raise`.
  PLAYER::current_character_Id = 0;
  world.Check(RedEvent::Gold);
  EXPECT_TRUE(RedEventManager::IsRaised(RedEvent::Gold));
  PLAYER::current_character_Id = 7;
  world.Run(0.6f);
  EXPECT_FALSE(RedEventManager::IsRaised(RedEvent::Gold));
}

// Nothing would put it out: only hearts raise its event, and the next character may have none.
TEST(RedDots, ArePutOutWhenTheCharacterLeaves) {
  RedDots world;
  // Set directly on the node, so no event stands behind it that could clear it later.
  RedEventManager::Node("PlayerHud").Set("Friend", true);
  CharacterEnd::RedDots();
  EXPECT_FALSE(world.On("PlayerHud", "Friend"));
}

// The server says so when the player comes in, and after a lost connection.
TEST(RedDots, HeartsReceivedWhileAwayLightADot) {
  RedDots world;
  // The message alone has to light the dot; the test raises nothing.
  world.Receive(PKS_ZC_HAS_NEW_HEART{.hasNewHeart = true});
  world.Run(0.6f);
  EXPECT_TRUE(world.On("TopFriend", "Heart"));
}

// Nobody tells when the time of an offer is over.
TEST(RedDots, TheShopsDotLastsAsLongAsAnOffer) {
  RedDots world;
  // Both times are the same, so the clock starts at 12:00:00 and the offer has 10 s left. The dot
  // is lit after 5 s and out after 15 s, with no message or event in between.
  RefreshTimer::Sync("2026-03-01 12:00:00", "2026-03-01 12:00:00");
  world.Receive(PKS_ZC_ADD_GIFT_SHOP{.Id = 1, .EndTime = "2026-03-01 12:00:10"});
  world.Run(5);
  EXPECT_TRUE(world.On("Shop", "Event"));
  world.Run(10);
  EXPECT_FALSE(world.On("Shop", "Event"));
}

// A condition that is set while the menu is folded isn't lost. The dot stays off until `showItem`
// is true again and then appears without being set a second time.
TEST(RedDots, AFoldedMenuShowsItsDotsWhenItUnfolds) {
  Zone world;
  RedEventManager::Init();
  auto hud = world.Open<Panel_PlayerInfoSimple>();
  // `showItem` belongs to the class, not to this HUD, so the test sets it before relying on it.
  Widget_Action_new::showItem = true;
  world.Run(0.6f);
  auto dot = [&] { return hud["Sprite_Char"]["event"].Get<Sprite>()->IsEnabled(); };
  EXPECT_FALSE(dot());
  Widget_Action_new::showItem = false;
  RedEventManager::Node("TopSkill").Set("Skill", true);
  world.Run(0.6f);
  EXPECT_FALSE(dot());
  Widget_Action_new::showItem = true;
  world.Run(0.6f);
  EXPECT_TRUE(dot());
  // Every entry of both menus has its dot.
  for (auto& [name, node] : RedEventManager::UIRed)
    for (auto& [condition, on] : node.Condition) node.Set(condition, true);
  world.Run(0.6f);
  for (auto name : {"Social", "Mount", "Shop", "DiamondLucky", "RechargeNewTitle", "Quest", "PlayerHud"})
    EXPECT_TRUE(RedEventManager::Node(name).Done) << name;
}
