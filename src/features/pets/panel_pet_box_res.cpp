/*
 * Reveals what a pet chest gave and offers another draw. Init comes first, as it stores the
 * rewards and fills hidden cells; PlayOpenEff then starts Open, which plays the chest and goes on
 * to ShowOne or DoItemPos. Open shares its Presentation with DoItemPos, so a hurry cuts the reveal
 * short and ShowAll lays out everything. isPause holds either path while a rare pet is shown
 * large, until OnClickMask clears it. Both paths call ShowButtons, which sets the prices and
 * starts the closing timer.
 */
#include "features/pets/panel_pet_box_res.h"

#include "base/format.h"
#include "config/color.h"
#include "config/text.h"
#include "engine/controls/taps.h"
#include "engine/core/describe.h"
#include "engine/core/tween.h"
#include "engine/widgets/label.h"
#include "features/pets/panel_pet.h"
#include "features/pets/panel_pet_preview_new.h"
#include "features/pets/pet_chest.h"
#include "features/pets/pet_screens.h"
#include "features/pets/pet_widgets.h"
#include "net/requests/pets.h"
#include "player/card_info.h"
#include "scene/sound.h"
#include "ui/countdown.h"
#include "ui/list.h"
#include "ui/presentation.h"
#include "ui/preview_model.h"
#include "ui/small_parts.h"
#include "ui/ui.h"
#include "ui/wait.h"

COMPONENT(ListItem_PetBoxReward)
COMPONENT(Panel_PetBoxRes)

static const std::string kChestEffects = "Effect/UI/effect/UI_effect/UI_effect_";
static constexpr std::string_view kRewardSound = "Sound/system/button_click_skill_up_ok";

// --- one reward

void ListItem_PetBoxReward::Init(Shared<PetBoxReward> reward) {
  rewardInfo = reward;
  Child<PetPortrait>("Portrait")->Show(*reward);
  Child("Piece")->SetActive(reward->IsPiece());
  Child<Label>("Label_Count")->SetText(reward->CurrentCount() > 1 ? Format("x{0}", reward->CurrentCount()) : "");
  auto name = Child<Label>("Label_Name1");
  // Only the colour is settled here. The name stays blank until a routine calls setLabel, so that
  // it appears at its moment in the reveal.
  name->SetText("");
  // A reward may be a pet or a card; a cast that does not fit gives null and leaves the colour
  // alone.
  if (auto pet = dynamic_cast<PetInfoNew*>(reward.Get())) name->SetColour(pet->QualityColor());
  if (auto item = dynamic_cast<Share::CardInfo*>(reward.Get()))
    name->SetColour(COLOR_CARD::GetQualityColor(item->Quality()));
}

void ListItem_PetBoxReward::setLabel() { Child<Label>("Label_Name1")->SetText(rewardInfo->ItemName()); }

// Null unless IsPet holds and the cast succeeds. Callers take null to mean that there is no pet to
// celebrate.
Shared<PetInfoNew> ListItem_PetBoxReward::Pet() const {
  return Shared<PetInfoNew>(rewardInfo->IsPet() ? dynamic_cast<PetInfoNew*>(rewardInfo.Get()) : nullptr);
}

void ListItem_PetBoxReward::playEff() {
  // The badge is found by comparing colours, so a reward without a pet, or a pet of a colour not
  // listed, plays no effect.
  constexpr std::pair<Color, const char*> badges[] = {{COLOR::Tip_Green, "green"},
                                                      {COLOR::Tip_Blue, "blue"},
                                                      {COLOR::Tip_Purple, "purple"},
                                                      {COLOR::Tip_Orange, "orange"}};
  auto pet = Pet();
  for (auto& [colour, name] : badges)
    if (pet && pet->QualityColor() == colour)
      engine::Destroy(OBJ::CreateObject(kChestEffects + "chongwuhuizhang_" + name, Child("Portrait"), true), 1);
}

// --- the screen

void Panel_PetBoxRes::OnAwake() {
  UI::AddPanel(this);
  Clicks({{"OK", &Panel_PetBoxRes::OnClickClose},
          {"Buy", &Panel_PetBoxRes::OnClickBuy},
          {"Buy10", &Panel_PetBoxRes::OnClickBuy}});
}

void Panel_PetBoxRes::Init(List<Shared<PetBoxReward>> rewards, bool paidWithDiamonds) {
  rewardList = std::move(rewards);
  isDiamond = paidWithDiamonds;
  // The routines use an index into rewardList to fetch the cell too, so the list is cut before the
  // cells are made and both keep the same length.
  if (rewardList.Count() > kCells) rewardList.resize(kCells);
  FillList<ListItem_PetBoxReward>(Child("Box/Table"), rewardList.Count(), [&](auto& cell, int i) {
    cell.Init(rewardList[i]);
    cell.object->SetActive(false);
  });
}

