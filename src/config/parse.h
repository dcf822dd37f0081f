#pragma once
#include <string>
#include <string_view>
#include <utility>

#include "base/list.h"

// Readers of table cells that hold several values.
namespace Parse {

int ToInt(std::string_view value);  // 0 for anything but a whole number

// "1001:5|1002:10" → (1001, 5), (1002, 10). A piece without a second part is left out.
base::List<std::pair<int, int>> ParseInt_Int(std::string_view value);

}  // namespace Parse

namespace StringSplit {

// The pieces between the separators; empty ones are dropped.
base::List<std::string> GetArray(std::string_view separator, std::string_view inputString);

}  // namespace StringSplit
