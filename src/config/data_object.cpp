/*
 * Gives the cells of a table row a changeable life of their own: Init copies each one as text into
 * a Property, and Set replaces values later. A Property holds an int, a float or a text and
 * converts it when read. Set changes the value inside an existing Property, so whoever shares that
 * Property sees the new value.
 */
#include "config/data_object.h"

#include "base/number.h"
#include "base/text.h"

int Property::GetInt() const {
  if (auto* text = std::get_if<std::string>(&value)) return ToInt(*text);
  if (auto* number = std::get_if<float>(&value)) return Saturate(*number);
  // Text and float are ruled out above, so this get finds an int.
  return std::get<int>(value);
}
float Property::GetFloat() const {
  if (auto* text = std::get_if<std::string>(&value)) return ToFloat(*text);
  if (auto* number = std::get_if<int>(&value)) return static_cast<float>(*number);
  return std::get<float>(value);
}
std::string Property::GetString() const {
  if (auto* text = std::get_if<std::string>(&value)) return std::string(Trim(*text));
  if (auto* number = std::get_if<float>(&value)) return ToText(*number);
  return ToText(std::get<int>(value));
}

void DataObject::Init(Row data) {
  id = data.ID();
  name = data.Name();
  data.Foreach([this](std::string_view column, std::string_view text) {
    std::string key(column);
    // A second Init with the same columns throws here; id and name are already those of the new
    // row by then.
    if (properties.Contains(key)) throw std::invalid_argument("the value is already there: " + key);
    // A gap in the row arrives as a view without data and becomes an empty text.
    properties.Set(key, Make<Property>(key, std::string(text)));
  });
}

Shared<Property> DataObject::Get(std::string_view key) const {
  auto* found = properties.Find(key);
  return found ? *found : nullptr;
}
int DataObject::GetInt(std::string_view key) const {
  auto found = Get(key);
  return found ? found->GetInt() : 0;
}
float DataObject::GetFloat(std::string_view key) const {
  auto found = Get(key);
  return found ? found->GetFloat() : 0;
}
std::string DataObject::GetString(std::string_view key) const {
  auto found = Get(key);
  return found ? found->GetString() : "";
}

void DataObject::Set(const std::string& key, Property::Value value) {
  if (auto found = Get(key)) found->value = std::move(value);
  else properties.Set(key, Make<Property>(key, std::move(value)));
}
void DataObject::Set(Shared<Property> prop) {
  if (auto found = Get(prop->key)) found->value = prop->value;
  else properties.Set(prop->key, prop);
}
void DataObject::Foreach(const std::function<void(Property&)>& action) const {
  for (auto& [key, property] : properties) action(*property);
}

DataObject Row::CreateObject() const { return {}; }
