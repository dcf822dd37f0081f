#pragma once
#include "features/chat/auto_play_queue.h"
#include "ui/elements.h"
#include "ui/panel.h"

struct MsgBase;
namespace engine {
class Label;
class Sprite;
}  // namespace engine

// What fighters and watchers see of the families' war while they are in it. Its voice button lets the leader and the
// deputies speak to the family; the others hear them, unless they switch it off.
class Panel_FamilyBattle final : public IPanel {
 public:
  enum class VoiceBtnState { Commander, ListenEnable, ListenDisable };
  VoiceBtnState VBState = VoiceBtnState::ListenDisable;

  void OnAwake() override;
  void OnOpen() override;
  void OnInvalidate() override;
  void OnUpdate() override;

 private:
  void UpdateTimer();
  void UpdateBuffs();
  Routine DoDestroyEff();
  void OnLeaveClick();

  void SetVoiceState(VoiceBtnState state);
  void VoiceClick();
  bool MayRecord();
  void CheckAutoPlayQ();

  UI::Elements<Label> mLabels;
  UI::Elements<Sprite> mSprites;
  Ref<Object> root;  // all that shows once the battle runs
  std::array<Ref<Sprite>, 6> m_buffs;
  long m_shownSeconds = -1;
  Shared<AutoPlayQueue> AutoPlayQ = Make<AutoPlayQueue>();
  bool m_recording = false;
};
