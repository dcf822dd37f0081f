// How the player fights: the attack panel, what is aimed at, and the requests to the server.
#include "actors/zone.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/skills/skill_bar.h"
#include "features/skills/skill_locks.h"
#include "features/skills/skill_slots.h"
#include "features/skills/ui_immune.h"
#include "hud/auto_hunt.h"
#include "hud/panel_attack.h"
#include "hud/panel_dead.h"
#include "net/messages/actors.h"
#include "player/revive.h"
#include "scene/drawn_grid.h"
#include "ui/ui.h"

namespace {
constexpr int kAhead = 90;  // the player looks to +x

struct Fight : Zone {
  // Builds a character whose bar holds different ways of aiming: 2101 from where it stands, 2102
  // at a target, 2103 at a place. It is set to level 10, so 2102, which opens at 30, stays locked.
  Fight() {
    // Skills: 111-113 ordinary attacks, 114 the charge; 2101 … those of the bar.
    Table(R"(<idspace id="Skill">
      <r id="111" Start="This" Pan="120" SplashRange="3" CastRange="3" BreakAnimTime="0.3" AnimationName="atk1"
         HoldTime="0.25"/>
      <r id="112" Start="This" Pan="120" SplashRange="3" CastRange="3" BreakAnimTime="0.3" AnimationName="atk1"/>
      <r id="113" Start="This" Pan="120" SplashRange="3" CastRange="3" BreakAnimTime="0.3" AnimationName="atk1"/>
      <r id="114" Start="Target" Pan="120" SplashRange="3" CastRange="8" BreakAnimTime="0.3" AnimationName="atk1"/>
      <r id="211" Start="Target" Pan="120" SplashRange="3" CastRange="3" BreakAnimTime="0.3" AnimationName="atk1"/>
      <r id="2101" Start="This" Pan="60" CastRange="10" CoolTime="4" icon="skill_slash" AtlasName="Skill"
         CastingTime="0.5" AnimationName="atk3"/>
      <r id="2102" Start="Target" Pan="60" CastRange="10" CoolTime="4"/>
      <r id="2103" Start="Position" Pan="60" CastRange="5" CoolTime="0"/>
      <r id="2104" Start="Position" Buff1="This" Pan="60" CastRange="5"/>
      <r id="9999" Start="This" CoolTime="10"/></idspace>)");
    Table(R"(<idspace id="SkillExpand"><r id="2101" OpenLevel="5"/><r id="2102" OpenLevel="30"/>
      <r id="2103" OpenLevel="1"/><r id="9999" OpenLevel="1" Type="2"/></idspace>)");
    me.Info->AttackInfo.InitList(*me.Info);
    me.Info->lookAngle = kAhead;
    me.SetLookAngle();
    PLAYER::UpdateBasicSkillList({base::Make<SkillInfo>(2101, 1, 0), base::Make<SkillInfo>(2102, 1, 1),
                                  base::Make<SkillInfo>(2103, 1, 2), nullptr, nullptr,
                                  base::Make<SkillInfo>(9999, 1, 5)});
    PLAYER::UpdateBasicSkillLockStatus(10, 0);
  }
  // Bound before the constructor's body runs, but after Zone has been built, so the body may
  // already use it.
  Actor& me = (*this)[Me];
  void Monster(int id, Vec2 at) {
    Spawn(id, at);
    Frame(2);
  }
};
}  // namespace

// HoldTime of 111 is 0.25 seconds, counted from the swing. The answer comes after 0.15 and its
// damage waits for the other 0.1, so hp stays 300 for a frame and is 200 at 0.25. Counted from the
// answer, the hit would fall at 0.4.
TEST(Skills, ALateAnswerDoesntDelayTheHit) {
  Fight zone;
  zone.Monster(20, {1, 0});
  PLAYER::ChangeToAttackNext(20);
  zone.Run(0.15f);
  zone.Receive(
      PKS_ZC_CHARACTER_SKILL{.attacker_id = Zone::Me,
                             .skill_id = 111,
                             .damage_list = {{.target_id = 20, .is_hit = true, .damage = 100, .hp_result = 200}},
                             .type = PKS_ZC_CHARACTER_SKILL::RESULT_TYPE::COOLDOWN_SKILL});
  zone.Frame();
  EXPECT_EQ(zone[20].Info->hp, 300);
  zone.Run(0.1f);
  EXPECT_EQ(zone[20].Info->hp, 200);
}

