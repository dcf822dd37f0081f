/*
 * Groups the inventory by item type for the bag's screens and works out selling, recommendations,
 * room and icon frames. InitPackage rebuilds cardDic from inven. The lists chosen by a test and
 * the treasure lookups read that copy, so they see the state of the last rebuild, while
 * recommendations and room counts walk inven itself. Requests store a callback before they are
 * sent, and the reply handlers pass the answer to it or to curCard.
 */
#include "player/bag.h"

#include "base/number.h"
#include "config/color.h"
#include "config/data_list_manager.h"
#include "config/rows.h"
#include "engine/widgets/sprite.h"
#include "features/items/panel_package_new.h"
#include "features/mounts/pet_info.h"
#include "net/messages/items.h"
#include "net/requests/items.h"
#include "player/actor_info.h"
#include "player/card_info.h"
#include "player/currencies.h"
#include "player/player.h"
#include "ui/ui.h"

namespace PLAYER {
namespace {

using namespace Share;
// There is one place for each kind of reply: a second request before the answer replaces the first
// one's callback.
ReplyTo<PKS_ZC_CARD_REMOVE> callbackSellAll;
ReplyTo<PKS_ZC_ADD_INVENTORY_COUNT> callbackPack;

// The cards of all groups for which the test holds.
CardList Those(const auto& test) {
  CardList list;
  for (auto& [type, cards] : cardDic)
    for (auto& card : cards)
      if (test(*card)) list.push_back(card);
  return list;
}
const CardList& Group(int type) {
  // Static, because the function returns a reference that must outlive the call when the type has
  // no group.
  static const CardList none;
  auto group = cardDic.Find(type);
  return group ? *group : none;
}
bool IsTreasure(const CardInfo& card) { return card.ItemType == Share::MaterialKind::Treasure; }
bool TakesRoom(const CardInfo& card) { return !card.IsEquipped() && card.Type != Fashion; }

void InvalidateBag() {
  if (auto bag = UI::GetPanelExist<Panel_PackageNew>()) bag->Invalidate();
}

}  // namespace

OrderedMap<int, CardList> cardDic;

void InitPackage() {
  // Comes before the grouping, since each group takes its cards in the order in which inven is
  // walked.
  SortCardByOrder();
  cardDic.Clear();
  // Only worn equipment is left out; worn cards of other types stay in their groups.
  for (auto& [uid, card] : inven)
    if (card->Type != Equipment || !card->IsEquipped()) cardDic[card->Type].push_back(card);
  // Stable, so worn and unworn fashion each keep their order.
  if (auto fashion = cardDic.Find(Fashion))
    std::stable_partition(fashion->begin(), fashion->end(), [](auto& card) { return card->IsEquipped(); });
}

CardList DecomposableList() {
  return Those([](auto& card) { return card.CanDecompose(); });
}
CardList ComposableList() {
  return Those([](auto& card) { return card.CanCompose(); });
}
CardList ComposableList(bool isJewel) {
  return Those([&](auto& card) { return card.CanCompose() && card.IsJewel() == isJewel; });
}
CardList SellList() {
  return Those([](auto& card) { return card.CanSell(); });
}
// With nothing worn in that place any piece counts as better; an equal score doesn't.
static bool IsBetterThanWorn(const CardInfo& piece) {
  auto worn = GetEquippedCard(piece.ItemType);
  return !worn || piece.EquipScore() > worn->EquipScore();
}
bool IsPlainPiece(const CardInfo& card) {
  // A piece for an empty place is never plain, whatever its quality, because IsBetterThanWorn
  // holds for it.
  return card.Type == Equipment && card.Quality() < COLOR_CARD::Purple && !IsBetterThanWorn(card);
}
CardList GetSellEquip() {
  constexpr int junk = 102;
  return Those([](auto& card) { return IsPlainPiece(card) || (card.Type == Consumable && card.ItemType == junk); });
}

// For each slot this finds the unworn pieces with the highest EquipScore above the worn one, with
// PowerScore deciding between equals. Pieces that tie in both are all returned. With 100 worn and
// candidates of (120, 50), (120, 60) and (120, 60), the last two remain.
List<std::uint64_t> GetRecommendList() {
  constexpr int pieces = 6;
  List<std::uint64_t> best;
  for (int slot = 0; slot < pieces; ++slot) {
    auto worn = GetEquippedCard(slot);
    int kind = worn ? worn->ItemType : slot;
    // The lowest int lets the first candidate win even with a negative score when the slot is
    // empty.
    std::pair<int, int> top{std::numeric_limits<int>::min(), 0};
    std::vector<std::uint64_t> equal;
    for (auto& [uid, card] : inven) {
      if (card->Type != Equipment || card->ItemType != kind) continue;
      int score = card->EquipScore();
      // Drops hopeless pieces before PowerScore has to be worked out.
      if ((worn && score <= worn->EquipScore()) || score < top.first) continue;
      std::pair<int, int> scores{score, card->PowerScore()};
      if (scores < top) continue;
      // A strictly better pair discards the earlier ties; an equal one joins them.
      if (scores > top) equal.clear();
      top = scores;
      equal.push_back(uid);
    }
    best.insert(best.end(), equal.begin(), equal.end());
  }
  return best;
}

int GetTreasureCount() {
  // Regroups first, so the count is current. GetTreasure doesn't, and reads the groups as they
  // are.
  InitPackage();
  int count = 0;
  for (auto& card : Group(Consumable))
    if (IsTreasure(*card)) count += card->pileNum;
  return count;
}
Shared<CardInfo> GetTreasure() {
  for (auto& card : Group(Consumable))
    if (IsTreasure(*card) && card->pileNum > 0 && card->LevelCondition()) return card;
  return nullptr;
}

void SortList(CardList& list) {
  std::stable_sort(list.begin(), list.end(), [](auto& a, auto& b) {
    if (a->Type == Fashion && b->Type == Fashion) return a->IsEquipped() && !b->IsEquipped();
    return a->Order < b->Order;
  });
}

int PackCntMax() {
  constexpr int places = 5;  // of each expansion
  // An initial limit of 50 with 4 expansions gives 50 + 5 * 4 = 70 places.
  return ConstConfig().GetInt("InitialBagLimit") + places * HeldCoin(CurrenciesType::InventoryMaxCount);
}
int GetPackgeItemCnt() {
  int count = 0;
  for (auto& [uid, card] : inven) count += TakesRoom(*card);
  return count;
}
bool CheckPackageVolume(int count) { return GetPackgeItemCnt() + count <= PackCntMax(); }
// One held card of the same type_id is enough even in a full bag; otherwise a place must be free.
bool IsRestPackageEnough(const CardInfo& target) {
  for (auto& [uid, card] : inven)
    if (TakesRoom(*card) && card->type_id == target.type_id) return true;
  return GetPackgeItemCnt() < PackCntMax();
}
// The VIP limit is compared with all places, the initial ones included, not with the number of
// expansions.
bool CanBuyPack() { return PackCntMax() < Actor_Info::VIPData().GetInt("InventoryMaxCount"); }

int PackNeedCert() {
  auto prices = DataListManager::inst.GetDataList("InventoryExchangeRate");
  if (!prices) return 0;
  // Prices are keyed by the number of the expansion, so with 4 held the row 5 is wanted.
  Row next = prices->Get(HeldCoin(CurrenciesType::InventoryMaxCount) + 1);  // else the last row counts
  return (next ? next : prices->GetByIndex(prices->Count() - 1)).GetInt("VolumeCost");
}
int PackCertCnt() { return HeldCount(ConstConfig().GetInt("VolumeExpansionId")); }
int NeedDiamond() {
  // In 64 bits, so that the product can't overflow before Saturate brings it back to int. Needing
  // 10 and holding 4 at 20 diamonds each costs 6 * 20 = 120; holding 12 gives -40.
  std::int64_t missing = std::int64_t{PackNeedCert()} - PackCertCnt();
  return Saturate(missing * ConstConfig().GetInt("VolumeExpansionDiamond"));
}

void PackBuy(ReplyTo<PKS_ZC_ADD_INVENTORY_COUNT> done) {
  callbackPack = std::move(done);
  NET::GAME_REQ::Request_PackBuy();
}
void OnPackBuy(const PKS_ZC_ADD_INVENTORY_COUNT& m) {
  // Calls a copy, so the answer may start another purchase and replace callbackPack while it runs.
  auto answer = callbackPack;
  answer(m);
}

void Sell(const CardList& cards, ReplyTo<PKS_ZC_CARD_REMOVE> done) {
  List<std::uint64_t> uids;
  for (auto& card : cards) uids.push_back(card->uid);
  callbackSellAll = std::move(done);
  NET::GAME_REQ::ItemSell(uids);
}
void OnSell(const PKS_ZC_CARD_REMOVE& m) {
  // A set curCard takes the reply for itself, and the callback given to Sell then hears nothing.
  // The local copy keeps hold of the card if its handler changes curCard.
  if (auto card = curCard) card->OnSell(m);
  else OnSellAll(m);
}
void OnSellAll(const PKS_ZC_CARD_REMOVE& m) {
  auto answer = callbackSellAll;
  answer(m);
}
void OnEquip(const PKS_ZC_CARD_EQUIP& m) {
  // Regroups before the card's handler runs, so that cardDic already shows the change there.
  InitPackage();
  if (auto card = curCard) card->OnEquip(m);
  InvalidateBag();
}
void OnUnequip(const PKS_ZC_CARD_UNEQUIP& m) {
  InitPackage();
  if (auto card = curCard) card->OnUnequip(m);
  InvalidateBag();
}
void OnAssembly(const PKS_ZC_EQUIP_MOSAIC& m) {
  if (auto card = curCard) card->OnAssembly(m);
}
void OnDisassembly(const PKS_ZC_EQUIP_EXCISE& m) {
  if (auto card = curCard) card->OnDisassembly(m);
}
void OnPunch(const PKS_ZC_EQUIP_PUNCH& m) {
  if (auto card = curCard) card->OnPunch(m);
}

// --- frames

namespace {
// The order is that of the columns in Frames.
enum Look { Item, Piece, Mount, Pet };
// By quality, from 1 on.
constexpr const char* Frames[][4] = {
    {"white", "Purple_edge", "white", "green_pet"},
    {"green", "Purple_edge", "green", "green_pet"},
    {"blue", "Purple_edge", "blue", "blue_pet"},
    {"Purple", "Purple_edge", "Purple", "Purple_pet"},
    {"orange", "orange_edge", "orange", "orange_pet"},
    {"yellow", "yellow_edge", "yellow", "yellow_pet"},
    {"pink", "pink_edge", "pink", "pink_pet"},
    {"red_blank", "pink_edge", "red_blank", "red_blank_red"},
    {"colours", "", "", ""},
};
std::string Frame(int quality, Look look) {
  // Quality 1 is row 0. Qualities outside the table give "", as do the blank cells of the last
  // row.
  return quality >= 1 && quality <= static_cast<int>(std::size(Frames)) ? Frames[quality - 1][look] : "";
}
void Put(Ptr<Sprite> frame, const std::string& name) {
  // An empty name leaves the sprite as it was.
  if (!name.empty()) frame->SetSpriteName(name);
}
}  // namespace

std::string UpdateItemEdge(const CardInfo& card) { return Frame(card.Quality(), Item); }
void UpdateItemEdge(Ptr<Sprite> frame, const CardInfo& card) { Put(frame, UpdateItemEdge(card)); }
void UpdateItemEdge(Ptr<Sprite> frame, const PetInfo& pet) {
  // Being a piece goes before the mount form, so a piece of a mount gets the frame of a piece.
  Put(frame, Frame(pet.Quality(), pet.isPiece() ? Piece : pet.IsMountForm() ? Mount : Pet));
}

}  // namespace PLAYER
