/*
 * Packs many files into one string and serves them from it again. Open checks the bytes, builds a
 * table of views into them, sorts it by path and registers the archive with Resource until Close.
 * Find searches that table by halves; the asset lookups walk it in order and leave the loading to
 * Resource.
 */
#include "engine/platform/archive.h"

#include <algorithm>

#include "base/log.h"

namespace engine {
namespace {
constexpr std::string_view kMark = "VEKA";

void AddNumber(std::string& out, std::size_t number) {
  for (int shift = 0; shift < 32; shift += 8) out += static_cast<char>(number >> shift & 255);
}
// A call takes its bytes off the front of `rest`, or returns false and takes nothing when too few
// are left. Open can therefore chain the calls with && and stop at the first failure.
struct Reader {
  std::string_view rest;
  bool Number(std::size_t& out) {
    if (rest.size() < 4) return false;
    out = 0;
    for (int i = 3; i >= 0; --i) out = out << 8 | static_cast<unsigned char>(rest[static_cast<std::size_t>(i)]);
    rest.remove_prefix(4);
    return true;
  }
  bool Text(std::size_t length, std::string_view& out) {
    if (rest.size() < length) return false;
    out = rest.substr(0, length);
    rest.remove_prefix(length);
    return true;
  }
};
std::string_view WithoutExtension(std::string_view path) {
  auto dot = path.rfind('.');
  // A dot in a folder's name is no extension: "a.b/c" stays whole, while "a/b.png" becomes "a/b".
  return dot == path.npos || path.find('/', dot) != path.npos ? path : path.substr(0, dot);
}
}  // namespace

std::string Archive::Pack(const std::vector<std::pair<std::string, std::string>>& files) {
  std::string head(kMark), body;
  std::size_t start = kMark.size() + 4;
  // Offsets count from the start of the archive, so the length of the head must be known first.
  // With one file "a.txt" it is 8 + 12 + 5 = 25, and there its contents begin.
  for (auto& [path, contents] : files) start += 12 + path.size();
  AddNumber(head, files.size());
  for (auto& [path, contents] : files) {
    AddNumber(head, path.size());
    head += path;
    AddNumber(head, start + body.size());
    AddNumber(head, contents.size());
    body += contents;
  }
  return head + body;
}

std::shared_ptr<Archive> Archive::Open(std::string bytes, std::string_view file) {
  auto archive = std::make_shared<Archive>();
  // The entries are views into m_bytes, so the bytes must be in their final place before `all` is
  // taken, and must not change afterwards.
  archive->m_bytes = std::move(bytes);
  std::string_view all = archive->m_bytes;
  Reader reader{all};
  std::string_view mark;
  std::size_t count = 0;
  // An entry takes at least 12 bytes in the head, so a count above this can't be true.
  bool good = reader.Text(kMark.size(), mark) && mark == kMark && reader.Number(count) && count <= all.size() / 12;
  std::size_t i = 0;
  for (; good && i < count; ++i) {
    std::size_t length = 0, offset = 0, size = 0;
    Entry entry;
    good = reader.Number(length) && reader.Text(length, entry.path) && reader.Number(offset) && reader.Number(size) &&
           offset <= all.size() && size <= all.size() - offset;
    if (!good) break;
    entry.contents = all.substr(offset, size);
    archive->m_entries.push_back(entry);
  }
  if (!good) {
    base::LogError(std::string(file) + ": damaged, " +
                   (i ? "entry " + std::to_string(i + 1) + " of " + std::to_string(count) : "at its beginning"));
    return nullptr;
  }
  std::sort(archive->m_entries.begin(), archive->m_entries.end(), [](auto& a, auto& b) { return a.path < b.path; });
  Resource::AddSource(archive);
  return archive;
}
void Archive::Close() { Resource::RemoveSource(shared_from_this()); }

const Archive::Entry* Archive::Find(std::string_view file) const {
  auto it = std::lower_bound(m_entries.begin(), m_entries.end(), file, [](auto& e, auto f) { return e.path < f; });
  return it != m_entries.end() && it->path == file ? &*it : nullptr;
}
bool Archive::Read(std::string_view file, std::string& bytes) const {
  const Entry* entry = Find(file);
  if (entry) bytes = entry->contents;
  return entry;
}
std::vector<std::string> Archive::Files(std::string_view folder) const {
  std::vector<std::string> found;
  // The slash keeps "maps" from also finding "mapsold/x". An empty folder matches every entry.
  std::string below = std::string(folder) + (folder.empty() || folder.ends_with('/') ? "" : "/");
  for (auto& entry : m_entries)
    if (entry.path.starts_with(below)) found.emplace_back(entry.path);
  return found;
}
base::Shared<Asset> Archive::LoadAsset(std::string_view name, const std::type_info& kind) const {
  std::string path = PathOf(name);
  return path.empty() ? nullptr : Resource::LoadAsset(path, kind);
}
std::string Archive::PathOf(std::string_view name) const {
  for (auto& entry : m_entries) {
    auto path = WithoutExtension(entry.path);
    // The full path or its last part will do. Without a slash rfind gives npos, and npos + 1 is 0,
    // so the whole path is compared. If several entries fit, the first in sorted order wins.
    if (path == name || path.substr(path.rfind('/') + 1) == name) return std::string(path);
  }
  return "";
}
std::vector<std::string> Archive::Paths(const std::type_info& kind) const {
  std::vector<std::string> paths;
  for (auto& entry : m_entries)
    if (Resource::IsKind(entry.path, kind)) paths.emplace_back(WithoutExtension(entry.path));
  return paths;
}

}  // namespace engine
