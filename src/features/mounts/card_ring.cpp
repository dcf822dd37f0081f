/*
 * Holds the cards in a list ordered by place, with index 0 in front. Go turns that list by one,
 * PassBehind refills the card that changes ends, and Slide moves the objects to the places of
 * their new indices. Rest then sets the exact end state, and settled is called. isMoving keeps a
 * second move from starting, and isDirty limits a touch to one move. The callbacks must be set
 * before they are needed: fill before SetCount, the other two before the player touches the ring.
 */
#include "features/mounts/card_ring.h"

#include "base/format.h"
#include "config/text.h"
#include "engine/controls/events.h"
#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/core/tween.h"
#include "engine/platform/window.h"
#include "engine/templates/template.h"
#include "engine/widgets/widget.h"
#include "scene/sound.h"
#include "ui/message_line.h"
#include "ui/panel.h"
#include "ui/ui.h"

COMPONENT(CardRing, dragFactor, sound)

static void SetCardLevel(const Object& card, int level) {
  // Level 2 starts at depth 128. A card with more than 64 widgets would reach into the depths of
  // the next level.
  constexpr int kWidgetsOfACard = 64;
  int depth = level * kWidgetsOfACard;
  for (auto& widget : card.AllBelow<Widget>(true)) widget->SetDepth(depth++);
}

void CardRing::Created() {
  for (Object* card : Child("Cards")->Children()) {
    // The places are taken from the layout before anything moves; Slide and Rest measure by them
    // from then on.
    m_cards.push_back({card});
    m_places.push_back({card->LocalPosition(), card->LocalScale()});
  }
  auto& area = Listen(Child("Sprite_EventArea"));
  area.press = Bind(this, &CardRing::OnEventAreaPress);
  area.drag = Bind(this, &CardRing::OnEventAreaDrag);
  area.click = Bind(this, [this] { tapped(); });
  m_line = UI::CreateObjectItem<Widget_MessageLine>(Child("Front/Line"));
  m_line->OnInit();
  object->GetAbove<IPanel>()->messageLine = m_line;
  Stack();
}

void CardRing::Frame() { m_line->Process(Time::Frame()); }
// Ends a move at once when the ring is hidden. With isMoving left set, Go would refuse the next
// moves.
void CardRing::Disabled() { Rest(); }

void CardRing::SetCount(int count) {
  // A slide under way would go on moving the cards and call settled for the new list.
  StopAll();
  m_count = count;
  const int places = m_cards.Count();
  for (int i = 0; i < places; ++i) {
    // A list that fills the ring wraps round, so its end lies to the left of the front. With 7
    // cards and 10 things, places 4 to 6 get items 7, 8 and 9. With 3 things, the places from 3 on
    // get None.
    const bool behindTheFirst = count >= places && i > places / 2;
    m_cards[i].item = i < count ? i : None;
    if (behindTheFirst) m_cards[i].item = count - (places - i);
    fill(*m_cards[i].object, m_cards[i].item);
  }
  Rest();
}

std::string CardRing::PageText() const { return Format("{0} / {1}", Front() + 1, m_count); }

// --- swiping

void CardRing::OnEventAreaPress(Ptr<Object>, bool down) {
  // Pressing and letting go both clear the flag, but not during a slide, so a touch can't lead to
  // a second move while the first one runs.
  if (!isMoving) isDirty = false;
  if (down) lastPos = Pointer::Touch().position;
}

void CardRing::OnEventAreaDrag(Ptr<Object>, Vector2 delta) {
  constexpr float kSteepest = 0.1763f;  // ten degrees
  // A drag of 100 across may go less than about 18 up or down; steeper ones are left alone.
  if (isDirty || std::abs(delta.y) >= std::abs(delta.x) * kSteepest) return;
  const Vector2 way = Pointer::Touch().position - lastPos;
  // Measured from where the touch began, not from the last drag event. At a width of 1000 and a
  // factor of 0.05 it takes 50 pixels.
  if (std::hypot(way.x, way.y) < static_cast<float>(Screen::Width()) * dragFactor) return;
  Go(delta.x < 0 ? 1 : -1);
  isDirty = true;
}

// --- moving

