// check-tables CONTENT RULES: prints what is wrong with the tables.
#include <cstdio>
#include <exception>

#include "check.h"

int main(int count, char** words) try {
  if (count != 3) {
    std::puts("check-tables CONTENT RULES");
    return 2;
  }
  const auto faults = CheckTables(words[1], words[2]);
  for (const std::string& fault : faults) std::puts(fault.c_str());
  return faults.empty() ? 0 : 1;
} catch (const std::exception& error) {
  std::fprintf(stderr, "%s\n", error.what());
  return 1;
}
