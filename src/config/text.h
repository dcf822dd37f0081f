#pragma once
#include <string>
#include <string_view>

#include "base/ordered_map.h"

// The texts that the player sees, in the language of the settings: captions and formats from the table "StringLabel",
// notices and questions from "StringMessage". A key without a row gives "".
namespace TEXT {

void BindTable();  // reads both tables; throws on a duplicate name or id

std::string LABEL(std::string_view key);
std::string LABEL(int id);
std::string MESSAGE(std::string_view key);
bool HasLABEL(std::string_view key);
std::string GivenLABEL(std::string_view key);  // throws MissingValue without a row

// Keys without a row read as themselves: for tests and previews, which have few tables.
extern bool missingReadAsKeys;

// --- nothing in the game calls these
std::string MESSAGE(int id);
// "1:5|2:7" with '|' and ':' → 1 → 5, 2 → 7. The first of equal keys counts; throws at a piece without a value.
base::OrderedMap<std::string, std::string> ParseIdNum(std::string_view text, char split1, char split2);

}  // namespace TEXT
