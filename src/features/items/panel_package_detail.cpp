/*
 * Shows one item and offers what can be done with it. InitDetail stores the item in mItem, fills
 * the texts and lets ChooseButtons pick the buttons by class, price, quest and whether it is worn.
 * Most clicks send a request with the item's uid and hide the panel. Using a stack takes a detour:
 * OpenCount slides a second box out beside the details, SetNumber keeps the amount in sellNum, and
 * OnClickUseSure sends it.
 */
#include "features/items/panel_package_detail.h"

#include "base/format.h"
#include "base/number.h"
#include "config/color.h"
#include "config/data_list_manager.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/core/tween.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/equipment/panel_equip_combine.h"
#include "features/items/fashion_quests.h"
#include "features/items/sell_question.h"
#include "net/messages/items.h"
#include "net/requests/equipment.h"
#include "net/requests/items.h"
#include "net/requests/quests.h"
#include "player/bag.h"
#include "scene/sound.h"
#include "ui/icons.h"
#include "ui/message_box.h"
#include "ui/ui.h"
#include "ui/wait.h"

COMPONENT(Panel_PackageDetail)

GuideCallBackWrapper Panel_PackageDetail::GuideDoneList;

using Share::CardInfo;
using Panel = Panel_PackageDetail;

namespace {
// Both boxes rest at the centre; to choose a number they move apart by 176 each, the details to
// the left and the count to the right.
constexpr Vector3 DetailAlone{0, 0, 0}, DetailBeside{-176, 0, 0}, CountHidden{0, 0, 0}, CountBeside{176, 0, 0};

int SaleType(const CardInfo& card) { return card.Info.GetInt("SaleType"); }
std::string Worth(const char* key, int gold, const CardInfo& card) {
  Row coin = DataListManager::inst.GetData("Currencies", SaleType(card));
  return Format(TEXT::MESSAGE(key), gold, coin.Get("describe"));
}
}  // namespace

// Here the price alone decides; a missing cell reads -7.
static bool HasPrice(const Share::CardInfo& item) { return item.SellPrice != 0 && item.SellPrice != -7; }

void Panel::OnAwake() {
  UI::AddPanel(this);
  mLabels = UI::GetUIElement<Label>(object);
  mSprites = UI::GetUIElement<Sprite>(object);
  mDetail = Child("Detail");
  mSell = mSprites["Sell"]->object;
  mMissionDes = mLabels["MissionDes"]->object->Parent();
  Clicks({{"MaskDetail", &Panel::OnClickMask},
          {"Reduce", &Panel::OnClickReduce},
          {"Add", &Panel::OnClickAdd},
          {"MaxBtn", &Panel::OnClickMax},
          {"SellBtn", &Panel::OnClickUseSure}});
}
// Takes no time, so a count box left open the last time is gone at once.
void Panel::OnOpen() { SlideBack(0); }

void Panel::InitDetail(Shared<CardInfo> item) {
  // The handlers below use mItem without a check, so nothing is offered until there has been an
  // item.
  if (item) mItem = item;
  if (!mItem) return;
  mDetail->SetActive(true);
  mLabels["Name"]->SetText(mItem->Name());
  mLabels["Name"]->SetColour(COLOR_CARD::GetQualityColor(mItem->Quality(), mItem->IsJewel()));
  mLabels["Num"]->SetText(Format(TEXT::MESSAGE("HaveNum"), mItem->pileNum));
  UI::UpdateItemIconSprite(mSprites["IconDetail"], mItem->AtlasName(), mItem->IconName());
  PLAYER::UpdateItemEdge(mSprites["IconEdge"], *mItem);
  mLabels["Des"]->SetText(mItem->Describe());
  bool isFashion = mItem->Type == Share::Fashion;
  mMissionDes->SetActive(isFashion);
  mLabels["SpeDes"]->SetText(isFashion ? "" : mItem->SpecDescribe());
  if (isFashion) ShowQuest();
  mSprites["Coin"]->object->SetActive(HasPrice(*mItem));
  mLabels["CoinNumDetail"]->SetText(HasPrice(*mItem) ? Worth("SellCoin", mItem->SellPrice, *mItem) : "");
  ChooseButtons();
}

void Panel::ShowQuest() {
  // An item without a quest gets an empty row, so that the lines below need no case of their own.
  Row row = mItem->questID > 0 ? DataListManager::inst.GetData("Quest", mItem->questID) : Row();
  mLabels["MissionReqVal"]->SetText(row.Get("caption_objective"));
  auto& status = mLabels["MissionStatusVal"];
  auto quest = QuestOf(*mItem);
  // No quest entry counts as finished. That is also why the last branch may read
  // quest->complete_count: it is reached only when there is an entry.
  bool isDone = !quest || quest->is_complete;
  status->SetColour(isDone ? COLOR::LightGreenColor : COLOR::WhiteColor);
  std::string kind = row.GetString("prog_type1"), red = COLOR::NSkillInventoryRed, end = COLOR::NEnd;
  if (isDone) status->SetText(TEXT::LABEL("MissionFinish"));
  else if (kind == "LEVEL" || kind == "JOB") status->SetText(red + TEXT::LABEL("MissionNotFinish") + end);
  else
    status->SetText(red + ToText(quest->complete_count) + end + "/" + COLOR::NPackageDetailNormal +
                    row.GetString("prog_arg1") + end);
}

// --- what can be done with it

void Panel::ShowButton(const char* key, std::string_view captionKey, Action action) {
  mSprites[key]->object->SetActive(true);
  // An empty key leaves the caption as it is.
  if (!captionKey.empty()) mLabels[key]->SetText(TEXT::LABEL(captionKey));
  // Bound here and not in OnAwake, since Btn2 and Btn4 do different things from item to item.
  Clicks({{key, action}});
}

