/*
 * Breaks one line of advice down into pieces of equipment, pets or skills, with an arrow on those
 * that lag behind. Init picks Equipment, Pets or Skills by the name of the line's page; each
 * returns a list of StrongerPiece, which FillList turns into rows. The Go button goes by the same
 * page name to find the screen where the work is done, and passes its own close event on to it.
 * Init has to run before either button is used, since both read mInfo.
 */
#include "features/quests/panel_stronger_detail.h"

#include "base/format.h"
#include "base/number.h"
#include "config/color.h"
#include "config/game_constants.h"
#include "config/text.h"
#include "config/world_types.h"
#include "engine/core/describe.h"
#include "engine/widgets/grid.h"
#include "engine/widgets/label.h"
#include "features/equipment/panel_equip_info_tip.h"
#include "features/quests/fighting_pets.h"
#include "features/quests/stronger_texts.h"
#include "features/skills/skill_slots.h"
#include "net/messages/items.h"
#include "player/card_info.h"
#include "player/function_router.h"
#include "player/inventory.h"
#include "player/limit_id.h"
#include "player/verification.h"
#include "ui/item_cell.h"
#include "ui/list.h"
#include "ui/notices.h"
#include "ui/ui.h"

COMPONENT(Panel_StrongerDetail)
COMPONENT(ListItem_StrongerPiece)

