/*
 * Keeps the ceremony screen in step with the synchronised clock. OnOpen resets the ceremony's data
 * and runs a first Tick; after that OnUpdate calls Tick when a new second begins and moves the
 * comments in every frame. Tick works out the phase afresh, lets SetPanelContent rebuild what
 * depends on it if it has changed, and brings the countdowns and the gift box up to date. Clicks
 * leave flags that the next Tick reads, while comments pass from WeddingManager's queue into a
 * channel and fly there until they are done.
 */
#include "features/wedding/panel_wedding.h"

#include "app/refresh_timer.h"
#include "base/format.h"
#include "base/number.h"
#include "base/text.h"
#include "config/text.h"
#include "engine/controls/input_field.h"
#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/wedding/barrage.h"
#include "features/wedding/ceremony_choosers.h"
#include "features/wedding/panel_wedding_reward.h"
#include "features/wedding/wedding_manager.h"
#include "ui/notices.h"
#include "ui/preview_model.h"
#include "ui/ui.h"
#include "ui/vek_util.h"

COMPONENT(Panel_Wedding)

void Panel_Wedding::OnAwake() {
  UI::AddPanel(this);
  mLabels = UI::GetUIElement<Label>(object);
  mSprites = UI::GetUIElement<Sprite>(object);
  barrageChannel = Child("Middle/Channel");
  HostPanel = mSprites["BottomRight"]->object->Find("Host");
  GuestPanel = mSprites["BottomRight"]->object->Find("Guest");
  Clicks({{"GuestSelect1", &Panel_Wedding::OnClickGuest},
          {"GuestSelect2", &Panel_Wedding::OnClickGuest},
          {"GuestSelect3", &Panel_Wedding::OnClickGuest},
          {"HostSelect", &Panel_Wedding::OnClickHost},
          {"SendBtn", &Panel_Wedding::OnClickSendBarrage},
          {"Firework", &Panel_Wedding::OnClickSendFirework},
          {"EffMask", &Panel_Wedding::OnToggle_EffMask}});
}

void Panel_Wedding::OnOpen() {
  const DateTime now = RefreshTimer::GetSyncTime();
  WeddingManager::BeginCeremony(WeddingManager::CalcCurState(now).closes);
  WeddingManager::barrage.InitBarrageSystem();
  InitInputField();
  InitEffectControl();
  // With no earlier phase, Tick sees a change even if the phase is the same as at the last
  // opening, and SetPanelContent treats the player as a latecomer.
  m_phase.reset();
  Tick(now);
}

void Panel_Wedding::OnUpdate() {
  const DateTime now = RefreshTimer::GetSyncTime();
  // Whole seconds, so Tick runs on the first frame of a new one at any frame rate. After a long
  // frame it runs once, not once for each second missed.
  const std::int64_t second = now.ticks / TimeSpan::FromSeconds(1).ticks;
  if (std::exchange(m_second, second) != second) Tick(now);
  UpdateBarrage();
}

void Panel_Wedding::OnInvalidate() {
  if (m_phase && m_phase->state == WeddingManager::State::InStage) ShowPanelByState();
}

// --- the phases

void Panel_Wedding::SetSpriteState(std::string_view sprite, bool shown) { mSprites[sprite]->object->SetActive(shown); }

void Panel_Wedding::SetTitles(const std::string& left, const std::string& middle) {
  mLabels["TopLeft"]->SetText(left);
  mLabels["TopMiddle"]->SetText(middle);
  SetSpriteState("TopMiddle", !middle.empty());
}

static bool IsDrawingLots(const WeddingManager::Phase& phase) {
  using namespace WeddingManager;
  // The draw spans two phases: the third step from LuckyDraw on, and what is left of the slot once
  // the stages have run out.
  return phase.state == State::LuckyDrawWait || (phase.stage >= LuckyDraw && phase.subState == STEP_3);
}

static std::string WithSeconds(const std::string& text, TimeSpan rest) {
  return Format(text, std::max(0, Saturate(rest.TotalSeconds())));
}

