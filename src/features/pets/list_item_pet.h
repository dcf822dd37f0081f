#pragma once
#include <optional>

#include "base/date_time.h"
#include "features/quests/guide_hook.h"
#include "ui/elements.h"
#include "ui/view.h"

class PetInfoNew;
namespace engine {
class Label;
}

// One pet of the roster. A tap opens its details; a dead one counts down to its return instead.
class ListItem_Pet final : public View {
 public:
  static inline GuideCallBackWrapper GuideDoneList;
  void Init(Shared<PetInfoNew> pet);
  void UpdateRed();
  void ShowHelpTag(bool shown);
  Ptr<Object> Icon() const { return Child("Portrait"); }

 protected:
  void Created() override;
  void Frame() override;

 private:
  void OnIconClick();
  void OnReviveClick();
  double SecondsDead() const;

  Shared<PetInfoNew> petInfo;
  UI::Elements<Label> mLabels;
  DateTime m_diedAt;
  bool m_drawnAlive = true;
  std::optional<int> m_drawnWait;
};

// One place to assist: with its pet, empty, or locked until a level.
class ListItem_PetHelp final : public View {
 public:
  void Init(Shared<PetInfoNew> pet, int unlockLv);
  Ptr<Object> Icon() const { return Child("Portrait"); }
};
