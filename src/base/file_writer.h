#pragma once
#include <cstdint>
#include <string>
#include <string_view>

namespace base {

// Writes a draft, then replaces the old file with it: after a crash or power failure one of the two is there, and
// whole. Returns false if the old one stays. A new file gets these rights.
bool ReplaceFile(const std::string& path, std::string_view bytes, unsigned rights = 0644);

// A file that is written piece by piece, with its folders; others can read it meanwhile.
class FileWriter {
 public:
  enum class Mode { Truncate, Keep };
  explicit FileWriter(const std::string& path, Mode mode = Mode::Truncate, unsigned rights = 0644);
  ~FileWriter();
  FileWriter(const FileWriter&) = delete;
  bool Write(std::string_view bytes);  // goes on where the last write ended
  bool WriteAt(std::int64_t position, std::string_view bytes);
  bool Flush();  // onto the disk; a file whose name gets there before its bytes may be empty after a power failure
  std::int64_t Position() const { return m_position; }

 private:
  int m_file = -1;
  std::int64_t m_position = 0;
};

}  // namespace base