namespace {

using Pieces = std::vector<StrongerPiece>;
// A line that is already perfect gets no arrows, whatever its pieces say. Otherwise the value must
// be below the target: with a target of 10, a 9 gets the arrow and a 10 does not.
bool Lags(const StrongerItemInfo& line, int value) {
  return line.Status != StrongerItemInfo::State::PerfectPass && value < line.Target();
}

// --- equipment

int LowestJewel(const Share::CardInfo& card) {
  // 0 means that no jewel has been found yet. Empty sockets are passed over and do not lower the
  // result: levels 5 and 3 beside an empty socket give 3. A card without jewels gives 0.
  int lowest = 0;
  for (auto sockets : {&card.jewelList, &card.jewelVIPList})
    for (auto& jewel : *sockets)
      if (jewel) lowest = lowest ? std::min(lowest, jewel->JewelLevel()) : jewel->JewelLevel();
  return lowest;
}
// The line's operation decides which number of the card counts, and the tip and the arrow both use
// that number. For an operation not listed the tip stays empty and the value 0.
StrongerPiece Rated(const StrongerItemInfo& line, const Share::CardInfo& card) {
  StrongerPiece piece{.atlas = card.AtlasName(), .icon = card.IconName(), .grade = card.Quality()};
  int value = 0;
  switch (line.OpIndex()) {
    case DEF::RefineOp:
      value = card.RefineLevel;
      piece.tip = TEXT::LABEL("jinglian") + "+" + ToText(value);
      break;
    case DEF::StarOp:
      value = card.Star;
      piece.tip = StrongerText::EquipStars(value);
      break;
    case DEF::JewelOp:
      value = LowestJewel(card);
      piece.tip = Format(TEXT::LABEL("baoshi"), value);
      break;
    case DEF::BaptizeOp:
      // What counts here is how many entries the list has, not a level.
      value = card.baptizeList.Count();
      piece.tip = TEXT::LABEL("Baptize") + "+" + ToText(value);
      break;
    default: break;
  }
  piece.arrow = Lags(line, value);
  return piece;
}
Pieces Equipment(const StrongerItemInfo& line) {
  constexpr int FirstLook = EquipSlot::HeadTop, LastLook = EquipSlot::Root;  // these may be empty
  Pieces pieces;
  for (int slot = 0; slot < DEF::MaxEquipCount; ++slot) {
    const auto uid = PLAYER::equipSlots[slot];
    auto card = uid ? PLAYER::GetCardByUID(uid) : nullptr;
    // A card of another type adds nothing, not even the name of the slot, because the next test
    // asks for no card at all.
    if (card && card->Type == Share::Equipment) pieces.push_back(Rated(line, *card));
    // Past the look slots the number is shifted back to close the gap they leave. If they were 8
    // to 11, slot 12 would ask for type 12 - 11 + 8 - 1 = 8, right after 7.
    if (!card && (slot < FirstLook || slot > LastLook))
      pieces.push_back({.name = COLOR_CARD::GetEquipType(slot < FirstLook ? slot : slot - LastLook + FirstLook - 1)});
  }
  return pieces;
}

// --- pets

std::string Stars(int stars) {
  // The prefix changes at 40 and at 80 stars: 39 has none, 45 has the middle one and 80 the
  // highest.
  const char* rank = stars >= 80 ? "绝·" : stars >= 40 ? "极·" : "";
  return rank + StrongerText::PetStars(stars);
}
Pieces Pets(const StrongerItemInfo& line) {
  const auto pets = FightingPets();
  // For an empty list this is the end iterator. It is read only in the branch where a pet exists,
  // so it must not be used before that.
  auto weakest = std::ranges::min_element(pets, {}, &FightingPet::score);
  Pieces pieces;
  for (int i = 0; i < 3; ++i) {
    // The limits of the three slots are consecutive ids starting at FirstPetSlot. A locked slot
    // tells the level that opens it, and an open one without a pet becomes an empty piece.
    if (!Verification::Verify(LIMIT::FirstPetSlot + i)) {
      pieces.push_back({.name = Format(TEXT::LABEL("PetUnLock"), Verification::GetLimitLevel(LIMIT::FirstPetSlot + i)),
                        .locked = true});
    } else if (i >= static_cast<int>(pets.size())) {
      pieces.push_back({});
    } else {
      // This must stay a reference: the arrow for the weakest pet is decided by comparing
      // addresses, and a copy would never match.
      auto& pet = pets[i];
      StrongerPiece piece{.atlas = pet.atlas, .icon = pet.icon, .grade = pet.quality};
      if (line.Name() == "PetLevel") {
        piece.tip = "Lv" + ToText(pet.level);
        piece.arrow = Lags(line, pet.level);
      } else if (line.Name() == "PetStar") {
        piece.tip = Stars(pet.stars);
        piece.arrow = Lags(line, pet.stars % 40);
      } else {
        piece.tip = ToText(pet.score);
        // Only one pet gets the arrow, even when scores are equal, as min_element returns the
        // first: with 500, 300 and 300 it is the second pet.
        piece.arrow = &*weakest == &pet && line.Status != StrongerItemInfo::State::PerfectPass;
      }
      pieces.push_back(piece);
    }
  }
  return pieces;
}

// --- skills

Pieces Skills(const StrongerItemInfo& line) {
  Pieces pieces;
  for (int slot = 0; slot < DEF::MaxSkillSlot; ++slot) {
    auto skill = PLAYER::GetBasicSkillInfoBySlot(slot);
    // Empty slots and medicine leave no gap, so there may be fewer pieces than slots.
    if (!skill || skill->IsMedicine) continue;
    StrongerPiece piece{.atlas = skill->AtlasName, .icon = skill->icon, .locked = skill->IsLocked};
    if (skill->IsLocked) {
      // The tip stays empty for a locked skill, which makes the row show this name instead.
      piece.name = Format(TEXT::LABEL("SkillUnlock"), skill->OpenLevel);
    } else {
      piece.tip = "Lv" + ToText(skill->Level);
      piece.arrow = Lags(line, skill->Level);
    }
    pieces.push_back(piece);
  }
  return pieces;
}

// --- the texts of the screen

struct Texts {
  std::string_view line, title, go;
};
// Keyed by the name of the line; title and go are keys for TEXT::LABEL. A new line needs an entry
// here, as Init sets the title and the button's text only on a match.
constexpr Texts texts[] = {
    {"EquipRefine", "EquipRefineDetail", "GoToRefine"}, {"EquipStar", "EquipStarDetail", "GoToStar"},
    {"EquipJewel", "EquipJewelDetail", "GoToJewel"},    {"EquipBaptize", "StrongerBaptizeTitle", "StrongerBaptizeGoTo"},
    {"PetLevel", "PetLevelDetail", "GoToPetLevel"},     {"PetStar", "PetStarDetail", "GoToPetStar"},
    {"PetRefine", "PetRefineDetail", "GoToPetRefine"},  {"Skill", "StrongSkillDetail", "GoToLevel"},
};

// The pet that lags behind most.
Ptr<IPanel> Improve(const StrongerItemInfo& line) {
  const auto pets = FightingPets();
  // Gives the position of the first pet with the smallest value. An empty list would give 0, so
  // OnGoBtnClick turns that case away before calling Improve.
  auto lowest = [&](int FightingPet::*value) {
    return static_cast<int>(std::ranges::min_element(pets, {}, value) - pets.begin());
  };
  if (line.Name() == "PetLevel") return ImprovePet(lowest(&FightingPet::level), PetWork::Level);
  if (line.Name() == "PetStar") return ImprovePet(lowest(&FightingPet::stars), PetWork::Stars);
  // Any line other than the two above goes by quality.
  return ImprovePet(lowest(&FightingPet::quality), PetWork::Quality);
}

}  // namespace

