#pragma once
#include "ui/panel.h"

class DungeonInfo;

// One stage of the family's dungeon: its boss and the way to it, or who has done best against it.
class Panel_FamilyDungeonEntry final : public IPanel {
 public:
  void OnAwake() override;
  void OnOpen() override;
  void Init(Shared<DungeonInfo> info);
  void HideBossBehind(IPanel& screen);  // until that one closes

 private:
  void ShowProgress();
  void CreateObj(int monsterId);
  void RecoveryModel();
  Callback<void()> HideBoss();  // gives what shows it again

  void Fighting();
  void GetReward();
  void GetRewardPreview();
  void RankClick();
  void IClick();

  Shared<DungeonInfo> mInfo;
  Ref<Object> monsterObj;
};
