// What the updater downloads comes from outside: XML lists and compressed archives.
#include <sstream>

#include "resources/lz4_util.h"
#include "resources/xml_parser.h"

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
  std::string text(data, data + size);
  try {
    auto root = XMLParser::Parse(text);
    root->GetValue("Resources>0>Resource>0>@ID");
  } catch (const std::exception&) {}
  try {
    std::istringstream packed(text);
    std::ostringstream plain;
    LZ4Util::Decompress(packed, plain);
  } catch (const std::exception&) {}
  return 0;
}
