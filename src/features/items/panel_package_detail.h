#pragma once
#include "features/quests/guide_hook.h"
#include "ui/elements.h"
#include "ui/panel.h"

namespace engine {
class Label;
class Sprite;
}  // namespace engine
namespace Share {
class CardInfo;
}

// An item of the wardrobe: what it is, the quest that earns it, and how many are to be used.
class Panel_PackageDetail final : public IPanel {
 public:
  void InitDetail(Shared<Share::CardInfo> item);  // null: what was shown before

  void OnAwake() override;
  void OnOpen() override;
  void OnClickMask() { SetVisible(false); }
  void OnClickSell();
  void OnClickUse();
  void OnClickReduce() { SetNumber(sellNum - 1); }
  void OnClickAdd() { SetNumber(sellNum + 1); }
  void OnClickMax();
  void OnClickUseSure();
  void OnClickSure(bool isYes);
  void OnClickDress();
  void OnClickUniDress();
  void OnClickCombine();
  void OnClickAbtainReward();
  int GetParentId() const;  // what it is combined to; 0: nothing
  static GuideCallBackWrapper GuideDoneList;

  // --- nothing in the game calls this
  void OnSlowClose();

 private:
  using Action = void (Panel_PackageDetail::*)();
  void ShowQuest();
  void ChooseButtons();
  void ShowButton(const char* key, std::string_view captionKey, Action action);
  void OpenCount();
  void SetNumber(int number);
  void SlideBack(float seconds);

  UI::Elements<Label> mLabels;
  UI::Elements<Sprite> mSprites;
  Ref<Object> mDetail, mSell, mMissionDes;
  Shared<Share::CardInfo> mItem;
  int sellNum = 1;  // to be used
};
