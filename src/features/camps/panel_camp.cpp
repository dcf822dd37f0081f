/*
 * Draws the society screen, whose three tabs get their content in different ways: the camp page is
 * painted from what the client already holds, the family page is asked for and appears when
 * InitPage2 brings its data, and the wedding page refreshes itself. A choice in the tab bar goes
 * to OnTab, which records the index and calls Invalidate; OnInvalidate then serves only the open
 * tab. Init may set tabIndex beforehand, and OnOpen checks it. An action given to ChangeTabDelay
 * waits in a field for InitPage2 and is dropped when the screen closes.
 */
#include "features/camps/panel_camp.h"

#include "base/format.h"
#include "base/number.h"
#include "config/game_constants.h"
#include "config/text.h"
#include "engine/controls/slider.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/camps/camp_id.h"
#include "features/camps/camp_manager.h"
#include "features/camps/panel_camp_select.h"
#include "features/family/family_manager.h"
#include "features/family/family_parent.h"
#include "features/wedding/wedding_page.h"
#include "notify/red_event_manager.h"
#include "player/actor_info.h"
#include "player/currencies.h"
#include "player/function_router.h"
#include "player/limit_id.h"
#include "player/player.h"
#include "player/verification.h"
#include "scene/sound.h"
#include "ui/list.h"
#include "ui/small_parts.h"
#include "ui/tab_bar.h"
#include "ui/ui.h"

COMPONENT(Panel_Camp)
COMPONENT(ListItem_CampTotem)

static const PLAYER::FunctionScreen kSocietyScreen("Panel_Camp", &Panel_Camp::Init);
static const GuideKeys kSocietyKeys(Panel_Camp::GuideDoneList, "camptab_click");

void Panel_Camp::OnAwake() {
  UI::AddPanel(this);
  showsMoney = true;
  family = Child<FamilyParent>("PageGroup/Page2/Family");
  tabGroup = Child<TabBar>("TabGroup");
  m_familyDot = Child("TabGroup/Tab2/Sprite_TabRedDot2");
  tabGroup->pages = Child("PageGroup");
  tabGroup->chosen = Bind(this, &Panel_Camp::OnTab);
  Follow([] { return FamilyManager::RealTimeFamilyId; });  // others can accept, promote or expel the player
  Follow([] { return FamilyManager::RealTimeTitle; });
  Follow([] { return PLAYER::HeldCoin(CurrenciesType::Prestige); }, Bind(this, [this] {
           // Prestige appears on the camp page alone, and on the family tab a redraw would call
           // AskForPage again.
           if (tabIndex == CampTab) Invalidate();
         }));
  Clicks({{"Sprite_Close", &Panel_Camp::OnButtonClose},
          {"PageGroup/Page1/Sprite_ChangeCamp", &Panel_Camp::OnClickChange},
          {"NoCamp/Sprite_JoinCamp", &Panel_Camp::OnClickChange},
          {"PageGroup/Page1/Sprite_Preview", &Panel_Camp::OnPreviewClick},
          {"PageGroup/Page1/Sprite_Election", &Panel_Camp::OnElectionClick},
          {"PageGroup/Page1/Sprite_Celebrity", &Panel_Camp::OnCelebrityClick},
          {"PageGroup/Page1/Sprite_Worship", &Panel_Camp::OnWorshipClick},
          {"PageGroup/Page1/Texture_CampShop", &Panel_Camp::OnShopClick}});
}

void Panel_Camp::OnOpen() {
  // Indexed by Tab, so the order has to match the enum. The wedding check also shows or hides its
  // tab in passing.
  const bool unlocked[] = {true, Verification::Verify(LIMIT::Family), CheckWeddingFunctionCondition()};
  tabGroup->ShowTab(FamilyTab, unlocked[FamilyTab]);
  // The range is tested before the index is used on the array. An index out of range or a locked
  // tab falls back to the camp, which is always unlocked.
  if (tabIndex < CampTab || tabIndex > WeddingTab || !unlocked[tabIndex]) tabIndex = CampTab;
  tabGroup->Choose(tabIndex);
}

