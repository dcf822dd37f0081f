/*
 * Runs the menu row in the corner of the screen, along with the switches, clocks and buttons
 * around it. UpdateMenuItems picks the entries of kEntries that are open to the player and keeps
 * them in m_row; SlotPlace says where each stands, and Slide moves them in or out. The static
 * showItem tells which of the two is wanted and must be set before Slide runs. Created finds the
 * children and the row's start before anything is placed, and FitScreen supplies the screen size
 * for later placing. Frame keeps the battle's countdown and the timeouts going.
 */
#include "hud/widget_action_new.h"

#include "actors/actor.h"
#include "app/popups.h"
#include "app/refresh_timer.h"
#include "app/screens.h"
#include "app/sdk_util.h"
#include "app/steps.h"
#include "base/format.h"
#include "config/cfg.h"
#include "config/text.h"
#include "engine/controls/events.h"
#include "engine/controls/taps.h"
#include "engine/controls/toggle.h"
#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/core/tween.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/arena/jjc_manager.h"
#include "features/camps/camp_manager.h"
#include "features/camps/honor_battle_manager.h"
#include "features/camps/panel_camp.h"
#include "features/camps/panel_camp_select.h"
#include "features/chat/panel_chat.h"
#include "features/dungeons/dungeon_info.h"
#include "features/equipment/equip_checks.h"
#include "features/equipment/panel_equip_operation.h"
#include "features/family_war/family_battle_manager.h"
#include "features/pets/panel_pet.h"
#include "features/pets/pet_chest.h"
#include "features/pets/pet_info_new.h"
#include "features/pets/pet_list.h"
#include "features/teams/team_manager.h"
#include "features/welfare/online_reward.h"
#include "features/welfare/panel_welfare.h"
#include "hud/auto_hunt.h"
#include "hud/panel_player_info_simple.h"
#include "hud/widget_timer.h"
#include "player/actor_info.h"
#include "player/card_info.h"
#include "player/inventory.h"
#include "player/joystick.h"
#include "player/limit_id.h"
#include "player/neighborhood.h"
#include "player/player.h"
#include "scene/map_manager.h"
#include "ui/notices.h"
#include "ui/panel_stack.h"
#include "ui/ui.h"

COMPONENT(Widget_Action_new, OnToggle_AutoHunt, OnToggle_EffMask, OnButton_Emoticon, OnButton_TeamDungeon,
          OnButton_PetDie)

GuideCallBackWrapper Widget_Action_new::GuideDoneList, Widget_Action_new::GuideBackList;
// Shared by all instances, so Created sets it back and a new widget begins with its row closed.
bool Widget_Action_new::showItem = false;

namespace {
// The row, in its order. The character's own entry is always there.
struct Entry {
  const char* name;
  int limit;           // the row of "Limit" that opens it
  const char* screen;  // the screen that it opens; null when it does more
};
// The names must match the children's names, as they are used to find them. An entry with no
// screen here gets its click from the list in Created, and a limit of 0 is never checked.
constexpr Entry kEntries[] = {
    {"Sprite_Char", 0, "Panel_RoleInfo"},        {"Sprite_Equip", LIMIT::Refine, nullptr},
    {"Sprite_Pet", LIMIT::Pets, nullptr},        {"Sprite_Mount", LIMIT::Mounts, "Panel_MountNew"},
    {"Sprite_Guild", LIMIT::Camps, nullptr},     {"Sprite_Firends", LIMIT::Friends, "Panel_Friends"},
    {"Sprite_System", LIMIT::Settings, nullptr}, {"Sprite_Artifact", LIMIT::Settings, nullptr},
};
constexpr float kStep = 84, kRise = 130;  // between entries, and out of the screen
constexpr int kEquipmentType = 4;
constexpr float kEmoticonSeconds = 5;

void ActionGuideDone() {
  if (Widget_Action_new::GuideDoneList.Done) Widget_Action_new::GuideDoneList.Done();
}
}  // namespace

