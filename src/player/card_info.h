#pragma once
#include <cstdint>
#include <memory>
#include <optional>

#include "config/item_kinds.h"
#include "player/goods.h"
#include "player/item_replies.h"
#include "player/prop_info.h"

class DropInfoNew;
class DungeonInfo;
class NeedMaterial;
struct PKS_ZC_BAPTIZE_Nature;
struct PKS_ZC_BAPTIZE_NatureGrade;
struct PKS_ZC_ITEM;

namespace Share {

struct Recipes;

// One item: of the player's, in a socket or a recipe, among rewards or in a shop. It joins its row of the table "Card"
// with what the server says of it.
class CardInfo : public IGoods {
 public:
  CardInfo(std::uint64_t uid, int type_id);
  explicit CardInfo(const Row& row = {});  // one that nobody owns; the row may be absent
  ~CardInfo() override;
  static base::Shared<CardInfo> FromTable(int id);  // the same, by the id of its row

  std::uint64_t uid = 0;  // 0: nobody's
  int type_id = 0;
  int equip_index = -1;  // where it is worn
  bool wasTakenOff = false;
  int pileNum = 0;       // how many lie on this stack
  int GetTimestamp = 0;  // when the server made it, in seconds
  int RefineLevel = 0, Star = 1;
  base::List<PKS_ZC_BAPTIZE_NatureGrade> baptizeList;
  base::List<base::Shared<CardInfo>> jewelList, jewelVIPList;  // the open sockets; an empty one is null

  void BindMsg(const PKS_ZC_ITEM& msg);
  void UpdateCardInfo(int newType);  // call this when strengthening has turned it into another item

  // --- its row
  Row Info;
  int Type = 0;  // the class; ItemType is the kind within it; see TypeName
  int Grade = 0, Order = 0, SellPrice = 0;
  int levelLimit = 0, sexLimit = 0;
  std::string jobLimit;
  int pileMaxNum = 0, questID = 0, EquipTime = 0;
  base::List<int> jewelGrade;  // grades of the jewels that fit into its sockets

  int ID() const override { return Info.ID(); }
  std::string Name() const override { return ItemName(); }
  std::string ItemName() const override { return Info.GetString("ItemName"); }
  std::string CNName() const { return ItemName(); }
  std::string AtlasName() const override { return Info.GetString("AtlasName"); }
  std::string IconName() const override { return Info.GetString("icon"); }
  std::string BorderName() const override;
  std::string Describe() const override { return Info.GetString("Description"); }
  std::string SpecDescribe() const override { return Info.GetString("SpecialDesc"); }
  std::string LevelDesc() const { return Info.GetString("LevelDesc"); }
  int Quality() const { return Info.GetInt("Quality"); }
  int EquipScore() const { return Info.GetInt("Score"); }
  int PetExp() const { return Info.GetInt("PetEXP"); }
  int MaxRefineLevel() const { return Info.GetInt("Refine_Max_Lv"); }
  int MaxRaiseStarLevel() const { return Info.GetInt("MaxRaiseStar"); }
  std::string TypeName() const;
  std::string NextQuality() const;  // the name of the next one; "" at the top
  base::List<base::Shared<DungeonInfo>> DropPosition() const;
  base::Shared<DropInfoNew> dropInfo() const;

  bool IsPet() const override { return false; }
  bool IsPiece() const override { return false; }
  int CurrentCount() const override { return pileNum; }
  void SetCurrentCount(int count) override { pileNum = count; }
  int HaveNum() const override { return pileNum; }

  // --- what can be done with it
  bool IsEquipped() const { return equip_index != -1; }
  bool IsJewel() const { return Type == Material && ItemType == MaterialKind::Jewel; }
  bool IsConsumableCanUse() const { return ItemType < ConsumableKind::FirstUnusable; }
  bool IsForgeMat() const {
    return (Type == Material && ItemType == MaterialKind::ForgeScroll) || (type_id >= 71000 && type_id <= 72030);
  }
  bool IsBox() const { return Type == Consumable && ItemType == ConsumableKind::Box; }
  bool IsEquipReel() const { return Type == Consumable && ItemType == ConsumableKind::EquipReel; }
  bool CanExchange() const {
    return Type == Material && (ItemType == MaterialKind::Token || ItemType == MaterialKind::Treasure);
  }
  bool CanSell() const;
  bool CanOpenBox() const;
  bool LevelCondition() const;  // the player's level is high enough
  bool CanDrop() const;         // there is a way to get it
  bool ShowDecombineBtn() const { return Info.Get("ShowDecompose") != "false"; }
  bool NeedCostDiamond() const { return Info.Get("CostDiamond") == "TRUE"; }
  bool IsStrengthened() const;

  // Some items stay locked for a while, or are unlocked for diamonds.
  bool NeedUnlock() const { return !Info.Get("UnlockTime").empty(); }
  int LockSec() const { return Info.GetInt("UnlockTime"); }
  base::DateTime TotalUnlockTime() const;
  static int GetUnlockCost(int seconds);

  // --- strength
  static int GetStarRatio(int star);  // per cent
  int StarRatio() const { return GetStarRatio(Star); }
  PropList GetBaseProp(int refineLevel) const;  // by attribute
  PropList BaseProp() const { return GetBaseProp(RefineLevel); }
  PropList MountProp() const;  // of the jewels in it; by position
  static int GetPowerScore(const PropList& base, int starRatio, const PropList& sockets);
  int PowerScore() const { return GetPowerScore(BaseProp(), StarRatio(), MountProp()); }
  std::string JewelPropAddition() const;  // of a jewel: "攻击: 30"

