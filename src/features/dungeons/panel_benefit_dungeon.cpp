/*
 * Drives the three daily kinds of dungeon: a screen to pick a kind, a screen that lists its
 * dungeons, and the sale of further entries. The Kinds table holds what differs between them; the
 * cards index it by Mode, while the list screen finds its row by dungeon type through KindOf. A
 * card hides the first screen and calls Init on the second, which keeps the type in mMode for
 * later redraws and purchases. A dungeon row opens the entry screen or, with no entries left,
 * leads to OnAddClick of the panel above it.
 */
#include "features/dungeons/panel_benefit_dungeon.h"

#include "app/refresh_timer.h"
#include "base/format.h"
#include "base/number.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "config/game_constants.h"
#include "config/text.h"
#include "engine/controls/events.h"
#include "engine/core/describe.h"
#include "engine/draw/texture.h"
#include "engine/platform/resource.h"
#include "engine/widgets/label.h"
#include "engine/widgets/picture.h"
#include "engine/widgets/sprite.h"
#include "features/dungeons/dungeon_store.h"
#include "features/dungeons/panel_dungeon_entry.h"
#include "hud/panel_battle.h"
#include "net/requests/dungeons.h"
#include "player/actor_info.h"
#include "player/coin.h"
#include "player/currencies.h"
#include "player/function_router.h"
#include "player/limit_id.h"
#include "player/verification.h"
#include "scene/sound.h"
#include "ui/icons.h"
#include "ui/list.h"
#include "ui/message_box.h"
#include "ui/purchase.h"
#include "ui/small_panels.h"
#include "ui/stamina_offer.h"
#include "ui/ui.h"

COMPONENT(Panel_BenefitDungeon)
COMPONENT(Panel_BenefitDungeonItem)
COMPONENT(ListItem_BenefitDungeonEntry, Mode)
COMPONENT(ListItem_BenefitDungeonItem)

using RefreshTimer::RefreshType;
using C = CurrenciesType;

static const PLAYER::FunctionScreen kBenefit("Panel_BenefitDungeonItem", &Panel_BenefitDungeonItem::Init,
                                             PLAYER::Shown);

// --- what differs between the three

static constexpr struct BenefitKind {
  int type, limit;  // of DEF_DUNGEON, and the row of "Limit" that opens it
  C left, bought;
  RefreshType refreshEntries, refreshBuys;
  const char *vipColumn, *price, *question, *title, *land;
} Kinds[] = {
    {DEF_DUNGEON::Coin, LIMIT::GoldDungeon, C::CoinDungeonCount, C::CoinDungeonBuyFreq,
     RefreshType::REFRESH_BENIFIT_GOLD, RefreshType::CoinDungeonBuyFreq, "CoinDungeonBuyFreq", "Coin_stage",
     "CoinDungeonBuy", "DungeonGold", "gold"},
    {DEF_DUNGEON::Exp, LIMIT::ExpDungeon, C::ExpDungeonCount, C::ExpDungeonBuyFreq, RefreshType::REFRESH_BENIFIT_EXP,
     RefreshType::ExpDungeonBuyFreq, "ExpDungeonBuyFreq", "Exp_stage", "ExpDungeonBuy", "DungeonExp", "meadow"},
    {DEF_DUNGEON::Treasure, LIMIT::TreasureDungeon, C::TreasureDungeonCount, C::TreasureDungeonBuyFreq,
     RefreshType::REFRESH_BENIFIT_TREASURE, RefreshType::TreasureDungeonBuyFreq, "TreasureDungeonBuyFreq", "Gem_stage",
     "TreasureDungeonBuy", "DungeonTreasure", "treasure"}};

static const BenefitKind& KindOf(int type) {
  for (auto& kind : Kinds)
    if (kind.type == type) return kind;
  // An unknown type falls back to the coin row, so callers can use the reference without a check.
  return Kinds[0];
}
static int EntriesLeft(const BenefitKind& kind) {
  // The refresh comes before the read, so the count is taken after it and not before.
  RefreshTimer::RefreshRestTime(kind.refreshEntries);
  return PLAYER::HeldCoin(kind.left);
}
static int BuysLeft(const BenefitKind& kind) {
  RefreshTimer::RefreshRestTime(kind.refreshBuys);
  // The purchases that the VIP row allows, less those made: 3 allowed and 1 made leave 2. The
  // result is negative when more were made than the row allows.
  return Actor_Info::VIPData().GetInt(kind.vipColumn) - PLAYER::HeldCoin(kind.bought);
}

// --- the three kinds

