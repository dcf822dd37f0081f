// The player's battle pets: which ones fight and assist, and how they grow. Changes are sent before the answer.
#include "practice/pets.h"

#include <span>

#include "base/text.h"
#include "net/messages/actors.h"
#include "net/messages/pets.h"
#include "practice/feature.h"
#include "practice/ledger.h"
#include "practice/news.h"
#include "practice/numbers.h"

namespace practice {
namespace {

enum PetKind { WholePet = 1, PetPiece };
constexpr int NoPetPlace = -1, Assisting = 0, StarsOfAForm = 40;

struct Kennel {
  std::vector<PKS_ZC_PET> pets;
  KEEP(pets)
};
const Kept<Kennel> kennels("Pets");

const Row& PetRow(Player& me, int type) { return me.world->tables["Pet"][type]; }
const Row& GradeOf(Player& me, const PKS_ZC_PET& pet) {
  return me.world->tables["PetUpgradeCost"][PetRow(me, pet.TypeId).Int("Grade")];
}
int PetExperienceUpTo(Player& me, int level) { return me.world->tables["exp"][2].Int("level" + std::to_string(level)); }
bool IsIdle(const PKS_ZC_PET& pet) { return pet.EquipIndex == NoPetPlace && pet.HelpIndex != Assisting; }

// The pointer is valid until the roster changes.
PKS_ZC_PET* FindPet(Player& me, std::uint64_t uid, PetKind kind = WholePet) {
  for (auto& pet : PetsOf(me))
    if (pet.Uid == uid && pet.Type == kind) return &pet;
  return nullptr;
}

PKS_ZC_PET& AddPet(Player& me, int type) {
  return PetsOf(me).emplace_back(PKS_ZC_PET{.Uid = me.character->NewUid(),
                                            .TypeId = type,
                                            .Type = PetRow(me, type).Int("SubType"),
                                            .PileNum = 1,
                                            .EquipIndex = NoPetPlace,
                                            .Strengthen = PKS_ZC_PET_STRENGTHEN{.StarLevel = 1},
                                            .Level = 1,
                                            .DeadTime = "",
                                            .HelpIndex = NoPetPlace});
}

void RemovePets(Player& me, const base::List<std::uint64_t>& uids) {
  std::erase_if(PetsOf(me), [&](auto& pet) { return uids.Contains(pet.Uid); });
  me.Send(PKS_ZC_REMOVE_PET{.PetUids = uids});
}

// The idle pets of a type, the least grown first.
base::List<std::uint64_t> SparePets(Player& me, int type, std::uint64_t except = 0) {
  std::vector<PKS_ZC_PET> spare = PetsOf(me);
  std::erase_if(spare, [&](auto& pet) { return pet.TypeId != type || !IsIdle(pet) || pet.Uid == except; });
  std::ranges::stable_sort(spare, {}, [](auto& pet) { return std::pair(pet.Level, pet.Strengthen->StarLevel); });
  base::List<std::uint64_t> uids;
  for (auto& pet : spare) uids.push_back(pet.Uid);
  return uids;
}

constexpr std::size_t PetsAtOnce = 300;  // in one message; a grown one that has fallen takes some 80 bytes
void TellPets(Player& me, std::span<const PKS_ZC_PET> pets) {
  for (; !pets.empty(); pets = pets.subspan(std::min(pets.size(), PetsAtOnce))) {
    const auto some = pets.first(std::min(pets.size(), PetsAtOnce));
    me.Send(PKS_ZC_UPDATE_PET_LIST{.Pets = {some.begin(), some.end()}});
  }
}

// --- in the ledger

bool IsPetOrPiece(World& world, int id) {
  const Row& row = world.tables["Pet"][id];
  return row.Id() && row.Text("Race") != "Mount";
}

int CountPets(Player& me, int type) {
  int count = 0;
  for (auto& pet : PetsOf(me))
    if (pet.TypeId == type && IsIdle(pet)) count += pet.PileNum;
  return count;
}

void ChangePieces(Player& me, int type, int count) {
  const auto heap = SparePets(me, type);
  PKS_ZC_PET& pieces = heap.empty() ? AddPet(me, type) : *FindPet(me, heap[0], PetPiece);
  pieces.PileNum = (heap.empty() ? 0 : pieces.PileNum) + count;
  if (pieces.PileNum > 0) TellPet(me, pieces);
  else RemovePets(me, {pieces.Uid});
}

void ChangePets(Player& me, int type, int count) {
  if (PetRow(me, type).Int("SubType") == PetPiece) return ChangePieces(me, type, count);
  if (count < 0) {
    auto gone = SparePets(me, type);
    gone.resize(-count);
    return RemovePets(me, gone);
  }
  const std::size_t before = PetsOf(me).size();
  while (count-- > 0) AddPet(me, type);
  TellPets(me, std::span(PetsOf(me)).subspan(before));
}

// --- requests

template <class Answer>
void RefusePet(Player& me) {
  me.Send(Answer{.Result = Answer::RESULT::FAIL});
}

void CallFromPieces(Player& me, const PKS_CZ_PET_ACTIVATION& m) {
  const PKS_ZC_PET* pieces = FindPet(me, m.Uid, PetPiece);
  const int type = pieces ? PetRow(me, pieces->TypeId).Int("UpgradeNext") : 0;
  if (!type || !Pay(me, pieces->TypeId, GradeOf(me, *pieces).Int("UpgradeCost")))
    return RefusePet<PKS_ZC_PET_ACTIVATION>(me);
  Give(me, type, 1);
  me.Send(PKS_ZC_PET_ACTIVATION{.TypeId = type});
}

int FreePlaceToFight(Player& me) {
  constexpr int Places = 3, LimitBeforeTheFirst = 74;
  for (int place = 1; place <= Places; ++place)
    if (me.level >= me.world->tables["Limit"][LimitBeforeTheFirst + place].Int("level") &&
        std::ranges::count(PetsOf(me), place, &PKS_ZC_PET::EquipIndex) == 0)
      return place;
  return NoPetPlace;
}

void SendToFight(Player& me, const PKS_CZ_PET_FIGHTING& m) {
  PKS_ZC_PET* pet = FindPet(me, m.Uid);
  const int place = m.IsFighting ? FreePlaceToFight(me) : NoPetPlace;
  if (!pet || (m.IsFighting && (place == NoPetPlace || pet->EquipIndex != NoPetPlace)))
    return RefusePet<PKS_ZC_PET_FIGHTING>(me);
  pet->EquipIndex = place;
  TellPet(me, *pet);
  me.Send(PKS_ZC_PET_FIGHTING{.TypeId = pet->TypeId});
}

void SendToAssist(Player& me, const PKS_CZ_PET_HELP& m) {
  PKS_ZC_PET* pet = FindPet(me, m.Uid);
  const auto places = std::ranges::count_if(me.world->tables["PetBattleHelp"].rows,
                                            [&](auto& place) { return me.level >= place.Int("level"); });
  if (!pet || (m.IsHelp && std::ranges::count(PetsOf(me), Assisting, &PKS_ZC_PET::HelpIndex) >= places))
    return RefusePet<PKS_ZC_PET_HELP>(me);
  pet->HelpIndex = m.IsHelp ? Assisting : NoPetPlace;
  TellPet(me, *pet);
  me.Send(PKS_ZC_PET_HELP{.TypeId = pet->TypeId});
}

void PetHasGrown(Player& me, const PKS_ZC_PET& pet) {
  TellPet(me, pet);
  Did(me, {.what = "PET", .id = pet.TypeId});
}

// A pet can eat until it reaches the end of the player's own level.
void FeedWithFood(Player& me, const PKS_CZ_PET_GAIN_EXP& m) {
  PKS_ZC_PET* pet = FindPet(me, m.Uid);
  const PKS_ZC_ITEM* food = FindItem(me, m.ItemUid);
  const int each = food ? me.world->tables["Card"][food->type_id].Int("PetEXP") : 0;
  const int top = PetExperienceUpTo(me, me.level);
  if (!pet || each <= 0 || m.ItemNum <= 0 || pet->Strengthen->Exp >= top || !TakeItem(me, m.ItemUid, m.ItemNum))
    return RefusePet<PKS_ZC_PET_GAIN_EXP>(me);
  int& experience = pet->Strengthen->Exp;
  experience = std::min(top, experience + each * m.ItemNum);
  while (pet->Level < me.level && experience >= PetExperienceUpTo(me, pet->Level)) ++pet->Level;
  me.Send(PKS_ZC_PET_GAIN_EXP{.Num = m.ItemNum});
  PetHasGrown(me, *pet);
}

void FeedWithPets(Player& me, const PKS_CZ_PET_GAIN_REINFORCE_EXP& m) {
  using Answer = PKS_ZC_PET_GAIN_REINFORCE_EXP;
  PKS_ZC_PET* pet = FindPet(me, m.Uid);
  if (!pet || m.PetUids.empty() || !PetRow(me, pet->TypeId).Int("UpgradeNext")) return RefusePet<Answer>(me);
  int gain = 0, gold = 0;
  for (const auto uid : m.PetUids) {
    const PKS_ZC_PET* eaten = FindPet(me, uid);
    if (!eaten || eaten == pet || !IsIdle(*eaten) || std::ranges::count(m.PetUids, uid) > 1)
      return RefusePet<Answer>(me);
    gain += GradeOf(me, *eaten).Int("ExchangeNum") + eaten->Strengthen->ReiforceExp;
    gold += static_cast<int>(GradeOf(me, *eaten).Float("GoldCost") * GradeOf(me, *pet).Float("CostParam"));
  }
  if (!Pay(me, Gold, gold)) return RefusePet<Answer>(me);
  RemovePets(me, m.PetUids);

  pet = FindPet(me, m.Uid);
  const int kind = pet->TypeId;
  int& experience = pet->Strengthen->ReiforceExp;
  experience += gain;
  while (const int next = PetRow(me, pet->TypeId).Int("UpgradeNext")) {
    if (experience < GradeOf(me, *pet).Int("UpgradeCost")) break;
    experience -= GradeOf(me, *pet).Int("UpgradeCost");
    pet->TypeId = next;
  }
  const Answer answer{.Num = gain, .TypeId = pet->TypeId};
  if (answer.TypeId != kind && PetRow(me, answer.TypeId).Int("Quality") >= Orange)
    TellNews(*me.world, News::PetImproved, {me, answer.TypeId});
  PetHasGrown(me, *pet);
  me.Send(answer);
}

bool HasAllStars(const PKS_ZC_PET& pet) { return pet.Strengthen->StarLevel % StarsOfAForm == 0; }

void RaisePetStar(Player& me, const PKS_CZ_PET_RAISE_STAR& m) {
  PKS_ZC_PET* pet = FindPet(me, m.Uid);
  if (!pet || HasAllStars(*pet)) return RefusePet<PKS_ZC_PET_RAISE_STAR>(me);
  const Row& step = me.world->tables["PetRaiseStar"][pet->Strengthen->StarLevel];
  if (!Pay(me, {{Gold, step.Int("Cost")}, {step.Int("ItemID"), step.Int("Num")}}))
    return RefusePet<PKS_ZC_PET_RAISE_STAR>(me);
  const int stars = ++pet->Strengthen->StarLevel;
  PetHasGrown(me, *pet);
  me.Send(PKS_ZC_PET_RAISE_STAR{.Num = stars});
}

void HatchPet(Player& me, const PKS_CZ_PET_REINCARNATION& m) {
  const PKS_ZC_PET* before = FindPet(me, m.Uid);
  const Row& row = PetRow(me, before ? before->TypeId : 0);
  if (!row.Int("RevivalNext") || !HasAllStars(*before)) return RefusePet<PKS_ZC_PET_REINCARNATION>(me);
  auto usedUp = SparePets(me, row.Int("Reborn1"), m.Uid);
  const Row& config = me.world->tables["PetConfig"][1];
  const std::string round = row.Int("RevivalType") == 0 ? "1" : "2";
  const Amounts price{{Gold, config.Int("PetHatchGold" + round)},
                      {config.Int("PetHatchID" + round), config.Int("PetHatchCnt" + round)}};
  if (usedUp.Count() < row.Int("Reborn1Num") || !Pay(me, price)) return RefusePet<PKS_ZC_PET_REINCARNATION>(me);
  usedUp.resize(row.Int("Reborn1Num"));
  RemovePets(me, usedUp);

  PKS_ZC_PET& pet = *FindPet(me, m.Uid);
  pet.TypeId = row.Int("RevivalNext");
  ++pet.Strengthen->StarLevel;  // the first of the next round
  PetHasGrown(me, pet);
  TellNews(*me.world, News::PetHatched, {me, row.Id(), pet.TypeId});
  me.Send(PKS_ZC_PET_REINCARNATION{.TypeId = row.Int("RevivalNext")});
}

// The pet has died in a dungeon that the game runs itself.
void PetHasFallen(Player& me, const PKS_CZ_PET_ON_DEAD& m) {
  if (PKS_ZC_PET* pet = FindPet(me, m.Uid)) pet->DeadTime = me.world->Clock().ToString();
}

void RevivePet(Player& me, const PKS_CZ_PET_REVIVE& m) {
  constexpr int EarlyPrice = 10, Slack = 5;  // the game has noted the death a moment earlier
  PKS_ZC_PET* pet = FindPet(me, m.Uid);
  if (!pet || pet->DeadTime.empty()) return RefusePet<PKS_ZC_PET_REVIVE>(me);
  const double rested = (me.world->Clock() - base::DateTime::Parse(pet->DeadTime)).TotalSeconds() + Slack;
  if (m.IsDiamond ? !Pay(me, Diamonds, EarlyPrice) : rested < me.world->tables["PetConfig"][1].Int("ReviveTime"))
    return RefusePet<PKS_ZC_PET_REVIVE>(me);
  pet->DeadTime = "";
  me.Send(PKS_ZC_PET_REVIVE{.PetUid = m.Uid});
}

// --- moments

// Those that fight or assist come first. Pets that don't fit into the list follow in messages of their own.
void ListPets(Player& me) {
  std::vector<PKS_ZC_PET> all = PetsOf(me);
  std::ranges::stable_partition(all, [](auto& pet) { return !IsIdle(pet); });
  const std::span pets(all);
  const auto some = pets.first(std::min(pets.size(), PetsAtOnce));
  me.Send(Completed(me, PKS_ZC_PET_LIST{.PcUid = me.Uid(),
                                        .Pets = {some.begin(), some.end()},
                                        .PcCreateTime = me.character->born.ToString(),
                                        .LegendPetState = ""}));
  TellPets(me, pets.subspan(some.size()));
}

// Those that assist lend their attributes; those that fight add to the power.
void AddPetNumbers(Player& me, Numbers& numbers) {
  for (auto& pet : PetsOf(me)) {
    const Row& row = PetRow(me, pet.TypeId);
    if (pet.EquipIndex != NoPetPlace)
      numbers.power += 2 * row.Int("PRO_ATK") + 12 * pet.Level + 8 * pet.Strengthen->StarLevel;
    if (pet.HelpIndex != Assisting) continue;
    for (auto& lent : base::Split(row.Text("HelpNature"), "|"))
      if (const auto pair = base::SplitInts(lent, ":"); pair.size() == 2)
        numbers.Add(me.world->tables["NatureORM"][pair[0]].Name(), pair[1]);
  }
}

void AddGrownPet(Player& me, int type, int level, int stars, int place = NoPetPlace) {
  PKS_ZC_PET& pet = AddPet(me, type);
  pet.Level = level;
  pet.EquipIndex = place;
  pet.Strengthen =
      PKS_ZC_PET_STRENGTHEN{.StarLevel = stars,
                            .Exp = (2 * PetExperienceUpTo(me, level - 1) + 3 * PetExperienceUpTo(me, level)) / 5,
                            .ReiforceExp = GradeOf(me, pet).Int("UpgradeCost") * (level % 5 + 1) / 7};
}

// Its dragon is one star short of hatching, a place to fight is free, and the owl's pieces are complete.
void VeteransPets(Player& me) {
  AddGrownPet(me, 40002006, 48, 39, 1);
  AddGrownPet(me, 40009109, 52, 57, 2);
  AddGrownPet(me, 40012008, 45, 13);
  AddGrownPet(me, 40010005, 36, 8);
  AddGrownPet(me, 40032004, 27, 6);
  AddGrownPet(me, 40007003, 21, 3);
  AddGrownPet(me, 40033003, 18, 2);
  AddGrownPet(me, 40006002, 12, 1);
  AddGrownPet(me, 40001002, 10, 1);
  Give(me, {{40002005, 1}, {40001001, 2}, {40003001, 2}, {40004001, 2}, {40005001, 3}, {40006001, 1}});
  Give(me, {{40908001, 34}, {40911001, 46}, {40912001, 12}, {40902001, 28}, {40907001, 9}, {40901001, 6}});
  Give(me, {{31401, 60}, {31402, 40}, {31403, 15}, {61101, 40}, {61102, 12}});
}

void CompanionsPets(Player& me) {
  constexpr int Types[] = {40001003, 40002005, 40007004, 40008004, 40009006, 40010005, 40032004, 40011008};
  for (int place = 1; place <= 1 + me.level / 25; ++place)
    AddGrownPet(me, Types[(me.Uid() + 3 * place) % std::ssize(Types)], me.level, 1 + me.level / 3, place);
}

const Holding petHolding{{.is = IsPetOrPiece, .held = CountPets, .change = ChangePets}};
const Answers petAnswers{CallFromPieces, SendToFight, SendToAssist, FeedWithFood, FeedWithPets,
                         RaisePetStar,   HatchPet,    PetHasFallen, RevivePet};
const Feature petFeature{
    {.veteran = VeteransPets, .companion = CompanionsPets, .numbers = AddPetNumbers, .entersWorld = ListPets}};

}  // namespace

std::vector<PKS_ZC_PET>& PetsOf(Player& player) { return kennels(player).pets; }

std::vector<PKS_ZC_PET> FightersOf(Player& player) {
  std::vector<PKS_ZC_PET> fighters;
  for (auto& pet : PetsOf(player))
    if (pet.EquipIndex != NoPetPlace) fighters.push_back(pet);
  std::ranges::sort(fighters, {}, &PKS_ZC_PET::EquipIndex);
  return fighters;
}

void TellPet(Player& player, const PKS_ZC_PET& pet) { player.Send(PKS_ZC_UPDATE_PET_LIST{.Pets = {pet}}); }

}  // namespace practice