void Widget_Action_new::Created() {
  showItem = false;
  m_toggle_autohunt = Child<Toggle>("Toggle_AutoHunt");
  m_toggle_effmask = Child<Toggle>("Toggle_EffMask");
  // Listens for the press apart from the toggle's value, because SetAutoHuntWork also changes the
  // value without the player doing anything.
  Listen(m_toggle_autohunt).click = Bind(this, &Widget_Action_new::AutoHuntMode_Switch);
  m_button_petdie = Child("Button_PetDie");
  m_teamDungeonButton = Child("Button_TeamDungeon");
  m_button_observer = Child("Sprite_FBObserver");
  m_button_petdie->SetActive(false);
  m_teamDungeonButton->SetActive(false);
  if (auto chat = UI::GetPanelExist<Panel_Chat>()) m_chatIsLow = chat->IsFolded();  // it is older than this

  for (auto& entry : kEntries)
    if (entry.screen)
      Listen(Child(entry.name)).click = Bind(this, [screen = entry.screen](Ptr<Object>) {
        UI::ClosePopupAll();
        ShowScreen(screen);
        ActionGuideDone();
      });
  Clicks({{"Inventory", &Widget_Action_new::OnBagClick},
          {"Equip", &Widget_Action_new::OnEquipClick},
          {"Pet", &Widget_Action_new::OnPetClick},
          {"Guild", &Widget_Action_new::OnGuildClick},
          {"System", &Widget_Action_new::OnSystemClick},
          {"Welfare", &Widget_Action_new::OnWelfareClick},
          {"HonorBattle", &Widget_Action_new::OnHonorBattleClick}});
  Listen(Child("Sprite_Artifact")).click = Bind(this, [](Ptr<Object>) { SDKUtil::EnterPlatform(); });
  Listen(m_button_observer).click = Bind(this, [](Ptr<Object>) { FamilyBattleManager::Request_OBReward(); });

  // The order is that of LineUpClocks, from right to left.
  m_clocks = {Child<Widget>("Sprite_Welfare"), Child<Widget>("Sprite_HonorBattle")};
  // Has to be read before the loop below moves the entries. Taken afterwards, it would already
  // contain kRise and the row would never come down to its proper place.
  mStartPos = Child("Sprite_Char")->LocalPosition();
  for (auto& entry : kEntries) Child(entry.name)->SetLocalPosition(SlotPlace(0, false));
  InitWelfare();
  InitHonorBattle();
  InitOBGetReward();
}
void Widget_Action_new::OnInit() {
  m_toggle_autohunt->SetValue(PLAYER::auto_hunt);
  m_toggle_effmask->SetValue(CFG::isEnableMaskEff);
  UpdateMenuItems(true);
}

// --- places; the widget stands in the top right corner of the screen

void Widget_Action_new::FitScreen(Vector2 size) {
  constexpr float kBesideTheFace = 400;
  m_screen = size;
  // Left of the widget x is negative: on a screen 1280 wide the row starts at -880, which is 400
  // from the left edge.
  mStartPos.x = kBesideTheFace - size.x;
  UpdateMenuItems(true);
  Child("Button_Emoticon")->SetLocalPosition({Middle() - 336, 50 - size.y, 0});
}
// The parent's origin as seen from the widget. A widget at x 640 gets -640.
float Widget_Action_new::Middle() const { return -object->LocalPosition().x; }
void Widget_Action_new::SetForChatPos(bool isHide) { m_chatIsLow = isHide; }

Vector3 Widget_Action_new::LineUpOverChat(bool afterMail) {
  constexpr float kApart = 64;
  // Measured up from the lower edge: on a screen 720 high, y is -584 over a folded chat and -396
  // over an open one.
  const Vector3 first{Middle() - 276, (m_chatIsLow ? 136 : 324) - m_screen.y, 0};
  Vector3 next = first + Vector3(afterMail ? kApart : 0, 0, 0);
  for (auto* button : {&m_teamDungeonButton, &m_button_petdie}) {
    // A hidden button takes no room, so the next one moves up into its place.
    if (!(*button)->Active()) continue;
    (*button)->SetLocalPosition(next);
    next.x += kApart;
  }
  // Gives back the first place in the parent's coordinates, whether or not it was left free for
  // the mail button.
  return object->LocalPosition() + first;
}
Vector3 Widget_Action_new::LineUpClocks() {
  constexpr float kGap = 8;
  // Works from right to left, with end as the right edge of the next clock. A clock 100 wide has
  // its middle at -248, and the next one ends at -306.
  Vector3 end{-198, -216, 0};
  for (auto& clock : m_clocks) {
    if (!clock->object->Active()) continue;
    const float width = static_cast<float>(clock->Width());
    clock->object->SetLocalPosition(end - Vector3(width / 2, 0, 0));
    end.x -= width + kGap;
  }
  // The place left of the last clock, in the parent's coordinates, so that a caller can go on from
  // there.
  return object->LocalPosition() + end;
}

