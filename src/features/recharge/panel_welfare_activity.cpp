/*
 * OnInvalidate drives the whole screen: it collects the packs that have a tab, makes sure that
 * curGiftPack is one of them, fills the tabs and shows the page for its kind, which is the first
 * recharge with its models, the cards or a list of rows. A click on a tab comes back through
 * Select, which changes the pack and redraws. m_isTurned lasts from there to the end of the
 * redraw, so that rows are scrolled on arrival and not at later redraws. The new mode's class runs
 * the same code on another manager and watches for the end of its time.
 */
#include "features/recharge/panel_welfare_activity.h"

#include "app/refresh_timer.h"
#include "base/format.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "config/text.h"
#include "engine/controls/events.h"
#include "engine/controls/scroll_view.h"
#include "engine/controls/toggle.h"
#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/draw/texture.h"
#include "engine/platform/resource.h"
#include "engine/widgets/grid.h"
#include "engine/widgets/label.h"
#include "engine/widgets/picture.h"
#include "engine/widgets/sprite.h"
#include "features/quests/quest_manager.h"
#include "features/recharge/gift_packs.h"
#include "features/recharge/pack_page.h"
#include "features/recharge/pack_row.h"
#include "hud/panel_player_info_simple.h"
#include "net/requests/welfare.h"
#include "player/actor_info.h"
#include "player/inventory.h"
#include "player/player.h"
#include "ui/list.h"
#include "ui/preview_model.h"
#include "ui/purchase.h"
#include "ui/ui.h"

COMPONENT(Panel_WelfareActivity)
COMPONENT(Panel_WelfareActivityNew)
COMPONENT(ListItem_WelfareActivityTog)

void Panel_WelfareActivity::OnAwake() {
  // Both classes run this code, and each has to be found under its own name.
  UI::AddPanel(IsNew() ? "Panel_WelfareActivityNew" : "Panel_WelfareActivity", this);
  showsMoney = true;
  mLabels = UI::GetUIElement<Label>(object);
  Clicks({{"Gift1Pay", &Panel_WelfareActivity::OnClickGift1Pay},
          {"Gift2Pay", &Panel_WelfareActivity::OnClickGift2Pay},
          {"Pages/Texture_Gift2Bg", &Panel_WelfareActivity::OnClickGift2Pay},
          {"Gift4Get", &Panel_WelfareActivity::OnClickGift4Get},
          {"Info", &Panel_WelfareActivity::OnClickInfo},
          {"Mask", &Panel_WelfareActivity::OnClickMask},
          {"DetailOk", &Panel_WelfareActivity::OnClickMask}});
  Follow(RefreshTimer::Minute);  // how long an offer still runs
}

// IsNew() is virtual, so the shared code above and below reads the packs of whichever screen it
// runs for.
const PackManager& Panel_WelfareActivity::Manager() const { return IsNew() ? GiftPackNewManager : GiftPackManager; }

void Panel_WelfareActivity::CheckFinishTask() {
  // The request names no quest, so one is enough however many quests of this type there are, and
  // the loop ends at the first.
  for (auto& [id, quest] : QuestManager::questDic) {
    if (!quest->IsRechargeType()) continue;
    NET::GAME_REQ::RechargeQuestComplete();
    break;
  }
}

void Panel_WelfareActivity::OnOpen() {
  CheckFinishTask();
  // The details may still be open from the last visit.
  OnClickMask();
  // The exchange uses the name up, so a later opening doesn't jump to the same pack again. If no
  // pack is found, the redraw falls back to the first one.
  Select(Manager().GetGiftByName(std::exchange(TargetName, "")));
  constexpr int kTabsAbove = 3;  // the chosen one
  const auto tabs = object->AllBelow<ListItem_WelfareActivityTog>();
  const auto chosen = std::ranges::find_if(tabs, [&](auto& tab) { return tab->myPack == curGiftPack; });
  // With the chosen tab at index 5 the list goes to row 2, which leaves three tabs above it.
  ScrollToRow(Child("ScrollView1"), static_cast<int>(chosen - tabs.begin()) - kTabsAbove);
}

void Panel_WelfareActivity::OnClose() { DestroyObj(); }

void Panel_WelfareActivity::Select(Shared<GiftPack> pack) {
  // A turn that isn't drawn yet must not be forgotten, hence the old value in front. No pack
  // counts as a turn too, since the redraw will pick one. Choosing the shown pack again leaves the
  // scrolling alone.
  m_isTurned = m_isTurned || !pack || pack != curGiftPack;
  curGiftPack = pack;
  Invalidate();
  // Follows at once because OnOpen searches the tabs as soon as Select returns, and it's the
  // redraw that fills them.
  CheckValidate();
}

