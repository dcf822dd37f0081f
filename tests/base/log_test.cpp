/*
 * Checks that a logged fault names the place where it was thrown. A sink keeps the latest line,
 * Guarded turns a thrown exception into such a line, and the addresses after kThrownAt are
 * compared with where the throwing function stands in the file.
 */
#include "base/log.h"

#include <elf.h>
#include <gtest/gtest.h>
#include <sys/auxv.h>

#include "base/ref.h"
#include "base/trace.h"

namespace {

std::string g_latestLine;

// Inlined into its caller, it would have no call address of its own to look for.
[[gnu::noinline]] void SellNothing() { throw MissingValue("nothing to sell"); }
void ReadFarOutside() { (void)std::vector<int>(2).at(7); }  // the standard library throws there

std::string Logged(void (*fault)()) {
  Guarded("shop", fault);
  return g_latestLine;
}

// Where a function stands in the file of this program, from which addr2line counts.
std::uintptr_t InFile(void (*function)()) {
  Elf64_Ehdr header;
  std::ifstream("/proc/self/exe", std::ios::binary).read(reinterpret_cast<char*>(&header), sizeof header);
  // The distance from the running entry point is the same as in the file, so adding e_entry
  // removes the offset at which the program was loaded.
  return reinterpret_cast<std::uintptr_t>(function) - getauxval(AT_ENTRY) + header.e_entry;
}

}  // namespace

TEST(Log, SaysWhereAFaultCameAbout) {
  AddLogSink([](LogLevel, std::string_view line) { g_latestLine = line; });
  const std::string line = Logged(SellNothing);
  const std::string start = std::string("shop: nothing to sell") + kThrownAt;
  ASSERT_TRUE(line.starts_with(start)) << line;
  std::istringstream calls(line.substr(start.size()));
  const bool isNamed = std::any_of(std::istream_iterator<std::string>(calls), {}, [](const std::string& call) {
    // The subtraction is unsigned: an address before the function wraps to a huge number and fails
    // the test as well.
    return std::stoull(call, nullptr, 16) - InFile(SellNothing) < 500;
  });
  EXPECT_TRUE(isNamed) << line;
  EXPECT_EQ(Logged(ReadFarOutside).find(kThrownAt), std::string::npos) << "that is where the one before was thrown";
}
