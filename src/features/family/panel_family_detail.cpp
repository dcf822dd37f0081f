/*
 * Draws the family's page from a FamilyInfo and passes the player's actions on to FamilyManager
 * and the other panels. Init fills everything and may run again for the same family, so it takes
 * care not to end an edit in progress. Between those calls, the coin tasks set up in Created
 * adjust the contribution totals in the shared infos and redraw only what depends on them. One
 * label and one input serve both the declaration and the announcement, with IsDeclarationMode
 * telling which is meant. Most handlers use mInfo unchecked, so Init has to come before any click.
 */
#include "features/family/panel_family_detail.h"

#include "base/format.h"
#include "base/number.h"
#include "base/text.h"
#include "config/cfg.h"
#include "config/rows.h"
#include "config/text.h"
#include "engine/controls/input_field.h"
#include "engine/controls/scroll_view.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/camps/panel_camp.h"
#include "features/family/dungeon/family_dungeon_manager.h"
#include "features/family/family_manager.h"
#include "features/family/member_popups.h"
#include "features/family/panel_family_apply_list.h"
#include "features/family/panel_family_bless.h"
#include "features/family/panel_family_create.h"
#include "features/family_war/family_battle_manager.h"
#include "features/ranks/panel_ranks.h"
#include "player/coin.h"
#include "player/player.h"
#include "ui/list.h"
#include "ui/notices.h"
#include "ui/small_parts.h"
#include "ui/tab_bar.h"
#include "ui/text_format.h"
#include "ui/ui.h"

COMPONENT(Panel_FamilyDetail)
COMPONENT(ListItem_FamilyMem)

Ptr<Panel_FamilyDetail> Panel_FamilyDetail::Shown() {
  // Null comes back in three cases: no Panel_Camp exists, it holds no detail page, or the page is
  // there but not active in the scene. Callers have to test the result.
  const auto society = UI::GetPanelExist<Panel_Camp>();
  const auto detail = society ? society->object->GetBelow<Panel_FamilyDetail>() : nullptr;
  return detail && detail->object->ActiveInScene() ? detail : nullptr;
}

void Panel_FamilyDetail::Created() {
  using Self = Panel_FamilyDetail;
  mLabels = UI::GetUIElement<Label>(object);
  mWordInput = Child<Input>("Input_Word");
  mScrollView = Child<ScrollView>("List");
  mScrollView->dragFinished += Bind(this, &Self::OnDragFinish);
  Child<TabBar>("Texts")->chosen = Bind(this, &Self::OnTextTab);
  Clicks({{"Quit", &Self::OnQuitClick},
          {"Practice", &Self::OnPracticeClick},
          {"Bless", &Self::OnBlessClick},
          {"Battle", &Self::OnBattleClick},
          {"ApplyList", &Self::OnApplyListClick},
          {"Home", &Self::OnHomeClick},
          {"Sprite_Edit", &Self::OnEditClick},
          {"Confirm", &Self::OnConfirmClick},
          {"Cancel", &Self::OnCancelClick}});
  Child("Sprite_Home")->SetActive(CFG::IsFamilyEnable());
  Child("Sprite_Battle")->SetActive(CFG::IsFamilyBattleEnable());
  // Both tasks are registered under the object's id and receive the counter's old and new value.
  // The two counters have separate handlers because their changes count differently towards the
  // lifetime totals.
  PLAYER::RegisterCoinTask(CurrenciesType::FamilyContribution, Bind(this, &Self::UpdateContribution), object->Id());
  PLAYER::RegisterCoinTask(CurrenciesType::FamilyFreezeContribution, Bind(this, &Self::UpdateUnlockContribution),
                           object->Id());
}

void Panel_FamilyDetail::Init(Shared<FamilyInfo> info) {
  // The exchange stores the new info and compares the old one with it. On the first call the old
  // one is null, so that counts as another family too.
  const bool isAnother = std::exchange(mInfo, info) != info;
  mLabels["Name"]->SetText(info->Name);
  Child<Sprite>("Banner")->SetSpriteName(BannerOfFamily(info->Name));
  mLabels["Top"]->SetText(Format(TEXT::LABEL("FamilyTop"), info->TopOne->Name));
  mLabels["ID"]->SetText(Format(TEXT::LABEL("FamilyID"), info->ID));
  mLabels["Level"]->SetText(Format(TEXT::LABEL("FamilyLevel"), info->Level));
  mLabels["Member"]->SetText(Format(TEXT::LABEL("FamilyMember"), info->TotalMemCnt, info->MaxMem));
  mLabels["OnLine"]->SetText(Format(TEXT::LABEL("PlayerOnlineAmount"), info->OnlineCnt));

  const auto members = FamilyManager::GetMemberList(*info);
  // Rows are filled anew, so the old pointer could now stand for another member's row. It stays
  // null if the player is not among the members listed, and ShowContribution then leaves the rows
  // alone.
  mOwnerMem = nullptr;
  FillList<ListItem_FamilyMem>(Child("List/Grid"), members.Count(), [&](auto& row, int i) {
    row.Init(members[i]);
    if (members[i]->Uid == PLAYER::current_character_uid) mOwnerMem = &row;
  });
  ShowContribution();
  // Another family starts at the first tab. A refresh of the same one leaves a text being written
  // alone, unless the player is no longer its top: then ShowText closes the input.
  if (isAnother) Child<TabBar>("Texts")->Choose(0);
  else if (!IsWriting() || !FamilyManager::PlayerIsTop()) ShowText();

  // Reading the flag also clears it, so the next refresh does not open the blessings again. The
  // close handler is moved, not copied: Panel_Camp no longer holds it, and it can run only from
  // the blessings panel.
  if (std::exchange(FamilyManager::BlessOpenInQuest, false)) {  // closing the blessings ends what the quest has begun
    auto leave = std::exchange(UI::GetPanel<Panel_Camp>()->OnCloseEvent, nullptr);
    OnBlessClick();
    if (leave) UI::GetPanel<Panel_FamilyBless>()->OnCloseEvent = std::move(leave);
  }
}

