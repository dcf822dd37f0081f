/*
 * Holds one item: the fixed data of its table row and the state the server sends for it. BindRow
 * copies the row's cells into fields, and BindMsg lays count, refinement, stars and jewels over
 * them, rebinding first if the type changed. Cards made by FromTable have only the row's data and
 * serve, among other things, as the jewels in sockets. The remaining methods derive names, drop
 * places and permissions from those fields.
 */
#include "player/card_info.h"

#include "actors/actor.h"
#include "app/refresh_timer.h"
#include "base/number.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "config/rows.h"
#include "config/text.h"
#include "features/dungeons/dungeon_info.h"
#include "features/items/drop_info_new.h"
#include "net/messages/items.h"
#include "notify/red_event_manager.h"
#include "player/actor_info.h"
#include "player/inventory.h"
#include "player/player.h"
#include "player/recipes.h"

namespace Share {
namespace {

// Qualities from 1 to 8: the frame around the icon, and the key of such equipment's name.
struct QualityName {
  const char *border, *message;
} constexpr Qualities[] = {{"white", "WhiteEquip"},   {"green", "GreenEquip"},   {"blue", "BlueEquip"},
                           {"Purple", "PurpleEquip"}, {"orange", "OrangeEquip"}, {"yellow", "GoldEquip"},
                           {"pink", "PinkEquip"},     {"red_blank", "RedEquip"}};
// Null outside 1 to 8, so callers must check before reading a name.
const QualityName* Named(int quality) {
  return quality >= 1 && quality <= static_cast<int>(std::size(Qualities)) ? &Qualities[quality - 1] : nullptr;
}

// Null stands for an empty socket and keeps its place in the list.
Shared<CardInfo> Jewel(int id) { return id >= 1 ? CardInfo::FromTable(id) : nullptr; }

}  // namespace

CardInfo::CardInfo(std::uint64_t uid, int type_id) : uid(uid), type_id(type_id), m_hasRecipes(true) {
  BindRow(ItemRow(type_id));
}
// An empty row gives type_id 0 and leaves the stats at their defaults.
CardInfo::CardInfo(const Row& row) : type_id(row ? row.ID() : 0) { BindRow(row); }
CardInfo::~CardInfo() = default;
Shared<CardInfo> CardInfo::FromTable(int id) { return Make<CardInfo>(ItemRow(id)); }

void CardInfo::BindRow(const Row& row) {
  Info = row;
  // Both were derived from the former row, so they are dropped and can be built anew.
  m_dropInfo = nullptr;
  m_recipes = nullptr;
  if (row) BindStats();
}

void CardInfo::BindStats() {
  Type = Info.GetInt("Type");
  ItemType = Info.GetInt("ItemType");
  Grade = Info.GetInt("Grade");
  Order = Info.GetInt("Order");
  SellPrice = Info.GetInt("Cost");
  levelLimit = Info.GetInt("levelLimit");
  sexLimit = Info.GetInt("sexLimit");
  jobLimit = Info.GetString("jobLimit");
  pileMaxNum = Info.GetInt("pileMaxNum");
  questID = Info.GetInt("HiddenMissionID");
  EquipTime = Info.GetInt("Time");
  // One until a message tells the real count; a card from the table alone stays at one.
  pileNum = 1;
  LimitInfo.clear();
  FamilyLimitLevel = -1;
  if (Type == Equipment)
    jewelGrade = List<int>(SplitInts(DataListManager::inst.GetData("EquipMosaic", ItemType).Get("Jewel"), "|"));
}

void CardInfo::UpdateCardInfo(int newType) {
  type_id = newType;
  BindRow(ItemRow(newType));
}

void CardInfo::BindMsg(const PKS_ZC_ITEM& msg) {
  // Must come before the fields below: rebinding sets pileNum back to 1 and would wipe out the
  // count from the message.
  if (msg.type_id != type_id) UpdateCardInfo(msg.type_id);
  equip_index = msg.equip_index;
  pileNum = msg.pileNum;
  if (msg.Strengthen) {
    auto& state = *msg.Strengthen;
    RefineLevel = state.StrengthenLevel;
    Star = state.StarLevel;
    baptizeList = state.baptizes;
    // Counts closed sockets too, while jewelVIPList leaves them out: -1, 0, 5 gives 3 sockets and
    // a list of one empty place and jewel 5.
    m_vipSockets = state.VipMosaics.Count();
    // An empty list in the message leaves the known jewels as they are.
    if (!state.Mosaics.empty()) jewelList.clear();
    for (int id : state.Mosaics) jewelList.push_back(Jewel(id));
    if (!state.VipMosaics.empty()) jewelVIPList.clear();
    for (int id : state.VipMosaics)
      if (id != -1) jewelVIPList.push_back(Jewel(id));  // −1: the socket isn't open yet
  } else {
    RefineLevel = 0;
    // Stars begin at 1, which is why IsStrengthened asks for more than 1.
    Star = 1;
    m_vipSockets = 0;
    if (Type == Equipment) {
      int sockets = DataListManager::inst.GetData("EquipQuality", Quality()).GetInt("Punch");
      // Each null is a free socket. A missing cell reads as a negative number, which would become
      // a huge size without the lower bound of 0.
      jewelList.assign(static_cast<std::size_t>(std::max(sockets, 0)), nullptr);
      jewelVIPList.clear();
    }
  }
  if (Info && Type == Consumable && ItemType == ConsumableKind::PetFood)
    PLAYER::PetExtCard.Set(uid, Shared<CardInfo>(this));
  // Entered here and not in BindStats, so jewels made only to fill sockets don't get into the
  // player's list.
  if (Info && IsJewel()) PLAYER::JewelList.Set(uid, Shared<CardInfo>(this));
  // Raised last, when the card is complete for whoever listens.
  RedEventManager::Raise(RedEvent::Card);
}

std::string CardInfo::BorderName() const {
  auto name = Named(Quality());
  return name ? name->border : "";
}
std::string CardInfo::NextQuality() const {
  Row next = DataListManager::inst.GetData("EquipQuality", Quality() + 1);
  // Two things can end the names: no next row in the table, or a row whose id lies beyond
  // Qualities.
  auto name = next ? Named(next.ID()) : nullptr;
  return name ? TEXT::MESSAGE(name->message) : "";
}

std::string CardInfo::TypeName() const {
  constexpr const char* classes[] = {"exterior", "reinforce_recipe", "xiaohao"};
  constexpr const char* pieces[] = {"Weapon", "Necklace", "Armor", "Ring", "Wrister", "Shoes"};
  // The index needs Fashion to Consumable to be 1 to 3, in the order of classes.
  if (Type >= Fashion && Type <= Consumable) return TEXT::LABEL(classes[Type - 1]);
  if (Type == Equipment && ItemType >= 0 && ItemType < static_cast<int>(std::size(pieces)))
    return TEXT::LABEL(pieces[ItemType]);
  return "";
}

List<Shared<DungeonInfo>> CardInfo::DropPosition() const {
  List<Shared<DungeonInfo>> dungeons;
  // "105|2:106|3:107" yields the dungeons 105 and 106; an entry with another prefix is skipped,
  // and so is an id without a dungeon.
  for (auto& entry : Split(Info.Get("DropPosition"), "|", EmptyParts::Drop)) {
    const std::string id = entry.starts_with("2:") ? entry.substr(2) : entry;  // "id" or "2:id"
    if (id.find(':') != id.npos) continue;
    if (auto dungeon = PLAYER::GetDungeonInfo(ToInt(id))) dungeons.push_back(dungeon);
  }
  return dungeons;
}
Shared<DropInfoNew> CardInfo::dropInfo() const {
  // Built on first use and kept until BindRow binds another row.
  if (!m_dropInfo) m_dropInfo = Make<DropInfoNew>(Info);
  return m_dropInfo;
}
bool CardInfo::CanDrop() const { return !dropInfo()->DropActionList.empty(); }

bool CardInfo::CanSell() const {
  int type = Info.GetInt("SaleType");
  return type != 0 && type != -7;  // −7: the table has no such cell
}
static bool Reached(int level) {
  // Without the player's actor no level counts as reached.
  auto info = PLAYER::CurrentActorInfo();
  return info && info->level >= level;
}
bool CardInfo::CanOpenBox() const { return Reached(levelLimit); }
bool CardInfo::LevelCondition() const { return Reached(Info.GetInt("levelLimit")); }
bool CardInfo::IsStrengthened() const {
  const auto isRolled = [](auto& grade) {
    return std::ranges::any_of(grade.Natures, [](auto& line) { return line.id > 0; });
  };
  // Any single trace of work on the piece is enough. A rolled line is one with an id above 0, so
  // grades with only empty lines don't count.
  return RefineLevel >= 1 || Star > 1 || MaxLevelJewel() || std::ranges::any_of(baptizeList, isRolled);
}

DateTime CardInfo::TotalUnlockTime() const { return RefreshTimer::GetBeijingTime(GetTimestamp).AddSeconds(LockSec()); }
int CardInfo::GetUnlockCost(int seconds) {
  // A started minute costs as much as a full one: 60 seconds are 1 minute, 61 are 2, and 0 cost
  // nothing.
  std::int64_t minutes = seconds / 60 + (seconds % 60 > 0);
  return Saturate(minutes * ConstConfig().GetInt("UnlockItemTimeCost"));
}

}  // namespace Share
