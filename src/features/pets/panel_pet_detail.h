#pragma once
#include "features/quests/guide_hook.h"
#include "ui/elements.h"
#include "ui/panel.h"

class PetFigure;
class PetInfoNew;
class TabBar;
struct PetCost;
struct PKS_ZC_PET_RAISE_STAR;
struct PKS_ZC_PET_REINCARNATION;
namespace engine {
class Label;
class Sprite;
}  // namespace engine

// One pet: its figure on the left, and on the right what it is, its next star, or its next form.
class Panel_PetDetail final : public IPanel {
 public:
  enum Page { InfoPage, StarPage, HatchPage };
  static inline GuideCallBackWrapper GuideDoneList;

  void Init(Shared<PetInfoNew> pet, int page);  // for the next opening
  int TabIndex() const { return tabIndex; }
  void UpdateTabRedDot();  // all its dots
  void ShowModel();        // again, after the look at all forms

  void OnAwake() override;
  void OnOpen() override;
  void OnClose() override;
  void OnInvalidate() override;

  // --- nothing in the game calls this
  const Shared<PetInfoNew>& Info() const { return petInfo; }

 private:
  void OnTab(int page);
  void InitLefInfo(const PetInfoNew& info, bool showStar, bool isNext);
  void SetStarColor(Ptr<Object> stars, int count, bool isRaiseStar);
  Routine DoPlayAnim();

  // --- what it is
  void UpdatePage1();
  void SwitchAttrTable();
  void OnClickSwitchAttr();
  void OnClickEquip();
  void OnClickHelp();
  void OnClickHelpInfo();
  void OnClickQuality();
  void OnClickLevelUp();

  // --- its next star and its next form (panel_pet_detail_steps.cpp)
  void UpdatePage2(bool isRaiseStar);
  void OnClickLevelStar();
  void OnRaiseStar(const PKS_ZC_PET_RAISE_STAR& m);
  void UpdatePage3();
  void OnClickHatch();
  void OnClickHatch1();
  void OnClickHatch2();
  void OnClickHatchInfo();
  void BeginHatch();
  void OnHatch(const PKS_ZC_PET_REINCARNATION& m);
  Routine HatchEffect();
  Routine ShowHatched();
  void ShowCost(Ptr<Object> cells, const PetCost& cost);
  void ShowCosts();
  bool CanPay(const PetCost& cost);  // false after it has shown where to get what is missing

  UI::Elements<Label> mLabels;
  UI::Elements<Sprite> mSprites;
  Ref<TabBar> m_tabs;
  Ref<PetFigure> mainModel;
  Ref<Object> RaiseStarEff;  // of a hatch, while it lasts
  Shared<PetInfoNew> petInfo;
  int tabIndex = InfoPage;
  bool switchAttrTable = false;  // it shows what the pet lends while it assists
};
