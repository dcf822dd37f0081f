/*
 * Shows the battle from the state that FamilyBattleManager holds: OnInvalidate writes names,
 * scores and ranks, while OnUpdate handles what moves by itself, which is the clock, the buffs and
 * incoming speech. OnOpen picks between the countdown before the battle and the full display, and
 * OnUpdate swaps them once fighting begins. The voice state, set on opening from the player's
 * title, decides whether the button may record or switches listening on and off. OnAwake has to
 * run first, since it fills the lookups that the others use.
 */
#include "features/family_war/panel_family_battle.h"

#include "actors/actor.h"
#include "base/format.h"
#include "base/number.h"
#include "config/cfg.h"
#include "config/game_constants.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/chat/chat_manager.h"
#include "features/chat/tab_channel_data_manager.h"
#include "features/chat/voice_button.h"
#include "features/dungeons/run_rewards.h"
#include "features/dungeons/victory.h"
#include "features/family/family_manager.h"
#include "features/family_war/family_battle_manager.h"
#include "scene/map_manager.h"
#include "ui/message_box.h"
#include "ui/notices.h"
#include "ui/ui.h"

COMPONENT(Panel_FamilyBattle)

using War = FamilyBattleManager;

void Panel_FamilyBattle::OnAwake() {
  UI::AddPanel(this);
  mLabels = UI::GetUIElement<Label>(object);
  mSprites = UI::GetUIElement<Sprite>(object);
  root = Child("root");
  for (int slot = 1; slot <= 6; ++slot) m_buffs[slot - 1] = mSprites["F" + ToText(slot)];
  mLabels["Title11"]->SetText(TEXT::LABEL("RankScore"));
  mLabels["Title12"]->SetText(TEXT::LABEL("RankCollect"));
  mLabels["RestTime"]->SetText(TEXT::LABEL("LimitSurvive") + ":");
  mLabels["Watching"]->SetText(TEXT::LABEL("Watching"));
  Clicks({{"Leave", &Panel_FamilyBattle::OnLeaveClick}, {"Voice", &Panel_FamilyBattle::VoiceClick}});

  const auto talk = mSprites["Voice"]->object->Get<VoiceButton>();
  talk->toastAnchor = Child("Toast");
  talk->mayRecord = Bind(this, &Panel_FamilyBattle::MayRecord);
  talk->onRecording = Bind(this, [this](bool records) { m_recording = records; });
  talk->onRecorded = [](Shared<MsgBase> speech) {
    TabChannelDataManager::SendChannelMessage(speech, ChatManager::Inst().Channel(DEF_CHAT::Type::Family));
  };
}

void Panel_FamilyBattle::OnOpen() {
  // Opened while the war is entering, the panel shows only the countdown; in other states the full
  // display comes at once.
  root->SetActive(!War::IsEntering());
  mSprites["Timer"]->object->SetActive(War::IsEntering());
  m_shownSeconds = -1;
  const int title = FamilyManager::RealTimeTitle;
  // A listener's ListenDisable doesn't outlast the panel: each opening sets ListenEnable again.
  SetVoiceState(title == DEF_FAMILY::Top || title == DEF_FAMILY::Second ? VoiceBtnState::Commander
                                                                        : VoiceBtnState::ListenEnable);
  Start(DoDestroyEff());
}

void Panel_FamilyBattle::OnInvalidate() {
  for (int side : {0, 1}) {
    mLabels[Format("F{0}Name", side + 1)]->SetText(War::FamilyNameList[side]);
    mLabels[Format("F{0}Score", side + 1)]->SetText(ToText(War::FamilyScoreList[side]));
  }
  mLabels["AudienceCnt"]->SetText(Format(TEXT::LABEL("AudienceCnt"), War::AudienceCnt));

  const auto showBest = [&](char list, const List<War::BattleMemInfo>& best, std::string_view format) {
    for (int i = 0; i < 3; ++i) {
      // List '1' and place 0 give "10" for the name's label and "Value10" for the number's.
      const std::string row = list + ToText(i);
      // With fewer than three entries the spare rows are hidden, and best[i] isn't read for them.
      mLabels[row]->object->Parent()->SetActive(i < best.Count());
      if (i >= best.Count()) continue;
      mLabels[row]->SetText(best[i].Name);
      mLabels[row]->SetColour(Color::Hex(best[i].Fid == FamilyManager::RealTimeFamilyId ? 0x8CE060 : 0xFF7060));
      mLabels["Value" + row]->SetText(Format(TEXT::LABEL(format), best[i].Score));
    }
  };
  showBest('1', War::top3Score, "HonorScore");
  showBest('2', War::top3Collection, "Collection");

  mSprites["bg1"]->object->SetActive(!War::IsAudience);
  mLabels["Score"]->SetText(Format(TEXT::LABEL("OwnScore"), War::myScore));
  mLabels["Collection"]->SetText(Format(TEXT::LABEL("MyCollection"), War::myCollection));
  mSprites["LookBg"]->object->SetActive(War::IsAudience);
  // Hiding the button also stops playback, as OnUpdate calls CheckAutoPlayQ only while it is
  // active. Watchers therefore hear no speech through this panel.
  mSprites["Voice"]->object->SetActive(CFG::IsFamilyBattleVoiceEnable() && !War::IsAudience);
}

