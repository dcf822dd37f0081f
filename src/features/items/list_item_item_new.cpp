/*
 * Fills one cell with a card, a pet or a currency, and turns a tap into the tooltip or screen that
 * fits it. Each Init hides the parts of the cell, switches on those it needs and records the kind
 * of content in isResource, isPet and the two pointers, which OpenTooltip reads later to choose a
 * panel. So extras such as counts, badge style and effects belong after Init. The inPackage flag
 * must be set before the card Init, because it decides there which marks appear, and later where
 * tooltips go and whether the lock counts down.
 */
#include "features/items/list_item_item_new.h"

#include "app/refresh_timer.h"
#include "app/ui_adapter_util.h"
#include "base/number.h"
#include "config/game_constants.h"
#include "engine/controls/events.h"
#include "engine/controls/scroll_view.h"
#include "engine/controls/toggle.h"
#include "engine/core/describe.h"
#include "engine/draw/renderer.h"
#include "engine/templates/template.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "engine/world/collider.h"
#include "features/equipment/equip_checks.h"
#include "features/equipment/panel_equip_detail.h"
#include "features/items/panel_item_detail.h"
#include "features/items/panel_item_unlock.h"
#include "features/items/panel_package_new.h"
#include "features/items/panel_resource_detail.h"
#include "features/mounts/pet_info.h"
#include "features/pets/pet_preview.h"
#include "features/welfare/panel_chrismas_gift.h"
#include "player/bag.h"
#include "player/card_info.h"
#include "player/coin.h"
#include "player/currencies.h"
#include "scene/eff_ctrl.h"
#include "ui/icons.h"
#include "ui/text_format.h"
#include "ui/ui.h"
#include "ui/vek_util.h"

COMPONENT(ListItem_ItemNew, OnValueChage)

using Share::CardInfo;

namespace {

// What shimmers around a thing, by its quality from 4 on: squares for items and mounts, circles for pets.
constexpr const char* SquareEffects[] = {"kuang_zi", "kuang_cheng", "kuang_jin", "kuang_fen", "kuang_hong"};
// One entry longer than the squares: a pet of quality 9 or more gets "yuan", while a mount or item
// stays at "kuang_hong" from 8 on.
constexpr const char* CircleEffects[] = {"yuan_zi", "yuan_cheng", "yuan_jin", "yuan_fen", "yuan_hong", "yuan"};

// Gives the path of the effect, or an empty string below quality 4, which setEff takes as no
// effect. The array size comes from the argument, so both tables are clamped to their own last
// entry: for squares, quality 4 gives index 0 and quality 12 gives min(8, 4) = 4.
template <std::size_t N>
std::string EffectOf(const char* const (&effects)[N], int quality) {
  constexpr int first = 4;
  if (quality < first) return "";
  return std::string("Effect/Eff_Prefab/Eff_UI/Eff_UI_lingju/Eff_UI_lingju") +
         effects[std::min<std::size_t>(static_cast<std::size_t>(quality - first), N - 1)];
}

// Each colour covers EquipMaxStarPerLevel stars, and the minus one keeps the last star of a tier
// in that tier. With 10 stars to a tier, 10 is still white, 11 is green, 80 is red and 81 runs
// past the table into black. No stars at all also gives white.
std::string GetStarColor(int star) {
  constexpr const char* Tiers[] = {"star_white",  "star_green", "star_blue", "star_purple",
                                   "star_orange", "star_gold",  "star_pink", "star_red"};
  int tier = star < 1 ? 0 : (star - 1) / DEF::EquipMaxStarPerLevel;
  return tier < static_cast<int>(std::size(Tiers)) ? Tiers[tier] : "star_black";
}

// Currencies with a picture of their own.
struct CoinPicture {
  CurrenciesType type;
  const char* sprite;
};
// Only the sprite name is set for these, so the atlas of ResIcon must hold them. Other currencies
// are looked up through Coin and drawn on Icon instead.
constexpr CoinPicture CoinPictures[] = {
    {CurrenciesType::GOLD, "scoin"},
    {CurrenciesType::Diamond, "DiamondReward"},
    {CurrenciesType::FashionCoin, "sfashcoin"},
    {CurrenciesType::WonderlandCoin, "M005"},
    {CurrenciesType::ChallangeCoin, "reward_37"},
    {CurrenciesType::CampCoin, "M007"},
};

constexpr Color Enough{148 / 255.f, 1, 66 / 255.f}, Short{1, 94 / 255.f, 94 / 255.f};
constexpr float Open = 0.01f;  // the alpha of an opened lock, which still takes taps

}  // namespace

