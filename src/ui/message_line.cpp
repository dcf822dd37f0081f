/*
 * One class serves two kinds of line. The host's own line is set by ShowMessage() and then driven
 * by Process(), which compares a running clock with the show and fade times. A delayed line is
 * driven by the routine Rise(), which waits, shows the text and destroys the object. m_delayed
 * tells the two apart, and m_isTween says that a Rise() has put its text on show. OnInit() must
 * come before all else, as it finds the label and the icon.
 */
#include "ui/message_line.h"

#include "engine/core/describe.h"
#include "engine/core/tween.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "scene/sound.h"

COMPONENT(Widget_MessageLine)

void Widget_MessageLine::OnInit() {
  m_label_message = object->Find("Label_Message")->Get<Label>();
  m_sprite_ico = object->Find("Sprite_Ico")->Get<Sprite>();
  m_label_message->SetAlpha(0);
  m_sprite_ico->SetAlpha(0);
}

void Widget_MessageLine::ShowMessage(std::string_view message, bool useFadeIn) {
  if (m_isTween) return;
  m_label_message->SetText(message);
  m_label_message->SetAlpha(1);
  m_label_message->SetPivot(Pivot::Centre);
  m_label_message->object->SetLocalPosition({});
  m_sprite_ico->SetEnabled(false);
  // Setting the clock back is what wakes Process(). It starts at 1000, far past the end, so a line
  // that has shown nothing yet stays idle.
  m_elapsed_time = 0;
  m_show_time = 1.2f;
  m_isUseFadeIn = useFadeIn;
  object->SetLocalPosition({0, -110, 0});
}

void Widget_MessageLine::Process(float deltaTime) {
  float whole = m_show_time + m_fadeout_time;
  if (m_elapsed_time >= whole) return;
  // The clock stops at the end, 1.2 + 0.3 = 1.5 s after ShowMessage(), so a long frame still runs
  // the last fading step instead of skipping it.
  m_elapsed_time = std::min(whole, m_elapsed_time + deltaTime);
  if (m_elapsed_time > m_show_time) {
    // Example: at 1.35 s half of the 0.3 s fade is over, so alpha is 0.5.
    float alpha = 1 - std::clamp((m_elapsed_time - m_show_time) / m_fadeout_time, 0.0f, 1.0f);
    m_label_message->SetAlpha(alpha);
    m_sprite_ico->SetAlpha(alpha);
    SetScale(1);
    if (alpha <= 0) m_isTween = false;
  } else if (m_isUseFadeIn) {  // swells and comes back
    // Half a sine wave over 0.2 s: the scale is 1 at the start, 1.2 at 0.1 s and 1 again at 0.2 s.
    // After that part stays at 1, and so does the scale.
    float part = std::clamp(m_elapsed_time / m_fadein_time, 0.0f, 1.0f);
    SetScale(1 + 0.2f * std::sin(part * std::numbers::pi_v<float>));
  }
}
void Widget_MessageLine::SetScale(float scale) {
  m_label_message->object->SetLocalScale(scale);
  m_sprite_ico->object->SetLocalScale(scale);
}

void Widget_MessageLine::ShowMessage_Delay(float time, std::string message, float showtime, std::string soundpath,
                                           std::string ico) {
  // Must be set before the routine starts, since Disabled() and ReplaceOthers() of other lines go
  // by it.
  m_delayed = true;
  auto rising = Start(Rise(time, std::move(message), showtime, std::move(soundpath), std::move(ico)));
  // A routine that has ended at once would never reach its own Destroy(), and the object would be
  // left behind.
  if (rising->ended) engine::Destroy(object);  // the panel is hidden
}
// The texts are taken by value because the routine goes on after its caller has returned, when a
// view could point to freed memory.
Routine Widget_MessageLine::Rise(float time, std::string message, float showtime, std::string soundpath,
                                 std::string ico) {
  co_await Seconds(time);
  if (!soundpath.empty()) SOUND::PlaySound(soundpath);
  m_label_message->SetText(message);
  m_label_message->SetAlpha(1);
  m_label_message->SetPivot(Pivot::Centre);
  m_label_message->object->SetLocalPosition({});
  m_sprite_ico->SetEnabled(!ico.empty());
  m_sprite_ico->SetAlpha(ico.empty() ? 0 : 1);
  if (!ico.empty()) m_sprite_ico->SetSpriteName(ico);
  // Done only now, after the wait, so that earlier lines stay readable until this one really
  // appears.
  ReplaceOthers();
  m_isTween = true;
  object->SetLocalPosition({0, 145, 0});
  Tween::Position(object, 0.6f, {0, 162, 0});
  // Counts from the moment the text appears, together with the rise of 0.6 s. A showtime of 0.4
  // gives 0.7 s, just enough for the rise to finish.
  co_await Seconds(showtime + m_fadeout_time);
  engine::Destroy(object);
}
// Between the entries of the HUD and the hero's name there is room for one line.
void Widget_MessageLine::ReplaceOthers() {
  for (Object* sibling : object->Parent()->Children()) {
    auto line = sibling->Get<Widget_MessageLine>();
    // Passes over the host's own line and delayed lines that are still waiting for their turn.
    if (!line || line == this || !line->m_delayed || !line->m_isTween) continue;
    // The older line only turns invisible. Its routine runs on and removes the object at its usual
    // time.
    line->m_label_message->SetAlpha(0);
    line->m_sprite_ico->SetAlpha(0);
  }
}
// Hiding the panel has ended the routine that would remove the line.
void Widget_MessageLine::Disabled() {
  // The host's own line has to survive, because it is used again when the panel is shown.
  if (m_delayed) engine::Destroy(object, 0);
}
