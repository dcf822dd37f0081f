#pragma once
#include "base/list.h"
#include "features/quests/guide_hook.h"
#include "ui/panel.h"

class PetBoxReward;
class PetInfoNew;
class Presentation;

// One thing that came out of a chest.
class ListItem_PetBoxReward final : public View {
 public:
  void Init(Shared<PetBoxReward> reward);
  void setLabel();                 // its name, which waits until it has landed
  void playEff();                  // of a pet
  Shared<PetInfoNew> Pet() const;  // null for items and pieces

 private:
  Shared<PetBoxReward> rewardInfo;
};

// What a draw has given. Ten rewards fly out of the chest one by one, and each rare pet is shown large first.
class Panel_PetBoxRes final : public IPanel {
 public:
  static inline GuideCallBackWrapper GuideDoneList;
  void Init(List<Shared<PetBoxReward>> rewards, bool paidWithDiamonds);
  void PlayOpenEff();
  void OnClickMask();  // the large pet has gone

  void OnAwake() override;
  void OnButtonClose() override { OnClickClose(); }
  void OnOpen() override { PlayOpenEff(); }
  void OnClickClose();

  // --- nothing in the game calls this
  void CreateObj(const PetInfoNew& petInfo);  // its figure, in place of the last one

 private:
  static constexpr int kCells = 10;
  bool IsTen() const { return rewardList.Count() > 1; }
  Routine Open();
  Routine ShowOne();
  Routine DoItemPos(const Presentation* show);
  void ShowAll();
  Routine ShowLarge(Ref<ListItem_PetBoxReward> cell);
  Routine AutoClose();
  void ShowButtons();
  void OnClickBuy();

  List<Shared<PetBoxReward>> rewardList;
  Ref<Object> petObj;
  bool isDiamond = false;
  bool isPause = false;
};