void Panel_WelfareActivity::OnInvalidate() {
  List<Shared<GiftPack>> packs;
  for (auto& pack : Manager().giftPackList)
    if (pack->HasTab()) packs.push_back(pack);
  // The chosen pack may have lost its tab since the last redraw, or none was chosen yet. The first
  // one then takes its place, and that counts as a turn.
  if (!packs.Contains(curGiftPack)) {
    curGiftPack = packs.empty() ? nullptr : packs[0];
    m_isTurned = true;
  }
  // Comes before the filling below, because the tabs and the page show the state of the pack.
  if (curGiftPack) curGiftPack->CatchUp();
  FillList<ListItem_WelfareActivityTog>(Child("ScrollView1/Grid"), packs.Count(), [&](auto& tab, int i) {
    // The click holds the pack itself and not its index, so it still leads to the right page after
    // the list has changed.
    tab.Init(packs[i], packs[i] == curGiftPack, Bind(this, [this, pack = packs[i]] { Select(pack); }));
  });

  Child("Nothing")->SetActive(!curGiftPack);
  Child("Pages")->SetActive(bool(curGiftPack));
  // m_isTurned stays set on this way out, so the first pack that turns up is still scrolled into
  // place.
  if (!curGiftPack) return;
  const PackKind kind = curGiftPack->Kind();
  const bool hasRows = kind != PackKind::FirstRecharge && kind != PackKind::Cards;
  Child("Pages/Page1")->SetActive(kind == PackKind::FirstRecharge);
  Child("Pages/Cards")->SetActive(kind == PackKind::Cards);
  Child("Pages/ScrollView2")->SetActive(hasRows);
  ShowBanner();
  // The models exist for this page alone; drawing a page of another kind takes them down, as
  // closing the screen does.
  if (kind == PackKind::FirstRecharge) ShowFirstRecharge();
  else DestroyObj();
  if (auto& cards = curGiftPack->giftList; kind == PackKind::Cards)
    FillList<ListItem_MemberCard>(Child("Pages/Cards/Grid"), cards.Count(),
                                  [&](auto& card, int i) { card.Init(curGiftPack, cards[i]); });
  if (hasRows) {
    const List<PackRow> rows = RowsOf(curGiftPack);
    FillList<ListItem_WelfareActivity>(Child("Pages/ScrollView2/Grid"), rows.Count(),
                                       [&](auto& row, int i) { row.Init(rows[i]); });
    // A redraw of the same page, such as the one by the minute, keeps the player's place. On
    // arrival a page that scrolls goes to the row before GetUIIdx(), so 4 leads to row 3, and the
    // others start at the top.
    if (m_isTurned)
      ScrollToRow(Child("Pages/ScrollView2"), PackPage::Of(kind).scrolls ? curGiftPack->GetUIIdx() - 1 : 0);
  }
  m_isTurned = false;
}

void Panel_WelfareActivity::ShowBanner() {
  GiftPack& pack = *curGiftPack;
  const PackPage& page = PackPage::Of(pack.Kind());
  const auto [line1, line2] = BannerLines(pack);
  Child<PackBanner>("Pages/Banner")->Show(page, pack.Name(), line1, line2);
  // Both objects belong to the offer to buy the growth fund, so they go once it is paid.
  for (auto offer : {"Pages/Sprite_Gift2Pay", "Pages/Texture_Gift2Bg"})
    Child(offer)->SetActive(pack.Kind() == PackKind::GrowthFund && !pack.IsPay);
  Child("Pages/Sprite_Gift4Get")->SetActive(page.claimsAll && pack.CanGetAll());
  // OnClickInfo builds its texts from this key; without one there is nothing to explain and no
  // button.
  Child("Pages/Sprite_Info")->SetActive(!page.detail.empty());
}

void Panel_WelfareActivity::SetEvent(int packID, bool enable) {
  // A pack without a tab matches nothing here. When it gets one, Init sets the dot from the pack
  // itself.
  for (auto& tab : object->AllBelow<ListItem_WelfareActivityTog>())
    if (tab->myPack->ID() == packID) tab->SetEvent(enable);
}

// --- the first recharge

void Panel_WelfareActivity::ShowFirstRecharge() {
  const auto& giftList = curGiftPack->giftList;
  FillRewards(Child("Pages/Page1/Sprite_Gift1Grid"), PackRewards(giftList.empty() ? "" : giftList[0].row.Get("Reward")),
              {.centred = true, .shimmer = true});
  mLabels["Gift1Pay"]->SetText(
      PackText(*curGiftPack, curGiftPack->Any(SlotState::Ready) ? "GetGiftPackReward" : "PayImmed"));
  // A model that already stands there is kept through redraws.
  if (!charObj) CreateObj();
}

