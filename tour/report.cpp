/*
 * Keeps records as lines of kind, tab and text, which Add appends and All and Last find by kind.
 */
#include "tour/report.h"

#include "base/text.h"

namespace tour {

void Report::Add(std::string_view kind, std::string_view text) const {
  // A line break inside the text would split the record in two.
  std::ofstream(m_file, std::ios::app) << std::string(kind) + '\t' + Replace(text, "\n", " ") + '\n';
}

std::vector<std::string> Report::All(std::string_view kind) const {
  // With the tab, a kind doesn't match a longer one that begins alike.
  const std::string start = std::string(kind) + '\t';
  std::vector<std::string> found;
  std::ifstream file(m_file);
  for (std::string line; std::getline(file, line);)
    if (line.starts_with(start)) found.push_back(line.substr(start.size()));
  return found;
}

std::string Report::Last(std::string_view kind) const {
  const auto all = All(kind);
  return all.empty() ? "" : all.back();
}

}  // namespace tour
