/*
 * Sends tagged lines to the console, the file or nowhere. With the console on, Write hands a line
 * to the general log, whose sink, FileSink, brings it back here for the file; with it off, Write
 * calls FileSink itself, so either way the line takes one path to the file. TraceFile does the
 * writing, under the lock.
 */
#include "app/log_system.h"

#include <atomic>
#include <fstream>
#include <mutex>

#include "base/log.h"
#include "engine/platform/device.h"

namespace LogSystem {
namespace {
constexpr const char* kTags[] = {"[Info ", "[Warn ", "[Error "};  // by LogLevel

std::mutex lock;  // guards the file; may be taken while the log's lock is held, never the other way round
// Atomic because Write and FileSink read them without taking the lock.
std::atomic<bool> toConsole = true, toFile = false;
std::ofstream file;
int linesWritten = 0, rewindAfter = 256;
std::string lastLine;
std::vector<std::string> traced;

std::string Now() { return DateTime::Now().ToString("MM-dd HH:mm:ss.fff"); }
long long Memory() { return engine::Device::Current().MemoryInUse(); }
LogLevel LevelOf(int type) {
  return type == InfoLine ? LogLevel::Info : type == WarningLine ? LogLevel::Warning : LogLevel::Error;
}
const char* TagOf(LogLevel level) { return kTags[static_cast<int>(level)]; }

void FileSink(LogLevel level, std::string_view line) {
  if (!toFile) return;
  // Lines from Write already start with their tag and pass unchanged; others get tag and time
  // here. The cast relies on LogLevel and LineType having the same numbers.
  TraceFile(line.starts_with(TagOf(level)) ? std::string(line) : StringBuilder(static_cast<int>(level), {line}));
}
}  // namespace

bool Init(const std::string& strLogFile, bool bFileLog, bool bDebugLog, int iLogMaxLines) {
  static std::once_flag listening;
  // Once only, as a second sink would double each line in the file. It stands before the guard, so
  // that the log isn't called with this lock held.
  std::call_once(listening, AddLogSink, FileSink);
  std::lock_guard hold(lock);
  toFile = bFileLog;
  toConsole = bDebugLog;
  if (!toFile) return true;
  std::error_code ignored;
  std::filesystem::remove(strLogFile, ignored);  // a program that has the old file open keeps it
  // Opening a stream that is still open fails, so a repeated Init has to close it first.
  file.close();
  file.open(strLogFile, std::ios::binary | std::ios::trunc);
  if (!file) throw std::runtime_error("can't write the log file " + strLogFile);
  rewindAfter = iLogMaxLines;
  return true;
}

std::string StringBuilder(int iType, Pieces args) {
  std::string line = TagOf(LevelOf(iType)) + Now() + "]";
  for (const FormatArgument& piece : args) line += FormatList("{0}", {piece});
  return line;
}

void Write(int iType, Pieces args) {
  std::string line = StringBuilder(iType, args);
  const LogLevel level = LevelOf(iType);
  if (level == LogLevel::Info) line += " " + Now() + " total mem " + std::to_string(Memory() / 1000);
  if (!toConsole) return FileSink(level, line);
  switch (level) {
    case LogLevel::Info: return LogInfo(line);
    case LogLevel::Warning: return base::LogWarning(line);
    case LogLevel::Error: return base::LogError(line);
  }
}

void TraceFile(const std::string& str) {
  std::lock_guard hold(lock);
  if (!file.is_open() || (!lastLine.empty() && lastLine == str)) return;
  lastLine = str;
  file << str << '\n' << std::flush;
  // The count is compared before it goes up: with 256, the 258th line is the one that triggers the
  // rewind.
  if (linesWritten++ > rewindAfter) {
    file.seekp(0);  // older lines that aren't overwritten stay behind the newer ones
    linesWritten = 0;
  }
}

void TraceLine(std::string_view strLine) {
  std::lock_guard hold(lock);
  traced.push_back(Now() + "\t" + std::string(strLine) + "\t" + std::to_string(Memory()));
}

void TraceAllLine() {
  std::lock_guard hold(lock);
  if (!file.is_open()) return;
  // Writes directly, since TraceFile would take the lock a second time and hang.
  for (const std::string& line : traced) file << line << '\n';
  file.flush();
}

}  // namespace LogSystem
