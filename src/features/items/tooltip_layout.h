#pragma once
#include "ui/elements.h"

namespace engine {
class Label;
class Sprite;
}  // namespace engine
namespace Share {
class CardInfo;
}

// What the tooltips of items have in common: their widgets are called alike.
namespace Tooltip {

using Labels = UI::Elements<Label>;
using Sprites = UI::Elements<Sprite>;

// No card is higher: its buttons stay on the screen, and a long story is written smaller.
inline constexpr int Highest = 600;

void ShowTexts(const Share::CardInfo& card, const Labels& labels, const Sprites& sprites);
// One below the other: what the item does, its story, the buttons that are on. The ground is as high as that, or
// higher.
void LayOut(const Labels& labels, const Sprites& sprites, Ptr<Object> buttons, int leastHeight = 0);
// There, or as much further up as such a card needs to end on the screen.
void PutOnScreen(Object& tooltip, const Sprites& sprites, Vector3 place);
bool IsPressedOutside(Ptr<Object> buttons);  // in this frame: a press anywhere but on its buttons closes a tooltip

}  // namespace Tooltip
