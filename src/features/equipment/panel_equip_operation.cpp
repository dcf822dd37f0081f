/*
 * Keeps a list of the worn pieces and shows the page of the current tab for the chosen one. The
 * ways in fill the list and choose a row before the panel is shown; OnOpen then picks the tab, and
 * its toggle leads to UpdateMode, which refills the rows and shows the page. Choosing a piece goes
 * through OnEquipChanged, and changes to the player's items come in through UpdateEquip.
 * m_workedOn holds the piece that a request was made for, and decides whether the screen may move
 * on by itself.
 */
#include "features/equipment/panel_equip_operation.h"

#include "app/ui_adapter_util.h"
#include "base/number.h"
#include "config/game_constants.h"
#include "engine/controls/scroll_view.h"
#include "engine/controls/taps.h"
#include "engine/core/describe.h"
#include "engine/widgets/grid.h"
#include "features/equipment/baptize.h"
#include "features/equipment/baptize_page.h"
#include "features/equipment/equip_checks.h"
#include "features/equipment/inlay_page.h"
#include "features/equipment/strength_pages.h"
#include "features/items/list_item_item_detail.h"
#include "features/items/panel_package_new.h"
#include "player/coin.h"
#include "player/function_router.h"
#include "scene/sound.h"
#include "ui/icons.h"
#include "ui/list.h"
#include "ui/notices.h"
#include "ui/ui.h"

COMPONENT(Panel_EquipOperation, OnTogValueChanged, OnUnclockTabClick)
static const GuideKeys kKeysOfTabs(Panel_EquipOperation::GuideDoneList, "equipstartab_click|equipinlaytab_click");
static const PLAYER::FunctionScreen kStrengthening("Panel_EquipOperation", &Panel_EquipOperation::EnterOnTab);

using Share::CardInfo;

namespace {
struct EquipPage {
  const char* name;
  bool (*unlocked)();
  void (ListItem_ItemDetail::*fillRow)(Shared<CardInfo>, bool);
  const char* effect;  // of a success
};
// The entries must stand in the order of Mode, which counts from 1: Inlay is 3 and takes index 2.
// The mode isn't checked here, so callers must pass one of the four.
const EquipPage& PageOf(int mode) {
  static const List<EquipPage> pages{
      {"ReFine", [] { return true; }, &ListItem_ItemDetail::InitForEquipRefine, "Eff_UI_ZhuangBei_JingLian"},
      {"RaiseStar", PLAYER::CheckRaiseStarUnlock, &ListItem_ItemDetail::InitForEquipRaiseStar,
       "Eff_UI_ZhuangBei_ChongXing"},
      {"Inlay", PLAYER::CheckInlayUnlock, &ListItem_ItemDetail::InitForInlay, nullptr},
      {"Baptize", PLAYER::CheckBaptizeUnlock, &ListItem_ItemDetail::InitForEquipBaptize, nullptr}};
  return pages[mode - 1];
}
bool IsEquipPage(int mode) { return mode >= Panel_EquipOperation::Refine && mode <= Panel_EquipOperation::Baptize; }
}  // namespace

void Panel_EquipOperation::OnAwake() {
  UI::AddPanel(this);
  showsMoney = true;
  mRefine = Child<ListItem_EquipRefine>("ReFine");
  mRaiseStar = Child<ListItem_EquipRaiseStar>("RaiseStar");
  mInlay = Child<InlayPage>("Inlay");
  mBaptize = Child<ListItem_EquipBaptize>("Baptize");
  Clicks({{"Close", &Panel_EquipOperation::OnClickClose}});
}

// --- coming and going

void Panel_EquipOperation::EnterFromEquipUI() {
  Init();
  SetCurEquip(0);
}
void Panel_EquipOperation::EnterOnTab(int tab) {
  SpecifyTab(tab);
  EnterFromEquipUI();
}
// The first piece is chosen before the wanted one, so it stays chosen if no row has this uid.
void Panel_EquipOperation::EnterFromEquipDetail(std::uint64_t uid) {
  EnterFromEquipUI();
  SetCurEquip(uid);
  Panel_PackageNew::MakeWayFor(*this);
}
void Panel_EquipOperation::OpenInlay(std::uint64_t uid) {
  EnterFromEquipDetail(uid);
  SpecifyTab(Inlay);
}

