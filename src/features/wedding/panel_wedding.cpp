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
#include "net/requests/wedding.h"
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
  Clicks({{"GuestSelect1", &Panel_Wedding::OnClickGuest},
          {"GuestSelect2", &Panel_Wedding::OnClickGuest},
          {"GuestSelect3", &Panel_Wedding::OnClickGuest},
          {"HostSelect", &Panel_Wedding::OnClickHost},
          {"SendBtn", &Panel_Wedding::OnClickSendBarrage},
          {"Firework", &Panel_Wedding::OnClickSendFirework},
          {"EffMask", &Panel_Wedding::OnToggle_EffMask}});
}

void Panel_Wedding::OnOpen() {
  WeddingManager::barrage.InitBarrageSystem();
  previousSentContent.clear();
  previousSentTime = {};
  m_phase.reset();
  SetEffects(true);
  Tick(RefreshTimer::GetSyncTime());
}

void Panel_Wedding::OnUpdate() {
  const DateTime now = RefreshTimer::GetSyncTime();
  const std::int64_t second = now.ticks / TimeSpan::FromSeconds(1).ticks;
  if (std::exchange(m_second, second) != second) Tick(now);
  WeddingManager::barrage.Update(barrageChannel, mSprites["BarrageBg"]->Width(), Time::Frame());
}

void Panel_Wedding::OnInvalidate() {
  if (m_phase && m_phase->state == WeddingManager::State::InStage) ShowStage();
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
  return phase.state == State::LuckyDrawWait || (phase.stage >= LuckyDraw && phase.subState == STEP_3);
}

void Panel_Wedding::Tick(DateTime now) {
  using namespace WeddingManager;
  const Phase phase = CalcCurState(now);
  if (std::exchange(m_phase, phase) != phase) SetPanelContent();
  auto counted = [&](const char* label, DateTime until) {
    return Format(TEXT::LABEL(label), std::max(0, Saturate((until - now).TotalSeconds())));
  };
  if (phase.state == State::Wait) SetTitles(counted("WeddingWait", phase.until), "");
  if (IsDrawingLots(phase))
    SetTitles(TEXT::LABEL("WeddingLuckyDrawSpecial"), counted("WeddingLuckyDrawWait", phase.closes));
  ShowGiftBox(counted("WeddingRemainingTimeCounter", phase.until));
  SetSpriteState("RewardDiamond", RewardDiamond >= 1);
  mLabels["RewardDiamond"]->SetText(Format(TEXT::LABEL("WeddingRewardDiamond"), RewardDiamond));
}

void Panel_Wedding::SetPanelContent() {
  using namespace WeddingManager;
  m_giftChosen = false;
  UI::HidePanel<Panel_WeddingSelectHostItem>();
  if (m_phase->state == State::Unavailable)
    SetTitles(Format(TEXT::LABEL("WeddingUnavailable"), GetStartTimeList()), "");
  if (m_phase->subState == STEP_1) SetDefaultItemSelect(m_phase->stage);
  if (m_phase->state == State::InStage) ShowStage();
  if (!IsDrawingLots(*m_phase)) return;
  SetSpriteState("Firework", false);
  SetSpriteState("EffMask", false);
  UI::HidePanel<Panel_ChooseFirework>();
  UI::SetVisiblePanel<Panel_WeddingReward>(true);
}

void Panel_Wedding::ShowStage() {
  using namespace WeddingManager;
  constexpr const char* stems[] = {"WeddingStart",        "WeddingExchangeGift", "WeddingExchangeRing",
                                   "WeddingExchangeWine", "WeddingExchangeCake", "WeddingKissing",
                                   "WeddingLuckyDraw"};
  if (IsDrawingLots(*m_phase)) return;
  const int stage = std::min<int>(m_phase->stage, LuckyDraw);
  auto text = [&](int ofStage, const char* kind) { return TEXT::LABEL(std::string(stems[ofStage]) + kind); };
  if (m_phase->subState == STEP_3) return SetTitles(Format(text(stage + 1, "TitlePre"), m_phase->weddingNo), "");

  const std::string &groom = weddingName1, &bride = weddingName2, &his = name1GiftSelected, &hers = name2GiftSelected;
  std::string story = Format(text(stage, "Special"), groom, bride);
  if (m_phase->subState == STEP_2)
    story = stage == WeddingManager::Start ? Format(text(stage, "Special1"), his, groom, bride, bride, hers)
                                           : Format(text(stage, "Special1"), groom, bride, his, bride, groom, hers);
  SetTitles(Format(text(stage, "Title"), m_phase->weddingNo), story);
}