TEST(Skills, AimAsTheirRowSays) {
  // Start decides what is sent: This names no target, Target needs one and names it, Position
  // gives a place. 2103 reaches 5, so an enemy at 4 gives place 4 and one at 6 is cut to 5. 2104
  // is a Position too, but its Buff1 of This puts the place on the player.
  struct {
    int skill;
    float distance;
    bool sent;
    int target;
    Vec2 place;
  } cases[] = {
      {2101, 2, true, 0, {}},     {2102, 2, true, 20, {}},    {2102, 0, false, 0, {}},
      {2103, 4, true, 0, {4, 0}}, {2103, 6, true, 0, {5, 0}}, {2104, 4, true, 0, {0, 0}},
  };
  for (auto& c : cases) {
    Fight zone;
    if (c.distance > 0) {
      zone.Monster(20, {c.distance, 0});
      zone.me.SetTarget(zone[20].Info);
    }
    // Set before SendSkill, as if the player already stood for the skill. When nothing goes out no
    // answer will come to clear it, so SendSkill has to.
    zone.me.isSkillStand = true;
    PLAYER::SendSkill(c.skill);
    EXPECT_EQ(zone.me.isSkillStand, c.sent) << "who has asked for nothing is free to walk";
    auto sent = zone.Sent<PKS_CZ_CHARACTER_SKILL>();
    ASSERT_EQ(sent.has_value(), c.sent) << c.skill;
    if (!sent) continue;
    EXPECT_EQ(sent->target_instance_id, c.target) << c.skill;
    EXPECT_NEAR(sent->posX, c.place.x, 0.01f) << c.skill << " at " << c.distance;
    EXPECT_NEAR(sent->angleX, 1, 0.01f);
  }
  Fight zone;
  zone.me.Info->SetControlInfo(Actor_Info::ControlType::NOTMOVE, 3, true);
  zone.me.Info->SetControlInfo(Actor_Info::ControlType::NOTATTACK, 3, true);
  zone.me.isSkillStand = true;
  PLAYER::SendSkill(2101);
  EXPECT_FALSE(zone.Sent<PKS_CZ_CHARACTER_SKILL>()) << "the player is dizzy";
  EXPECT_FALSE(zone.me.isSkillStand);
}

// Monster 20 is 2 away but at a right angle; 21 is about 6.02 away and some 5 degrees off the
// line, well inside the 60 of the fan. A range of 10 finds 21, a range of 6 just misses it and
// falls back on 20.
TEST(Skills, PreferTargetsStraightAhead) {
  Fight zone;
  zone.Monster(20, {0, 2});  // nearer, but beside the player
  zone.Monster(21, {6, 0.5f});
  EXPECT_FALSE(PLAYER::SkillSearchEnemy(60, 10)) << "only while the character stands for a skill";
  zone.me.isSkillStand = true;
  EXPECT_EQ(PLAYER::SkillSearchEnemy(60, 10)->Info->id, 21);
  EXPECT_EQ(PLAYER::SkillSearchEnemy(60, 6)->Info->id, 20) << "nobody ahead: the nearest one";
  EXPECT_FALSE(PLAYER::SkillSearchEnemy(60, 2.4f));
  EXPECT_FALSE(PLAYER::lastSelectedActor);
}

TEST(Attacks, BeginWithAChargeFromAfar) {
  Fight zone;
  // 6 is beyond the CastRange of 3 of attack 111 and within the 8 of charge 114. The -1 names no
  // target, so the attack has to find 20 itself.
  zone.Monster(20, {6, 0});
  PLAYER::ChangeToAttackNext(-1);
  EXPECT_TRUE(zone.me.Is(CharacterState::CHARGE));
  EXPECT_EQ(zone.Sent<PKS_CZ_CHARACTER_SKILL>()->skill_id, 114);
  EXPECT_EQ(zone.me.TargetInfo->id, 20);
}

