/*
 * Fills the shared parts for faces, stars, prices and ranking rows, whose children are found by
 * name, type or order. Show can be called again on the same part, as it sets anew what depends on
 * its arguments. Only PriceTag goes on working between calls: it compares a coin price with the
 * player's money each frame and changes its colour.
 */
#include "ui/small_parts.h"

#include "base/number.h"
#include "config/color.h"
#include "config/rows.h"
#include "engine/core/describe.h"
#include "engine/templates/template.h"
#include "engine/widgets/label.h"
#include "engine/widgets/picture.h"
#include "engine/widgets/sprite.h"
#include "features/character/change_icon_manager.h"
#include "features/dungeons/item_count.h"
#include "player/coin.h"
#include "player/reward_info.h"
#include "ui/icons.h"
#include "ui/text_format.h"

COMPONENT(FaceIcon)
COMPONENT(StarRow, of, lit, litSprite)
COMPONENT(PriceTag, side, Reposition)
COMPONENT(RankRow)

// --- faces

void FaceIcon::Show(const std::string& faceUrl, std::string_view faceName) {
  ChangeIconManager::UpdateFaceIcon(object->GetBelow<Picture>(), faceUrl, faceName);
}
void FaceIcon::SetLevel(int level) { object->Find("badge/level")->Get<Label>()->SetText(ToText(level)); }
void FaceIcon::SetOnline(bool online) {
  object->GetBelow<Picture>()->SetColour(online ? COLOR::WhiteColor : Color{0.4f, 0.4f, 0.4f});
}

// --- stars

void StarRow::Show(int newLit, int newOf) {
  constexpr int most = 20;
  // Only the number of places is limited. A lit above it lights all the stars, and one below 1
  // lights none.
  of = std::clamp(newOf, 0, most);
  lit = newLit;
  while (object->ChildCount() < of) Copy(object->Child(0), object);
  auto room = object->Get<Widget>();
  // In a room of 200 by 40, five stars stand 40 apart and are 40 wide. Three stand 48 apart, as
  // the step stops at 1.2 times the height, and are still 40 wide. The lower bound of 1 avoids a
  // division by zero.
  const float step = std::min(room->Height() * 1.2f, static_cast<float>(room->Width()) / std::max(of, 1));
  const int size = std::min(room->Height(), static_cast<int>(step));
  for (int i = 0; i < object->ChildCount(); ++i) {
    auto star = object->Child(i)->Get<Sprite>();
    // Stars beyond the number are hidden, not destroyed, so a later call can use them again.
    star->object->SetActive(i < of);
    star->object->SetLocalPosition({room->Area().Centre().x + std::round((i - (of - 1) / 2.f) * step), 0, 0});
    star->SetSize(size, size);
    star->SetSpriteName(i < lit ? litSprite : "star_empty");
  }
}

// --- prices

void PriceTag::Created() {
  m_label = object->GetBelow<Label>();
  // Kept before the first Paint, which may turn the label red, so that Paint can bring this colour
  // back.
  m_plain = m_label->Colour();
}
void PriceTag::Show(int coinOrItem, std::int64_t amount) {
  m_id = coinOrItem;
  m_amount = amount;
  auto icon = object->Find("icon")->Get<Sprite>();
  icon->object->SetActive(true);
  if (PLAYER::IsItem(m_id)) {
    Row item = ItemRow(m_id);
    UI::UpdateItemIconSprite(icon, item.Get("AtlasName"), item.Get("icon"));
  } else {
    UI::UpdateItemIconSprite(icon, Coin::QueryCoinAtlas(m_id), Coin::QueryCoinIcon(m_id));
  }
  // Zero and less show "0"; cast to unsigned, a negative amount would become a huge number.
  m_label->SetText(amount > 0 ? UI::CoinFormat(static_cast<std::uint64_t>(amount)) : "0");
  Paint();
  Reposition();
}
void PriceTag::ShowText(std::string_view text) {
  // An amount of 0 is never short, so the text gets the plain colour, also after a red price.
  m_amount = 0;
  object->Find("icon")->SetActive(false);
  m_label->SetText(text);
  Paint();
  Reposition();
}
bool PriceTag::IsShort() const {
  if (m_amount <= 0) return false;
  return (PLAYER::IsItem(m_id) ? PLAYER::GetItemNum(m_id) : PLAYER::HeldCoin(CurrenciesType{m_id})) < m_amount;
}
void PriceTag::Frame() {
  // The colour of an item's price is therefore renewed only by the next Show.
  if (!PLAYER::IsItem(m_id)) Paint();  // counting items takes too long for every frame
}
void PriceTag::Paint() {
  const bool red = IsShort();
  // The label is touched only when the state changes, which keeps the check in each frame cheap.
  if (std::exchange(m_isRed, red) != red) m_label->SetColour(red ? COLOR::Tip_Red : m_plain);
}
// Also runs while the template is built, before Created.
void PriceTag::Reposition() {
  constexpr float gap = 6;
  // Takes the children by their order, icon first and label second, because m_label isn't set
  // before Created.
  auto icon = object->Child(0)->Get<Sprite>();
  auto label = object->Child(1)->Get<Label>();
  const Rect room = object->Get<Widget>()->Area();
  const float before = icon->object->Active() ? icon->Width() + gap : 0;
  const float spare = room.width - before - label->Width();
  // In a room from -100 to 100, an icon of 30 and a label of 64 take 100 with the gap, so spare is
  // 100. In the middle, left is -50: the icon's centre goes to -35 and the label to -14. Any side
  // but "left" and "right" means the middle.
  const float left = std::round(room.x + (side == "left" ? 0 : side == "right" ? spare : spare / 2));
  icon->object->SetLocalPosition({left + icon->Width() / 2, 0, 0});
  label->object->SetLocalPosition({left + before, 0, 0});
}

// --- rankings

void RankRow::Show(int rank, std::string_view name, std::string_view value, bool isMine) {
  const bool hasMedal = rank >= 1 && rank <= 3;
  auto medal = object->Find("medal")->Get<Sprite>();
  medal->object->SetActive(hasMedal);
  if (hasMedal) medal->SetSpriteName("medal_" + ToText(rank));
  // The medal takes the place of the number, so the text is emptied for ranks 1 to 3.
  object->Find("rank")->Get<Label>()->SetText(hasMedal ? "" : rank < 1 ? "—" : ToText(rank));
  object->Find("name")->Get<Label>()->SetText(name);
  object->Find("value")->Get<Label>()->SetText(value);
  object->Find("ground")->Get<Sprite>()->SetSpriteName(isMine ? "row_on" : "row");
}
Ptr<FaceIcon> RankRow::Face() const { return object->GetBelow<FaceIcon>(); }
