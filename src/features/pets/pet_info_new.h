#pragma once
#include <array>
#include <cstdint>
#include <string>

#include "base/list.h"
#include "config/nature.h"
#include "engine/core/math.h"
#include "features/pets/pet_material.h"
#include "net/messages/records.h"
#include "player/calc.h"
#include "player/goods.h"
#include "player/prop_info.h"

class DropInfoNew;
struct PKS_ZC_PET_ACTIVATION;
struct PKS_ZC_PET_GAIN_REINFORCE_EXP;
struct PKS_ZC_PET_RAISE_STAR;
struct PKS_ZC_PET_REINCARNATION;
namespace Share {
class CardInfo;
}

// A battle pet, a heap of its pieces, or a mount: its row of "Pet" or "PetMounts", joined with what the server says of
// the player's own. Roster, screens and cells share one record, which is refreshed in place. A shop sells it, and a
// chest gives it.
//   auto fox = Make<PetInfoNew>(40001001);   // as the table has it; throws for a type without a row
class PetInfoNew : public IGoods {
 public:
  enum Kind { Pet = 1, Piece, Mount };
  static constexpr int NoSlot = -1, Resting = -1, Assisting = 0;
  static constexpr int HighestStarLevel = 8, StarsInLevel = 5, LastGrade = 18;

  static Row RowOf(int typeId);  // in "Pet", else in "PetMounts", else none
  explicit PetInfoNew(int typeId, int level = 1, int stars = 1) : PetInfoNew(RowOf(typeId), level, stars) {}
  explicit PetInfoNew(const Row& row, int level = 1, int stars = 1);
  explicit PetInfoNew(const PKS_ZC_PET& m);
  void Update(const PKS_ZC_PET& m);

  // --- as the server has it
  PKS_ZC_PET Msg;         // its last word
  std::uint64_t Uid = 0;  // 0: nobody's
  int SubType = Pet;
  int Level = 1, Stars = 0;
  int LevelEXP = 0;    // of all levels together
  int QualityEXP = 0;  // towards the next grade
  int PieceCount = 0;  // a whole pet counts 1
  int EquipIndex = 0, HelpIndex = Resting;
  std::string DeadTime;

  bool IsPet() const override { return SubType == Pet; }
  bool IsPiece() const override { return SubType == Piece; }
  bool IsMount() const { return SubType == Mount; }
  bool IsEquip() const { return EquipIndex != NoSlot; }  // it fights
  bool IsAlive() const { return DeadTime.empty(); }
  static int ReviveTime();  // seconds after its death until reviving it is free

  // --- its row
  Row mData;
  Row nextQualityData;  // the same pet one grade higher; of a piece, the pet that it makes
  Row nextData;         // what hatching makes of it
  int Id() const { return mData.ID(); }
  int ID() const override { return Id(); }
  std::string Name() const override { return mData.Name(); }
  std::string Name_CN() const { return mData.GetString("PetName"); }
  std::string ItemName() const override { return Name_CN(); }
  std::string Describe() const override { return mData.GetString("Description"); }
  std::string AtlasName() const override { return mData.GetString("AtlasName"); }
  std::string IconName() const override { return mData.GetString("IconName"); }
  int Type() const { return mData.GetInt("TypeID"); }  // 0 attacks, 1 defends, 2 supports
  int Order() const { return mData.GetInt("Order"); }
  int skillId1() const { return mData.GetInt("Skill"); }
  int HatchSkill() const { return mData.GetInt("HatchSkill"); }
  bool IsVipMount() const { return mData.Get("ActivateType") == "1"; }
  std::string NeedVip() const { return mData.GetString("ActivateNum"); }
  base::Shared<DropInfoNew> dropInfo() const;

  // What it lends the player while it assists.
  struct NatureUIInfo {
    int id = 0;  // in "NatureORM"
    std::string name, nameCN, iconName;
    int value = 0;
  };
  base::List<NatureUIInfo> helpNatureList;

  // --- level (pet_growth.cpp, like grades, stars and hatching)
  static Calc::Range GetExpRange(int level) { return Calc::GetPetExpRange(level); }
  int LevelEXPMAX() const;  // the span of its level
  int LevelEXPNeed() const;
  bool CheckExpFull(std::int64_t addExp) const { return addExp >= LevelEXPNeed(); }
  float EXPNormalize() const;  // 0 to 1
  std::string EXP_Label() const;
  bool Strengthed() const { return Stars >= 1 || LevelEXP >= 1 || QualityEXP > 0; }

