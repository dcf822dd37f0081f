// Draws the sprites of the game and packs them into atlases; README.md describes the files that it writes.
//   atlas ART OUT CACHE
// Only what changed since the last run is made again.
#include <algorithm>
#include <atomic>
#include <cstdio>
#include <exception>
#include <fstream>
#include <functional>
#include <future>
#include <map>
#include <set>
#include <sstream>
#include <stdexcept>
#include <thread>

#include "atlas.h"

namespace {

using namespace atlas;
namespace fs = std::filesystem;

struct Folder {
  fs::path name;  // the atlas's resource path
  std::vector<Source> sprites;
  // Filled by ReadNames; a sprite without other names has no entry here.
  std::map<std::string, std::vector<std::string>> otherNames;  // of a sprite
  // A hash as decimal text. Build writes it into the index, where UpToDate looks for it on the
  // next run.
  std::string key;
};

// Runs the jobs on all cores. The first error is thrown when all have ended.
void InParallel(size_t count, const std::function<void(size_t)>& job) {
  // The hands share this counter, so each index is given out exactly once, and a hand that ends a
  // short job early simply takes the next one.
  std::atomic<size_t> next = 0;
  std::vector<std::future<void>> hands;
  // With a count of 0 no thread starts. The inner max matters because hardware_concurrency may
  // answer 0.
  for (unsigned i = 0; i < std::min<size_t>(count, std::max(1u, std::thread::hardware_concurrency())); ++i)
    hands.push_back(std::async(std::launch::async, [&] {
      // A job that throws ends only its own hand; the others go on with the indices that are left.
      for (size_t mine; (mine = next++) < count;) job(mine);
    }));
  // get() rethrows, so the waiting comes first. When several hands failed, the error of the
  // earliest in the list is thrown, and the rest are dropped.
  for (auto& hand : hands) hand.wait();
  for (auto& hand : hands) hand.get();
}

// names.txt: a sprite, and the other names that it answers to; # begins a remark.
void ReadNames(const fs::path& file, Folder& folder, uint64_t& key) {
  std::ifstream in(file);
  for (std::string line; std::getline(in, line);) {
    // The whole line counts, remarks included, so any edit of names.txt makes the atlas again.
    // When there is no such file the loop doesn't run and the key stays as it was.
    key = Hash(line + "\n", key);
    std::istringstream words(line.substr(0, line.find('#')));
    std::string sprite;
    words >> sprite;
    // A blank line, or a sprite alone on its line, adds nothing to the map.
    for (std::string name; words >> name;) folder.otherNames[sprite].push_back(name);
  }
  std::set<std::string> known;
  // Starting with the sprites' own names means that another name can clash neither with a sprite
  // nor with another name of this folder.
  for (const Source& source : folder.sprites) known.insert(source.name);
  for (const auto& [sprite, names] : folder.otherNames) {
    if (!known.contains(sprite)) throw std::runtime_error(file.string() + ": there is no sprite " + sprite);
    for (const std::string& name : names)
      if (!known.insert(name).second) throw std::runtime_error(file.string() + ": " + name + " stands there twice");
  }
}

// Groups the pictures by the directory that holds them, relative to art: art/UI/Icon/a.svg goes to
// the folder "UI/Icon". Each directory becomes an atlas of its own, without the pictures of its
// subdirectories.
std::map<fs::path, Folder> Folders(const fs::path& art) {
  std::map<fs::path, Folder> folders;
  for (const auto& entry : fs::recursive_directory_iterator(art))
    if (entry.path().extension() == ".svg" || entry.path().extension() == ".png")
      folders[fs::relative(entry.path().parent_path(), art)].sprites.push_back(Read(entry.path()));
  for (auto& [name, folder] : folders) {
    // The directory iterator promises no order, and the key depends on the order; unsorted, an
    // unchanged folder could get another key.
    std::sort(folder.sprites.begin(), folder.sprites.end(), [](auto& a, auto& b) { return a.name < b.name; });
    // Every key starts from this text, so a change to it makes all atlases anew, as is needed when
    // the form of the output changes.
    uint64_t key = Hash("format 2");
    for (const Source& sprite : folder.sprites) key = Hash(sprite.name + " " + std::to_string(sprite.key), key);
    ReadNames(art / name / "names.txt", folder, key);
    folder.name = name;
    folder.key = std::to_string(key);
  }
  return folders;
}

// Repeats the edge of a sprite around it, so that a scaled sprite never shows its neighbour; one that tiles goes on
// with its other side.
void Draw(Picture& page, const Picture& sprite, int left, int top, bool tiles) {
  // For a size of 10, column -1 reads column 9 when the sprite tiles and column 0 when it doesn't;
  // column 10 reads 0 or 9. The size is added once only, so a sprite that tiles must measure at
  // least kPadding pixels each way.
  const auto inside = [&](int i, int size) { return tiles ? (i + size) % size : std::clamp(i, 0, size - 1); };
  // left and top are the corner of the sprite itself; the caller keeps kPadding pixels free on all
  // sides of it.
  for (int y = -kPadding; y < sprite.height + kPadding; ++y)
    for (int x = -kPadding; x < sprite.width + kPadding; ++x)
      page.pixels[size_t(top + y) * page.width + left + x] =
          sprite.At(inside(x, sprite.width), inside(y, sprite.height));
}

// Looks only at the first line of the index, where the key stands. A missing index counts as out
// of date; missing pictures go unnoticed.
bool UpToDate(const fs::path& index, const std::string& key) {
  std::ifstream in(index);
  std::string line;
  return std::getline(in, line) && line.find("key=\"" + key + "\"") != std::string::npos;
}

// folder.sprites, sprites and boxes share their indices throughout, which holds because Pack keeps
// the order.
void Build(const Folder& folder, const fs::path& out, const fs::path& cache) {
  std::vector<Picture> sprites;
  std::vector<Box> boxes;
  for (const Source& source : folder.sprites) {
    sprites.push_back(Load(Render(source, cache)));
    boxes.push_back({sprites.back().width + 2 * kPadding, sprites.back().height + 2 * kPadding});
  }
  boxes = Pack(boxes);
  std::vector<Picture> pages;
  for (const Box& box : boxes) {
    // Pack places by height, not in this order, so a box on page 1 may come before one on page 0.
    pages.resize(std::max<size_t>(pages.size(), box.page + 1));
    Picture& page = pages[box.page];
    // Rounds up to a multiple of 4: a right edge at 49 gives a width of 52.
    page.width = std::max(page.width, (box.x + box.width + 3) / 4 * 4);
    page.height = std::max(page.height, (box.y + box.height + 3) / 4 * 4);
  }
  // Pixels are made once the final sizes are known; those that no sprite covers stay 0, which is
  // transparent.
  for (Picture& page : pages) page.pixels.resize(size_t(page.width) * page.height);

  const std::string stem = folder.name.filename();
  std::string index = "<atlas key=\"" + folder.key + "\" scale=\"" + std::to_string(kScale) + "\">\n";
  const auto numbers = [](std::initializer_list<int> list) {
    std::string text;
    for (const int n : list) text += (text.empty() ? "" : " ") + std::to_string(n);
    return text;
  };
  for (size_t i = 0; i < pages.size(); ++i)
    index += "  <page file=\"" + stem + "_" + std::to_string(i) + ".png\" size=\"" +
             numbers({pages[i].width, pages[i].height}) + "\"/>\n";
  for (size_t i = 0; i < boxes.size(); ++i) {
    const Source& source = folder.sprites[i];
    // Skips the padding: a box at 0, 0 has its sprite at 4, 4. The rect in the index is in pixels,
    // the size in UI units.
    const int x = boxes[i].x + kPadding, y = boxes[i].y + kPadding;
    Draw(pages[boxes[i].page], sprites[i], x, y, source.tiles);
    std::vector<std::string> names{source.name};
    // Other names get entries with the same rect, so they cost no room on the page.
    if (const auto others = folder.otherNames.find(source.name); others != folder.otherNames.end())
      names.insert(names.end(), others->second.begin(), others->second.end());
    for (const std::string& name : names)
      index += "  <sprite name=\"" + name + "\" page=\"" + std::to_string(boxes[i].page) + "\" rect=\"" +
               numbers({x, y, sprites[i].width, sprites[i].height}) + "\" size=\"" +
               numbers({source.width, source.height}) + "\"" +
               (source.border.empty() ? "" : " border=\"" + source.border + "\"") + "/>\n";
  }
  for (size_t i = 0; i < pages.size(); ++i)
    Save(pages[i], out / folder.name.parent_path() / (stem + "_" + std::to_string(i) + ".png"));
  // Removes pages until one doesn't exist. After a run with four pages and now one with two, _2
  // and _3 go, and _4 ends the loop.
  for (size_t i = pages.size();  // of an earlier run
       fs::remove(out / folder.name.parent_path() / (stem + "_" + std::to_string(i) + ".png")); ++i) {}
  // The index comes last, since its key declares the atlas done; a run that breaks off earlier
  // leaves the old key, and the next run builds again.
  Replace(out / (folder.name.string() + ".atlas"), index + "</atlas>\n");
}

// Pictures below "UI/Texture" stay single files: they are large, and loaded one by one.
bool Single(const Folder& folder) { return folder.name.string().starts_with("UI/Texture"); }

}  // namespace

