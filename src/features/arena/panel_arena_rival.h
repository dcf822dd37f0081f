#pragma once
#include "features/arena/arena.h"
#include "net/messages/arena.h"
#include "ui/elements.h"
#include "ui/panel.h"

class ListItem_ChallengeActor;
namespace engine {
class Label;
}

// One player of the arena close up, with its pets and the button that challenges it.
class Panel_ArenaRival final : public IPanel {
 public:
  void OpenActorInfoPanel(const CHALLENGER_INFO& player, bool isTopThree);  // these can only be looked at
  void OnAwake() override;
  void OnButtonClose() override { OnInfoBackBtnClick(); }
  void OnInvalidate() override { SetFightBtnState(Arena::StateOfFightButton(m_isTopThree)); }
  void OnClose() override;
  void OnInfoBackBtnClick();  // closes the card of a skill, or else the page
  void OnSkillMaskBtnClick();

  // --- nothing in the game calls this
  void OnInfoSkillBtnClick(Ptr<Object> go);  // the card of the skill in the pet's place that ends the button's name

 private:
  void SetFightBtnState(Arena::FightBtnState state);
  void ShowPets();
  void OnChallenge();
  void OnImmedChallenge();
  void OnBuy();
  void OnDetailBtnClick();

  UI::Elements<Label> labelDic;
  Ref<ListItem_ChallengeActor> selectedActor;
  Ref<Object> skillInfoPanel;
  int mImmediateCost = 0, mBuyCostPerTime = 0;  // as they are shown
  bool m_isTopThree = false;
};