// With the game's own tables: a held button doesn't leave the swords striking at the air.
TEST(Attacks, ChargeAgainAtTargetsOutOfReach) {
  for (const std::string job : {"QiShi", "ShenPG"})
    for (const float distance : {1.5f, 1.9f, 2.3f, 2.5f, 2.8f, 5.0f}) {
      Zone zone;
      Actor_Info& me = *zone[Zone::Me].Info;
      me.jobID = job;
      me.AttackInfo.InitList(me);
      zone.Spawn(20, {distance, 0});
      zone.Frame(2);
      AttackList& attacks = me.AttackInfo;
      const float reach = attacks.CurData.GetFloat("SplashRange");
      attacks.IsLongPressed = true;
      PLAYER::ChangeToAttackNext(-1);
      zone.Run(8);
      int blows = 0;
      // Takes the requests one by one and counts those that can land: any blow when the target is
      // within the first attack's reach, otherwise charges alone. Swings at the air add nothing,
      // so a hero stuck out of reach misses the 3 blows in 8 seconds.
      while (const auto blow = zone.Sent<PKS_CZ_CHARACTER_SKILL>())
        blows += distance <= reach || blow->skill_id == attacks.ChargeAttackID;
      EXPECT_GE(blows, 3) << job << " " << distance;
    }
}

TEST(Attacks, ReachATargetBesideTheWalkableGround) {
  Fight zone;
  // The ground is a single row and the enemy stands beside it, so no path ends at the enemy
  // itself. The walk must still end where 111, with its reach of 3, can hit.
  const DrawnGrid path({"........"});
  zone.Monster(20, {6, 1});
  const SkillInfo blow(111);
  PLAYER::MoveToTarget(blow, zone[20]);
  zone.Run(3);
  EXPECT_TRUE(PLAYER::IsInSkillRange(blow, zone.me, zone[20])) << zone.me.Pos().ToString();
}

TEST(Attacks, HoldThePlayerNoLongerThanTheyLast) {
  for (const float distance : {2.0f, 6.0f}) {  // a blow, a charge
    Fight zone;
    zone.Monster(20, {distance, 0});
    PLAYER::ChangeToAttackNext(-1);
    zone.Frame();
    EXPECT_TRUE(zone.me.isSkillStand);
    // The state is forced from outside, so the attack doesn't come to its own end; isSkillStand
    // must still fall by the next frame, or the player stays held.
    zone.me.ChangeState(CharacterState::IDLE, true);  // by a knock, say
    zone.Frame();
    EXPECT_FALSE(zone.me.isSkillStand) << distance;
  }
}

TEST(Attacks, DontHoldAHeroWithoutATarget) {
  constexpr int Shot = 211;
  Fight zone;
  // 211 starts at a target and there is none, so nothing is sent. Both flags must be down then, as
  // no answer would lower them.
  zone.me.Info->AttackInfo.SetCurID(Shot);
  PLAYER::ChangeToAttackNext(-1);
  zone.Frame();
  EXPECT_FALSE(zone.Sent<PKS_CZ_CHARACTER_SKILL>());
  EXPECT_FALSE(zone.me.isSkillStand || PLAYER::isPlayingSkill);
}

// The server refuses without a word.
TEST(Skills, DontHoldThePlayerWhenRefused) {
  Fight zone;
  auto panel = zone.Open<Panel_Attack>();
  panel["Skill1"]["Sprite_Icon"].Click();
  zone.Run(0.5f);
  ASSERT_TRUE(zone.Sent<PKS_CZ_CHARACTER_SKILL>());
  EXPECT_TRUE(zone.me.isSkillStand) << "an answer needs its time";
  // Time alone releases the player: the flag holds at 0.5 seconds and is gone at 2.5, with no
  // message from the server in between.
  zone.Run(2);
  EXPECT_FALSE(zone.me.isSkillStand);
}

