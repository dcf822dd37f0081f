#pragma once
#include "features/family/family_manager.h"
#include "ui/view.h"

namespace engine {
class ScrollView;
}

// The family's page for a player who has none: families to look through, to search, and the way to found one.
class Panel_FamilyApply final : public View {
 public:
  void Init(const FamilyManager::Families& families);
  void OnSearchResult(const FamilyManager::Families& found);
  void ResetScrollPos();

 protected:
  void Created() override;

 private:
  void ShowSearchBar(bool searches);
  void ShowSearchList(bool searches);
  void OnFindClick() { ShowSearchBar(true); }
  void OnBackClick();
  void OnSearchClick();
  void OnApplyClick() { FamilyManager::RequsetApplyFamily(0); }
  void OnCreateClick();
  void OnHelpClick();
  void OnDragFinish();

  Ref<ScrollView> mScrollView;
};

class ListItem_FamilyItem final : public View {
 public:
  void Init(Shared<FamilyInfo> info);

 private:
  void OnClick();
  Shared<FamilyInfo> mInfo;
};
