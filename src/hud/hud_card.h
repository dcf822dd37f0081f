#pragma once
#include <deque>

#include "ui/view.h"

namespace engine {
class Label;
class Picture;
class Sprite;
}  // namespace engine

// The health on a card, in two layers: what was lost stays visible behind the gauge for a moment.
class HealthGauge {
 public:
  float speed = 12, lag = 0.1f;
  bool dropsAtOnce = false;  // only gains are eased

  void Find(Ptr<Object> card);
  void Set(float fill);     // at once
  void Follow(float fill);  // from now on, and its shadow a little later
  void Update(float seconds);
  Ref<Sprite> gauge, shadow;

 private:
  struct Change {
    float wait, fill;
  };
  float m_fill = 0, m_shadowFill = 0;
  std::deque<Change> m_changes;  // still to be shown by the shadow
};

// A card of the HUD that shows somebody: name, level, health and a picture.
class HudCard : public View {
 public:
  void OnUpdate();  // every frame

 protected:
  void FindParts();
  void SetHealth(int hp, int maxHp);     // at once
  void FollowHealth(int hp, int maxHp);  // eased
  void Disabled() override;
  static std::string LevelText(int level);

  Ref<Label> lable_name, lable_lv, label_hp;
  HealthGauge m_health;
  std::string_view m_separator = "/";
  bool m_clampsText = true;  // an update never shows more than the maximum

 private:
  void TakeHealth(int hp, int maxHp, int shownHp);
  float Fill() const;
  int m_hp = 0, m_maxHp = 0;
};
