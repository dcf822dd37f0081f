#pragma once
#include <cstdint>

#include "base/list.h"
#include "config/data_list.h"
#include "net/messages/records.h"

namespace Share {

// A mount, which can also fight: one row of the table "PetMounts", and whether the player has it.
class PetInfo : public base::Tracked {
 public:
  explicit PetInfo(const Row& row) : PetData(row), Level(row.GetInt("level")) {}
  Row PetData;
  int Level;
  bool IsHave = false;
  int IsEquip = 0;      // 1: it is ridden
  int IsExist = 0;      // 1: it is out in the zone …
  int Instance_id = 0;  // … as this actor
  std::uint64_t Pet_uid = 0;

  int ID() const { return PetData.ID(); }
  int Type_id() const { return PetData.GetInt("Model"); }  // its look: a row of "Pet"
  int Order() const { return PetData.GetInt("Order"); }
  int Quality() const { return PetData.GetInt("Quality"); }
  int SubType() const { return PetData.GetInt("SubType"); }
  float ImmuneTime() const { return PetData.GetFloat("ImmuneTime"); }  // seconds
  static float ImmuneTimeExt();                                        // what training adds for all mounts
  bool isPiece() const { return SubType() == 2; }

  void Init(const PKS_ZC_MOUNT_PET& m) {  // the player has it
    IsHave = true;
    IsEquip = m.EquipIndex == 0;
    IsExist = Instance_id = 0;
    Pet_uid = 0;
    Level = 1;
  }
  void Reset() {
    IsHave = false;
    IsEquip = 0;
    Level = PetData.GetInt("level");
  }

  // What floats over riders has to stand higher on some mounts: their looks, and by how much.
  static base::List<int> MountHeightIDs, MountHeights;
  static void SetupMountHeightConfig();
  static int MountHeight(int mountId);  // 0 for the others
};

}  // namespace Share
