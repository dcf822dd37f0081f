// Any text may be offered as a config table: reading it ends in a table or an error.
#include "config/data_list.h"
#include "config/rapid_xml.h"

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
  DataList table;
  try {
    if (!RapidXml::RapidXmlParser::ParseXML(std::string(data, data + size), table)) return 0;
  } catch (const std::exception&) { return 0; }
  for (Row row : table) {
    row.Foreach([&](std::string_view column, std::string_view) {
      row.GetInt(column);
      row.GetFloat(column);
      row.GetBoolean(column);
    });
    if (table.Get(row.ID()) != row) std::abort();
    table.Get(row.Name());
  }
  return 0;
}
