#pragma once
#include "net/messages/arena.h"
#include "ui/elements.h"
#include "ui/panel.h"

namespace engine {
class Label;
}

// One player of the arena close up, with its pets and the button that challenges it.
class Panel_ArenaRival final : public IPanel {
 public:
  void Init(const CHALLENGER_INFO& player, bool isTopThree);  // these can only be looked at
  void OnAwake() override;
  void OnInvalidate() override;
  void OnClose() override;

 private:
  void ShowPets(const CHALLENGER_INFO& player);
  void OnFightClick();
  void OnDetailBtnClick();

  UI::Elements<Label> labelDic;
  int m_uid = 0;
  bool m_isTopThree = false;
};
