// Reads what an SVG file says about itself.
#include <fstream>
#include <iterator>
#include <regex>
#include <stdexcept>

#include "atlas.h"

namespace atlas {

// Passing an earlier result as from continues it: Hash(b, Hash(a)) equals Hash(a + b). The
// unsigned char keeps bytes above 127 from being extended with their sign.
uint64_t Hash(const std::string& text, uint64_t from) {
  for (const unsigned char c : text) from = (from ^ c) * 0x100000001b3;
  return from;
}

Source Read(const std::filesystem::path& file) {
  std::ifstream in(file, std::ios::binary);
  const std::string text(std::istreambuf_iterator<char>(in), {});
  // The size, the borders and the tiles remark are found only within the first 1000 bytes.
  const std::string head = text.substr(0, 1000);
  Source source{.file = file, .name = file.stem(), .key = Hash(text)};
  if (file.extension() == ".png") {  // ready to use: two pixels for each UI unit
    const auto number = [&](size_t at) {
      // A PNG stores its width at bytes 16 to 19 and its height at 20 to 23, highest byte first;
      // the lower two are read. The bytes 1 and 0 make 256 pixels, or 128 units.
      return head.size() < 24 ? 0 : uint8_t(head[at]) * 256 + uint8_t(head[at + 1]);
    };
    source.width = number(18) / kScale;
    source.height = number(22) / kScale;
    return source;
  }
  static const std::regex size(R"re(<svg[^>]* width="(\d+)" height="(\d+)")re");
  static const std::regex border(R"(nine-slice borders, left top right bottom: (\d+ \d+ \d+ \d+))");
  std::smatch found;
  if (!std::regex_search(head, found, size))
    throw std::runtime_error(file.string() + ": the svg element needs width and height in whole units");
  source.width = std::stoi(found[1]);
  source.height = std::stoi(found[2]);
  if (std::regex_search(head, found, border)) source.border = found[1];
  source.tiles = head.find("<!-- tiles") != std::string::npos;
  return source;
}

}  // namespace atlas
