/*
 * Lists the skills of one job, with a row for each. Init picks the records, orders them and builds
 * the rows; OnInvalidate only refreshes rows that are there, also when the player's gold changes.
 */
#include "features/skills/panel_skill_preview.h"

#include "engine/controls/scroll_view.h"
#include "engine/core/describe.h"
#include "engine/widgets/grid.h"
#include "features/skills/skill_slots.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "ui/list.h"
#include "ui/ui.h"

COMPONENT(Panel_SkillPreview)

void Panel_SkillPreview::OnAwake() {
  UI::AddPanel(this);
  SetShowPosition({0, 0});
  m_list = Child<ScrollView>("Scroll View");
  Follow([] { return PLAYER::HeldCoin(CurrenciesType::GOLD); });  // the prices tell whether they can be paid
}
void Panel_SkillPreview::OnInvalidate() {
  for (auto& row : object->AllBelow<ListItem_SkillItem>()) row->OnInvalidate();
}

// The player's own record where the skill is open, else the skill at its best.
static Shared<SkillInfo> SkillOf(const Row& job, int slot, bool isOwn) {
  // Slots count from 0 and the columns from 1: slot 0 reads "BasicSkill1".
  const int id = job.GetInt("BasicSkill" + std::to_string(slot + 1));
  auto own = isOwn ? PLAYER::GetBasicSkillInfoBySlot(slot) : nullptr;
  if (own && PLAYER::CurrentActorInfo()->level >= own->OpenLevel) return own;
  // Made at level 1 first, because MaxLevel is read from the finished record.
  auto skill = Make<SkillInfo>(id, 1, slot);
  skill->Level = skill->MaxLevel;
  return skill;
}

void Panel_SkillPreview::Init(const Row& job, Mode mode) {
  List<Shared<SkillInfo>> skills;
  for (int slot = 0; slot < job.GetInt("MaxSkillCnt"); ++slot) {
    auto skill = SkillOf(job, slot, mode == Mode::Cur);
    // Medicine gets no row, so a row's index may differ from its slot.
    if (skill->IsMedicine) continue;
    // An ultimate goes to the front, before any ultimate found earlier; the others keep the order
    // of their slots.
    skills.insert(skill->IsUltimate ? skills.begin() : skills.end(), skill);
  }
  FillList<ListItem_SkillItem>(m_list->object->Find("Grid"), skills.Count(),
                               [&](auto& row, int i) { row.Init(GetMode(mode, *skills[i]), skills[i]); });
  m_list->Reset();
}

ListItem_SkillItem::Mode Panel_SkillPreview::GetMode(Mode mode, const SkillInfo& skill) {
  using Row = ListItem_SkillItem::Mode;
  // Only the player's current job is judged skill by skill; another job gives all its rows one
  // mode.
  if (mode == Mode::Unlock) return Row::Unlock;
  if (mode == Mode::Lock) return Row::Lock;
  return PLAYER::CurrentActorInfo()->level >= skill.OpenLevel ? Row::CurUnlock : Row::CurLock;
}
