#pragma once
#include "features/quests/guide_hook.h"
#include "ui/elements.h"
#include "ui/panel.h"

namespace engine {
class Grid;
class Label;
class ScrollView;
class Sprite;
}  // namespace engine
namespace Share {
class CardInfo;
}

// The wardrobe beside the character's screen: what can be worn for its looks, and in three more tabs other items.
class Panel_Package final : public IPanel {
 public:
  enum Tab { Fashion = 1, Materials, Exchange, Boxes };

  void Init(int tab);
  static bool CheckSameType(int tab, int type, int itemType);  // whether that tab shows such items

  void OnAwake() override;
  void OnButtonClose() override { OnClickClose(); }
  void OnOpen() override { Init(Fashion); }
  void OnInvalidate() override { Init(mNowTab); }
  void OnClickTab(Ptr<Object> tab);
  void OnStoreBtnClick();
  void OnClickClose();

  Ref<Object> mTabs;
  static GuideCallBackWrapper GuideDoneList;

  // --- nothing in the game calls these
  void MatchCharacterInfoPos();  // slides beside the character's screen
  void PlayAnim();

 private:
  UI::Elements<Sprite> mSprites;
  Ref<Grid> mGrid;
  Ref<ScrollView> mScrollView;
  Vector3 m_scrollPlace;
  int mNowTab = Fashion;
};

// Six items in a row.
class ListItem_ItemAll final : public View {
 public:
  void AddItemInAll(Shared<Share::CardInfo> item, int place);  // 1 to 6
  void Clear();
};

class ListItem_Items final : public View {
 public:
  void Init(Shared<Share::CardInfo> m);
  void OnClickIcon();
  static GuideCallBackWrapper GuideDoneList;

 private:
  Shared<Share::CardInfo> mItems;
};
