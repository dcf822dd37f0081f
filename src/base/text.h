#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace base {

// Texts are UTF-8. Lengths and positions that the rules of the game talk about count UTF-16 units: most characters are
// one, those beyond the basic plane (many faces) are two. Damaged bytes count as one character each.
int TextLength(std::string_view text);
std::string TextPart(std::string_view text, int start, int length = -1);  // clamped; never cuts a character in half
std::size_t ByteOf(std::string_view text, int position);                  // where that position lies
int PositionOf(std::string_view text, std::size_t byte);
int IndexOf(std::string_view text, std::string_view part, int start = 0);  // −1 when it is not there

char32_t NextCharacter(std::string_view text, std::size_t& byte);  // reads one and moves on; damaged bytes read U+FFFD
void AppendCharacter(std::string& text, char32_t character);
std::u16string ToUtf16(std::string_view text);
std::string ToUtf8(std::u16string_view text);
bool ValidUtf8(std::string_view text);

enum class EmptyParts { Keep, Drop };
std::vector<std::string> Split(std::string_view text, std::string_view separators, EmptyParts = EmptyParts::Keep);
// The list in a table cell: "1,2,3". An empty cell is an empty list; unreadable parts are 0.
std::vector<int> SplitInts(std::string_view cell, std::string_view separators = ",");
std::string Join(const std::vector<std::string>& parts, std::string_view between);

std::string_view Trim(std::string_view text, std::string_view characters = " \t\r\n\v\f");
std::string Replace(std::string_view text, std::string_view part, std::string_view with);
std::string ToLower(std::string_view text);  // A to Z only
std::string ToUpper(std::string_view text);

}  // namespace base
