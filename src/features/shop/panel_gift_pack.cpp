/*
 * Shows a timed gift offer, on one screen for items and on another for pets. GiftOffer::Show picks
 * the screen, fills it through the virtual Init and makes it visible; the shared part then counts
 * down in OnUpdate and withdraws the offer at zero. Both screens send their purchase through Buy,
 * but the one for items also tracks a reward for diamonds spent and may stay open for it.
 */
#include "features/shop/panel_gift_pack.h"

#include <cmath>

#include "app/refresh_timer.h"
#include "base/format.h"
#include "base/number.h"
#include "config/data_list_manager.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "features/recharge/gift_packs.h"
#include "features/recharge/pack_row.h"
#include "features/shop/list_item_shop.h"
#include "features/shop/shop.h"
#include "features/shop/shop_front.h"
#include "net/requests/shop.h"
#include "scene/sound.h"
#include "ui/preview_model.h"
#include "ui/purchase.h"
#include "ui/rewards.h"
#include "ui/ui.h"
#include "ui/usable.h"

COMPONENT(Panel_GiftPack)
COMPONENT(Panel_GiftPackPet)

void GiftOffer::Show(Shared<IGoods> good) {
  auto& offer =
      dynamic_cast<GiftOffer&>(*UI::MadePanel(IsPetGoods(good->ID()) ? "Panel_GiftPackPet" : "Panel_GiftPack"));
  offer.Init(good);
  offer.SetVisible(true, offer.IsVisible());  // an earlier offer may lie under the recharge that has brought this one
}

// Called from OnAwake of both screens, before any Init, because Init writes to mLabels.
void GiftOffer::Prepare(const char* minutesKey) {
  mLabels = UI::GetUIElement<Label>(object);
  m_minutesKey = minutesKey;
  showsMoney = true;
  SetShowPosition({0, -32});  // clear of the title of the window behind
}

void GiftOffer::Init(Shared<IGoods> good) {
  myGoods = good;
  // No real countdown value equals -1, so the next OnUpdate writes the timer even if the new offer
  // has the same seconds left as the old one.
  m_shownSeconds = -1;
  const Row contents = DataListManager::inst.GetData("ItemUse", good->goodsData.GetInt("ItemsID"));
  auto rewards = PackRewards(contents.Get("Reward"));
  if (rewards.empty()) rewards.push_back({good->ID(), good->Num()});  // not a box, but the thing itself
  FillRewards(Child("Rewards"), rewards, {.centred = true, .shimmer = true});
  mLabels["Price1"]->SetText(TEXT::LABEL("PriceOld") + " " + ToText(good->Price1()));
  mLabels["PriceNow"]->SetText(TEXT::LABEL("PriceNow"));
  mLabels["Price2"]->SetText(ToText(good->Price2()));
}

void GiftOffer::OnOpen() { SOUND::PlaySound(SOUND_PATH::BtnClick6); }

// Before the first Init there is no good and nothing to count.
void GiftOffer::OnUpdate() {
  if (!myGoods) return;
  // Rounded up, so 0.4 seconds left still shows as 1 and the offer goes only when the time has
  // really run out.
  const auto seconds = static_cast<long>(std::ceil((myGoods->EndTime - RefreshTimer::GetSyncTime()).TotalSeconds()));
  if (seconds <= 0) {
    // The good leaves the shop first, so that the redraw no longer finds it there.
    PLAYER::PromotionShop()->RemoveGoods(myGoods->TypeId());
    ShopFront::RedrawAll();
    SetVisible(false);
  } else if (std::exchange(m_shownSeconds, seconds) != seconds) {
    // Written only when the whole second changes. 3725 seconds give 1 hour, 2 minutes and 5
    // seconds.
    mLabels["Timer"]->SetText(Format("{0}{1}{2}{3}{4}{5}{6}", TEXT::LABEL("PetGiftTime"), seconds / 3600,
                                     TEXT::LABEL("HOURS"), seconds / 60 % 60, TEXT::LABEL(m_minutesKey), seconds % 60,
                                     TEXT::LABEL("Second")));
  }
}

// True means that the request was sent, not that the purchase went through. Callers use it to
// decide whether to close.
bool GiftOffer::Buy() {
  if (myGoods->CoinCnt() < myGoods->Price2()) {
    UI::MessageBox_YesNo("NOTENOUGH_DIAMOND", UI::PayBoxCallBack);
    return false;
  }
  NET::GAME_REQ::Request_BuyGiftShop(myGoods->TypeId());
  return true;
}