bool Panel_Camp::CheckWeddingFunctionCondition() {
  const bool unlocked = Verification::Verify(LIMIT::Wedding);
  tabGroup->ShowTab(WeddingTab, unlocked);
  return unlocked;
}

void Panel_Camp::OnClose() {  // forgets what was to follow
  mActionAfterChangeTab = nullptr;
  FamilyManager::BlessOpenInQuest = false;
}

// --- tabs

void Panel_Camp::UpdateTabStatus(int index) {
  // The tab that is already open isn't chosen again, so this alone brings no fresh data;
  // ChangeTabDelay calls Invalidate itself for that case.
  if (index != tabGroup->Index()) tabGroup->Choose(index);
  tabIndex = index;
}

Routine Panel_Camp::ChangeTabDelay(int index, Callback<void()> action) {
  co_await Seconds(0.1);
  if (index == tabGroup->Index()) Invalidate();  // the screen opened on this tab, whose data may have come already
  UpdateTabStatus(index);
  // Stored with no pause after the request, so that it is in place when the answer reaches
  // InitPage2. An action still waiting is replaced.
  mActionAfterChangeTab = action;
}

void Panel_Camp::OnTab(int index) {
  constexpr const char* titles[] = {"CampTitle", "Family", "WeddingTab"};
  tabIndex = index;
  Child<Label>("title/Label_SocietyTitle")->SetText(TEXT::LABEL(titles[index]));
  // NoCamp lies outside PageGroup, so it has to be hidden by hand; RefreshCampPage shows it again
  // when needed.
  if (index != CampTab) Child("NoCamp")->SetActive(false);
  if (index != FamilyTab) family->object->SetActive(false);  // until it has fresh data
  Invalidate();
  if (index == FamilyTab) GuideDoneList.Done();
}

void Panel_Camp::OnInvalidate() {
  if (tabIndex == CampTab) RefreshCampPage();
  if (tabIndex == FamilyTab) family->AskForPage();
  if (tabIndex == WeddingTab) Child<WeddingPage>("PageGroup/Page3")->Refresh();
}

void Panel_Camp::UpdateTabRed(std::string_view tab, bool enable) {
  if (tab == "Camp") Child("TabGroup/Tab1/Sprite_TabRedDot1")->SetActive(enable);
  if (tab == "Family") m_familyDot->SetActive(enable);
}

// --- the camp

void Panel_Camp::RefreshCampPage() {
  const auto camp = CampManager::CurCamp();
  const auto campPage = Child("PageGroup/Page1");
  campPage->SetActive(bool(camp));
  Child("NoCamp")->SetActive(!camp);  // one may marry without having joined a camp
  if (!camp) return;
  const auto me = PLAYER::CurrentActorInfo();
  const auto labels = UI::GetUIElement<Label>(campPage);
  const auto sprites = UI::GetUIElement<Sprite>(campPage);
  sprites["Title"]->SetSpriteName(CampBanner(camp->ID));
  sprites["TLevel"]->SetSpriteName(camp->ID == CampId::Freedom ? "camptitle1_bg" : "camptitle_bg");
  labels["CampName"]->SetText(camp->Name);
  labels["PlayerName"]->SetText(me->name);
  labels["PlayerLevel"]->SetText("Lv" + ToText(me->level));
  labels["TLevel"]->SetText(CampManager::CampLvName());
  Child<FaceIcon>("PageGroup/Page1/Face")->Show(me->faceUrl, me->hudIcon);

  // If next isn't positive, the label shows the bare number and the slider is full, which also
  // avoids dividing by zero. Otherwise 300 of 1200 reads "300/1200" and fills a quarter; the cast
  // below prevents an integer division.
  const int prestige = PLAYER::HeldCoin(CurrenciesType::Prestige), next = CampManager::NextPrestige();
  labels["EXP"]->SetText(TEXT::LABEL("ShengWang") + ToText(prestige) + (next > 0 ? "/" + ToText(next) : ""));
  auto expSlider = Child<Slider>("PageGroup/Page1/Slider");
  expSlider->SetValue(next > 0 ? static_cast<float>(prestige) / next : 1);
  expSlider->foreground->object->SetActive(expSlider->Value() > 0);

  // A totem's place in the list is also its row's place in the grid; UpdateChargeRed and the
  // energy screen go by it.
  FillList<ListItem_CampTotem>(Child("PageGroup/Page1/Grid"), camp->totemList.Count(),
                               [&](auto& row, int i) { row.Init(camp->totemList[i], i); });
  RedEventManager::Raise(RedEvent::Charge);  // new rows have no dots yet
}

