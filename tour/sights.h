#pragma once
#include <string>
#include <vector>

namespace tour {

// The way to each feature's main screen. A new feature adds a line.
struct Sight {
  const char* name;
  std::vector<std::string> way;  // taps; a way that begins with "then" goes on from the sight before
  const char* person = nullptr;  // to whom one talks first
};
extern const std::vector<Sight> sights;

void GoTo(const Sight& sight);
void ClearTheView();
void ShowThePortraitsRow(bool shown);

}  // namespace tour