void CardRing::Go(int step) {
  if (isMoving) return;
  if (!sound.empty()) SOUND::PlaySound(sound);
  const int places = m_cards.Count(), farRight = places / 2;
  // Tested before the list is turned, so at an end nothing changes but the message. In a full ring
  // both neighbours have an item and there is no end.
  if (m_cards[step > 0 ? 1 : places - 1].item == None)
    return object->GetAbove<IPanel>()->ShowMessage(
        TEXT::MESSAGE(step > 0 ? "MountUI_IsLastCard" : "MountUI_IsFirstCard"), false);

  std::ranges::rotate(m_cards, m_cards.begin() + (step > 0 ? 1 : places - 1));
  // With 7 cards, a step forward brings the card from place 4 to place 3, and it continues the
  // item at place 2. A step back brings it from 3 to 4, next to place 5. The remainder keeps the
  // neighbour's index valid in a ring of three.
  if (step > 0) PassBehind(m_cards[farRight], m_cards[farRight - 1], step);
  else PassBehind(m_cards[farRight + 1], m_cards[(farRight + 2) % places], step);
  Start(Slide());
}

void CardRing::PassBehind(Card& card, const Card& neighbour, int step) {
  auto back = Child("Back");
  // The copy must be made before the card is refilled, as it has to fade out with the old content.
  myCopy = engine::Copy(card.object, card.object->Parent());
  SetCardLevel(*myCopy, 0);
  Tween::Position(myCopy, itemDuration, back->LocalPosition());
  Tween::Scale(myCopy, itemDuration, back->LocalScale());
  Tween::Alpha(myCopy, itemDuration, 0);

  if (card.item != None && neighbour.item != None) {
    // Adding the count keeps the number from going below zero: one before item 0 of 10 is 9. If
    // either card has None, the item stays, which preserves the gap in a short list.
    card.item = (neighbour.item + step + m_count) % m_count;
    fill(*card.object, card.item);
  }
  card.object->SetLocal(back->LocalPosition(), {}, back->LocalScale());
  card.object->Get<Widget>()->SetAlpha(0);
  SetCardLevel(*card.object, 0);
}

// Half way the card that comes to the front is as large as the one that leaves it, and passes it.
Routine CardRing::Slide() {
  isMoving = true;
  Child("Front/Sprite_CheckMark")->SetActive(false);
  List<Place> from;
  for (auto& card : m_cards) from.push_back({card.object->LocalPosition(), card.object->LocalScale()});
  for (float part = 0; part < 1; part += Time::Frame() / itemDuration) {
    for (int i = 0; i < m_cards.Count(); ++i) {
      auto& card = *m_cards[i].object;
      card.SetLocalPosition(from[i].position + (m_places[i].position - from[i].position) * part);
      card.SetLocalScale(from[i].scale + (m_places[i].scale - from[i].scale) * part);
      // Only rises: the card from behind starts at 0 and fades in with the move, while the others
      // stay at 1.
      card.Get<Widget>()->SetAlpha(std::max(card.Get<Widget>()->Alpha(), part));
    }
    if (part >= 0.5f) Stack();
    co_await NextFrame();
  }
  // The loop ends before the cards are quite there, so Rest puts them on their exact places. It
  // also clears isMoving before settled is called, which lets that callback start another move.
  Rest();
  settled();
}

void CardRing::Stack() {
  const int places = m_cards.Count();
  // The level falls with the distance from the front on either side. With 7 cards the front has 7,
  // its neighbours 6, and places 3 and 4 have 4, all above the level 0 of what passes behind.
  for (int i = 0; i < places; ++i) SetCardLevel(*m_cards[i].object, places - std::min(i, places - i));
}

void CardRing::Rest() {
  isMoving = false;
  if (myCopy) engine::Destroy(myCopy);
  for (int i = 0; i < m_cards.Count(); ++i) {
    if (!m_cards[i].object) return;  // the screen is being destroyed
    m_cards[i].object->SetLocal(m_places[i].position, {}, m_places[i].scale);
    m_cards[i].object->Get<Widget>()->SetAlpha(1);
  }
  Stack();
  if (auto mark = object->Find("Front/Sprite_CheckMark")) mark->SetActive(m_count > 0);
}
