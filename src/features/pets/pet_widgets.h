#pragma once
#include <string>
#include <string_view>

#include "engine/widgets/grid.h"
#include "features/pets/pet_info_new.h"
#include "ui/view.h"

namespace engine {
class Label;
}

// Small parts that the screens of pets share; each has a template of its name in UI/Panel/Pets.

// A pet's picture in the frame of its grade.
class PetPortrait final : public View {
 public:
  void Show(const PetBoxReward& thing) { Show(thing.AtlasName(), thing.IconName(), thing.BorderName()); }
  void Show(std::string_view atlas, std::string_view icon, std::string_view border);
  void ShowWithMarks(const PetInfoNew& pet);  // with its type and the colour of its stars
  void Clear();
};

// One of the three places to fight, with the pet that is that far down the roster.
class PetFightSlot final : public View {
 public:
  base::Shared<PetInfoNew> Show(int slot);  // the pet in it, or null
};

// Ferity, agility and survival, as bars on one scale.
class PetAptitudes final : public View {
 public:
  void Show(const PetInfoNew::Aptitudes& now);
  void Show(const PetInfoNew::Aptitudes& now, const PetInfoNew::Aptitudes& after);

 private:
  void Draw(const PetInfoNew::Aptitudes& now, const PetInfoNew::Aptitudes& after, bool withGain);
};

// The seven stats with which a pet fights, or up to seven that it lends.
class PetStats final : public View {
 public:
  void ShowOwn(const PetInfoNew& pet, bool withNextStar);
  void ShowLent(const PetInfoNew& pet);

 private:
  void SetRow(int index, std::string_view icon, std::string_view name, std::string_view value);
};

// Where the figure of a pet or mount stands.
class PetFigure final : public Component {
 public:
  Vector2 room{440, 290};  // large ones are made to fit
  void Show(int typeId);   // the one that stands there already stays as it is
  void Clear();
  float PlayAnim(std::string_view anim, float fade);  // its length in seconds; 0 without a figure
  Ref<Object> petObj;
};

// Lays its children out by the digit at the end of their names.
class PetTabGrid final : public Grid {
 public:
  void Reposition() override;
};

// The glow and the ring of an effect in a list end where the list ends.
class PetUIEffect final : public View {
 protected:
  void Started() override;
};

void ShowPetName(Ptr<Label> label, const PetInfoNew& pet);    // in the colour of its grade
std::string WithGain(std::int64_t value, std::int64_t gain);  // "120+15" for parchment, the gain in green
