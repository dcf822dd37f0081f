/*
 * Parses XML text and turns a parser's byte offset into a line number for the error message.
 */
#include "engine/platform/xml.h"

namespace engine {

pugi::xml_document ReadXml(std::string_view text) {
  pugi::xml_document document;
  auto result = document.load_buffer(text.data(), text.size());
  if (!result)
    throw std::runtime_error("line " + std::to_string(LineAt(text, result.offset)) + ": " + result.description());
  return document;
}

int LineAt(std::string_view text, std::ptrdiff_t offset) {
  auto end = std::clamp<std::ptrdiff_t>(offset, 0, static_cast<std::ptrdiff_t>(text.size()));
  return static_cast<int>(std::count(text.begin(), text.begin() + end, '\n')) + 1;
}

}  // namespace engine
