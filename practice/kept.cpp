/*
 * Keeps named values for features and turns them into pages and back. Each feature declares under
 * its name how its value is made, read and written; Keepings looks that up in the shared Sorts and
 * makes a value when it is first asked for.
 */
#include "practice/kept.h"

#include "base/log.h"

namespace practice {

namespace {
std::map<std::string, keeping::Sort>& Sorts() {
  // Made at first use, so that static initialisers can declare in whatever order they run, and
  // never destroyed.
  static auto& sorts = *new std::map<std::string, keeping::Sort>;
  return sorts;
}
}  // namespace

const Page* Page::Find(std::string_view wanted) const {
  const auto found = std::ranges::find(pages, wanted, &Page::name);
  return found == pages.end() ? nullptr : &*found;
}

// Shortens the caller's view: "a, b" yields "a", then "b", then an empty name at the end.
std::string keeping::NextName(std::string_view& names) {
  names.remove_prefix(std::min(names.find_first_not_of(", "), names.size()));
  const std::string name(names.substr(0, names.find_first_of(", ")));
  names.remove_prefix(name.size());
  return name;
}

std::string keeping::ToHex(std::string_view bytes) {
  constexpr char Digits[] = "0123456789abcdef";
  std::string text;
  for (const unsigned char byte : bytes) text += {Digits[byte >> 4], Digits[byte & 15]};
  return text;
}

std::string keeping::FromHex(std::string_view text) {
  if (text.size() % 2) Unreadable(text);
  std::string bytes;
  for (const char* at = text.data(); at != text.data() + text.size(); at += 2) {
    unsigned char byte = 0;
    // from_chars stops quietly at a wrong character, so "1g" is only caught by comparing where it
    // stopped.
    if (std::from_chars(at, at + 2, byte, 16).ptr != at + 2) Unreadable(text);
    bytes += static_cast<char>(byte);
  }
  return bytes;
}

// Always throws; FromHex relies on it not returning.
void keeping::Unreadable(std::string_view text) {
  throw std::invalid_argument("\"" + std::string(text.substr(0, 40)) + "\" is not what belongs there");
}

void keeping::Declare(const char* name, Sort sort) {
  if (Sorts().emplace(name, sort).second) return;
  std::fprintf(stderr, "two features of the practice server keep something as %s\n", name);
  std::abort();
}

void* Keepings::Of(const std::string& name) {
  auto& value = m_values[name];
  if (!value) value = Sorts().at(name).make();
  return value.get();
}

void Keepings::Read(const Page& page) {
  const auto sort = Sorts().find(page.name);
  // Pages nobody declared are kept, and Write puts them out again unchanged.
  if (sort == Sorts().end()) m_unknown.push_back(page);
  else sort->second.read(page, Of(page.name));
}

std::vector<Page> Keepings::Write() const {
  std::vector<Page> pages = m_unknown;
  for (const auto& [name, value] : m_values)
    Sorts().at(name).write(value.get(), pages.emplace_back(Page{.name = name}));
  return pages;
}

}  // namespace practice