  // Results of the checks behind red dots, for a worn piece.
  bool RefineUnlock = false, RefineLevelPass = false, RefineGoldPass = false, RefineMatPass = false;
  bool RaiseStarUnlock = false, RaiseStarLevelPass = false, RaiseStarGoldPass = false, RaiseStarMatPass = false;
  bool InlayUnlock = false, InlayPass = false, BaptizeUnlock = false;
  bool RefinePass() const { return RefineUnlock && RefineLevelPass && RefineGoldPass && RefineMatPass; }
  bool RaiseStarPass() const { return RaiseStarUnlock && RaiseStarLevelPass && RaiseStarGoldPass && RaiseStarMatPass; }

  // --- jewels
  int JewelLevel() const { return Quality(); }
  int jewelMaxLevel() const;  // 0 without any
  std::string JewelMaxLevel() const;
  int GetPassedJewelByLevel(int level) const;
  base::Shared<CardInfo> MaxLevelJewel() const;
  bool HasEmptyJewelSlot() const;
  bool CanEquipJewel() const;   // a jewel in the bag fits
  bool CanEquipJewels() const;  // one of all the player's jewels fits
  struct Hole {
    int index = -1;
    bool isVIPHole = false;
  };
  Hole GetEmptyHole() const;
  std::string NextVIP() const;                                                    // condition of the next VIP socket
  void BindJewelList(const base::List<int>& normal, const base::List<int>& vip);  // of somebody else's piece

  // --- combining, taking apart, forging
  Recipes& recipes() const;  // made when they are first asked for
  bool CanCompose() const;
  bool CanDecompose() const;
  bool CanForge() const;
  bool CanForget() const;                             // the player has enough to forge it
  bool CanCombine();                                  // … or to make it by combining
  base::List<base::Shared<NeedMaterial>> NeedList();  // its materials; empty when it can't be made
  int ForgeNeedCnt = 0, giftCombineNeedCnt = 0;       // how many of it a recipe takes
  int Evolution_Price = 0;                            // gold for forging it
  base::List<base::Shared<CardInfo>> forgeMatList;
  bool combineAll = false, decompAll = false, randomCombineAll = false;  // the whole stack
  int randomCombineType = 0;                                             // the kind, by how many items it takes

  // --- requests; see item_replies.h
  void Use(int count, ReplyTo<PKS_ZC_ITEM_USE> done, int useType);
  void Equip(ReplyTo<PKS_ZC_CARD_EQUIP> done);
  void Unequip(ReplyTo<PKS_ZC_CARD_UNEQUIP> done);
  void Sell(ReplyTo<PKS_ZC_CARD_REMOVE> done);
  void Combine(ReplyTo<PKS_ZC_ITEM_COMBIN> done);
  void RandomCombine(ReplyTo<PKS_ZC_ITEM_RANDOM_COMBIN> done);
  void Convert(int count, ReplyTo<PKS_ZC_ITEM_CONVERSION> done);
  void Decompose(ReplyTo<PKS_ZC_ITEM_UNRAVEL> done);
  void Forge(ReplyTo<PKS_ZC_ITEM_FORGE> done);
  void Assembly(const CardInfo& jewel, bool isVIP, int index, ReplyTo<PKS_ZC_EQUIP_MOSAIC> done);
  void Disassembly(bool isVIP, int index, ReplyTo<PKS_ZC_EQUIP_EXCISE> done);
  void Punch(int socketId, ReplyTo<PKS_ZC_EQUIP_PUNCH> done);

  void OnUse(const PKS_ZC_ITEM_USE& m);
  void OnEquip(const PKS_ZC_CARD_EQUIP& m);
  void OnUnequip(const PKS_ZC_CARD_UNEQUIP& m) { m_replies.Deliver(m); }
  void OnSell(const PKS_ZC_CARD_REMOVE& m) { m_replies.Deliver(m); }
  void ResCombine(const PKS_ZC_ITEM_COMBIN& m) { m_replies.Deliver(m); }
  void ResRandomCombine(const PKS_ZC_ITEM_RANDOM_COMBIN& m) { m_replies.Deliver(m); }
  void ResConvert(const PKS_ZC_ITEM_CONVERSION& m) { m_replies.Deliver(m); }
  void ResDecompose(const PKS_ZC_ITEM_UNRAVEL& m) { m_replies.Deliver(m); }
  void ResForge(const PKS_ZC_ITEM_FORGE& m) { m_replies.Deliver(m); }
  void OnAssembly(const PKS_ZC_EQUIP_MOSAIC& m) { m_replies.Deliver(m); }
  void OnDisassembly(const PKS_ZC_EQUIP_EXCISE& m) { m_replies.Deliver(m); }
  void OnPunch(const PKS_ZC_EQUIP_PUNCH& m) { m_replies.Deliver(m); }

  // --- nothing in the game calls these
  bool CanEquip() const { return true; }
  void SetEquip_index(int slot) { equip_index = slot; }
  int TypeForFrame() const override { return Type; }
  int jewelMinLevel() const;  // 10 without any
  static int CostByHoleIdx(int socketNumber);
  bool HaveReelEvent() const;  // the player has all other materials for the item that this one is combined to

 private:
  void BindRow(const Row& row);
  void BindStats();
  void BecomeCurrent() { PLAYER::curCard = base::Shared<CardInfo>(this); }
  struct CombinePlan {
    bool possible = false;
    int cost = 0;  // gold
    base::List<base::Shared<NeedMaterial>> materials;
  };
  CombinePlan PlanCombine() const;

  int m_vipSockets = 0;  // open or not
  bool m_hasRecipes = false;
  mutable std::unique_ptr<Recipes> m_recipes;
  std::optional<CombinePlan> m_plan;  // the first that was made
  mutable base::Shared<DropInfoNew> m_dropInfo;
  ItemReplies m_replies;
};

}  // namespace Share