void Panel::ChooseButtons() {
  // All are hidden first, because the code below only ever turns buttons on.
  for (auto key : {"Btn1", "Btn2", "Btn3", "Btn4", "Btn5"}) mSprites[key]->object->SetActive(false);
  const char* caption = nullptr;
  Action action = nullptr;
  auto offer = [&](const char* text, Action what) {
    caption = text;
    action = what;
  };
  auto quest = QuestOf(*mItem);
  bool canSell = HasPrice(*mItem);
  switch (mItem->Type) {
    case Share::Fashion:
      // A finished quest on a piece without a price puts the reward before everything else: Btn5
      // stands alone, and dressing isn't offered.
      if (!canSell && quest && quest->is_complete) return ShowButton("Btn5", "", &Panel::OnClickAbtainReward);
      if (mItem->IsEquipped()) offer("PackBtn4", &Panel::OnClickUniDress);
      else offer("PackBtn1", &Panel::OnClickDress);
      break;
    case Share::Material:
      if (canSell) offer("PackBtn2", &Panel::OnClickUse);
      else offer("PackBtn3", &Panel::OnClickCombine);
      break;
    case Share::Consumable:
      if (canSell &&
          (mItem->ItemType == Share::ConsumableKind::Potion || mItem->ItemType == Share::ConsumableKind::Piece))
        offer("PackBtn3", &Panel::OnClickCombine);
      break;
    case Share::Equipment:
      if (canSell) offer("PackBtn2", &Panel::OnClickUse);
      break;
    default:
      if (!canSell) offer("PackBtn2", &Panel::OnClickUse);
  }
  // The set of buttons depends on what is left to offer. A potion with a price of 50 gets Btn1 to
  // sell and Btn2 to combine; a material without a price gets Btn4 to combine; a box with a price
  // gets Btn3 to sell. A consumable without a price gets none.
  if (canSell && action) {
    ShowButton("Btn1", "", &Panel::OnClickSell);
    ShowButton("Btn2", caption, action);
  } else if (canSell) {
    ShowButton("Btn3", "", &Panel::OnClickSell);
  } else if (action) {
    ShowButton("Btn4", caption, action);
  }
}

void Panel::OnClickDress() {
  NET::GAME_REQ::EquipItem(mItem->uid);
  SetVisible(false);
}
void Panel::OnClickUniDress() {
  NET::GAME_REQ::UnEquip(mItem->uid);
  SetVisible(false);
}
int Panel::GetParentId() const {
  // Searches the table from the top on each call; the first row that names this item as item1
  // wins. Without a table or a match it falls through to 0.
  if (auto table = DataListManager::inst.GetDataList("CardCombin"))
    for (Row row : *table)
      if (row.GetInt("item1") == mItem->type_id) return row.ID();
  return 0;
}
void Panel::OnClickCombine() {
  auto panel = UI::GetPanel<Panel_EquipCombine>();
  // Step and ItemID are handed over before the panel is shown.
  panel->Step = 1;
  panel->ItemID = GetParentId();
  panel->SetVisible(true);
  SetVisible(false);
}
void Panel::OnClickAbtainReward() {
  if (auto quest = QuestOf(*mItem)) NET::GAME_REQ::QuestComplete(quest->quest_id);
  UI::Wait();
  SetVisible(false);
}

// --- how many

void Panel::OnClickUse() {
  constexpr int usedSingly = 6;  // a class of items, beyond those of Share::ItemClass
  // Only a stack asks for a number; a single item, or one of the class above, is used at once with
  // a count of 1.
  if (mItem->pileNum != 1 && mItem->Type != usedSingly) return OpenCount();
  GuideDoneList.Done();
  NET::GAME_REQ::ItemUse(mItem->uid, 1, Share::UseType::Plain);
}

void Panel::OpenCount() {
  mSell->SetActive(true);
  Tween::Position(mDetail, 0.2f, DetailBeside);
  Tween::Position(mSell, 0.2f, CountBeside);
  mLabels["SellLabel"]->SetText(TEXT::LABEL("PackBtn6"));
  mLabels["SellName"]->SetText(mItem->Name());
  // Starts at 1 each time, whatever was chosen for the item before.
  SetNumber(1);
}
void Panel::SetNumber(int number) {
  // Holds the number between 1 and the stack: with 5 held, 0 becomes 1 and 6 becomes 5, so Reduce
  // and Add need no checks. The inner max keeps the upper bound from falling below the lower,
  // which std::clamp doesn't allow.
  sellNum = std::clamp(number, 1, std::max(1, mItem->pileNum));
  mLabels["CoinNum"]->SetText(ToText(sellNum) + "/" + ToText(mItem->pileNum));
}
void Panel::OnClickMax() { SetNumber(mItem->pileNum); }
void Panel::OnClickUseSure() { NET::GAME_REQ::ItemUse(mItem->uid, sellNum, Share::UseType::Plain); }

void Panel::OnClickSell() { UI::MessageBox_YesNo(SellQuestion(*mItem), Bind(this, &Panel::OnClickSure)); }
void Panel::OnClickSure(bool isYes) {
  if (!isYes) return;
  // Names the item by uid alone; the number in sellNum is for using and plays no part here.
  NET::GAME_REQ::ItemSell({mItem->uid});
  SetVisible(false);
}

void Panel::SlideBack(float seconds) {
  Tween::Position(mDetail, seconds, DetailAlone);
  Tween::Position(mSell, seconds, CountHidden);
  mSell->SetActive(false);
}
void Panel::OnSlowClose() {
  SlideBack(0.1f);
  After(0.2, Bind(this, [this] { SetVisible(false); }));
}
