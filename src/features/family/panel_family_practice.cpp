/*
 * Trains the player's attributes one practice or ten at a time, paid with books or with gold and
 * contribution. Selecting an entry, a change of coins and an answer from FamilyManager all end in
 * Invalidate; the redraw then recomputes every PracticeInfo and fills the list and the detail side
 * from it. Practise checks the cost again before sending, and the result comes back through
 * OnRefreshExp. FamilyManager's two refresh handlers belong to this panel only while it is open.
 */
#include "features/family/panel_family_practice.h"

#include "base/format.h"
#include "base/number.h"
#include "config/color.h"
#include "config/text.h"
#include "engine/controls/slider.h"
#include "engine/controls/taps.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/family/family_manager.h"
#include "features/family/family_parent.h"
#include "player/calc.h"
#include "player/coin.h"
#include "scene/sound.h"
#include "ui/list.h"
#include "ui/notices.h"
#include "ui/purchase.h"
#include "ui/small_panels.h"
#include "ui/ui.h"

COMPONENT(Panel_FamilyPractice)
COMPONENT(ListItem_FamilyPractice)

void Panel_FamilyPractice::OnAwake() {
  UI::AddPanel(this);
  showsMoney = true;
  mLabels = UI::GetUIElement<Label>(object);
  mSprites = UI::GetUIElement<Sprite>(object);
  Clicks({{"Close", &Panel_FamilyPractice::OnButtonClose},
          {"One", &Panel_FamilyPractice::OnOneClick},
          {"Ten", &Panel_FamilyPractice::OnTenClick},
          {"I", &Panel_FamilyPractice::OnIClick}});
}

void Panel_FamilyPractice::OnOpen() {
  FamilyParent::MakeWayFor(*this);
  const auto redraw = Bind(this, [this](int, int) { Invalidate(); });  // in the next frame, when the value is stored
  for (auto coin : {CurrenciesType::GOLD, CurrenciesType::FamilyContribution})
    PLAYER::RegisterCoinTask(coin, redraw, object->Id());
  FamilyManager::OnRefreshExp = Bind(this, &Panel_FamilyPractice::OnRefreshExp);
  FamilyManager::OnRefreshMat = Bind(this, [this] { Invalidate(); });
  // Every opening selects the first entry. With an empty list nothing is selected, and
  // OnInvalidate draws nothing as long as mCurInfo is null.
  if (!FamilyManager::PracticeList.Empty()) SetSelect(FamilyManager::PracticeList.EntryAt(0).value);
}

void Panel_FamilyPractice::OnClose() {
  // The handlers are shared through FamilyManager, so they are given up here; otherwise an answer
  // arriving later would still be sent to a closed panel.
  FamilyManager::OnRefreshExp = nullptr;
  FamilyManager::OnRefreshMat = nullptr;
}

void Panel_FamilyPractice::SetSelect(Shared<PracticeInfo> info) {
  mCurInfo = std::move(info);
  Invalidate();
}

void Panel_FamilyPractice::OnInvalidate() {
  if (!mCurInfo) return;
  auto& entries = FamilyManager::PracticeList;
  FillList<ListItem_FamilyPractice>(Child("List/Grid"), entries.Count(), [&](auto& row, int i) {
    const auto entry = entries.EntryAt(i).value;
    // GetInfo must come before the row is drawn, as the levels and costs are derived from Exp and
    // the current stock. UpdateInfo below relies on it too, mCurInfo being one of these entries.
    entry->GetInfo();
    row.Init(entry, entry == mCurInfo);
  });
  UpdateInfo(*mCurInfo);
}

