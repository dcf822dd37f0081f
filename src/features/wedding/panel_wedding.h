#pragma once
#include "features/wedding/wedding_schedule.h"
#include "ui/elements.h"
#include "ui/panel.h"

struct BarrageInfo;
namespace engine {
class Label;
class Sprite;
}  // namespace engine

// What lies over the garden during a ceremony: its stage, the gifts to choose, the comments and the fireworks.
class Panel_Wedding final : public IPanel {
 public:
  void OnAwake() override;
  void OnOpen() override;
  void OnUpdate() override;
  void OnInvalidate() override;  // the couple has become known

 private:
  void Tick(DateTime now);  // once a second
  void SetPanelContent(const std::optional<WeddingManager::Phase>& previous);
  void PreparePanel();
  void ShowPanelByState();
  void UpdateMiddleTime(const std::string& text, TimeSpan rest);
  void UpdateRewardDiamond();
  void SetLuckyDrawPanelVisible(bool visible);
  void SetTitles(const std::string& left, const std::string& middle);
  void SetSpriteState(std::string_view sprite, bool shown);

  void ShowPanel(int stage, int subState, const std::string& remainTime);  // the box with the gifts
  void ShowHostPanel(int stage, const std::string& remainTime);
  void ShowGuestPanel(int stage, const std::string& remainTime);
  void ShowGiftBox(bool forHost, const std::string& title, const std::string& remainTime);
  void OnClickHost();
  void OnClickGuest(Ptr<Object> button);

  void UpdateBarrage();
  void UpdateBarrageQueue();
  void UpdateAllBarrageChannel();
  void UpdateEachChanel(int channel);
  void MoveToLeft(bool isShowing, BarrageInfo& info);  // isShowing: it is still entering
  void InitInputField();
  void OnClickSendBarrage();
  void OnClickSendFirework();

  void InitEffectControl();
  void OnToggle_EffMask();
  void ShowEffectSigns();
  void SetEffMaskVisible(bool isEnable) { SetSpriteState("EffMask", isEnable); }

  UI::Elements<Label> mLabels;
  UI::Elements<Sprite> mSprites;
  Ref<Object> barrageChannel, HostPanel, GuestPanel;
  std::optional<WeddingManager::Phase> m_phase;                    // the phase that is shown …
  std::int64_t m_second = 0;                                       // … and the second for which it is
  bool isHostButtonPressed = false, isGuestButtonPressed = false;  // in this step
  std::string previousSentContent;
  DateTime previousSentTime;
};
