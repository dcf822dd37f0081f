/*
 * Registers parsed tables by name and hands out rows and names from them. Parse fills a table and
 * puts it in the map; GetDataList finds it there, or lets the hook CustomParseXml supply it and
 * looks again. The lookups of rows and names build on that and answer a missing table or row with
 * an absent row, 0 or a default text.
 */
#include "config/data_list_manager.h"

#include <fstream>
#include <sstream>

#include "config/rapid_xml.h"

std::optional<std::string> (*RapidXMLInter::ParseXML)(std::string, DataList&) = RapidXml::RapidXmlParser::ParseXML;

DataListManager DataListManager::inst;

bool DataListManager::Parse(const std::string& path, std::string text) {
  auto list = std::make_unique<DataList>();
  if (text.empty()) text = ReadFile(path);
  // Parsed before the lock is taken, so threads don't wait for each other's parsing; a throw here
  // comes before anything is registered.
  auto name = RapidXMLInter::ParseXML(std::move(text), *list);
  if (!name) return false;
  std::lock_guard lock(m_lock);
  m_tables[*name] = m_all.emplace_back(std::move(list)).get();
  return true;
}

std::string DataListManager::ReadFile(const std::string& path) {
  std::ifstream file(path, std::ios::binary);
  std::ostringstream text;
  if (file) text << file.rdbuf();
  return std::move(text).str();
}

Ptr<const DataList> DataListManager::Find(std::string_view table) {
  std::lock_guard lock(m_lock);
  auto it = m_tables.find(table);
  return it == m_tables.end() ? nullptr : it->second;
}

Ptr<const DataList> DataListManager::GetDataList(std::string_view table) {
  auto list = Find(table);
  if (list || !CustomParseXml) return list;
  // Called without the lock: Parse takes the same std::mutex, which one thread must not lock
  // twice.
  CustomParseXml(std::string(table));
  return Find(table);
}

Row DataListManager::GetData(std::string_view table, int id) {
  auto list = GetDataList(table);
  return list ? list->Get(id) : Row();
}
Row DataListManager::GetData(std::string_view table, std::string_view name) {
  auto list = GetDataList(table);
  return list ? list->Get(name) : Row();
}

Ptr<const DataList> DataListManager::Propertise() {
  // Asks again on each call until the table is there, then keeps that pointer.
  return m_properties ? m_properties : m_properties = GetDataList("NatureORM");
}
Ptr<const DataList> DataListManager::Limit() { return m_limit ? m_limit : m_limit = GetDataList("Limit"); }

int DataListManager::QueryPropIdByName(std::string_view name) {
  auto list = Propertise();
  return list ? list->Get(name).ID() : 0;
}
std::string DataListManager::QureyPropNameById(int id) {
  Row row = Propertise() ? Propertise()->Get(id) : Row();
  // A row that lacks the column "name" gives "", not this text.
  return row ? row.Name() : "Not Fount Property!";
}
std::string DataListManager::QureyPropCNNameById(int id) {
  Row row = Propertise() ? Propertise()->Get(id) : Row();
  return row ? row.GetString("NameCN") : "未开启";
}

std::string DataListManager::QueryName(ItemType type, int id) {
  switch (type) {
    case ItemType::Currencies: return GetData("Currencies", id).GetString("describe");
    case ItemType::Property: return QureyPropCNNameById(id);
    case ItemType::Pet: return GetData("Pet", id).GetString("PetName");
    case ItemType::Item: return GetData("Card", id).GetString("ItemName");
    case ItemType::MonsterCard: return GetData("MonsterCard", id).GetString("MonsterName");
  }
  return "";
}