void Panel_Wedding::Tick(DateTime now) {
  using namespace WeddingManager;
  const Phase phase = CalcCurState(now);
  // m_phase takes the new value before SetPanelContent runs, because the methods called there read
  // the current phase from m_phase.
  if (const auto previous = std::exchange(m_phase, phase); previous != phase) SetPanelContent(previous);
  if (phase.state == State::Wait) SetTitles(WithSeconds(TEXT::LABEL("WeddingWait"), phase.until - now), "");
  // Counts to the end of the slot, not of the step, so the number runs on without a jump when the
  // third step gives way to the final wait.
  if (IsDrawingLots(phase)) UpdateMiddleTime(TEXT::LABEL("WeddingLuckyDrawWait"), phase.closes - now);
  ShowPanel(phase.stage, phase.subState, WithSeconds(TEXT::LABEL("WeddingRemainingTimeCounter"), phase.until - now));
  UpdateRewardDiamond();
}

void Panel_Wedding::SetPanelContent(const std::optional<WeddingManager::Phase>& previous) {
  using namespace WeddingManager;
  // A new step brings a new choice. A flag left set would keep ShowGiftBox from showing the box
  // again in later stages.
  isHostButtonPressed = isGuestButtonPressed = false;
  UI::HidePanel<Panel_WeddingSelectHostItem>();
  if (m_phase->state == State::Unavailable) PreparePanel();
  // Goes before ShowPanelByState, whose story in step two names the chosen gifts. Whoever comes in
  // at that step has missed step one.
  if (m_phase->subState == STEP_1 || !previous) SetDefaultItemSelect(m_phase->stage);  // also for latecomers
  if (m_phase->state == State::InStage) ShowPanelByState();
  if (IsDrawingLots(*m_phase)) {
    if (previous && IsDrawingLots(*previous)) return;  // a player who closed the cards has seen them
    SetSpriteState("Firework", false);
    SetEffMaskVisible(false);
    SetLuckyDrawPanelVisible(true);
  } else if (auto cards = UI::GetPanelExist<Panel_WeddingReward>()) {
    cards->canClose = true;  // the ceremony is over, whether its numbers have come or not
  }
}

void Panel_Wedding::PreparePanel() {
  SetTitles(Format(TEXT::LABEL("WeddingUnavailable"), WeddingManager::GetStartTimeList()), "");
}

void Panel_Wedding::UpdateMiddleTime(const std::string& text, TimeSpan rest) {
  SetTitles(TEXT::LABEL("WeddingLuckyDrawSpecial"), WithSeconds(text, rest));
}

void Panel_Wedding::UpdateRewardDiamond() {
  SetSpriteState("RewardDiamond", WeddingManager::RewardDiamond >= 1);
  mLabels["RewardDiamond"]->SetText(Format(TEXT::LABEL("WeddingRewardDiamond"), WeddingManager::RewardDiamond));
}

void Panel_Wedding::SetLuckyDrawPanelVisible(bool visible) {
  UI::HidePanel<Panel_ChooseFirework>();
  UI::SetVisiblePanel<Panel_WeddingReward>(visible);
}

void Panel_Wedding::ShowPanelByState() {
  using namespace WeddingManager;
  constexpr const char* stems[] = {"WeddingStart",        "WeddingExchangeGift", "WeddingExchangeRing",
                                   "WeddingExchangeWine", "WeddingExchangeCake", "WeddingKissing",
                                   "WeddingLuckyDraw"};
  if (IsDrawingLots(*m_phase)) return;
  // The stage table may be longer than the list above; stages past LuckyDraw borrow its texts.
  const int stage = std::min<int>(m_phase->stage, LuckyDraw);
  auto text = [&](int ofStage, const char* kind) { return TEXT::LABEL(std::string(stems[ofStage]) + kind); };
  // Step three announces what comes next: after stage 1, stems[2] gives
  // "WeddingExchangeRingTitlePre". stage + 1 stays within the list, because from LuckyDraw on a
  // third step belongs to the draw and has returned above.
  if (m_phase->subState == STEP_3) return SetTitles(Format(text(stage + 1, "TitlePre"), m_phase->weddingNo), "");

  const std::string &groom = weddingName1, &bride = weddingName2, &his = name1GiftSelected, &hers = name2GiftSelected;
  std::string story = Format(text(stage, "Special"), groom, bride);
  // Only step two tells of the gifts. The text of the first stage takes its arguments in another
  // order than the others do, so each text must keep to its own.
  if (m_phase->subState == STEP_2)
    story = stage == WeddingManager::Start ? Format(text(stage, "Special1"), his, groom, bride, bride, hers)
                                           : Format(text(stage, "Special1"), groom, bride, his, bride, groom, hers);
  SetTitles(Format(text(stage, "Title"), m_phase->weddingNo), story);
}

