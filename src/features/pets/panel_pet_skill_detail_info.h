#pragma once
#include "ui/panel.h"

class PetInfoNew;
namespace engine {
class Sprite;
}

// Tells of a pet's skill while the player holds its icon.
class Panel_PetSkillDetailInfo final : public IPanel {
 public:
  static void OnPress(bool down, int skillId, Vector2 place);  // all that such an icon has to do

  void SetPosition(Vector2 pos) { SetShowPosition(pos); }
  void OnAwake() override;

  // --- nothing in the game calls these
  void Init(const PetInfoNew& info);
  void InitHatch(const PetInfoNew& info);  // the skill that hatching brings

 private:
  void Fill(int skillId);
};

void ShowPetSkillIcon(Ptr<Sprite> icon, int skillId);  // nothing for a skill without a row