void Panel_PetBoxRes::PlayOpenEff() {
  // Buying again leaves this screen open. Without this, the AutoClose of the draw before could
  // shut it in the middle of the new reveal.
  StopAll();
  Start(Open());
}

Routine Panel_PetBoxRes::Open() {
  const Presentation show(*this);
  SOUND::PlaySound("Sound/system/pet_chest_open");
  Start(SOUND::PlaySoundDelay("Sound/New_Skill/eff_1016_smoke", 0.3f));
  Start(SOUND::PlaySoundDelay("Sound/system/boom_shot", 1));
  Child("Box/Buttons")->SetActive(false);
  Child<Label>("Box/Label_Msg")->SetText("");
  Child("Box/Gold")->SetActive(!isDiamond);
  Child("Box/Diamond")->SetActive(isDiamond);
  Ref<Object> chest = Child(isDiamond ? "Box/Diamond/Chest" : "Box/Gold/Chest");
  chest->Find("Open")->SetActive(false);
  chest->Find("Shut")->SetActive(true);
  co_await show.Pause(1);

  chest->Find("Open")->SetActive(true);
  chest->Find("Shut")->SetActive(false);
  engine::Destroy(OBJ::CreateObject(kChestEffects + (isDiamond ? "petbox" : "petbox2"), chest, true), 2.2);
  co_await show.Pause(0.6);

  const std::string tips = std::string(IsTen() ? "petBoxTips" : "PetBoxTips") + (isDiamond ? "1" : "2");
  Child<Label>("Box/Label_Msg")->SetText(TEXT::LABEL(tips));
  // DoItemPos only borrows show, which lives in this routine. Awaiting it here keeps the object
  // alive for as long as it is used.
  if (IsTen()) co_await DoItemPos(&show);
  else co_await ShowOne();
  for (auto again : {"Box/Buttons/Sprite_Buy", "Box/Buttons/Sprite_Buy10"})
    Child(again)->GetOrAdd<engine::TapRest>()->Begin(1.5f);  // or a quick tap would hide the result
}

Routine Panel_PetBoxRes::AutoClose() {
  co_await Seconds(60);
  SetVisible(false);
}

Routine Panel_PetBoxRes::ShowOne() {
  // The buttons come before the check for an empty list, so the player can leave even when there
  // is nothing to show.
  ShowButtons();
  if (rewardList.empty()) co_return;
  SOUND::PlaySound(kRewardSound);
  Ref<ListItem_PetBoxReward> cell = Child("Box/Table")->Child(0)->Get<ListItem_PetBoxReward>();
  cell->object->SetLocal({}, {}, {1.5f, 1.5f, 1});
  cell->object->Get<Widget>()->SetAlpha(1);
  cell->object->SetActive(true);
  cell->setLabel();
  co_await ShowLarge(cell);
  cell->playEff();
}

// In two rows.
static Vector3 PlaceOfReward(int index) {
  constexpr int columns = 5;
  constexpr Vector2 apart{136, 152};
  // columns / 2 is a whole division, 2, which puts the middle column at x = 0. Index 0 lands at
  // (-2 * 136, 0.5 * 152) = (-272, 76), and index 7, third in the second row, at (0, -76).
  return {(index % columns - columns / 2) * apart.x, (0.5f - index / columns) * apart.y, 0};
}

Routine Panel_PetBoxRes::DoItemPos(const Presentation* show) {
  constexpr float duration = 0.3f;
  Ref<Object> table = Child("Box/Table");
  const Vector3 originPos = table->ToLocal(Child("Box/Origin")->Position());
  co_await show->Pause(0.1);
  // A hurry is looked for between cells, so the one in progress runs through its steps first. Rare
  // pets after it are not shown large, since ShowAll does not call ShowLarge.
  for (int curIdx = 0; curIdx < rewardList.Count() && !show->IsHurried(); ++curIdx) {
    Ref<ListItem_PetBoxReward> cell = table->Child(curIdx)->Get<ListItem_PetBoxReward>();
    co_await ShowLarge(cell);
    cell->object->SetLocal(originPos, {}, {1.45f, 1.45f, 1});
    cell->object->Get<Widget>()->SetAlpha(0);
    cell->object->SetActive(true);
    Tween::Alpha(cell->object, 0.2f, 1);
    SOUND::PlaySound(kRewardSound);
    cell->playEff();
    co_await show->Pause(cell->Pet() ? 0.6 : 0.5);

    Tween::Position(cell->object, duration, PlaceOfReward(curIdx));
    Tween::Scale(cell->object, duration, {1, 1, 1});
    co_await show->Pause(duration);
    cell->setLabel();
  }
  if (show->IsHurried()) ShowAll();
  ShowButtons();
}

