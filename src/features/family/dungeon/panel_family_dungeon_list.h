#pragma once
#include "features/family/dungeon/family_dungeon_manager.h"
#include "ui/elements.h"
#include "ui/panel.h"

namespace engine {
class Label;
class Sprite;
}  // namespace engine

// The board beside a fight with the family's boss: the best three ever, and the best three of this one.
class Panel_FamilyDungeonList final : public IPanel {
 public:
  using Places = List<FamilyDungeonManager::DamageInfo>;
  void OnAwake() override;
  void UpdateInfo(int campId, const Places& rankListHis, const Places& rankList, int curCount, std::uint64_t myDamage);

 private:
  void SetDamage(char group, const Places& places, int campId);
  UI::Elements<Label> mLabels;
  UI::Elements<Sprite> mSprites;
};
