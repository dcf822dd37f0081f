/*
 * Shows a tooltip for a piece of equipment, with the piece worn in the same slot beside it for
 * comparison, and runs the buttons below it. Init fills the right half, looks up the worn piece
 * for the left one and then moves the panel so that both fit. Each half is an EquipCard, which
 * fills its texts first and then stacks its blocks by their measured height. The buttons look the
 * piece up again by m_shownUid, and answers that arrive later close the tooltip only if it still
 * shows the same piece.
 */
#include "features/equipment/panel_equip_detail.h"

#include "base/format.h"
#include "base/number.h"
#include "config/color.h"
#include "config/text.h"
#include "config/world_types.h"
#include "engine/core/copy.h"
#include "engine/core/describe.h"
#include "engine/widgets/grid.h"
#include "features/equipment/equip_checks.h"
#include "features/equipment/equip_icon.h"
#include "features/equipment/panel_equip_operation.h"
#include "features/items/list_item_item_new.h"
#include "features/items/panel_item_operation.h"
#include "features/items/tooltip_layout.h"
#include "net/messages/items.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "scene/sound.h"
#include "ui/fit_text.h"
#include "ui/icons.h"
#include "ui/notices.h"
#include "ui/ui.h"
#include "ui/usable.h"
#include "ui/wait.h"

COMPONENT(EquipCard)
COMPONENT(Panel_EquipDetail)

using Share::CardInfo;

namespace {
constexpr int kCardWidth = 320, kCardHead = 124, kBlockGap = 10, kCardFoot = 14, kButtonsHeight = 68;

// Counts on the badge types lying next to each other in the order of EquipSlot.
bool IsBadge(const CardInfo& card) {
  return card.ItemType >= EquipSlot::CampBadge && card.ItemType <= EquipSlot::ClanBadge;
}

std::string PropLines(const PropList& attributes, int starRatio) {
  std::string lines;
  for (auto& [id, attribute] : attributes) {
    if (!lines.empty()) lines += "\n";
    // A ratio below 1 drops the percent part: 50 at ratio 10 reads "50 + 10%", at ratio 0 just
    // "50".
    lines += Format(starRatio < 1 ? "{0} : {1}" : "{0} : {1} + {2}%", attribute.CName, attribute.Num, starRatio);
  }
  return lines.empty() ? TEXT::LABEL("nothing") : lines;
}
// Shows `count` children of the grid; those that it lacks are copies of the first.
void ShowCopies(Object& grid, int count) {
  while (grid.ChildCount() < count) engine::Copy(grid.Child(0), &grid);
  // Surplus copies are hidden, not destroyed, so a later piece with more entries can use them
  // again. The grid needs at least one child to copy from.
  for (Object* copy : grid.Children()) copy->SetActive(copy->Index() < count);
  grid.Get<Grid>()->Reposition();
}
}  // namespace

// --- a half

void EquipCard::Show(const CardInfo& card, bool withJewels) {
  SetBasicInfo(card);
  SetBasicProp(card);
  SetInlayInfo(card);
  SetBaptize(card);
  SetDetail(card);
  // All texts are set by now, which matters because Place measures the blocks. From here m_height
  // is the distance from the top to the next block.
  m_height = kCardHead;
  Place("Base", true);
  Place("Inlay", withJewels);
  Place("Baptize", PLAYER::CheckBaptizeUnlock());
  constexpr int kStoryTop = 16;  // in its block
  // Adds up what the card needs besides the story: with m_height at 300 that is 300 + 16 + 10 + 14
  // + 68 = 408. The story gets the rest of Tooltip::Highest. Room for the buttons is kept even
  // when they are hidden.
  const int others = m_height + kStoryTop + kBlockGap + kCardFoot + kButtonsHeight;
  Child<FitText>("Story/Label_Detail")->FitInto(Tooltip::Highest - others);
  // Placed after the fitting, so that the measured height is that of the fitted text.
  Place("Story", true);
  m_height += kCardFoot;
  SetHeight(m_height);
}
void EquipCard::Place(std::string_view name, bool shown) {
  auto block = Child(name);
  block->SetActive(shown);
  // A hidden block takes no room, so the next one moves up into its place.
  if (!shown) return;
  block->SetLocalPosition({0, static_cast<float>(-m_height), 0});
  // Rounding up keeps a fraction from overlapping the next block: a block 59.2 high moves m_height
  // by 60 + 10 = 70.
  m_height += static_cast<int>(std::ceil(Widget::Bounds(block).Size().y)) + kBlockGap;
}
void EquipCard::SetHeight(int height) {
  constexpr int kShadow = 48;
  Child<Sprite>("Sprite_Bg")->SetHeight(height);
  Child<Sprite>("Sprite_Shadow")->SetHeight(height + kShadow);
}
void EquipCard::SetMark(std::string_view text) {
  // An empty text hides the whole mark, which is how callers remove one.
  Child("Sprite_Recommend")->SetActive(!text.empty());
  Child<Label>("Sprite_Recommend/Label_Recommend")->SetText(text);
}

