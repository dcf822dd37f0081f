#pragma once
#include "features/quests/guide_hook.h"
#include "ui/panel.h"

class PetInfoNew;
namespace Share {
class CardInfo;
}

// Raises a pet's level with food from the bag, up to the top of the player's own level.
class Panel_PetLevel final : public IPanel {
 public:
  void Init(Shared<PetInfoNew> pet, bool closeShowPetDetail);  // the latter: in place of the pet's own screen
  void OnClickNotify(int index);                               // only the row that was used last counts taps
  void playEff();
  bool guideFlg = false;  // the tap came through the guide's mask, and the second row shows it

  void OnAwake() override;
  void OnOpen() override;
  void OnInvalidate() override;

 private:
  Shared<PetInfoNew> petInfo;
  Ref<Object> grid;
};

// One kind of food. A tap feeds one; after three taps or a long press, a second button feeds ten.
class ListItem_PetLevelMaterial final : public View {
 public:
  static inline GuideCallBackWrapper GuideDoneList;
  void Init(Shared<PetInfoNew> pet, Shared<Share::CardInfo> food, int index);
  int Index() const { return mIndex; }  // from 1
  void OnResetClickTime();
  void AddEff();

 protected:
  void Created() override;

 private:
  void OnFuncPress(Ptr<Object>, bool down);
  Routine LongPress();
  void OnFuncClick();
  void OnTenClick();
  void UpdateTenBtnStatus();
  bool IsFull() const;
  int GetCostMatNum() const;
  void Feed(int count);

  Shared<PetInfoNew> petInfo;
  Shared<Share::CardInfo> mCardInfo;
  int mIndex = 0, mClickTime = 0;
  bool isLongPressed = false;
};
