#include "base/log.h"
#include "battle/local_server/server_buff.h"
#include "battle/local_server/skill_library.h"
#include "dungeon.h"

namespace {

void ExpectNoTrace(FieldObject& unit, const Util::Nature& before) {
  unit.RemoveAllCardBuff();
  for (int i = 0; i < 3; ++i) {  // the end of one may be the beginning of another
    unit.Dissipate(99, false);
    unit.Dissipate(99, true);
  }
  EXPECT_EQ(unit.BuffCount(), 0);
  for (int key = 1; key <= NATURE_TYPES; ++key)
    if (NatureType(key) != NatureType::CAL_HP && NatureType(key) != NatureType::CAL_DAMAGE)
      EXPECT_EQ(unit.Nature.GetValue(key), before.GetValue(key)) << "stat " << key << " of " << int(unit.type);
}

// Anything may happen to anybody, over and over. Nothing may crash or hang, and once all buffs are gone the stats are
// what they were.
TEST(Soak, RandomBattlesLeaveNoTrace) {
  RandomSource chance(7);
  const auto pick = [&](const auto& list) { return list[chance.Index(0, list.Count())]; };
  for (int battle = 0; battle < 6; ++battle) {
    // The last ones also pair buffs with skills that don't give them what they need: that is logged, and no more.
    const bool mismatched = battle >= 3;
    Dungeon dungeon({.variedSkills = true, .pets = 3, .health = battle ? 1'000'000 : 3000, .spawnPoints = R"(
      <r id="1" zoneName="Cave" monsterName="Slime" max="12" regen="1" genTime="500" genRange="6" genPosX="14" genPosZ="14" regenType="0" Members="4"/>
      <r id="2" zoneName="Cave" monsterName="SlimeKing" max="2" regen="1" genTime="1000" genRange="2" genPosX="16" genPosZ="10" regenType="0" Members="1"/>)"});
    RAND::Source().Seed(battle + 1);
    PlayerChar& player = dungeon.Player();
    const Util::Nature before = player.Nature;
    for (int step = 0; step < 300; ++step) {
      List<Ptr<IFieldObject>> units{&player};
      for (auto& [id, monster] : dungeon.Map().MonsterList) units.push_back(monster);
      for (auto& [id, pet] : dungeon.Map().PetList) units.push_back(pet);
      auto unit = FieldObject::Of(pick(units)), other = FieldObject::Of(pick(units));
      switch (chance.Index(0, 6)) {
        case 0: dungeon.Move({chance.RangeFloat(-5, 30), chance.RangeFloat(-5, 30)}); break;
        case 1: dungeon.Cast(pick(List<int>{111, 112, 113, 114, 1101, 1102, 1103, 1104, 1105}), *other); break;
        case 2:
        case 3:
          unit->CastSkill(pick(Dungeon::SkillIds()), chance.Range(0, 10), other->type, other->Position,
                          unit->Instance_id, other->Instance_id,
                          chance.Index(0, 2) ? FieldObject::CastBy::Unit : FieldObject::CastBy::Buff);
          break;
        case 4: {
          if (!mismatched) break;
          const Row row = DataListManager::inst.GetData("Buff", pick(Dungeon::BuffIds()));
          auto skill = SkillLibrary::GetSkill(pick(Dungeon::SkillIds()));
          const bool isAura = row.ID() > 5010 && row.ID() < 5127;  // these read the figures of the pet that casts them
          const auto& pets = dungeon.Map().PetList;
          if (isAura && pets.Count() == 0) break;  // they have all fallen
          if (isAura) unit = other = FieldObject::Of(pets.EntryAt(0).value);
          unit->AddBuff(row.Name(), {other, skill, other->Position, 3, 3, 1}, other);
          break;
        }
        case 5:
          if (const int card = chance.Range(9001, 9054); DataListManager::inst.GetData("Buff", card))
            player.AddCardBuff(BuffManager::CreatCardeBuff(card, chance.Range(-1, 12), 3));
          break;
      }
      dungeon.Run(chance.RangeFloat(0, 0.5f));
      if (!player.IsAlive()) break;
    }
    const Monster &slime = dungeon.Spawn("Slime", {50, 50}), &king = dungeon.Spawn("SlimeKing", {50, 50});
    for (auto& [id, monster] : dungeon.Map().MonsterList)
      ExpectNoTrace(*monster, (monster->IsBoss ? king : slime).Nature);
    ExpectNoTrace(player, before);
    if (!mismatched) EXPECT_EQ(LoggedErrors(), 0);
  }
}

}  // namespace
