#pragma once
#include <cstdint>
#include <iosfwd>
#include <string>

// Compresses and expands whole files: chunks of up to 1 MiB, each with its lengths in front. Safe to call from any
// thread.
namespace LZ4Util {

// A failure is logged, and leaves an output that is missing or cut. To be certain, check the output's digest.
void DecompressFile(const std::string& inputFile, const std::string& outputFile);

// The same between streams; throws std::runtime_error. A file that would become larger than `Largest` is damaged or
// malicious.
inline constexpr std::uint64_t Largest = std::uint64_t{2} << 30;
void Decompress(std::istream& packed, std::ostream& plain, std::uint64_t largest = Largest);

// --- nothing in the game calls these
void Compress(std::istream& plain, std::ostream& packed);
void CompressFile(const std::string& inputFile, const std::string& outputFile);

}  // namespace LZ4Util
