#pragma once
#include <mutex>
#include <optional>
#include <string>
#include <string_view>

#include "base/ordered_map.h"
#include "config/data_list.h"

enum class ItemType { Currencies, Property, Pet, Item, MonsterCard };

// The function that fills a table from its text and returns the table's name, or nothing when it holds no table.
struct RapidXMLInter {
  static std::optional<std::string> (*ParseXML)(std::string text, DataList& list);
};

// All config tables by name: DataListManager::inst.GetData("Monster", 5001).GetInt("level").
// Tables may be parsed on several threads while the main thread reads. They and their rows stay readable for ever.
class DataListManager {
 public:
  static DataListManager inst;
  void (*CustomParseXml)(const std::string& table) = nullptr;  // called for tables that aren't there

  // Registers the table in this text, or in the file when the text is empty; the table's name stands in the text.
  // False when there is no table in it; throws when it is damaged, and then nothing of it is registered.
  bool Parse(const std::string& path, std::string text);
  static std::string ReadFile(const std::string& path);  // "" when it does not exist

  Ptr<const DataList> GetDataList(std::string_view table);
  Row GetData(std::string_view table, int id);
  Row GetData(std::string_view table, std::string_view name);

  // Attributes of units: the rows of "NatureORM".
  Ptr<const DataList> Propertise();
  int QueryPropIdByName(std::string_view name);
  std::string QureyPropNameById(int id);
  std::string QureyPropCNNameById(int id);
  Ptr<const DataList> Limit();

  std::string QueryName(ItemType type, int id);  // the name of a thing

 private:
  Ptr<const DataList> Find(std::string_view table);

  std::mutex m_lock;                                   // of the map alone
  std::vector<std::unique_ptr<const DataList>> m_all;  // also the replaced ones: their rows may still be in use
  std::unordered_map<std::string, const DataList*, KeyHash<std::string>, std::equal_to<>> m_tables;
  Ptr<const DataList> m_properties, m_limit;
};
