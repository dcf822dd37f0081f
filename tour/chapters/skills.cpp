// The screens of skills that no other screen leads to.
#include "features/skills/panel_job_skill_preview.h"
#include "features/skills/panel_skill_detail_info.h"
#include "features/skills/panel_skill_details.h"
#include "features/skills/skill_info.h"
#include "tour/chapter.h"
#include "ui/ui.h"

namespace tour {
namespace {

constexpr int Basic = 1101, Combined = 1112;

void ShowCard(int skill) { OpenSkillDetail(Make<SkillInfo>(skill, 1), Panel_BaseSkillDetail::STATE::HIDE, {}, 80); }

const NoWayTo screens[] = {
    NoWayTo("Panel_SkillSlot"),
    NoWayTo("Panel_JobSkillPreview", [] { UI::SetVisiblePanel<Panel_JobSkillPreview>(true)->Init(); }),
    NoWayTo("Panel_SkillPreview"),
    NoWayTo("Panel_BasicSkillDetail", [] { ShowCard(Basic); }),
    NoWayTo("Panel_ComboSkillDetail", [] { ShowCard(Combined); }),
    NoWayTo("Panel_SkillDetailInfo",
            [] { UI::SetVisiblePanel<Panel_SkillDetailInfo>(true)->Show(Make<SkillInfo>(Basic, 1)); }),
    NoWayTo("Panel_DarkMask"),
    NoWayTo("Panel_SkillMask"),
};

}  // namespace
}  // namespace tour