void Panel_EquipOperation::OnOpen() {
  // The wish for a tab holds for one opening only; the next one without a wish gets -1 and falls
  // back to Refine.
  int tab = std::exchange(mSpecifyTab, -1);
  if (!mCurEquip) return;
  PLAYER::InitPackage();
  CheckTabUnlockEvent();
  auto toggle = Tab(IsEquipPage(tab) ? tab : Refine)->Get<Toggle>();
  // Setting a toggle that is already on changes nothing and so wouldn't bring up the page;
  // UpdateMode is then called directly.
  if (toggle->Value()) UpdateMode();
  else toggle->SetValue(true);
  DoSVPos();
  PLAYER::RefreshCurrenciesTask += Bind(this, &Panel_EquipOperation::UpdateEquip);
}
void Panel_EquipOperation::OnClose() {
  m_workedOn = 0;
  PLAYER::RefreshCurrenciesTask -= Bind(this, &Panel_EquipOperation::UpdateEquip);
}

// --- tabs

Ptr<Object> Panel_EquipOperation::Tab(int mode) const { return Child("tabGroup/Tab" + ToText(mode)); }
// The tab is copied now, so the callback returns to this page even if another one is open by then.
Callback<void()> Panel_EquipOperation::PageNow() {
  return Bind(this, [this, tab = mCurTab] { Tab(tab)->Get<Toggle>()->SetValue(true); });
}
void Panel_EquipOperation::CheckTabUnlockEvent() {
  for (int mode = Refine; mode <= Baptize; ++mode) Tab(mode)->SetActive(PageOf(mode).unlocked());
}
void Panel_EquipOperation::SetTabEvent(int mode, bool enable) {
  if (IsEquipPage(mode)) Tab(mode)->Find("Event")->SetActive(enable);
}
void Panel_EquipOperation::OnUnclockTabClick() { UI::FloatingMessage("Function_Closed"); }
void Panel_EquipOperation::OnTogValueChanged() {
  // A change of tabs also switches the old toggle off, and that half is ignored.
  if (!Toggle::current || !Toggle::current->Value()) return;
  // The mode is the last character of the object's name: "Tab3" gives 3, which is Inlay. This
  // works for single digits only.
  mCurTab = Toggle::current->object->name.back() - '0';
  if (IsAtWork()) UpdateMode();
}
void Panel_EquipOperation::UpdateMode() {
  // A piece that the screen chose by itself isn't kept for another page.
  SetCurEquip(std::exchange(m_workedOn, 0));
  for (int mode = Refine; mode <= Baptize; ++mode) Child(PageOf(mode).name)->SetActive(mode == mCurTab);
  if (mCurTab == RaiseStar || mCurTab == Inlay) GuideDoneList.Done();
  // Each page fills the rows with its own method, so they are filled anew before the piece is
  // shown.
  Init();
  OnEquipChanged(CurCard());
  if (mCurTab == Baptize) mBaptize->CheckNeedToShowTempBaptize();
}

// --- the pieces

void Panel_EquipOperation::Init() {
  PLAYER::CardList worn;
  // Fashion is left out here, as none of the pages gets a piece that isn't of type Equipment.
  for (int position = 0; position < DEF::TotalEquipCnt; ++position)
    if (auto card = PLAYER::GetEquippedCard(position); card && card->IsEquipped() && card->Type == Share::Equipment)
      worn.push_back(card);
  mEquipList.clear();
  FillList<ListItem_ItemDetail>(Child("ScrollView/Grid"), worn.Count(), [&](auto& row, int i) {
    mEquipList.push_back(&row);
    UpdateCurEquip(row, worn[i], false);
  });
  if (mCurTab == Baptize) ClearAllItemsRed();
}
void Panel_EquipOperation::UpdateCurEquip(ListItem_ItemDetail& row, Shared<CardInfo> card, bool redEvent) const {
  (row.*PageOf(mCurTab).fillRow)(std::move(card), redEvent);
}
void Panel_EquipOperation::ClearGrid() {
  for (auto& row : std::exchange(mEquipList, {})) engine::Destroy(row->object);
}
void Panel_EquipOperation::ClearAllItemsRed() {
  for (auto& row : mEquipList) row->SetEvent(false);
}
Ptr<ListItem_ItemDetail> Panel_EquipOperation::RowOf(std::uint64_t uid) const {
  for (auto& row : mEquipList)
    if (row->Card()->uid == uid) return row;
  return nullptr;
}
void Panel_EquipOperation::SetEquipEvent(const CardInfo& card, bool enable) {
  if (auto row = RowOf(card.uid)) row->SetEvent(enable);
}