  // --- grades: a pet rises by eating others. Two or three steps make a tier, which has a colour
  struct Tier {
    int tier, step;
  };
  static Tier TierOf(int grade);
  int Quality() const { return mData.GetInt("Grade"); }
  static bool IsHighestQuality(int quality);
  bool IsFinalQuality() const { return IsHighestQuality(Quality()); }
  int QualityEXPMax() const;
  float QualityEXPNormalize() const;
  int PieceCntMax() const { return QualityEXPMax(); }  // pieces that make a pet
  int EXP() const;                                     // what it gives when it is eaten …
  int QualityCost(float ratio) const;                  // … and the gold that this costs …
  float CostParam() const;                             // … by this ratio of the eater's
  int CalcQualityByEXP(std::int64_t exp) const;        // the grade to which that much brings it
  static bool IsExceedMaxExp(std::int64_t expValue);
  using Aptitudes = std::array<int, 3>;                    // ferity, agility, survival
  Aptitudes GetPropAddiValueByQuality(int quality) const;  // what it would gain at that grade
  std::string NextQualityName() const { return NextQualityOrOwn().GetString("PetName"); }

  // --- stars: five make a level, forty a round, after which it hatches
  int StarLevel() const { return FoldedStars() / StarsInLevel; }
  int StarCount() const { return FoldedStars() % StarsInLevel; }
  int StarLevel2() const;  // of its last star
  bool IsFinalStar() const { return FoldedStars() == HighestStarLevel * StarsInLevel; }
  int StarRatio() const;  // ten-thousandths
  int NextStarRatio() const;
  PetCost GetRaiseStarCost() const;

  // --- hatching, which tables and messages also call revival and reincarnation
  int RevivalType() const { return mData.GetInt("RevivalType"); }
  int HatchCnt() const { return RevivalType(); }
  bool CanHatch() const { return bool(nextData); }
  bool HatchCondition() const { return IsFinalStar(); }
  static std::string HatchStarCondition();
  int HatchID() const { return nextData ? nextData.ID() : 0; }
  std::string HatchName() const { return nextData.GetString("PetName"); }
  std::string HatchAtlasName() const { return nextData.GetString("AtlasName"); }
  std::string HatchIconName() const { return nextData.GetString("IconName"); }
  PetCost GetHatchCost() const;

  // --- what can be done for it now, for red dots: never for one that doesn't fight for the player
  bool RaiseStarPass() const;
  bool RevivePass() const;  // hatching
  bool RefinePass() const;  // eating others
  bool LevelUpPass() const;
  bool CallPetPass = false;     // of pieces: there are enough
  bool FightPlacePass = false;  // a place to fight is free for it

  // --- strength (pet_stats.cpp)
  Util::Nature nature, nextStarNature;
  int Addition(NatureType stat) const { return nextStarNature[stat] - nature[stat]; }  // of the next star
  static Aptitudes AptitudesOf(const Row& row);                                        // 0 without a row
  Aptitudes OwnAptitudes() const { return AptitudesOf(mData); }
  Aptitudes NextAptitudes() const { return AptitudesOf(nextData); }  // after hatching
  static int GetMaxPropLength(const Aptitudes& values) { return std::ranges::max(values); }
  static float GetNormalized(int value, int total, float ratio, int widgetLen);  // the length of a bar
  static int GetPowerScore(const Util::Nature& stats);
  int Score() const { return m_score; }
  int NextStarScore() const { return GetPowerScore(nextStarNature); }
  int NextQualityScore() const;  // without stars, like the next; its own where there is no such row

  // --- colours and sprites (pet_looks.cpp)
  engine::Color QualityColor() const;
  engine::Color NextQualityColor() const;
  engine::Color HatchQualityColor() const;
  engine::Color GetQualityColor(std::int64_t exp) const;  // of the grade that it reaches with so much
  static std::string GetQualityName(int quality);         // "紫色+1"
  std::string GetBorderName(int index) const;
  std::string QualityBorder() const;
  std::string BorderName() const override { return QualityBorder(); }
  std::string HatchQualityBorder() const;
  std::string QualityPieceBG() const;
  static std::string GetStarColorByLevel(int level);
  std::string StarIconName() const;
  std::string StarIconNext() const;  // of the star that the next raise adds
  std::string TypeIcon() const;

