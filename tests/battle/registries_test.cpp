/*
 * Casts the registered skills one after another in a simulated dungeon and puts the registered
 * buffs on a pet one after another, then looks at what they leave behind. A skill has to come back
 * as a cast packet with its own id, and a buff has to leave the stats of pet, monster and player
 * as they were. One dungeon serves a whole test, so health is refilled between rounds and the
 * count of logged errors is read once at the end.
 */
#include "base/log.h"
#include "base/number.h"
#include "battle/local_server/server_buff.h"
#include "battle/local_server/skill_library.h"
#include "dungeon.h"

namespace {

// The stats that only buffs and equipment change.
std::string Changes(const Util::Nature& before, const Util::Nature& now) {
  std::string changes;
  for (int key = 1; key <= NATURE_TYPES; ++key) {
    const auto type = static_cast<NatureType>(key);
    // Health and damage move with the fighting itself, so they are left out. Equal stats add
    // nothing, and an empty result means no trace.
    if (type == NatureType::CAL_HP || type == NatureType::CAL_DAMAGE || before[type] == now[type]) continue;
    changes += " " + ToText(key) + ": " + ToText(before[type]) + " → " + ToText(now[type]);
  }
  return changes;
}

void Heal(Dungeon& dungeon) {
  for (auto list : {dungeon.Map().GetFieldObjectInRange({10, 10}, 99, Util::TYPE::ALL, -1, 99),
                    dungeon.Map().GetFieldObjectInRange({10, 10}, 99, Util::TYPE::PET, -1, 99)})
    for (auto unit : list) unit->Nature.Set(NatureType::CAL_HP, unit->Nature[NatureType::PRO_MAX_HP]);
}

TEST(Registries, EverySkillIsCastOnAPopulatedMap) {
  Dungeon dungeon({.pets = 2});
  for (int i = 0; i < 5; ++i) dungeon.Spawn(i % 2 ? "SlimeKing" : "Rock", {11.0f + i, 11});
  dungeon.Run(1);
  EXPECT_EQ(Dungeon::SkillIds().Count(), 285);
  for (int id : Dungeon::SkillIds()) {
    PlayerChar& player = dungeon.Player();
    // Looked up anew for each skill, since an earlier one may have killed or moved the last
    // target.
    Ptr<IFieldObject> target = dungeon.Map().GetNearestFieldObjectInRange(player.Position, 99, Util::TYPE::MONSTER);
    ASSERT_TRUE(target);
    Dungeon::answers.clear();
    player.SetNotAttack(0);
    player.CastSkill(id, 3, target->type, target->Position, player.Instance_id, target->Instance_id,
                     FieldObject::CastBy::Unit);
    dungeon.Run(0.5f);
    auto casts = Dungeon::Received<PKS_ZC_CHARACTER_SKILL>();
    EXPECT_TRUE(std::any_of(casts.begin(), casts.end(), [&](auto& cast) { return cast.skill_id == id; })) << id;
    Heal(dungeon);
  }
  dungeon.Run(10);
  EXPECT_EQ(LoggedErrors(), 0);
}

// On a pet, which can be a summoned unit too: some buffs speak to the owner of theirs.
TEST(Registries, EveryBuffComesAndGoesWithoutATrace) {
  Dungeon dungeon({.pets = 1});
  Monster& rock = dungeon.Spawn("Rock", {12, 10});
  dungeon.Run(1);
  Pet& pet = *dungeon.Map().PetList.EntryAt(0).value;
  pet.CastSkill(1103, 3, rock.type, rock.Position, pet.Instance_id, rock.Instance_id, FieldObject::CastBy::Unit);
  const auto clean = [&] {
    for (FieldObject* unit : std::initializer_list<FieldObject*>{&pet, &rock, &dungeon.Player()}) {
      unit->RemoveAllCardBuff();
      unit->Dissipate(99, false);
      unit->Dissipate(99, true);
    }
    dungeon.Run(0.1f);
    Heal(dungeon);
  };
  EXPECT_GE(Dungeon::BuffIds().Count(), 137);
  for (int id : Dungeon::BuffIds()) {
    clean();
    // Taken after a cleaning, so a stat left changed by one buff is blamed on that buff and not
    // again on the next.
    const Util::Nature before[] = {pet.Nature, rock.Nature, dungeon.Player().Nature};
    const std::string key = DataListManager::inst.GetData("Buff", id).Name();
    if (id >= 9001 && id <= 9054) pet.AddCardBuff(BuffManager::CreatCardeBuff(id, 3, 3));
    else pet.AddBuff(key, {&pet, SkillLibrary::GetSkill(1103), rock.Position, 3, 3, 1}, &rock);
    // Counted before time runs, because a short buff may be over after the 1.5 seconds below.
    EXPECT_GE(pet.BuffCount(), 1) << "buff " << id;
    dungeon.Run(1.5f);
    clean();
    EXPECT_EQ(Changes(before[0], pet.Nature), "") << "pet, buff " << id;
    EXPECT_EQ(Changes(before[1], rock.Nature), "") << "monster, buff " << id;
    EXPECT_EQ(Changes(before[2], dungeon.Player().Nature), "") << "player, buff " << id;
  }
  EXPECT_EQ(LoggedErrors(), 0);
}

}  // namespace
