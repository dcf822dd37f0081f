/*
 * Remembers for each screen the chapter that gets there soonest. Note puts the time of an arrival
 * into a run's report, Learn merges such reports and keeps the quickest way, and To looks up the
 * chapter. Write and Read carry this from run to run as lines of a chapter and its screens,
 * without the times, so names can't contain spaces.
 */
#include "tour/rough/ways.h"

#include <fstream>
#include <sstream>

namespace tour {

Ways Ways::Read(const std::filesystem::path& file) {
  Ways ways;
  std::ifstream lines(file);
  for (std::string line; std::getline(lines, line);) {
    std::istringstream words(line);
    std::string chapter;
    words >> chapter;
    for (std::string screen; words >> screen;) ways.m_ways[screen] = {chapter};
  }
  return ways;
}

void Ways::Write(const std::filesystem::path& file) const {
  std::map<std::string, std::string> screensOf;
  for (const auto& [screen, way] : m_ways) screensOf[way.chapter] += " " + screen;
  std::ofstream lines(file);
  for (const auto& [chapter, screens] : screensOf) lines << chapter << screens << '\n';
}

void Ways::Note(const Report& report, const std::string& screen, double seconds) {
  constexpr double Restart = 100;  // costs as much as these seconds of play
  // Earlier runs count too: after runs of 50 and 80 seconds, a screen reached at 20 is noted as
  // 350.
  for (const std::string& before : report.All("played")) seconds += std::stod(before) + Restart;
  report.Add("way", screen + " " + std::to_string(seconds));
}

void Ways::Learn(const std::string& chapter, const Report& report) {
  for (const std::string& line : report.All("way")) {
    std::string screen;
    Way way{chapter};
    std::istringstream(line) >> screen >> way.seconds;
    // A new screen is compared with itself and stays; on a tie the earlier way is kept.
    if (Way& best = m_ways.try_emplace(screen, way).first->second; way.seconds < best.seconds) best = way;
  }
}

const Chapter* Ways::To(const std::string& screen) const {
  const auto way = m_ways.find(screen);
  if (way == m_ways.end()) return nullptr;
  const auto chapter = std::ranges::find(Chapter::All(), way->second.chapter, &Chapter::name);
  // Null also when the file names a chapter that no longer exists.
  return chapter == Chapter::All().end() ? nullptr : *chapter;
}

}  // namespace tour
