/*
 * Feeds a pet from a list of foods, one row for each kind. A tap in a row goes through Feed, which
 * sends the request; the panel redraws pet and rows in OnInvalidate. The rows report to the panel
 * through OnClickNotify, which resets the tap count of the others, and they share its guideFlg to
 * decide where the guide's effect appears. Init must give the pet before the panel opens.
 */
#include "features/pets/panel_pet_level.h"

#include "base/format.h"
#include "config/color.h"
#include "config/game_constants.h"
#include "config/text.h"
#include "engine/controls/events.h"
#include "engine/controls/slider.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "features/items/drop_info_new.h"
#include "features/items/ways_to_get.h"
#include "features/pets/panel_pet_detail.h"
#include "features/pets/pet_list.h"
#include "features/pets/pet_widgets.h"
#include "player/actor_info.h"
#include "player/card_info.h"
#include "player/player.h"
#include "scene/sound.h"
#include "ui/icons.h"
#include "ui/list.h"
#include "ui/notices.h"
#include "ui/ui.h"
#include "ui/wait.h"

COMPONENT(Panel_PetLevel)
COMPONENT(ListItem_PetLevelMaterial)

static constexpr int kFeedAtOnce = 10;

void Panel_PetLevel::OnAwake() {
  UI::AddPanel(this);
  grid = Child("Scroll View/Grid");
  Clicks({{"Close", &Panel_PetLevel::OnButtonClose}});
}

void Panel_PetLevel::Init(Shared<PetInfoNew> pet, bool closeShowPetDetail) {
  petInfo = std::move(pet);
  if (closeShowPetDetail) OnCloseEvent = UI::GetPanel<Panel_PetDetail>()->StepAside();
}

void Panel_PetLevel::OnOpen() {
  guideFlg = false;
  // Rows count from 1, so 0 matches none and each row loses its taps and its button for ten.
  OnClickNotify(0);
  OnInvalidate();
}

void Panel_PetLevel::OnInvalidate() {
  if (!petInfo) return;
  Child<PetPortrait>("Portrait")->Show(*petInfo);
  Child<PetFigure>("MainModel")->Show(petInfo->Id());
  ShowPetName(Child<Label>("Label_Name"), *petInfo);
  Child<Label>("Label_Level")->SetText(Format("[b]Lv.{0}[/b]", petInfo->Level));
  Child<Slider>("Exp")->SetValue(petInfo->EXPNormalize());
  Child<Label>("Label_Process")->SetText(petInfo->EXP_Label());
  const auto food = PLAYER::GetPetLvMaterial();
  FillList<ListItem_PetLevelMaterial>(grid, food.Count(), [&](auto& row, int i) { row.Init(petInfo, food[i], i + 1); });
}

void Panel_PetLevel::OnClickNotify(int index) {
  for (auto row : grid->AllBelow<ListItem_PetLevelMaterial>()) {
    // The effect moves from the tapped row to the second one, and AddEff clears guideFlg, so this
    // happens once for a tap through the guide.
    if (guideFlg && row->Index() == 2) row->AddEff();
    if (row->Index() != index) row->OnResetClickTime();
  }
}

void Panel_PetLevel::playEff() { UI::AddEffect(Child("Portrait"), "Eff_UI_ChongWu_shengji_yuanbao"); }

// --- one kind of food

void ListItem_PetLevelMaterial::Created() {
  Clicks({{"Func", &ListItem_PetLevelMaterial::OnFuncClick}, {"FuncTen", &ListItem_PetLevelMaterial::OnTenClick}});
  Listen(Child("Sprite_Func")).press += Bind(this, &ListItem_PetLevelMaterial::OnFuncPress);
}

void ListItem_PetLevelMaterial::Init(Shared<PetInfoNew> pet, Shared<Share::CardInfo> food, int index) {
  petInfo = std::move(pet);
  mCardInfo = food;
  mIndex = index;
  const int held = food->CurrentCount();
  Child<PetPortrait>("Portrait")->Show(*food);
  Child<Label>("Label_Name")->SetText(food->ItemName());
  Child<Label>("Label_Name")->SetColour(COLOR_CARD::GetQualityColor(food->Quality()));
  Child<Label>("Portrait/Label_Count")->SetText(held >= 1 ? Format("x{0}", held) : "");
  Child<Label>("Label_Detail")->SetText(Format(TEXT::LABEL("PetEXP"), food->PetExp()));
  Child<Label>("Sprite_Func/Label_Func")->SetText(TEXT::LABEL(held >= 1 ? "PetFeed" : "PetObtain"));
  UpdateTenBtnStatus();
}