void ListItem_BenefitDungeonEntry::OnInvalidate() {
  auto& kind = Kinds[static_cast<int>(Mode)];
  const bool open = Verification::Verify(kind.limit);
  Child("Disable")->SetActive(!open);
  Child("Enable")->SetActive(open);
  Child<Label>("Enable/Label_Rest")->SetText(Format(TEXT::LABEL("RestEnterTime"), EntriesLeft(kind)));
  Child<Label>("Disable/Label_Unlock")
      ->SetText(Format(TEXT::LABEL("BattleUnlock"), Verification::GetLimitLevel(kind.limit)));
  for (auto& part : {Ref<Object>(object), Child("Texture")}) {  // the whole card, with its button
    Listen(part).click = nullptr;
    if (open) Listen(part).click = Bind(this, &ListItem_BenefitDungeonEntry::OnClickImg);
  }
}
void ListItem_BenefitDungeonEntry::OnClickImg() {
  SOUND::PlaySound(SOUND_PATH::BtnClick1);
  UI::HidePanel<Panel_BenefitDungeon>();
  // Init expects a type of DEF_DUNGEON and not the position of the card, hence the way through
  // Kinds.
  UI::SetVisiblePanel<Panel_BenefitDungeonItem>(true)->Init(Kinds[static_cast<int>(Mode)].type);
}

void Panel_BenefitDungeon::OnAwake() {
  UI::AddPanel(this);
  Clicks({{"Close", &Panel_BenefitDungeon::OnButtonClose}});
  Follow(RefreshTimer::Resets);
}
void Panel_BenefitDungeon::OnInvalidate() {
  for (auto& entry : object->AllBelow<ListItem_BenefitDungeonEntry>(true)) entry->OnInvalidate();
}
void Panel_BenefitDungeon::OnOpen() {
  Init();
  // A way back that the opener has set is kept; only without one does closing lead to the battle
  // panel.
  if (!OnCloseEvent) OnCloseEvent = [] { UI::SetVisiblePanel<Panel_Battle>(true); };
}

// --- the dungeons of one

void ListItem_BenefitDungeonItem::OnInvalidate(Shared<DungeonInfo> info) {
  // Kept for the click, which needs the type to count entries and the ID to open the dungeon.
  mInfo = info;
  const bool open = info->CanEnter();
  const bool isPicture = info->Altas().find('/') != std::string::npos;  // a path; else the atlas of its icon
  Child("Texture")->SetActive(isPicture);
  Child("Sprite_Icon")->SetActive(!isPicture);
  if (isPicture) Child<Picture>("Texture")->SetTexture(Resource::Load<Texture>(info->Altas()));
  else UI::UpdateItemIconSprite(Child<Sprite>("Sprite_Icon"), info->Altas(), info->Icon());
  Child<Label>("Label_Name")->SetText(info->Name);
  Child("Enable")->SetActive(open);
  Child("Disable")->SetActive(!open);
  Child<Label>("Disable/Label_Unlock")->SetText(Format(TEXT::LABEL("BattleUnlock"), info->LevelReq));
  auto& touch = Listen(Child("Sprite_Bg"));
  touch.click = nullptr;
  if (open) touch.click = Bind(this, &ListItem_BenefitDungeonItem::OnClickImg);
}
void ListItem_BenefitDungeonItem::OnClickImg() {
  // Entries are counted at the click, since they may have changed after the row was drawn.
  if (EntriesLeft(KindOf(mInfo->DungeonType)) > 0) {
    Panel_DungeonEntry::Open(mInfo->ID);
    return;
  }
  auto answer = [this](bool isYes) {
    // The row sells nothing itself: a yes runs the panel's OnAddClick, which asks again with the
    // price.
    if (isYes) object->GetAbove<Panel_BenefitDungeonItem>()->OnAddClick();
  };
  UI::MessageBoxInfo1(TEXT::MESSAGE("DungeonNotEnough"), "MESSAGE_YES", "MESSAGE_NO", false, "UI_Overstory",
                      Bind(this, answer));
}