// The player with the first reward in its hand, a mount and a pet.
void Panel_WelfareActivity::CreateObj() {
  // Places among the character's looks. The rest stays as the player wears it; these two are
  // replaced, the mount by a fixed one.
  enum Look { Weapon = 3, Mount = 8 };
  DestroyObj();
  const auto& giftList = curGiftPack->giftList;
  const auto rewards = PackRewards(giftList.empty() ? "" : giftList[0].row.Get("Reward"));
  auto looks = PLAYER::GetCharacterEquipInfo();
  // Without a reward the player's own weapon stays in its hand.
  if (!rewards.empty()) looks[Weapon] = rewards[0].id;
  looks[Mount] = 50027099;
  charObj = VekUtil::MakePreviewCharacter(PLAYER::CurrentActorInfo()->jobID, looks, Child("Pages/Page1/MainModelPC"),
                                          true, true);
  petObj = VekUtil::MakePreviewPet("40032105", Child("Pages/Page1/MainModel"), true, true);
  // Either model may be missing, and the other is still put in its place.
  for (auto& model : {charObj, petObj}) {
    if (!model) continue;
    model->SetLocalPosition({0, -108, 0});
    model->SetLocalScale(260);
  }
}

void Panel_WelfareActivity::DestroyObj() {
  for (auto& model : {petObj, charObj})
    if (model) engine::Destroy(model);
}

// --- buttons

void Panel_WelfareActivity::OnClickGift1Pay() {
  // The same test chose the button's text: a ready slot is claimed, otherwise the player is led to
  // paying. The claim names the first slot, whose rewards the page shows.
  if (curGiftPack->Any(SlotState::Ready)) curGiftPack->GetReward(curGiftPack->giftList[0].row.ID());
  else UI::PayBoxCallBack(true);
}

void Panel_WelfareActivity::OnClickGift2Pay() { curGiftPack->Pay(0); }
void Panel_WelfareActivity::OnClickGift4Get() { curGiftPack->GetAll(); }

void Panel_WelfareActivity::OnClickInfo() {
  // One key leads to both texts: "Fund" would give "FundTitle" and "FundContent".
  const std::string key(PackPage::Of(curGiftPack->Kind()).detail);
  mLabels["DetailTitle"]->SetText(PackText(*curGiftPack, key + "Title"));
  mLabels["Detail"]->SetText(PackText(*curGiftPack, key + "Content"));
  Child("DetailPanel")->SetActive(true);
}

void Panel_WelfareActivity::OnClickMask() { Child("DetailPanel")->SetActive(false); }

// --- the new mode

void Panel_WelfareActivityNew::OnOpen() {
  // The screen opens without waiting for the answer.
  NET::GAME_REQ::Request_ActivityRewardCount();
  Panel_WelfareActivity::OnOpen();
}

void Panel_WelfareActivityNew::OnUpdate() {
  // Keeps the mode from being worked out again at every frame.
  if (Time::Now() - lastTime <= 1) return;
  lastTime = Time::Now();
  // msgBoxPanel also marks that the message is up, so it isn't shown a second time before the
  // player has answered.
  if (!msgBoxPanel && !GiftPacks::IsNewRechargeMode())
    msgBoxPanel = UI::MessageBox("NewRechargeIsOver", Bind(this, &Panel_WelfareActivityNew::MsgCallback));
}

void Panel_WelfareActivityNew::MsgCallback() {
  // The screen goes before the box is let go: while it still updated with the mode over, OnUpdate
  // would put up another message.
  SetVisible(false);
  msgBoxPanel = nullptr;
  if (auto hud = UI::Hud()) hud->Invalidate_Function();
}

// --- a tab

void ListItem_WelfareActivityTog::Init(Shared<GiftPack> pack, bool isChosen, Callback<void()> click) {
  // OnOpen and Panel_WelfareActivity::SetEvent find a tab by this pack.
  myPack = pack;
  for (auto path : {"off/text", "on/text"}) Child<Label>(path)->SetText(pack->Name());
  Child<Sprite>("icon")->SetSpriteName(PackPage::Of(pack->Kind()).icon);
  object->Get<Toggle>()->SetSilently(isChosen);
  Listen(object).click = Bind(this, [click] { click(); });
  // A pack that isn't open shows no dot, whatever its Event() says.
  SetEvent(pack->IsOpen() && pack->Event());
}

void ListItem_WelfareActivityTog::SetEvent(bool enable) { Child("Red")->SetActive(enable); }