// --- the row

Vector3 Widget_Action_new::SlotPlace(int slot, bool out) const {
  // Slot 2 is 168 to the right of the start. When it is not out, it also stands 130 higher, above
  // the screen.
  return mStartPos + Vector3(kStep * static_cast<float>(slot), out ? 0 : kRise, 0);
}
void Widget_Action_new::UpdateMenuItems(bool updatePosition) {
  // While the guide has lifted an entry above its mask, the row stays as it is.
  if (std::ranges::any_of(kEntries, [&](auto& entry) { return !object->Find(entry.name); })) return;
  m_row.clear();
  for (auto& entry : kEntries) {
    // This entry leads to the platform's user center, so it is left out where there is none,
    // whatever its limit says.
    const bool leadsNowhere = std::string_view(entry.name) == "Sprite_Artifact" && !SDKUtil::IsSupportUserCenter();
    const bool open = !leadsNowhere && (!entry.limit || Verification::Verify(entry.limit));
    auto object = Child(entry.name);
    object->SetActive(open && showItem);
    // Open entries join the row even while it is hidden, since Slide needs them to bring it in.
    // Locked ones are left out, so the slots after them close up without a gap.
    if (open) m_row.push_back(object);
  }
  // Slide stops here, because it sets the places itself as the start of its movement.
  if (!updatePosition) return;
  for (int slot = 0; auto& entry : m_row) {
    if (auto slide = entry->Get<TweenPosition>()) slide->SetEnabled(false);  // the guide may lift the entry right now
    entry->SetLocalPosition(SlotPlace(slot++, showItem));
  }
}
void Widget_Action_new::Slide(float seconds) {
  UpdateMenuItems(false);
  for (int slot = 0; auto& entry : m_row) {
    // Needed in both directions: a row on its way out has to be seen until it has gone.
    entry->SetActive(true);
    // Starts from the opposite end of the movement, which is why showItem must have its new value
    // by now.
    entry->SetLocalPosition(SlotPlace(slot, !showItem));
    auto slide = Tween::Position(entry, seconds, SlotPlace(slot, showItem));
    // showItem is read when the slide ends, not captured at its start. If the player opens the row
    // again while it is closing, a late end of the old slide leaves the entry active.
    slide->finished = Bind(this, [entry] { entry->SetActive(showItem); });  // nothing waits outside the screen
    ++slot;
  }
}
void Widget_Action_new::OnToggleClick() {
  showItem = !showItem;
  Slide(0.4f);
  auto hud = UI::Hud();
  if (!hud) return;
  hud->ShowMenu(!showItem);  // both take the same place
  // An opened row also puts away the target's card if that is showing.
  if (showItem && hud->IsVisible_TargetHud()) hud->notInvalidate_TargetHud();
}
void Widget_Action_new::SetShowItem() {
  // Only ever opens the row. Without this test, a call while it is open would make the entries
  // jump out and slide in again.
  if (showItem) return;
  showItem = true;
  Slide(0.6f);
}
void Widget_Action_new::SetTopItemEnable(std::string_view name, bool on) {
  // An entry without such a mark is passed over.
  if (auto dot = object->Find(std::string(name) + "/event")) dot->Get<Sprite>()->SetEnabled(on);
}

// --- its entries