void ListItem_PetLevelMaterial::UpdateTenBtnStatus() {
  // The third tap or a long press brings the button up, but only while ten are held; with nine
  // left it goes away again.
  Child("Sprite_FuncTen")->SetActive((mClickTime > 2 || isLongPressed) && mCardInfo->CurrentCount() >= kFeedAtOnce);
}

void ListItem_PetLevelMaterial::OnResetClickTime() {
  Stop("press");
  mClickTime = 0;
  isLongPressed = false;
  UpdateTenBtnStatus();
}

void ListItem_PetLevelMaterial::AddEff() {
  UI::AddEffect(Child("Portrait"), "Eff_UI_ChongWu_shengji_fang");
  UI::GetPanel<Panel_PetLevel>()->guideFlg = false;
}

void ListItem_PetLevelMaterial::OnFuncPress(Ptr<Object>, bool down) {
  // Both press and release end the running timer, so letting go within 0.8 s makes it a plain tap.
  Stop("press");
  if (down) Start("press", LongPress());
}

Routine ListItem_PetLevelMaterial::LongPress() {
  co_await Seconds(0.8);
  if (mCardInfo->CurrentCount() <= kFeedAtOnce) co_return;  // letting go feeds one, and ten must be left
  isLongPressed = true;
  // The row passes its own index so that only the others are reset; resetting this one would clear
  // isLongPressed again.
  UI::GetPanel<Panel_PetLevel>()->OnClickNotify(mIndex);
  UpdateTenBtnStatus();
}

bool ListItem_PetLevelMaterial::IsFull() const {
  return petInfo->Level >= PLAYER::CurrentActorInfo()->level && petInfo->LevelEXPNeed() <= 0;
}

// How many of ten still fit.
int ListItem_PetLevelMaterial::GetCostMatNum() const {
  // The limit is the end of the player's level, or of the pet's own if that is higher.
  const int top = PetInfoNew::GetExpRange(std::max(petInfo->Level, PLAYER::CurrentActorInfo()->level)).max;
  const std::int64_t need = std::int64_t{top} - petInfo->LevelEXP;
  const int each = mCardInfo->PetExp();
  // The division rounds down, so the food never overshoots: with 950 needed and 100 each, 9 fit.
  // Food worth nothing counts as ten, which avoids dividing by zero.
  return each > 0 ? static_cast<int>(std::clamp<std::int64_t>(need / each, 0, kFeedAtOnce)) : kFeedAtOnce;
}

void ListItem_PetLevelMaterial::Feed(int count) {
  auto screen = UI::GetPanel<Panel_PetLevel>();
  // The count is widened before multiplying so that ten large portions can't overflow. Whether the
  // level rises must be asked before AddLevelEXP is called.
  const bool rises = petInfo->CheckExpFull(std::int64_t{count} * mCardInfo->PetExp());
  SOUND::PlaySound(rises ? "Sound/system/sys_levelup" : SOUND_PATH::EquipReinforce_JiHuo);
  if (rises) screen->playEff();
  GuideDoneList.Done();
  // With guideFlg set the effect is left to OnClickNotify; AddEff here would clear the flag before
  // the second row could use it.
  if (!screen->guideFlg) AddEff();
  UI::Wait();
  petInfo->AddLevelEXP(*mCardInfo, count);
}

void ListItem_PetLevelMaterial::OnFuncClick() {
  auto screen = UI::GetPanel<Panel_PetLevel>();
  if (object->GetAbove<IPanel>()->object->name == "Panel_GuideMask(Clone)") screen->guideFlg = true;
  // Taps count even when the food is used up or the pet is full, though the button for ten is
  // updated only after a feed.
  ++mClickTime;
  if (mCardInfo->CurrentCount() == 0) return UI::ShowWaysToGet(mCardInfo->dropInfo(), screen);
  if (IsFull()) return UI::FloatingMessage("PetExpMax");
  Feed(1);
  screen->OnClickNotify(mIndex);
  UpdateTenBtnStatus();
}

void ListItem_PetLevelMaterial::OnTenClick() {
  const int count = IsFull() ? 0 : GetCostMatNum();
  // The message also appears when some still fit: with room for 7 the player is told and the 7 are
  // fed, with room for 0 only told.
  if (count < kFeedAtOnce) UI::FloatingMessage("PetExpMax");
  if (count > 0) Feed(count);
}
