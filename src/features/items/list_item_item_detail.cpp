/*
 * Fills one row of an item list for the page it stands on and reports to that page's panel when it
 * is chosen. Each InitFor method first calls Rest, which stores the card and clears what another
 * page may have left, and then brings back the labels it needs. Most of them also set mMode, by
 * which OnTogValueChanged picks the panel to tell. Created must have run before, since it collects
 * the labels, sprites and toggle that the other methods use.
 */
#include "features/items/list_item_item_detail.h"

#include "app/ui_adapter_util.h"
#include "base/format.h"
#include "base/number.h"
#include "config/color.h"
#include "config/text.h"
#include "engine/controls/toggle.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/equipment/equip_checks.h"
#include "features/equipment/panel_equip_operation.h"
#include "features/items/panel_item_operation.h"
#include "net/messages/records.h"
#include "player/card_info.h"
#include "ui/icons.h"
#include "ui/ui.h"

COMPONENT(ListItem_ItemDetail, OnTogValueChanged)

using Share::CardInfo;

namespace {

// For the texts of a chosen row and of the others; OnTogValueChanged switches between them.
constexpr Color LightText{1, 231 / 255.f, 208 / 255.f}, DimText{0.828f, 0.702f, 0.596f};

Color QualityColour(const CardInfo& card) { return COLOR_CARD::GetQualityColor(card.Quality(), card.IsJewel(), true); }
// Equipment and things that don't stack get no number.
std::string CountOf(const CardInfo& card) {
  return card.Type == Share::Equipment || card.pileMaxNum == 1 ? "" : ToText(card.CurrentCount());
}
std::string PowerOf(const CardInfo& card) { return TEXT::LABEL("Score") + ToText(card.PowerScore()); }

}  // namespace

void ListItem_ItemDetail::Created() {
  mLabels = UI::GetUIElement<Label>(object);
  mSprites = UI::GetUIElement<Sprite>(object);
  myTog = object->Get<Toggle>();
  SetEvent(false);
}

// --- what each page shows. The template has a place for everything.

void ListItem_ItemDetail::Rest(Shared<CardInfo> card) {
  mCardInfo = card;
  UI::UpdateItemIconSprite(mSprites["Icon"], card->AtlasName(), card->IconName());
  PLAYER::UpdateItemEdge(mSprites["IconBg"], *card);
  mLabels["Name"]->SetText(card->Name());
  // A row may be refilled while it is chosen, so the name's colour follows the toggle.
  mLabels["Name"]->SetColour(myTog->Value() ? COLOR::WhiteColor : QualityColour(*card));
  // These are switched off and come back through Say. Detail, Count and Inlay further down are
  // only emptied, which is why the pages set them with a plain SetText.
  for (auto key : {"Gold", "Level", "Type", "Refine", "Cnt", "RaiseStar", "Score"})
    mLabels[key]->object->SetActive(false);
  for (auto key : {"Gold", "StarBg"}) mSprites[key]->object->SetActive(false);
  for (auto key : {"Detail", "Count", "Inlay"}) mLabels[key]->SetText("");
}

void ListItem_ItemDetail::Say(const char* key, std::string_view text) {
  mLabels[key]->object->SetActive(true);
  mLabels[key]->SetText(text);
}

void ListItem_ItemDetail::InitForCombine(Shared<CardInfo> card) {
  mMode = Mode::BagCombine;
  Rest(card);
  mLabels["Count"]->SetText(CountOf(*card));
  if (card->Type == Share::Equipment) Say("Type", card->TypeName());
  else mLabels["Detail"]->SetText(card->SpecDescribe());
}

