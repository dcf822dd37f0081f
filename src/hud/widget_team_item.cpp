// The members in the list of the team.
#include "base/number.h"
#include "config/rows.h"
#include "engine/controls/events.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/picture.h"
#include "engine/widgets/sprite.h"
#include "features/character/change_icon_manager.h"
#include "features/teams/team_manager.h"
#include "hud/widget_team.h"
#include "ui/small_parts.h"

COMPONENT(Widget_TeamItem)

void Widget_TeamItem::Created() {
  // Both tables are looked up once here; OnInvalidate relies on them and on a member set by
  // OnInit.
  mLabels = UI::GetUIElement<Label>(object);
  mSprites = UI::GetUIElement<Sprite>(object);
  texture = object->GetBelow<Picture>();
  Listen(object).click = Bind(this, &Widget_TeamItem::OnClickMe);
  Clicks({{"FollowCaptain", &Widget_TeamItem::OnFollowBtnClick}});
}
void Widget_TeamItem::OnInit(Shared<TeamMember> info) {
  member = info;
  OnInvalidate();
}
void Widget_TeamItem::OnInvalidate() {
  mLabels["name"]->SetText(member->name);
  mLabels["level"]->SetText("Lv" + ToText(member->level));
  // Zero in either value is taken as out of range, which also keeps the division below from a zero
  // maxHp.
  const bool near = member->hp != 0 && member->maxHp != 0;
  mLabels["hp"]->SetText(near ? ToText(member->hp) + "/" + ToText(member->maxHp) : "超出可視範圍");
  // 450 of 600 fills 0.75 of the gauge. The clamp holds it at full if hp is above maxHp for a
  // moment.
  mSprites["hpGauge"]->SetFillAmount(
      near ? std::clamp(static_cast<float>(member->hp) / static_cast<float>(member->maxHp), 0.0f, 1.0f) : 0);
  mSprites["Leader"]->SetEnabled(member->isCaptain);
  // The whole object is switched, not just its picture, so only the captain's row has the follow
  // button.
  mSprites["FollowCaptain"]->object->SetActive(member->isCaptain);
  mSprites["OffLine"]->SetEnabled(!member->isOnline);
  mLabels["OffLine"]->SetEnabled(!member->isOnline);
  // The level gives way to the offline label.
  mLabels["level"]->SetEnabled(member->isOnline);
  ShowFace();
}
void Widget_TeamItem::ShowFace() {
  const std::string face = FaceOfJob(member->job);
  ChangeIconManager::UpdateFaceIcon(texture, member->faceUrl, face);
  object->GetBelow<FaceIcon>()->SetOnline(member->isOnline);
}

// Slots are named so that they end with their number.
void Widget_TeamItem::OnClickMe(Ptr<Object> go) {
  // A slot whose name ends in "3" gives index 2. The name must not be empty, and outside a
  // Widget_Team the tap does nothing.
  if (auto team = object->GetAbove<Widget_Team>()) team->ShowPopMenu(go->name.back() - '1', member);
}
void Widget_TeamItem::OnFollowBtnClick() { TeamManager::FollowCaptain(); }
