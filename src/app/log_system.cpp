#include "app/log_system.h"

#include <fstream>
#include <mutex>

#include "base/log.h"
#include "engine/platform/device.h"

namespace LogSystem {
namespace {
std::recursive_mutex lock;  // one line at a time
bool toConsole = true, toFile = false;
std::ofstream file;
int linesWritten = 0, rewindAfter = 256;
std::string lastLine;
std::vector<std::string> traced;

std::string Now() { return DateTime::Now().ToString("MM-dd HH:mm:ss.fff"); }
long long Memory() { return engine::Device::Current().MemoryInUse(); }
}  // namespace

bool Init(const std::string& strLogFile, bool bFileLog, bool bDebugLog, int iLogMaxLines) {
  std::lock_guard hold(lock);
  toFile = bFileLog;
  toConsole = bDebugLog;
  if (!toFile) return true;
  std::error_code ignored;
  std::filesystem::remove(strLogFile, ignored);  // whoever reads the old one keeps it
  file.close();
  file.open(strLogFile, std::ios::binary | std::ios::trunc);
  if (!file) throw std::runtime_error("can't write the log file " + strLogFile);
  rewindAfter = iLogMaxLines;
  return true;
}

std::string StringBuilder(int iType, Pieces args) {
  std::string line = (iType == 0 ? "[Info " : iType == 1 ? "[Warn " : "[Error ") + Now() + "]";
  for (const FormatArgument& piece : args) line += FormatList("{0}", {piece});
  return line;
}

void Write(int iType, Pieces args) {
  std::string line = StringBuilder(iType, args);
  if (iType == 0) line += " " + Now() + " total mem " + std::to_string(Memory() / 1000);
  std::lock_guard hold(lock);
  if (toConsole) (iType == 0 ? LogInfo : iType == 1 ? base::LogWarning : base::LogError)(line);
  if (toFile) TraceFile(line);
}

void TraceFile(const std::string& str) {
  std::lock_guard hold(lock);
  if (!file.is_open() || (!lastLine.empty() && lastLine == str)) return;
  lastLine = str;
  file << str << '\n' << std::flush;
  if (linesWritten++ > rewindAfter) {
    file.seekp(0);  // the rest of the older lines stays behind the newer ones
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
  for (const std::string& line : traced) file << line << '\n';
  file.flush();
}

}  // namespace LogSystem