void ListItem_ItemDetail::InitForSell(Shared<CardInfo> card) {
  mMode = Mode::BagSell;
  Rest(card);
  // On this page the name gets its quality colour even if the row is chosen, overriding Rest.
  mLabels["Name"]->SetColour(QualityColour(*card));
  mLabels["Count"]->SetText(CountOf(*card));
  if (card->Type == Share::Equipment) {
    Say("Level", "Lv" + ToText(card->levelLimit));
    mLabels["Level"]->SetColour(QualityColour(*card));
  }
  Say("Type", card->TypeName());
  mLabels["Type"]->SetColour(DimText);
  Say("Score", card->Type == Share::Equipment ? PowerOf(*card) : "");
  // Price times count is computed in 64 bits, because a large pile could exceed an int.
  Say("Gold", ToText(Saturate(std::int64_t{card->SellPrice} * card->CurrentCount())));
  auto& coin = mSprites["Gold"];
  coin->object->SetActive(true);
  auto& gold = mLabels["Gold"];
  // Must follow the Say for Gold, as the offset depends on the width of the new text. A number 60
  // wide puts the coin 78 to the left of the label's position.
  coin->object->SetLocalPosition(gold->object->LocalPosition() - Vector3{static_cast<float>(gold->Width()) + 18, 0, 0});
}

void ListItem_ItemDetail::InitForForge(Shared<CardInfo> card, bool) {
  Rest(card);
  Say("Cnt", "数量 x " + ToText(card->CurrentCount()));
}

void ListItem_ItemDetail::InitForEquipRefine(Shared<CardInfo> card, bool) {
  mMode = Mode::Refine;
  Rest(card);
  // The empty text only switches the label on: UpdatePower writes to it only while it is active.
  Say("Type", "");
  UpdatePower();
  UpdateRefineLevel(card->RefineLevel);
  SetEvent(card->RefinePass());
}
void ListItem_ItemDetail::InitForEquipRaiseStar(Shared<CardInfo> card, bool) {
  mMode = Mode::RaiseStar;
  Rest(card);
  RaiseStarColor();
  SetEvent(card->RaiseStarPass());
}
void ListItem_ItemDetail::InitForInlay(Shared<CardInfo> card, bool) {
  mMode = Mode::Inlay;
  Rest(card);
  // Level 0 means that no jewel is set; the row then says so on a narrower ground.
  int level = card->jewelMaxLevel();
  mLabels["Inlay"]->SetText(level > 0 ? card->JewelMaxLevel() : TEXT::LABEL("NotInlay"));
  SetGround(level > 0 ? 150 : 122, COLOR_CARD::GetJewelTipTitle(level));
  // The mark needs both: a piece that can take jewels now, and inlaying unlocked for the player.
  SetEvent(card->CanEquipJewels() && PLAYER::CheckInlayUnlock());
}
void ListItem_ItemDetail::InitForEquipBaptize(Shared<CardInfo> card, bool) {
  mMode = Mode::Baptize;
  Rest(card);
  Say("Type", TEXT::LABEL("BaptizeScore") + ToText(static_cast<int>(card->baptizeList.size())));
}

// Eight stars make one step, and each step has its colour.
void ListItem_ItemDetail::RaiseStarColor() {
  constexpr const char* Steps[] = {"RaiseStarWhite",  "RaiseStarGreen", "RaiseStarBlue", "RaiseStarPurple",
                                   "RaiseStarOrange", "RaiseStarGold",  "RaiseStarPink", "RaiseStarRed"};
  int star = mCardInfo->Star, step = star / DEF::EquipMaxStarPerLevel, rest = star % DEF::EquipMaxStarPerLevel;
  // A full step is shown as eight stars of its own colour, not as none of the next. 20 stars give
  // step 2 with 4 left, so blue with 4; 16 give step 2 with 0 left, which becomes green with 8.
  // With no stars at all it stays at step 0.
  if (rest == 0 && step > 0) {
    --step;
    rest = DEF::EquipMaxStarPerLevel;
  }
  bool isKnown = step >= 0 && step < static_cast<int>(std::size(Steps));
  // From 65 stars on there is no text for the step, and the label is left empty.
  Say("RaiseStar", isKnown ? Format(TEXT::LABEL(Steps[step]), rest) : "");
  // Steps count from 0 but qualities from 1.
  SetGround(110, COLOR_CARD::GetQualityTipTitle(step + 1));
}
void ListItem_ItemDetail::SetGround(int width, const std::string& colour) {
  auto& ground = mSprites["StarBg"];
  ground->object->SetActive(true);
  ground->SetWidth(width);
  ground->SetSpriteName(colour + "_star");
}

