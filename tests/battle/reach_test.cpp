// The tables of the practice world fit together: from as far as a blow or skill is used, it hits, and as hard as its
// text says.
#include "base/number.h"
#include "base/text.h"
#include "battle/local_server/skill_library.h"
#include "dungeon.h"
#include "features/skills/skill_info.h"
#include "project_folder.h"

namespace {

Dungeon::Practice InTown(const char* job, int pets = 0) {
  return {.zone = "Town", .job = job, .level = 60, .pets = pets};
}
// The folder is looked up once, on the first call.
const std::string& Content() {
  static const std::string content = ProjectFolder() + "/content";
  return content;
}

// Sets a monster to the player's right and holds it there. As it neither walks nor strikes for far
// longer than a test runs, the distance stays what the test chose.
Monster& Stands(Dungeon& dungeon, const char* name, float distance) {
  Monster& monster = dungeon.Spawn(name, dungeon.Player().Position + Vec2(distance, 0));
  monster.SetNotMove(999);
  monster.SetNotAttack(999);
  return monster;
}

// A unit comes in with full life, so anything below the maximum means that it was hit.
bool IsHurt(Dungeon& dungeon, const FieldObject& unit) {
  dungeon.Run(1.5f);  // some strike late
  return unit.Nature[NatureType::CAL_HP] < unit.Nature[NatureType::PRO_MAX_HP];
}

// As the game does it: the player is turned to the enemy that it finds, and only some skills are cast without one.
void Use(Dungeon& dungeon, const Skill& skill, const Monster& target, float sight) {
  constexpr float Closer = 0.5f;
  const Vec2 way = target.Position - dungeon.Player().Position;
  // The enemy must be closer than the sight less this margin, or nothing is sent and the caller
  // sees an unhurt target. The target must not stand on the player's own spot, since the direction
  // is divided by the distance.
  if (way.magnitude() >= sight - Closer) return;
  // Only a skill that starts at its target names it, and only one that starts at a position sends
  // a place. The others go by the direction alone.
  const bool aims = skill.Start == Skill::StartType::Target;
  const Vec2 place = skill.Start == Skill::StartType::Position ? target.Position : Vec2();
  dungeon.Request(PKS_CZ_CHARACTER_SKILL{.target_instance_id = aims ? target.Instance_id : 0,
                                         .target_type = static_cast<int>(aims ? target.type : Util::TYPE::NONE),
                                         .skill_id = skill.Id,
                                         .angleX = way.x / way.magnitude(),
                                         .angleY = way.y / way.magnitude(),
                                         .posX = place.x,
                                         .posY = place.y});
}

TEST(Reach, IsEnoughForPlayersBlowsAndSkills) {
  for (const char* job : {"LongQS", "TianQQS", "YanMFaS", "YongYeMu", "FengXZ", "LeiNS"}) {
    Dungeon(Content(), InTown(job));  // reads the tables
    const Row row = DataListManager::inst.GetData("Job", job);
    const List<int> blows = SplitInts(row.Get("ATTACK"), "-");
    List<int> all = blows;
    for (int place = 1; place <= 5; ++place) all.push_back(row.GetInt("BasicSkill" + ToText(place)));
    for (int id : all) {
      const Skill skill(DataListManager::inst.GetData("Skill", id));
      // A plain blow looks for its enemy within Range. Skills, and blows that charge, look within
      // CastRange.
      const bool isPlain = std::ranges::count(blows, id) && !skill.IsCharge();
      // Each skill gets a fresh dungeon, so that no cool-down or wound is left from the one
      // before.
      Dungeon dungeon(Content(), InTown(job));
      // Just 0.05 inside what Use accepts: with a CastRange of 3 the target stands at 2.45 and the
      // limit is 2.5.
      const Monster& target = Stands(dungeon, "OldTreant", skill.CastRange - 0.55f);
      Use(dungeon, skill, target, isPlain ? skill.Range : skill.CastRange);
      EXPECT_TRUE(IsHurt(dungeon, target)) << skill.Name << ", " << id;
      if (!skill.IsCharge()) continue;
      // A charge must end close to the target, but not inside it.
      const double apart = Vec2::GetRange(dungeon.Player().Position, target.Position);
      EXPECT_TRUE(apart > target.radius() && apart < 2) << skill.Name << " ends " << apart << " from its middle";
    }
  }
}

// What all strikes of a skill add to the caster's own attack, which is 0 here.
int Added(const char* job, const Skill& skill, int level) {
  Dungeon dungeon(Content(), InTown(job));
  PlayerChar& player = dungeon.Player();
  // With no attack of his own, the damage that remains is what the skill adds at this level.
  player.Nature.Set(NatureType::PRO_ATK, 0);
  player.Nature.Set(NatureType::REG_CRIT_MULTIPLE, 1000);
  player.SkillsManager.BingSkillList(skill.Id, level, {});
  Monster& target = Stands(dungeon, "OldTreant", 1.6f);
  // Enough to outlive any skill, so that no strike is lost to an early death, and still within an
  // int.
  constexpr int Life = 1'000'000'000;
  target.Nature.Set(NatureType::PRO_MAX_HP, Life);
  target.Nature.Set(NatureType::CAL_HP, Life);
  Use(dungeon, skill, target, skill.CastRange);
  // Long enough for skills that strike several times to finish.
  dungeon.Run(5);
  return Life - target.Nature[NatureType::CAL_HP];
}

TEST(Reach, EachSkillsTextTellsWhatItsStrikesAdd) {
  const std::string caption = "威力 ";
  for (const char* job : {"LongQS", "TianQQS", "YanMFaS", "YongYeMu", "FengXZ", "LeiNS"}) {
    Dungeon(Content(), InTown(job));
    // Integer division cuts off the last two digits: 1101 gives 1100, and place 12 then means
    // skill 1112.
    const int group = DataListManager::inst.GetData("Job", job).GetInt("BasicSkill1") / 100 * 100;
    for (const int place : {1, 2, 3, 4, 5, 12, 13, 14, 15, 23, 24, 25, 34, 35})
      for (const int level : {3, 10, 30, 60}) {
        const SkillInfo skill(group + place, level);
        const std::string text = SkillDescriptionParser::GetDescription(skill);
        // Must stop here: adding the caption's length to npos would wrap round, and the number
        // would be read from the wrong place.
        ASSERT_NE(text.find(caption), text.npos) << text;
        const int told = ToInt(text.substr(text.find(caption) + caption.size()));
        // Allows 5 percent and one point for rounding: with 200 told, the damage may be off by 11.
        EXPECT_NEAR(Added(job, Skill(skill.Info), level), told, 1 + told * 0.05) << text;
      }
  }
}

// The dungeon is still walking the player there. It would stay behind, out of reach, for as long as it strikes.
TEST(Reach, ABlowIsStruckWhereThePlayerHasStopped) {
  // Asks for a move and a blow with no time between them, and returns how far the player has come
  // a tenth of a second later. That is too short to walk 1.2 units, so the blow itself must have
  // set him at the end of his way. With 5 units missing it must not.
  const auto strikesFrom = [](float missing) {
    Dungeon dungeon(Content(), InTown("LongQS"));
    const Vec2 begin = dungeon.Player().Position;
    dungeon.Move(begin + Vec2(missing, 0));
    dungeon.Cast(SplitInts(dungeon.Player().JobData.Get("ATTACK"), "-")[0], Stands(dungeon, "OldTreant", 9));
    dungeon.Run(0.1f);
    return dungeon.Player().Position.x - begin.x;
  };
  EXPECT_FLOAT_EQ(strikesFrom(1.2f), 1.2f) << "it has turned round on its way";
  EXPECT_LT(strikesFrom(5), 1) << "nobody leaps so far";
}

// Lets any unit cast directly, without a request from the player, with the aim that
// GetMonsterKillParam works out.
void CastAt(FieldObject& caster, int id, FieldObject& target) {
  const auto skill = SkillLibrary::GetSkill(id);
  const KillParam aim = GetMonsterKillParam(caster, *skill, target);
  caster.CastSkill(skill, target.type, aim.angle, aim.input, caster.Instance_id, aim.targetId,
                   FieldObject::CastBy::Unit);
}

TEST(Reach, IsEnoughForPetsSkills) {
  Dungeon(Content(), InTown("LongQS"));
  // A set, so that a skill shared by several pets is tried once.
  std::set<int> skills;
  for (Row pet : *DataListManager::inst.GetDataList("Pet"))
    if (pet.Get("Race") != "Mount") skills.insert(pet.GetInt("Skill"));
  for (int id : skills) {
    const Row row = DataListManager::inst.GetData("Skill", id);
    // Skills that aren't meant for an enemy can't be judged by a wound.
    if (row.Get("Target") != "Enemy") continue;
    Dungeon dungeon(Content(), InTown("LongQS", 1));
    dungeon.Run(0.1f);
    Pet& pet = *dungeon.Map().PetList.begin()->value;
    Monster& target = Stands(dungeon, "OldTreant", 0);
    // Measured from the pet, not from the player, and at the full CastRange, so the edge itself
    // has to be in reach.
    target.Position = pet.Position + Vec2(row.GetFloat("CastRange"), 0);
    // The pet may do nothing of its own accord, so the wound can come only from the cast below.
    pet.SetNotMove(999);
    pet.SetNotAttack(999);
    CastAt(pet, id, target);
    EXPECT_TRUE(IsHurt(dungeon, target)) << row.Name();
  }
}

TEST(Reach, TheMedicinePreventsStuns) {
  constexpr int Medicine = 9999;
  Dungeon dungeon(Content(), InTown("LongQS"));
  PlayerChar& player = dungeon.Player();
  CastAt(player, Medicine, player);
  // The effect is still there after 2 s and gone after 6.
  dungeon.Run(2);
  EXPECT_TRUE(player.isImmuneControl);
  dungeon.Run(4);
  EXPECT_FALSE(player.isImmuneControl);
}
// Its cool-down begins with the tap: a refusal would let it run for nothing.
TEST(Reach, TheMedicineIsDrunkInTheMiddleOfABlow) {
  constexpr int Medicine = 9999;
  Dungeon dungeon(Content(), InTown("LongQS"));
  PlayerChar& player = dungeon.Player();
  // The request below is made as the player's own, so he has to have the skill first.
  player.SkillsManager.BingSkillList(Medicine, 1, {});
  dungeon.Cast(SplitInts(player.JobData.Get("ATTACK"), "-")[0], Stands(dungeon, "OldTreant", 1));
  dungeon.Request(PKS_CZ_CHARACTER_SKILL{.skill_id = Medicine});
  dungeon.Run(0.1f);
  // The blow's animation is still running, which shows that the medicine didn't wait for its end.
  EXPECT_FALSE(player.SkillsManager.CheckPlayAnimTime());
  EXPECT_TRUE(player.isImmuneControl);
}

// They strike from where they stand, and use their skills from there.
TEST(Reach, IsEnoughForBossesSkills) {
  Dungeon(Content(), InTown("LongQS"));
  // Collects names, because the same boss may stand in several stages.
  std::set<std::string> bosses;
  for (Row stage : *DataListManager::inst.GetDataList("Stage")) {
    constexpr int Ordinary = 1, Elite = 2;
    if (stage.GetInt("Type") != Ordinary && stage.GetInt("Type") != Elite) continue;
    // A stage knows its zone by id, while ZoneMonster goes by the zone's name.
    const std::string zone = DataListManager::inst.GetData("Zone", stage.GetInt("Scene")).Name();
    for (Row place : *DataListManager::inst.GetDataList("ZoneMonster"))
      if (place.Get("zoneName") == zone) bosses.insert(place.GetString("monsterName"));
  }
  for (const std::string& name : bosses) {
    const Row row = DataListManager::inst.GetData("Monster", name);
    // Those without a skill have nothing to reach with.
    if (row.GetInt("Skill") <= 0) continue;
    Dungeon dungeon(Content(), InTown("LongQS"));
    Monster& boss = Stands(dungeon, name.c_str(), 0);
    // The table holds tenths and measures from edge to edge: a BasicRANGE of 20 with radii of 0.5
    // each gives 2 + 0.5 + 0.5 = 3 between the middles.
    boss.Position.x += row.GetFloat("BasicRANGE") * 0.1f + boss.radius() + dungeon.Player().radius();
    CastAt(boss, row.GetInt("Skill"), dungeon.Player());
    EXPECT_TRUE(IsHurt(dungeon, dungeon.Player())) << name;
    const Row skill = DataListManager::inst.GetData("Skill", row.GetInt("Skill"));
    // The effect's id follows from the skill's: 1101 would have 11011.
    const Row effect = DataListManager::inst.GetData("Effect", ToText(skill.ID() * 10 + 1));
    EXPECT_EQ(effect.GetFloat("Scale"), skill.GetFloat("SplashRange")) << name << "'s skill looks as wide as it hits";
  }
}

// One that is ready waits until it reaches somebody, even if it sees its enemy from farther off.
TEST(Reach, ABossWastesNoSkillOnItsWay) {
  const auto casts = [](float distance) {
    constexpr float UntilItIsReady = 14;
    Dungeon dungeon(Content(), InTown("LongQS"));
    // Held in place, so it can't come closer while its skill gets ready.
    Monster& boss = Stands(dungeon, "WolfKing", distance);
    // The enemy is set by hand, so the distance decides about the cast and not whether the boss
    // has noticed the player.
    boss.SetEnemy(dungeon.Player().type, dungeon.Player().Instance_id);
    Dungeon::answers.clear();
    dungeon.Run(UntilItIsReady);
    // Only the boss's own casts count, not those of others.
    return std::ranges::any_of(Dungeon::Received<PKS_ZC_CHARACTER_SKILL>(),
                               [&](auto& m) { return m.attacker_id == boss.Instance_id; });
  };
  // Ready but too far away at 10, it holds the skill back; at 6 it uses it.
  EXPECT_FALSE(casts(10));
  EXPECT_TRUE(casts(6));
}

}  // namespace