int main(int count, char** words) try {
  if (count != 4) {
    std::puts("atlas ART OUT CACHE");
    return 2;
  }
  const fs::path art = words[1], out = words[2], cache = words[3];
  const auto folders = Folders(art);

  std::vector<const Folder*> changed;
  std::vector<const Source*> sprites;
  for (const auto& [name, folder] : folders) {
    if (UpToDate(out / (name.string() + ".atlas"), folder.key)) continue;
    changed.push_back(&folder);
    for (const Source& sprite : folder.sprites) sprites.push_back(&sprite);
  }
  if (changed.empty()) return 0;
  // Fills the cache sprite by sprite, so that one large folder keeps all cores busy; the calls of
  // Render further down then find their pictures ready.
  InParallel(sprites.size(), [&](size_t i) { Render(*sprites[i], cache); });
  InParallel(changed.size(), [&](size_t i) {
    const Folder& folder = *changed[i];
    if (!Single(folder)) return Build(folder, out, cache);
    for (const Source& source : folder.sprites) {
      const fs::path png = out / folder.name / (source.name + ".png");
      fs::create_directories(png.parent_path());
      fs::copy_file(Render(source, cache), png, fs::copy_options::overwrite_existing);
    }
    // This index names no pages; it only carries the key for UpToDate.
    Replace(out / (folder.name.string() + ".atlas"), "<atlas key=\"" + folder.key + "\"/>\n");
  });
  std::printf("%zu sprites in %zu atlases\n", sprites.size(), changed.size());
} catch (const std::exception& error) {
  std::fprintf(stderr, "%s\n", error.what());
  return 1;
}
