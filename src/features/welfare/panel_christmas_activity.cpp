/*
 * Runs the holiday screen: a tab bar whose choice draws one of four pages, of which the gifts and
 * the exchange are filled here. Tab positions and page numbers differ, and kHolidayTabs translates
 * between them. OnOpen hides locked tabs and starts at the first; a page asked for through Init
 * waits in TargetPage until the next OnInvalidate, which shows and chooses its tab.
 */
#include "features/welfare/panel_christmas_activity.h"

#include "base/format.h"
#include "base/number.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/equipment/forge.h"
#include "features/mounts/panel_mount_new.h"
#include "features/mounts/pet_info.h"
#include "features/pets/pet_info_new.h"
#include "features/welfare/gift_rows.h"
#include "features/welfare/holiday_exchange.h"
#include "player/card_info.h"
#include "player/function_router.h"
#include "player/limit_id.h"
#include "player/verification.h"
#include "ui/icons.h"
#include "ui/list.h"
#include "ui/tab_bar.h"
#include "ui/ui.h"

COMPONENT(Panel_ChristmasActivity)

static const PLAYER::FunctionScreen kHolidayScreen("Panel_ChristmasActivity", &Panel_ChristmasActivity::Init);

// The order must be that of the tabs in the bar, as the tab index is used directly: tab 3 is
// PetPage, whose number is 6.
static constexpr struct {
  Panel_ChristmasActivity::Page page;
  int limit;  // 0: always open
} kHolidayTabs[] = {{Panel_ChristmasActivity::GiftPage, 0},
                    {Panel_ChristmasActivity::ExchangePage, LIMIT::HolidayExchange},
                    {Panel_ChristmasActivity::MountPage, LIMIT::HolidayMount},
                    {Panel_ChristmasActivity::PetPage, LIMIT::HolidayPet}};

void Panel_ChristmasActivity::OnAwake() {
  using Self = Panel_ChristmasActivity;
  UI::AddPanel(this);
  showsMoney = true;
  m_tabs = Child<TabBar>("TabGroup");
  m_tabs->chosen = Bind(this, [this](int) { ShowPage(); });
  Clicks({{"Close", &Self::OnButtonClose},
          {"Detail", &Self::OnClickDetail},
          {"Switch", &Self::OnClickSwitch},
          {"Buy", &Self::OnClickBuy},
          {"Summon", &Self::OnBuyClick},
          {"Ride", &Self::OnClickRide},
          {"GoToMount", &Self::OnGoToClick},
          {"Call", &Self::OnGetPet},
          {"PetDetail", &Self::OnPetDetail}});
}

void Panel_ChristmasActivity::Init(int page) {
  TargetPage = page;
  Invalidate();
}

void Panel_ChristmasActivity::OnOpen() {
  PLAYER::CheckZeroOclock();
  for (int tab = 0; tab < std::ssize(kHolidayTabs); ++tab)
    if (const int limit = kHolidayTabs[tab].limit; limit != 0 && !Verification::Verify(limit))
      m_tabs->ShowTab(tab, false);
  m_tabs->Choose(0);
}

void Panel_ChristmasActivity::OnInvalidate() {
  // Taken and reset in one step, so a request is served once and later refreshes leave the
  // player's tab alone. -1 matches no page and falls through to ShowPage.
  const int target = std::exchange(TargetPage, -1);
  for (int tab = 0; tab < std::ssize(kHolidayTabs); ++tab) {
    if (kHolidayTabs[tab].page != target) continue;
    m_tabs->ShowTab(tab, true);
    // Choosing runs the callback set in OnAwake, which draws the page, so ShowPage is not called
    // here as well.
    return m_tabs->Choose(tab);
  }
  ShowPage();
}

void Panel_ChristmasActivity::OnUpdate() {
  if (CurrentPage() != MountPage) return;
  // Figures would show through the screen of mounts.
  Child("Pages/Page3/MainModel")->SetActive(!UI::IsPanelVisible<Panel_MountNew>());
  // Riding is polled on each update and redrawn only when it differs from what is shown.
  if (petInfo && petInfo->IsRidden() != m_showsRidden) ShowRiding();
}

void Panel_ChristmasActivity::SetTabEvent(int mode, bool enable) {
  Child(Format("TabGroup/Tab{0}/red", mode))->SetActive(enable);
}

Callback<void()> Panel_ChristmasActivity::PageNow() { return m_tabs->ChooseAgain(); }
int Panel_ChristmasActivity::CurrentPage() const { return kHolidayTabs[m_tabs->Index()].page; }

void Panel_ChristmasActivity::ShowPage() {
  switch (CurrentPage()) {
    case GiftPage: return ShowPage1();
    case ExchangePage: return ShowPage2();
    case MountPage: return ShowPage3();
    case PetPage: return ShowPage6();
  }
}

void Panel_ChristmasActivity::ShowPage1() {
  FillGifts(Child("Pages/Page1/ScrollView"), PLAYER::rewardChristmasList, PLAYER::GetWelfareChristmasIndex());
}

void Panel_ChristmasActivity::ShowPage2() {
  const auto groups = PLAYER::GetCardsFromChristmasGifts();
  const auto held = PLAYER::GetCombineMaterialCnts();
  Child("Pages/Page2/ExchangeBar")->SetActive(!groups.Empty());
  for (int i = 0; i < held.Count(); ++i) {
    // Card 0 of a group is skipped: held[0] pairs with card 1 and goes to Material1, held[1] with
    // card 2 and Material2. The icons come from the first group, so there must be one whenever
    // held has entries.
    auto& material = groups.At(0)[i + 1];
    auto place = Child(Format("Pages/Page2/ExchangeBar/Material{0}", i + 1));
    UI::UpdateItemIconSprite(place->Find("icon")->Get<Sprite>(), material->AtlasName(), material->IconName());
    place->GetBelow<Label>()->SetText(ToText(held[i]));
  }
  FillList<ListItem_ChristmasExchange>(Child("Pages/Page2/ScrollView/Grid"), groups.Count(),
                                       [&](auto& row, int i) { row.Init(groups.At(i)); });
}
