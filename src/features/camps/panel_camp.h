#pragma once
#include "base/list.h"
#include "features/quests/guide_hook.h"
#include "ui/elements.h"
#include "ui/panel.h"

class CampTotem;
class FamilyParent;
class TabBar;
struct FamilyInfo;

// The society screen: the player's camp, its family and its marriage, each on a tab.
class Panel_Camp final : public IPanel {
 public:
  enum Tab { CampTab, FamilyTab, WeddingTab };
  void Init(int tab) { tabIndex = tab; }  // for the next showing
  int tabIndex = CampTab;
  void UpdateTabStatus(int index);
  Routine ChangeTabDelay(int index, Callback<void()> action);  // `action` runs once the family's page has its data
  static inline GuideCallBackWrapper GuideDoneList;

  // --- red dots
  void UpdateTabRed(std::string_view tab, bool enable);  // "Camp" or "Family"
  void UpdateChargeRed(int index, bool enable);
  void UpdateFamilyApplyBtn(bool enable);

  // --- what has come for the family's page
  void InitPage2(bool alreadyJoin);
  void UpdateFamilySearch(const List<Shared<FamilyInfo>>& results, bool isEnemy);

  void OnAwake() override;
  void OnOpen() override;
  void OnClose() override;
  void OnInvalidate() override;

 private:
  bool CheckWeddingFunctionCondition();  // and shows or hides the tab
  void OnTab(int index);
  void RefreshCampPage();
  void OnClickChange();  // also lets one join a first camp
  void OnPreviewClick();
  void OnElectionClick();
  void OnCelebrityClick();
  void OnWorshipClick();
  void OnShopClick();

  Ref<TabBar> tabGroup;
  Ref<FamilyParent> family;
  Ref<Object> m_familyDot;  // kept, since the guide lifts its tab out of the screen
  Callback<void()> mActionAfterChangeTab;
};

class ListItem_CampTotem final : public View {
 public:
  void Init(Shared<CampTotem> totem, int index);
  void SetChargeRed(bool enable) { Child("Sprite_Buy/Sprite_RedDot")->SetActive(enable); }
  static inline GuideCallBackWrapper GuideDoneList;

 private:
  void OnBuyClick();
  Ref<CampTotem> campTotem;
  int index = 0;
};
