/*
 * Writes files through a POSIX descriptor, in sequence or at a given position, and replaces whole
 * files by way of a draft beside them. A failed open is logged and leaves m_file at -1, which
 * makes later writes and flushes return false.
 */
#include "base/file_writer.h"

#include <fcntl.h>
#include <unistd.h>

#include <cerrno>
#include <cstring>
#include <filesystem>

#include "base/log.h"

namespace base {

bool ReplaceFile(const std::string& path, std::string_view bytes, unsigned rights) {
  const std::string draft = path + ".new";
  std::error_code failed;
  {
    FileWriter file(draft, FileWriter::Mode::Truncate, rights);
    if (file.Write(bytes) && file.Flush()) {
      // Within one file system rename swaps the name in one step, so the draft must be complete
      // and flushed before it.
      std::filesystem::rename(draft, path, failed);
      if (!failed) return true;
    }
  }
  std::filesystem::remove(draft, failed);  // or half a draft would stay on a full disk
  return false;
}

FileWriter::FileWriter(const std::string& path, Mode mode, unsigned rights) {
  std::error_code failed;
  std::filesystem::create_directories(std::filesystem::path(path).parent_path(), failed);
  m_file = open(path.c_str(), O_CREAT | O_WRONLY | O_CLOEXEC | (mode == Mode::Truncate ? O_TRUNC : 0), rights);
  if (m_file < 0) LogOnce(LogLevel::Error, "can't write " + path + ": " + std::strerror(errno));
}
FileWriter::~FileWriter() {
  if (m_file >= 0) close(m_file);
}
bool FileWriter::Write(std::string_view bytes) { return WriteAt(m_position, bytes); }
// pwrite may take only a part: with 10 bytes for position 100 and 4 done, the next round writes 6
// at 104. m_position moves only after the last byte.
bool FileWriter::WriteAt(std::int64_t position, std::string_view bytes) {
  if (m_file < 0) return false;
  while (!bytes.empty()) {
    ssize_t done = pwrite(m_file, bytes.data(), bytes.size(), position);
    if (done < 0 && errno == EINTR) continue;
    if (done <= 0) return false;
    position += done;
    bytes.remove_prefix(static_cast<std::size_t>(done));
  }
  m_position = position;
  return true;
}
bool FileWriter::Flush() { return m_file >= 0 && fsync(m_file) == 0; }

}  // namespace base