void EquipCard::SetBasicInfo(const CardInfo& card) {
  auto name = Child<Label>("Label_Name"), level = Child<Label>("Label_Level");
  name->SetText(card.RefineLevel > 0 ? Format("{0} +{1}", card.Name(), card.RefineLevel) : card.Name());
  name->SetColour(COLOR_CARD::GetQualityColor(card.Quality()));
  level->SetText("Lv" + ToText(card.levelLimit));
  // Red tells that the player's level is still below the one that the piece asks for.
  level->SetColour(PLAYER::CurrentActorInfo()->level < card.levelLimit ? COLOR::PaleRedColor : COLOR::WhiteColor);
  Child<Label>("Label_Score")->SetText(TEXT::LABEL("null") + ToText(card.PowerScore()));
  EquipLook::ShowFramed(Child<Sprite>("Sprite_Icon"), Child<Sprite>("Sprite_IconBg"), card);
  EquipLook::ShowStars(*Child("stars"), card.Star);
}
void EquipCard::SetBasicProp(const CardInfo& card) {
  Child<Label>("Base/Label_BaseProp")->SetText(PropLines(card.BaseProp(), card.StarRatio()));
}
void EquipCard::SetDetail(const CardInfo& card) { Child<Label>("Story/Label_Detail")->SetText(card.Describe()); }
void EquipCard::SetInlayInfo(const CardInfo& card) {
  Child<Label>("Inlay/Label_MountProp")->SetText(PropLines(card.MountProp(), 0));
  auto sockets = card.jewelList;
  // VIP sockets are added only to a piece that has ordinary ones. This works on a copy, so the
  // card's own list keeps its length.
  if (!sockets.empty()) sockets.insert(sockets.end(), card.jewelVIPList.begin(), card.jewelVIPList.end());
  auto grid = Child("Inlay/jewelGrid");
  ShowCopies(*grid, sockets.Count());
  for (int i = 0; i < sockets.Count(); ++i) {
    auto icon = grid->Child(i)->Find("jewel")->Get<Sprite>();
    // A socket without a jewel keeps its place in the grid, with only the icon switched off.
    icon->SetEnabled(bool(sockets[i]));
    if (sockets[i]) UI::UpdateItemIconSprite(icon, sockets[i]->AtlasName(), Format("materail_{0}_s", sockets[i]->ID()));
  }
}
// One for each grade; it shines when all three lines are at their best.
void EquipCard::SetBaptize(const CardInfo& card) {
  auto grid = Child("Baptize/baptizeGrid");
  const int grades = card.baptizeList.Count();
  // A piece without grades still shows one dull sun, and the grid is never left empty.
  ShowCopies(*grid, std::max(grades, 1));
  for (Object* sun : grid->Children()) {
    // The loop also visits hidden copies left from a piece with more grades; the index test keeps
    // those from reading past baptizeList.
    bool full = sun->Index() < grades && card.baptizeList[sun->Index()].fullNatureCount == 3;
    sun->Get<Sprite>()->SetSpriteName(full ? "sun1" : "sun0");
    sun->Find("Particle")->SetActive(full);
  }
}

// --- the tooltip

void Panel_EquipDetail::OnAwake() {
  UI::AddPanel(this);
  leftPanel = Child<EquipCard>("left");
  rightPanel = Child<EquipCard>("right");
  mBtns = Child("right/btns");
  Clicks({{"Equip", &Panel_EquipDetail::OnEquipBtnClick},
          {"Sell", &Panel_EquipDetail::OnSellBtnClick},
          {"Decompose", &Panel_EquipDetail::OnDecomposeBtnClick},
          {"Reinforce", &Panel_EquipDetail::OnEquipRefine}});
}
void Panel_EquipDetail::OnClose() {
  // myItem is cleared before Unselect runs, so closing again finds nothing left to unselect.
  if (auto cell = std::exchange(myItem, nullptr)) cell->Unselect();
}
void Panel_EquipDetail::OnUpdate() {
  if (Tooltip::IsPressedOutside(mBtns)) SetVisible(false);
}