// --- an item

void Panel_GiftPack::OnAwake() {
  UI::AddPanel(this);
  Prepare("MINUTES1");
  Clicks({{"Sprite_Buy", &Panel_GiftPack::OnBuyBtnClick}});
}

// The gift's own text wins if the label exists. Otherwise IsPop or LevelMix selects the general
// text, and HoldTime is looked at only after both have failed.
static std::string GiftDescription(const Row& gift) {
  if (TEXT::HasLABEL(gift.Get("Description"))) return TEXT::LABEL(gift.Get("Description"));
  if (gift.Get("IsPop") == "TRUE" || gift.GetInt("LevelMix") == 57) return TEXT::LABEL("EquipGiftDesc");
  return TEXT::LABEL(gift.GetInt("HoldTime") == 365 ? "EquipGiftBox1" : "EquipGiftBox");
}

void Panel_GiftPack::Init(Shared<IGoods> good) {
  GiftOffer::Init(good);
  Child<Label>("Label_Name")->SetText(good->ItemName());
  mLabels["Content"]->SetText(GiftDescription(good->goodsData));
  UI::SetUsable(Child("Sprite_Buy"), true);

  // The first slot still waiting becomes the tier on show. Its id is kept rather than a pointer,
  // and Find looks the slot up again at each use.
  m_tier = 0;
  m_spending = GiftPacks::Get(PackKind::AccumulateDiamond);
  if (m_spending && m_spending->IsOpen()) {
    auto next = std::ranges::find(m_spending->giftList, SlotState::Waiting, &PackSlot::state);
    if (next != m_spending->giftList.end()) m_tier = next->row.ID();
  }
  ShowTier();
}

// Records the state it draws, which OnUpdate compares with the current one. Without a tier the
// list is filled with 0 rows and "NoTier" appears instead.
void Panel_GiftPack::ShowTier() {
  auto tier = m_spending ? m_spending->Find(m_tier) : nullptr;
  if (tier) m_shownState = tier->state;
  Child("NoTier")->SetActive(!tier);
  FillList<ListItem_ShopActivity>(Child("Tier"), tier ? 1 : 0,
                                  [&](auto& row, int) { row.InitGift9(m_spending, *tier); });
}

void Panel_GiftPack::OnUpdate() {
  // Redraws the tier when its state has changed, for instance after a purchase, and not on every
  // frame.
  if (auto tier = m_spending ? m_spending->Find(m_tier) : nullptr; tier && tier->state != m_shownState) ShowTier();
  GiftOffer::OnUpdate();
}

void Panel_GiftPack::OnBuyBtnClick() {
  auto tier = m_spending ? m_spending->Find(m_tier) : nullptr;
  // Worked out before Buy sends anything, from the amount still missing at that moment. With 250
  // missing, a price of 300 keeps the screen open; with 400 missing it closes.
  const bool isCanGet = tier && myGoods->Price2() >= m_spending->Missing(*tier);
  if (Buy() && !isCanGet) SetVisible(false);
}

// The id is compared because the screen may show another gift by now. The button stays unusable
// until Init shows the next offer.
void Panel_GiftPack::OnBought(int id) {
  if (myGoods && myGoods->TypeId() == id) UI::SetUsable(Child("Sprite_Buy"), false);
}

// --- a pet

void Panel_GiftPackPet::OnAwake() {
  UI::AddPanel(this);
  Prepare("MINUTES");
  Clicks({{"Sprite_Buy", &Panel_GiftPackPet::OnBuyBtnClick}});
}

void Panel_GiftPackPet::Init(Shared<IGoods> good) {
  GiftOffer::Init(good);
  mLabels["Name"]->SetText(good->ItemName() + "降临包");
  // Init can run again on the same panel, so the effect and the pet of the previous offer are
  // destroyed before new ones are made.
  if (eff) engine::Destroy(eff);
  eff = CreateEff("Effect/Eff_Prefab/Eff_UI/Eff_UI_Common/Eff_Ui_saoguang_01", Child("eff_r"));
  if (m_pet) engine::Destroy(m_pet);
  m_pet = VekUtil::MakePreviewPet(good->Name(), Child("MainModel"), true, true);
  // Without a model the offer still stands, with its name, price and rewards.
  if (!m_pet) return;
  m_pet->SetLocalPosition({0, -150, 0});
  m_pet->SetLocalScale(360);
}

void Panel_GiftPackPet::OnBuyBtnClick() {
  if (Buy()) SetVisible(false);
}