void ListItem_ItemNew::Created() {
  mLabels = UI::GetUIElement<Label>(object);
  mSprites = UI::GetUIElement<Sprite>(object);
  myTog = object->Get<Toggle>();
  // Lets the toggle go off without another one in its group going on, which Unselect depends on.
  myTog->optionCanBeNone = true;
  mSprites["Unlock"]->object->SetActive(false);
}

// In a list with marked ends, effects are cut off with the rest of the cell.
void ListItem_ItemNew::Started() {
  auto view = object->GetAbove<ScrollView>();
  if (!view || !view->IsEnabled() || !view->object->Parent()) return;
  auto frame = view->object->Parent();
  // The marks are found by name beside the scroll view. A full pair is needed, left with right or
  // top with bottom; a single mark does not count.
  if (!(frame->Find("left") && frame->Find("right")) && !(frame->Find("top") && frame->Find("bottom"))) return;
  for (auto& renderer : object->AllBelow<Renderer>(true)) renderer->object->GetOrAdd<EffCtrl>();
}

// Shows a card, or an empty slot for null: the background stays, while picture, border, lock and
// taps are off. With unlock false, the refine, star and jewel marks appear without asking whether
// the player has opened those features, and the event dot stays off.
void ListItem_ItemNew::Init(Shared<Share::CardInfo> card, bool showArrow, bool detailBtns, bool unlock) {
  checkUnlock = unlock;
  showDetailBtns = detailBtns;
  mCardInfo = card;
  mPetInfo = nullptr;
  isResource = isPet = false;
  resID = 0;
  OnlyShow({"Bg", "Border", "Icon"}, {"Count", "Level"});
  // Has to follow both the assignment of mCardInfo, which it reads, and OnlyShow, which would hide
  // the lock again.
  CheckUnlock();
  mSprites["Icon"]->object->SetActive(bool(card));
  mLabels["Count"]->SetText("");
  mLabels["Level"]->SetText("");
  mSprites["Arrow"]->object->SetActive(card && showArrow);
  // OnlyShow has just enabled the collider, so an empty slot must switch it off after that call.
  object->Get<Collider>()->SetEnabled(bool(card));
  mSprites["Border"]->SetSpriteName("white");
  mSprites["Border"]->SetEnabled(bool(card));
  if (!card) return;

  UI::UpdateItemIconSprite(mSprites["Icon"], card->AtlasName(), card->IconName());
  PLAYER::UpdateItemEdge(mSprites["Border"], *card);
  if (card->Type == Share::Fashion) {
    UI::UpdateItemIconSprite(mSprites["Equip"], card->AtlasName(), "isEquip");
    mSprites["Equip"]->object->SetActive(card->IsEquipped());
  } else if (inPackage && card->pileMaxNum != 1) {
    // Things that cannot be piled, with a pile limit of 1, show no number, and neither does a cell
    // outside the bag.
    mLabels["Count"]->SetText(UI::CellAmount(ToText(card->CurrentCount())));
  }
  mLabels["Level"]->SetText(card->LevelDesc());
  // A box counts only in the bag and when it can be opened, an equipment reel counts anywhere, and
  // other cards only while worn and with something to do.
  bool somethingToDo = (card->IsBox() && card->CanOpenBox() && inPackage) || card->IsEquipReel() ||
                       (card->IsEquipped() && PLAYER::CheckEquipEvent(*card));
  mSprites["Event"]->object->SetActive(checkUnlock && somethingToDo);
  // Everything below is for worn equipment alone.
  if (card->Type != Share::Equipment || !card->IsEquipped()) return;
  if (card->RefineLevel > 0 && (!checkUnlock || PLAYER::CheckRefineUnlock())) {
    mLabels["RefineLevel"]->object->SetActive(true);
    mLabels["RefineLevel"]->SetText("+" + ToText(card->RefineLevel));
  }
  // Cells of the bag leave star and jewel hidden, as OnlyShow left them.
  if (!inPackage) ShowWornMarks();
}

