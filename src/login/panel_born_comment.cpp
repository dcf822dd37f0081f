/*
 * Writes a text from the table "TextEmotion" onto a label step by step, then fades it out together
 * with its panel. OnAwake loads text and sounds, OnOpen starts the clock, and OnUpdate drives
 * DisplayWords and later FadeOut. The two run on separate timers, so a text too long for
 * StartFadeOffset is still being written while it fades.
 */
#include "login/panel_born_comment.h"

#include "base/text.h"
#include "config/cfg.h"
#include "config/data_list_manager.h"
#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/widgets/draw_panel.h"
#include "engine/widgets/label.h"
#include "scene/sound.h"
#include "ui/ui.h"

COMPONENT(Panel_BornComment, DisplaySpeed, StartFadeOffset, WordFadeOutTime, FadeOutTime)

static void PlayOnce(const std::string& path) {
  if (!path.empty()) SOUND::PlaySound(path);
}

void Panel_BornComment::OnAwake() {
  UI::AddPanel(this);
  const Row row = DataListManager::inst.GetData("TextEmotion", 9999);
  mTextSoundPath = row.Get("text_sound");
  mWordSoundPath = row.Get("word_sound");
  mTotalMsg = row.Get("msg_" + CFG::Language);
  mLabel = Child<Label>("Label");
}
void Panel_BornComment::OnOpen() {
  SOUND::PauseAllSound();
  SOUND::StopBGM(true);
  PlayOnce(mTextSoundPath);
  mStartTime = Time::Now();
}

void Panel_BornComment::OnUpdate() {
  const double now = Time::Now();
  // At most one step a frame: a slow frame delays the writing and skips nothing.
  if (now - mOldTime > DisplaySpeed) {
    DisplayWords();
    mOldTime = now;
  }
  if (!mBeginFade && now - mStartTime >= StartFadeOffset) {
    mBeginFade = true;
    mFadeStartTime = now;
    SOUND::PlayBGM("JiuBa");
  }
  if (mBeginFade) FadeOut();
}
void Panel_BornComment::DisplayWords() {
  if (m_displayedBytes >= mTotalMsg.size()) return;
  // The four bytes A\nB appear in three steps, with m_displayedBytes at 1, 3 and 4.
  if (mTotalMsg.compare(m_displayedBytes, 2, "\\n") == 0)
    m_displayedBytes += 2;  // a line break, written as two characters
  else NextCharacter(mTotalMsg, m_displayedBytes);
  mLabel->SetText(std::string_view(mTotalMsg).substr(0, m_displayedBytes));
  PlayOnce(mWordSoundPath);
}
// With the default times, 1.5 seconds in, the text is at alpha 0.25 and the panel at 0.5. The
// object goes at 3 seconds.
void Panel_BornComment::FadeOut() {
  const float elapsed = Time::Now() - mFadeStartTime;
  mLabel->SetAlpha(std::max(0.0f, 1 - elapsed / WordFadeOutTime));
  GetUIPanel()->SetAlpha(std::max(0.0f, 1 - elapsed / FadeOutTime));
  if (elapsed < FadeOutTime) return;
  UI::RemovePanel(this);
  engine::Destroy(object);
}
