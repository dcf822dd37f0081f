#pragma once
#include <pugixml.hpp>
#include <string_view>

namespace engine {

// Throws std::runtime_error for a damaged text; the message names the line.
pugi::xml_document ReadXml(std::string_view text);
int LineAt(std::string_view text, std::ptrdiff_t offset);  // counted from 1

}  // namespace engine