// --- gifts

void Panel_Wedding::ShowGiftBox(const std::string& remainTime) {
  using namespace WeddingManager;
  if (auto chooser = UI::GetPanelExist<Panel_WeddingSelectHostItem>()) chooser->UpdateRemainTime(remainTime);
  const bool mayGive = m_phase->subState == (isHost ? STEP_1 : STEP_2) && !m_giftChosen;
  SetSpriteState("BottomRight", mayGive);
  if (!mayGive) return;
  const Row stage = StageRow(m_phase->stage);
  mSprites["BottomRight"]->object->Find("Host")->SetActive(isHost);
  mSprites["BottomRight"]->object->Find("Guest")->SetActive(!isHost);
  mLabels["Timer"]->SetText(remainTime);
  mLabels["BottomRightTitle"]->SetText(stage.Get(!isHost ? "Audience" : isGroom ? "Groom" : "Bride"));
  const auto gifts = ListIn(stage, "AudienceGiftDesc"), costs = ListIn(stage, "AudienceGiftCost");
  for (int i = 0; i < 3 && !isHost; ++i) {
    const std::string button = "GuestSelect" + ToText(i + 1);
    SetSpriteState(button, i < std::ssize(gifts));
    mLabels[button]->SetText(EntryOf(gifts, i));
    mLabels[button + "Cost"]->SetText(EntryOf(costs, i));
  }
}

void Panel_Wedding::OnClickHost() {
  m_giftChosen = true;
  UI::SetVisiblePanel<Panel_WeddingSelectHostItem>(true)->Init(WeddingManager::isGroom, m_phase->stage);
  ShowGiftBox(std::string(mLabels["Timer"]->Text()));
}

void Panel_Wedding::OnClickGuest(Ptr<Object> button) {
  using namespace WeddingManager;
  const int index = button->name.back() - '1';
  if (!AffordsAtWedding(EntryOf(ListIn(StageRow(m_phase->stage), "AudienceGiftCost"), index))) return;
  NET::GAME_REQ::Request_SelectWeddingItem(index);
  m_giftChosen = true;
  SetSpriteState("BottomRight", false);
}

// --- comments and fireworks

void Panel_Wedding::OnClickSendBarrage() {
  const auto input = object->GetBelow<Input>();
  const std::string text = input->Value();
  const DateTime now = RefreshTimer::GetSyncTime();
  const char* refusal = nullptr;
  if (text.empty()) refusal = "BarrageEmpty";
  else if (TextLength(text) > WeddingManager::barrage.barrageMaxWordCount) refusal = "BarrageLong";
  else if (text == previousSentContent) refusal = "BarrageRepeat";
  else if ((now - previousSentTime).TotalSeconds() < WeddingManager::barrage.barrageSendInterval)
    refusal = "BarrageInterval";
  else if (VekUtil::CheckWord(text)) return;
  input->SetValue("");
  if (refusal) return UI::FloatingMessage(refusal);
  NET::GAME_REQ::Request_SendBarrage(text);
  previousSentContent = text;
  previousSentTime = now;
}

void Panel_Wedding::OnClickSendFirework() { UI::SetVisiblePanel<Panel_ChooseFirework>(true); }

void Panel_Wedding::OnToggle_EffMask() { SetEffects(!WeddingManager::isEffectOn); }
void Panel_Wedding::SetEffects(bool on) {
  WeddingManager::isEffectOn = on;
  SetSpriteState("Off", on);  // each sign says what a tap would do
  SetSpriteState("On", !on);
}
