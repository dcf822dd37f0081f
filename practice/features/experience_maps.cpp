// The maps of PVPExp: a ticket lets one in, monsters keep coming, and somebody of the other camp hunts there too. What
// is won there counts towards the map's mark of the day.
#include <algorithm>

#include "net/messages/quests.h"
#include "net/messages/world.h"
#include "practice/company.h"
#include "practice/feature.h"
#include "practice/instance.h"
#include "practice/ledger.h"
#include "practice/monster.h"
#include "practice/room.h"
#include "practice/walking.h"
#include "practice/zones.h"

namespace practice {
namespace {

constexpr int Gathered = 61;  // the currency

struct ExperienceMap final : Instance {
  explicit ExperienceMap(const Row& row) : row(row) {}
  static constexpr Point Pastures[] = {{0, 18}, {0, 0}, {-1, -15}};
  const Row& row;
  int attack = 0;  // of the player; the monsters are measured by it

  bool MonstersPay() const override { return false; }
  // The exits of the camps' plain, which has the same ground. The game's button for leaving walks to one.
  void PlaceExits() {
    for (const char* camp : {"Camp_1", "Camp_2"}) {
      const Row& place = world->tables["ZoneNPC"][world->tables["PVPMapTrigger"][row.Id()].Int(camp)];
      auto exit = std::make_unique<Unit>(Unit::NPC);
      exit->name = place.Name();
      world->Add(std::move(exit), zone, {place.Float("genPosX"), place.Float("genPosZ")});
    }
  }
  void Arrived(Player& me) override {
    if (std::exchange(attack, me.attack)) return;
    for (const Player* other : CompanyNear(*world, me.level, CompanySize))
      if (other->character->camp != me.character->camp && IsOnline(*world, other->Uid())) {
        Summon(*world, other->Uid(), zone, Pastures[2], 1);
        break;
      }
  }
  void Step() override {
    constexpr int Herd = 9;
    if (!attack || !world->Every(1)) return;
    const auto monsters = world->In<Monster>(zone);
    // Automatic hunting only looks this far: strays come to players with nothing left there.
    constexpr float Sight = 8;
    for (const Player* me : world->Guests(zone)) {
      const Point at = me->At(world->now);
      const auto isNear = [&](const Monster* one) { return Distance(one->At(world->now), at) < Sight; };
      if (std::ssize(monsters) < 2 * Herd && std::ranges::none_of(monsters, isNear)) Release(0, at);
    }
    const int pasture = world->chance.Index(0, 3);
    if (std::ssize(monsters) < Herd) Release(pasture, Pastures[pasture]);
  }
  void Release(int pasture, Point near) {
    constexpr int Kinds[] = {5104, 5105, 5211}, Blows = 8;
    const Row& kind = world->tables["Monster"][Kinds[pasture]];
    Spawn(*world, kind.Id(), zone, RoomNear(*world, zone, near, 4),
          static_cast<float>(attack * Blows) / kind.Float("PRO_MAX_HP"))
        .attack = attack / 2;
  }
  void Fell(Unit& who, Unit& by) override {
    constexpr int OfAMonster = 200, OfAPlayer = 20;  // so many kills fill the mark
    auto* me = dynamic_cast<Player*>(&by);
    if (!me || me->Wanders()) return;
    const int mark = row.Int("maxExp");
    const int won = std::min(mark / (who.kind == Unit::PLAYER ? OfAPlayer : OfAMonster), mark - me->Currency(Gathered));
    if (won <= 0) return;
    AddToCounter(*me, Gathered, won);
    Give(*me, {{Experience, won}, {Gold, won / 5}});
  }
};

bool Travel(Player& me, const PKS_CZ_QUEST_WRAP& m) {
  using Result = PKS_ZC_ENTER_ZONE::RESULT;
  constexpr int WorldMap = 4;
  World& world = *me.world;
  const Row& row = world.tables["PVPExp"][m.targetID];
  if (m.targetType != WorldMap || !row.Id()) return false;
  const bool fits =
      me.level >= std::max(row.Int("minLv"), world.ZoneRow(row.Id()).Int("mapLv")) && me.level <= row.Int("maxLv");
  if (fits && Pay(me, row.Int("ticket"), 1)) {
    auto& map = Open<ExperienceMap>(world, row.Id(), row);
    map.PlaceExits();
    EnterZone(me, map.zone);
  } else {
    me.Send(PKS_ZC_ENTER_ZONE{.result = fits ? Result::TICKET : Result::LEVEL});
    TellStop(world, me);
  }
  return true;
}

const Answers answers{Travel};
const Feature feature{{.veteran = [](Player& me) { Give(me, me.world->tables["PVPExp"].rows.at(0).Int("ticket"), 3); },
                       .newDay = [](Player& me) { SetCounter(me, Gathered, 0); }}};

}  // namespace
}  // namespace practice
