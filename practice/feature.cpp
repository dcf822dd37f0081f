#include "practice/feature.h"

#include "base/log.h"
#include "net/messages/all.h"

namespace practice {

namespace {
auto& AllAnswers() {
  static auto& all = *new std::unordered_map<std::uint32_t, std::function<void(Guest&, std::string_view)>>;
  return all;
}
auto& AllFeatures() {
  static auto& all = *new std::vector<Moments>;
  return all;
}
}  // namespace

void Answers::Add(std::uint32_t id, Answer answer) {
  if (!AllAnswers().emplace(id, std::move(answer)).second) std::abort();  // two features answer the same message
}

Feature::Feature(Moments moments) { AllFeatures().push_back(moments); }
const std::vector<Moments>& Features() { return AllFeatures(); }

// None for an id that no type has.
static std::string_view NameOf(std::uint32_t id) {
#define MESSAGE(Type) &Type::schema,
  static constexpr const wire::Schema* all[] = {
#include "net/messages/all.inc"
  };
#undef MESSAGE
  for (const wire::Schema* type : all)
    if (type->id == id) return type->name;
  return {};
}

void Receive(Guest& guest, std::uint32_t id, std::string_view body) {
  const bool toAccounts = id >> 16 == 0x0020;
  auto answer = AllAnswers().find(id);
  if (answer == AllAnswers().end()) {
    if (auto name = NameOf(id); !name.empty())
      base::LogOnce(base::LogLevel::Info, "nobody answers " + std::string(name));
    return;
  }
  if (toAccounts != guest.atAccounts) return;
  try {
    answer->second(guest, body);
  } catch (const std::exception& e) {
    base::LogOnce(base::LogLevel::Warning, std::string("a message was not answered: ") + e.what());
  }
}

}  // namespace practice