void Widget_Action_new::OnBagClick() {
  UI::ClosePopupAll();
  ShowScreen("Panel_PackageNew");
}
void Widget_Action_new::OnPetClick() {
  UI::ClosePopupAll();
  const bool pets = Verification::Verify(LIMIT::PetList), treasure = Verification::Verify(LIMIT::PetChests);
  // If just one of the two is unlocked, it decides: 1 for the pets, 0 for the chests. If both or
  // neither are, ShowPetTreasure chooses, with 0 when it is true.
  const int tab = pets != treasure ? pets : !PLAYER::ShowPetTreasure();
  UI::GetPanel<Panel_Pet>()->Init(tab);
  UI::SetVisiblePanel<Panel_Pet>(true);
  ActionGuideDone();
}
void Widget_Action_new::OnEquipClick() {
  UI::ClosePopupAll();
  if (!PLAYER::CheckRefineUnlock()) return UI::FloatingMessage("Function_Closed");
  // Looks for the first slot that holds equipment, passing over empty slots and cards of another
  // type. The guide's step counts as done only if the screen opens, not when the player is merely
  // told to put something on.
  for (auto uid : PLAYER::equipSlots) {
    auto card = uid ? PLAYER::GetCardByUID(uid) : nullptr;
    if (!card || card->Type != kEquipmentType) continue;
    auto screen = UI::GetPanel<Panel_EquipOperation>();
    screen->EnterFromEquipUI();
    screen->SetVisible(true);
    return ActionGuideDone();
  }
  UI::FloatingMessage("EquipFir");
}
void Widget_Action_new::OnGuildClick() {
  UI::ClosePopupAll();
  if (PLAYER::IsAlreadyJoin()) {
    UI::GetPanel<Panel_Camp>()->Init(Panel_Camp::CampTab);
    UI::SetVisiblePanel<Panel_Camp>(true);
  } else {
    UI::GetPanel<Panel_CampSelect>()->Init(false);
    UI::SetVisiblePanel<Panel_CampSelect>(true);
  }
  ActionGuideDone();
}
void Widget_Action_new::OnSystemClick() {
  UI::ClosePopupAll();
  ShowScreen(SDKUtil::IsSupportUserCenter() ? "Panel_OptionNew" : "Panel_Option");
}
void Widget_Action_new::OnWelfareClick() {
  UI::ClosePopupAll();
  UI::SetVisiblePanel<Panel_Welfare>(true)->ShowOnline();
}

// --- switches

bool Widget_Action_new::IsAutoHuntEnable() const { return m_toggle_autohunt->Value(); }
void Widget_Action_new::SetAutoHuntWork(bool on) {
  // Must come before SetValue, since IsAutoHuntEnable reads the toggle. Switching on what is
  // already on doesn't start the second of HuntIsNews again.
  if (on && !IsAutoHuntEnable()) m_huntBegan = Time::Now();
  m_toggle_autohunt->SetValue(on);
}
void Widget_Action_new::SetAutoHuntVisible(bool shown) { m_toggle_autohunt->object->SetActive(shown); }
bool Widget_Action_new::IsEffMaskEnable() const { return m_toggle_effmask->Value(); }
void Widget_Action_new::SetEffMaskWork(bool on) { m_toggle_effmask->SetValue(on); }
void Widget_Action_new::SetEffMaskVisible(bool shown) { m_toggle_effmask->object->SetActive(shown); }
void Widget_Action_new::SetActionEffMaskPos(const Vector3& pos) { m_toggle_effmask->object->SetLocalPosition(pos); }

