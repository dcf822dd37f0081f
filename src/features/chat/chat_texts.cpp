/*
 * Turns the raw words of a line into what a row may show. Texts and names go through OneParagraph,
 * and BodyOf and ReadHelpCall pass their words through ShownText as well. Words come from WordsOf,
 * so a line without any is handled as empty text.
 */
#include "features/chat/chat_texts.h"

#include "base/number.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "config/text.h"

static std::string OneParagraph(std::string_view text, int longest) {
  // The cut comes first; the replacements after it can only keep or shorten the length.
  std::string shown = TextPart(text, 0, longest);
  std::ranges::replace(shown, '\n', ' ');
  return Replace(shown, "\\n", " ");  // labels break the line at these two characters as well
}
std::string ShownText(std::string_view text) { return OneParagraph(text, 240); }
std::string ShownName(std::string_view name) { return OneParagraph(name, 16); }

std::string ShownFace(std::string_view face) {
  // A name like "../x" fails at its dots and gets the default face. all_of is true for an empty
  // name, hence the extra test below.
  const bool isPlain = std::ranges::all_of(face, [](unsigned char c) { return std::isalnum(c) || c == '_'; });
  return std::string(isPlain && !face.empty() ? face : "face_knight_m");
}

std::string BodyOf(const MsgBase& msg) {
  // Recognition that failed has "code=" among its words, and is shown like speech without words.
  const bool hasFailed = msg.Type == MsgType::VoiceRecognize && WordsOf(msg).find("code=") != std::string::npos;
  if (msg.Type == MsgType::Voice || hasFailed) return TEXT::MESSAGE("RecVoiceMsg");
  return ShownText(WordsOf(msg));
}

std::string WithCampNames(std::string_view text, std::string_view afterName) {
  std::string named = Replace(text, "%M00", "");
  for (auto [sign, key] : {std::pair("%M01", "ZYLM"), {"%M02", "HJWD"}})
    named = Replace(named, sign, TEXT::LABEL(key).append(afterName));
  return named;
}

std::optional<HelpCall> ReadHelpCall(const MsgBase& msg) {
  if (msg.ChatType != DEF_CHAT::Type::Family || msg.Type != MsgType::Text) return {};
  const std::string_view phrase = DataListManager::inst.GetData("Announce", "family_help").Get("dec");
  // An empty phrase would be found in every text.
  if (phrase.empty() || WordsOf(msg).find(phrase) == std::string::npos) return {};
  const auto fields = Split(WordsOf(msg), ":");
  HelpCall call;
  // With "help" as the phrase, "help:12:3:4.5:6" is map 12, channel 3, at 4.5 and 6. One colon
  // more or less, or a number that can't be read, makes it an ordinary line.
  if (fields.size() != 5 || !TryParse(fields[1], call.mapID) || !TryParse(fields[2], call.channel) ||
      !TryParse(fields[3], call.x) || !TryParse(fields[4], call.y) || !std::isfinite(call.x) || !std::isfinite(call.y))
    return {};
  call.text = ShownText(fields[0]);
  return call;
}
