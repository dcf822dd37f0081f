/*
 * Runs the character's sheet: its labels, the cards worn in its slots and the panels that open
 * beside it. OnOpen fills in what is read once per opening, and OnInvalidate refreshes power,
 * experience and slots. m_isExterior decides whether pieces or looks are visible, and also whether
 * the package panel belongs to the sheet. Clicks that open a side panel give its routine a delay,
 * so that whatever is already out can fold away first.
 */
#include "features/character/panel_character_info.h"

#include "actors/actor.h"
#include "base/format.h"
#include "base/number.h"
#include "config/game_constants.h"
#include "config/text.h"
#include "engine/controls/events.h"
#include "engine/core/describe.h"
#include "engine/core/tween.h"
#include "engine/world/collider.h"
#include "features/character/equip_char_viewer.h"
#include "features/character/panel_property_detail.h"
#include "features/equipment/equip_icon.h"
#include "features/equipment/panel_equip_reinforce_left.h"
#include "features/items/panel_package.h"
#include "features/items/panel_package_detail.h"
#include "features/jobs/panel_job_changing_system.h"
#include "features/jobs/panel_job_preview.h"
#include "features/mounts/mount_list.h"
#include "features/mounts/pet_info.h"
#include "player/actor_info.h"
#include "player/binding.h"
#include "player/inventory.h"
#include "player/job_conditions.h"
#include "player/limit_id.h"
#include "player/own_job.h"
#include "player/player.h"
#include "player/power.h"
#include "scene/sound.h"
#include "ui/panel_stack.h"
#include "ui/small_panels.h"
#include "ui/ui.h"

COMPONENT(Panel_CharacterInfo, OffsetX, OnClick_Exterior)

// By the slot itself: searched by position, the badges would pass for hat and glasses.
static Shared<Share::CardInfo> WornAt(int slot) {
  // The slot may be empty, so the click handlers test the result before they use it.
  return PLAYER::GetCardByUID(PLAYER::equipSlots[static_cast<std::size_t>(slot)]);
}

void Panel_CharacterInfo::OnAwake() {
  UI::AddPanel(this);
  mLabels = UI::GetUIElement<Label>(object);
  mSprites = UI::GetUIElement<Sprite>(object);
  Clicks({{"ButtonClose", &Panel_CharacterInfo::SetPanelClose},
          {"ButtonJobChanging", &Panel_CharacterInfo::OnClickJobChanging},
          {"SmallButton", &Panel_CharacterInfo::OnClick_Exterior}});
  Init_EquipSlot();
}
void Panel_CharacterInfo::Init_EquipSlot() {
  for (int slot = 0; slot < kSlots; ++slot) {
    auto frame = mSprites["Slot" + ToText(slot)]->object;
    // Appended in slot order, so the index in equipSlot is the slot's number, as ShowSlots
    // expects.
    equipSlot.push_back(UI::CreateListItem<ListItem_EquipIcon>(frame, {}));
    Listen(frame).click = Bind(this, [this, slot] {
      // Slots 0 to 5 hold pieces and 6 to 12 looks. The lambda copies the number, because the
      // loop's variable is gone by the time of a click.
      if (slot < EquipCnt) OnClickEquipSlot(slot);
      else OnClickEquipSlot_Fashion(slot);
    });
  }
}

void Panel_CharacterInfo::OnOpen() {
  UI::ClosePopupAll();
  auto player = PLAYER::CurrentActor();
  auto pet = PLAYER::GetCurEquipPetInfo();
  mLabels["CharacterName"]->SetText(player->Info->name);
  mLabels["JobContent"]->SetText(player->jobData.Get("JobName"));
  mLabels["LevelContent"]->SetText(ToText(player->Level()));
  mLabels["PetContent"]->SetText(pet ? pet->Name() : TEXT::LABEL("nothing"));
  mSprites["ButtonClose"]->object->SetActive(true);
  ShowFigure(true);
  UpdateChangingJobMode();
  UI::SetVisiblePanel<Panel_DefaultBack>(true);
  UI::SetVisiblePanel<Panel_PropertyDetail>(true);
  Invalidate();
}
void Panel_CharacterInfo::OnClose() {
  m_isAside = false;
  // A slide that is still running would go on moving the closed sheet.
  engine::Destroy(object->Get<TweenPosition>());
  ShowFigure(false);
  CloseChildrenPanel();
  UI::HidePanel<Panel_DefaultBack>();
}
void Panel_CharacterInfo::CloseChildrenPanel() {
  UI::HidePanel<Panel_JobChangingSystem>();
  UI::HidePanel<Panel_JobPreview>();
  UI::HidePanel<Panel_PropertyDetail>();
  UI::HidePanel<Panel_EquipReInforceLeft>();
  // The package panel is hidden only if the wardrobe mode was on. Clearing the flag makes the next
  // opening start with the pieces.
  if (std::exchange(m_isExterior, false)) UI::HidePanel<Panel_Package>();
}
void Panel_CharacterInfo::SetPanelClose() {
  SetVisible(false);
  // Called after the hiding, and only on this path: a sheet hidden in another way doesn't report
  // it.
  closed();
}

