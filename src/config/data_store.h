#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/ordered_map.h"

// Objects of one type by id, for the whole run: MetaData<Recipe>::AddMetadata("soup", recipe).
template <class T>
class MetaData {
 public:
  // --- nothing in the game calls these
  static void Removedata(std::string_view id) { All().Remove(id); }
  static std::vector<T> GetList() {
    std::vector<T> list;
    for (auto& [id, t] : All()) list.push_back(t);
    return list;
  }
  static void Clear() { All().Clear(); }
  static void AddMetadata(const std::string& id, T t) {
    Removedata(id);
    All().Set(id, std::move(t));
  }
  static T* GetMetadata(std::string_view id) { return All().Find(id); }
  static std::vector<std::string> GetIds() {
    std::vector<std::string> ids;
    for (auto& [id, t] : All()) ids.push_back(id);
    return ids;
  }

 private:
  static base::OrderedMap<std::string, T>& All() {
    static base::OrderedMap<std::string, T> all;
    return all;
  }
};

// Where the text of an XMLData lies: in a file, in a built-in resource, or in a file that begins as the resource
// "XML/DB".
enum class XMLDataMode { Extern, Resource, DB };

// The half of XMLData that knows nothing of its type.
class XMLDataText {
 public:
  XMLDataText(const std::string& file, std::string_view modeText);  // a mode's name or number; others throw

 protected:
  void LoadXML();
  void CreateXML() const;  // a resource is never written
  std::string m_fileName, m_data;
  XMLDataMode m_mode;
};

// Writes an object's values by name, or reads them back.
class XMLFields {
 public:
  XMLFields() = default;
  explicit XMLFields(std::string_view text);  // throws when it isn't XML
  void operator()(const char* name, int& value);
  void operator()(const char* name, float& value);
  void operator()(const char* name, bool& value);
  void operator()(const char* name, std::string& value);

  // --- nothing in the game calls this
  std::string Text() const;

 private:
  bool m_reading = false;
  base::OrderedMap<std::string, std::string> m_values;
};

// Keeps one object as an XML document. T names its values: void Fields(XMLFields& f) { f("level", level); }
template <class T>
class XMLData : XMLDataText {
 public:
  using XMLDataText::XMLDataText;

  // --- nothing in the game calls these
  std::optional<T> GetData() { return m_object ? m_object : LoadData(); }
  std::optional<T> LoadData() {
    LoadXML();
    m_object = m_data.empty() ? std::nullopt : std::optional<T>(DeserializeObject(m_data));
    return m_object;
  }
  static std::string SerializeObject(T& object) {
    XMLFields fields;
    object.Fields(fields);
    return fields.Text();
  }
  static T DeserializeObject(std::string_view text) {
    T object;
    XMLFields fields(text);
    object.Fields(fields);
    return object;
  }
  void SaveData(T data) {
    m_data = SerializeObject(data);
    m_object = std::move(data);
    CreateXML();
  }

 private:
  std::optional<T> m_object;
};