void Widget_Action_new::OnToggle_AutoHunt() {
  PLAYER::auto_hunt = m_toggle_autohunt->Value();
  m_toggle_autohunt->object->Get<engine::Costly>()->takes = PLAYER::auto_hunt ? "it back" : "";
}
void Widget_Action_new::OnToggle_EffMask() { PLAYER::eff_mask = m_toggle_effmask->Value(); }
// The player has pressed the button: automatic fighting now also resumes after interruptions.
void Widget_Action_new::AutoHuntMode_Switch() {
  ActionGuideDone();
  // The game may just have switched it on itself: a player who hasn't seen that yet means to do the same.
  if (!IsAutoHuntEnable() && HuntIsNews()) m_toggle_autohunt->SetValue(true);
  // The press has already flipped the toggle, so its value is what the player now wants. Off also
  // ends the mode that resumes the hunt, if it was on.
  if (!m_toggle_autohunt->Value()) {
    if (PLAYER::auto_hunt_mode) PLAYER::DisableAutoHuntMode();
    return;
  }
  if (MapManager::PVPType == Util::PVPType::Server) PLAYER::CurrentActor()->isSkillStand = true;
  // Apart from auto_hunt, which follows the toggle however it was changed, this is set here by the
  // player's own press.
  PLAYER::auto_hunt_mode = true;
  GameManager::StopAutoHuntTimer();  // nothing is left to go on with
  PLAYER::RestThumb();
}
bool Widget_Action_new::HuntIsNews() const {
  // Counts from m_huntBegan, which Frame keeps renewing while the button can't be reached. If the
  // hunt starts at 10 seconds under a panel that closes at 14, it is news until 15.
  constexpr float kToNotice = 1;  // seconds
  return Time::Now() - m_huntBegan < kToNotice;
}

// --- buttons

void Widget_Action_new::SetPackageEnable(bool shown) { Child("Sprite_Inventory")->SetActive(shown); }
void Widget_Action_new::ShowTeamDungeon(bool shown) { m_teamDungeonButton->SetActive(shown); }
void Widget_Action_new::OnButton_TeamDungeon() {
  TeamManager::SetTeamType(TeamManager::TeamType);  // the player may have looked at another dungeon's lobby since
  TeamManager::GetTeamTypeList(TeamManager::TeamType);
}

void Widget_Action_new::SetPetDie(bool shown) { m_button_petdie->SetActive(shown); }
void Widget_Action_new::Check_PetDie() {
  // With no pets the button stays as it was.
  if (PLAYER::m_pet_list.empty()) return;
  auto isDead = [](auto& pet) { return !pet->IsAlive(); };
  SetPetDie(!PLAYER::IsInDungeonMode() && std::ranges::any_of(PLAYER::m_pet_list, isDead));
}
void Widget_Action_new::OnButton_PetDie() {
  // Asked again at the press, because the button is only hidden when Check_PetDie runs.
  if (PLAYER::IsInDungeonMode()) return UI::FloatingMessage("NotOpenPet");
  UI::GetPanel<Panel_Pet>()->Init(Panel_Pet::ListTab);
  UI::SetVisiblePanel<Panel_Pet>(true);
}

void WorldBegins::Welfare() {
  if (auto hud = UI::Hud()) hud->action->InitWelfare();
}
static bool InOpenWorld() {
  return !PLAYER::IsInDungeon && !JJCManager::isJJC && MapManager::PVPType == Util::PVPType::None;
}
void Widget_Action_new::InitWelfare() {
  // At most one of waits and ready is true: while time is left there is nothing to collect.
  // Outside the open world both are false and the entry disappears.
  const bool waits = InOpenWorld() && PLAYER::RestOnlineTime().ticks > 0;
  const bool ready = InOpenWorld() && !waits && PLAYER::CanReceiveOnlineWelfare();
  Child("Sprite_Welfare")->SetActive(waits || ready);
  SetTopItemEnable("Sprite_Welfare", ready);
  auto label = Child<Label>("Sprite_Welfare/Label_WelfareTime");
  auto timer = label->object->Get<Widget_Timer>();
  timer->SetEnabled(false);
  // The timer runs only while there is time to count. Once the reward is ready, the label holds a
  // fixed text.
  if (waits) timer->SetEnabled(true);
  if (ready) label->SetText(TEXT::LABEL(5117));
}