// --- gifts

void Panel_Wedding::ShowPanel(int stage, int subState, const std::string& remainTime) {
  using namespace WeddingManager;
  // Step one is the couple's turn and step two the audience's. Whoever is not on turn has no box,
  // nor has anyone in the other phases.
  if (subState == STEP_1 && isHost) ShowHostPanel(stage, remainTime);
  else if (subState == STEP_2 && !isHost) ShowGuestPanel(stage, remainTime);
  else SetSpriteState("BottomRight", false);
}

void Panel_Wedding::ShowGiftBox(bool forHost, const std::string& title, const std::string& remainTime) {
  // Tick comes by every second, so the flag keeps the box shut after a choice until
  // SetPanelContent clears it.
  SetSpriteState("BottomRight", !(forHost ? isHostButtonPressed : isGuestButtonPressed));
  HostPanel->SetActive(forHost);
  GuestPanel->SetActive(!forHost);
  mLabels["BottomRightTitle"]->SetText(title);
  mLabels["Timer"]->SetText(remainTime);
}

void Panel_Wedding::ShowHostPanel(int stage, const std::string& remainTime) {
  using namespace WeddingManager;
  ShowGiftBox(true, isGroom ? StageAt(stage).groom : StageAt(stage).bride, remainTime);
  if (auto chooser = UI::GetPanelExist<Panel_WeddingSelectHostItem>()) chooser->UpdateRemainTime(remainTime);
}

void Panel_Wedding::ShowGuestPanel(int stage, const std::string& remainTime) {
  using namespace WeddingManager;
  ShowGiftBox(false, StageAt(stage).audience, remainTime);
  const auto gifts = GetAudienceGiftList(stage), costs = GetAudienceGiftCostList(stage);
  for (int i = 0; i < 3; ++i) {
    // Buttons are numbered from 1, the lists from 0. A stage with two gifts hides GuestSelect3,
    // and EntryOf gives its labels empty texts.
    const std::string button = "GuestSelect" + ToText(i + 1);
    SetSpriteState(button, i < std::ssize(gifts));
    mLabels[button]->SetText(EntryOf(gifts, i));
    mLabels[button + "Cost"]->SetText(EntryOf(costs, i));
  }
}

void Panel_Wedding::OnClickHost() {
  isHostButtonPressed = true;
  UI::SetVisiblePanel<Panel_WeddingSelectHostItem>(true)->Init(WeddingManager::isGroom, m_phase->stage);
  ShowHostPanel(m_phase->stage, std::string(mLabels["Timer"]->Text()));
}

void Panel_Wedding::OnClickGuest(Ptr<Object> button) {
  using namespace WeddingManager;
  // "GuestSelect2" ends in '2', and '2' - '1' is 1, the second gift. This works for a single digit
  // only.
  const int index = button->name.back() - '1';
  if (!AffordsAtWedding(EntryOf(GetAudienceGiftCostList(m_phase->stage), index))) return;
  SendSelectWeddingItem(index);
  isGuestButtonPressed = true;
  SetSpriteState("BottomRight", false);
}

// --- the flight of the comments

void Panel_Wedding::UpdateBarrage() {
  UpdateBarrageQueue();
  UpdateAllBarrageChannel();
}

// At most one in a frame.
void Panel_Wedding::UpdateBarrageQueue() {
  using namespace WeddingManager;
  if (barrage.allBarrageQueue.empty()) return;
  // MoveToLeft frees a channel once its newest comment has fully entered. With none free the
  // comment waits at the head of the queue, which keeps the order of arrival.
  const auto idle = barrage.GetAvailableBarrageChannel();
  if (idle.empty()) return;
  const int channel = idle[GetRandomInt(0, static_cast<int>(idle.size()))];
  barrage.AddToBrrageChannel(std::move(barrage.allBarrageQueue.front()), channel);
  barrage.allBarrageQueue.pop_front();
}

