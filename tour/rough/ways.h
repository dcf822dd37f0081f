#pragma once
#include <filesystem>
#include <map>
#include <string>

#include "tour/chapter.h"
#include "tour/report.h"

namespace tour {

// For each screen, the chapter that comes to it soonest. In a file each line has a chapter and its screens.
class Ways {
 public:
  static Ways Read(const std::filesystem::path& file);
  void Write(const std::filesystem::path& file) const;

  static void Note(const Report& report, const std::string& screen, double seconds);  // since the game was started
  void Learn(const std::string& chapter, const Report& report);                       // what was noted there

  const Chapter* To(const std::string& screen) const;  // null when it isn't known

 private:
  struct Way {
    std::string chapter;
    double seconds = 0;
  };
  std::map<std::string, Way> m_ways;
};

}  // namespace tour
