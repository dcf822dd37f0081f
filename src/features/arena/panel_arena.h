#pragma once
#include "net/messages/arena.h"
#include "ui/elements.h"
#include "ui/panel.h"

namespace engine {
class Label;
}

// The ranked arena: the best three, three rivals to challenge, and the ways to its other pages. While it is open the
// world and all other screens are away.
class Panel_Arena final : public IPanel {
 public:
  void UpdateTop3ActorList(const List<CHALLENGER_INFO>& players);
  void UpdateChallengeActorList(const List<CHALLENGER_INFO>& players);

  void OnAwake() override;
  void OnOpen() override;
  void OnInvalidate() override;
  void OnUpdate() override;
  void OnClose() override;
  void AfterClose() override;

  // The figures go out of sight while the skills are chosen.
  void HideActors();
  void ShowActors();
  void ResetModeRoot() { ShowActors(); }

 private:
  void ShowSelectedActorDetail(const CHALLENGER_INFO& player, bool isTopThree);
  void OnChangeListBtnClick();
  void OnRuleDetailBtnClick();
  void OnSkillStrategyBtnClick();
  void OnShopClick();

  UI::Elements<Label> labelDic;
  Vector3 m_modelsPlace;
};
