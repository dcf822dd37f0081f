/*
 * Draws the conditions of the player's next job and, by FunctionMode, either up to four jobs to
 * pick from or the attributes that the one next job raises. OnOpen reads the player's own job row
 * into mJobInfo, from which the slots and comparisons are worked out. OnInvalidate evaluates the
 * conditions first, because mConditionPassed then colours the job cards, sets the promote button
 * and is handed on to the preview. Init has to supply the actor before jobs are drawn, since the
 * portraits depend on its sex.
 */
#include "features/jobs/panel_job_changing_system.h"

#include "actors/actor.h"
#include "base/format.h"
#include "base/number.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "config/rows.h"
#include "config/text.h"
#include "engine/controls/events.h"
#include "engine/core/describe.h"
#include "engine/widgets/grid.h"
#include "engine/widgets/picture.h"
#include "engine/world/collider.h"
#include "features/character/panel_character_info.h"
#include "features/jobs/job_changing.h"
#include "features/jobs/job_faces.h"
#include "features/jobs/panel_job_preview.h"
#include "net/requests/character.h"
#include "player/currencies.h"
#include "player/job_conditions.h"
#include "player/own_job.h"
#include "player/player.h"
#include "ui/panel_stack.h"
#include "ui/ui.h"
#include "ui/usable.h"

COMPONENT(Panel_JobChangingSystem, OffsetX, OffsetY)

namespace {
constexpr std::string_view mConditionPassBG = "bg_big_green", mConditionOffBG = "bg_dark";

// Takes the last character of the row's name as its number, so a name ending in 3 gives 3. The
// names must therefore end in a single digit; one ending in 10 would give 0.
int GetConditionIndex(std::string_view rowName) { return rowName.back() - '0'; }
// Rows of "JobCharacter" have their own ids, so a row of "Job" is matched to its counterpart by
// job name.
int GetDestJobIndexByBtnID(std::string_view jobName) {
  return DataListManager::inst.GetData("JobCharacter", jobName).ID();
}

struct JobSlot {
  std::string root, place;
};
// The order is that of the ids in NextJob, and ids beyond the fourth get no card. The place is a
// part of widget names: "Left" leads to Texture_JobLeft, LeftBg, JobLeft and LeftKuang.
const List<JobSlot> kJobSlots{{"JobsSelect/JobLeft", "Left"},
                              {"JobsSelect/JobMid", "Middle"},
                              {"JobsSelect/JobRight", "Right"},
                              {"JobsSelect/JobRight2", "Right2"}};
}  // namespace

void Panel_JobChangingSystem::OnAwake() {
  UI::AddPanel(this);
  mLabels = UI::GetUIElement<Label>(object);
  mSprites = UI::GetUIElement<Sprite>(object);
  Clicks({{"ButtonPromote", &Panel_JobChangingSystem::OnSendJobPromote},
          {"ButtonClose", &Panel_JobChangingSystem::OnClickClose}});
  for (Object* row : Child("Condition")->Children())
    Listen(row).click = Bind(this, &Panel_JobChangingSystem::OnConditionClick);
  for (int slot = 0; slot < kJobSlots.Count(); ++slot)
    Listen(Child(kJobSlots[slot].root + "/Texture_Job" + kJobSlots[slot].place)).click =
        Bind(this, [this, slot] { OnClickJob(slot); });
}
void Panel_JobChangingSystem::OnOpen() {
  UI::ClosePopupAll();
  mJobInfo = PLAYER::OwnJob();
  Invalidate();
}
void Panel_JobChangingSystem::OnInvalidate() {
  UpdateRequire();
  bool choosing = FunctionMode == Mode::ChangeJob;
  Child("JobsSelect")->SetActive(choosing);
  Child("Property")->SetActive(!choosing);
  mSprites["AboveTitle"]->SetSpriteName(choosing ? "job_condition" : "promote_conditon");
  mSprites["BottomTitle"]->SetSpriteName(choosing ? "job_selection" : "promote_reward");
  if (choosing) UpdateJobIcon();
  else UpdateProperty();
}
void Panel_JobChangingSystem::OnClickClose() {
  if (UI::IsPanelVisible<Panel_JobPreview>()) UI::GetPanel<Panel_JobPreview>()->OnButtonClose();
  else UI::GetPanel<Panel_CharacterInfo>()->SetPanelClose();
}

// --- conditions

// All jobs to choose from have the same conditions.
bool Panel_JobChangingSystem::CheckCanChangeJob() {
  const JobChangingInfo next(JobInSlot(0));
  // Rows are named from 1 and the list counts from 0: with two conditions, Condition1 and
  // Condition2 are filled and the remaining rows hidden. The verdict comes from CanChange(), not
  // from the rows.
  for (int i = 0; i < Child("Condition")->ChildCount(); ++i) {
    std::string row = ToText(i + 1);
    mSprites["Condition" + row]->object->SetActive(i < next.condiList.Count());
    if (i >= next.condiList.Count()) continue;
    mLabels["Condition" + row]->SetText(next.condiList[i].detail);
    SetConditionStatus(row, next.condiList[i].isPass);
  }
  return next.CanChange();
}
void Panel_JobChangingSystem::SetConditionStatus(const std::string& row, bool met) {
  const Color okcolor = Color::Hex(0xA8E786), notcolor = Color::Hex(0xE7D9C7).WithAlpha(0.5f);
  mLabels["Condition" + row]->SetColour(met ? okcolor : notcolor);
  mSprites["Condition" + row]->SetSpriteName(met ? mConditionPassBG : mConditionOffBG);
  // Only an unmet condition can be clicked, as OnConditionClick is there to help the player meet
  // it.
  mSprites["Condition" + row]->object->Get<Collider>()->SetEnabled(!met);
  mSprites["Status" + row]->SetEnabled(met);
}
void Panel_JobChangingSystem::OnConditionClick(Ptr<Object> row) {
  JobChangingManager::HelpWithCondition(JobInSlot(0), GetConditionIndex(row->name), Bind(this, [this] {
                                          UI::HidePanel<Panel_CharacterInfo>();
                                          SetVisible(false);
                                        }));
}

