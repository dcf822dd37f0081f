/*
 * Tries font sizes from the template's down to the smallest and stops at the first that fits; a
 * changed text starts again from the top.
 */
#include "ui/fit_text.h"

#include "engine/core/describe.h"
#include "engine/widgets/label.h"

COMPONENT(FitText, room, smallest)

void FitText::Created() {
  m_label = object->Get<Label>();
  m_fontSize = m_label->FontSize();
  m_lineHeight = m_label->LineHeight();
}
void FitText::Frame() {
  if (m_label->Text() != m_text) Fit();
}
void FitText::FitInto(int height) {
  room = height;
  // A limit left by an earlier call would distort the measuring.
  m_label->SetMaxLines(0);
  Fit();
  // As many lines as the room holds: 6 lines, 120 high, in a room of 100 leave 5.
  m_label->SetMaxLines(std::max(1, room * m_label->LineCount() / m_label->Height()));
}
void FitText::Fit() {
  m_text = m_label->Text();
  for (int size = m_fontSize; size >= smallest; --size) {
    m_label->SetFontSize(size);
    m_label->SetLineHeight(m_lineHeight * size / m_fontSize);
    const int length = m_label->Fit() == TextFit::Wrap ? m_label->Height() : m_label->Width();
    if (length <= room && !m_label->IsCut()) return;
  }
}