void ListItem_ItemNew::ShowWornMarks() {
  if (!checkUnlock || PLAYER::CheckRaiseStarUnlock()) {
    mSprites["Star"]->object->SetActive(true);
    mSprites["Star"]->SetSpriteName(GetStarColor(mCardInfo->Star));
  }
  // The condition groups as (not checked, or unlocked) ? jewel : null. A locked feature and a
  // piece without jewels therefore end alike, with the mark hidden.
  auto jewel = !checkUnlock || PLAYER::CheckInlayUnlock() ? mCardInfo->MaxLevelJewel() : nullptr;
  mSprites["Jewel"]->object->SetActive(bool(jewel));
  if (jewel) UI::UpdateItemIconSprite(mSprites["Jewel"], jewel->AtlasName(), "materail_" + ToText(jewel->ID()) + "_s");
}

// Brings a cell that may have been used before to a known state: direct children are hidden, then
// the named ones are shown. They are enabled as well as activated because BadgeStyle and an empty
// slot disable sprites without hiding their objects.
void ListItem_ItemNew::OnlyShow(std::initializer_list<const char*> sprites, std::initializer_list<const char*> labels) {
  for (Object* child : object->Children())
    if (child != mSprites["Highlight"]->object.Get()) child->SetActive(false);  // which follows the toggle
  for (auto key : sprites) {
    mSprites[key]->object->SetActive(true);
    mSprites[key]->SetEnabled(true);
  }
  for (auto key : labels) {
    mLabels[key]->object->SetActive(true);
    mLabels[key]->SetEnabled(true);
  }
  // Undoes an earlier empty slot, which had switched taps off.
  object->Get<Collider>()->SetEnabled(true);
}

// The pet must not be null, as it is read at once. Clearing mCardInfo and inPackage also keeps
// Frame away from the lock when the cell showed a locked card before. A count of 0 or less hides
// the number.
void ListItem_ItemNew::Init(Shared<Share::PetInfo> pet, int count) {
  mPetInfo = pet;
  mCardInfo = nullptr;
  isPet = true;
  isResource = inPackage = false;
  bool isMount = pet->IsMountForm();
  OnlyShow({"Border", "Icon"}, {});
  // Mounts get the square background, other pets none, in step with the square and circle effects
  // of setEff.
  mSprites["Bg"]->object->SetActive(isMount);
  mLabels["Count"]->object->SetActive(count > 0);
  mLabels["Count"]->SetText(UI::CellAmount(ToText(count)));
  UI::UpdateItemIconSprite(mSprites["Icon"], pet->PetData.Get("AtlasName"), pet->PetData.Get("IconName"));
  PLAYER::UpdateItemEdge(mSprites["Border"], *pet);
}

// Finds the picture in three steps: experience is a text label without a picture, the currencies
// in CoinPictures use ResIcon, and the rest use Icon with an atlas and name from Coin.
void ListItem_ItemNew::Init(int id, int count, bool showCnt) {
  resID = id;
  mCardInfo = nullptr;
  mPetInfo = nullptr;
  isPet = inPackage = false;
  isResource = true;
  OnlyShow({"Bg", "Border", "ResIcon"}, {"ResCount"});
  mSprites["Border"]->SetSpriteName("white");
  mLabels["ResCount"]->SetText(showCnt ? UI::CellAmount(ToText(count)) : "");
  if (id == static_cast<int>(CurrenciesType::Exp)) {
    mLabels["EXP"]->object->SetActive(true);
    mSprites["ResIcon"]->object->SetActive(false);
    return;
  }
  auto own = std::find_if(std::begin(CoinPictures), std::end(CoinPictures),
                          [&](auto& picture) { return static_cast<int>(picture.type) == id; });
  if (own != std::end(CoinPictures)) {
    mSprites["ResIcon"]->SetSpriteName(own->sprite);
    return;
  }
  // Icon takes the place of ResIcon here because its atlas is set along with the name.
  mSprites["ResIcon"]->object->SetActive(false);
  mSprites["Icon"]->object->SetActive(true);
  UI::UpdateItemIconSprite(mSprites["Icon"], Coin::QueryCoinAtlas(id), Coin::QueryCoinIcon(id));
}

void ListItem_ItemNew::Reset() {
  OnlyShow({"Icon", "Bg", "Border", "Star", "Jewel", "Unlock"}, {});
  mSprites["Border"]->SetSpriteName("white");
  isResource = isPet = inPackage = checkUnlock = showDetailBtns = false;
  resID = 0;
  mCardInfo = nullptr;
  mPetInfo = nullptr;
}

// --- after Init

