#pragma once
#include <cstdint>

#include "features/pets/pet_list.h"
#include "features/quests/guide_hook.h"
#include "ui/elements.h"
#include "ui/panel.h"

class ListItem_PetItem;
namespace engine {
class Label;
}

// Raises a pet's grade: the player ticks idle pets for it to eat, and sees beforehand what that costs and brings.
class Panel_PetQuality final : public IPanel {
 public:
  static inline GuideCallBackWrapper GuideDoneList;
  void Init(Shared<PetInfoNew> pet, bool showDetail);  // showDetail: in place of the pet's own screen
  void OnQualityEXP1();                                // some were eaten: nothing is ticked any more
  void playEff();
  bool CanSelect() const;
  const Shared<PetInfoNew>& Info() const { return petInfo; }

  void OnAwake() override;
  void OnOpen() override;
  void OnInvalidate() override;

 private:
  struct Meal {
    Pets selList;
    std::int64_t addExpValue = 0;  // with what the pet has already
    std::int64_t goldCost = 0;
  };
  Meal Chosen() const;
  std::vector<Ptr<ListItem_PetItem>> Cells() const;
  void OnQualityClick();
  void Feed();
  void OnQuickSelClick();
  void OnInfoClick();

  Shared<PetInfoNew> petInfo;
  UI::Elements<Label> mLabels;
  Ref<Object> table;
};

// A pet before and after it has risen in grade.
class Panel_PetQualityRes final : public IPanel {
 public:
  void Init(const PetInfoNew& petInfo, const PetInfoNew& nextPetInfo);
  void OnAwake() override;
  void OnOpen() override;
};