void Panel_FamilyDetail::ResetScrollPos() { mScrollView->Reset(); }
void Panel_FamilyDetail::UpdateApplyBtnEvent(bool enable) { Child("Sprite_ApplyList/Sprite_Red")->SetActive(enable); }
void Panel_FamilyDetail::UpdateFamilyDungeonRedEvent() {
  Child("Sprite_Home/Sprite_Red")->SetActive(FamilyDungeonManager::RedEvent());
}

// --- contributions follow the player's counters

static void AddContribution(int& total, std::int64_t change) { total = Saturate(total + change); }

// Runs for each change of the counter but does nothing while the page is hidden or the infos are
// missing. The member's lifetime total only grows here: going from 100 to 70 sets Contribution to
// 70 and leaves that total as it was. The difference is taken in 64 bits and the sum is saturated,
// so neither can wrap around.
void Panel_FamilyDetail::UpdateContribution(int before, int after) {
  const auto me = FamilyManager::CurMemInfo;
  if (!object->ActiveInScene() || !mInfo || !me) return;
  const std::int64_t change = std::int64_t{after} - before;
  if (change > 0) AddContribution(me->HistoryContribution, change);
  me->Contribution = after;
  AddContribution(mInfo->HistoryContribution, change);
  ShowContribution();
}
// Falls count here as well as rises. If 50 move from the frozen counter to the usable one, this
// takes 50 off the member's lifetime total and UpdateContribution adds 50, so the same
// contribution is not counted twice.
void Panel_FamilyDetail::UpdateUnlockContribution(int before, int after) {
  const auto me = FamilyManager::CurMemInfo;
  if (!object->ActiveInScene() || !mInfo || !me) return;
  AddContribution(me->HistoryContribution, std::int64_t{after} - before);
  AddContribution(mInfo->HistoryContribution, std::int64_t{after} - before);
  ShowContribution();
}
void Panel_FamilyDetail::ShowContribution() {
  mLabels["Contribution"]->SetText(
      Format(TEXT::LABEL("FamilyContribution"), mInfo->HistoryContribution, mInfo->NextLevelContribution()));
  // The player's own row is redrawn from CurMemInfo, the object the two handlers above change, so
  // it follows without refilling the list.
  if (mOwnerMem && FamilyManager::CurMemInfo) mOwnerMem->Init(FamilyManager::CurMemInfo);
}

// --- the declaration and the announcement

void Panel_FamilyDetail::OnTextTab(int index) {
  // The mode is kept even before Init has given an info to show. Changing tabs while writing goes
  // through ShowText, which closes the input and drops the unsaved text.
  IsDeclarationMode = index == 0;
  if (mInfo) ShowText();
}
void Panel_FamilyDetail::ShowText() {
  SetEditing(false);
  mLabels["Word"]->SetText(TextOnShow());
}
const std::string& Panel_FamilyDetail::TextOnShow() const {
  // Returns a reference into mInfo, which must be set.
  return IsDeclarationMode ? mInfo->Declaration : mInfo->Announcement;
}
// Switches between reading and writing: the input with its two buttons, or the label. The edit
// button shows only while reading and only to the family's top.
void Panel_FamilyDetail::SetEditing(bool editing) {
  for (auto part : {"Input_Word", "Sprite_Confirm", "Sprite_Cancel"}) Child(part)->SetActive(editing);
  mLabels["Word"]->object->SetActive(!editing);
  Child("Sprite_Edit")->SetActive(!editing && FamilyManager::PlayerIsTop());
}
// The input's own active flag is the only record of an edit, so it must be switched through
// SetEditing together with its buttons.
bool Panel_FamilyDetail::IsWriting() const { return mWordInput->object->Active(); }
void Panel_FamilyDetail::OnEditClick() {
  mWordInput->SetHint(TEXT::LABEL("ContentInput"));
  mWordInput->SetValue(TextOnShow());  // or a player who changes nothing would save an empty one
  SetEditing(true);
}
void Panel_FamilyDetail::OnConfirmClick() {
  // Counted by TextLength, like the declaration's limit of 25. A text that is too long brings a
  // message and leaves the input open with what was typed.
  constexpr int LongestAnnouncement = 36;
  const std::string& text = mWordInput->Value();
  // Runs when the save is reported. It ignores the text it is handed and shows what mInfo holds;
  // until then the input stays open.
  const auto saved = Bind(this, [this](const std::string&) { ShowText(); });
  if (IsDeclarationMode) {
    if (TextLength(text) > LongestFamilyDeclaration) return UI::FloatingMessage("FamilyContentError");
    // The handler is set before sending, so that it is in place whenever the answer comes.
    FamilyManager::OnSaveDeclaration = saved;
    FamilyManager::SendDeclaration(text);
  } else {
    if (TextLength(text) > LongestAnnouncement) return UI::FloatingMessage("FamilyNoticeError");
    FamilyManager::OnSaveAnnounce = saved;
    FamilyManager::SendAnnounce(text);
  }
}