void Panel_FamilyPractice::UpdateInfo(const PracticeInfo& info) {
  const std::string index = ToText(info.Index);
  // Two caps lead to the same view: the end of the whole curve, or the limit set by the family's
  // present level. Only the second gets a tip naming the next family level.
  const bool atCap = info.IsFinalLastLevel || info.IsLastLevel;
  mSprites["Icon"]->SetSpriteName("prop" + index);
  mLabels["Name"]->SetText(info.Name);
  mLabels["Tip"]->SetText(TEXT::LABEL("FamilyPracticeTip" + index));
  mLabels["Level"]->SetText("Lv." + ToText(info.Level));
  mLabels["MaxLevel"]->SetText("/" + ToText(info.MaxLevel));
  // A negative NextAddProp means no later level brings an extra bonus, so the line is left blank.
  mLabels["AddProp"]->SetText(info.NextAddProp < 0 ? ""
                                                   : Format(TEXT::LABEL("FamilyPracticeAddProp" + index),
                                                            info.NextAddPropLevel, info.NextAddProp));
  mLabels["Base"]->SetText(ToText(info.BaseProp) + "%");
  mLabels["Next"]->SetText(ToText(info.NextProp) + "%");
  mLabels["Final"]->SetText(ToText(info.BaseProp) + "%");
  mLabels["Final"]->object->SetActive(info.IsFinalLastLevel);
  Child("PropChange")->SetActive(!info.IsFinalLastLevel);

  Child("Lock")->SetActive(info.IsLock);
  Child("Max")->SetActive(atCap);
  // GetInfo never sets IsLock together with a cap, so exactly one of the three parts is shown.
  Child("Normal")->SetActive(!info.IsLock && !atCap);
  mLabels["LevelLockTip"]->SetText(Format(TEXT::LABEL("FamilyPracticeUnlockTip"), info.UnlockLevel));
  mLabels["FamilyLockTip"]->SetText(
      info.IsLastLevel ? Format(TEXT::MESSAGE("FamilyPracticeFamilyTip"), info.NextFamilyLevel) : "");
  // A locked or capped entry cannot be practised, so experience and cost are not updated for it.
  if (info.IsLock || atCap) return;

  mLabels["Exp"]->SetText(Format("{0}/{1}", info.CurExpInRange, info.CurExpRange));
  const auto bar = Child<Slider>("Normal/Slider");
  // Cast to float first: 30 of 120 gives 0.25, where whole numbers would give 0.
  bar->SetValue(Div(static_cast<float>(info.CurExpInRange), static_cast<float>(info.CurExpRange)));
  bar->foreground->object->SetActive(info.CurExpInRange > 0);
  UpdateCost(info);
}

// "800", and from ten thousand for one practice on "2.5万".
static std::string GoldOfPractices(int cost, int times) {
  // The price of a single practice decides the form, not the total: 8000 taken ten times is still
  // written "80000".
  constexpr int Unit = 10000;
  if (cost < Unit) return ToText(cost * times);
  return ToText(static_cast<float>(cost) / Unit * static_cast<float>(times)) + TEXT::LABEL("FamilyPracticeMat");
}

// Having a single book switches both buttons to books. With three, the first shows 1 in white and
// the second 10 in pale red, even if the gold for ten is there, because Practise would refuse it
// as well.
void Panel_FamilyPractice::UpdateCost(const PracticeInfo& info) {
  const bool books = info.OneMatEnough;
  const auto show = [&](const std::string& button, int times, bool enough) {
    const auto& price = mSprites[button + "Icon"];
    const std::string icon = books ? "mat_book" : "coin";
    // The button itself is told what it takes, and must name the same thing as the icon beside the
    // price.
    mSprites[button]->object->Get<engine::Costly>()->takes = icon;
    price->SetSpriteName(icon);
    mLabels[button + "Cost"]->SetText(books ? ToText(times) : GoldOfPractices(info.GoldCost, times));
    mLabels[button + "Cost"]->SetColour(enough ? COLOR::WhiteColor : COLOR::PaleRedColor);
  };
  show("One", 1, books || info.OneGoldEnough);
  show("Ten", 10, books ? info.TenMatEnough : info.TenGoldEnough);
  mSprites["NeedIcon"]->SetSpriteName(books ? "mat_book" : "contribution");
  mLabels["Need"]->SetText(TEXT::LABEL(books ? "FamilyPracticeMat1" : "FamilyPracticeMat2"));
  mLabels["Have"]->SetText(ToText(books ? info.CurMatNum : info.CurContributionNum));
}

