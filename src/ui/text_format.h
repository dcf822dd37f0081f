#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "base/date_time.h"
#include "config/data_list.h"

// Numbers and table texts as players read them.
namespace UI {

std::string CoinFormat(std::uint64_t coin);       // "12万"; nothing for 0
std::string CoinFormat(int coin);                 // "12亿3456万"
std::string CellAmount(std::string_view digits);  // as an item's cell has room for it: "1234567", but "1234万"

// "3/2", the held amount green when it is enough, else red.
std::string HeldOfNeeded(std::int64_t held, std::int64_t needed);

std::string TimeAgo(base::DateTime then);  // "3天前", in the largest unit alone

// The row's description with its placeholders filled in, in lines of that many characters.
std::string GetBuffDescription(const Row& buff_data, int buff_lv, int width);

// What stands between two characters, these included: CreatePattern('{', '}').Matches(text).
struct Pattern {
  char start, end;
  std::vector<std::string> Matches(std::string_view text) const;
};
inline Pattern CreatePattern(char start, char end) { return {start, end}; }

std::string WordWrap(std::string_view text, int width);     // lines of at most that many characters
int BreakLine(std::u32string_view text, int pos, int max);  // how many characters the line at pos takes

// --- nothing in the game calls these
std::string GetBuffDescription(std::string_view buff_name, int buff_lv, int width);
std::string GetBuffDescription(int buff_id, int buff_lv, int width);

}  // namespace UI