void Panel_EquipDetail::Init(Ptr<ListItem_ItemNew> item, Vector2 direction, bool showBtns, bool isOthers) {
  SOUND::PlaySound(SOUND_PATH::BtnClick6);
  myItem = item;
  const CardInfo& card = *item->CardInfo();
  m_shownUid = card.uid;
  // On another player's piece the jewels show even if this player hasn't unlocked inlaying.
  const bool withJewels = isOthers || PLAYER::CheckInlayUnlock();
  rightPanel->Show(card, withJewels);
  // Must come before Stretch, which reads whether the buttons are active to work out the height.
  mBtns->SetActive(showBtns);
  ShowButtons(card);
  Stretch(0);

  // An ItemType outside equipSlots has no slot to compare with. A piece that is itself worn gets
  // no left half, as it would be compared with itself.
  const bool hasSlot = card.ItemType >= 0 && card.ItemType < std::ssize(PLAYER::equipSlots);
  auto worn = hasSlot && !card.IsEquipped()
                  ? PLAYER::GetCardByUID(PLAYER::equipSlots[static_cast<std::size_t>(card.ItemType)])
                  : nullptr;
  // Kept for OnEquipBtnClick, which refuses to swap a worn piece for one with a lower score.
  m_wornIsBetter = worn && worn->EquipScore() > card.EquipScore();
  leftPanel->object->SetActive(bool(worn));
  if (worn) {
    leftPanel->Show(*worn, withJewels);
    leftPanel->SetMark(TEXT::LABEL("equipHave"));
  }

  // Both halves stay on the screen.
  const Vector2 corner = GetTopRight(UI::GetRootPanel());
  // The taller half decides, and the buttons count only for the right one.
  const auto height = static_cast<float>(
      std::max(rightPanel->TextHeight() + (showBtns ? kButtonsHeight : 0), worn ? leftPanel->TextHeight() : 0));
  Vector3 place = object->LocalPosition() + GetScrConstraintOffset(direction, corner.y, object, {kCardWidth, height});
  // The left half lies at a negative x within the panel, so the panel has to stay further right
  // when it shows. With corner.x at 480 and the left half at -330, the least x is -480 + 330 =
  // -150.
  place.x = std::max(place.x, -corner.x - (worn ? leftPanel->object->LocalPosition().x : 0));
  object->SetLocalPosition({place.x, place.y, -800});
}
void Panel_EquipDetail::Stretch(int least) {
  // With least at 0 the card gets its own height, plus the strip of buttons if that shows.
  const int height = std::max(least, rightPanel->TextHeight() + (mBtns->Active() ? kButtonsHeight : 0));
  rightPanel->SetHeight(height);
  // Keeps the buttons at the foot whatever the height: a card 368 high puts them at 14 + 34 - 368
  // = -320, which is 48 above its lower edge.
  mBtns->SetLocalPosition({kCardWidth / 2, static_cast<float>(kCardFoot + kButtonsHeight / 2 - height), 0});
}

void Panel_EquipDetail::ShowButtons(const CardInfo& card) {
  const bool worn = card.IsEquipped();
  mBtns->Find("Sprite_Reinforce")->SetActive(worn);
  mBtns->Find("Sprite_Sell")->SetActive(!worn);
  // Worn pieces can be neither sold nor decomposed from here; they must be taken off first.
  mBtns->Find("Sprite_Decompose")->SetActive(!worn && card.CanDecompose() && card.ShowDecombineBtn());
  mBtns->Find("Sprite_Equip")->SetActive(!worn || !IsBadge(card));  // badges can't be taken off
  Child<Label>("right/btns/Sprite_Equip/Label_Equip")->SetText(TEXT::LABEL(worn ? "UniOgre" : "PackBtn1"));
  UI::SetGold(Child("right/btns/Sprite_Equip"), !worn);
  // The card is used again for the next piece, so the mark is set in both cases; the empty text
  // removes an old one.
  if (worn) rightPanel->SetMark(TEXT::LABEL("equipHave"));
  else rightPanel->SetMark(std::ranges::count(PLAYER::GetRecommendList(), card.uid) ? TEXT::LABEL("tuijian") : "");
}