void Panel_BenefitDungeonItem::OnAwake() {
  UI::AddPanel(this);
  mLabels = UI::GetUIElement<Label>(object);
  mSprites = UI::GetUIElement<Sprite>(object);
  Clicks({{"Close", &Panel_BenefitDungeonItem::OnButtonClose},
          {"Add", &Panel_BenefitDungeonItem::OnAddClick},
          {"I", &Panel_BenefitDungeonItem::OnDescriptionClick}});
  Listen(mSprites["EnergyAdd"]).click = [](Ptr<Object>) { UI::OfferStamina(); };
  // Assigned and not added, so this panel replaces whoever was called before; the caller hands
  // over the mode.
  PLAYER::ReflushBenefitRest = Bind(this, &Panel_BenefitDungeonItem::UpdateRestTime);
  // A reset brings no mode along, so the last one given to Init is used, or Coin before the first
  // Init.
  Follow(RefreshTimer::Resets, Bind(this, [this] { UpdateRestTime(mMode); }));
}
void Panel_BenefitDungeonItem::OnOpen() {
  if (!OnCloseEvent) OnCloseEvent = [] { UI::SetVisiblePanel<Panel_BenefitDungeon>(true); };
  // Subscribed only while the panel is open. OnClose removes the same binding; without that, each
  // opening would add one more call.
  PLAYER::RefreshCurrenciesTask += Bind(this, &Panel_BenefitDungeonItem::UpdateEnergy);
}
void Panel_BenefitDungeonItem::OnClose() {
  PLAYER::RefreshCurrenciesTask -= Bind(this, &Panel_BenefitDungeonItem::UpdateEnergy);
}

std::string Panel_BenefitDungeonItem::LandOf(int mode) { return KindOf(mode).land; }

// Redraws all that depends on the kind. OnAwake must have run before, because it fills mLabels.
void Panel_BenefitDungeonItem::Init(int mode) {
  mMode = mode;
  mLabels["Title"]->SetText(TEXT::LABEL(KindOf(mode).title));
  Child<Picture>("Land")->SetTexture(Resource::Load<Texture>("UI/Texture/Land/" + LandOf(mode)));
  // The list holds IDs, and each row looks its dungeon up by ID. A type without a list gives zero
  // rows, so the lambda never touches a null ids.
  auto ids = PLAYER::DungeonList.Find(mode);
  FillList<ListItem_BenefitDungeonItem>(Child("ScrollView/Grid"), ids ? ids->Count() : 0, [&](auto& row, int i) {
    row.OnInvalidate(PLAYER::DungeonsOf(mode).At((*ids)[i]));
  });
  UpdateRestTime(mode);
  UpdateEnergy();
}
void Panel_BenefitDungeonItem::UpdateRestTime(int mode) {
  auto& kind = KindOf(mode);
  const int left = EntriesLeft(kind);
  mLabels["Rest"]->SetText(Format(TEXT::LABEL("RestEnterTime"), left));
  // With 0 entries and 2 purchases left the hint shows; with 1 entry left, or no purchase, it
  // stays hidden.
  mSprites["Add"]->object->Find("Hint")->SetActive(left < 1 && BuysLeft(kind) > 0);  // more can be bought
}
void Panel_BenefitDungeonItem::UpdateEnergy() {
  mLabels["Energy"]->SetText(TEXT::LABEL("Physical2") + ToText(PLAYER::HeldCoin(C::Physical)));
}

// Asks before it buys: an allowance that is just used up leads to the pay box, otherwise the
// player sees the price and only a yes sends the request.
void Panel_BenefitDungeonItem::OnAddClick() {
  SOUND::PlaySound(SOUND_PATH::BtnClick6);
  auto& kind = KindOf(mMode);
  const int left = BuysLeft(kind);
  if (left == 0) {
    UI::MessageBox_YesNo(TEXT::LABEL("WonderLandTimeNotEnough"), UI::PayBoxCallBack);
    return;
  }
  // The row number is that of the coming purchase: after 2 purchases, row 3 holds the price.
  Row prices = DataListManager::inst.GetData("DungeonCost", PLAYER::HeldCoin(kind.bought) + 1);
  if (left < 0) return;
  const int price = prices ? prices.GetInt(kind.price) : 0;
  auto answer = [this, price](bool isYes) {
    if (!isYes) return;
    // The diamonds are read when the answer comes, because they may change while the box is open.
    // The price was copied into the lambda, so it is the one that the box named.
    if (PLAYER::HeldCoin(C::Diamond) < price) return UI::AskToPay(TEXT::LABEL("BuyDiamond"));
    NET::GAME_REQ::Request_BenefitDungeonBuy(mMode);
  };
  UI::MessageBoxInfo1(Format(TEXT::MESSAGE(kind.question), price), "MESSAGE_YES", "MESSAGE_NO", false, "UI_Overstory",
                      Bind(this, answer));
}
void Panel_BenefitDungeonItem::OnDescriptionClick() {
  SOUND::PlaySound(SOUND_PATH::BtnClick6);
  auto rules = UI::SetVisiblePanel<Panel_Instruction>(true);
  // One text of rules serves all three kinds, so mMode plays no part here.
  rules->Init(TEXT::LABEL("CoinDungeonInstruction"), TEXT::LABEL("CoinDungeonInstructionDetail"));
}
