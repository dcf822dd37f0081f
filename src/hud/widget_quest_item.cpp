// The rows of the quest list.
#include "base/number.h"
#include "config/color.h"
#include "engine/controls/events.h"
#include "engine/core/describe.h"
#include "engine/core/tween.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/camps/panel_camp_select.h"
#include "features/jobs/panel_job_changing_new.h"
#include "features/pets/pet_preview.h"
#include "features/quests/quest_manager.h"
#include "hud/widget_quest.h"
#include "scene/sound.h"
#include "ui/ui.h"

COMPONENT(Widget_QuestItem)

void Widget_QuestItem::Created() {
  mLabels = UI::GetUIElement<Label>(object);
  mSprites = UI::GetUIElement<Sprite>(object);
  // The whole row listens, tips and quests alike; OnQuestClick tells them apart by whether quest
  // is null.
  Listen(object).click = Bind(this, [this](Ptr<Object>) { OnQuestClick(); });
}

// With CurCount 3 and TotalCnt 10, the objective is followed by a red "(3/10)"; the end code keeps
// the red from running on into later text.
static std::string Progress(const Quest& quest) {
  return quest.Objective() + COLOR::NRed + "(" + ToText(quest.CurCount) + "/" + ToText(quest.TotalCnt()) + ")" +
         COLOR::NEnd;
}
void Widget_QuestItem::OnInit(Shared<Quest> info) {
  quest = info;
  const std::string kind = quest->data.GetString("prog_type1");
  const bool counts = kind == "KILL" || kind == "COLLECT" || kind == "ACTIVITY";
  mLabels["mainlabel1"]->SetText(quest->Name());
  // Completion comes first, so a finished KILL quest shows its closing text and no count. Kinds
  // outside the three above show the bare objective.
  mLabels["mainlabel2"]->SetText(quest->IsComplete ? quest->Complete()
                                 : counts          ? Progress(*quest)
                                                   : quest->Objective());
  mSprites["maincomplete"]->SetEnabled(quest->IsComplete);
  // The mark is only as fresh as this call: when the main quest changes, the rows need OnInit
  // again.
  mSprites["main"]->SetEnabled(quest == QuestManager::curMainQuest);
}
// Leaves quest null, which is what makes a tap open the tip. The icon is kept because its name
// both picks the sprite and, in OpenTip, decides what opens.
void Widget_QuestItem::OnInit(const std::string& tips, const std::string& icon) {
  m_icon = icon;
  Child("Normal")->SetActive(false);
  mLabels["Text"]->SetText(tips);
  mLabels["Text"]->SetEnabled(true);
  mSprites["Text"]->SetSpriteName(icon);
  mSprites["Text"]->SetEnabled(true);
}

void Widget_QuestItem::DetroyClose() {
  constexpr float Seconds = 0.2f;
  // Keeps its height, so it leaves straight to the left. Slide and delayed destruction use the
  // same time, so the row is gone just as it arrives.
  Tween::Position(object, Seconds, {-270, object->LocalPosition().y, 0});
  engine::Destroy(object, Seconds);
}

void Widget_QuestItem::OnQuestClick() {
  if (!quest) OpenTip();  // the list itself handles taps on quests
}
void Widget_QuestItem::OpenTip() {
  constexpr int Pet = 40033103, Mount = 50029099;
  // Pets and mounts share one preview and differ only in the id passed. An icon that matches no
  // branch does nothing.
  if (m_icon == "activity_btn_pet" || m_icon == "activity_btn_mount") {
    ShowPetPreview(m_icon == "activity_btn_pet" ? Pet : Mount);
  } else if (m_icon == "activity_btn_job") {
    SOUND::PlaySound("Sound/system/button_click");
    UI::SetVisiblePanel<Panel_JobChangingNew>(true);
  } else if (m_icon == "activity_btn_camp") {
    SOUND::PlaySound("Sound/system/button_click");
    UI::SetVisiblePanel<Panel_CampSelect>(true)->Init(true);
  }
}
