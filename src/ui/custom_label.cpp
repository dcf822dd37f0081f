/*
 * Lays out text with colour codes and faces as rows of separate labels and sprites. SetText keeps
 * the text, and LayOut runs once the widget is created. It calls FitLine on what is left of the
 * text until nothing is, and Place puts the pieces of each line side by side, on objects that
 * Spare reuses from earlier layouts. FitLine keeps the current colour in lastColor, which thus
 * passes from line to line.
 */
#include "ui/custom_label.h"

#include "base/number.h"
#include "base/text.h"
#include "engine/core/describe.h"
#include "engine/templates/template.h"
#include "engine/text/text_measure.h"
#include "engine/widgets/sprite.h"

namespace {
constexpr std::u16string_view kParchmentText = u"[474037]";

// The plain, thin, hair and zero-width spaces, after which a line may break. A no-break space
// isn't among them, so it holds its words together.
bool IsSpace(char32_t c) { return c == 0x20 || c == 0x2009 || c == 0x200A || c == 0x200B; }
// Joins a surrogate pair: D83D and DE00 give 0x10000 + 0xF400 + 0x200 = 0x1F600. A first half at
// the very end is returned as it is.
char32_t CharacterAt(std::u16string_view text, std::size_t i) {
  char32_t c = text[i];
  if (c >= 0xD800 && c < 0xDC00 && i + 1 < text.size()) c = 0x10000 + ((c - 0xD800) << 10) + (text[i + 1] - 0xDC00);
  return c;
}
}  // namespace

DESCRIBE(RichText) {
  type.Member("symbolFont", &T::symbolFont)
      .Member("block", &T::block)
      .Member("textTemplate", &T::textTemplate)
      .Member("faceTemplate", &T::faceTemplate)
      .Member("alignment", &T::alignment)
      .Member("minWidth", &T::minWidth)
      .Member("heightAdjust", &T::heightAdjust)
      .Member("lineSpace", &T::lineSpace)
      .Member("paddingLeft", &T::paddingLeft)
      .Member("paddingTop", &T::paddingTop)
      .Member("paddingRight", &T::paddingRight)
      .Member("paddingBottom", &T::paddingBottom)
      .Member("finalSpacingX", &T::finalSpacingX)
      .Member("useSpriteWidth", &T::useSpriteWidth);
  type.Property("text", &T::Text, &T::SetText);
}
COMPONENT(CustomLabel)
COMPONENT(FrontCustomLabel)

const RichText::Style RichText::Bubble{false, false, Pivot::Left, 4};
const RichText::Style RichText::Strip{true, true, Pivot::TopLeft, 3.7f};

void RichText::Created() {
  Widget::Created();
  // Taken before LayOut changes the width, so later texts still wrap at the width that the widget
  // had at first.
  maxLineWidth = Width();
  m_created = true;
  if (!mText.empty()) LayOut();
}
// An empty text is ignored, and the old one stays. A text set before Created waits for it.
void RichText::SetText(std::string_view text) {
  if (text.empty()) return;
  mText = text;
  if (m_created) LayOut();
}

// A character without an advance gets no spacing either, so it takes no room at all.
float RichText::GlyphWidth(char32_t character) const {
  auto label = textTemplate->Get<Label>();
  auto font = label->Font() ? label->Font() : Font::Default();
  float advance = font ? font->Advance(character, label->FontSize(), label->FontStyle()).value_or(0) : 0;
  return advance == 0 ? 0 : advance + finalSpacingX;
}

// As much of the text as fits on one line, which ends after a word, or anywhere if it has an East Asian character.
RichText::Line RichText::FitLine(std::u16string_view text, bool isFirst) {
  struct Point {  // a place to which the line can go back
    std::size_t end, runs, runStart;
    float room;
    int faceHeight;
    std::u16string colour;
  };
  std::optional<Point> word;  // behind the last whole word
  Line line;
  float room = static_cast<float>(maxLineWidth);
  std::size_t runStart = 0, i = 0, end = text.size();
  bool eastern = false;
  auto colour = [&] { return std::u16string(m_style.carriesColour ? std::u16string_view(lastColor) : kParchmentText); };
  // Each piece becomes a label of its own and knows no colour from the one before, so every piece
  // but the first of the text begins with a code.
  std::u16string prefix = isFirst ? u"" : colour();
  auto endRun = [&](std::size_t to) {
    if (to > runStart) line.runs.push_back({prefix + std::u16string(text.substr(runStart, to - runStart))});
  };
  // `next` is where the following line begins, `end` where this one stops being drawn; they differ
  // by the line break, which is skipped.
  line.next = text.size();
  while (i < text.size()) {
    if (text[i] == u'\n') {
      end = i;
      line.next = i + 1;
      break;
    }
    // Codes take no room but stay in the text for the label to read. One of at least 4 units, such
    // as the 8 of kParchmentText, becomes the current colour; a shorter one ends it.
    if (auto code = TextMeasure::CodeEnd(text, static_cast<int>(i))) {
      auto length = static_cast<std::size_t>(*code) - i;
      if (length >= 4) lastColor = text.substr(i, length);
      else lastColor.clear();
      i += length;
      continue;
    }
    char32_t c = CharacterAt(text, i);
    const Symbol* face = TextMeasure::SymbolAt(text, static_cast<int>(i));
    std::size_t length = face ? static_cast<std::size_t>(face->length) : c > 0xFFFF ? 2 : 1;
    float width = !face ? GlyphWidth(c)
                        : finalSpacingX +
                              static_cast<float>(useSpriteWidth ? faceTemplate->Get<Sprite>()->Width() : face->advance);
    eastern |= c > 0x2FFF;
    // The room left is rounded, so an overshoot of 0.4 still fits.
    if (Nearest(room - width) < 0 && i > 0) {  // one piece always fits, however wide it is
      // Goes back behind the last space and undoes the runs, room, face height and colour since.
      // With room for 50 and characters 10 wide, "ab cdef" fails at the e: the line ends after the
      // space with 20 left, and the next one begins at the c.
      if (word && !eastern) {
        end = word->end;
        line.runs.resize(word->runs);
        runStart = word->runStart;
        room = word->room;
        line.faceHeight = word->faceHeight;
        lastColor = word->colour;
      } else {
        end = i;
      }
      line.next = end;
      break;
    }
    room -= width;
    if (face) {
      // The text before a face must become a run first, to keep the order; the text behind it
      // starts a new one.
      endRun(i);
      line.runs.push_back({.face = face});
      line.faceHeight = std::max(line.faceHeight, face->height);
      runStart = i + length;
      prefix = colour();
    }
    i += length;
    if (!eastern && IsSpace(c)) word = Point{i, line.runs.size(), runStart, room, line.faceHeight, lastColor};
  }
  endRun(end);
  line.room = Nearest(room);
  return line;
}