// The choice is a row, so after a refill this returns whatever card that row now holds. A row must
// have been chosen before.
Shared<CardInfo> Panel_EquipOperation::CurCard() const { return mCurEquip->Card(); }
void Panel_EquipOperation::SetCurEquip(std::uint64_t uid) {
  if (auto row = RowOf(uid)) mCurEquip = row;
}
void Panel_EquipOperation::SetCurEquip(int index) {
  if (index >= 0 && index < mEquipList.Count()) mCurEquip = mEquipList[index];
}
void Panel_EquipOperation::OnEquipChanged(const Shared<CardInfo>& card) {
  auto row = RowOf(card->uid);
  if (!row) return;
  // Turning to another piece ends the permission to go on that a request for the old one gave.
  if (mCurEquip != row) m_workedOn = 0;
  mCurEquip = row;
  // The first call only switches the row's toggle on; the second finds it on and reaches ShowPage.
  if (auto toggle = row->object->Get<Toggle>(); !toggle->Value())
    return toggle->SetValue(true);  // which calls this again
  ShowPage(false);
}
void Panel_EquipOperation::FocusOn(const CardInfo& card) {
  auto row = RowOf(card.uid);
  if (!row) return;
  OnEquipChanged(Shared<CardInfo>(row->Card()));
  DoSVPos();
}
void Panel_EquipOperation::GoOnTo(const CardInfo& card) {
  if (card.uid == CurCard()->uid) return;
  // FocusOn clears m_workedOn when the row changes, so it is put back afterwards. It still names
  // the old piece: MayGoOn stays false for the new one until a request is made for it, and
  // UpdateMode can return to the old one on a change of tab.
  const auto workedOn = m_workedOn;
  FocusOn(card);
  m_workedOn = workedOn;
  engine::Taps::AwaitPause(*object);
}
void Panel_EquipOperation::DoSVPos() {
  auto list = Child<ScrollView>("ScrollView");
  list->Reset();
  constexpr int kAlwaysInSight = 4;
  int row = mCurEquip->object->Index();
  // The rows 0 to 3 are in sight from the top. For row 5 the list moves by five cell heights.
  if (row < kAlwaysInSight) return;
  list->MoveBy({0, static_cast<float>(row) * Child<Grid>("ScrollView/Grid")->cellHeight});
  list->Scroll(0.01f);
}

bool Panel_EquipOperation::CanImprove(const CardInfo& card, int mode) {
  switch (mode) {
    case Refine: return PLAYER::CheckEquipRefineEvent(card);
    case RaiseStar: return PLAYER::CheckEquipRaiseEvent(card);
    case Inlay: return card.CanEquipJewel();
    // Baptize doesn't look at the card, so the answer is the same for every piece.
    default: return ::Baptize::CheckBaptizeRedEvent();
  }
}
void Panel_EquipOperation::GetEnoughEquip(int mode) {
  // The first match in the order of the list wins. If that is the chosen piece itself, GoOnTo does
  // nothing.
  auto ready = std::ranges::find_if(mEquipList, [mode](auto& row) { return CanImprove(*row->Card(), mode); });
  if (ready != mEquipList.end()) GoOnTo(*Shared<CardInfo>((*ready)->Card()));
}
void Panel_EquipOperation::SwitchToInlay() {
  if (mEquipList.empty()) return;
  // The first piece is chosen beforehand, so it remains the choice if no jewel fits anywhere.
  FocusOn(*Shared<CardInfo>(mEquipList[0]->Card()));
  GetEnoughEquip(Inlay);
}

// --- the page

void Panel_EquipOperation::ShowPage(bool isCheckCondition) {
  auto card = CurCard();
  if (mCurTab == Refine) mRefine->Init(card, isCheckCondition);
  if (mCurTab == RaiseStar) mRaiseStar->Init(card, isCheckCondition);
  if (mCurTab == Inlay) mInlay->UpdateJewelList(card);
  if (mCurTab == Baptize) mBaptize->Init(card);
}
void Panel_EquipOperation::UpdateEquip() {
  if (!IsAtWork()) return;
  Init();
  // The rows are refilled first, so the page gets the current card. Only after a request for this
  // very piece are the pages for refining and stars told to check their condition.
  ShowPage(MayGoOn());
  if (mCurTab == Inlay) mInlay->DoSV2Pos();
}
void Panel_EquipOperation::UpdateBaptizeValues() { mBaptize->ShowRoll(); }

void Panel_EquipOperation::PlayRefineEff(std::uint64_t uid) {
  SOUND::PlaySound("Sound/system/sys_reinforce_success");
  auto& page = PageOf(mCurTab);
  // Inlay and Baptize have no effect in the table, so for them only the sound is played.
  if (!page.effect) return;
  if (auto effect = UI::AddEffect(Child(page.name)->Find("Left/Equip"), page.effect)) {
    UIAdapterUtil::SetParticleEffectAdapter(effect);
    engine::Destroy(effect, 0.5);
  }
  auto row = RowOf(uid);
  if (row && mCurTab == Refine) row->PlayRefineEff();
  if (row && mCurTab == RaiseStar) row->PlayStarEff();
}
