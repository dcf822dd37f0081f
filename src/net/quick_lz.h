#pragma once
#include <cstddef>
#include <string>
#include <string_view>

// Expands one QuickLZ 1.5.0 block of level 1 or 3. Throws std::runtime_error for other levels, damaged blocks, and
// blocks that would become larger than `limit`.
std::string QuickLZDecompress(std::string_view block, std::size_t limit);

// --- nothing in the game calls this
// A block of level 1 or 3, with the long header. It holds the bytes as they are when that is shorter.
std::string QuickLZCompress(std::string_view bytes, int level);
