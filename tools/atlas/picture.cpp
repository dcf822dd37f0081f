// Draws SVG files, and reads and writes PNG files.
#include <SDL_image.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <atomic>
#include <fstream>
#include <memory>
#include <stdexcept>

#include "atlas.h"

// Handed to posix_spawnp, so that the child gets the environment of this process.
extern char** environ;

namespace atlas {
namespace fs = std::filesystem;

// The process id and the counter keep drafts apart between processes and threads. The draft lies
// beside its target, so the rename stays in one file system and swaps the file in one step.
static fs::path Unfinished(const fs::path& file) {
  static std::atomic<int> count = 0;
  return file.string() + "." + std::to_string(getpid()) + "-" + std::to_string(++count);
}

void Replace(const fs::path& file, const std::string& text) {
  fs::create_directories(file.parent_path());
  const fs::path draft = Unfinished(file);
  // The stream is a temporary: it is flushed and closed at the end of this statement, before the
  // rename.
  std::ofstream(draft, std::ios::binary) << text;
  fs::rename(draft, file);
}

fs::path Render(const Source& source, const fs::path& cache) {
  if (source.file.extension() == ".png") return source.file;
  char name[32];
  // The name holds the hash of the text and the scale, so a changed drawing gets a new name and a
  // file that exists needs no further test.
  std::snprintf(name, sizeof name, "%016llx@%d.png", static_cast<unsigned long long>(source.key), kScale);
  const fs::path png = cache / name;
  if (fs::exists(png)) return png;
  fs::create_directories(cache);
  const fs::path draft = Unfinished(png);
  // arguments points into these strings, so they have to live until the spawn; its extra last
  // entry stays null and ends the list.
  std::string words[] = {"rsvg-convert", "-z", std::to_string(kScale), "-o", draft, fs::absolute(source.file)};
  char* arguments[std::size(words) + 1] = {};
  for (size_t i = 0; i < std::size(words); ++i) arguments[i] = words[i].data();
  pid_t child = 0;
  int status = 1;
  if (posix_spawnp(&child, arguments[0], nullptr, nullptr, arguments, environ))
    throw std::runtime_error("rsvg-convert is missing: install the package librsvg2-bin");
  waitpid(child, &status, 0);
  // Zero means a normal exit with code 0. Only then does the draft get its cache name.
  if (status) throw std::runtime_error(source.file.string() + ": can't be drawn");
  fs::rename(draft, png);
  return png;
}

using Surface = std::unique_ptr<SDL_Surface, void (*)(SDL_Surface*)>;

Picture Load(const fs::path& png) {
  const Surface file(IMG_Load(png.c_str()), SDL_FreeSurface);
  if (!file) throw std::runtime_error(png.string() + ": " + IMG_GetError());
  const Surface image(SDL_ConvertSurfaceFormat(file.get(), SDL_PIXELFORMAT_RGBA32, 0), SDL_FreeSurface);
  Picture picture{image->w, image->h, std::vector<uint32_t>(size_t(image->w) * image->h)};
  for (int y = 0; y < image->h; ++y) {
    // pitch is in bytes and may exceed four times the width, so the rows are copied one by one.
    const auto* row = reinterpret_cast<const uint32_t*>(static_cast<const char*>(image->pixels) + y * image->pitch);
    std::copy(row, row + image->w, &picture.pixels[size_t(y) * image->w]);
  }
  return picture;
}

void Save(const Picture& picture, const fs::path& png) {
  // The surface borrows the pixels without copying them, so the picture has to outlive it.
  const Surface image(SDL_CreateRGBSurfaceWithFormatFrom(const_cast<uint32_t*>(picture.pixels.data()), picture.width,
                                                         picture.height, 32, picture.width * 4, SDL_PIXELFORMAT_RGBA32),
                      SDL_FreeSurface);
  fs::create_directories(png.parent_path());
  const fs::path draft = Unfinished(png);
  if (IMG_SavePNG(image.get(), draft.c_str())) throw std::runtime_error(draft.string() + ": " + IMG_GetError());
  fs::rename(draft, png);
}

}  // namespace atlas
