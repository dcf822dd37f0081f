#pragma once
#include "base/list.h"
#include "ui/view.h"

class Widget_MessageLine;

// Cards in an arc, the chosen one in front; a swipe moves them all by one place. The card that leaves at one end comes
// back at the other with the next thing of the list. A list shorter than the ring has a first and a last card.
//
// The cards are the children of "Cards", each on its place: the front, those to its right, then those from the far left
// on. "Back" is where they pass behind, "Sprite_EventArea" takes the swipes, "Sprite_CheckMark" shows while they rest.
// The ring keeps the message line of its screen, which tells of the ends.
class CardRing final : public View {
 public:
  static constexpr int None = -1;
  static constexpr float itemDuration = 0.25f;
  float dragFactor = 0.05f;  // of the screen's width: what a swipe must cover
  std::string sound;         // of a move

  Callback<void(Object& card, int item)> fill;  // a place in the list, or None
  Callback<void()> settled;                     // after a move
  Callback<void()> tapped;

  void SetCount(int count);  // the first is in front
  int Front() const { return m_cards[0].item; }
  std::string PageText() const;  // "3 / 7"
  void GoLeft() { Go(1); }       // to the next one
  void GoRight() { Go(-1); }

 protected:
  void Created() override;
  void Frame() override;
  void Disabled() override;

 private:
  struct Card {
    Ref<Object> object;
    int item = None;
  };
  struct Place {
    Vector3 position, scale;
  };
  void OnEventAreaPress(Ptr<Object> area, bool down);
  void OnEventAreaDrag(Ptr<Object> area, Vector2 delta);
  void Go(int step);
  void PassBehind(Card& card, const Card& neighbour, int step);
  Routine Slide();
  void Stack();
  void Rest();

  List<Card> m_cards;  // by the places that they have, or are moving to
  List<Place> m_places;
  Ref<Object> myCopy;  // of the card that passes behind: it fades where that one was
  Ref<Widget_MessageLine> m_line;
  Vector2 lastPos;
  int m_count = 0;
  bool isMoving = false, isDirty = false;  // dirty: this touch has had its move
};
