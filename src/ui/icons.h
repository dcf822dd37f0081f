#pragma once
#include <string_view>

#include "engine/core/object.h"

namespace engine {
class Atlas;
class Sprite;
}  // namespace engine

// Pictures and effects that tables name.
namespace UI {

void LoadItemIconAtlas();  // once, at the start: every atlas of "UI/Icon_Atlas/" by its name
Shared<Atlas> ItemIconAtlas(std::string_view atlasName);  // null when it isn't loaded
// An atlas that isn't loaded changes nothing.
void UpdateItemIconSprite(Ptr<Sprite> targetSprite, std::string_view atlasName, std::string_view spriteName);

// A row of the table "UIEffect" below an object, on that layer; null, with a line in the log, when it can't be made.
Ptr<Object> AddEffect(Ptr<Object> t, std::string_view effectName, std::string_view layer = {});
Ptr<Object> AddEffect(Ptr<Object> t, std::string_view effectName, const Vector3& pos);

// Gives a menu button the icon and the effect of the date, from the table "MenuIconConfig".
void CheckSprite(Ptr<Sprite> sprite);

}  // namespace UI