// Books go first, and are never mixed with gold.
void Panel_FamilyPractice::Practise(int times) {
  constexpr int ContributionEach = 5;
  PracticeInfo& entry = *mCurInfo;
  // Recomputed at the click, since coins and books may have changed since the last redraw.
  entry.GetInfo();
  if (entry.OneMatEnough) {
    if (entry.CurMatNum < times) return UI::FloatingMessage("FamilyMatTenNotEnough");
  } else {
    // A true result ends the attempt. The product is taken in 64 bits, as ten times a large price
    // may not fit an int.
    if (UI::CheckMoneyEnough(std::int64_t{entry.GoldCost} * times)) return;
    // Ten practices need 50 contribution. Books cost none, so only this branch checks it.
    if (entry.CurContributionNum < ContributionEach * times) return UI::FloatingMessage("FamilyContributionNotEnough");
  }
  // Only whether it is a single practice is passed on, not the count, so the two buttons' 1 and 10
  // are the only values that fit.
  FamilyManager::SendPractice(entry.Index, entry.OneMatEnough, times == 1);
}

// One message per answer, with a rise in level before all others. With multiple below 1 the plain
// gain is told. Otherwise a gain of up to 10 is shown with its multiple, and a larger one is
// split: 30 becomes 10 and 20 extra.
void Panel_FamilyPractice::OnRefreshExp(const PracticeInfo& entry, int oldExp, int multiple) {
  constexpr int OfTen = 10;  // what ten practices bring without luck
  const int level = Calc::GetLevelByExp("familyPractice", entry.Exp).level;
  const bool rises = Calc::GetLevelByExp("familyPractice", oldExp).level < level;
  const std::int64_t gained = std::int64_t{entry.Exp} - oldExp;
  SOUND::PlaySound(rises ? "Sound/system/sys_levelup" : "Sound/system/reward_get");
  if (rises) UI::FloatingBox(Format(TEXT::MESSAGE("FamilyPracticeUP"), entry.Name, level));
  else if (multiple < 1) UI::FloatingBox(Format(TEXT::MESSAGE("FamilyPracticeOK"), gained));
  else if (gained <= OfTen) UI::FloatingBox(Format(TEXT::MESSAGE("FamilyPracticeMul"), multiple, gained));
  else UI::FloatingBox(Format(TEXT::MESSAGE("FamilyPractice10Mul"), OfTen, gained - OfTen));
  Invalidate();
}

void Panel_FamilyPractice::OnIClick() {
  UI::SetVisiblePanel<Panel_Instruction>(true)->Init(TEXT::LABEL("FamilyPracticeTitle"),
                                                     TEXT::LABEL("FamilyPracticeDetail"));
}

void ListItem_FamilyPractice::Init(Shared<PracticeInfo> info, bool selected) {
  Info = info;
  Child<Sprite>("Sprite_Bg")->SetSpriteName(selected ? "row_on" : "row");
  Child<Sprite>("Sprite_Icon")->SetSpriteName("prop" + ToText(info->Index));
  Child<Label>("Label_Name")->SetText(info->Name);
  Child<Label>("Label_Level")->SetText("Lv" + ToText(info->Level));
  Child<Label>("Label_Tip")->SetText(TEXT::LABEL("FamilyPracticeTip" + ToText(info->Index)));
  Child("Sprite_Lock")->SetActive(info->IsLock);
  Clicks({{"Bg", &ListItem_FamilyPractice::OnClick}});
}
// Selecting redraws the whole list, which also moves the highlight from the old row to this one.
void ListItem_FamilyPractice::OnClick() { UI::GetPanel<Panel_FamilyPractice>()->SetSelect(Info); }
