#pragma once
#include "config/data_list.h"
#include "features/skills/list_item_skill_item.h"
#include "ui/panel.h"

namespace engine {
class ScrollView;
}

// All skills of a job, on the skill page of the role screen.
class Panel_SkillPreview final : public IPanel {
 public:
  enum class Mode { Unlock, Cur, Lock };  // a job that the player has passed, has, or has not reached
  void OnAwake() override;
  void OnInvalidate() override;
  void Init(const Row& job, Mode mode);
  static ListItem_SkillItem::Mode GetMode(Mode mode, const SkillInfo& skill);

 private:
  Ref<ScrollView> m_list;
};
