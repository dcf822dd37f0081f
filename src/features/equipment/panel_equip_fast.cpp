/*
 * Offers the player the entries of PLAYER::fastList one at a time, with a button that puts the
 * piece on or uses it. Init fills the panel for one card and remembers its place in the list;
 * OnInvalidate then starts either a countdown that puts the piece on by itself, or a wait that
 * lets automatic offers go first. Moving on goes through OnCloseClick, which looks further down
 * the list for an offer that is still worth it and, when there is none, empties the list and hides
 * the panel.
 */
#include <algorithm>
#include <ranges>

#include "base/format.h"
#include "base/text.h"
#include "config/color.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/platform/input_device.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/equipment/quick_equip.h"
#include "features/equipment/quick_prompts.h"
#include "features/items/panel_package_new.h"
#include "features/items/panel_use_item.h"
#include "net/messages/items.h"
#include "player/card_info.h"
#include "scene/sound.h"
#include "ui/icons.h"
#include "ui/panel_stack.h"
#include "ui/ui.h"
#include "ui/wait.h"

COMPONENT(Panel_EquipFast)

static bool IsWorn(const Share::CardInfo& card) { return card.Type == Share::Equipment || card.Type == Share::Fashion; }

void Panel_EquipFast::OnAwake() {
  UI::AddPanel(this);
  mLabels = UI::GetUIElement<Label>(object);
  mSprites = UI::GetUIElement<Sprite>(object);
  Clicks({{"Close", &Panel_EquipFast::OnCloseClick}});
  Follow(Bind(this, &Panel_EquipFast::IsWorthIt), Bind(this, [this] {
           if (!IsWorthIt()) OnCloseClick();
         }));
  // The height is rounded to whole units, so that a tiny shift of the screen's lower edge doesn't
  // count as a change.
  Follow([] { return std::lround(GetBottom(UI::GetRootPanel()).y); }, Bind(this, &Panel_EquipFast::TakePlace));
}

void Panel_EquipFast::Init(Shared<Share::CardInfo> offered, int index) {
  card = offered;
  myIdx = index;
  UI::UpdateItemIconSprite(mSprites["Icon"], card->AtlasName(), card->IconName());
  UpdateBorder();
  constexpr int longest = 6;
  std::string name = card->Name();
  // A name of seven characters is cut to its first six and "..", while one of six stays whole.
  mLabels["EquipName"]->SetText(TextLength(name) > longest ? TextPart(name, 0, longest) + ".." : name);
  mLabels["EquipName"]->SetColour(COLOR_CARD::GetQualityColor(card->Quality()));
  mSprites["EquipText"]->SetSpriteName(IsWorn(*card) ? "chuandai" : "use");
  Clicks({{"Equip", IsWorn(*card) ? &Panel_EquipFast::OnEquipClick : &Panel_EquipFast::OnUseClick}});
  mLabels["Time"]->SetText("");
}
bool Panel_EquipFast::IsWorthIt() { return card && PLAYER::IsWorthOffering(card); }
void Panel_EquipFast::UpdateBorder() { PLAYER::UpdateItemEdge(mSprites["Border"], *card); }

void Panel_EquipFast::TakePlace() { object->SetLocalPosition({275, GetBottom(UI::GetRootPanel()).y + 337, 0}); }
void Panel_EquipFast::OnOpen() {
  TakePlace();
  Invalidate();
}
void Panel_EquipFast::OnInvalidate() {
  if (card) Start("countdown", PLAYER::IsPutOnByItself(card) ? DoTimer() : LetPass());
}

Routine Panel_EquipFast::DoTimer() {
  // Each number appears after its second has passed, and 0 is shown too: an EquipTime of 3 gives
  // 3, 2, 1, 0 and takes at least four seconds.
  for (int left = card->EquipTime; left >= 0; --left) {
    co_await Seconds(1);
    co_await Until(UI::IsWorldUncovered);  // or the piece would be changed while the player works on it
    mLabels["Time"]->SetText(Format(TEXT::MESSAGE("EquipFastTime"), left));
  }
  co_await NextFrame();
  co_await Until([] { return UI::IsWorldUncovered() && InputDevice::Pointers().empty(); });  // no bag under a finger
  if (!IsWorthIt()) co_return OnCloseClick();  // it has been worn or outdone in the meantime
  // OnEquipClick may already have moved on to the next offer when it goes by way of the bag. The
  // old card is kept so that MoveOnFrom can tell, and doesn't skip that next one.
  auto offered = card;
  OnEquipClick();
  MoveOnFrom(offered);
}

