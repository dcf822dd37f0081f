/*
 * Fills an item's tooltip, stacks its parts and keeps it on the screen. The steps build on each
 * other: ShowTexts writes the labels, LayOut measures those texts to place the parts and size the
 * background, and PutOnScreen reads that background's height. IsPressedOutside stands apart and
 * keeps no state.
 */
#include "features/items/tooltip_layout.h"

#include "base/number.h"
#include "config/color.h"
#include "engine/controls/events.h"
#include "engine/platform/input_device.h"
#include "engine/widgets/grid.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "engine/widgets/ui_root.h"
#include "player/bag.h"
#include "player/card_info.h"
#include "ui/fit_text.h"
#include "ui/icons.h"

namespace Tooltip {

// Of a piece of equipment, and how it differs from what the player wears there.
static std::string Attributes(const Share::CardInfo& card) {
  auto worn = PLAYER::GetEquippedCard(card.ItemType);
  // Stays empty when nothing is worn there or the card is the worn one itself, so no differences
  // are written.
  PropList wornProps = worn && worn->uid != card.uid ? worn->BaseProp() : PropList();
  std::string text;
  for (auto& [id, prop] : card.BaseProp()) {
    text +=
        (text.empty() ? "" : "\n") + std::string(COLOR::NBeige) + prop.CName + COLOR::NEnd + "   " + ToText(prop.Num);
    auto before = wornProps.Find(id);
    // 30 against a worn 25 adds a green +5, 20 against 25 a red -5. A property that the worn piece
    // lacks counts as no difference.
    int more = before ? prop.Num - before->Num : 0;
    if (more)
      text +=
          "   " + std::string(more > 0 ? COLOR::NGreen + std::string("+") : COLOR::NRed) + ToText(more) + COLOR::NEnd;
  }
  return text;
}

void ShowTexts(const Share::CardInfo& card, const Labels& labels, const Sprites& sprites) {
  labels["Name"]->SetText(card.Name());
  labels["Name"]->SetColour(COLOR_CARD::GetQualityColor(card.Quality(), card.IsJewel()));
  labels["Type"]->SetText(card.TypeName());
  labels["Level"]->SetText(card.levelLimit > 0 ? "Lv" + ToText(card.levelLimit) : "");
  labels["SpecialDes"]->SetText(card.Type == Share::Equipment ? Attributes(card) : card.SpecDescribe());
  labels["Detail"]->SetText(card.Describe());
  UI::UpdateItemIconSprite(sprites["Icon"], card.AtlasName(), card.IconName());
  PLAYER::UpdateItemEdge(sprites["IconBg"], card);
}

void LayOut(const Labels& labels, const Sprites& sprites, Ptr<Object> buttons, int leastHeight) {
  constexpr float gap = 16;
  auto put = [](Ptr<Object> object, float y) {
    Vector3 place = object->LocalPosition();
    object->SetLocalPosition({place.x, y, place.z});
  };
  auto& special = labels["SpecialDes"];
  float y = special->object->LocalPosition().y;
  bool hasBoth = !special->Text().empty() && !labels["Detail"]->Text().empty();
  if (!special->Text().empty()) y -= static_cast<float>(special->Height()) + gap;
  sprites["Line2"]->object->SetActive(hasBoth);
  put(sprites["Line2"]->object, y);
  if (hasBoth) y -= gap;
  put(labels["Detail"]->object, y);

  float below = 0;
  auto grid = buttons ? buttons->Get<Grid>() : nullptr;
  if (grid && buttons->Active()) {
    grid->Reposition();
    int shown = 0;
    // Buttons that are off take no room, so only the others count towards the rows.
    for (Object* button : buttons->Children()) shown += button->Active();
    below = static_cast<float>(grid->Lines(shown)) * grid->cellHeight;
  }
  constexpr float edge = 16;  // of the background
  // The story gets what is left of Highest. With y at -200 and 80 of buttons that is 600 - 200 -
  // 16 - 80 - 16 = 288, and a story that tall makes the background exactly 600 high.
  labels["Detail"]->object->Get<FitText>()->FitInto(Highest + static_cast<int>(y - gap - below - edge));
  y -= static_cast<float>(labels["Detail"]->Height()) + gap;
  float height = std::max(-y + below + edge, static_cast<float>(leastHeight));
  sprites["Bg"]->SetHeight(static_cast<int>(height));
  sprites["Shadow"]->SetHeight(static_cast<int>(height) + 48);
  // Reckoned from the lower edge, so the buttons stay at the bottom when leastHeight stretches the
  // background.
  if (grid) put(buttons, -height + edge + below - grid->cellHeight / 2);
}

void PutOnScreen(Object& tooltip, const Sprites& sprites, Vector3 place) {
  const int lowest = -UiRoot::Current()->ManualHeight() / 2;
  // On a screen 640 high, a background of 600 needs y to be at least -320 + 600 = 280.
  place.y = std::max(place.y, static_cast<float>(lowest + sprites["Bg"]->Height()));
  tooltip.SetLocalPosition(place);
}

// A touch on nothing, or on the container itself between its buttons, counts as outside. The
// container must exist, as it is dereferenced.
bool IsPressedOutside(Ptr<Object> buttons) {
  const auto* touch = InputDevice::NewTouch();
  if (!touch) return false;
  auto touched = Pointer::ObjectAt(touch->position);
  return !touched || touched == buttons || !touched->IsBelow(*buttons);
}

}  // namespace Tooltip