void ListItem_ItemNew::setEff(bool pet, std::string_view layer) {
  std::string path;
  if (pet && mPetInfo)
    path = mPetInfo->IsMountForm() ? EffectOf(SquareEffects, mPetInfo->Quality())
                                   : EffectOf(CircleEffects, mPetInfo->Quality());
  if (!pet && mCardInfo) path = EffectOf(SquareEffects, mCardInfo->Quality());
  if (path.empty()) return;
  auto effect = OBJ::CreateObject(path, object, true);
  if (!effect) return;
  m_effect = effect;
  if (layer != "UI") VekUtil::ChangeLayersRecursively(effect, layer);
  UIAdapterUtil::SetParticleEffectAdapter(effect);
}
void ListItem_ItemNew::ClearEff() {
  if (m_effect) Destroy(Ptr<Object>(m_effect.Get()));
}

// Having exactly the needed amount is enough: 5 of 5 is green, 3 of 5 is red. The colour is
// compared on the raw numbers, not on the shortened text.
void ListItem_ItemNew::SetCount(int curCnt, int needCnt) {
  auto& label = mLabels["ResCount"];
  label->object->SetActive(true);
  label->SetText(UI::CellAmount(ToText(curCnt)) + "/" + UI::CellAmount(ToText(needCnt)));
  label->SetColour(curCnt < needCnt ? Short : Enough);
}
void ListItem_ItemNew::SetCount(int count) {
  mLabels["ResCount"]->object->SetActive(true);
  mLabels["ResCount"]->SetText("x" + UI::CellAmount(ToText(count)));
}
// An empty string blanks the label instead of leaving a lone "x".
void ListItem_ItemNew::SetCount(std::string_view str) {
  mLabels["Count"]->object->SetActive(true);
  mLabels["Count"]->SetText(str.empty() ? "" : "x" + std::string(str));
}

// Call it after Init, since OnlyShow enables Border and Bg again. Highlight is skipped there, so
// it stays disabled, and the sizes and positions also outlast a later Init.
void ListItem_ItemNew::BadgeStyle(bool isMiddle) {
  for (auto key : {"Highlight", "Border", "Bg"}) mSprites[key]->SetEnabled(false);
  mSprites["Icon"]->SetSize(isMiddle ? 83 : 76, isMiddle ? 85 : 78);
  mSprites["Jewel"]->object->SetLocalPosition({0, -24, 0});
  mSprites["Star"]->object->SetLocalPosition({-25, 26, 0});
  mSprites["Event"]->object->SetLocalPosition({28, 25, 0});
}
void ListItem_ItemNew::EnableDrag() { object->GetOrAdd<DragScroll>(); }
void ListItem_ItemNew::HideRedDot() { mSprites["Event"]->object->SetActive(false); }
void ListItem_ItemNew::Unselect() { myTog->SetValue(false); }
void ListItem_ItemNew::EnableYellowTip(std::string_view str) {
  auto tip = Child("Sprite_YellowTip");
  // A single space counts as no tip, like an empty string.
  bool isShown = !str.empty() && str != " ";
  tip->SetActive(isShown);
  if (isShown) tip->Find("Label")->Get<Label>()->SetText(str);
}

// --- a tap

ListItem_ItemNew::Corner ListItem_ItemNew::FacingTheMiddle() const {
  constexpr float lastColumns = 238;  // of the bag, whose tooltips open to the left
  Vector3 place = object->Position();
  float side = inPackage ? (object->LocalPosition().x > lastColumns ? -1 : 1) : (place.x < 0 ? 1 : -1);
  float up = place.y > 0 ? -1 : 1;
  auto& ground = mSprites["Bg"];
  Vector3 offset{side * ground->Width() / 2, up * ground->Height() / 2, 0};
  return {object->ToWorld(offset), Vector2{offset.x, offset.y} / offset.Length()};
}

// Whether the piece counts as another player's: its tooltip shows the jewels even before the player may use any.
bool ListItem_ItemNew::IsOthers() const {
  // A negative type becomes a huge number here and fails the size test below, so it counts as an
  // empty slot.
  const auto slot = static_cast<std::size_t>(mCardInfo->ItemType);
  std::uint64_t worn = slot < PLAYER::equipSlots.size() ? PLAYER::equipSlots[slot] : 0;
  // With piece 7 worn in the slot, 7 itself is the player's own, 9 in the bag is too, and 9
  // elsewhere is another's. With nothing worn the answer is true, even in the bag.
  return worn == 0 || (worn != mCardInfo->uid && !inPackage);
}

