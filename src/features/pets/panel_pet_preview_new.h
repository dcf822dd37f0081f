#pragma once
#include "features/quests/guide_hook.h"
#include "ui/elements.h"
#include "ui/panel.h"

class PetFigure;
class PetInfoNew;
namespace engine {
class Label;
class Sprite;
}  // namespace engine

// Shows a pet or a mount large. One that the player has just got makes its entrance, and the screen closes by itself.
class Panel_PetPreviewNew final : public IPanel {
 public:
  struct Why {             // none of them: it is about the pieces that make it
    bool isGet = false;    // it has just come
    bool isChest = false;  // out of a chest; without isGet: one that can be had
    bool isGuide = false;  // a quest promises it
  };
  static void Show(Shared<PetInfoNew> pet, Why why);
  static inline GuideCallBackWrapper GuideDoneList;

  void Init(Shared<PetInfoNew> pet, bool isGet, bool isChest, bool isGuide);
  enum Gift { NoGift, GiftToEarn, GiftReceived };
  Gift GiftMountMode = NoGift;  // for the next opening

  void OnAwake() override;
  void OnButtonClose() override { OnMaskClick(); }
  void OnOpen() override;
  void OnClose() override;
  void AfterClose() override;
  void OnClickClose() { SetVisible(false); }

 private:
  std::string Prompt() const;
  Routine DoPlayAnim();
  void OnMaskClick();

  UI::Elements<Label> mLabels;
  UI::Elements<Sprite> mSprites;
  Ref<PetFigure> mainModel;
  Shared<PetInfoNew> petInfo;
  Why m_occasion;
  bool m_isEntering = false;
};