void Panel_EquipDetail::OnEquipBtnClick() {
  auto card = PLAYER::GetCardByUID(m_shownUid);
  if (!card) return;
  if (card->IsEquipped()) {
    // Taking a piece off needs a free place in the bag, so a full one ends this before anything is
    // requested.
    if (PLAYER::GetPackgeItemCnt() >= PLAYER::PackCntMax()) return UI::FloatingMessage("NOTENOUGH_INVENTORY");
    SOUND::PlaySound("Sound/system/pickup");
    card->Unequip(Bind(this, [this](const PKS_ZC_CARD_UNEQUIP& m) {
      if (m.result == PKS_ZC_CARD_UNEQUIP::RESULT::SUCCESS) CloseOver(m.card_uid);
    }));
  } else if (m_wornIsBetter) {
    UI::FloatingMessage("ChangeEquip");
  } else {
    card->Equip(Bind(this, [this](const PKS_ZC_CARD_EQUIP& m) {
      // The wait ends before the result is checked, so a refused request doesn't leave it
      // standing.
      UI::ReleaseWait();
      if (m.result != PKS_ZC_CARD_EQUIP::RESULT::SUCCESS) return;
      SOUND::PlaySound("Sound/system/pickup");
      CloseOver(m.card_uid);
    }));
  }
}
// The tooltip may show the next piece by now.
void Panel_EquipDetail::CloseOver(std::uint64_t uid) {
  if (m_shownUid == uid) SetVisible(false);
}

std::optional<std::string> Panel_EquipDetail::SellWarning(const CardInfo& card) {
  const List<const char*> kPrecious{"OrangeEquip", "GoldEquip", "PinkEquip", "RedEquip"};
  // Counts the quality upwards from orange: orange is 0 and picks "OrangeEquip", three above picks
  // "RedEquip". Anything that isn't equipment gets -1 and is asked about only when strengthened.
  const int above = card.Type == Share::Equipment ? card.Quality() - COLOR_CARD::Orange : -1;
  if (above < 0 && !card.IsStrengthened()) return {};
  std::string word = above < 0 ? TEXT::MESSAGE("StrengthenedEquip") : "";
  // From orange on, the colour is named even if the piece is strengthened too. A quality beyond
  // the list leaves the word empty, but the question is still asked.
  if (above >= 0 && above < kPrecious.Count()) word = TEXT::MESSAGE(kPrecious[above]);
  return Format(TEXT::MESSAGE("ContainHighEquip"), word);
}
void Panel_EquipDetail::OnSellBtnClick() {
  auto card = PLAYER::GetCardByUID(m_shownUid);
  // CheckNeedConfirm returns true once it has opened the question; the sale then depends on the
  // answer and must not start here as well.
  if (card && !CheckNeedConfirm(*card)) Sell(card->uid);
}
bool Panel_EquipDetail::CheckNeedConfirm(const CardInfo& card) {
  auto warning = SellWarning(card);
  if (!warning) return false;
  // Keeps the uid and not the card, so Sell looks the piece up again after the answer and does
  // nothing if it is gone.
  auto CheckSellMsg = [this, uid = card.uid](bool isYes) {
    if (isYes) Sell(uid);
  };
  UI::MessageBox_YesNo(*warning, Bind(this, CheckSellMsg));
  return true;
}
void Panel_EquipDetail::Sell(std::uint64_t uid) {
  if (auto card = PLAYER::GetCardByUID(uid))
    card->Sell(Bind(this, [this](const PKS_ZC_CARD_REMOVE& m) {
      // An empty list means that nothing was removed, so the tooltip stays open.
      if (!m.card_uid_list.empty()) CloseOver(m.card_uid_list[0]);
    }));
}

void Panel_EquipDetail::OnDecomposeBtnClick() {
  auto card = PLAYER::GetCardByUID(m_shownUid);
  if (!card) return;
  SOUND::PlaySound(SOUND_PATH::BtnClick2);
  SetVisible(false);
  auto workshop = UI::GetPanel<Panel_ItemOperation>();
  // The workshop gets its list and the chosen piece before it becomes visible.
  workshop->Init(Panel_ItemOperation::OptType::Decompose, PLAYER::DecomposableList(), card);
  workshop->SetVisible(true);
}
void Panel_EquipDetail::OnEquipRefine() {
  if (!PLAYER::CheckRefineUnlock()) return UI::FloatingMessage("Function_Closed");
  SOUND::PlaySound(SOUND_PATH::BtnClick2);
  SetVisible(false);
  auto screen = UI::GetPanel<Panel_EquipOperation>();
  // The screen is told which piece to work on before it opens, by uid because this tooltip is
  // already closed.
  screen->EnterFromEquipDetail(m_shownUid);
  screen->SetVisible(true);
}
