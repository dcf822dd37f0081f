/*
 * Plays numbered frames of an atlas on one sprite and counts its own lifetime. Bind chooses the
 * atlas, the frames and the duration; Process then advances the clocks, while SetWorldPosition
 * carries a point of the world over to the UI camera. When the time is up just a flag changes: the
 * owner has to call Destroy.
 */
#include "ui/emoticon.h"

#include "base/log.h"
#include "base/number.h"
#include "engine/controls/events.h"
#include "engine/core/describe.h"
#include "engine/draw/camera.h"
#include "engine/widgets/sprite.h"

COMPONENT(Emoticon, atlasList)

void Emoticon::Created() { m_sprite_icon = object->Find("Icon")->Get<Sprite>(); }

// Throws before any field changes. A negative number becomes a huge index and is caught by the
// same test.
void Emoticon::Bind(const Row& emoticon_info, float offsetY) {
  auto atlas = static_cast<std::size_t>(emoticon_info.GetInt("AtlasNumber"));
  if (atlas >= atlasList.size())
    throw MissingValue("emoticon " + ToText(emoticon_info.ID()) + " names an atlas that its template lacks");
  m_offset_y = offsetY;
  m_duration = emoticon_info.GetFloat("Duration");
  file_name = ToText(emoticon_info.GetInt("FileName"));
  ani_count = emoticon_info.GetInt("Animation");
  m_sprite_icon->SetAtlas(atlasList[atlas]);
  ShowFrame();
}
// File 7 at its third frame is the sprite "7-3".
void Emoticon::ShowFrame() { m_sprite_icon->SetSpriteName(file_name + "-" + ToText(ani_value)); }

void Emoticon::SetWorldPosition(float x, float y, float z) {
  auto world = Camera::Main(), ui = Pointer::Camera();
  if (!world || !ui) return;
  Vector3 place = ui->ViewportToWorld(world->WorldToViewport({x, y + m_offset_y, z}));
  object->SetPosition({place.x, place.y, place.z * 0.01f});
  object->SetLocalPosition({object->LocalPosition().x, object->LocalPosition().y, 0});
}

void Emoticon::Process(float deltaTime) {
  m_elapsedTime += deltaTime;
  // A duration of 0 or less never ends it.
  if (m_duration > 0 && m_elapsedTime > m_duration) m_isAlived = false;
  m_time += deltaTime;
  if (m_time <= 0.1f) return;
  m_time = 0;
  // Frames count from 1: with 3 of them it goes 1, 2, 3, 1. A long pause still moves it by one
  // frame, as the surplus time is dropped.
  ani_value = ani_value >= ani_count ? 1 : ani_value + 1;
  ShowFrame();
}
void Emoticon::Destroy() { engine::Destroy(object); }
