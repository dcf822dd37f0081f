/*
 * Reads an atlas index from XML and hands out its sprites and page textures. Read checks the
 * entries, turns pixel rectangles into fractions of their page and sorts the sprites by name,
 * which Find's binary search depends on. Textures are left alone until Page is asked for one, as
 * the index itself gives the page sizes.
 */
#include "engine/draw/atlas.h"

#include "base/log.h"
#include "base/text.h"
#include "engine/draw/texture.h"
#include "engine/platform/resource_catalogue.h"
#include "engine/platform/xml.h"

namespace engine {
namespace {
const AssetLoader g_loader(typeid(Atlas), {".atlas"}, Atlas::Read);

// Throws unless the attribute holds exactly `count` numbers, so callers may index the result
// without checking.
std::vector<int> Numbers(pugi::xml_node node, const char* attribute, std::size_t count) {
  auto numbers = base::SplitInts(node.attribute(attribute).value(), " ");
  if (numbers.size() != count)
    throw std::runtime_error(std::string(node.name()) + " \"" + node.attribute("name").value() + "\" has no good " +
                             attribute);
  return numbers;
}

// Sprites are scaled down on most screens. Premultiplied colours then show no dark rims.
base::Shared<Texture> LoadPage(const std::string& file) {
  std::string bytes;
  base::Shared<Texture> texture;
  if (Resource::Read(file, bytes)) texture = Texture::Open(std::move(bytes), /*premultiply=*/true);
  if (!texture) {
    base::LogOnce(base::LogLevel::Error, file + ": the page of an atlas is missing or damaged");
    return Texture::White();
  }
  texture->path = file;
  texture->mipmaps = true;
  return texture;
}
}  // namespace

base::Shared<Asset> Atlas::Read(const std::string& bytes, const std::string& file) {
  auto document = ReadXml(bytes);
  auto root = document.child("atlas");
  auto atlas = base::Make<Atlas>();
  atlas->m_scale = std::max(0.01f, root.attribute("scale").as_float(1));
  std::vector<std::vector<int>> sizes;
  for (auto page : root.children("page")) {
    // Page files are named relative to the index: "ui/a.atlas" gives "ui/". Without a slash,
    // rfind's npos + 1 wraps to 0 and the folder is empty.
    atlas->m_pages.push_back(file.substr(0, file.rfind('/') + 1) + page.attribute("file").value());
    sizes.push_back(Numbers(page, "size", 2));
  }
  for (auto node : root.children("sprite")) {
    AtlasSprite sprite;
    sprite.name = node.attribute("name").value();
    sprite.page = node.attribute("page").as_int();
    auto rect = Numbers(node, "rect", 4), size = Numbers(node, "size", 2);
    if (sprite.page < 0 || sprite.page >= static_cast<int>(sizes.size()))
      throw std::runtime_error("sprite \"" + sprite.name + "\" lies on a page that isn't there");
    auto& page = sizes[static_cast<std::size_t>(sprite.page)];
    auto w = static_cast<float>(std::max(1, page[0])), h = static_cast<float>(std::max(1, page[1]));
    auto f = [&](std::size_t i) { return static_cast<float>(rect[i]); };
    // The index counts rows from the top, `place` from the bottom. On a page of 256 by 128, the
    // rect 64 32 128 16 becomes x 0.25, y 1 - 48 / 128 = 0.625, width 0.5 and height 0.125.
    sprite.place = {f(0) / w, 1 - (f(1) + f(3)) / h, f(2) / w, f(3) / h};
    sprite.width = size[0];
    sprite.height = size[1];
    if (node.attribute("border")) {
      auto border = Numbers(node, "border", 4);
      sprite.border = {border[0], border[1], border[2], border[3]};
    }
    atlas->m_sprites.push_back(std::move(sprite));
  }
  std::sort(atlas->m_sprites.begin(), atlas->m_sprites.end(), [](auto& a, auto& b) { return a.name < b.name; });
  atlas->m_textures.resize(atlas->m_pages.size());
  return base::Shared<Asset>(atlas.Get());
}

const AtlasSprite* Atlas::Find(std::string_view name) const {
  auto it = std::lower_bound(m_sprites.begin(), m_sprites.end(), name, [](auto& s, auto n) { return s.name < n; });
  return it != m_sprites.end() && it->name == name ? &*it : nullptr;
}
base::Shared<Texture> Atlas::Page(int page) const {
  // An index outside the pages throws here, before m_pages is read unchecked below.
  auto& texture = m_textures.at(static_cast<std::size_t>(page));
  if (!texture) {
    const auto loaded = LoadPage(m_pages[static_cast<std::size_t>(page)]);
    // The slot alone doesn't keep a page alive, so it is handed to Resource as well. Once freed,
    // it is loaded again at the next call. A damaged page leaves the white texture in the slot.
    Resource::KeepUntilLetGo(base::Shared<Asset>(loaded.Get()));
    texture = loaded.Get();
  }
  return base::Shared<Texture>(texture.Get());
}
const base::Shared<Atlas>& Atlas::Common() {
  static auto* common = new base::Shared<Atlas>(Resource::Load<Atlas>("Common"));
  if (!*common) *common = Resource::Load<Atlas>("Common");  // the content may have come since
  return *common;
}

}  // namespace engine
