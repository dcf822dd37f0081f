#pragma once
#include <string>

#include "base/callback.h"
#include "base/list.h"
#include "base/ordered_map.h"
#include "config/data_list.h"
#include "config/world_types.h"

struct PKS_ZC_TOTEM_CHARGED;
namespace Share {
class CardInfo;
}

// One of a camp's four totems. Each charge takes four materials and strengthens the player.
class CampTotem : public base::Tracked {
 public:
  static constexpr int FullEnergy = 200;
  CampTotem(int campId, int totemIdx, int energy);

  std::string Name, IconName;
  int totemIdx = 0;   // 1 to 4
  int EnergyCnt = 0;  // how often it was charged
  bool EnergyOver() const { return EnergyCnt >= FullEnergy; }
  int RestEnergyCnt() const;  // charges until the next bar

  // --- what follows from the energy
  void Update();
  base::OrderedMap<std::string, int> PropDic, PropAddiDic;  // what it gives, and what the next charge adds
  struct Material {
    base::Shared<Share::CardInfo> card;
    int held = 0, needed = 0;
  };
  base::List<Material> NeedMaterial;
  base::List<int> expCnt;  // the bars that are begun, and how far
  const Material* FirstLacking() const;
  bool CheckNeedMaterial() const { return !NeedMaterial.empty() && !FirstLacking(); }
  bool MatPass = false, LevelMaxPass = false;  // the two halves of its red dot, kept by the check of the dots

  using ChargeReply = base::Callback<void(const PKS_ZC_TOTEM_CHARGED&)>;
  void Charge(ChargeReply charged);  // `charged` runs only after a success
  void OnCharge(const PKS_ZC_TOTEM_CHARGED& m);

 private:
  ChargeReply charCallback;
};

struct Camp : base::Tracked {
  explicit Camp(int id);
  int ID = 0;  // 1 or 2
  std::string Name, IconName, Detail;
  base::List<base::Shared<CampTotem>> totemList;  // of the player's camp alone

  void SetTotemList(const base::List<int>& energies);
  void UpdateTotems();
};

Util::CampType AsCampType(int campId);  // whatever is not 1 or 2 is none

// The sprites of a camp. Every id but the first camp's gives those of the second.
const char* CampCrest(int campId);
const char* CampBanner(int campId);
std::string CampNameLabel(int campId);  // "" for none
