/*
 * Shows a card's health as a gauge and a trailing shadow, and writes the numbers on its label.
 * FindParts has to run before health is given, because the setters use the references it collects.
 * New health goes through TakeHealth, which stores it and writes the text, and then to the gauge
 * as a fill, either at once or eased by OnUpdate.
 */
#include "hud/hud_card.h"

#include "engine/core/frame.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "hud/gauge_easing.h"

// --- the gauge

void HealthGauge::Find(Ptr<Object> card) {
  for (auto& sprite : card->AllBelow<Sprite>(true)) {
    if (sprite->object->name == "Sprite_hpGauge") gauge = sprite;
    if (sprite->object->name == "Sprite_hpEffectGauge") shadow = sprite;
  }
}
// Waiting changes are dropped too, or the shadow would later jump back to an older fill.
void HealthGauge::Set(float fill) {
  m_fill = m_shadowFill = fill;
  m_changes.clear();
  gauge->SetFillAmount(fill);
  shadow->SetFillAmount(fill);
}
void HealthGauge::Follow(float fill) {
  if (fill == m_fill) return;
  m_fill = fill;
  m_changes.push_back({lag, fill});
}
void HealthGauge::Update(float seconds) {
  for (auto& change : m_changes) change.wait -= seconds;
  // The oldest change is in front. After a long frame several may be due, and the last of them
  // wins.
  for (; !m_changes.empty() && m_changes.front().wait <= 0; m_changes.pop_front())
    m_shadowFill = m_changes.front().fill;
  // Only the gauge jumps; the shadow still eases down from the old fill.
  if (dropsAtOnce && m_fill < gauge->FillAmount()) gauge->SetFillAmount(m_fill);
  EaseFill(*gauge, m_fill, seconds, speed);
  EaseFill(*shadow, m_shadowFill, seconds, speed);
}

// --- the card

void HudCard::FindParts() {
  // The name label doubles as the sign that the search is done.
  if (lable_name) return;
  m_health.Find(object);
  for (auto& label : object->AllBelow<Label>(true)) {
    auto& name = label->object->name;
    if (name == "Label_name") lable_name = label;
    if (name == "Label_level") lable_lv = label;
    if (name == "Label_hp") label_hp = label;
  }
}
void HudCard::OnUpdate() {
  if (lable_name && IsActive()) m_health.Update(Time::Frame());
}
void HudCard::Disabled() {
  if (lable_name) m_health.Set(Fill());  // when it is seen again, the fill has long arrived
}

float HudCard::Fill() const { return m_maxHp > 0 ? static_cast<float>(m_hp) / static_cast<float>(m_maxHp) : 0; }

void HudCard::TakeHealth(int hp, int maxHp, int shownHp) {
  m_hp = hp;
  m_maxHp = maxHp;
  label_hp->SetText(std::to_string(shownHp).append(m_separator).append(std::to_string(maxHp)));
}
void HudCard::SetHealth(int hp, int maxHp) {
  TakeHealth(hp, maxHp, hp);
  m_health.Set(Fill());
}
void HudCard::FollowHealth(int hp, int maxHp) {
  if (hp == m_hp && maxHp == m_maxHp) return;  // the boss's card is set in every frame
  // 120 of 100 reads "100/100", though m_hp keeps 120. The inner max keeps the bounds in order,
  // which std::clamp requires.
  TakeHealth(hp, maxHp, m_clampsText ? std::clamp(hp, 0, std::max(0, maxHp)) : hp);
  // OnUpdate eases nothing on an inactive card, so changes would pile up there.
  if (IsActive()) m_health.Follow(Fill());
  else m_health.Set(Fill());
}
std::string HudCard::LevelText(int level) { return "Lv" + std::to_string(level); }