void RichText::LayOut() {
  // Everything is switched off and both counts start again, so Spare hands out the same objects
  // from the beginning and those left over stay hidden.
  for (auto* used : {&m_labels, &m_faces})
    for (auto& one : *used) one->SetActive(false);
  m_labelsUsed = m_facesUsed = 0;
  if (maxLineWidth < 1) return;

  auto label = textTemplate->Get<Label>();
  auto& measure = TextMeasure::Current();
  // Must be set before FitLine, which asks this measure for codes and faces.
  measure.font = symbolFont;
  measure.size = label->FontSize();
  measure.style = label->FontStyle();
  measure.scale = 1;

  bool right = alignment == TextAlign::Right;
  int total = heightAdjust + paddingTop, widest = minWidth;
  std::vector<Ref<Object>> placed;
  std::u16string text = ToUtf16(mText);
  // FitLine takes at least one unit of the text, a line break included, so this comes to an end.
  for (std::size_t start = 0; start < text.size();) {
    Line line = FitLine(std::u16string_view(text).substr(start), start == 0);
    // With a width of 300, 80 left over and a padding of 10, a right-aligned line runs from 70 to
    // 290.
    int x = right ? line.room - paddingRight : paddingLeft;
    for (auto& run : line.runs) Place(run, x, -total, placed);
    // A face height of 0 means a line without faces, which is as high as the font.
    int height = line.faceHeight == 0 ? label->FontSize()
                 : useSpriteWidth     ? faceTemplate->Get<Sprite>()->Height()
                                      : line.faceHeight;
    total += height + lineSpace;
    widest = std::max(widest, maxLineWidth - line.room);
    start += line.next;
  }
  int width = widest + paddingLeft + paddingRight;
  // Each line added lineSpace, the last one too: two lines of 20 with a space of 4 make 48, and 44
  // once the last space is taken off.
  if (block) block->SetSize(width, total + paddingBottom - (m_style.spaceAfterLast ? 0 : lineSpace));

  // The lines begin at the left edge, wherever the pivot is. Right-aligned ones are placed by the old width.
  if (!right) SetWidth(width);
  // The pivots count in rows of three, so the remainder is the column: 0, 1 and 2 give 0, 0.5 and
  // 1. In the middle of a width of 200, all pieces move by -100.
  float pivot = static_cast<float>(static_cast<int>(PivotPoint()) % 3) / 2;
  auto shift = static_cast<float>(Nearest(-pivot * static_cast<float>(Width())));
  for (auto& one : placed) one->SetLocalPosition(one->LocalPosition() + Vector3(shift, 0));
  if (right) SetWidth(width);
  onArchor();
}

void RichText::Place(const Run& run, int& x, int y, std::vector<Ref<Object>>& placed) {
  if (run.face) {
    auto face = Spare(m_faces, m_facesUsed, faceTemplate);
    auto sprite = face->Get<Sprite>();
    sprite->SetSpriteName(run.face->spriteName);
    sprite->SetPivot(m_style.facePivot);
    face->SetLocalPosition({static_cast<float>(x), static_cast<float>(y) + m_style.faceLift});
    x += sprite->Width();
    placed.emplace_back(face);
  } else {
    auto words = Spare(m_labels, m_labelsUsed, textTemplate);
    auto label = words->Get<Label>();
    label->SetText(ToUtf8(run.text));
    words->SetLocalPosition({static_cast<float>(x), static_cast<float>(y)});
    // Read after SetText, since the next piece begins where this text ends.
    x += label->Width();
    placed.emplace_back(words);
  }
}
// Copies the original only when all earlier objects are in use; `used` is both the count and the
// index of the next free one.
Ptr<Object> RichText::Spare(std::vector<Ref<Object>>& all, std::size_t& used, const Ref<Object>& original) {
  if (used == all.size()) all.emplace_back(Copy(original, object));
  auto& one = all[used++];
  one->SetActive(true);
  return one;
}
