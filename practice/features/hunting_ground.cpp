// The hunting ground: for an hour a day a herd comes again and again. Calling its boss and slaying it leads on to the
// next herd.
#include "net/messages/dungeons.h"
#include "practice/feature.h"
#include "practice/instance.h"
#include "practice/monster.h"
#include "practice/room.h"
#include "practice/victory.h"

namespace practice {
namespace {

constexpr int HuntingGround = 19;                  // the kind of dungeon
constexpr int SecondsHunted = 62, KillStage = 63;  // currencies; an odd stage is a herd, the next one its boss

int SecondsLeft(const Player& me) {
  return me.world->tables["ConstConfig"][1].Int("PveExpTime") - me.Currency(SecondsHunted);
}

struct Hunt : Instance {
  Player* hunter = nullptr;  // while it is here, and the hunt goes on
  Amounts bag;               // all that it has won
  int boss = 0;              // the unit
  double counted = 0;        // up to when its time has been booked

  const Row* PlaceOf(int stage) const {
    for (const Row& place : world->tables["ZoneMonster"].rows)
      if (place.Text("zoneName") == world->ZoneRow(zone).Name() && place.Int("KillStage") == stage) return &place;
    return nullptr;
  }
  // The game takes every monster that enters as Born here for the boss, and hides the button that calls it.
  Monster& Release(const Row& place, Entrance entrance) {
    const Row& monster = world->tables["Monster"][std::string_view(place.Text("monsterName"))];
    const Point middle{place.Float("genPosX"), place.Float("genPosZ")};
    const Point at = RoomNear(*world, zone, middle, place.Float("genRange"));
    return Spawn(*world, monster.Id(), zone, at, 1, entrance);
  }
  void BookTime() {
    const auto seconds = static_cast<int>(world->now - counted);
    counted += seconds;
    AddToCounter(*hunter, SecondsHunted, std::min(seconds, SecondsLeft(*hunter)));
  }
  void Stop() {
    constexpr int Leeway = 5;  // seconds: by the game's clock the hour ends a little earlier
    if (hunter) BookTime();
    if (hunter && SecondsLeft(*hunter) <= Leeway) AddToCounter(*hunter, SecondsHunted, SecondsLeft(*hunter));
    hunter = nullptr;
    for (Monster* monster : world->In<Monster>(zone)) monster->harmless = true;
  }

  void Step() override {
    if (!hunter || !hunter->arrived || !world->Every(1)) return;
    if (world->Every(10)) BookTime();
    const Row* herd = PlaceOf(hunter->Currency(KillStage));
    if (herd && std::ssize(world->In<Monster>(zone)) < herd->Int("max")) Release(*herd, Entrance::Listed);
    for (Monster* monster : world->In<Monster>(zone))  // they come: automatic fighting looks for nobody far away
      if (!monster->target) monster->target = hunter->id;
  }
  void Fell(Unit& who, Unit&) override {
    if (!hunter || who.id != boss) return;
    boss = 0;
    const int stage = hunter->Currency(KillStage);
    hunter->Send(PKS_ZC_PVE_EXP_BOSS{.Name = static_cast<Monster&>(who).row.Text("MonsterName"), .Stage = stage});
    if (PlaceOf(stage + 2)) SetCounter(*hunter, KillStage, stage + 2);
  }
  void Left(Player&) override { Stop(); }
};

bool Enter(Player& me, const PKS_CZ_ENTER_DUNGEON& m) {
  using Result = PKS_ZC_ENTER_DUNGEON::RESULT;
  const Row& stage = me.world->tables["Stage"][m.DungeonId];
  if (m.Type != PKS_CZ_ENTER_DUNGEON::DungeonIdType::Dungeon || stage.Int("Type") != HuntingGround) return false;
  if (const bool young = me.level < stage.Int("RoleLv"); young || SecondsLeft(me) <= 0) {
    me.Send(PKS_ZC_ENTER_DUNGEON{.Result = young ? Result::FAIL_LEVEL : Result::FAIL_NO_EXP_TIME, .startTime = ""});
    return true;
  }
  if (me.Currency(KillStage) == 0) SetCounter(me, KillStage, 1);
  Hunt& hunt = Open<Hunt>(*me.world, stage.Int("Scene"));
  EnterDungeon(me, hunt, {.DungeonId = stage.Id()});
  hunt.hunter = &me;
  hunt.counted = me.world->now;
  Did(me, {.what = "DUNGEON", .id = stage.Id()});
  return true;
}

void CallBoss(Player& me, const PKS_CZ_ACTIVATION_BOSS&) {
  Hunt* hunt = InstanceOf<Hunt>(me);
  if (!hunt || !hunt->hunter || hunt->boss) return;
  if (const Row* place = hunt->PlaceOf(me.Currency(KillStage) + 1))
    hunt->boss = hunt->Release(*place, Entrance::Born).id;
}

// The player has had enough, its time is up, or it has fallen. It has already received all that the result shows.
bool End(Player& me, const PKS_CZ_DUNGEON_END&) {
  Hunt* hunt = InstanceOf<Hunt>(me);
  if (!hunt) return false;
  hunt->Stop();
  const Stars all = Stars::Won(7);
  me.Send(
      PKS_ZC_DUNGEON_REWARD{.Rewards = AsRewardItems(hunt->bag), .StarCount = all.Count(), .StarState = all.State()});
  return true;
}

void FillBag(Player& me, const Deed& deed) {
  Hunt* hunt = InstanceOf<Hunt>(me);
  if (!hunt || deed.what != "GAIN" || deed.id == Stamina) return;
  hunt->bag.push_back({deed.id, deed.count});
  hunt->bag = Summed(hunt->bag);
}

void NewDay(Player& me) { SetCounter(me, SecondsHunted, 0); }

const Answers answers{Enter, CallBoss, End};
const Feature feature{{.newDay = NewDay, .deed = FillBag}};

}  // namespace
}  // namespace practice