void Panel_FamilyBattle::OnUpdate() {
  if (War::IsFighting()) MapManager::ClearLimitArea();  // also for players who come in later
  // OnOpen chose the display for the state at that time. This swaps it when the battle starts
  // under an open panel, once, as root is active afterwards.
  if (War::IsFighting() && !root->Active()) {
    root->SetActive(true);
    mSprites["Timer"]->object->SetActive(false);
  }
  if (War::IsEntering() || War::IsFighting()) UpdateTimer();
  UpdateBuffs();
  if (mSprites["Voice"]->object->Active()) CheckAutoPlayQ();
}

void Panel_FamilyBattle::UpdateTimer() {
  // The end of a state can pass before UpdateState moves on, so the rest is kept from going below
  // zero.
  const TimeSpan left = std::max(War::RestTime(), TimeSpan());
  if (std::exchange(m_shownSeconds, static_cast<long>(left.TotalSeconds())) == m_shownSeconds) return;
  const std::string time = left.ToString("mm : ss");
  if (War::IsEntering()) mLabels["Timer"]->SetText(Format(TEXT::LABEL("FaimlyBattleRestTime"), time));
  else mLabels["TimeValue"]->SetText(time);
}

// A shadow sweeps over each buff as it runs out.
void Panel_FamilyBattle::UpdateBuffs() {
  for (auto& [slot, buff] : War::buffInfo) {
    // `buff` is a reference, so this counts down the manager's own value. A frame of 0.02 s takes
    // off 20 ms.
    buff.RestTime = std::max(0.0f, buff.RestTime - Time::Frame() * 1000);
    // The fill grows with the time used: 1500 of 6000 ms left give 1 − 0.25 = 0.75. A MaxTime of 0
    // can't be divided by and counts as run out.
    m_buffs[slot - 1]->SetFillAmount(buff.MaxTime > 0 ? 1 - buff.RestTime / buff.MaxTime : 1);
  }
}

// Removes the sign of automatic fighting, which comes up on arrival though nobody fights automatically here.
Routine Panel_FamilyBattle::DoDestroyEff() {
  while (!UI::GetRoot()->Find("UI_effect_autoacctck(Clone)")) co_await NextFrame();
  // Reached only once the sign exists; removed any earlier, it would still come up afterwards.
  Actor::DestroyAutoHunt();
}

void Panel_FamilyBattle::OnLeaveClick() {
  PLAYER::EndsWithRun(UI::MessageBox_YesNo("Leave", [](bool isYes) {
    if (isYes) PLAYER::SendDungeonLeave();
  }));
}

// --- voices

void Panel_FamilyBattle::SetVoiceState(VoiceBtnState state) {
  // In the order of VoiceBtnState: Commander takes the first look, ListenEnable the second,
  // ListenDisable the third.
  constexpr const char* Looks[] = {"Family_voice3", "Family_voice1", "Family_voice2"};
  VBState = state;
  mSprites["Voice"]->SetSpriteName(Looks[static_cast<int>(state)]);
}

void Panel_FamilyBattle::VoiceClick() {
  // A commander's button is for recording, so a click must not turn it into a listener's.
  if (VBState == VoiceBtnState::Commander) return;
  SetVoiceState(VBState == VoiceBtnState::ListenEnable ? VoiceBtnState::ListenDisable : VoiceBtnState::ListenEnable);
}

bool Panel_FamilyBattle::MayRecord() {
  // Listeners are refused silently; a commander whose voice is off in the settings gets a notice.
  if (VBState != VoiceBtnState::Commander) return false;
  if (!CFG::IsVoiceEnable()) UI::FloatingMessage("VoiceEnable");
  return CFG::IsVoiceEnable();
}

// Speech that comes while the player speaks waits.
void Panel_FamilyBattle::CheckAutoPlayQ() {
  if (m_recording) return;
  const auto heard = TabChannelDataManager::FBVoiceList();
  // Only voice messages can be played, so others in the list are passed over.
  for (auto& message : heard)
    if (auto* speech = dynamic_cast<VoiceMsgData*>(message.Get()))
      AutoPlayQ->QueueToAutoPlay(Shared<VoiceMsgData>(speech));
  if (!heard.empty()) AutoPlayQ->CheckAutoPlay(false);
}
