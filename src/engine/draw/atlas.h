#pragma once
#include <string>
#include <vector>

#include "engine/core/math.h"
#include "engine/platform/resource.h"

namespace engine {
class Texture;

struct Border {  // in UI units
  int left = 0, top = 0, right = 0, bottom = 0;
  bool operator==(const Border&) const = default;
};

struct AtlasSprite {
  std::string name;
  int page = 0;
  Rect place;                 // on the page, 0…1, from the bottom left
  int width = 0, height = 0;  // in UI units
  Border border;              // the edges that keep their size when it is sliced
};

// Many small pictures on a few large ones. The index alone is enough to measure; pages are loaded when first drawn.
class Atlas final : public Asset {
 public:
  const AtlasSprite* Find(std::string_view spriteName) const;  // null for an unknown one
  const std::vector<AtlasSprite>& Sprites() const { return m_sprites; }
  base::Shared<Texture> Page(int page) const;

  static const base::Shared<Atlas>& Common();  // the default, for sprites that name no atlas

  static base::Shared<Asset> Read(const std::string& bytes, const std::string& file);

 private:
  std::vector<AtlasSprite> m_sprites;                  // sorted by name
  std::vector<std::string> m_pages;                    // their paths
  mutable std::vector<base::Ref<Texture>> m_textures;  // a page that nothing shows is freed with its scene
  float m_scale = 1;
};

}  // namespace engine
