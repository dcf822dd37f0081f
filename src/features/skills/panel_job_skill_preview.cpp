/*
 * Draws the tree of jobs and hands the touched one to Panel_SkillPreview. Init fills the root,
 * then ShowLine follows up to two branches as far as the job table leads. Items pass through Show,
 * which also enters them in mListenerList, so that ReflushSelect can mark one and unmark the
 * others. Init only adds to the lists, which is why Release has to run before it is called again.
 */
#include "features/skills/panel_job_skill_preview.h"

#include "actors/actor.h"
#include "config/color.h"
#include "config/game_constants.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "player/own_job.h"
#include "player/player.h"
#include "scene/sound.h"
#include "ui/icons.h"
#include "ui/ui.h"

COMPONENT(ListItem_JobItem)
COMPONENT(Panel_JobSkillPreview)

using Mode = Panel_SkillPreview::Mode;

// --- one job

void ListItem_JobItem::Created() {
  mLabels = UI::GetUIElement<Label>(object);
  mSprites = UI::GetUIElement<Sprite>(object);
  Clicks({{"JobFlagBg", &ListItem_JobItem::OnItemBgClick}});
}
void ListItem_JobItem::Init(const JobChangingInfo& job, Mode mode) {
  mJobData = job;
  mMode = mode;
  mSprites["JobFlag"]->SetSpriteName(job.Flag());
  mSprites["Select"]->SetSpriteName(job.Flag() + "_1");
  mSprites["Emblem"]->SetSpriteName(job.Icon());
  mLabels["JobName"]->SetText(job.Grade() + job.JobName() + COLOR::NEnd);
  SetSelect(mode == Mode::Cur);
}
void ListItem_JobItem::SetSelect(bool isSelected) {
  SOUND::PlaySound(SOUND_PATH::BtnClick6);
  mSprites["Select"]->SetEnabled(!isSelected);  // the grey flag, over the coloured one
  mLabels["JobName"]->SetColour(isSelected ? Color{1, 209 / 255.f, 149 / 255.f} : Color{1, 1, 1});
}
void ListItem_JobItem::OnItemBgClick() {
  UI::GetPanel<Panel_SkillPreview>()->Init(mJobData.mData, mMode);
  UI::GetPanel<Panel_JobSkillPreview>()->ReflushSelect(object->Id());
  UI::AddEffect(object, "Eff_UI_xuanjue_common");
}

// --- the tree

void Panel_JobSkillPreview::OnAwake() {
  UI::AddPanel(this);
  SetShowPosition({0, 0});
  mRoot = Child<ListItem_JobItem>("ListItem_JobItem");
  m_left = {Child<ListItem_JobItem>("LeftLine/ListItem_JobItem"), Child("LeftLine/LeftLine2"),
            Child("LeftLine/LeftLine3")};
  m_right = {Child<ListItem_JobItem>("RightLine/ListItem_JobItem"), Child("RightLine/RightLine2"),
             Child("RightLine/RightLine3")};
}

void Panel_JobSkillPreview::Init() {
  const JobChangingInfo first = JobChangingManager::GetBasicJob();
  Show(mRoot, first, first.IsPlayerCurJob() ? Mode::Cur : Mode::Unlock);
  auto next = JobChangingManager::GetNextJobs(first);
  if (next.Count() > 0) ShowLine(m_left, next[0]);
  if (next.Count() > 1) ShowLine(m_right, next[1]);
  m_left.head->object->SetActive(next.Count() > 0);
  m_right.head->object->SetActive(next.Count() > 1);
  UI::GetPanel<Panel_SkillPreview>()->Init(PLAYER::OwnJob(), Mode::Cur);
}
void Panel_JobSkillPreview::Show(Ptr<ListItem_JobItem> item, const JobChangingInfo& job, Mode mode) {
  item->Init(job, mode);
  mListenerList.push_back(item);
}
void Panel_JobSkillPreview::ShowLine(const Line& line, const JobChangingInfo& first) {
  // The order decides: a job that IsJobUnlock accepts is Unlock, and is not asked whether it is
  // the current one.
  auto mode = [](const JobChangingInfo& job) {
    if (JobChangingManager::IsJobUnlock(job.ID())) return Mode::Unlock;
    return job.IsPlayerCurJob() ? Mode::Cur : Mode::Lock;
  };
  Show(line.head, first, mode(first));
  std::vector<JobChangingInfo> later;
  std::set<int> seen{first.ID()};  // a table must not send us round in circles
  // Ends at a job without data or at an id met before; the head is in the set from the start, so a
  // way back to it ends the line too.
  for (auto job = JobChangingManager::GetNextJob(first); job.mData && seen.insert(job.ID()).second;
       job = JobChangingManager::GetNextJob(job))
    later.push_back(job);

  // Two fit; a longer line shrinks into the same room.
  const Vector3 step = line.third->LocalPosition() - line.second->LocalPosition();
  // In steps from the second place, a line of two sits at 0 and 1. Four get scale 0.5 and sit at
  // -0.25, 0.25, 0.75 and 1.25, so they fill the same stretch from -0.5 to 1.5. The inner max
  // keeps an empty line from dividing by zero.
  const float scale = std::min(1.0f, 2.0f / std::max(1.0f, static_cast<float>(later.size())));
  for (std::size_t i = 0; i < later.size(); ++i) {
    auto item =
        UI::CreateListItem<ListItem_JobItem>(line.second, step * ((static_cast<float>(i) + 0.5f) * scale - 0.5f));
    item->object->SetLocalScale(scale);
    mItemList.push_back(item);
    Show(item, later[i], mode(later[i]));
  }
}
void Panel_JobSkillPreview::Release() {
  // Only items made in ShowLine are destroyed. The root and both heads are children of the panel
  // and serve the next Init, but leave the listeners with the rest.
  for (auto& item : mItemList)
    if (item) engine::Destroy(item->object);
  mItemList.clear();
  mListenerList.clear();
}
void Panel_JobSkillPreview::ReflushSelect(int objectId) {
  for (auto& item : mListenerList) item->SetSelect(item->object->Id() == objectId);
}
int Panel_JobSkillPreview::GetHeight(Ptr<Object> part) {
  return static_cast<int>(std::ceil(Widget::Bounds(part).Size().y));
}
