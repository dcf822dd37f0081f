// Mounts: activating, riding and strengthening them, and the two gifts of the first days.
#include "net/messages/mounts.h"

#include <set>

#include "base/format.h"
#include "base/number.h"
#include "base/text.h"
#include "net/messages/world.h"
#include "practice/clock.h"
#include "practice/feature.h"
#include "practice/ledger.h"
#include "practice/looks.h"
#include "practice/mail.h"
#include "practice/mounts.h"
#include "practice/news.h"
#include "practice/numbers.h"

namespace practice {
namespace {

// Keeps one stable for a player: the mounts owned, the one ridden, and a single exp, level and
// star count shared by them all. Activation and the gifts hand things over with Give, and AddMount
// is registered in heldMounts as the way the holding of a mount changes. The handlers change the
// stable first and then send its new state, built by EntryOf and TrainingOf. AddMountNumbers turns
// the same state into attributes of the player.
struct Stable {
  std::set<int> mounts;
  int ridden = 0;                     // 0: none
  int exp = 0, level = 1, stars = 1;  // of all mounts together
  int gifts = 0;                      // claimed so far: the mount, then the pet
  base::DateTime lastGift;            // or the day of birth
  KEEP(mounts, ridden, exp, level, stars, gifts, lastGift)
};
const Kept<Stable> stables("Mounts");

const Row& MountRow(Player& me, int id) { return me.world->tables["PetMounts"][id]; }
const Row& MountConfig(Player& me) { return me.world->tables["PetConfig"][1]; }
// EquipIndex 0 marks the ridden mount and -1 one that stands in the stable. Level stays 1 because
// strengthening belongs to the whole stable and goes out through TrainingOf.
PKS_ZC_MOUNT_PET EntryOf(Player& me, int id) {
  return {.TypeId = id, .EquipIndex = stables(me).ridden == id ? 0 : -1, .Level = 1};
}
PKS_ZC_PET_MOUNTS_STRENGTHEN TrainingOf(Player& me) {
  return {.Exp = stables(me).exp, .Level = stables(me).level, .StarLevel = stables(me).stars};
}

// The game takes the last one of the list for the one that was ridden last.
void TellMount(Player& me, int id) {
  PKS_ZC_UPDATE_MOUNT_PET_LIST update;
  const int ridden = stables(me).ridden;
  // After a change from mount A to B this sends A with -1, then B with 0. After getting off,
  // ridden is 0 and A goes alone. An id equal to the ridden one is left to the next line, so that
  // it isn't listed twice.
  if (id != 0 && id != ridden) update.Pets.push_back(EntryOf(me, id));
  if (ridden) update.Pets.push_back(EntryOf(me, ridden));
  me.Send(update);
}

// The same mount may be bought, earned and given. A player who already has it gets something for all mounts instead.
void AddMount(Player& me, int id, int count) {
  constexpr int StarStone = 61104, InItsPlace = 5;
  // Taking a mount away is not supported: a count below 1 changes nothing. A count above 1 still
  // adds one mount, or sends one mail.
  if (count < 1) return;
  if (stables(me).mounts.insert(id).second) {
    if (me.character->begun && MountRow(me, id).Int("Quality") >= Orange)
      TellNews(*me.world, News::MountFound, {me, id});
    return TellMount(me, id);
  }
  SendMail(me, {.from = "橡木镇马厩",
                .title = "又来了一只",
                .body = base::Format("{0}已经住在你的马厩里了。这一只我们留下，请收下这些坐骑星石。",
                                     MountRow(me, id).Text("PetName")),
                .attached = {{StarStone, InItsPlace}}});
}
const Holding heldMounts{{.is = [](World& world, int id) { return world.tables["PetMounts"][id].Id() != 0; },
                          .held = [](Player& me, int id) { return static_cast<int>(stables(me).mounts.count(id)); },
                          .change = AddMount}};

// --- activating and riding

PKS_ZC_ACTIVATE_MOUNTS::RESULT PayForMount(Player& me, const Row& mount) {
  using enum PKS_ZC_ACTIVATE_MOUNTS::RESULT;
  // Free, Vip and Leader are 0, 1 and 2. A kind that no check below catches is itself the id of
  // the currency handed to Pay.
  enum { Free, Vip, Leader, WonderlandCoin = 36, CampCoin = 38, HandedOut = 100 };
  const int kind = mount.Int("ActivateType"), amount = mount.Int("ActivateNum");
  if (!mount.Id() || Held(me, mount.Id()) || kind == HandedOut) return FAIL;
  if (me.level < mount.Int("RoleLv")) return LEVEL_ERROR;
  if (kind == Free) return SUCCESS;
  if (kind == Vip) return me.character->vip >= amount ? SUCCESS : VIP_LEVEL_ERROR;
  if (kind == Leader) return LEADER_ERROR;
  // Payment comes after every other check, so a refusal for level or ownership costs nothing. The
  // switch below merely picks the error that fits the currency.
  if (Pay(me, kind, amount)) return SUCCESS;
  switch (kind) {
    case Gold: return GOLD_ERROR;
    case Diamonds: return DIAMOND_ERROR;
    case WonderlandCoin: return WONLDERLAND_ERROR;
    case CampCoin: return CAMP_COIN_ERROR;
    default: return FAIL;
  }
}

void ActivateMount(Player& me, const PKS_CZ_ACTIVATE_MOUNTS& m) {
  const auto result = PayForMount(me, MountRow(me, m.TypeId));
  // PayForMount has refused mounts already held, so this doesn't end in the consolation mail of
  // AddMount.
  if (result == PKS_ZC_ACTIVATE_MOUNTS::RESULT::SUCCESS) Give(me, m.TypeId, 1);
  me.Send(PKS_ZC_ACTIVATE_MOUNTS{.Result = result});
}

// The player gets on, or off again.
void Ride(Player& me, const PKS_CZ_PET_MOUNTS& m) {
  if (me.Dead() || !stables(me).mounts.contains(m.TypeId)) return;
  // Remembered before the change, because TellMount must also report the mount that is no longer
  // ridden.
  const int before = stables(me).ridden;
  stables(me).ridden = before == m.TypeId ? 0 : m.TypeId;
  me.Send(PKS_ZC_PET_MOUNTS{});
  TellMount(me, before);
  TellLooks(me);
}

// --- strengthening

// Feeds them until the next level is reached or nothing is left.
void RaiseMountLevel(Player& me, const PKS_CZ_MOUNTS_STRENGTHEN_LEVEL&) {
  using enum PKS_ZC_MOUNTS_STRENGTHEN_LEVEL::RESULT;
  Stable& stable = stables(me);
  const Table& levels = me.world->tables["PetMountLevel"];
  // Looks at the stable anew at each call, so it follows the level as it rises. A missing next row
  // means the last level is reached; otherwise the stars must suffice for that level.
  auto mayRise = [&] {
    return levels[stable.level + 1].Id() && stable.stars >= levels[stable.level + 1].Int("ImmuneLevel");
  };
  const int before = stable.exp;
  for (int food : base::SplitInts(MountConfig(me).Text("MountExmpItems"), "|")) {
    // At least 1, since the next line divides by it.
    const int worth = std::max(me.world->tables["Card"][food].Int("PetEXP"), 1);
    // Rounds up to whole pieces of food. With 100 needed, 30 present and a worth of 20, that is
    // (70 + 19) / 20 = 4 pieces, which gives 110. Exp is a running total that no level uses up, so
    // the surplus counts towards later levels.
    const int wanted = mayRise() ? (levels[stable.level + 1].Int("EXP") - stable.exp + worth - 1) / worth : 0;
    const int count = std::min(wanted, Held(me, food));
    if (count > 0 && Pay(me, food, count)) stable.exp += count * worth;
  }
  while (mayRise() && stable.exp >= levels[stable.level + 1].Int("EXP")) ++stable.level;
  // Success means that something was eaten, even if the food ran out before the next level.
  me.Send(PKS_ZC_MOUNTS_STRENGTHEN_LEVEL{.Result = stable.exp > before ? SUCCESS : ERROR, .Info = TrainingOf(me)});
  if (stable.exp > before) Did(me, {.what = "MOUNT", .id = stable.ridden});
}

void RaiseMountStars(Player& me, const PKS_CZ_MOUNTS_STRENGTHEN_STAR&) {
  using enum PKS_ZC_MOUNTS_STRENGTHEN_STAR::RESULT;
  const Row& next = me.world->tables["PetMountImmune"][stables(me).stars + 1];
  // The check of the row comes first, so at the last star nothing is paid. The gold and both items
  // go into a single Pay.
  const bool paid =
      next.Id() &&
      Pay(me,
          {{Gold, next.Int("Cost")}, {next.Int("ItemID1"), next.Int("Num1")}, {next.Int("ItemID2"), next.Int("Num2")}});
  if (paid) ++stables(me).stars;
  me.Send(PKS_ZC_MOUNTS_STRENGTHEN_STAR{.Result = paid ? SUCCESS : ERROR, .Info = TrainingOf(me)});
  if (paid) Did(me, {.what = "MOUNT", .id = stables(me).ridden});
}

// --- the gifts: each on a later day than what came before it

bool IsGiftDue(Player& me) {
  KeepInThePast(*me.world, stables(me).lastGift);
  // Compares calendar days, not hours: after a gift at 23:50 the next is due at midnight. Two
  // gifts are the limit.
  return stables(me).gifts < 2 && me.world->Clock().Date() > stables(me).lastGift.Date();
}

void ClaimGiftMount(Player& me, const PKS_CZ_GET_LEGEND_MOUNTS&) {
  using enum PKS_ZC_GET_LEGEND_MOUNTS::RESULT;
  Stable& stable = stables(me);
  // TIME_ERROR tells the player to come back on a later day, FAIL that both gifts are gone.
  if (!IsGiftDue(me)) return me.Send(PKS_ZC_GET_LEGEND_MOUNTS{.Result = stable.gifts < 2 ? TIME_ERROR : FAIL});
  // Reads the count before it is raised: 0 gives the mount, 1 the pet.
  Give(me, MountConfig(me).Int(stable.gifts == 0 ? "LegendMounts" : "LegendPets"), 1);
  ++stable.gifts;
  stable.lastGift = me.world->Clock();
  me.Send(PKS_ZC_GET_LEGEND_MOUNTS{.Result = SUCCESS});
}

// --- what others are told

void ListMounts(Player& me, PKS_ZC_PET_LIST& list) {
  const Stable& stable = stables(me);
  for (int id : stable.mounts) list.Mounts.push_back(EntryOf(me, id));
  // No gift claimed gives -1 or 0, one claimed gives 1 or 2, and both claimed stays at 3, as
  // nothing is due any more.
  const int state = stable.gifts * 2 - 1 + IsGiftDue(me);  // locked and due for each gift, from -1 on
  list.LegendPetState = base::Format("{0}|{1}", state, stable.lastGift.ToString());
}
// Every third of the company shows off a mount in the town. It is only for the eye, and adds nothing to its numbers.
int ShownOffBy(const Player& one) {
  constexpr int Town = 1;
  constexpr int Mounts[] = {50001001, 50029099, 50002001, 50003001, 50001002};
  // Uid 303 is divisible by 3, and 303 / 3 % 5 = 1 picks the second mount.
  return one.zone == Town && one.Uid() % 3 == 0 ? Mounts[one.Uid() / 3 % std::ssize(Mounts)] : 0;
}
void ShowRidden(Player& me, PKS_ZC_CHARACTER_INFO& looks) {
  // Uids from FirstCompanion on belong to the company, whose mounts are worked out from the Uid
  // and not read from a stable.
  looks.dummyMount = looks.lastMount = me.Uid() < FirstCompanion ? stables(me).ridden : ShownOffBy(me);
}
void ShowTraining(Player& me, PKS_ZC_ENTER_WORLD& welcome) { welcome.MountStrengthen = TrainingOf(me); }

void AddMountNumbers(Player& me, Numbers& numbers) {
  const Stable& stable = stables(me);
  // A cell reads like "3:30|5:20", attribute id and value. Pairs without exactly two parts are
  // skipped, and the scaled value is cut to a whole number.
  auto add = [&](const std::string& cell, double times = 1) {
    for (const std::string& pair : base::Split(cell, "|"))
      if (const auto parts = base::SplitInts(pair, ":"); parts.size() == 2)
        AddAttribute(me, numbers, parts[0], static_cast<int>(parts[1] * times));
  };
  // Owned mounts count even when nobody rides them. What follows the check of ridden needs a mount
  // under the player.
  for (int id : stable.mounts) add(MountRow(me, id).Text("CompanyNature"));
  if (!stable.ridden) return;
  numbers.haste += MountRow(me, stable.ridden).Int("EFF_MOVING_SPEED_RATIO");
  add(MountRow(me, stable.ridden).Text("MountNature"));
  // Ratio is in ten-thousandths: 2500 makes the factor 1.25, and a value of 30 becomes 37.
  add(me.world->tables["PetMountLevel"][stable.level].Text("Prop"),
      1 + me.world->tables["PetMountImmune"][stable.stars].Int("Ratio") / 10000.0);
}

void FillVeteransStable(Player& me) {
  enum { Stag = 50001001, SilverBell, Wolf = 50003001, Boar = 50004001, Throne = 50027099 };
  enum { Pieces = 54002, Essence = 61103, StarStone, Hay, Clover };
  Stable& stable = stables(me);
  // Set directly and not through Give, so AddMount sends no news, updates or mails for these.
  stable.mounts = {Stag, SilverBell, Wolf, Boar, Throne};
  stable.level = 12;
  stable.exp = 14000;
  stable.stars = 2;
  // Dated yesterday, so that an unclaimed first gift is due at once.
  stable.lastGift = me.world->Clock().AddDays(-1);
  Give(me, {{Pieces, 64}, {Essence, 80}, {StarStone, 16}, {Hay, 30}, {Clover, 6}});
}

const Answers answers{ActivateMount, Ride, RaiseMountLevel, RaiseMountStars, ClaimGiftMount};
const Additions additions{ShowRidden, ListMounts, ShowTraining};
// The day of creation stands in for a last gift, which puts the first one on the next day at the
// earliest.
const Feature feature{{.created = [](Player& me) { stables(me).lastGift = me.world->Clock(); },
                       .veteran = FillVeteransStable,
                       .numbers = AddMountNumbers}};

}  // namespace

// Ids whose name lacks the prefix PRO_ are ignored, so callers may pass whatever a table cell
// holds.
void AddAttribute(Player& me, Numbers& numbers, int id, int value) {
  const std::string& name = me.world->tables["NatureORM"][id].Name();
  if (name.starts_with("PRO_")) numbers.Add(name, value);
}

}  // namespace practice
