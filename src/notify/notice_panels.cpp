/*
 * Shows the queued notices of the NoticeManager. Both queue panels poll in OnUpdate, take the
 * front notice once the last one is done, and hide themselves when nothing waits.
 * Panel_NoticeAbove moves its text in PhysicsStep, and m_runs passes control between the two
 * methods; Panel_NoticeBelow only compares the time with m_end. Panel_Notice uses no queue and
 * runs a text given to it with a tween.
 */
#include "notify/notice_panels.h"

#include "base/text.h"
#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/core/tween.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "ui/ui.h"

COMPONENT(Panel_NoticeAbove)
COMPONENT(Panel_NoticeBelow)
COMPONENT(Panel_Notice)

constexpr float kFirstWait = 15;              // seconds
constexpr Vector3 WidgetStartPos{280, 0, 0};  // the right end of the band

void Panel_NoticeAbove::OnAwake() {
  UI::AddPanel(this);
  mWidget = Child("Widget");
  mLabel = Child<Label>("Widget/Label_Message");
  mBG = Child<Sprite>("Sprite_BG");
  m_signs = CampSigns(Child("Sprite_Camp"));
  SetShowPosition({0, GetBottom(UI::GetRootPanel()).y + 11});
  mBG->SetAlpha(0);
  mWidget->SetLocalPosition(WidgetStartPos);
}

// Waiting notices are stale in the next zone.
void Panel_NoticeAbove::Destroyed() {
  NoticeManager::Inst().AboveQue.clear();
  IPanel::Destroyed();
}

void Panel_NoticeAbove::OnUpdate() {
  if (m_runs) return;
  auto& queue = NoticeManager::Inst().AboveQue;
  if (queue.empty()) {
    // After a pause the next notice counts as a first one again and waits kFirstWait.
    m_isFirst = true;
    mBG->SetAlpha(0);
    return SetVisible(false);
  }
  // Begin needs the notice only during the call, so it may be popped right after.
  Begin(queue.front());
  queue.pop_front();
}

void Panel_NoticeAbove::Begin(const NoticeInfo& notice) {
  m_runs = true;
  m_speed = notice.speed > 0 ? notice.speed : 1;
  // The exchange clears the flag as it reads it: begun at 100, a first notice moves from 115 on,
  // the one behind it at once.
  m_start = Time::Now() + (std::exchange(m_isFirst, false) ? kFirstWait : 0);
  mWidget->SetLocalPosition(WidgetStartPos);
  m_signs.Show(*mLabel, notice.text);
}

void Panel_NoticeAbove::PhysicsStep() {
  if (!m_runs || Time::Now() < m_start) return;
  mBG->SetAlpha(1);
  mWidget->SetLocalPosition(mWidget->LocalPosition() - Vector3{m_speed, 0, 0});
  const float way = WidgetStartPos.x - mWidget->LocalPosition().x;
  // The text has to cross the whole band: a label of 300 and a band of 500 end the run once it has
  // moved more than 820.
  if (way > mLabel->Width() + mBG->Width() + 20) m_runs = false;
}

void Panel_NoticeBelow::OnAwake() {
  UI::AddPanel(this);
  mLabel = Child<Label>("Widget/Label_Content");
  mBG = Child<Sprite>("Sprite_BG");
  m_signs = CampSigns(Child("Sprite_Camp"));
  SetShowPosition({0, GetTop(UI::GetRootPanel()).y - 140});
}

void Panel_NoticeBelow::Destroyed() {
  NoticeManager::Inst().BelowQue.clear();
  IPanel::Destroyed();
}

void Panel_NoticeBelow::OnUpdate() {
  if (Time::Now() < m_end) return;
  auto& queue = NoticeManager::Inst().BelowQue;
  if (queue.empty()) return SetVisible(false);
  m_signs.Show(*mLabel, queue.front().text);
  m_end = Time::Now() + queue.front().duration;
  queue.pop_front();
  // The box fits the text; one that would cover too much is written smaller.
  constexpr int kMost = 920, kEdges = 140;
  // At least 1, as an empty label would otherwise lead to a division by zero.
  const int width = std::max(1, mLabel->Width());
  // A width of 1000 gives the scale 780 / 1000 = 0.78, a box of 920 and x = -390; a width of 500
  // keeps scale 1 in a box of 640.
  const float scale = std::min(1.f, static_cast<float>(kMost - kEdges) / static_cast<float>(width));
  mBG->SetSize(std::clamp(width + kEdges, 360, kMost), mBG->Height());
  mLabel->object->SetLocalScale(scale);
  mLabel->object->SetLocalPosition({static_cast<float>(-width) * scale / 2, 0, 0});
}

void Panel_Notice::OnAwake() {
  UI::AddPanel(this);
  mLabel = Child<Label>("Label_Notice");
  mBG = Child<Sprite>("Sprite_Notice");
  m_place = mLabel->object->LocalPosition();
}
void Panel_Notice::OnNotice(std::string_view content) {
  mBG->SetAlpha(1);
  mLabel->SetText(content);
  mLabel->object->SetLocalPosition(m_place);
  // The time grows with the text, so long ones do not run faster: a length of 20 takes 10.
  auto run = Tween::Position(mLabel->object, TextLength(content) * 0.5f,
                             m_place - Vector3{static_cast<float>(mLabel->Width() + mBG->Width() + 8), 0, 0});
  run->finished += Bind(this, &Panel_Notice::OnEnd);
}
void Panel_Notice::OnEnd() {
  mBG->SetAlpha(0);
  mLabel->SetText("");
  mLabel->object->SetLocalPosition(m_place);
}
