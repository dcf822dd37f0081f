/*
 * Shows the gift pages on one panel, where the index of a tab picks a row of kWelfarePages.
 * Choosing a tab runs ShowPage, which fills the banner, the boxes for missed days and either the
 * scrolled list or the month's grid. A page wanted from elsewhere waits in TargetPage until the
 * next OnInvalidate turns it into a choice of tab. The counters and gifts are read from PLAYER
 * each time a page is shown, so a refresh is enough after they change.
 */
#include "features/welfare/panel_welfare.h"

#include "base/format.h"
#include "config/text.h"
#include "engine/controls/taps.h"
#include "engine/core/describe.h"
#include "engine/draw/texture.h"
#include "engine/platform/resource.h"
#include "engine/widgets/label.h"
#include "engine/widgets/picture.h"
#include "engine/widgets/sprite.h"
#include "features/welfare/gift_rows.h"
#include "features/welfare/online_reward.h"
#include "player/currencies.h"
#include "ui/list.h"
#include "ui/message_box.h"
#include "ui/notices.h"
#include "ui/panel_stack.h"
#include "ui/small_parts.h"
#include "ui/tab_bar.h"
#include "ui/ui.h"

COMPONENT(Panel_Welfare)

namespace {

// Rows stand in the order of the tabs and of the enum Page, which counts from 1: LevelPage is 3,
// so its tab and its row here are 2. Only the page for signing in may leave targetIndex null,
// because ShowPage calls it for the others.
constexpr struct {
  WelfareGift::Kind kind;
  const char *picture, *title;
  std::string (*line)();  // under the title
  int (*targetIndex)();   // of a list
} kWelfarePages[] = {
    {WelfareGift::Welfare7Days, "seven_days", "qrlb", PLAYER::RestTime, PLAYER::GetWelfare7DaysIndex},
    {WelfareGift::WelfareSign, "welfare", "qdjl", PLAYER::SignTitle, nullptr},
    {WelfareGift::WelfareLevel, "levels", "djlb", [] { return TEXT::LABEL("WelfareLevelHint"); },
     PLAYER::GetWelfareLevelIndex},
    {WelfareGift::WelfareOnline, "online", "zxjl", [] { return TEXT::LABEL("WelfareOnlineHint"); },
     PLAYER::GetWelfareOnlineIndex},
};

void AskToMakeUp(const std::string& question, MessageCallback_YesNo answer) {
  UI::MessageBoxInfo1(question, "MESSAGE_YES", "MESSAGE_NO", false, "UI_Overstory", std::move(answer));
}

}  // namespace

void Panel_Welfare::OnAwake() {
  UI::AddPanel(this);
  showsMoney = true;
  m_tabs = Child<TabBar>("TabGroup");
  // InitTab only chooses a tab; it is this callback that fills the page.
  m_tabs->chosen = Bind(this, &Panel_Welfare::ShowPage);
  Clicks({{"Close", &Panel_Welfare::OnButtonClose},
          {"GetBtn1", &Panel_Welfare::OnGet1Click},
          {"GetBtn2", &Panel_Welfare::OnGet2Click}});
}

void Panel_Welfare::OnOpen() {
  PLAYER::CheckZeroOclock();
  InitTab();
  // InitTab has just chosen the first page on offer. A refresh is needed only to go on to a page
  // that was asked for.
  if (TargetPage != -1) Invalidate();
}

void Panel_Welfare::AfterClose() { PLAYER::ShowOnlineGiftOnHud(); }

// Returns the first one. Some are only there in a character's first days.
int Panel_Welfare::ShowTabs(int kept) {
  // In the order of the tabs. Levels are offered at all times, so the search below finds at least
  // tab 2 and never runs off the end.
  const bool offered[] = {PLAYER::SevenDayIsEnable(), PLAYER::WelfareSignOpen(), true, PLAYER::OnlineWelfareIsEnable()};
  // The kept tab stays even if its offer has ended, or the page in view would lose its tab. The
  // default of -1 matches no tab.
  for (int tab = 0; tab < std::ssize(offered); ++tab) m_tabs->ShowTab(tab, offered[tab] || tab == kept);
  return static_cast<int>(std::ranges::find(offered, true) - offered);
}
Callback<void()> Panel_Welfare::PageNow() { return m_tabs->ChooseAgain(); }
void Panel_Welfare::InitTab() { m_tabs->Choose(ShowTabs()); }