TEST(AttackPanel, StrikesOnceASkillIsOverWhileItsClipStillRuns) {
  Fight zone;
  zone.Monster(20, {2, 0});
  auto panel = zone.Open<Panel_Attack>();
  zone.Receive(PKS_ZC_CHARACTER_SKILL{
      .attacker_id = Zone::Me, .skill_id = 2101, .type = PKS_ZC_CHARACTER_SKILL::RESULT_TYPE::COOLDOWN_SKILL});
  zone.Run(0.2f);
  panel.Click("Sprite_Atk");
  // CastingTime of 2101 is 0.5. The tap at 0.2 is dropped, not kept for later, as the check at 0.6
  // shows. By then the skill is over though the state is still SKILL, so the state alone can't
  // decide whether a tap counts.
  zone.Run(0.4f);
  ASSERT_TRUE(zone.me.Is(CharacterState::SKILL) && !zone.me.IsPlayingSkill());
  EXPECT_FALSE(zone.Sent<PKS_CZ_CHARACTER_SKILL>()) << "who is in the middle of a skill doesn't listen";
  panel.Click("Sprite_Atk");
  zone.Frame();
  ASSERT_TRUE(zone.Sent<PKS_CZ_CHARACTER_SKILL>());
  EXPECT_TRUE(zone.me.Is(CharacterState::ATTACK));
  zone.Run(3);
  EXPECT_FALSE(zone.me.isSkillStand);
}

TEST(AttackPanel, AttacksByTapsAndWhileItIsHeld) {
  Fight zone;
  zone.Monster(20, {2, 0});
  auto panel = zone.Open<Panel_Attack>();
  panel.Click("Sprite_Atk");
  EXPECT_TRUE(zone.me.Is(CharacterState::ATTACK));
  EXPECT_EQ(zone.Sent<PKS_CZ_CHARACTER_SKILL>()->skill_id, 111);
  // A tap during a running attack is queued, and no second request leaves at that moment.
  const auto queued = PLAYER::LocalAtkQueue.size();
  panel.Click("Sprite_Atk");
  EXPECT_EQ(PLAYER::LocalAtkQueue.size(), queued + 1) << "it goes on with the running attack";
  EXPECT_FALSE(zone.Sent<PKS_CZ_CHARACTER_SKILL>());

  panel->OnBtnPress(nullptr, true);
  zone.Run(0.3f);
  EXPECT_TRUE(zone.me.Info->AttackInfo.IsLongPressed);
  panel->OnBtnPress(nullptr, false);
  EXPECT_FALSE(zone.me.Info->AttackInfo.IsLongPressed);

  zone.me.isTransformer = true;
  panel->OnBtnPress(nullptr, true);
  zone.Run(0.3f);
  EXPECT_FALSE(zone.me.Info->AttackInfo.IsLongPressed);
}

// Each blow would keep the player where it is, and with further taps it would never reach the enemy.
TEST(AttackPanel, AutomaticFightersDontStopToStrikeAtNothing) {
  for (const bool byItself : {false, true})
    for (const float distance : {2.0f, 6.0f, 12.0f}) {  // a blow, a charge, nobody
      Fight zone;
      zone.Monster(20, {distance, 0});
      auto panel = zone.Open<Panel_Attack>();
      PLAYER::auto_hunt = byItself;
      while (zone.Sent<PKS_CZ_CHARACTER_SKILL>()) {}
      panel.Click("Sprite_Atk");
      // A tap by hand strikes even at 12, where nobody is in reach. With auto_hunt on, the enemy
      // must be within the charge's 8, so 2 and 6 strike and 12 doesn't.
      const bool strikes = !byItself || distance < 8;
      EXPECT_EQ(zone.Sent<PKS_CZ_CHARACTER_SKILL>().has_value(), strikes) << distance;
      EXPECT_EQ(zone.me.isSkillStand, strikes) << "it may run";
      panel->OnBtnPress(nullptr, true);
      zone.Run(0.3f);
      EXPECT_EQ(zone.me.Info->AttackInfo.IsLongPressed, strikes) << distance;
      PLAYER::auto_hunt = false;
    }
}

TEST(AttackPanel, AHitDoesntEndTheAttacksOfAHeldButton) {
  Fight zone;
  zone.Monster(20, {2, 0});
  auto panel = zone.Open<Panel_Attack>();
  panel->OnBtnPress(nullptr, true);
  zone.Run(0.3f);
  ASSERT_TRUE(zone.me.Is(CharacterState::ATTACK));
  // The held round comes first, and the same fight goes on into the second, where the button is
  // let go. After the cut, a new blow within 0.2 seconds is due only while it is held.
  for (const bool isHeld : {true, false}) {
    if (!isHeld) panel->OnBtnPress(nullptr, false);
    zone.me.ChangeState(CharacterState::IDLE, true);  // the hit cuts the blow short
    while (zone.Sent<PKS_CZ_CHARACTER_SKILL>()) {}
    zone.Run(0.2f);
    EXPECT_EQ(zone.Sent<PKS_CZ_CHARACTER_SKILL>().has_value(), isHeld);
  }
}