// Offers that wait for the player or its level let automatic ones pass.
Routine Panel_EquipFast::LetPass() {
  auto& offers = PLAYER::fastList;
  co_await Until([&] {  // not while the player chooses how many to use
    return UI::IsWorldUncovered() && std::ranges::any_of(offers | std::views::drop(myIdx), PLAYER::IsPutOnByItself);
  });
  // The card itself may have become automatic during the wait; then it gets its countdown.
  if (PLAYER::IsPutOnByItself(card)) co_return Invalidate();
  // The offer goes to the end instead of being lost: with A, B, C and myIdx 0 the list becomes B,
  // C, A. myIdx is then -1, so OnCloseClick starts its search at B.
  std::rotate(offers.begin() + myIdx, offers.begin() + myIdx + 1, offers.end());
  --myIdx;  // the next one has its place now
  OnCloseClick();
}

void Panel_EquipFast::OnEquipClick() {
  bool inBag = UI::IsPanelVisible<Panel_PackageNew>();
  if (card->Type == Share::Fashion || (!UI::CheckIdleMode() && !inBag))
    return card->Equip(
        Bind(this, [this, offered = Ref<Share::CardInfo>(card)](const PKS_ZC_CARD_EQUIP& m) { OnEquip(m, offered); }));
  if (!inBag) SOUND::PlaySound(SOUND_PATH::BtnClick1);
  auto bag = UI::SetVisiblePanel<Panel_PackageNew>(true);
  if (auto panel = UI::FindPanel("Panel_EquipOperation")) panel->SetVisible(false);
  bag->PlayEquipAnim(card);
  for (auto& other : PLAYER::fastList | std::views::drop(myIdx + 1))  // or the bag would open again for each of them
    if (PLAYER::IsPutOnByItself(other)) bag->PlayEquipAnim(other);
  OnCloseClick();
}
void Panel_EquipFast::OnEquip(const PKS_ZC_CARD_EQUIP& m, Ref<Share::CardInfo> offered) {
  UI::ReleaseWait();
  if (m.result != PKS_ZC_CARD_EQUIP::RESULT::SUCCESS) return;
  SOUND::PlaySound("Sound/system/pickup");
  MoveOnFrom(offered);
}
void Panel_EquipFast::MoveOnFrom(Ref<Share::CardInfo> offered) {
  // A late answer for a card that is no longer shown must not close the offer that took its place.
  if (IsVisible() && offered.Get() == card.Get()) OnCloseClick();
}

void Panel_EquipFast::OnUseClick() {
  if (card->pileNum == 1 || card->NeedUnlock()) {
    card->Use(1, nullptr, Share::UseType::Plain);
    OnCloseClick();
  } else if (card->pileNum > 1) {
    SOUND::PlaySound(SOUND_PATH::BtnClick6);
    auto howMany = UI::GetPanel<Panel_UseItem>();
    howMany->Item = card;
    howMany->SetVisible(true);
    howMany->OnUseSuccess = Bind(this, [this, offered = Ref<Share::CardInfo>(card)] { MoveOnFrom(offered); });
  }
}

void Panel_EquipFast::OnCloseClick() {
  // The routine belongs to the card that is left; OnInvalidate starts a new one for the next card.
  Stop("countdown");
  auto& offers = PLAYER::fastList;
  for (int next = myIdx + 1; next < offers.Count(); ++next) {
    if (!PLAYER::IsWorthOffering(offers[next])) continue;
    Init(offers[next], next);
    return OnInvalidate();
  }
  offers.clear();
  SetVisible(false);
}
