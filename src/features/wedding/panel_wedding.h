#pragma once
#include "features/wedding/wedding_schedule.h"
#include "ui/elements.h"
#include "ui/panel.h"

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
  void Tick(DateTime now);
  void SetPanelContent();
  void ShowStage();
  void ShowGiftBox(const std::string& remainTime);
  void SetTitles(const std::string& left, const std::string& middle);
  void SetSpriteState(std::string_view sprite, bool shown);

  void OnClickHost();
  void OnClickGuest(Ptr<Object> button);
  void OnClickSendBarrage();
  void OnClickSendFirework();
  void OnToggle_EffMask();
  void SetEffects(bool on);

  UI::Elements<Label> mLabels;
  UI::Elements<Sprite> mSprites;
  Ref<Object> barrageChannel;
  std::optional<WeddingManager::Phase> m_phase;  // that is shown
  std::int64_t m_second = 0;                     // … for this one
  bool m_giftChosen = false;                     // in this step, or being chosen
  std::string previousSentContent;
  DateTime previousSentTime;
};
