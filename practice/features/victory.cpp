// Stars, chests, and the cards that are turned after a victory: the first for nothing, the others for a price.
#include "practice/victory.h"

#include <bit>

#include "base/text.h"
#include "net/messages/dungeons.h"
#include "practice/feature.h"
#include "practice/mail.h"

namespace practice {
namespace {

struct Cards {
  std::vector<int> faceDown;
  int turned = 0;
  int prices = 0;  // the row of DungeonLotteryConfig
  KEEP(faceDown, turned, prices)
};
const Kept<Cards> cardsOf("PrizeCards");

int TakeCard(Player& me) {  // any of those that lie face down
  std::vector<int>& faceDown = cardsOf(me).faceDown;
  const auto card = faceDown.begin() + me.world->chance.Index(0, static_cast<int>(faceDown.size()));
  const int prize = *card;
  faceDown.erase(card);
  return prize;
}

void Turn(Player& me, const PKS_CZ_DUNGEON_LOTTERY& m) {
  Cards& cards = cardsOf(me);
  if (m.step <= cards.turned) return;  // after a lost connection the game asks again for what it has got
  const auto prices = base::Split(me.world->tables["DungeonLotteryConfig"][cards.prices].Text("cost"), "|");
  const auto step = static_cast<std::size_t>(cards.turned);
  if (cards.faceDown.empty() || step >= prices.size() || !Pay(me, Roll(me, prices[step]))) return;
  const int prize = TakeCard(me);
  me.Send(PKS_ZC_DUNGEON_LOTTERY_REWARD{.itemId = prize, .step = ++cards.turned});
  Give(me, prize, 1);
}

// A player who leaves before turning the free card gets it by mail.
void ClearTable(Player& me) {
  if (const Cards& cards = cardsOf(me); cards.turned == 0 && !cards.faceDown.empty())
    SendMail(
        me,
        {"冒险者公会", "没有翻开的奖励", "你走得太急，桌上的牌还没有翻。我们替你翻开了一张。", {{TakeCard(me), 1}}});
  cardsOf(me) = {};
}

const Answers answers{Turn};
const Feature feature{{.leaves = ClearTable}};

}  // namespace

int Stars::Count() const { return std::popcount(static_cast<unsigned>(mask)); }

std::string Stars::State() const {
  std::string state;
  for (int star = 0; star < 3; ++star) state += mask >> star & 1 ? '1' : '0';
  return state;
}

Amounts ReadChest(const Row& chest) {
  Amounts contents;
  for (const auto& entry : base::Split(chest.Text("Reward_Preview"), "|", base::EmptyParts::Drop))
    if (const auto parts = base::SplitInts(entry, ":"); parts.size() > 3) contents.push_back({parts[0], parts[3]});
  return contents;
}

void DealPrizeCards(Player& player, const Row& stage) {
  constexpr int Prizes[4][3] = {// one of each row
                                {31001, 31002, 50004},
                                {71000, 71010, 71020},
                                {64001, 64101, 64201},
                                {31101, 31102, 31301}};
  Cards& cards = cardsOf(player) = {.prices = stage.Int("storeGroup")};
  for (const auto& alike : Prizes) cards.faceDown.push_back(alike[player.world->chance.Index(0, 3)]);
  ShowPrizeCards(player);
}

void ShowPrizeCards(Player& player) {
  const auto& prizes = cardsOf(player).faceDown;
  player.Send(PKS_ZC_DUNGEON_LOTTERY_LIST{.itemList = {prizes.begin(), prizes.end()}});
}

}  // namespace practice