  // --- in a shop and in a chest
  void InitGoods(base::Ref<Shop> shop, const Row& row) override;
  int CurrentCount() const override { return currentCnt; }
  void SetCurrentCount(int count) override { currentCnt = count; }

  // --- requests. Answers don't name their pet: each request makes this one PLAYER::curPet, which gets them
  template <class Message>
  using Reply = base::Callback<void(const Message&)>;
  void Active(Reply<PKS_ZC_PET_ACTIVATION> done);
  void Fighting(bool isFighting, base::Callback<void()> done);
  void AddLevelEXP(const Share::CardInfo& item, int num, Reply<PKS_ZC_PET> done = {});
  void AddQualityEXP1(const base::List<base::Shared<PetInfoNew>>& petList,
                      Reply<PKS_ZC_PET_GAIN_REINFORCE_EXP> done = {});
  void RaiseStar(Reply<PKS_ZC_PET_RAISE_STAR> done);
  void Hatch(Reply<PKS_ZC_PET_REINCARNATION> done);

  void OnActive(const PKS_ZC_PET_ACTIVATION& m) { activeCallback(m); }
  void OnFighting() { fightCallback(); }
  void OnRaiseStar(const PKS_ZC_PET_RAISE_STAR& m) { starCallback(m); }
  void OnHatch(const PKS_ZC_PET_REINCARNATION& m) { hCallback(m); }

  // --- nothing in the game calls these
  int HatchType() const { return nextData.GetInt("TypeID"); }
  int QualityStep() const { return StepOfThree(Quality()); }
  int NextStep() const { return StepOfThree(nextQualityData.GetInt("Grade")); }
  int MaxHP() const { return nature[NatureType::PRO_MAX_HP]; }
  int Atk() const { return nature[NatureType::PRO_ATK]; }
  int Def() const { return nature[NatureType::PRO_DEF]; }
  int Hit() const { return nature[NatureType::PRO_HIT]; }
  int Dodge() const { return nature[NatureType::PRO_DODGE]; }
  int Crit() const { return nature[NatureType::PRO_CRIT]; }
  int Tenacity() const { return nature[NatureType::PRO_TENACITY]; }
  int Ferity() const { return OwnAptitudes()[0]; }
  int Agility() const { return OwnAptitudes()[1]; }
  int Survival() const { return OwnAptitudes()[2]; }
  int MaxDims() const { return mData.GetInt("MaxDims"); }
  int NextHatchScore() const;
  static void GetPropDic(PropList& sums, const PropInfo& more);
  std::string QualityName() const;
  engine::Color StarColor() const;
  static engine::Color HatchStarColor();
  std::string HatchTypeIcon() const;
  int TypeForFrame() const override { return Type(); }
  void OnAddLevelEXP(const PKS_ZC_PET& m) { levelEXPCallback(m); }
  void OnAddQualityEXP1(const PKS_ZC_PET_GAIN_REINFORCE_EXP& m) { qualityCallback1(m); }
  int propMaxValue() const { return IsPiece() ? 0 : GetMaxPropLength(OwnAptitudes()); }
  int propTotalMaxValue() const { return IsPiece() || !nextData ? propMaxValue() : GetMaxPropLength(NextAptitudes()); }

 private:
  void Read(const PKS_ZC_PET& m, const Row& row);
  void InitData(const Row& row);
  void InitStats();
  void InitHelpNature();
  void BecomeCurrent();
  int FoldedStars() const;
  static int StepOfThree(int grade) { return (grade + 2) % 3; }
  Row NextQualityOrOwn() const { return nextQualityData ? nextQualityData : mData; }
  bool FightsForPlayer() const { return Uid != 0 && IsEquip(); }

  int m_score = 0;
  int currentCnt = 0;
  Reply<PKS_ZC_PET_ACTIVATION> activeCallback;
  base::Callback<void()> fightCallback;
  Reply<PKS_ZC_PET> levelEXPCallback;
  Reply<PKS_ZC_PET_GAIN_REINFORCE_EXP> qualityCallback1;
  Reply<PKS_ZC_PET_RAISE_STAR> starCallback;
  Reply<PKS_ZC_PET_REINCARNATION> hCallback;
};