// --- what changes while it is shown

void ListItem_ItemDetail::SetEvent(bool on) { mSprites["Event"]->object->SetActive(on); }
void ListItem_ItemDetail::UpdateRefineLevel(int level) { Say("Refine", level < 1 ? "" : "+" + ToText(level)); }
void ListItem_ItemDetail::UpdateJewelLevel() { mLabels["Inlay"]->SetText(mCardInfo->JewelMaxLevel()); }
void ListItem_ItemDetail::UpdatePower() {
  // Pages that keep this label hidden are not touched, so a change of power can be passed to any
  // row.
  if (mLabels["Type"]->object->Active()) mLabels["Type"]->SetText(mCardInfo->TypeName() + PowerOf(*mCardInfo));
}

void ListItem_ItemDetail::PlayRefineEff() { PlayOnIcon("Eff_UI_ZhuangBei_JingLian_xiaohao"); }
void ListItem_ItemDetail::PlayStarEff() { PlayOnIcon("Eff_UI_ZhuangBei_ChongXing_xiaohao"); }
void ListItem_ItemDetail::PlayOnIcon(const char* name) {
  auto effect = UI::AddEffect(mSprites["Icon"]->object, name, "UI");
  // Without an effect there is nothing to adapt or remove; otherwise it is gone after a second.
  if (!effect) return;
  UIAdapterUtil::SetParticleEffectAdapter(effect);
  engine::Destroy(effect, 1);
}

// --- being chosen

// Code may deselect even the only row that is chosen.
void ListItem_ItemDetail::ResetHighlight(bool on) {
  // The option is lifted for this one change and then restored, so that clicks keep to the group's
  // usual rule.
  bool couldBeNone = std::exchange(myTog->optionCanBeNone, true);
  myTog->SetValue(on);
  myTog->optionCanBeNone = couldBeNone;
}
// Outside the normal group several rows can be on together. OnTogValueChanged also reads the group
// to tell whether several things are being sold.
void ListItem_ItemDetail::SetSellMode(bool several) { myTog->group = several ? 0 : NormalGroupID; }

void ListItem_ItemDetail::Clicked() {
  if (auto screen = object->GetAbove<Panel_EquipOperation>()) screen->KeepPiece();
}
void ListItem_ItemDetail::OnTogValueChanged() {
  // Reacts only when this row's own toggle is the one reporting.
  if (Toggle::current != myTog) return;
  bool on = myTog->Value();
  // Comes before the check for a card, so that the highlight is right on an unfilled row, too.
  mSprites["Highlight"]->object->SetActive(on);
  if (!mCardInfo) return;
  auto card = mCardInfo;  // its screen may fill the row anew
  Color quality = QualityColour(*card);
  mLabels["Name"]->SetColour(on ? COLOR::WhiteColor : quality);
  mLabels["Type"]->SetColour(on ? LightText : DimText);
  mLabels["Detail"]->SetColour(on ? LightText : DimText);
  mLabels["Level"]->SetColour(on ? COLOR::EquipHighlight : quality);
  bool isInBag = mMode == Mode::BagCombine || mMode == Mode::BagSell;
  if (on && isInBag) {
    UI::GetPanel<Panel_ItemOperation>()->ChangeCur(card);
  } else if (on) {
    auto panel = UI::GetPanel<Panel_EquipOperation>();
    // Init comes first, so that it can't undo the choice made on the next line.
    panel->Init();
    panel->OnEquipChanged(card);
  } else if (myTog->group != NormalGroupID) {
    // Only when several can be chosen does switching a row off take its card out of the sale. In
    // the normal group nothing is reported, since the newly chosen row speaks for itself.
    UI::GetPanel<Panel_ItemOperation>()->DeleteSellItem(*card);
  }
}
