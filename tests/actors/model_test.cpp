/*
 * Gives actors equipment, jobs, mounts and clips, and checks which models they then show, where
 * these hang and what their records say. Changes come in as direct calls on an Actor, as fields
 * set in its record, or as messages, and the latter two are given frames to take effect where
 * models depend on them. ModelOf turns an object into a path that can be compared, with an empty
 * one for no object.
 */
#include "actors/zone.h"
#include "engine/world/animator.h"
#include "engine/world/figure.h"
#include "login/session.h"
#include "net/messages/character.h"

static std::string ModelOf(Ptr<Object> thing) { return thing ? thing->GetBelow<Figure>()->ModelPath() : ""; }

TEST(ActorModel, WearsWhatItsRecordSays) {
  Zone zone;
  Actor& me = zone[Zone::Me];
  EXPECT_EQ(ModelOf(me.mObject), "Models/knight_m");
  me.GetEquip(20200101, 0, true);
  EXPECT_EQ(ModelOf(me.m_rweapon_object), "Models/sword_1");
  EXPECT_EQ(me.m_rweapon_object->Parent()->name, "Dummy_WeaponR");
  // Held only to see that rebuilding the actor destroys the old sword instead of leaving it beside
  // the new one.
  Ref<Object> sword = me.m_rweapon_object;
  me.GetEquip(0, 6, true);  // the job's own head
  EXPECT_EQ(me.Info->headTopId, me.jobData.GetInt("head"));
  EXPECT_TRUE(me.m_head_object->IsBelow(*me.mObject));

  me.SetActorInfo(me.Info);  // a new model wears the same
  EXPECT_FALSE(sword);
  EXPECT_EQ(ModelOf(me.m_rweapon_object), "Models/sword_1");
  EXPECT_TRUE(me.IsEnabled());
}

TEST(ActorModel, AnUnknownNewJobChangesNothing) {
  Zone zone;
  const auto become = [&](const char* job) {
    zone.Receive(PKS_ZC_CHARACTER_CHANGEJOB{.info = PKS_ZC_CHARACTER_INFO{.id = Zone::Me, .jobID = job},
                                            .nature = PKS_ZC_NATURELIST{.InstanceId = Zone::Me}});
  };
  // A known job comes first, so that there are a head, an icon and a skill set to lose.
  become("QiShi");
  const auto head = zone[Zone::Me].Info->headTopId;
  const auto face = zone[Zone::Me].Info->hudIcon;
  become("Alchemist");
  EXPECT_EQ(zone[Zone::Me].Info->jobID, "QiShi");
  EXPECT_EQ(zone[Zone::Me].Info->headTopId, head);
  EXPECT_EQ(zone[Zone::Me].Info->hudIcon, face);
  EXPECT_EQ(PLAYER::actorData.Name(), "QiShi") << "or its skills would close";
}

TEST(ActorModel, RidersSitOnTheirMounts) {
  Zone zone;
  zone.Enter(30, {1, 0});
  // The record is changed directly, and the frames after it let the actor pick up the mount.
  CharacterManager::GetActorInfo(30)->mountId = 50001001;
  zone.Frame(2);
  Actor& rider = zone[30];
  ASSERT_TRUE(rider.GetMountObject() && rider.mountAnimator);
  EXPECT_EQ(ModelOf(rider.GetMountObject()), "Models/mount_stag");
  // The mount stands at the height of the actor's outer object, while the rider's own body is
  // raised above it.
  const float feet = rider.GetMountObject()->Position().y;
  EXPECT_NEAR(feet, rider.object->Position().y, 1e-3);
  EXPECT_GT(rider.mObject->Position().y, feet + 0.2f);

  zone.Walk(30, {1, 0}, {9, 0}, 2);
  zone.Run(0.5f);
  EXPECT_TRUE(rider.mountAnimator->Current().IsName("run"));
  EXPECT_EQ(rider.GetAnimLen("run"), rider.GetAnimLen("std"));  // the rider sits still
}

TEST(ActorModel, OnlyRidersOfTheSlimeKingHop) {
  constexpr int SlimeKing = 50027099, Stag = 50001001;
  Zone zone;
  // The mount's id serves as the actor's id too, so the two riders are different actors in one
  // zone.
  for (const int mount : {SlimeKing, Stag}) {
    zone.Enter(mount, {1, 0});
    CharacterManager::GetActorInfo(mount)->mountId = mount;
    zone.Frame(2);
    Actor& rider = zone[mount];
    const float name = rider.SeatHeight();
    const auto body = rider.mObject->Find("Bip001"), seat = body->FindDeep("Dummy_Mount");
    const auto saddle = rider.GetMountObject()->FindDeep("Dummy_Mount");
    zone.Walk(mount, {1, 0}, {9, 0}, 2);
    zone.Run(0.5f);
    // The gap between seat and saddle. On the slime king it must stay the same while the body
    // rises and falls by more than one unit; on the stag the body's height mustn't change at all.
    const float sits = seat->Position().y - saddle->Position().y;
    float lowest = body->Position().y, highest = lowest;
    for (int i = 0; i < 30; ++i) {
      zone.Frame();
      lowest = std::min(lowest, body->Position().y);
      highest = std::max(highest, body->Position().y);
      if (mount == SlimeKing) EXPECT_NEAR(seat->Position().y - saddle->Position().y, sits, 1e-3);
    }
    if (mount == SlimeKing) EXPECT_GT(highest - lowest, 1);
    else EXPECT_EQ(highest, lowest);
    EXPECT_EQ(rider.SeatHeight(), name) << "it can be read";
  }
}

TEST(ActorModel, PlaysClips) {
  Zone zone;
  zone.Run(0.5f);
  Actor& me = zone[Zone::Me];
  // A positive result means that the clip was started. Zero means that nothing changed: it plays
  // already and isn't forced, it is unknown, or a hit isn't finished.
  EXPECT_GT(me.PlayAnim("run", false), 0);
  EXPECT_EQ(me.PlayAnim("run", false), 0);  // it plays already
  EXPECT_GT(me.PlayAnim("run", true), 0);
  EXPECT_EQ(me.PlayAnim("no such clip", false), 0);
  EXPECT_EQ(me.m_current_animID, "run");
  me.IsHitFinish = false;
  EXPECT_EQ(me.PlayAnim("astd", false), 0);
  // The swords' range is tested at its upper end: 20200101 + 9899 = 20210000 is still a sword, and
  // 20210001 has no kind.
  const std::pair<int, const char*> weapons[] = {
      {20200101, "Sword"}, {20200101 + 9899, "Sword"}, {20200101 + 9900, ""}, {20000101, "Dagger"}, {20600101, "Bow"}};
  for (auto [id, kind] : weapons) EXPECT_EQ(ActorAnimation::CheckWeaponType(id), kind) << id;
}

TEST(ActorModel, AMissingRowLeavesAnActorWithoutModel) {
  Zone zone;
  zone.Table(R"(<idspace id="Monster"><row id="5001" name="Ghost" type="nothing" Scale="1"/></idspace>)");
  zone.Spawn(20);
  zone.Run(1);
  // The actor exists without a model, and its death must still run through to its removal.
  EXPECT_TRUE(zone.Has(20) && !zone[20].mObject);
  zone[20].OnDead();
  zone.Run(6);
  EXPECT_FALSE(zone.Has(20));
}