TEST(AttackPanel, ASkillCoolsDownOnceTheServerAcceptsIt) {
  Fight zone;
  zone.Monster(20, {3, 0});
  auto panel = zone.Open<Panel_Attack>();
  zone.Frame();
  EXPECT_FALSE(panel["Skill4"].Shown()) << "an empty slot";
  EXPECT_NE(panel["Skill2"]["Label_Lock"].Text(), "");
  panel["Skill2"]["Sprite_Icon"].Click();
  EXPECT_FALSE(zone.Sent<PKS_CZ_CHARACTER_SKILL>()) << "locked";

  panel["Skill1"]["Sprite_Icon"].Click();
  auto sent = zone.Sent<PKS_CZ_CHARACTER_SKILL>();
  ASSERT_TRUE(sent);
  EXPECT_EQ(sent->skill_id, 2101);
  EXPECT_EQ(sent->panList, base::List<std::int32_t>{20});
  EXPECT_EQ(zone.me.TargetInfo->id, 20);
  auto skill = PLAYER::GetBasicSkillInfoBySlot(0);
  // The click has sent the request but starts no cooldown; that waits for
  // SetEquipSlotSkillIsCooltime, or a refused skill would be blocked for nothing.
  EXPECT_FALSE(skill->IsOnCD());

  panel->SetEquipSlotSkillIsCooltime(2101);
  panel->SetEquipSlotSkillIsCooltime(4711);  // unknown: nothing
  zone.clock.unixTicks += 10'000'000;        // a second
  zone.Frame();
  EXPECT_TRUE(skill->IsOnCD());
  // One of 4 seconds has passed, so 3 / 4 = 0.75 of the cover is left. The later jump leads to
  // second 6, past the end, and must still clear text and ring.
  EXPECT_NEAR(panel["Skill1"]["Sprite_CD"].Get<Sprite>()->FillAmount(), 0.75f, 0.02f);
  EXPECT_EQ(panel["Skill1"]["time"].Text(), "3");
  panel["Skill1"]["Sprite_Icon"].Click();
  EXPECT_FALSE(zone.Sent<PKS_CZ_CHARACTER_SKILL>());

  zone.clock.unixTicks += 50'000'000;  // no frame falls on its end
  zone.Frame();
  EXPECT_EQ(panel["Skill1"]["time"].Text(), "");
  EXPECT_EQ(panel["Skill1"]["ring"].Get<Sprite>()->FillAmount(), 0);
}

TEST(AttackPanel, TakesTheMedicineForThePlayer) {
  Fight zone;
  auto panel = zone.Open<Panel_Attack>();
  // The medicine is used without a tap and cools down at once, unlike 2101, which waits for the
  // server; HPMedicineDone ends the 10 seconds early.
  panel->SetAutoSkill(5, true);
  EXPECT_EQ(zone.Sent<PKS_CZ_CHARACTER_SKILL>()->skill_id, 9999);
  EXPECT_TRUE(PLAYER::GetBasicSkillInfoBySlot(5)->IsOnCD());
  panel->HPMedicineDone();
  EXPECT_FALSE(PLAYER::GetBasicSkillInfoBySlot(5)->IsOnCD());
}

TEST(Immunity, ItsCoverShrinksInSteps) {
  Fight zone;
  auto panel = zone.Open<Panel_Attack>();
  auto immune = panel["Sprite_Immune"].object->Get<UI_Immune>();
  immune->object->SetActive(true);
  immune->Delta = 0.25f;
  immune->Interval = 2;
  immune->CurValue = 0;
  static int ended;
  ended = 0;
  immune->OnFinish = [] { ++ended; };
  immune->Run();
  auto fill = [&] { return panel["Sprite_Immune"]["Sprite_CD"].Get<Sprite>()->FillAmount(); };
  EXPECT_EQ(fill(), 1);
  // The cover loses 0.25 every 2 seconds: 0.75 is left after 2.1, and by 8.4 the fourth step has
  // brought it to 0, with OnFinish called once.
  zone.Run(2.1f);
  EXPECT_FLOAT_EQ(fill(), 0.75f);
  zone.Run(6.3f);
  EXPECT_EQ(fill(), 0);
  EXPECT_EQ(ended, 1);
  const auto ring = immune->object->Child(immune->object->ChildCount() - 1);
  EXPECT_TRUE(ring->name.starts_with("UI_effect_skill_cd"));
  EXPECT_EQ(ring->LocalPosition(), Vector3()) << "around the button";
}

