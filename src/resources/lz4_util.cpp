/*
 * Compress cuts a stream into chunks of at most 1 MiB and writes for each its flags, its plain
 * length, its packed size if it was compressed, and then the bytes. Decompress walks the same
 * layout until the stream ends, so there is neither header nor end mark, and an empty file stands
 * for empty data. Both work on streams and throw; the file versions go through Convert, which
 * turns exceptions into log lines.
 */
#include "resources/lz4_util.h"

#include <lz4.h>
#include <lz4hc.h>

#include "base/log.h"

namespace LZ4Util {

enum Flags : std::uint64_t { Compressed = 1, HighCompression = 2 };
static constexpr int BlockSize = 1 << 20;

// 7 bits a byte, the lowest first; the top bit says that more follow.
static void WriteNumber(std::ostream& out, std::uint64_t value) {
  // 300 becomes 0xAC 0x02: the low seven bits 0x2C with the top bit set, then 300 >> 7 = 2.
  for (; value >= 0x80; value >>= 7) out.put(static_cast<char>(value | 0x80));
  out.put(static_cast<char>(value));
}
static std::uint64_t ReadNumber(std::istream& in) {
  std::uint64_t value = 0;
  // Ten bytes at most: a further one would shift past the 64 bits of the value.
  for (int shift = 0; shift < 64; shift += 7) {
    int byte = in.get();
    if (byte < 0) throw std::runtime_error("the compressed file is cut off");
    value |= static_cast<std::uint64_t>(byte & 0x7F) << shift;
    if (byte < 0x80) return value;
  }
  throw std::runtime_error("a length in the compressed file is too long");
}

void Compress(std::istream& plain, std::ostream& packed) {
  std::vector<char> block(BlockSize), small(BlockSize);
  // A short last read puts the stream into its fail state but still counts its bytes, so 2.5 MiB
  // give chunks of 1, 1 and 0.5 MiB.
  while (plain.read(block.data(), BlockSize), plain.gcount() > 0) {
    int length = static_cast<int>(plain.gcount());
    // With room for length - 1 bytes LZ4 returns 0 unless the chunk gets smaller. Such a chunk is
    // stored raw, with flags 2 and no size, instead of flags 3.
    int size = LZ4_compress_HC(block.data(), small.data(), length, length - 1, LZ4HC_CLEVEL_DEFAULT);
    WriteNumber(packed, size > 0 ? Compressed | HighCompression : HighCompression);
    WriteNumber(packed, length);
    if (size > 0) WriteNumber(packed, size);
    packed.write(size > 0 ? small.data() : block.data(), size > 0 ? size : length);
  }
  if (!packed.flush()) throw std::runtime_error("the compressed file can't be written");
}

// In steps, so that an announced length takes no more memory than there are bytes.
static void ReadBytes(std::istream& in, std::string& bytes, std::uint64_t count) {
  bytes.clear();
  while (bytes.size() < count) {
    std::size_t have = bytes.size(), step = std::min<std::uint64_t>(count - have, BlockSize);
    bytes.resize(have + step);
    if (!in.read(bytes.data() + have, static_cast<std::streamsize>(step)))
      throw std::runtime_error("the compressed file is cut off");
  }
}

void Decompress(std::istream& packed, std::ostream& plain, std::uint64_t largest) {
  std::string data, block;
  std::uint64_t written = 0;
  while (packed.peek() >= 0) {
    std::uint64_t flags = ReadNumber(packed), length = ReadNumber(packed);
    std::uint64_t size = flags & Compressed ? ReadNumber(packed) : length;
    if (size > length || (flags & Compressed && flags > (Compressed | HighCompression)))
      throw std::runtime_error("the compressed file is damaged");
    // As size is no larger than length, it is 0 too, and no bytes follow.
    if (length == 0) continue;
    ReadBytes(packed, data, size);
    if (flags & Compressed) {
      // No block grows more than 255 times; a larger announced length is a lie.
      if (length > size * 255 || length > INT_MAX) throw std::runtime_error("the compressed file is damaged");
      block.resize(length);
      // Malformed input gives a negative result, so the one comparison catches it along with a
      // wrong length.
      int got = LZ4_decompress_safe(data.data(), block.data(), static_cast<int>(size), static_cast<int>(length));
      if (got != static_cast<int>(length)) throw std::runtime_error("the compressed file is damaged");
      std::swap(data, block);
    }
    // Counted before the write, so that plain never receives more than largest.
    written += data.size();
    if (written > largest) throw std::runtime_error("the compressed file holds more than can be");
    plain.write(data.data(), static_cast<std::streamsize>(data.size()));
  }
  if (!plain.flush()) throw std::runtime_error("the plain file can't be written");
}

// The two paths must differ, because the output is removed before the input is opened. That order
// keeps an older output from passing for the new one when the input is missing.
static void Convert(const std::string& inputFile, const std::string& outputFile,
                    void (*convert)(std::istream&, std::ostream&)) {
  try {
    std::error_code ignored;
    std::filesystem::remove(outputFile, ignored);
    std::ifstream in(inputFile, std::ios::binary);
    if (!in) throw std::runtime_error("there is no such file");
    std::ofstream out(outputFile, std::ios::binary | std::ios::trunc);
    convert(in, out);
  } catch (const std::exception& error) { LogError(inputFile + ": " + error.what()); }
}
void CompressFile(const std::string& inputFile, const std::string& outputFile) {
  Convert(inputFile, outputFile, Compress);
}
void DecompressFile(const std::string& inputFile, const std::string& outputFile) {
  // The default for largest is no part of a function pointer's type, so a lambda has to supply it.
  Convert(inputFile, outputFile, [](std::istream& packed, std::ostream& plain) { Decompress(packed, plain); });
}

}  // namespace LZ4Util
