#pragma once
#include "net/messages/arena.h"
#include "ui/preview_model.h"
#include "ui/view.h"

// A player of the arena as a figure, with what is written around it: on the podium, among the rivals, or close up.
class ListItem_ChallengeActor final : public View {
 public:
  void Init(const CHALLENGER_INFO& player);
  void Pose(const std::string& state);  // "First", "Second" or "Third"
  void Clear();

  CHALLENGER_INFO myActorInfo;
  bool showsWeapon = true, showsMount = false;
  float riderScale = 1;  // a rider may have to be smaller to fit

 private:
  VekUtil::LookIds GetActorInfoAry() const;

  Ref<Object> m_figure;
};