void Panel_Camp::UpdateChargeRed(int index, bool enable) {
  const auto grid = Child("PageGroup/Page1/Grid");
  // A dot for a row that doesn't exist yet is dropped; RefreshCampPage raises the event again once
  // the rows are there.
  if (index >= 0 && index < grid->ChildCount()) grid->Child(index)->Get<ListItem_CampTotem>()->SetChargeRed(enable);
}

// The right side of an assignment is evaluated first, so this screen steps aside before the other
// opens. What StepAside returns is left for the moment that one closes.
void Panel_Camp::OnClickChange() { PLAYER::OpenScreen("Panel_CampSelect", 0)->OnCloseEvent = StepAside(); }
void Panel_Camp::OnPreviewClick() { PLAYER::OpenScreen("Panel_Peerage"); }
void Panel_Camp::OnElectionClick() { CampManager::OpenElection(1); }
void Panel_Camp::OnCelebrityClick() {
  SOUND::PlaySound(SOUND_PATH::BtnClick6);
  CampManager::OpenCelebrity();
}
void Panel_Camp::OnWorshipClick() { CampManager::OpenWorship(); }
void Panel_Camp::OnShopClick() {
  constexpr int CampShop = 7;
  PLAYER::OpenScreen("Panel_ShopSystem", CampShop)->OnCloseEvent = StepAside();
}

void ListItem_CampTotem::Init(Shared<CampTotem> totem, int place) {
  campTotem = totem;
  index = place;
  Child<Sprite>("Sprite_Icon")->SetSpriteName(totem->IconName);
  Child<Label>("Label_Name")->SetText(totem->Name);
  Child<Label>("Label_Level")
      ->SetText(Format("[8d766a]{0}[-] [fa4122]{1}[-]", TEXT::LABEL("PayEnergy"), totem->EnergyCnt));
  // Cast to float, since an integer division would give 0 until the energy is full.
  Child<Slider>("Slider")->SetValue(static_cast<float>(totem->EnergyCnt) / CampTotem::FullEnergy);
  Child("Slider/fill")->SetActive(totem->EnergyCnt > 0);
  Clicks({{"Buy", &ListItem_CampTotem::OnBuyClick}});
}

void ListItem_CampTotem::OnBuyClick() {
  SOUND::PlaySound(SOUND_PATH::BtnClick2);
  // The panel has to step aside, as the row is only a part of it.
  PLAYER::OpenScreen("Panel_CampEnergy", index)->OnCloseEvent = UI::GetPanel<Panel_Camp>()->StepAside();
  GuideDoneList.Done();
}

// --- the family

void Panel_Camp::InitPage2(bool alreadyJoin) {
  // OnTab hid the page so that old data would not show; now the data has come.
  family->object->SetActive(true);
  family->Init(alreadyJoin);
  family->UpdateFamilyDungeonRedEvent();
  // The field is emptied before the action runs, so a later answer doesn't repeat it, and a new
  // action set by this one isn't wiped.
  std::exchange(mActionAfterChangeTab, nullptr)();
}

void Panel_Camp::UpdateFamilySearch(const List<Shared<FamilyInfo>>& results, bool isEnemy) {
  family->UpdateSearchInfo(results, isEnemy);
}

void Panel_Camp::UpdateFamilyApplyBtn(bool enable) { family->SetApplyBtnEvent(enable); }
