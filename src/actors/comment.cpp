/*
 * Fills a speech bubble, fits it to its text and keeps it over a point in the world. Bind() has to
 * come after Created(), which finds the labels. Process() only notes that the time is up; the
 * object ends with Destroy().
 */
#include "actors/comment.h"

#include "actors/floating.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "hud/hides_names.h"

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
  FitBubble();
}
void Comment::FitBubble() {
  constexpr int Widest = 300, Side = 20, Gap = 2, Edge = 10;
  Label& text = *m_label_message;
  if (text.Width() > Widest) {
    text.SetFit(TextFit::Wrap);
    text.SetSize(Widest, 0);
  }
  Vector3 place = text.object->LocalPosition();
  // The name goes above the message: with the message at 10 and 40 high, it lies at 52. The height
  // is read after the wrapping, which can change it.
  place.y += static_cast<float>(text.Height() + Gap);
  m_label_name->object->SetLocalPosition(place);
  auto bubble = object->Find("Sprite_Bubble");
  if (auto sprite = bubble ? bubble->Get<Sprite>() : nullptr)
    sprite->SetSize(std::max(text.Width(), m_label_name->Width()) + 2 * Side,
                    static_cast<int>(place.y - bubble->LocalPosition().y) + m_label_name->Height() + Edge);
}
void Comment::SetWorldPosition(const Vector3& position) {
  // With no place on the screen the bubble stays where it was.
  if (auto place = OnScreen(position + Vector3{0, m_offset_y, 0}))
    object->SetPosition({place->x, place->y, place->z * 0.01f});
  const bool covered = HidesNames::Covers(m_label_name->object->Position().XY()) ||
                       HidesNames::Covers(m_label_message->object->Position().XY());
  // The widgets are touched only when the answer changes.
  if (std::exchange(m_covered, covered) == covered) return;
  for (auto& widget : object->AllBelow<Widget>(true)) widget->SetEnabled(!covered);
}
void Comment::Process(float deltaTime) {
  m_elapsedTime += deltaTime;
  if (m_duration > 0 && m_elapsedTime > m_duration) m_isAlived = false;
}
void Comment::Destroy() { engine::Destroy(object); }
