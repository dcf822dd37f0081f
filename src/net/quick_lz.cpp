/*
 * Packs and unpacks blocks in the QuickLZ format, levels 1 and 3. A block is a header followed
 * either by the raw bytes or by groups: a 32-bit control word, then up to 31 items, each a plain
 * byte or a reference to earlier output. The writer finds matches through one hash table for both
 * levels. The reader of level 1 has to rebuild that table from its own output, so both sides must
 * add the same places at the same steps.
 */
#include "net/quick_lz.h"

#include <algorithm>
#include <array>
#include <cstdint>
#include <stdexcept>

namespace {

// Peek reads zeros past the end, as the format looks ahead; bytes that are really used must exist.
class Source {
 public:
  explicit Source(std::string_view bytes) : m_bytes(bytes) {}
  std::uint32_t Peek(int size) const {
    std::uint32_t value = 0;
    for (int i = 0; i < size && m_at + i < m_bytes.size(); ++i)
      value |= static_cast<std::uint32_t>(static_cast<std::uint8_t>(m_bytes[m_at + i])) << 8 * i;
    return value;
  }
  void Skip(std::size_t size) {
    // m_at never passes the end, so this subtraction can't wrap, while m_at + size could.
    if (m_bytes.size() - m_at < size) throw std::runtime_error("a compressed block is cut off");
    m_at += size;
  }
  std::uint32_t Take(int size) {
    const std::uint32_t value = Peek(size);
    Skip(static_cast<std::size_t>(size));
    return value;
  }
  // The result points into the source's bytes and lives only as long as they do.
  std::string_view TakeText(std::size_t size) {
    const std::size_t from = m_at;
    Skip(size);
    return m_bytes.substr(from, size);
  }

 private:
  std::string_view m_bytes;
  std::size_t m_at = 0;
};

struct Match {
  std::size_t from;  // where in the output it is copied from
  std::size_t length;
};

// "abc" reads as 0x636261; 0x636 ^ 0x636261 is 0x636457, so its hash is 0x457. Near the end, zeros
// stand in for the absent bytes.
std::uint32_t HashAt(std::string_view bytes, std::size_t at) {
  const std::uint32_t start = Source(bytes.substr(at)).Peek(3);
  return (start >> 12 ^ start) & 0xFFF;
}

// Level 1 names the place of a match by the hash of its first three bytes: both sides keep the same table.
class Places {
 public:
  // An unused entry gives 0, which is also a real place, so callers must check the result.
  std::size_t Find(std::uint32_t hash) const { return m_places[hash]; }
  void AddUpTo(std::string_view bytes, std::size_t end) {  // all places before `end`
    for (; m_next < end; ++m_next) m_places[HashAt(bytes, m_next)] = m_next;
  }
  // Places inside a match are never entered in the table.
  void GoOnFrom(std::size_t next) { m_next = next; }

 private:
  std::array<std::size_t, 4096> m_places{};
  std::size_t m_next = 0;
};

// Low four bits other than 0 hold the length minus 2, for 3 to 17. If they are 0, a third byte
// holds the whole length. 0x4573 means hash 0x457, length 5.
Match ReadMatch1(Source& in, const Places& places) {
  const std::uint32_t code = in.Peek(3);
  const std::size_t from = places.Find(code >> 4 & 0xFFF);
  if (code & 0xF) {
    in.Skip(2);
    return Match{from, (code & 0xF) + 2};
  }
  in.Skip(3);
  return Match{from, code >> 16};
}

// Level 3 gives the distance, in one to four bytes.
Match ReadMatch3(Source& in, std::size_t at) {
  const std::uint32_t code = in.Peek(4);
  std::size_t distance, length;
  if ((code & 3) == 0) {
    in.Skip(1);
    distance = (code & 0xFF) >> 2;
    length = 3;
  } else if ((code & 2) == 0) {
    in.Skip(2);
    distance = (code & 0xFFFF) >> 2;
    length = 3;
  } else if ((code & 1) == 0) {
    in.Skip(2);
    distance = (code & 0xFFFF) >> 6;
    // Distance 20 and length 10 are stored as 20 << 6 | 7 << 2 | 2 = 1310.
    length = (code >> 2 & 15) + 3;
  } else if ((code & 127) != 3) {
    // A length field of 0 would mean length 2, which is too short for a match, so that pattern
    // marks the four-byte form instead.
    in.Skip(3);
    distance = code >> 7 & 0x1FFFF;
    length = (code >> 2 & 31) + 2;
  } else {
    in.Skip(4);
    distance = code >> 15;
    length = (code >> 7 & 255) + 3;
  }
  // Without this check the subtraction below could wrap to a huge place.
  if (distance == 0 || distance > at) throw std::runtime_error("a compressed block refers to what isn't there");
  return {at - distance, length};
}

std::string LittleEndian(std::size_t value, int size) {
  std::string bytes;
  for (int i = 0; i < size; ++i) bytes += static_cast<char>(value >> 8 * i);
  return bytes;
}

std::string WriteMatch1(std::size_t hash, std::size_t length) {
  return length < 18 ? LittleEndian(hash << 4 | (length - 2), 2) : LittleEndian(length << 16 | hash << 4, 3);
}
std::string WriteMatch3(std::size_t distance, std::size_t length) {
  if (length == 3 && distance < 64) return LittleEndian(distance << 2, 1);
  if (length == 3 && distance < 16384) return LittleEndian(distance << 2 | 1, 2);
  if (length <= 18 && distance < 1024) return LittleEndian(distance << 6 | (length - 3) << 2 | 2, 2);
  if (length <= 33) return LittleEndian(distance << 7 | (length - 2) << 2 | 3, 3);
  return LittleEndian(distance << 15 | (length - 3) << 7 | 3, 4);
}

// How many bytes at `at` can come from `from`. Readers may copy in words and look ahead, so a match keeps away from
// its own source and from the end.
std::size_t MatchLength(std::string_view bytes, std::size_t from, std::size_t at) {
  constexpr std::size_t kNearest = 3, kFarthest = 131070, kLongest = 255, kNoStart = 10, kNoMatch = 4;
  // This also keeps the next subtraction from wrapping: with 20 bytes, place 9 may match up to 7
  // bytes, and place 10 none.
  if (at < from + kNearest || at > from + kFarthest || at + kNoStart >= bytes.size()) return 0;
  const std::size_t most = std::min(kLongest, bytes.size() - kNoMatch - at);
  std::size_t length = 0;
  while (length < most && bytes[from + length] == bytes[at + length]) ++length;
  return length;
}

// The table of places is kept exactly as the reader of level 1 will keep it.
std::string PackItems(std::string_view bytes, bool level1) {
  Places places;
  std::string out;
  for (std::size_t at = 0; at < bytes.size();) {
    std::uint32_t control = 0x80000000u;
    std::string items;
    for (int item = 0; item < 31 && at < bytes.size(); ++item) {
      const std::uint32_t hash = HashAt(bytes, at);
      const std::size_t from = places.Find(hash), length = MatchLength(bytes, from, at);
      if (length < 3) {
        items += bytes[at++];
        // A hash needs three bytes, and the reader knows only those before `at`: with at = 5,
        // place 2 is the last one it can add.
        if (at >= 3) places.AddUpTo(bytes, at - 2);
        continue;
      }
      control |= 1u << item;
      items += level1 ? WriteMatch1(hash, length) : WriteMatch3(at - from, length);
      // Only after the lookup, or the place would find itself. The reader can hash it too, since a
      // match has at least three bytes.
      places.AddUpTo(bytes, at + 1);
      at += length;
      places.GoOnFrom(at);
    }
    out += LittleEndian(control, 4) + items;
  }
  return out;
}

}  // namespace

