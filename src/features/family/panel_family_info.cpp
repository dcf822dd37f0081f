/*
 * Shows the card of one family, with ways to apply to it, whisper to its leader or look the leader
 * up. Init stores the family that the buttons then act on, so it must run before any of them is
 * clicked.
 */
#include "features/family/panel_family_info.h"

#include "base/format.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/family/family_manager.h"
#include "features/family/member_popups.h"
#include "hud/friend_answers.h"
#include "ui/elements.h"
#include "ui/ui.h"
#include "ui/usable.h"

COMPONENT(Panel_FamilyInfo)

void Panel_FamilyInfo::OnAwake() {
  UI::AddPanel(this);
  Clicks({{"Apply", &Panel_FamilyInfo::OnApplyClick},
          {"Contact", &Panel_FamilyInfo::OnContactClick},
          {"Check", &Panel_FamilyInfo::OnCheckClick},
          {"Mask", &Panel_FamilyInfo::OnButtonClose},
          {"Close", &Panel_FamilyInfo::OnButtonClose}});
}

void Panel_FamilyInfo::Init(Shared<FamilyInfo> info, bool hideJoin) {
  mInfo = info;
  const auto labels = UI::GetUIElement<Label>(object);
  labels["Name"]->SetText(Format(TEXT::LABEL("FamilyName"), info->Name));
  labels["Top"]->SetText(Format(TEXT::LABEL("FamilyTop"), info->TopOne->Name));
  labels["Rank"]->SetText(Format(TEXT::LABEL("FamilyRank"), info->Rank));
  labels["ID"]->SetText(Format(TEXT::LABEL("FamilyID"), info->ID));
  labels["Level"]->SetText(Format(TEXT::LABEL("FamilyLevel"), info->Level));
  labels["Member"]->SetText(Format(TEXT::LABEL("FamilyMember"), info->TotalMemCnt, info->MaxMem));
  labels["Word"]->SetText(info->Declaration);
  Child<Sprite>("Banner")->SetSpriteName(BannerOfFamily(info->Name));
  // Two separate states: hideJoin takes the apply button away altogether, while a family already
  // applied to keeps it but makes it unusable.
  Child("Sprite_Apply")->SetActive(!hideJoin);
  UI::SetUsable(Child("Sprite_Apply"), !info->Applied);
}

// Compares the id, so a late call about one family does not close the card of another. Before the
// first Init nothing matches.
void Panel_FamilyInfo::CloseOver(int family) {
  if (mInfo && mInfo->ID == family) SetVisible(false);
}

void Panel_FamilyInfo::OnApplyClick() { FamilyManager::RequsetApplyFamily(mInfo->ID); }
void Panel_FamilyInfo::OnContactClick() {
  // A copy, because Online is forced to true for the whisper and the shared info must not change
  // with it.
  FamilyMemberInfo leader = *mInfo->TopOne;
  leader.Online = true;  // the lists don't say
  SetVisible(false);
  WhisperTo(leader);
}
void Panel_FamilyInfo::OnCheckClick() {
  ShowPlayerDetail(mInfo->TopOne->Uid);
  SetVisible(false);
}
