// Monster cards: wearing and upgrading them, the tavern that sells them, and packs of them.
#include "net/messages/monster_cards.h"

#include "base/text.h"
#include "net/messages/items.h"
#include "practice/feature.h"
#include "practice/ledger.h"
#include "practice/mounts.h"

namespace practice {
namespace {

// StageStep splits a card id into stage and number, so 15006 is number 6 of stage 15. TradesBought
// is the key of a counter, not an amount.
constexpr int CardSlots = 6, NotWorn = -1, StageStep = 1000, DailyTrades = 5, TradesBought = 21;

struct Album {
  std::map<int, PKS_ZC_MONSTERCARD_ITEM> cards;  // by race, which is also the uid
  int trades = DailyTrades;
  int hunter = 1;        // 1 to 5; 6 and 7 were invited
  std::vector<int> box;  // three plain cards and a special one
  KEEP(cards, trades, hunter, box)
};
const Kept<Album> albums("MonsterCards");

// An id that the table lacks comes back as a row whose Id() is 0; heldCards and nextOf rely on
// that.
const Row& CardStage(Player& me, int id) { return me.world->tables["MonsterCard"][id]; }
const Row& TavernPrices(Player& me) { return me.world->tables["TavernConfig"][1]; }
// The uids come from the client's messages, so null, for a card that the player doesn't own, is an
// ordinary answer that callers must handle.
PKS_ZC_MONSTERCARD_ITEM* CardWithUid(Player& me, int uid) {
  const auto found = albums(me).cards.find(uid);
  return found == albums(me).cards.end() ? nullptr : &found->second;
}

// Worn and unworn cards are separate lists for the client, so the card enters one and its uid
// leaves the other. CardSlot decides which, so it has to be set before this call.
void TellCard(Player& me, const PKS_ZC_MONSTERCARD_ITEM& card) {
  if (card.CardSlot == NotWorn)
    me.Send(PKS_ZC_MONSTERCARD_UPDATE{.CardList = {card}, .EquipRemoveList = {card.CardUid}});
  else me.Send(PKS_ZC_MONSTERCARD_UPDATE{.EquipList = {card}, .CardRemoveList = {card.CardUid}});
}
void PutCard(Player& me, PKS_ZC_MONSTERCARD_ITEM& card, int slot) {
  card.CardSlot = slot;
  TellCard(me, card);
}

// Of each race the best card stays; the others become its experience.
void AddCards(Player& me, int id, int count) {
  const int race = CardStage(me, id).Int("Race");
  if (count < 1) return;
  auto [entry, isNew] =
      albums(me).cards.try_emplace(race, PKS_ZC_MONSTERCARD_ITEM{.CardUid = race, .CardId = id, .CardSlot = NotWorn});
  PKS_ZC_MONSTERCARD_ITEM& card = entry->second;
  // Must be read before CardId is raised. If 2001 and 5001 are of one race, a player with 2001 who
  // gets three of 5001 ends with 5001, plus twice the ExchangeExp of 5001 and once that of 2001.
  // The slot isn't touched, so a worn card stays worn.
  const int lesser = std::min(card.CardId, id);
  card.CardId = std::max(card.CardId, id);
  card.CardExp += (count - 1) * CardStage(me, id).Int("ExchangeExp");
  if (!isNew) card.CardExp += CardStage(me, lesser).Int("ExchangeExp");
  TellCard(me, card);
}
// Lets Give hand out cards by their ids. A card counts as held, and only once, if the album has
// its race at whatever stage.
const Holding heldCards{
    {.is = [](World& world, int id) { return world.tables["MonsterCard"][id].Id() != 0; },
     .held = [](Player& me, int id) { return int{albums(me).cards.contains(CardStage(me, id).Int("Race"))}; },
     .change = AddCards}};

// --- the board

bool IsCardSlotOpen(Player& me, int slot) {
  // Slots 0 to 5 use the rows 26 to 31. Both the level and the job level must suffice.
  const Row& limit = me.world->tables["Limit"][26 + slot];
  return slot >= 0 && slot < CardSlots && me.level >= limit.Int("level") &&
         me.Job().Int("Level") >= limit.Int("joblevel");
}

void WearCards(Player& me, const PKS_CZ_MONSTERCARD_EQUIP& m) {
  auto result = PKS_ZC_MONSTERCARD_EQUIP::RESULT::Failed;
  // The two lists pair up by position. A pair that fails is skipped, and one good pair is enough
  // to answer Success.
  for (int i = 0; i < std::min(m.CardUids.Count(), m.CardSlots.Count()); ++i) {
    auto* card = CardWithUid(me, m.CardUids[i]);
    if (!card || !IsCardSlotOpen(me, m.CardSlots[i])) continue;
    // Empties the slot first, so that no two cards share it. A card that moves from slot 2 to slot
    // 4 just gets a new number, which frees slot 2.
    for (auto& [race, other] : albums(me).cards)
      if (other.CardSlot == m.CardSlots[i]) PutCard(me, other, NotWorn);
    PutCard(me, *card, m.CardSlots[i]);
    result = PKS_ZC_MONSTERCARD_EQUIP::RESULT::Success;
  }
  me.Send(PKS_ZC_MONSTERCARD_EQUIP{.Result = result});
}

void TakeCardOff(Player& me, const PKS_CZ_MONSTERCARD_UNEQUIP& m) {
  using enum PKS_ZC_MONSTERCARD_UNEQUIP::RESULT;
  auto* card = CardWithUid(me, m.CardUid);
  if (card) PutCard(me, *card, NotWorn);
  me.Send(PKS_ZC_MONSTERCARD_UNEQUIP{.Result = card ? Success : Failed});
}

// Up to the promised stage. Each step after the first costs what the stage reached so far asks for.
void UpgradeCards(Player& me, const PKS_CZ_MONSTERCARD_REINFORCE& m) {
  using enum PKS_ZC_MONSTERCARD_REINFORCE::RESULT;
  base::List<std::int32_t> raised;
  // Gives 0 after the last stage, which keeps a finished card out and ends the loop below.
  auto nextOf = [&](int id) { return CardStage(me, CardStage(me, id).Int("Next")).Id(); };
  for (int uid : m.CardUids) {
    auto* card = CardWithUid(me, uid);
    if (!card || !nextOf(card->CardId) || card->CardExp < CardStage(me, card->CardId).Int("GrowExp")) continue;
    // The first stage's cost is paid from CardExp but not from left. With 50 experience and costs
    // of 20, 45 and 60, the first step leaves CardExp at 30 and left at 5, so a second follows; it
    // brings CardExp to 0 and left to -55.
    int left = card->CardExp;
    do {
      // Charges for the stage that is being left, so CardId may change only afterwards. The floor
      // of 0 matters when left allows a step that CardExp can't fully pay.
      card->CardExp = std::max(card->CardExp - CardStage(me, card->CardId).Int("GrowExp"), 0);
      card->CardId = nextOf(card->CardId);
      left -= CardStage(me, card->CardId).Int("GrowExp");
    } while (left >= 1 && nextOf(card->CardId));
    TellCard(me, *card);
    raised.push_back(uid);
  }
  me.Send(PKS_ZC_MONSTERCARD_REINFORCE{.Result = raised.empty() ? FailedMaterial : Success, .CardUids = raised});
}

// --- the tavern

void TellTavern(Player& me) {
  me.Send(PKS_ZC_TAVERN_INFO{.DealNum = albums(me).trades, .InviteIndex = albums(me).hunter});
}

int AnyCardOfStage(Player& me, int stage) {
  // Counts the ids from 1000 to 1999 and takes it that each stage has as many cards, numbered from
  // 1. If there are 15, stage 4 gives 4001 to 4015.
  const auto races =
      std::ranges::count_if(me.world->tables["MonsterCard"].rows, [](auto& row) { return row.Id() / StageStep == 1; });
  return stage * StageStep + me.world->chance.Range(1, static_cast<int>(races));
}
int HandCardOver(Player& me, int id) {  // returns the card that the player has afterwards
  Give(me, id, 1);
  // Read from the album after giving, because AddCards may have kept a better card of that race
  // than the one handed over.
  return albums(me).cards[CardStage(me, id).Int("Race")].CardId;
}

// Later hunters have better cards; after a sale the next one may step forward, or the first again.
void DealACard(Player& me, const PKS_CZ_CARD_DEAL&) {
  using enum PKS_ZC_CARD_DEAL::RESULT;
  Album& album = albums(me);
  const bool invited = album.hunter > 5;
  // Stands before Pay, so a refusal costs no gold. Invited hunters need no trade.
  if (!invited && album.trades < 1) return me.Send(PKS_ZC_CARD_DEAL{.Result = FAIL_NUMBER_MAX});
  if (!Pay(me, Gold, me.world->tables["TavernDealExchangeRate"][album.hunter].Int("Num")))
    return me.Send(PKS_ZC_CARD_DEAL{.Result = FAIL_NO_DIAMOND});
  if (!invited) --album.trades;
  // The hunter's number is also the stage of the card, so this must come before the hunter
  // changes.
  const int card = HandCardOver(me, AnyCardOfStage(me, album.hunter));
  // Hunters 1 to 4 give way to the next one in three of four cases. Hunter 5 and the invited ones
  // are followed by the first.
  album.hunter = album.hunter < 5 && me.world->chance.Range(1, 4) > 1 ? album.hunter + 1 : 1;
  TellTavern(me);
  me.Send(PKS_ZC_CARD_DEAL{.Result = Success, .CardId = card});
}

void BuyATrade(Player& me, const PKS_CZ_ADD_DEALNUM&) {
  using enum PKS_ZC_ADD_DEALNUM::RESULT;
  const int bought = Held(me, TradesBought);
  // Each trade bought today moves on by one row: after two, the third row has the price. When
  // there is no such row, the day's limit is reached.
  const Row& price = me.world->tables["HunterValueExchangeRate"][bought + 1];
  auto result = Success;
  // Pay comes last in this chain, since it takes the diamonds as soon as it succeeds.
  if (albums(me).trades >= DailyTrades) result = FAIL_REST_COUNT_MAX;
  else if (!price.Id()) result = FAIL_NUMBER_MAX;
  else if (!Pay(me, Diamonds, price.Int("DiamondCost"))) result = FAIL_NO_DIAMOND;
  if (result == Success) {
    ++albums(me).trades;
    AddToCounter(me, TradesBought);
    TellTavern(me);
  }
  me.Send(PKS_ZC_ADD_DEALNUM{.Result = result});
}

void InviteAHunter(Player& me, const PKS_CZ_INVITE_HUNTER&) {
  using enum PKS_ZC_INVITE_HUNTER::RESULT;
  // An invited hunter stays until DealACard makes a sale, so a second invitation is refused before
  // it costs diamonds.
  if (albums(me).hunter > 5) return me.Send(PKS_ZC_INVITE_HUNTER{.Result = HUNTER_ID_ERROR});
  if (!Pay(me, Diamonds, TavernPrices(me).Int("InviteHunterNum")))
    return me.Send(PKS_ZC_INVITE_HUNTER{.Result = FAIL_NO_DIAMOND});
  albums(me).hunter = me.world->chance.Range(6, 7);
  TellTavern(me);
  me.Send(PKS_ZC_INVITE_HUNTER{.Result = Success});
}

const std::vector<int>& BoxOfCards(Player& me) {
  auto& box = albums(me).box;
  // Filled when first needed and then stored, so that a player draws from the cards that were
  // shown. A draw leaves the box as it is; a paid refresh empties it.
  if (box.size() != 4)
    box = {AnyCardOfStage(me, 4), AnyCardOfStage(me, 5), AnyCardOfStage(me, 7), AnyCardOfStage(me, 10)};
  return box;
}
void OpenCardBox(Player& me, const PKS_CZ_OPEN_TAVERN_BOX&) {
  const auto& box = BoxOfCards(me);
  me.Send(PKS_ZC_TAVERN_BOX_INFO{.SpecialCard = box[3], .Card1 = box[0], .Card2 = box[1], .Card3 = box[2]});
}
void RefreshCardBox(Player& me, const PKS_CZ_REFRESH_TAVERN_BOX&) {
  // OpenCardBox fills an emptied box anew. Without enough diamonds the old box is simply shown
  // again.
  if (Pay(me, Diamonds, TavernPrices(me).Int("RefreshNum"))) albums(me).box.clear();
  OpenCardBox(me, {});
}
void DrawFromCardBox(Player& me, const PKS_CZ_GET_TAVERN_BOX&) {
  using enum PKS_ZC_GET_TAVERN_BOX::RESULT;
  if (!Pay(me, Diamonds, TavernPrices(me).Int("GetBoxNum")))
    return me.Send(PKS_ZC_GET_TAVERN_BOX{.Result = FAIL_NO_DIAMOND});
  // 0 to 2, 3 to 5 and 6 to 8 give the three plain cards, and 9 alone the special one: three
  // chances in ten for each plain card, one for the special.
  const int drawn = BoxOfCards(me)[static_cast<std::size_t>(me.world->chance.Range(0, 9) / 3)];
  me.Send(PKS_ZC_GET_TAVERN_BOX{.Result = Success, .CardId = HandCardOver(me, drawn)});
}

// --- packs

// An item with a "CardStage" holds one card of that stage.
bool OpenCardPacks(Player& me, const PKS_CZ_ITEM_USE& m) {
  const PKS_ZC_ITEM* pack = FindItem(me, m.Uid);
  // The type is copied now because the item may be gone once TakeItem has run.
  const int type = pack ? pack->type_id : 0, stage = me.world->tables["Card"][type].Int("CardStage");
  if (stage < 1 || m.Num < 1 || !TakeItem(me, m.Uid, m.Num)) return false;
  Amounts found;
  // Each pack draws its own card. Equal cards are added up afterwards, so the client and Give get
  // the same summed list.
  for (int i = 0; i < m.Num; ++i) found.push_back({AnyCardOfStage(me, stage), 1});
  found = Summed(found);
  me.Send(PKS_ZC_ITEM_USE{.Ids = IdsOf(found), .Nums = CountsOf(found), .TypeId = type, .InstanceId = me.id});
  Give(me, found);
  Did(me, {.what = "USE", .id = type, .count = m.Num});
  return true;
}

// --- moments

void TellAlbum(Player& me) {
  PKS_ZC_MONSTERCARD_INFO all{.characterUid = me.Uid()};
  for (const auto& [race, card] : albums(me).cards)
    (card.CardSlot == NotWorn ? all.CardList : all.EquipList).push_back(card);
  me.Send(all);
  TellTavern(me);
}

// The cards have only buffs that raise an attribute by a share, some at the same cost to another. These count in
// every fight, also in those that the game works out by itself.
void AddCardBuff(Player& me, Numbers& numbers, int id, int level) {
  static constexpr struct {
    int id;
    const char *raises, *lowers = nullptr;
  } Buffs[] = {{9001, "PRO_HIT"},
               {9002, "PRO_ATK"},
               {9003, "PRO_CRIT"},
               {9005, "PRO_TENACITY"},
               {9006, "PRO_MAX_HP"},
               {9007, "PRO_DODGE"},
               {9008, "PRO_DEF"},
               {9010, "PRO_ATK", "PRO_HIT"},
               {9011, "PRO_CRIT", "PRO_HIT"},
               {9013, "PRO_DODGE", "PRO_TENACITY"},
               {9014, "PRO_CRIT", "PRO_DODGE"},
               {9015, "PRO_ATK", "PRO_DEF"},
               {9016, "PRO_DEF", "PRO_ATK"}};
  // One share per level, the first for level 1: from "10|20|30", level 2 takes 20. An id that
  // isn't in Buffs changes nothing.
  const auto shares = base::SplitInts(me.world->tables["Buff"][id].Text("ParamList"), "|");
  for (const auto& buff : Buffs) {
    if (buff.id != id) continue;
    const int share = shares.at(static_cast<std::size_t>(level - 1));
    numbers.shares[buff.raises] += share;
    if (buff.lowers) numbers.shares[buff.lowers] -= share;
  }
}

void AddCardNumbers(Player& me, Numbers& numbers) {
  // A set of two cards has 0 in its other four columns, and these must count as worn too.
  std::set<int> worn{0};  // 0 ends the list of a set
  for (const auto& [race, card] : albums(me).cards) {
    if (card.CardSlot == NotWorn) continue;
    worn.insert(card.CardId);
    const Row& stage = CardStage(me, card.CardId);
    std::size_t place = 0;
    for (const std::string_view column : {"Property1", "Property2", "Buff1", "Buff2"}) {
      const auto pair = base::SplitInts(stage.Text(column), ":");
      // Activate has one character per column, in the order of the loop: "1010" turns on Property1
      // and Buff1. place has to advance even for a column that is skipped.
      if (stage.Text("Activate").at(place++) != '1' || pair.size() != 2) continue;
      if (column.starts_with("Buff")) AddCardBuff(me, numbers, pair[0], pair[1]);
      else AddAttribute(me, numbers, pair[0], pair[1]);
    }
  }
  for (const Row& set : me.world->tables["MonsterCardCombination"].rows) {
    bool whole = true;
    // Compares whole card ids, not races, so the same monster at another stage doesn't complete
    // the set.
    for (int i = 1; i <= CardSlots; ++i)
      whole = whole && worn.contains(set.Int("MonsterCard" + std::to_string(i) + "ID"));
    const auto ids = base::SplitInts(set.Text("Property"), ":"), values = base::SplitInts(set.Text("Value"), ":");
    for (std::size_t i = 0; whole && i < ids.size(); ++i) AddAttribute(me, numbers, ids[i], values.at(i));
  }
}

void NewDayInTheTavern(Player& me) {
  // The hunter and the box carry over to the new day. Setting the counter back to 0 also brings
  // back the first price.
  albums(me).trades = DailyTrades;
  SetCounter(me, TradesBought, 0);
  TellTavern(me);
}

void FillVeteransAlbum(Player& me) {
  constexpr int RarePack = 31122;
  Give(me, RarePack, 2);
  for (int id : {2001, 8002, 11003, 5004, 9005, 15006, 10007, 4008, 7010}) AddCards(me, id, 1);
  auto& cards = albums(me).cards;
  cards[7].CardSlot = 0;
  // Puts these two above the experience that UpgradeCards asks for at their present stage.
  for (int race : {2, 4}) cards[race].CardExp = CardStage(me, cards[race].CardId).Int("GrowExp") + 20;
}

const Answers cardAnswers{WearCards,     TakeCardOff, UpgradeCards,   DealACard,       BuyATrade,
                          InviteAHunter, OpenCardBox, RefreshCardBox, DrawFromCardBox, OpenCardPacks};
const Feature cardFeature{
    {.veteran = FillVeteransAlbum, .newDay = NewDayInTheTavern, .numbers = AddCardNumbers, .entersWorld = TellAlbum}};

}  // namespace
}  // namespace practice
