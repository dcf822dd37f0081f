// What the pages of the atlas builder share.
#pragma once

#include <cstdint>
#include <filesystem>
#include <string>
#include <vector>

namespace atlas {

constexpr int kScale = 2;    // pixels for each UI unit
constexpr int kPadding = 4;  // pixels around a sprite that repeat its edge
constexpr int kPage = 4096;  // the largest page; every phone with OpenGL ES 3 can hold it

struct Picture {
  int width = 0, height = 0;
  std::vector<uint32_t> pixels;  // RGBA in memory order, colour not multiplied by alpha
  uint32_t At(int x, int y) const { return pixels[size_t(y) * width + x]; }
};

// One SVG file and what its head says.
struct Source {
  std::filesystem::path file;
  std::string name;           // the sprite's name: the file's, without extension
  uint64_t key = 0;           // changes with the text
  int width = 0, height = 0;  // in UI units
  std::string border;         // "left top right bottom" in UI units; empty when it isn't sliced
  bool tiles = false;         // repeats without a seam
};

Source Read(const std::filesystem::path& file);
uint64_t Hash(const std::string& text, uint64_t from = 0xcbf29ce484222325);

// The rendered sprite, from the cache when the same text was drawn before. Throws when the file can't be drawn.
std::filesystem::path Render(const Source& source, const std::filesystem::path& cache);
Picture Load(const std::filesystem::path& png);
void Save(const Picture& picture, const std::filesystem::path& png);

struct Box {
  int width, height;           // in
  int page = 0, x = 0, y = 0;  // out
};
std::vector<Box> Pack(std::vector<Box> boxes);  // keeps the order

// Writes a file so that a reader sees the old one or the new one, never half of it.
void Replace(const std::filesystem::path& file, const std::string& text);

}  // namespace atlas