void Panel_Wedding::UpdateAllBarrageChannel() {
  for (int channel = 0; channel < WeddingManager::barrage.barrageMaxLineNo; ++channel) UpdateEachChanel(channel);
}

void Panel_Wedding::UpdateEachChanel(int channel) {
  using State = Barrage::State;
  auto& lines = WeddingManager::barrage.allChannelBarrage[channel];
  for (BarrageInfo& info : lines) {
    if (info.state == State::Start) {
      info.state = State::Initializing;
      info.panel = UI::CreateObjectItem<Widget_Barrage>(barrageChannel);
      info.panel->object->SetLocalPosition(WeddingManager::barrage.GetChannelTransform(channel));
      info.panel->Init(info);
    } else {
      MoveToLeft(info.state == State::Initializing, info);
    }
    if (info.state == State::Done) engine::Destroy(info.panel->object);
  }
  // Erased after the loop, since erasing inside it would upset the iteration. The widgets of these
  // entries have been destroyed above.
  std::erase_if(lines, [](auto& info) { return info.state == State::Done; });
}

void Panel_Wedding::MoveToLeft(bool isShowing, BarrageInfo& info) {
  constexpr int Gap = 60, Beyond = 120;
  Object& line = *info.panel->object;
  line.SetLocalPosition(line.LocalPosition() - Vector3{info.speed * Time::Frame(), 0, 0});
  // x falls below zero as the line flies, and its text reaches to the right of x. A text 200 wide
  // at x = -261 has its end 61 past the start, more than Gap, so the channel may take another.
  const float tail = -line.LocalPosition().x - info.panel->TextWidth();  // how far its end has come
  if (isShowing && tail > Gap) {
    info.state = Barrage::State::Process;
    WeddingManager::barrage.allChannelState[info.channel] = Barrage::ChannelState::Idle;
  }
  // With a BarrageBg 1000 wide, a text of 200 is done once x is below -1320, as 1320 - 200 = 1120
  // = 1000 + Beyond.
  if (!isShowing && tail > mSprites["BarrageBg"]->Width() + Beyond) info.state = Barrage::State::Done;
}

// --- what the player says and lights

void Panel_Wedding::InitInputField() {
  previousSentContent.clear();
  previousSentTime = {};
}

void Panel_Wedding::OnClickSendBarrage() {
  const auto input = object->GetBelow<Input>();
  const std::string text = input->Value();
  const DateTime now = RefreshTimer::GetSyncTime();
  const char* refusal = nullptr;
  // The first check that fails gives the message. Empty text comes first, so the empty
  // previousSentContent of a fresh opening can't count as a repeat.
  if (text.empty()) refusal = "BarrageEmpty";
  else if (TextLength(text) > WeddingManager::barrage.barrageMaxWordCount) refusal = "BarrageLong";
  else if (text == previousSentContent) refusal = "BarrageRepeat";
  else if ((now - previousSentTime).TotalSeconds() < WeddingManager::barrage.barrageSendInterval)
    refusal = "BarrageInterval";
  else if (VekUtil::CheckWord(text)) return;
  // Refused or sent, the text leaves the field; only one that CheckWord stops stays there, as that
  // case has returned.
  input->SetValue("");
  if (refusal) return UI::FloatingMessage(refusal);
  WeddingManager::Request_SendBarrage(text);
  // Noted only for what was sent, so a refused text neither starts the interval nor counts as a
  // repeat.
  previousSentContent = text;
  previousSentTime = now;
}

void Panel_Wedding::OnClickSendFirework() { UI::SetVisiblePanel<Panel_ChooseFirework>(true); }

void Panel_Wedding::InitEffectControl() {
  WeddingManager::isEffectOn = true;
  ShowEffectSigns();
}

void Panel_Wedding::OnToggle_EffMask() {
  WeddingManager::ToggleEffect();
  ShowEffectSigns();
}

// Each sign says what a tap would do.
void Panel_Wedding::ShowEffectSigns() {
  SetSpriteState("Off", WeddingManager::isEffectOn);
  SetSpriteState("On", !WeddingManager::isEffectOn);
}