void ListItem_StrongerPiece::Init(const StrongerPiece& piece) {
  auto slot = object->GetBelow<ItemCell>();
  slot->Show({.atlas = piece.atlas, .icon = piece.icon, .grade = piece.grade});
  slot->SetLocked(piece.locked);
  // The tip takes precedence, and the name serves only pieces without one, such as empty or locked
  // slots.
  Child<Label>("Label_Tip")->SetText(piece.tip.empty() ? piece.name : piece.tip);
  Child("arrow")->SetActive(piece.arrow);
}

void Panel_StrongerDetail::OnAwake() {
  UI::AddPanel(this);
  mGrid = Child<Grid>("pieces");
  Clicks({{"Close", &Panel_StrongerDetail::OnButtonClose},
          {"Go", &Panel_StrongerDetail::OnGoBtnClick},
          {"Check", &Panel_StrongerDetail::OnCheckClick}});
}

void Panel_StrongerDetail::Init(Shared<StrongerItemInfo> line) {
  mInfo = line;
  for (auto& text : texts)
    if (text.line == line->Name()) {
      Child<Label>("Label_Title")->SetText(TEXT::LABEL(text.title));
      Child<Label>("Sprite_Go/Label_Go")->SetText(TEXT::LABEL(text.go));
    }
  Child<Label>("Label_DetailTip")->SetText(StrongerText::Tip(*line));
  // The button is offered for these two lines only. OnCheckClick relies on that, as it takes
  // everything but EquipStar for the jewel line.
  Child("Sprite_Check")->SetActive(line->Name() == "EquipStar" || line->Name() == "EquipJewel");

  const std::string& page = line->Parent->Name;
  // Any page other than "equip" and "pet" is treated as skills, and OnGoBtnClick makes the same
  // choice, so a new page has to be added in both.
  const auto pieces = page == "equip" ? Equipment(*line) : page == "pet" ? Pets(*line) : Skills(*line);
  FillList<ListItem_StrongerPiece>(mGrid, static_cast<int>(pieces.size()),
                                   [&](auto& row, int i) { row.Init(pieces[i]); });
}

void Panel_StrongerDetail::OnGoBtnClick() {
  const std::string& page = mInfo->Parent->Name;
  // Without pets there is none to improve, so the player gets a message and the panel stays open.
  if (page == "pet" && FightingPets().empty()) return UI::FloatingMessage("MountFirst");
  auto screen = page == "equip" ? PLAYER::EquipStrength(mInfo->OpIndex())
                : page == "pet" ? Improve(*mInfo)
                                : PLAYER::OpenPanel(FUNCTION::Skills);
  // If no screen was opened, this panel stays and keeps its close event.
  if (!screen) return;
  screen->OnCloseEvent = OnCloseEvent;  // the list comes back after that one
  CloseAll();
}
void Panel_StrongerDetail::OnCheckClick() {
  using enum Panel_EquipInfoTip::Mode;
  UI::GetPanel<Panel_EquipInfoTip>()->Init(mInfo->Name() == "EquipStar" ? RaiseStar : Inlay, nullptr);
  UI::SetVisiblePanel<Panel_EquipInfoTip>(true);
}
