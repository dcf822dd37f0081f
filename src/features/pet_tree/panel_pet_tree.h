#pragma once
#include "ui/view.h"

class Panel_Mount;
struct PKS_ZC_PetResourcesList;

// The branch with the nests, inside the stable's window: those that the player has, the next, and a shadow beyond it.
class Panel_PetTree final : public View {
 public:
  static Ptr<Panel_PetTree> Find();  // null while it isn't shown
  void Init(Ptr<Panel_Mount> stable);
  void Open();
  void Close();  // and its pop-ups
  void Refresh();
  void UpdateReward();
  void ShowEffect(std::string_view path, const Vector3& where);  // on the branch, for a moment
  bool isPlayEff = false;                                        // a pet arrives: the nests rest meanwhile

 private:
  void Frame() override;
  void ShowHighlights();
  void CentreOn(int cell);
  void OnGetAssetsBtnClick();
  void OnGetAssets(const PKS_ZC_PetResourcesList& m);
  void OnBookshelfBtnClick();
  void OnHelpBtnClick();
  void OnCloseBtnClick();

  Ref<Panel_Mount> parentPanel;
  Ref<Object> petNodeGrid;
  bool m_busy = false;  // dragged, or covered: the nests don't glimmer
};
