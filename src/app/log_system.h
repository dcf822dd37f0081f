#pragma once
#include <initializer_list>
#include <string>
#include <string_view>

#include "base/format.h"

// The log's file, which takes whatever goes through base/log.h, and the trace of the start and the channel: tagged
// lines with a time, to the console, to that file or nowhere, as two switches say. Callers pass the pieces of a line
// one by one. May be used on any thread.
namespace LogSystem {

// With a file: replaces it, and starts over at its top after so many lines. Throws when it cannot be written.
bool Init(const std::string& strLogFile, bool bFileLog, bool bDebugLog, int iLogMaxLines);

enum LineType { InfoLine, WarningLine, ErrorLine };  // any other number counts as an error
using Pieces = std::initializer_list<base::FormatArgument>;
void Write(int iType, Pieces args);
std::string StringBuilder(int iType, Pieces args);

template <class... A>
void Log(const A&... args) {  // also logs the memory in use
  Write(InfoLine, {base::FormatArgument(args)...});
}
template <class... A>
void LogError(const A&... args) {
  Write(ErrorLine, {base::FormatArgument(args)...});
}

void TraceFile(const std::string& str);  // straight into the file; a line that repeats the last one is left out

// --- nothing in the game calls these
template <class... A>
void LogWarning(const A&... args) {
  Write(WarningLine, {base::FormatArgument(args)...});
}
void TraceLine(std::string_view strLine);  // into a buffer …
void TraceAllLine();                       // … that this writes out

}  // namespace LogSystem