TEST(SkillSlots, ANewSkillIsShownBeforeItOpens) {
  Fight zone;
  auto skill = PLAYER::GetBasicSkillInfoBySlot(1);
  EXPECT_TRUE(skill->IsLocked);  // from level 30 on
  EXPECT_FALSE(PLAYER::GetBasicSkillInfoBySlot(0)->IsLocked);
  // Level 30 itself opens the skill; 29 doesn't. Slot 6 lies past the six of the bar and gives
  // null.
  PLAYER::UpdateBasicSkillLockStatus(29, 0);
  EXPECT_TRUE(skill->IsLocked);
  PLAYER::UpdateBasicSkillLockStatus(30, 0);
  EXPECT_FALSE(skill->IsLocked);
  EXPECT_EQ(PLAYER::GetBasicSkillInfoBySlot(6), nullptr);
}

// Opens the panel with a single Revive row. The row is put into reviveData first, so the panel
// finds it when it opens.
static OpenScreen<Panel_Dead> Defeat(Fight& zone, const std::string& row) {
  zone.Table("<idspace id='Revive'>" + row + "</idspace>");
  PLAYER::reviveData = DataListManager::inst.GetData("Revive", 1);
  auto panel = zone.Open<Panel_Dead>();
  zone.Run(1.5f);
  return panel;
}
TEST(Defeat, IsFreeAfterAWhile) {
  Fight zone;
  auto panel = Defeat(zone, R"(<r id="1" IsHome="1" Time="3" Cost="10" Limit="9"/>)");
  EXPECT_TRUE(panel["Sprite_Recall"].Shown() && panel["Label_Text2"].Shown());
  panel.Click("Sprite_Revive");
  EXPECT_FALSE(zone.Sent<PKS_CZ_REVIVE>()) << "it costs diamonds";
  zone.Run(0.5f);
  zone.ui["Panel_MessageBox(Clone)"].Click("Button_No");
  // About 5 seconds have gone by, more than the row's Time of 3, so the same button now sends
  // without asking about diamonds.
  zone.Run(3);
  panel.Click("Sprite_Revive");
  EXPECT_EQ(zone.Sent<PKS_CZ_REVIVE>()->type, 3);
  EXPECT_FALSE(panel->IsVisible());
}
TEST(Defeat, AfterTooManyRevivalsOnlyTheWayHomeIsOffered) {
  Fight zone;
  // 5 revivals against a Limit of 5: reaching the limit is enough to lose the button.
  PLAYER::curReviveTimes = 5;
  auto panel = Defeat(zone, R"(<r id="1" IsEntrance="1" Time="3" Cost="10" Limit="5"/>)");
  EXPECT_FALSE(panel["Sprite_Revive"].Shown() || panel["Label_Text2"].Shown());
  panel.Click("Sprite_Recall");
  EXPECT_EQ(zone.Sent<PKS_CZ_REVIVE>()->type, 2);
}
TEST(Defeat, SomeMapsOfferOnlyToGoOnAtOnce) {
  Fight zone;
  // With a Cost of 0 the first click sends at once, without a box. The revive button is the one
  // left of the two and has a place of its own.
  auto panel = Defeat(zone, R"(<r id="1" IsImmediately="1" Time="999999" Cost="0" Limit="9"/>)");
  EXPECT_FALSE(panel["Sprite_Recall"].Shown() || panel["Label_Text2"].Shown());
  EXPECT_FLOAT_EQ(panel["Sprite_Revive"]->LocalPosition().y, -246.4f);
  panel.Click("Sprite_Revive");
  EXPECT_EQ(zone.Sent<PKS_CZ_REVIVE>()->type, 3);
}
