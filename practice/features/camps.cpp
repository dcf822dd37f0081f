// The two camps: joining one, going over to the other, and the totems, which make their chargers stronger.
#include "practice/camps.h"

#include "base/text.h"
#include "net/messages/actors.h"
#include "net/messages/camps.h"
#include "practice/company.h"
#include "practice/feature.h"
#include "practice/ledger.h"
#include "practice/looks.h"
#include "practice/numbers.h"
#include "practice/quests.h"

namespace practice {

// Holds what the camps share: the order of members by prestige, on which ranks, celebrities and
// elections rest, and the totems, whose charges become a player's numbers. The order is built anew
// from everybody at each call, with equals left in the order Everybody gave. JoinCamp and GoOver
// change the camp itself and then send the new looks, while Charge moves a totem up one row in its
// table, from which both the next price and the strength are read.
std::vector<Player*> CampByPrestige(World& world, int camp) {
  auto members = Everybody(world);
  std::erase_if(members, [&](Player* one) { return one->character->camp != camp; });
  std::ranges::stable_sort(members, std::greater(), [](Player* one) { return one->Currency(Prestige); });
  return members;
}

// Ranks count from 1. A result of 0 means no camp, or a player whom Everybody doesn't list.
int RankInCamp(Player& player) {
  if (!player.character->camp) return 0;
  const auto members = CampByPrestige(*player.world, player.character->camp);
  const auto found = std::ranges::find(members, player.Uid(), &Player::Uid);
  return found == members.end() ? 0 : static_cast<int>(found - members.begin()) + 1;
}

bool IsCelebrity(Player& player) {
  const int rank = RankInCamp(player);
  // The bound itself is excluded: with a CelebrityRank of 10, ranks 1 to 9 are celebrities.
  return rank >= 1 && rank < player.world->tables["CampConfig"][1].Int("CelebrityRank");
}

namespace {

struct Totems {
  // Totem n is at index n - 1. Each number is also the row of CampTotemCharged that applies.
  std::vector<int> charges{0, 0, 0, 0};
  KEEP(charges)
};
const Kept<Totems> totems("Totems");

constexpr int AskAboutFamilies = 2011;  // a quest

void JoinCamp(Player& me, const PKS_CZ_JOININ_CAMP& m) {
  World& world = *me.world;
  // A CampId of 0 is valid and leaves the choice to the server.
  if (me.character->camp || m.CampId < 0 || m.CampId > 2) return me.Send(PKS_ZC_JOININ_CAMP{.Result = false});
  // Counted before the player joins. If both are equally large, it is Royal.
  const int smaller = CampByPrestige(world, Freedom).size() < CampByPrestige(world, Royal).size() ? Freedom : Royal;
  me.character->camp = m.CampId ? m.CampId : smaller;
  if (!m.CampId) Give(me, Diamonds, world.tables["CampConfig"][1].Int("RandomReward"));
  me.Send(PKS_ZC_JOININ_CAMP{.Result = true, .CampId = me.character->camp});
  TellLooks(me);
  ShowAnew(me);
  GiveQuest(me, AskAboutFamilies);
}

void GoOver(Player& me, const PKS_CZ_REPLACE_CAMP&) {
  using Result = PKS_ZC_REPLACE_CAMP::RESULT;
  int& camp = me.character->camp;
  // Holds the camp by reference, so a refusal reports the old camp and a success the new one.
  auto answer = [&](Result result) { me.Send(PKS_ZC_REPLACE_CAMP{.Result = result, .CampId = camp}); };
  if (camp && LeaderOf(*me.world, camp)->Uid() == me.Uid()) return answer(Result::IS_LEADER);
  if (me.character->family) return answer(Result::IN_FAMILY);
  // The price comes after the other checks, so that a leader or a member of a family is refused
  // without paying.
  if (!Pay(me, Diamonds, me.world->tables["CampConfig"][1].Int("ReplaceCost"))) return answer(Result::NO_DIAMOND);
  camp = camp == Freedom ? Royal : Freedom;
  answer(Result::SUCCESS);
  TellLooks(me);
  ShowAnew(me);
}

// --- totems

constexpr int FullTotem = 200;

Amounts ChargeCost(Player& me, int totem) {
  // The row of the present charges holds the price of the next one, so this must be read before
  // the number goes up.
  const Row& row = me.world->tables["CampTotemCharged"][totems(me).charges.at(totem - 1)];
  Amounts cost;
  // Four items, the same number of each. Totem 2 reads the columns Id21 to Id24.
  for (int slot = 1; slot <= 4; ++slot)
    cost.push_back({row.Int("Id" + std::to_string(totem * 10 + slot)), row.Int("Num")});
  return cost;
}

void Charge(Player& me, const PKS_CZ_TOTEM_CHARGED& m) {
  using Result = PKS_ZC_TOTEM_CHARGED::RESULT;
  const bool possible =
      me.character->camp && m.TotemId >= 1 && m.TotemId <= 4 && totems(me).charges.at(m.TotemId - 1) < FullTotem;
  // ChargeCost runs only for a valid totem below FullTotem, because at() throws for others.
  if (!possible || !Pay(me, ChargeCost(me, m.TotemId)))
    return me.Send(PKS_ZC_TOTEM_CHARGED{.Result = Result::FAIL, .TotemId = m.TotemId});
  me.Send(PKS_ZC_TOTEM_CHARGED{
      .Result = Result::SUCCESS, .TotemId = m.TotemId, .Num = ++totems(me).charges[m.TotemId - 1]});
}

void AddTotems(Player& me, Numbers& numbers) {
  int totem = 0;
  for (const int charges : totems(me).charges) {
    // Totems count from 1 in the column names, hence the increment before use. A cell such as
    // 3:50|7:20 adds 50 to the number named in row 3 of NatureORM and 20 to that in row 7.
    const std::string& cell = me.world->tables["CampTotemCharged"][charges].Text("Nature" + std::to_string(++totem));
    for (auto& entry : base::Split(cell, "|"))
      if (const auto fields = base::SplitInts(entry, ":"); fields.size() == 2 && fields[1] > 0)
        numbers.Add(me.world->tables["NatureORM"][fields[0]].Name(), fields[1]);
  }
}

void ShowCamp(Player& me, PKS_ZC_CHARACTER_INFO& looks) {
  if (!me.character->camp || me.Wanders()) return;
  const auto& charges = totems(me).charges;
  looks.Totem1 = charges.at(0);
  looks.Totem2 = charges.at(1);
  looks.Totem3 = charges.at(2);
  looks.Totem4 = charges.at(3);
  looks.IsFamous = IsCelebrity(me);
  looks.IsCampLeader = LeaderOf(*me.world, me.character->camp)->Uid() == me.Uid();
}

void VeteransCamp(Player& me) {
  me.character->camp = Freedom;
  totems(me).charges = {62, 48, 30, 12};
  // The charges are set first, so the gift is four times the price found in row 62 for totem 1.
  Give(me, Times(ChargeCost(me, 1), 4));
}

void CompanionsCamp(Player& one) {
  // The uid decides, so companions spread over both camps and one who has a camp keeps it.
  if (!one.character->camp) one.character->camp = Freedom + one.Uid() % 2;
  // The uid also spreads the prestige. Level 30 and uid 100 give 1800 + 3700 % 900 = 1900.
  Give(one, Prestige, one.level * one.level * 2 + one.Uid() * 37 % 900);
}

const Answers answers{JoinCamp, GoOver, Charge};
const Additions additions{ShowCamp};
const Feature feature{{.veteran = VeteransCamp, .companion = CompanionsCamp, .numbers = AddTotems}};

}  // namespace
}  // namespace practice