void Panel_CharacterInfo::OnInvalidate() {
  mLabels["BattlePowerContent"]->SetText(ToText(PLAYER::Power));
  CheckDressOpen();
  CheckEvent();
  ShowSlots();

  // Experience counts from the start of the current level: with exp_min 1000, exp_max 3000 and
  // 1500 held, the label reads "500/2000" and the gauge is a quarter full. A span of 0 gives an
  // empty gauge instead of a division by zero.
  auto earned = std::int64_t{PLAYER::HeldCoin(CurrenciesType::Exp)} - PLAYER::exp_min;
  auto span = std::int64_t{PLAYER::exp_max} - PLAYER::exp_min;
  mLabels["ExpContent"]->SetText(Format("{0}/{1}", earned, span));
  ChangeExpGauge(span > 0 ? static_cast<double>(earned) / static_cast<double>(span) : 0);
}
void Panel_CharacterInfo::CheckDressOpen() {
  mSprites["SmallButton"]->object->SetActive(Verification::Verify(LIMIT::Looks));
}
void Panel_CharacterInfo::CheckEvent() { mSprites["JobEvent"]->object->SetActive(PLAYER::CheckJobConditionPassed()); }
void Panel_CharacterInfo::ChangeExpGauge(double fill) {
  constexpr int kFullWidth = 279;
  // The clamp keeps the bar inside its frame, and the cast drops the fraction: 0.25 of 279 is
  // 69.75 and becomes 69.
  mSprites["expGauge"]->SetWidth(static_cast<int>(std::clamp(fill, 0.0, 1.0) * kFullWidth));
}
void Panel_CharacterInfo::ShowSlots() {
  constexpr int kFrameless = 8;
  for (int slot = 0; slot < kSlots; ++slot) {
    auto& frame = mSprites["Slot" + ToText(slot)];
    // Two truth values are compared: slot 3 is active while m_isExterior is false, slot 8 while it
    // is true.
    frame->object->SetActive((slot >= EquipCnt) == m_isExterior);
    if (slot == kFrameless) frame->SetSpriteName("none");
    // A locked slot loses its collider and with it its clicks. Slots for looks are not locked this
    // way.
    if (slot < EquipCnt) frame->object->Get<Collider>()->SetEnabled(CheckSlotOpen(slot));
    equipSlot[slot]->OnInvalidate(WornAt(slot));
  }
  mSprites["SmallButton"]->SetSpriteName(m_isExterior ? "equip" : "address");
}
bool Panel_CharacterInfo::CheckSlotOpen(int slot) {
  // The entries go by slot and don't rise evenly: slot 3 asks for 38, slot 4 for 36.
  constexpr int kLimits[EquipCnt] = {33, 34, 35, 38, 36, 37};
  // The range has to be tested before the table is indexed. Slots from EquipCnt on have no entry
  // in it and count as open.
  if (slot < 0 || slot >= DEF::TotalEquipCnt) return false;
  return slot >= EquipCnt || Verification::Verify(kLimits[slot]);
}
void Panel_CharacterInfo::ShowFigure(bool shown) { object->Get<EquipCharViewer>()->SetEnabled(shown); }

void Panel_CharacterInfo::UpdateChangingJobMode() {
  const Row job = PLAYER::OwnJob();
  bool promotes = job.GetInt("Level") >= 3;
  // At level 3 with NextJob 0 the button disappears; with a NextJob of 1 or more it offers the
  // promotion. Below level 3 it offers the job change, whatever NextJob says.
  bool atTheTop = promotes && job.GetInt("NextJob") < 1;
  mSprites["ButtonJobChanging"]->object->SetActive(!atTheTop);
  if (atTheTop) return;
  using enum Panel_JobChangingSystem::Mode;
  mLabels["JobChanging"]->SetText(TEXT::LABEL(promotes ? "JobPromote" : "JobPreViewChangeJob"));
  UI::GetPanel<Panel_JobChangingSystem>()->FunctionMode = promotes ? Promote : ChangeJob;
}

void Panel_CharacterInfo::OnClickEquipSlot(int slot) {
  // FoldJobPanel starts the folding and returns its seconds, which the routine gets as its delay.
  // The guide's step counts as done even for an empty slot.
  if (WornAt(slot)) Start(showLefts(FoldJobPanel(), slot));
  GuideDoneList.Done();
}
void Panel_CharacterInfo::OnClickEquipSlot_Fashion(int slot) {
  auto card = WornAt(slot);
  if (!card) return;
  SOUND::PlaySound(SOUND_PATH::BtnClick6);
  UI::SetVisiblePanel<Panel_PackageDetail>(true)->InitDetail(card);
}
void Panel_CharacterInfo::OnClickJobChanging() {
  if (UI::IsPanelVisible<Panel_JobChangingSystem>() || UI::IsPanelVisible<Panel_JobPreview>()) {
    SOUND::PlaySound("Sound/system/skill_window_close");
    ResetPanel_ForJob();
  } else {
    SOUND::PlaySound("Sound/system/skill_window_open");
    // The delay must be fixed before OnClick_Exterior, which flips m_isExterior; read afterwards,
    // it would be 0 and the job panel would not wait for the wardrobe.
    float delay = m_isExterior ? 0.2f : 0;
    if (m_isExterior) OnClick_Exterior();
    Start(showJobChange(delay));
  }
  GuideDoneList.Done();
}
void Panel_CharacterInfo::OnClick_Exterior() {
  // Flipped first, because ShowSlots reads the new mode.
  m_isExterior = !m_isExterior;
  ShowSlots();
  if (m_isExterior) Start(showPackage(FoldJobPanel()));
  else CloseHe();
}
void Panel_CharacterInfo::ReplacePreview(int equipIdx) {
  // Sets the opposite of the wanted mode, since the next call flips it: slot 2 gives true and then
  // false, so the pieces show.
  m_isExterior = equipIdx < EquipCnt;
  OnClick_Exterior();
  object->Get<EquipCharViewer>()->ReplacePreview();
}