// --- jobs to choose from

List<int> Panel_JobChangingSystem::GetPossibleJobIDs() const { return SplitInts(mJobInfo.Get("NextJob"), "|"); }
// With NextJob "12|15", slot 0 gives job 12, slot 1 job 15 and slot 2 an empty row, which
// UpdateJobIcon tests to hide the card.
Row Panel_JobChangingSystem::JobInSlot(int slot) const {
  List<int> ids = GetPossibleJobIDs();
  return slot < ids.Count() ? JobRow(ids[slot]) : Row();
}
void Panel_JobChangingSystem::UpdateJobIcon() {
  for (int slot = 0; slot < kJobSlots.Count(); ++slot) {
    Row job = JobInSlot(slot);
    Child(kJobSlots[slot].root)->SetActive(bool(job));
    if (!job) continue;
    EnableJobIcon(slot, mConditionPassed);
    SetJobIcon(slot, job);
  }
  Child<Grid>("JobsSelect")->Reposition();
  SetSelectionEnable(-1);
}
void Panel_JobChangingSystem::EnableJobIcon(int slot, bool passed) {
  const std::string& place = kJobSlots[slot].place;
  mSprites[place + "Bg"]->SetSpriteName(passed ? mConditionPassBG : mConditionOffBG);
  mSprites[place + "TitleBG"]->SetSpriteName(passed ? "bg_small_green" : "bg_small");
  mLabels["Job" + place]->SetColour(Color::Hex(passed ? 0xF2FFD4 : 0xEDD3C7));
}
void Panel_JobChangingSystem::SetJobIcon(int slot, const Row& job) {
  auto& [root, place] = kJobSlots[slot];
  mLabels["Job" + place]->SetText(job.Get("JobName"));
  Child<Picture>(root + "/Texture_Job" + place)
      ->SetTexture(JobCharacter::FaceOf(job.Get("JobName"), mActor->GetPlayerSex()));
}
void Panel_JobChangingSystem::SetSelectionEnable(int chosen) {
  for (int slot = 0; slot < kJobSlots.Count(); ++slot)
    for (auto* mark : {"Kuang", "Direction"}) mSprites[kJobSlots[slot].place + mark]->SetEnabled(slot == chosen);
}
void Panel_JobChangingSystem::OnClickJob(int slot) {
  SetSelectionEnable(slot);
  auto preview = UI::GetPanel<Panel_JobPreview>();
  if (preview->IsVisible()) {
    preview->Close_go();
    // Close_go() only starts the slide, so the event is still set in time. A further click
    // meanwhile replaces it, and the job clicked last is the one shown.
    preview->OnCloseEvent = Bind(this, [this, slot] { ShowPreview(slot); });
  } else {
    ShowPreview(slot);
  }
  GuideDoneList.Done();
}
void Panel_JobChangingSystem::ShowPreview(int slot) {
  const Row job = JobInSlot(slot);
  auto preview = UI::GetPanel<Panel_JobPreview>();
  preview->SelectedJobID = job.ID();
  // Init comes before SetVisible: it switches the figure off while the model is made, and opening
  // the preview switches it on again. SelectedJobID is an id of "Job", the second argument here
  // one of "JobCharacter".
  preview->Init(mActor, GetDestJobIndexByBtnID(job.Get("JobName")), mConditionPassed);
  preview->SetVisible(true);
  preview->Invalidate();
}

// --- the one next job

void Panel_JobChangingSystem::UpdateProperty() {
  UI::SetUsable(mSprites["ButtonPromote"], mConditionPassed);
  mLabels["BtnPromote"]->SetText(TEXT::LABEL(mConditionPassed ? "JobPromote" : "JobPromoteError"));
  UpdatePropChanged();
}
void Panel_JobChangingSystem::UpdatePropChanged() {
  constexpr int kRows = 3, kAttributes = 20;
  int shown = 0;
  // Takes the first three attributes, by id, that the next job raises; equal or lower ones are
  // skipped and use up no row. A rise from 10 to 15 is written as "10 + 5".
  for (int id = 1; id <= kAttributes && shown < kRows; ++id) {
    Row attribute = DataListManager::inst.GetData("NatureORM", id);
    float now = mJobInfo.GetFloat(attribute.Name()), then = JobInSlot(0).GetFloat(attribute.Name());
    if (then <= now) continue;
    std::string row = ToText(++shown);
    mLabels["PropName" + row]->SetText(attribute.GetString("NameCN") + ":");
    mLabels["PropVal" + row]->SetText(ToText(now) + " + " + ToText(then - now));
  }
  // Runs over all three rows, so that with a single rise rows 2 and 3 do not keep the text of an
  // earlier job.
  for (int row = 1; row <= kRows; ++row) mLabels["PropName" + ToText(row)]->object->Parent()->SetActive(row <= shown);
}
void Panel_JobChangingSystem::OnSendJobPromote() {
  // The sheet closes right after sending, without waiting for the server's answer.
  NET::GAME_REQ::Request_ChangeJob(JobInSlot(0).Name(), PLAYER::CurrentActor()->GetPlayerSex());
  UI::GetPanel<Panel_CharacterInfo>()->SetPanelClose();
}
