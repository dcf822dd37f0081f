/*
 * Puts effects, damage numbers and clip events into a small zone and checks what turns up in the
 * scene. Most tests write effect rows as XML, trigger them through EFF or a server packet, let
 * frames pass and then look for objects by template name. Time moves by hand, because both the
 * zone and EFF::Process have to be advanced for an effect to live out its row. The player,
 * monsters 20 and 21 and hero 8 are the actors that effects start from or fly to.
 */
#include <gtest/gtest.h>

#include "actors/zone.h"
#include "base/log.h"
#include "engine/controls/events.h"
#include "engine/core/scene.h"
#include "engine/draw/camera.h"
#include "engine/platform/sound.h"
#include "engine/templates/template.h"
#include "engine/widgets/label.h"
#include "engine/world/animator.h"
#include "hud/vek_gauage_bar.h"
#include "player/joystick.h"
#include "player/neighborhood.h"
#include "scene/eff.h"
#include "scene/effect.h"
#include "scene/sound.h"
#include "scene/vek_animation_event.h"
#include "scene/vek_game_camera.h"
#include "ui/ui.h"

namespace {

// A row of the table: only what differs from an effect at the actor's feet.
std::string EffectRow(std::string name, std::string more) {
  // The id is a hash of the name, so rows need no numbering of their own; a row whose id matters
  // is written out in full instead. S_Target='this' is added just where the caller names no
  // S_Target, so "AtTarget" keeps its 'target' and "Long" starts at its actor.
  return "<r id='" + std::to_string(std::hash<std::string>()(name) % 100000) + "' name='" + name + "' " + more +
         (more.find("S_Target") == more.npos ? " S_Target='this'" : "") + " Scale='1'/>";
}

struct RealRoot {  // with the groups that numbers belong to
  RealRoot() {
    Resource::AddShippedContent();
    UI::MakeRoot();
  }
};

// RealRoot stands before Zone in the base list, so the shipped content and the UI root exist by
// the time Zone is built.
struct Effects : RealRoot, Zone {
  explicit Effects(const std::string& rows = "") {
    // Two rows are there for every test: "Long" has a Life of 3 seconds, "Sparks" has none and
    // lasts as long as its particles. The caller's rows go into the same table.
    Table("<idspace id='Effect'>" + EffectRow("Long", "PrefabPath='Common/Stun' Life='3'") +
          EffectRow("Sparks", "PrefabPath='Common/Hit'") + rows + "</idspace>");
    PrepareScreens();
    Spawn(20, {3, 0});
    Spawn(21, {0, 3});
    Enter(8, {1, 1});
    Frame(2);
    (*this)[8].IsMask = false;
  }
  // Frames move the world and EFF::Process ends and moves effects, so both get the same thirtieth
  // of a second. Pass(0.3f) makes about nine such steps.
  void Pass(float seconds) {
    for (float passed = 0; passed < seconds; passed += 1 / 30.0f) {
      Frame();
      EFF::Process(1 / 30.0f);
    }
  }
  // Instances are named after the last part of the template's path plus "(Clone)", so
  // 'Common/Stun' is asked for as "Stun".
  static bool Exists(const char* template_) { return Scene::Find(std::string(template_) + "(Clone)") != nullptr; }
};

TEST(Effects, AllTemplatesCanBeMadeAndAllRowsHaveOne) {
  World world;
  Resource::AddShippedContent();
  // Errors may have been logged before this point, so the count is compared with this one and not
  // with zero.
  const int errors = LoggedErrors();
  // Cutting four characters takes ".xml" off and leaves the template's name. Each object is
  // destroyed at once, as making it is what may log an error.
  for (auto& file : Resource::Files("Effect"))
    if (file.ends_with(".xml")) Destroy(Instantiate(file.substr(0, file.size() - 4), nullptr));
  EXPECT_EQ(LoggedErrors(), errors);

  for (auto [table, column] : {std::pair("Effect", "PrefabPath"), std::pair("UIEffect", "path")}) {
    std::string text;
    // An assertion, since without the text the loop below would have no rows to check and the test
    // would pass for nothing.
    ASSERT_TRUE(Resource::Read("XML/Client/" + std::string(table) + ".xml", text));
    world.Table(text);
    for (::Row row : *DataListManager::inst.GetDataList(table))
      EXPECT_TRUE(HasTemplate("Effect/" + row.GetString(column))) << row.Get("name");
  }
}

TEST(Effects, EndWithTheirLifeOrTheirParticles) {
  Effects zone;
  auto& me = zone[zone.Me];
  // Ref turns false once its object is destroyed, which is how the test sees an effect end without
  // touching a dead pointer.
  Ref<Effect> timed = EFF::Effect2(&me, "Long"), sparks = EFF::Effect2(&me, "Sparks");
  Ref<Effect> kept = EFF::Effect2(&me, "Sparks", {.canHide = true});
  ASSERT_TRUE(timed && sparks && kept);
  // The checks fall at about 0.3, 1.8 and 3.3 seconds: the sparks burn out between the first two,
  // and the Life of 3 runs out between the last two.
  zone.Pass(0.3f);
  EXPECT_TRUE(sparks);
  zone.Pass(1.5f);
  EXPECT_FALSE(sparks);
  EXPECT_TRUE(timed);
  zone.Pass(1.5f);
  EXPECT_FALSE(timed);
  EXPECT_TRUE(kept) << "nothing but its owner ends it";
  EFF::DestroyEffect(kept.Get());
  EXPECT_FALSE(kept);

  // An unknown row and an unknown template both give null, so callers have to expect it.
  EXPECT_FALSE(EFF::Effect2(&me, "NoSuchRow"));
  EXPECT_FALSE(EFF::CreateEffectObject("No/Such/Template"));
  // Made straight from a template, the effect has no row and no actor. DestroyEffect leaves such a
  // one alone, while EndEffect ends it.
  Ref<Effect> loose = EFF::CreateEffectObject("Common/Stun", Vector3(1, 2, 3));
  EFF::DestroyEffect(loose.Get());
  EXPECT_TRUE(loose) << "nobody watches it";
  EFF::EndEffect(loose.Get());
  EXPECT_FALSE(loose);
}

TEST(Effects, ACrowdAndTheSettingsHideThoseOfOthers) {
  Effects zone;
  auto shows = [&](int id, bool isPetCreate = false) {
    return EFF::Effect2(&zone[id], "Long", {.isPetCreate = isPetCreate}) != nullptr;
  };
  // Hero 8 had IsMask cleared by the fixture and so shows nothing, unless the effect is marked
  // isPetCreate or the flag is set again.
  EXPECT_FALSE(shows(8));
  EXPECT_TRUE(shows(8, true));
  zone[8].IsMask = true;
  EXPECT_TRUE(shows(8));
  // IsMaskAll outranks both IsMask and isPetCreate for other heroes, but spares the player and
  // monsters. eff_mask then hides the player's own effects as well.
  PLAYER::IsMaskAll = true;
  EXPECT_FALSE(shows(8, true));
  EXPECT_TRUE(shows(zone.Me));
  EXPECT_TRUE(shows(20));
  PLAYER::eff_mask = true;
  EXPECT_FALSE(shows(zone.Me));
}

TEST(Effects, FlyToTheTargetAndStayWithIt) {
  Effects zone(EffectRow("Bolt", "PrefabPath='Common/Arrow' Life='2' Force='true' E_Target='target' E_PosY='1'") +
               EffectRow("AtTarget", "PrefabPath='Common/Stun' Life='2' S_Target='target' Attach='true'"));
  auto &me = zone[zone.Me], &slime = zone[20];
  // Rows with 'target' take the end point from TargetInfo, so it has to be set before the effects
  // are made.
  me.TargetInfo = slime.Info;
  auto bolt = EFF::Effect2(&me, "Bolt");
  EXPECT_NEAR(Distance(bolt->GetPosition(), me.object->Position()), 0, 0.01f);
  // After 0.1 seconds the bolt is on its way, and after 0.3 it has arrived, long before its Life
  // of 2 is over. E_PosY='1' puts the end one unit above the slime's position.
  zone.Pass(0.1f);
  EXPECT_GT(Distance(bolt->GetPosition(), me.object->Position()), 0.5f);
  zone.Pass(0.2f);
  EXPECT_NEAR(Distance(bolt->GetPosition(), slime.object->Position() + Vector3(0, 1, 0)), 0, 0.01f);
  // On arrival the bolt becomes a child of the target and so moves along with it.
  EXPECT_EQ(bolt->object->Parent(), slime.object);
  EXPECT_EQ(EFF::Effect2(&me, "AtTarget")->object->Parent(), slime.object);
}

TEST(Effects, OfASkillAppearWhereItsCasterAims) {
  Effects zone;
  zone.Table(
      "<idspace id='Skill'><r id='9001' Start='Position' AnimationName='None' CastingTime='0.5' Effect_Type='1' "
      "Effect_Caster='Common/Fire' Effect_Caster2='None' Effect_Missile='None'/></idspace>");
  const auto casts = [&](int caster) {
    zone.Receive(PKS_ZC_CHARACTER_SKILL{.attacker_id = caster,
                                        .skill_id = 9001,
                                        .type = PKS_ZC_CHARACTER_SKILL::RESULT_TYPE::COOLDOWN_SKILL,
                                        .PosX = 4,
                                        .PosY = 2});
    // The place is read before time passes, since the fire may be gone afterwards. The 0.6 seconds
    // outlast the CastingTime of 0.5, so the next caster starts afresh.
    const Vector3 place = Scene::Find("Fire(Clone)")->Position();
    zone.Pass(0.6f);
    return place;
  };
  // The player's own skill appears at the local input point (9, 0, 9), although the packet says 4
  // and 2. For hero 8 the packet decides, and its PosY becomes z in the world.
  PLAYER::input_point = {9, 0, 9};
  EXPECT_EQ(casts(8), Vector3(4, 0, 2));
  EXPECT_EQ(casts(zone.Me), Vector3(9, 0, 9));
}

TEST(Effects, AFollowUpStartsWhereTheFirstOneWas) {
  // PreID='77' refers to a row by id, so that row is written by hand; EffectRow would have given
  // it a hashed one.
  Effects zone(EffectRow("Charge", "PrefabPath='Common/Dark' Life='5'") +
               EffectRow("Blast", "PrefabPath='Common/Fire' Life='5' PreID='77' S_PosY='2'") +
               "<r id='77' name='77' PrefabPath='Common/Dark' Life='5' S_Target='this' Scale='1'/>");
  auto& me = zone[zone.Me];
  EFF::Effect4(&me, "Blast");
  zone.Pass(0.1f);
  EXPECT_FALSE(Effects::Exists("Fire")) << "there is nothing to go on from";
  EFF::Effect4(&me, "77");
  // Moving the first effect away from its actor shows that the follow-up takes the effect's place
  // and not the actor's. S_PosY='2' is added to it: (5, 0, 5) becomes (5, 2, 5).
  Scene::Find("Dark(Clone)")->SetPosition({5, 0, 5});
  EFF::Effect4(&me, "Blast");
  EXPECT_FALSE(Effects::Exists("Dark"));
  EXPECT_EQ(Scene::Find("Fire(Clone)")->Position(), Vector3(5, 2, 5));
  // The follow-up has its own Life of 5, counted from its own start.
  zone.Pass(5.1f);
  EXPECT_FALSE(Effects::Exists("Fire"));
}

TEST(Effects, AStunEndsWhatItBreaks) {
  // GiddyBreak marks what a stun ends, and KnockFlyBreak does not count for it, so the ice
  // outlives the fire.
  Effects zone(EffectRow("Fragile", "PrefabPath='Common/Fire' Life='9' GiddyBreak='1'") +
               EffectRow("Firm", "PrefabPath='Common/Ice' Life='9' KnockFlyBreak='1'") +
               "<r id='5001' name='5001' Delay='0.5'/>");
  auto& me = zone[zone.Me];
  EFF::Effect4(&me, "Fragile");
  EFF::Effect4(&me, "Firm");
  EFF::InterruptEffectFromActor(&me, EFF::Interrupt::Stun);
  EXPECT_TRUE(Effects::Exists("Fire")) << "no skill is played";
  // The interruption works on the skill being played, so the actor needs a skill id and a start
  // time before the second try.
  me.skill_id = 500;
  me.startSkillTime = Time::Now();
  EFF::InterruptEffectFromActor(&me, EFF::Interrupt::Stun);
  EXPECT_FALSE(Effects::Exists("Fire"));
  EXPECT_TRUE(Effects::Exists("Ice"));
  // An effect made 0.2 seconds after the stun is ended too, while one made about 0.6 seconds later
  // stays. The Delay of 0.5 in row 5001 lies between the two.
  zone.Pass(0.2f);
  EFF::Effect4(&me, "Fragile");  // belongs to the same skill
  zone.Pass(0.1f);
  EXPECT_FALSE(Effects::Exists("Fire"));
  zone.Pass(0.6f);
  EFF::Effect4(&me, "Fragile");
  zone.Pass(0.1f);
  EXPECT_TRUE(Effects::Exists("Fire"));
}

TEST(DamageNumbers, TellWhatHappenedToThePlayersSide) {
  Effects zone;
  auto &me = zone[zone.Me], &other = zone[8], &slime = zone[20];
  // The look depends on kind and sides together: kind 2 is "DamageCRT" from the player but
  // "Damage_Mon" from the slime. An empty look means that no number appears, as for kinds 0 and 9
  // or a blow between others.
  struct {
    Actor &attacker, &target;
    int amount, kind;
    const char *look, *text;
  } cases[] = {{me, slime, 120, 1, "Damage_Pc(Clone)", "120"},
               {me, slime, 300, 2, "DamageCRT(Clone)", "300"},
               {slime, me, 30, 2, "Damage_Mon(Clone)", "30"},
               {me, me, 50, 3, "Damage_Heal(Clone)", "50"},
               {slime, me, 0, 4, "DamageCRT(Clone)", "Miss"},
               {slime, me, 0, 0, "", ""},
               {other, slime, 120, 1, "", ""},
               {me, slime, 5, 9, "", ""}};
  for (auto& c : cases) {
    EFF::Damage(&c.attacker, &c.target, c.amount, c.kind, "", false);
    std::string look, text;
    // Names and texts of all children are strung together, so a second number would spoil the
    // comparison just as a missing one does.
    for (auto* number : UI::GetGroupDamage()->Children()) {
      look += number->name;
      text += number->GetBelow<Label>()->Text();
    }
    EXPECT_EQ(look, c.look) << c.kind;
    EXPECT_EQ(text, c.text);
    // At 30 frames a second, 32 are a little more than one second. The group must be empty before
    // the next case, or its numbers would be read again.
    zone.Frame(32);
    EXPECT_EQ(UI::GetGroupDamage()->ChildCount(), 0) << "it is gone after a second";
  }
  // BossDamage prints the amount with its sign, and the row "Sparks" brings its template "Hit"
  // along.
  EFF::BossDamage(&slime, -7, 1, "Sparks", false);
  EXPECT_EQ(UI::GetGroupDamage()->GetBelow<Label>()->Text(), "-7");
  EXPECT_TRUE(Effects::Exists("Hit"));
}

TEST(DamageNumbers, StayInThePictureAboveGiants) {
  Effects zone;
  auto& giant = zone[20];
  giant.SetVisibleTitle(true);
  // The gauge bar sits 8 units up, so a number that starts there and rises could leave the top of
  // the picture, which is y = 1 in the viewport.
  giant.m_gaugeBar->Init({.offsetY = 8, .id = 20});
  zone.Frame();
  EFF::BossDamage(&giant, 7, 1, "", false);
  auto number = UI::GetGroupDamage()->GetBelow<Label>()->object;
  // The number is held by a plain pointer, so it is looked at after 28 frames, before the second
  // is over and it is removed.
  zone.Frame(28);
  const Vector3 end = Pointer::Camera()->WorldToViewport(number->Position());
  EXPECT_LT(end.y, 1);
}

TEST(DamageNumbers, FlyWhenTheServerTellsOfABlow) {
  Effects zone(EffectRow("Hit", "PrefabPath='Common/Hit' Life='1'"));
  zone.Receive(PKS_ZC_CHARACTER_ATTACK{
      .attacker_id = zone.Me,
      .attack_speed = 1000,
      .damage_list = {{.target_id = 20, .type = PKS_ZC_DAMAGE::RESULT_TYPE::NONE, .damage = 41, .hp_result = 200}}});
  std::string text;
  bool hit = false;
  // The number and the flash need not be there in the same frame, nor last until the end, so each
  // frame is searched and the findings are kept.
  for (int frame = 0; frame < 30; ++frame) {
    zone.Frame();
    if (auto number = UI::GetGroupDamage()->GetBelow<Label>()) text = number->Text();
    hit = hit || Effects::Exists("Hit");
  }
  EXPECT_EQ(text, "41");
  EXPECT_TRUE(hit);
  EXPECT_EQ(zone[20].Info->hp, 200);
}

TEST(ClipEvents, ShowEffectsWhereTheySay) {
  Effects zone(EffectRow("atk_slash", "PrefabPath='Common/Slash' Life='1'"));
  auto &me = zone[zone.Me], &slime = zone[20];
  auto& events = *me.animEventController;
  // Plays one event and returns the rounded place and the scale, such as "0,4,0 x1.5", or "none".
  // The effect is destroyed so that the next search can't find it again.
  auto place = [&](const char* event) -> std::string {
    events.Effect(event);
    auto effect = Scene::Find("Stun(Clone)");
    if (!effect) return "none";
    const Vector3 at = effect->Position();
    const auto text = std::to_string(std::lround(at.x)) + "," + std::to_string(std::lround(at.y)) + "," +
                      std::to_string(std::lround(at.z)) + " x" + std::to_string(effect->LocalScale().x).substr(0, 3);
    Destroy(effect);
    return text;
  };
  EXPECT_EQ(place("Common/Stun THIS POSITION 0,4,0"), "0,4,0 x1.0");
  EXPECT_EQ(place("Common/Stun THIS POSITION 0,4,0 1.5 SPEED"), "0,4,0 x1.5");
  EXPECT_EQ(place("Common/Stun TARGET POSITION 0,1,0"), "none");
  me.TargetInfo = slime.Info;
  EXPECT_EQ(place("Common/Stun TARGET POSITION 0,1,0"), "0,1,0 x1.0") << "in the world, not over the target";
  // With a place word that isn't known the effect still appears, at the origin, and the number is
  // read as its scale. DUMMY without a dummy's name shows nothing.
  EXPECT_EQ(place("Common/Stun ELSEWHERE 2"), "0,0,0 x2.0");
  EXPECT_EQ(place("Common/Stun THIS ELSEWHERE 2"), "0,0,0 x2.0");
  EXPECT_EQ(place("Common/Stun THIS DUMMY"), "none");
  events.Effect("Common/Stun THIS DUMMY Dummy_Hit CHILD");
  EXPECT_TRUE(Scene::Find("Stun(Clone)")->IsBelow(*me.object));
  // 61 frames are just over two seconds, by which time an effect from a clip event has gone by
  // itself.
  zone.Frame(61);
  EXPECT_FALSE(Effects::Exists("Stun"));

  // Unlike Effect, Effect2 takes the name of a row. The actor remembers the result in
  // currentatkeffect, and ProcessDamage ends it.
  events.Effect2("atk_slash");
  EXPECT_EQ(me.currentatkeffect, Scene::Find("Slash(Clone)"));
  events.ProcessDamage();
  EXPECT_FALSE(Effects::Exists("Slash"));
}

TEST(ClipEvents, FreezeAndSpeak) {
  Effects zone;
  auto& me = zone[zone.Me];
  // A speed other than 1 shows that the freeze gives back the earlier speed and not a default.
  me.mAnimator->speed = 1.5f;
  me.animEventController->HitDelay(0.2f);
  EXPECT_EQ(me.mAnimator->speed, 0);
  zone.Run(0.3f);
  EXPECT_EQ(me.mAnimator->speed, 1.5f);

  // Init comes first, because spoken() uses the object "SOUND" without checking that it was found.
  SOUND::Init();
  auto spoken = [] {
    std::string names;
    for (auto& source : Scene::Find("SOUND")->AllBelow<SoundSource>()) names += source->Clip()->Name();
    return names;
  };
  zone[8].animEventController->Sound("voice/voice_x_skl_cast_3");
  EXPECT_EQ(spoken(), "") << "other players are silent";
  // The "x" in the clip's name stands for the speaker's sex, so "M" turns voice_x_skl_cast_3 into
  // voice_m_skl_cast_3.
  me.Info->sex = "M";
  me.animEventController->Sound("voice/voice_x_skl_cast_3");
  EXPECT_EQ(spoken(), "voice_m_skl_cast_3");
}

}  // namespace