void ListItem_ItemNew::OnValueChage() {
  // The toggle reports going off as well as on, and only going on is a tap to answer. This also
  // lets the Unselect below pass without opening anything.
  if (Toggle::current != myTog || !myTog->Value()) return;
  if (isPet || ChristmasGiftMode) Unselect();  // these open a screen; a tooltip unselects when it closes
  if (ChristmasGiftMode) {
    UI::GetPanel<Panel_ChrismasGift>()->Init(mCardInfo);
    UI::SetVisiblePanel<Panel_ChrismasGift>(true);
    return;
  }
  auto [place, direction] = FacingTheMiddle();
  OpenTooltip(place, direction);
}

// The order of the checks matters: currencies and pets have no card, so they must be dealt with
// before the null check. Derived cells may override this to open something else.
void ListItem_ItemNew::OpenTooltip(const Vector3& place, Vector2 direction) {
  constexpr Vector3 fixed{-179, 123, 0};
  if (isResource) {
    auto panel = UI::SetVisiblePanel<Panel_ResourceDetail>(true);
    panel->object->SetLocalPosition(fixed);
    panel->Init(this, direction);
    return;
  }
  if (isPet) {
    ShowRewardPet(mPetInfo->ID());
    return;
  }
  if (!mCardInfo) return;
  // The bag keeps a place free for the tooltips of its items.
  auto screen = object->GetAbove<IPanel>();
  auto bag = object->GetAbove<Panel_PackageNew>();
  // In the bag the place it keeps free wins; elsewhere the tooltip starts at the corner of the
  // cell.
  auto atPlace = [&](Ptr<IPanel> panel) { panel->object->SetPosition(bag ? bag->DetailPlace() : place); };
  if (mCardInfo->Type == Share::Equipment) {
    auto panel = UI::SetVisiblePanel<Panel_EquipDetail>(true);
    atPlace(panel);
    panel->Init(this, direction, showDetailBtns, IsOthers());
    // Placed once more after Init, so that the place of the bag holds even if Init moves the
    // panel.
    if (bag) {
      atPlace(panel);
      panel->Stretch(bag->DetailHeight());
    }
  } else {
    auto panel = UI::SetVisiblePanel<Panel_ItemDetail>(true);
    // Outside the bag the corner is not used for items. The panel gets the same place as fixed,
    // written as text.
    panel->Init(this, direction, showDetailBtns, false, screen, "-179,123");
    if (bag) {
      atPlace(panel);
      panel->Stretch(bag->DetailHeight());
    }
  }
}

// --- locked for a while

void ListItem_ItemNew::CheckUnlock() {
  auto& lock = mSprites["Unlock"];
  m_isLocked = mCardInfo && mCardInfo->NeedUnlock() && mCardInfo->uid != 0;
  lock->object->SetActive(m_isLocked);
  if (!m_isLocked) return;
  // Assigned rather than added, so filling the cell again does not stack handlers.
  Listen(lock).click = Bind(this, &ListItem_ItemNew::OnLockClick);
  lock->SetAlpha(RefreshTimer::GetSyncTime() >= mCardInfo->TotalUnlockTime() ? Open : 1);
}

// Shrinks the lock as time passes: with a lock of 3600 seconds and 900 left, the fill is 0.25.
// Only cells of the bag count down; others keep the state that CheckUnlock gave them.
void ListItem_ItemNew::Frame() {
  if (!m_isLocked || !inPackage || !mCardInfo) return;
  auto& lock = mSprites["Unlock"];
  TimeSpan left = mCardInfo->TotalUnlockTime() - RefreshTimer::GetSyncTime();
  if (left.TotalSeconds() <= 0) lock->SetAlpha(Open);
  else lock->SetFillAmount(static_cast<float>(left.TotalSeconds()) / static_cast<float>(mCardInfo->LockSec()));
}

void ListItem_ItemNew::OnLockClick() {
  auto [place, direction] = FacingTheMiddle();
  auto panel = UI::SetVisiblePanel<Panel_ItemUnlock>(true);
  panel->object->SetPosition(place);
  panel->Init(mCardInfo, direction);
  // Comes after Init and replaces the corner, so in the bag this panel opens where the tooltips
  // do.
  if (auto bag = object->GetAbove<Panel_PackageNew>()) panel->object->SetPosition(bag->DetailPlace());
}
