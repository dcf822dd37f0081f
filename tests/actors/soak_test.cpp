/*
 * Throws a random stream of messages at a zone for 4000 frames, then takes every id away again and
 * checks that nothing is left over. Players, monsters, pets and the rest draw their ids from one
 * shared range, so a message often meets an actor of another kind, or nobody. What remains is
 * measured in two ways: by the actors the manager holds and by the objects in the scene tree.
 */
#include "actors/zone.h"
#include "app/game_manager.h"
#include "base/random.h"
#include "engine/core/scene.h"

// Counts the object itself and everything below it, so a leaf gives 1.
static int Objects(const Object& below) {
  int count = 1;
  for (Object* child : below.Children()) count += Objects(*child);
  return count;
}

// A zone in which everything happens at any time: messages come twice, late, for strangers, or not at all.
TEST(Soak, ACrowdLeavesNothingBehind) {
  Zone zone;
  zone.Run(1);
  // Taken after a second of running, so that what the zone itself creates at the start belongs to
  // the baseline.
  const int before = Objects(Scene::Root());
  // The ids run from 100 to 159. Zone::Me is 7, so the clean-up at the end doesn't touch the
  // player's character.
  constexpr int First = 100, Ids = 60;
  const auto someone = [] { return RAND::Range(First, First + Ids - 1); };
  const auto somewhere = [] { return Vec2{RAND::RangeFloat(-15, 15), RAND::RangeFloat(-15, 15)}; };
  for (int frame = 0; frame < 4000; ++frame) {
    // A draw of 0 makes the player's own character the target or the owner of a pet; otherwise it
    // is another id of the crowd, possibly the same one.
    const int id = someone(), other = RAND::Range(0, 9) ? someone() : Zone::Me;
    switch (RAND::Range(0, 15)) {
      case 0: zone.Enter(id, somewhere()); break;
      case 1:
      case 2: zone.Spawn(id, somewhere(), 5001, RAND::Range(0, 1) == 0, RAND::Range(0, 300)); break;
      case 3: zone.Receive(PKS_ZC_MONSTER_REMOVE{.instance_id = id, .isDead = RAND::Range(0, 1) == 0}); break;
      // The same id twice in one message: the second removal meets an actor that is already on its
      // way out.
      case 4: zone.Receive(PKS_ZC_CHARACTER_LEAVE{.instance_id_list = {id, id}}); break;
      case 5:
        zone.Receive(PKS_ZC_PET_SIMPLE_INFO{.petInfo = {{.instance_id = id,
                                                         .type_id = 40001001,
                                                         .hp = 5,
                                                         .hp_max = 9,
                                                         .pos = {{}},
                                                         .owner_instance_id = other}}});
        break;
      case 6:
        zone.Receive(PKS_ZC_DERIVE_SIMPLE_INFO{
            .info = {{.instance_id = id, .type_id = RAND::Range(1, 9), .hp = 9, .hp_max = 9, .pos = {{}}, .life = 2}}});
        break;
      case 7: zone.Receive(PKS_ZC_CHARACTER_BUFF{.instance_id = id, .buff_list = {{1, id, 46, 1, 0, 2}}}); break;
      case 8: zone.Receive(PKS_ZC_REVIVE{.result = 1, .instance_id = id}); break;
      case 9:
        zone.Receive(PKS_ZC_CHARACTER_SKILL{
            .attacker_id = id,
            .skill_id = RAND::Range(1101, 1105),
            .damage_list = {{.target_id = other, .damage = 50, .hp_result = RAND::Range(0, 300)}},
            .type = static_cast<PKS_ZC_CHARACTER_SKILL::RESULT_TYPE>(RAND::Range(0, 4))});
        break;
      case 10:
      case 11: {
        const bool kills = RAND::Range(0, 3) == 0;
        zone.Receive(PKS_ZC_CHARACTER_ATTACK{
            .attacker_id = id,
            .attack_speed = 1000,
            .damage_list = {{.target_id = other,
                             .type = kills ? PKS_ZC_DAMAGE::RESULT_TYPE::DEAD : PKS_ZC_DAMAGE::RESULT_TYPE::NONE,
                             .damage = 9,
                             .hp_result = kills ? 0 : 100}}});
        break;
      }
      // Takes the draws 12 to 15, so walking comes up more often than any single other message.
      default:
        zone.Walk(id, somewhere(), somewhere(), RAND::RangeFloat(0, 3),
                  static_cast<PKS_ZC_FieldObject_MOVE::MoveType>(RAND::Range(0, 2)));
    }
    zone.Frame();
  }
  // Nobody knows by now what kind of actor holds an id, so each one is taken away both as a
  // monster and as a player. Ids without an actor must bear this too.
  for (int id = First; id < First + Ids; ++id) {
    zone.Receive(PKS_ZC_MONSTER_REMOVE{.instance_id = id});
    zone.Receive(PKS_ZC_CHARACTER_LEAVE{.instance_id_list = {id}});
  }
  // Leaves time for bodies, effects and delayed removals to finish before the count.
  zone.Run(3);
  // The one actor left is the player's own character.
  EXPECT_EQ(CharacterManager::m_actor_list.Count(), 1);
  EXPECT_EQ(Objects(Scene::Root()), before);
}