Routine Panel_Welfare::Farewell() {
  constexpr float ToRead = 0.9f, ToGoOn = 1.5f;  // or a quick player's next tap would go to the world behind
  // Remembered because the player may turn to another page during the waits, and then the panel
  // stays.
  const int page = m_tabs->Index();
  co_await Seconds(ToRead);
  co_await Until([] { return engine::Taps::Pause() > ToGoOn; });
  const auto open = UI::OpenScreens();
  // A screen opened on top also keeps the panel. The red dots are looked at only now, so that
  // changes during the waits count.
  const bool isLeft = m_tabs->Index() == page && (open.empty() || open.back() == this);
  if (isLeft && !HasMore()) UI::HidePanel<Panel_Welfare>();
}
// A red dot calls the player to another page.
bool Panel_Welfare::HasMore() const {
  return std::ranges::any_of(Child("TabGroup")->Children(),
                             [](Object* tab) { return tab->Find("red")->ActiveInScene(); });
}
void Panel_Welfare::OnInvalidate() {
  // Taken out and cleared at once, so a later refresh stays on the page that the player has chosen
  // since.
  const int target = std::exchange(TargetPage, -1);
  // Nothing was asked for, or no such page exists: the current page is filled anew and its tab
  // kept.
  if (target < SevenDayPage || target > OnlinePage) {
    ShowTabs(m_tabs->Index());
    return ShowPage(m_tabs->Index());
  }
  // Pages count from 1 and tabs from 0, so OnlinePage, 4, is tab 3. The tab is shown even if it is
  // not on offer.
  m_tabs->ShowTab(target - 1, true);
  m_tabs->Choose(target - 1);
}

void Panel_Welfare::ShowOnline() {
  if (PLAYER::OnlineWelfareIsEnable()) m_tabs->Choose(OnlinePage - 1);
}

void Panel_Welfare::SetTabEvent(int mode, bool enable) {
  // The mode goes into the object's name as it is, without the step from page to tab that
  // OnInvalidate makes.
  Child(Format("TabGroup/Tab{0}/red", mode))->SetActive(enable);
}

void Panel_Welfare::ShowPage(int tab) {
  const auto& [kind, picture, title, line, targetIndex] = kWelfarePages[tab];
  const bool isSign = kind == WelfareGift::WelfareSign;
  Child<Picture>("Banner/picture")->SetTexture(Resource::Load<Texture>(Format("UI/Texture/Banner/{0}", picture)));
  Child<Sprite>("Banner/Sprite_Title")->SetSpriteName(title);
  Child<Label>("Banner/Label_Desc")->SetText(line());
  // Both boxes are set on every page. The one that doesn't belong to it gets 0 days, which hides
  // it.
  ShowMissedDays("Reissue", 5113, kind == WelfareGift::Welfare7Days ? PLAYER::ReparationDaySeven : 0);
  ShowMissedDays("ReSign", 5114, isSign ? PLAYER::ReparationDaySign : 0);

  Child("ScrollView")->SetActive(!isSign);
  Child("Month")->SetActive(isSign);
  // The list is told the place of the first gift that isn't taken; the month's grid below shows
  // all its days and needs none.
  if (!isSign) return FillGifts(Child("ScrollView"), PLAYER::GiftsOf(kind), targetIndex());
  const auto& days = PLAYER::rewardSignList;
  FillList<ListItem_Welfare1>(Child("Month/Grid"), days.Count(), [&](auto& cell, int i) { cell.Init(days[i]); });
}

void Panel_Welfare::ShowMissedDays(std::string_view box, int label, int days) {
  Child(box)->SetActive(days > 0);
  // The inner text puts the number in colour, and the whole of it then fills the label's
  // placeholder. For 3 days that is "[FFC770]3[-]".
  Child(box)->Find("missed")->Get<Label>()->SetText(Format(TEXT::LABEL(label), Format("[FFC770]{0}[-]", days)));
  Child(box)->GetBelow<PriceTag>()->Show(CurrenciesType::Diamond, PLAYER::ReissueCost());
}

void Panel_Welfare::OnGet1Click() {
  AskToMakeUp(
      Format(TEXT::MESSAGE("ReparationWelfare"), PLAYER::ReissueCost(), std::int64_t{PLAYER::ReceiveDaySeven} + 1),
      Bind(this, &Panel_Welfare::ReissueCallback));
}
void Panel_Welfare::ReissueCallback(bool isYes) {
  if (isYes) PLAYER::Reissue();
}

void Panel_Welfare::OnGet2Click() {
  AskToMakeUp(Format(TEXT::MESSAGE("ReparationSign"), PLAYER::ReissueCost()),
              Bind(this, &Panel_Welfare::ReSignCallback));
}
void Panel_Welfare::ReSignCallback(bool isYes) {
  constexpr int WarnBelow = 50;
  if (!isYes) return;
  if (PLAYER::HeldCoin(CurrenciesType::Diamond) < WarnBelow) UI::FloatingMessage("NoSignIn");
  PLAYER::ReSign();
}
