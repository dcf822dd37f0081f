#pragma once
#include <map>
#include <string>
#include <vector>

#include "net/wire.h"

namespace tour {

// Makes well-formed messages of any type that say wrong things. The nearer to the truth they are, the deeper they get,
// so it learns from true ones which numbers and texts a field can hold.
class Forger {
 public:
  void Learn(const wire::Schema& type, std::string_view body);
  void LearnId(int id) { m_ids.push_back(id); }  // of something that exists

  std::string Distort(const wire::Schema& type, std::string_view body);  // wrong in a few places
  std::string Invent(const wire::Schema& type);

 private:
  // One value of a field: a number, or the bytes of a text, a record or a fraction.
  struct Value {
    std::uint64_t number = 0;
    std::string bytes;
    bool operator==(const Value&) const = default;
  };
  using Values = std::vector<Value>;
  using Fields = std::vector<Values>;  // as in the schema

  static Fields Read(const wire::Schema& type, std::string_view body);
  static std::string Write(const wire::Schema& type, const Fields& fields);

  void DistortField(const wire::Field& field, Values& values);
  void DistortList(const wire::Field& field, Values& values);
  Value AnyValue(const wire::Field& field);
  std::int64_t AnyNumber();
  std::string AnyText();
  std::string DistortText(std::string text);

  std::map<const wire::Field*, Values> m_seen;
  std::map<const wire::Schema*, Values> m_samples;
  Values m_numbers, m_texts;  // of all fields
  std::vector<int> m_ids;
  int m_depth = 0;  // of records in records
};

}  // namespace tour
