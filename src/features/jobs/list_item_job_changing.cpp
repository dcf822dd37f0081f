/*
 * Shows one job of a line as a card and runs the button that opens and closes its conditions. Init
 * sorts the job into passed, next or further off, and only the next one gets the button.
 * BtnChangeJob and BtnReturn swap that button's caption, colour and click handler, so it always
 * does what it says. The panel calls BtnChangeJob too, when the conditions are closed from there.
 */
#include "features/jobs/list_item_job_changing.h"

#include "actors/actor.h"
#include "base/format.h"
#include "config/game_constants.h"
#include "config/text.h"
#include "engine/controls/events.h"
#include "engine/core/describe.h"
#include "engine/draw/texture.h"
#include "engine/platform/resource.h"
#include "engine/widgets/picture.h"
#include "features/character/stage_figure.h"
#include "features/jobs/panel_job_changing_new.h"
#include "features/quests/guide_manager.h"
#include "player/actor_info.h"
#include "player/own_job.h"
#include "player/player.h"
#include "scene/sound.h"
#include "ui/icons.h"
#include "ui/ui.h"
#include "ui/usable.h"

COMPONENT(ListItem_JobChanging)
static const GuideKeys kKeysOfJobCard[] = {{ListItem_JobChanging::GuideDoneList, "jobchange_click"},
                                           {ListItem_JobChanging::GuideBackList, "job_return"}};

void ListItem_JobChanging::Created() {
  mLabels = UI::GetUIElement<Label>(object);
  mSprites = UI::GetUIElement<Sprite>(object);
  mainModel = Child("MainModel");
  Clicks({{"SwitchJob", &ListItem_JobChanging::OnSwitchJob}});
}

void ListItem_JobChanging::Init(const JobChangingInfo& job) {
  myInfo = job;
  mLabels["JobLevel"]->SetText(Format(TEXT::LABEL("JobStage"), job.JobStage()));
  mLabels["Name"]->SetText(job.JobName());
  mLabels["LevelCondi"]->SetText(job.LevelCondi());
  mSprites["JobIcon"]->SetSpriteName(job.Icon());
  constexpr int Halls = 4;
  // There are four halls: stage 0 uses the first, stage 6 the fourth.
  Child<Picture>("Hall")->SetTexture(
      Resource::Load<Texture>(Format("UI/Texture/JobHall/{0}", std::clamp(job.JobStage(), 1, Halls))));

  // Stages are compared, not ids, so the player's own job counts as passed and is told apart by
  // the Current mark below.
  bool passed = job.IsChuXinZ() || job.JobStage() <= PLAYER::OwnJob().GetInt("Level");
  bool next = !passed && JobChangingManager::IsMyNextJob(job.ID());
  // The other line can be chosen only while the player stands at the branch.
  mSprites["SwitchJob"]->object->SetActive(!passed && JobChangingManager::CanSwitchJob());
  mSprites["Open"]->object->SetActive(next);
  mSprites["BottomRect"]->SetAlpha(passed ? 0 : 0.6f);
  mSprites["jobBg"]->object->SetActive(!passed && !next);
  mSprites["Current"]->object->SetActive(job.IsPlayerCurJob());
  mSprites["Passed"]->object->SetActive(passed && !job.IsPlayerCurJob());
  mLabels["LevelCondi"]->object->SetActive(!passed);
  // Cards are also rebuilt while the conditions are open, when the player switches lines. The new
  // card must then start with the way back.
  if (next && job.IsEnable() && UI::GetPanel<Panel_JobChangingNew>()->IsCJPanelVisible()) BtnReturn();
  else if (next) BtnChangeJob();
  CreateCharacter();
}
void ListItem_JobChanging::CreateCharacter() {
  // The figure carries the weapons of the job shown but has the player's last mount; the other
  // looks stay zero.
  VekUtil::LookIds looks{};
  looks[Look::WeaponLeft] = myInfo.PreviewWeaponL();
  looks[Look::WeaponRight] = myInfo.PreviewWeaponR();
  looks[Look::Mount] = PLAYER::CurrentActorInfo()->lastMount;
  StandFigure(myInfo.JobID(), looks, mainModel);
}

void ListItem_JobChanging::BtnChangeJob() {
  UI::SetGold(mSprites["Open"], true);
  // The level alone decides here. The other conditions are listed behind the button and checked by
  // Change.
  ShowButton(TEXT::LABEL("Jobchange"), myInfo.IsEnable() && JobChangingManager::IsMyNextJob(myInfo.ID()));
  Listen(mSprites["Open"]).click = Bind(this, &ListItem_JobChanging::OnOpenCJPanel);
}
void ListItem_JobChanging::BtnReturn() {
  UI::SetGold(mSprites["Open"], false);  // the panel that it has opened has the gold one
  ShowButton(TEXT::LABEL("JobchangeBack"), true);
  Listen(mSprites["Open"]).click = Bind(this, &ListItem_JobChanging::OnReturn);
}
void ListItem_JobChanging::ShowButton(std::string_view caption, bool usable) {
  mLabels["Open"]->SetText(caption);
  UI::SetUsable(mSprites["Open"], usable);
  // Kept in m_gleam, so that going back and forth doesn't pile up effects.
  if (usable && !m_gleam) m_gleam = UI::AddEffect(mSprites["Open"]->object, "Eff_UI_zhuanzhi_saoguang");
}

void ListItem_JobChanging::OnOpenCJPanel() {
  SOUND::PlaySound(SOUND_PATH::BtnClick2);
  // Done before the panel opens; OpenCJPanel only remembers this card and leaves its button alone.
  BtnReturn();
  UI::GetPanel<Panel_JobChangingNew>()->OpenCJPanel(this);
  GuideDoneList.Done();
}
void ListItem_JobChanging::OnReturn() {
  SOUND::PlaySound(SOUND_PATH::BtnClick2);
  UI::GetPanel<Panel_JobChangingNew>()->CloseCJPanel();
  BtnChangeJob();
  GuideBackList.Back(1);
}
void ListItem_JobChanging::OnSwitchJob() {
  auto guide = GuideManager::CurGuideInfo;
  if (GuideDoneList.Done && guide && guide->ID == Panel_JobChangingNew::kGuide && guide->CurStep.Eff1)
    guide->CurStep.Eff1->SetActive(false);  // it points at a card that is about to go
  // Must stay last: the switch rebuilds the cards and destroys this one.
  UI::GetPanel<Panel_JobChangingNew>()->OnSwitch();
}
