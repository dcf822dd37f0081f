#pragma once
#include "features/quests/guide_hook.h"
#include "ui/panel.h"

struct PKS_ZC_JOININ_CAMP;
struct PKS_ZC_REPLACE_CAMP;

// Joining one of the two camps, or going over to the other.
class Panel_CampSelect final : public IPanel {
 public:
  void Init(bool isGuide);  // for the guide the player marks a card, and confirms
  static inline GuideCallBackWrapper GuideDoneList, GuideBackList;

  void OnAwake() override;
  void OnOpen() override;
  void AfterClose() override;
  void SelectCamp();

  // --- nothing in the game calls this
  void MsgBoxCallback1(bool isYes);

 private:
  void OnSelectL() { AskToJoin(1); }
  void OnSelectR() { AskToJoin(2); }
  void AskToJoin(int campId);
  void MsgBoxCallback_Selectd(bool isYes);
  void OnClickRandom();
  void MsgBoxCallback_SelectdRandom(bool isYes);
  void OnClickOk();
  void OnSelect(const PKS_ZC_JOININ_CAMP& m);

  void OnClickChange();
  void MsgBoxInHonor(bool isYes);
  void MsgBoxCallback(bool isYes);
  void OnChangeCamp(const PKS_ZC_REPLACE_CAMP& m);

  void Welcome(int campId);
  void ShowPanelCamp(int campType);
  void ShowTip(int id);

  Ref<Object> selectGroup, guideNote, changeGroup;  // its three pages
  int selCampIdx = -1;
  bool mIsRandom = false;
  bool m_undecided = false;  // it is open, and no choice is made yet
};