// --- the ways on

void Panel_FamilyDetail::OnQuitClick() { FamilyManager::Quit(); }
void Panel_FamilyDetail::OnPracticeClick() { FamilyManager::SendPracticeInfo(); }
void Panel_FamilyDetail::OnBlessClick() { UI::SetVisiblePanel<Panel_FamilyBless>(true); }
void Panel_FamilyDetail::OnBattleClick() { FamilyBattleManager::OpenFamilyBattleEntry(); }
void Panel_FamilyDetail::OnApplyListClick() {
  FamilyManager::OnApplyList = Bind(this, [](const List<ApplyInfo>& applicants) {
    // The answer comes later, so whether the list is still wanted is asked at that point, not at
    // the click. Init runs before SetVisible, so the panel opens with its applicants.
    if (!UI::IsWanted<Panel_FamilyApplyList>()) return;
    auto screen = UI::GetPanel<Panel_FamilyApplyList>();
    screen->Init(applicants);
    screen->SetVisible(true);
  });
  FamilyManager::SendRequestApplyList();
}
void Panel_FamilyDetail::OnHomeClick() { FamilyDungeonManager::OpenIfUnlocked(mInfo->Level); }
void Panel_FamilyDetail::OnDragFinish() {
  // Further members are asked for only when a drag ends with the list pulled past its end; other
  // drags change nothing.
  if (UI::IsPulledPastEnd(*mScrollView)) FamilyManager::RequestNextMemberPage(*mInfo);
}

// --- a member's row

static Color ColourOfFamilyJob(FamilyMemberInfo::Type job) {
  // Every job without a case of its own gets the muted colour, the same one an offline member's
  // time has.
  switch (job) {
    case FamilyMemberInfo::Type::Top: return Color::Hex(0xFA4122);
    case FamilyMemberInfo::Type::Second: return Color::Hex(0x74ADE8);
    case FamilyMemberInfo::Type::Elite: return Color::Hex(0xFC8C58);
    default: return Color::Hex(0xC1B5A6);
  }
}

// Runs again on a row already in use, both on refills and from ShowContribution. Each state
// therefore sets its colour and background both ways, or a reused row would keep the look of the
// member before.
void ListItem_FamilyMem::Init(Shared<FamilyMemberInfo> info) {
  mInfo = info;
  const auto labels = UI::GetUIElement<Label>(object);
  labels["Name"]->SetText(info->Name);
  labels["Level"]->SetText("Lv" + ToText(info->Level));
  labels["History"]->SetText(Format(TEXT::LABEL("FamilyMemHistory"), info->HistoryContribution));
  labels["Job"]->SetText(FamilyJobName(info->JobType));
  labels["Job"]->SetColour(ColourOfFamilyJob(info->JobType));
  labels["Online"]->SetText(info->Online ? TEXT::LABEL("FamilyOnline") : UI::TimeAgo(info->OfflineTime));
  labels["Online"]->SetColour(Color::Hex(info->Online ? 0x8CC850 : 0xC1B5A6));
  const auto face = Child<FaceIcon>("Face");
  face->Show(info->faceUrl, FaceOfJob(info->JobID));
  face->SetOnline(info->Online);
  Child<Sprite>("Sprite_Bg")->SetSpriteName(info->Uid == PLAYER::current_character_uid ? "row_on" : "row");
  Clicks({{"Bg", &ListItem_FamilyMem::OnClick}});
}

void ListItem_FamilyMem::OnClick() {
  // A click on the player's own row does nothing; the popup is for other members and is given this
  // row's object along with the info.
  if (mInfo->Uid != PLAYER::current_character_uid) UI::SetVisiblePanel<Panel_FamilyMemOp>(true)->Init(mInfo, *object);
}
