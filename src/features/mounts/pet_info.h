#pragma once
#include <cstdint>
#include <string>

#include "base/callback.h"
#include "base/date_time.h"
#include "base/list.h"
#include "config/data_list.h"
#include "engine/core/math.h"
#include "net/messages/records.h"
#include "player/prop_info.h"

class NeedMaterial;
class PetNode;
struct PKS_ZC_PetBuy;
struct PKS_ZC_PetHatch;

namespace Share {

// A mount, which can also fight: one row of the table "PetMounts", and whether the player has it. Those of
// PetTree::Pets follow the server; anybody may make another from a row, only to show it.
class PetInfo : public base::Tracked {
 public:
  explicit PetInfo(const Row& row);
  Row PetData;
  int Level;
  bool IsHave = false;
  int IsEquip = 0, IsExist = 0;  // as the server sends them
  int Instance_id = 0;           // of its actor, while it is out
  std::uint64_t Pet_uid = 0;
  bool IsRidden() const { return IsEquip == 1; }
  bool IsOut() const { return IsExist == 1; }  // in the zone

  void Init(const PKS_ZC_MOUNT_PET& m);  // the player has it
  void Init(int instance_uid, std::uint64_t pet_uid, int type_id, int isEquip, int isExist, int level);
  void Reset();

  // --- its row
  int ID() const { return PetData.ID(); }
  int Type_id() const { return PetData.GetInt("Model"); }  // its look: a row of "Pet"
  std::string Name() const { return PetData.GetString("PetName"); }
  std::string Description() const { return PetData.GetString("Description"); }
  std::string AtlasName() const { return PetData.GetString("AtlasName"); }
  std::string IconName() const { return PetData.GetString("IconName"); }
  int Order() const { return PetData.GetInt("Order"); }
  bool IsUnique() const { return PetData.GetInt("IsUnique") == 1; }    // only its owners see it in the gallery
  float ImmuneTime() const { return PetData.GetFloat("ImmuneTime"); }  // seconds
  int Quality() const { return PetData.GetInt("Quality"); }
  static engine::Color GetColor(int quality);
  engine::Color QualityColor() const { return GetColor(Quality()); }

  // What it lends the player, by attribute: while it is ridden, and as a companion.
  base::OrderedMap<int, int> Nature1, Nature2;
  int Score() const;

  // --- activating it in the gallery; mount_activation.h has the kinds
  int LevelLimit() const { return PetData.GetInt("RoleLv"); }
  bool LevelCondition() const;
  std::pair<int, int> ConditionKVP() const { return {PetData.GetInt("ActivateType"), PetData.GetInt("ActivateNum")}; }
  bool OtherCondition() const;
  std::string ConditionStr() const;
  void Activate();

  // Some can be tried only a while after the character was made.
  bool IsOpen() const;
  base::TimeSpan OpenTime() const;  // still to wait; below 0 afterwards

  // --- in the pet tree, where a node holds the forms of one pet
  base::Ref<::PetNode> PetNode;  // null outside the tree
  int Position() const { return PetData.GetInt("Position"); }
  enum Form { FirstForm = 1, PieceForm, MountForm };
  int SubType() const { return PetData.GetInt("SubType"); }  // its Form
  bool isPiece() const { return SubType() == PieceForm; }
  bool IsMountForm() const { return SubType() == MountForm; }
  int StarCount() const { return PetData.GetInt("Stars"); }
  bool IsAllowIllusion() const;  // it can be hatched from the form before it

  int CoinNum() const { return PetData.GetInt("CoinFee"); }
  struct Virtue {
    int held, needed;
  };
  Virtue GetVirtueValue() const;
  base::List<base::Shared<NeedMaterial>> GetMaterailList() const;
  base::Shared<NeedMaterial> IllusionMaterail() const;  // null when the row names none
  bool FulfillMaterial() const;
  bool FulfillVirtueValue() const;
  bool FulfillLevel() const { return LevelCondition(); }
  bool CanGet() const;
  std::string GetStateInfo() const;  // the first thing that is lacking

  void OpenPet(base::Callback<void(const PKS_ZC_PetBuy&)> done);
  void Illusion(base::Callback<void(const PKS_ZC_PetHatch&)> done);
  void ResOpenPet(const PKS_ZC_PetBuy& m) { callbackOpenPet(m); }
  void ResIllusion(const PKS_ZC_PetHatch& m) { callbackIllusion(m); }

  // --- how far all mounts are strengthened (mount_training.cpp); what has no row answers 0
  static inline int immuneLevel = 0, propLevel = 0, exp = 0;  // stars, level, experience of all levels together
  static int ImmuneLevelLimit();                              // stars that the next level asks for
  static int ImmuneNextLevel();
  static bool IsOver();  // all stars
  static bool HasNextLevel();
  static std::string NextPropLevel();  // its number, or the word for the highest
  static PropList GetBaseProp(int level);
  static float PropRatio1();      // at the player's stars …
  static float PropRatioNext2();  // … and with one more
  static float ImmuneTimeExt();   // seconds that the stars add
  static float ImmuneNextTimeExt();
  static int Exp();  // with which this level begins
  static int EXPNext();
  static float EXPProcess();  // 0 to 1

  // What floats over riders has to stand higher on some mounts: their looks, and by how much.
  static base::List<int> MountHeightIDs, MountHeights;
  static void SetupMountHeightConfig();
  static int MountHeight(int mountId);  // 0 for the others

  // --- nothing in the game calls these
  static std::string GetBorderName(int quality);
  std::string QualityBorder() const { return GetBorderName(Quality()); }
  static constexpr int Help = 999;
  bool IsShadow() const;  // the player lacks even the form before it
  bool IsCurrent() const;
  bool IsCanIllusion() const { return false; }  // a form that can be hatched lights no red dot
  static float PropRatio();                     // per cent: at the stars that this level asks for …
  static float PropRatioNext1();                // … and the next one

 private:
  base::TimeSpan Delay() const;
  bool HasFormBefore() const;

  base::Callback<void(const PKS_ZC_PetBuy&)> callbackOpenPet;
  base::Callback<void(const PKS_ZC_PetHatch&)> callbackIllusion;
};
using IPetInfo = PetInfo;

}  // namespace Share