void Widget_Action_new::InitHonorBattle() {
  mShowHonorBattle = InOpenWorld() && MapManager::IsTown();
  Child("Sprite_HonorBattle")->SetActive(false);  // until its time is written
  mHonorBattleTimeLabel = Child<Label>("Sprite_HonorBattle/Label");
  // An empty value equals no second, so the next ShowHonorTime is sure to write the label and
  // decide whether it shows.
  m_honorSecond.reset();
}
void Widget_Action_new::OnHonorBattleClick() {
  if (PLAYER::IsAlreadyJoin()) ShowScreen("Panel_HonorBattle");
  else UI::FloatingMessage("HonorNotOpen");
}
void Widget_Action_new::ShowHonorTime() {
  const TimeSpan rest = HonorBattleManager::StartTime - RefreshTimer::GetSyncTime();
  // Rounded down and not towards zero: 0.5 seconds before the start gives 0 and 0.5 after it gives
  // -1, so passing the start counts as a new second.
  const long second = static_cast<long>(std::floor(rest.TotalSeconds()));
  // Called in every frame, but the texts and the check of the limit are needed just once a second.
  if (second == m_honorSecond) return;
  m_honorSecond = second;
  // Hidden from players who can't join a camp yet, and while no battle is ahead.
  const bool isAhead = rest.ticks > 0 || HonorBattleManager::InBattleTime();
  mHonorBattleTimeLabel->object->Parent()->SetActive(isAhead && Verification::Verify(LIMIT::Camps));
  if (rest.TotalDays() > 1) {
    // Whole days, cut off: 2.9 days show as 2. At one day or less the clock format below takes
    // over.
    mHonorBattleTimeLabel->SetText(Format(TEXT::LABEL("RestDay"), static_cast<int>(rest.TotalDays())));
    IsUpdataStartTime = true;
  } else if (!HonorBattleManager::InBattleTime()) {
    // A start that has passed shows as zero and not as a negative time.
    mHonorBattleTimeLabel->SetText(Format("{0:HH:mm:ss}", std::max(rest, TimeSpan())));
  } else {
    mHonorBattleTimeLabel->SetText(TEXT::LABEL("HonorInBattle"));
    // The flag is set while the start is more than a day away and cleared right after this call,
    // so InitTime isn't repeated every second of the battle.
    if (IsUpdataStartTime) HonorBattleManager::InitTime();
    IsUpdataStartTime = false;
  }
}

void Widget_Action_new::InitOBGetReward() {
  using State = FamilyBattleManager::State;
  bool shown = false;
  if (FamilyBattleManager::isInFamilyWar() && FamilyBattleManager::IsAudience) {
    const int taken = PLAYER::CurrentActorInfo()->currencies[CurrenciesType::FamilyWarObserverReward];
    const State state = FamilyBattleManager::myState;
    // With nothing taken the button shows in both stages. With 1 taken it is hidden in SemiProcess
    // but shows in FinalProcess, and with 2 it is hidden in both.
    shown = (state == State::SemiProcess && taken < 1) || (state == State::FinalProcess && taken <= 1);
  }
  m_button_observer->SetActive(shown);
}

// --- emoticons

void Widget_Action_new::OnButton_Emoticon() {
  m_emoticons = UI::MadePanel("Panel_Emoticon");
  m_emoticons->SetVisible(!m_emoticons->IsVisible());
  if (!m_emoticons->IsVisible()) return;
  // The button's place is relative to this widget, so the widget's own place is added to get the
  // panel's. It is set at each opening, because FitScreen may have moved the button.
  m_emoticons->object->SetLocalPosition(object->LocalPosition() + Child("Button_Emoticon")->LocalPosition());
  ResetPanelLimitTime();
}
// Starts the five seconds again after which Frame closes the emoticons.
void Widget_Action_new::ResetPanelLimitTime() { showPanelTime = Time::Now(); }

void Widget_Action_new::Frame() {
  // The hunt counts as seen when it is off, when its second is over or when the pointer can reach
  // the toggle. Once the second is over it isn't renewed, so covering the button later doesn't
  // make the hunt news again.
  const bool isSeen = !IsAutoHuntEnable() || !HuntIsNews() || Pointer::Reaches(*m_toggle_autohunt->object);
  if (!isSeen) m_huntBegan = Time::Now();
  if (mShowHonorBattle) ShowHonorTime();
  // m_emoticons is empty until the button is first pressed, so that is tested before its
  // visibility.
  if (m_emoticons && m_emoticons->IsVisible() && Time::Now() - showPanelTime > kEmoticonSeconds)
    m_emoticons->SetVisible(false);
}