std::string QuickLZCompress(std::string_view bytes, int level) {
  if (level != 1 && level != 3) throw std::runtime_error("only the levels 1 and 3 are supported");
  constexpr std::size_t kLongHeader = 9;
  const std::string packed = PackItems(bytes, level == 1);
  // A block that doesn't shrink is stored raw; so is empty input, as a bare header.
  const bool pays = packed.size() < bytes.size();
  const std::string body = pays ? packed : std::string(bytes);
  // Bit 0 says packed, bit 1 four-byte sizes, bits 2 and 3 the level: a packed block of level 3
  // gets 0x4F.
  const auto flags = static_cast<char>(0x42 | level << 2 | pays);
  return flags + LittleEndian(kLongHeader + body.size(), 4) + LittleEndian(bytes.size(), 4) + body;
}

std::string QuickLZDecompress(std::string_view block, std::size_t limit) {
  Source in(block);
  const std::uint32_t flags = in.Take(1);
  const int width = flags & 2 ? 4 : 1;
  const std::uint32_t blockSize = in.Take(width), size = in.Take(width);
  if (!(flags & 4)) throw std::runtime_error("only the levels 1 and 3 are supported");
  // Checked before anything is reserved, so a false size can't claim more memory than `limit`.
  if (size > limit || blockSize > block.size()) throw std::runtime_error("a compressed block is too large");
  if (!(flags & 1)) return std::string(in.TakeText(size));

  const bool level1 = (flags >> 2 & 3) == 1;
  Places places;
  std::string out;
  out.reserve(size);
  std::uint32_t control = 1;  // one bit for each item: a match or a byte. The highest bit only marks the end
  while (out.size() < size) {
    // After 31 shifts the mark has reached bit 0 and the word is used up. It is set here in any
    // case: without it, control would fall to 0 and no further word would be read.
    if (control == 1) control = in.Take(4) | 0x80000000u;
    const bool isMatch = control & 1;
    control >>= 1;
    if (!isMatch) {
      out += static_cast<char>(in.Take(1));
      if (level1 && out.size() >= 3) places.AddUpTo(out, out.size() - 2);
      continue;
    }
    const std::size_t at = out.size();
    const Match match = level1 ? ReadMatch1(in, places) : ReadMatch3(in, at);
    // At the very start level 1 finds place 0 in its empty table, though nothing is there yet. The
    // last test keeps the output within `size`.
    if (match.from >= at || match.length < 3 || match.length > size - at)
      throw std::runtime_error("a compressed block refers to what isn't there");
    // Byte by byte: after "abc", a match from 0 with length 6 reads bytes that this loop has just
    // added.
    for (std::size_t i = 0; i < match.length; ++i) out += out[match.from + i];  // it may overlap with itself
    if (level1) {
      places.AddUpTo(out, at + 1);
      places.GoOnFrom(out.size());
    }
  }
  return out;
}
