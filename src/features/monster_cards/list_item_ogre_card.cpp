/*
 * Draws one monster card on a face. Init keeps the card, turns its record into a CardFace look
 * with a line for each property and buff, and fills the effects part from the same buffs.
 * playEffAnim reads the card that Init stored, so it needs Init first. ShowOn makes or reuses the
 * face below a place and calls Init just when there is a card.
 */
#include "features/monster_cards/list_item_ogre_card.h"

#include "base/format.h"
#include "base/number.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/mounts/card_face.h"
#include "ui/ui.h"

COMPONENT(ListItem_OgreCard)

void ListItem_OgreCard::Init(MonsterCard card, int type) {
  mOgreCard = std::move(card);
  // The card must not be null here; ShowOn hides the face instead of passing one on.
  auto& m = *mOgreCard;
  CardFace::Look look{"UI/MonsterCard/" + ToText(m.Race()), m.CNName(), m.MyQuality() + 1, m.Star(), m.MaxStar()};
  auto add = [&](const std::string& line, bool enabled) {
    look.lines.push_back((enabled ? "[E6D8C6]" : "[808080]") + line + "[-]");
  };
  for (auto& property : m.Property)
    if (property) add(Format("{0}+{1}", property->Name(), property->Value), property->IsEnable);
  std::string effects;
  for (auto& buff : m.Buff) {
    if (!buff) continue;
    add(buff->Description(), buff->IsEnable);
    // A buff that isn't enabled is listed here too; its state shows just in the grey line added
    // above.
    if (type == Effects)
      effects += (effects.empty() ? "" : "\n") + ("[FFC770]" + buff->Caption() + "[-]\n") + buff->Description();
  }
  object->Get<CardFace>()->Show(look);
  Child<Sprite>("Sprite_cardTpye")->SetSpriteName(m.Tag().empty() ? "" : "tp" + m.Tag());
  Child("Effects")->SetActive(type == Effects);
  Child("Effects/none")->SetActive(effects.empty());
  Child<Label>("Effects/text")->SetText(effects);
}

void ListItem_OgreCard::playEffAnim() {
  const auto path = "Effect/UI/effect/UI_effect/UI_effect_chongwukapaixiangqian" + ToText(mOgreCard->MyQuality());
  if (auto effect = OBJ::CreateObject(path, object, true)) engine::Destroy(effect, 1.6);
}

void ListItem_OgreCard::AddDepth(int num) {
  // The amount is added to the present depth, so a second call shifts the widgets again.
  for (auto& widget : object->AllBelow<Widget>(true)) widget->SetDepth(widget->Depth() + num);
}
void ListItem_OgreCard::SetTextureColor(const Color& colour) { Child<Widget>("face/picture")->SetColour(colour); }

Ptr<ListItem_OgreCard> ListItem_OgreCard::ShowOn(Ptr<Object> place, MonsterCard card) {
  auto face = place->GetBelow<ListItem_OgreCard>();
  if (!face) face = UI::CreateListItem<ListItem_OgreCard>(place, {});
  face->object->SetActive(bool(card));
  if (card) face->Init(std::move(card));
  return face;
}
