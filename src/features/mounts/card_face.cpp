/*
 * Shows one side of a card at a time by switching the children "back" and "face". Show fills in
 * the whole face, so a card can be used again for another thing.
 */
#include "features/mounts/card_face.h"

#include "base/number.h"
#include "engine/core/describe.h"
#include "engine/draw/texture.h"
#include "engine/platform/resource.h"
#include "engine/widgets/label.h"
#include "engine/widgets/picture.h"
#include "engine/widgets/sprite.h"
#include "ui/small_parts.h"

COMPONENT(CardFace)

std::string PortraitOf(std::string_view iconName) { return "UI/Texture/Card_Pet/" + std::string(iconName); }

void CardFace::Show(const Look& look) {
  constexpr int kStarWidth = 22;
  Child("back")->SetActive(false);
  Child("face")->SetActive(true);
  Child<Picture>("face/picture")->SetTexture(Resource::Load<Texture>(look.picture));
  // A frame outside the range takes the nearest one: 0 gives "kuang1" and 9 gives "kuang5".
  Child<Sprite>("face/frame")->SetSpriteName("kuang" + ToText(std::clamp(look.frame, 1, 5)));
  Child<Label>("face/name")->SetText(look.name);

  // Three stars of at most five make five places, and the row is 110 wide. More than seven are cut
  // to seven; with none the row is hidden.
  const int places = std::clamp(std::max(look.stars, look.mostStars), 0, 7);
  auto stars = Child<StarRow>("face/stars");
  stars->object->SetActive(places > 0);
  stars->object->Get<Widget>()->SetWidth(std::max(places, 1) * kStarWidth);
  if (places > 0) stars->Show(look.stars, places);

  std::string text;
  for (auto& line : look.lines) text += (text.empty() ? "" : "\n") + line;
  Child<Label>("face/lines")->SetText(text);
}

void CardFace::ShowBack() {
  Child("back")->SetActive(true);
  Child("face")->SetActive(false);
}
