/*
 * Asks the player to confirm a new job and sends the request. Init keeps the names and sets the
 * faces, and OnOpen writes the names, so Init has to run before the panel is shown. NextJobName
 * isn't set by Init; the caller has to fill it in as well.
 */
#include "features/jobs/panel_job_changing_confirm.h"

#include "actors/actor.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/picture.h"
#include "features/jobs/job_faces.h"
#include "net/requests/character.h"
#include "player/player.h"
#include "ui/ui.h"
#include "ui/wait.h"

COMPONENT(Panel_JobChangingConfirm)

void Panel_JobChangingConfirm::OnAwake() {
  UI::AddPanel(this);
  Clicks(
      {{"Confirm", &Panel_JobChangingConfirm::OnClickConfirm}, {"Cancel", &Panel_JobChangingConfirm::OnClickCancel}});
}
void Panel_JobChangingConfirm::Init(const std::string& srcJob, const std::string& targetJob) {
  mSrcText = srcJob;
  mDstText = targetJob;
  int sex = PLAYER::CurrentActor()->GetPlayerSex();
  Child<Picture>("JobLeft")->SetTexture(JobCharacter::FaceOf(srcJob, sex));
  Child<Picture>("JobRight")->SetTexture(JobCharacter::FaceOf(targetJob, sex));
}
void Panel_JobChangingConfirm::OnOpen() {
  Child<Label>("Label_srcName")->SetText(mSrcText);
  Child<Label>("Label_targetName")->SetText(mDstText);
  Child<Label>("Label_dest")->SetText(mDstText + "?");
}
void Panel_JobChangingConfirm::OnClickConfirm() {
  // Sends the name of the row, not the name that players read on the panel.
  NET::GAME_REQ::Request_ChangeJob(NextJobName, PLAYER::CurrentActor()->GetPlayerSex());
  SetVisible(false);
  GuideDoneList.Done();
  // Lasts until OnJobChangeRes releases it, whether the server agreed or not.
  UI::Wait();
}
void Panel_JobChangingConfirm::OnClickCancel() {
  SetVisible(false);
  GuideBackList.Back(1);
}
