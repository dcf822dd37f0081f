#pragma once
#include "ui/view.h"

namespace engine {
class Grid;
class Sprite;
}  // namespace engine

// The way out of a dungeon or a battle, and what else there is to press in one: a call for the family's help, things to
// collect for the camp, the next boss.
class Widget_LeaveDungeon final : public View {
 public:
  void Init();  // decides which buttons there are
  void InitFindNPC(bool force);
  void HelpEnable(bool enable);
  void OnHookEnable(bool enable);  // the next boss can be called
  void OnFindNPCEvent();
  void OnAcceptDone();  // the player has taken on the building of its camp
  void OnFlagEvent();   // goes for the next flag

  // --- nothing in the game calls this
  void UpdateHelp() { CheckFamilyHelp(); }

 protected:
  void Created() override;

 private:
  void CheckFamilyHelp();
  void InitCrystalCollect();
  void InitFlagCollect();
  void CheckOnHook();
  void ShowBoss();

  void OnClickLeave();
  void ConfirmLeaveDungeon(bool isYes);
  void OnClickHelp();
  void OnCrystalClick();
  void OnCryStalEvent();
  void OnFlagClick();
  void OnFindNPCClick();
  void OnHookClick();
  void OnPVERewardClick();

  Ref<Object> mLeaveBtn, mHelpBtn, mFlagBtn, mCrystalBtn, mNPCBtn, m_checkReward;
  Ref<Sprite> mOnHookBtn;
  Ref<Grid> mGrid;
};