void Panel_PetBoxRes::ShowAll() {
  SOUND::PlaySound(kRewardSound);
  for (int i = 0; i < rewardList.Count(); ++i) {
    auto cell = Child("Box/Table")->Child(i);
    cell->SetActive(true);
    cell->SetLocal(PlaceOfReward(i), {}, {1, 1, 1});
    cell->Get<Widget>()->SetAlpha(1);
    cell->Get<ListItem_PetBoxReward>()->setLabel();
  }
}

// Only for rare pets; goes on when the player has seen it.
Routine Panel_PetBoxRes::ShowLarge(Ref<ListItem_PetBoxReward> cell) {
  auto pet = cell->Pet();
  // Qualities 5 to 99 stop the reveal; a pet of quality 4, or a reward that is no pet, returns at
  // once.
  if (!pet || pet->Quality() < 5 || pet->Quality() > 99) co_return;
  // Set before the preview opens, or an OnClickMask arriving during Show would be overwritten and
  // the loop below would keep waiting.
  isPause = true;
  Panel_PetPreviewNew::Show(pet, {.isGet = true, .isChest = true});
  while (isPause) co_await NextFrame();
}

void Panel_PetBoxRes::OnClickMask() { isPause = false; }

void Panel_PetBoxRes::ShowButtons() {
  // The minute until closing counts from here and not from the opening of the chest, so a long set
  // of ten does not use it up.
  Start(AutoClose());
  const auto coin = isDiamond ? CurrenciesType::Diamond : CurrenciesType::GOLD;
  Child("Box/Buttons")->SetActive(true);
  Child("Box/Buttons/Sprite_Buy")->SetActive(!IsTen());
  Child("Box/Buttons/Sprite_Buy10")->SetActive(IsTen());
  Child<PriceTag>("Box/Buttons/Sprite_Buy/Cost")->Show(coin, PLAYER::PetDrawPrice(1, isDiamond));
  Child<PriceTag>("Box/Buttons/Sprite_Buy10/Cost")->Show(coin, PLAYER::PetDrawPrice(10, isDiamond));

  Ref<Countdown> freeTime = Child<Countdown>("Box/Buttons/Label_FreeTime");
  const double seconds = PLAYER::UntilFreeDraw(isDiamond).TotalSeconds();
  // The countdown belongs to single draws with time still to wait. At zero or below it stays
  // hidden, and a running one hides itself when it finishes.
  const bool counts = !IsTen() && seconds > 0;
  freeTime->object->SetActive(counts);
  if (counts)
    freeTime->Begin(seconds, {.format = TEXT::LABEL("NextFree") + "{1:D2} : {0:mm : ss}",
                              .finished = Bind(this, [freeTime] { freeTime->object->SetActive(false); })});
}

void Panel_PetBoxRes::OnClickBuy() {
  // Buying again repeats the draw on show, with the same size and the same currency.
  const int count = IsTen() ? kCells : 1;
  if (!PetScreens::CanPayDraw(count, isDiamond, IsTen())) return;
  UI::Wait();
  PLAYER::isCostDiamond = isDiamond;
  // A draw bought here is a paid one. OnClickClose reads this flag and rests the chest's button
  // only after a free draw.
  PLAYER::isFreeDraw = false;
  NET::GAME_REQ::Request_PetTreasure(count, isDiamond, false);
}

void Panel_PetBoxRes::OnClickClose() {
  auto chests = UI::GetPanelExist<Panel_Pet>();
  if (chests && PLAYER::isFreeDraw)  // that button now has a price
    engine::Taps::AwaitPause(*chests->object->FindDeep(isDiamond ? "item2" : "item1")->Find("Buy/Buy1"));
  GuideDoneList.Done();
  SetVisible(false);
}

void Panel_PetBoxRes::CreateObj(const PetInfoNew& petInfo) {
  // The previous model goes first, so at most one is kept. MakePreviewPet may return null, and
  // then there is nothing to place.
  if (petObj) engine::Destroy(petObj);
  petObj = VekUtil::MakePreviewPet(std::to_string(petInfo.Id()), Child("PetPreivew/MainModel"), true, true);
  if (!petObj) return;
  petObj->SetLocalPosition({0, -90, 0});
  petObj->SetLocalScale({280, 280, 280});
}
