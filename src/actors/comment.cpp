#include "actors/comment.h"

#include "actors/floating.h"
#include "engine/describe.h"
#include "engine/label.h"

COMPONENT(Comment)

void Comment::Created() {
  m_label_message = object->FindDeep("Label_Message")->Get<Label>();
  m_label_name = object->FindDeep("Label_Name")->Get<Label>();
}
void Comment::Bind(const std::string& actor_name, const std::string& message, float offsetY, float duration) {
  m_offset_y = offsetY;
  m_duration = duration;
  m_label_name->SetText(actor_name);
  m_label_message->SetText(message);
}
void Comment::SetWorldPosition(const Vector3& position) {
  if (auto place = OnScreen(position + Vector3{0, m_offset_y, 0}))
    object->SetPosition({place->x, place->y, place->z * 0.01f});
}
void Comment::Process(float deltaTime) {
  m_elapsedTime += deltaTime;
  if (m_duration > 0 && m_elapsedTime > m_duration) m_isAlived = false;
}
void Comment::Destroy() { engine::Destroy(object); }
