/*
 * Turns three columns of an item's row into the ways to get that item, and makes each way act.
 * Read splits the columns and puts one AccessNew into DropActionList for each usable entry. The
 * kind of a way decides its picture, whether it is open, and which panel it leads to. Check tells
 * the player why a way is closed, and Go opens the panel without asking again, so Check belongs
 * before it.
 */
#include "features/items/drop_info_new.h"

#include "base/format.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "config/parse.h"
#include "config/text.h"
#include "features/dungeons/dungeon_info.h"
#include "features/dungeons/panel_dungeon_entry.h"
#include "features/items/panel_item_operation.h"
#include "player/card_info.h"
#include "player/function_id.h"
#include "player/function_router.h"
#include "ui/message_box.h"
#include "ui/notices.h"
#include "ui/ui.h"

namespace {

// These numbers are compared with the ones in the table's text, so they must not shift: Function
// is 3, Hint is 4 and Combine is 9.
enum Kind { Dungeon = 2, Function, Hint, Decompose = 8, Combine };

struct ButtonLook {
  const char *background = "", *caption = "";
};
// Indexed by the button type from the table; entry 0 is a way without a button look.
constexpr ButtonLook ButtonLooks[] = {{}, {"orangeBtn", "go"}, {"orangeBtn", "check"}, {"greenBtn", "buy"}};

// The picture of the place to which a function leads. Those that aren't listed are shops.
const char* PictureOf(int function) {
  switch (function) {
    case FUNCTION::PetSummon: return "paw";
    case FUNCTION::Arena: return "arena";
    case FUNCTION::GoldDungeon: return "coin";
    case FUNCTION::ExpDungeon: return "coin_exp";
    case FUNCTION::TreasureDungeon: return "treasure";
    case FUNCTION::Activity: return "gift";
    case FUNCTION::WonderLand: return "entry_worlds";
    case FUNCTION::CampQuests: return "quest";
    case FUNCTION::TeamMaterials:
    case FUNCTION::TeamJewels:
    case FUNCTION::TeamEquipment: return "team";
    case FUNCTION::Tower: return "entry_tower";
    case FUNCTION::Decompose:
    case FUNCTION::Combine: return "entry_forge";
    case FUNCTION::WorldBoss: return "entry_boss";
    case FUNCTION::FamilyBless: return "entry_family";
    case FUNCTION::Welfare: return "calendar";
    case FUNCTION::DiamondDraw: return "entry_diamond_wheel";
    case FUNCTION::Promotion: return "festival";
    case FUNCTION::FamilyDungeon: return "entry_family_dungeon";
    case FUNCTION::LoverShop: return "entry_wedding";
  }
  // A new function that leads anywhere but to a shop needs its own case above, or it gets this
  // picture.
  return "shop";
}

// One way to an item. What actionID means depends on typeID: a dungeon, a function, a text or a
// card.
class AccessNew final : public IAccessNew {
 public:
  int index = 0, itemID = 0, typeID = 0, actionID = 0, btnType = 0, dropTextID = 0;

  int ItemID() const override { return itemID; }
  int TypeID() const override { return typeID; }
  int ActionID() const override { return actionID; }
  std::string SpriteName() const override { return Look().background; }
  std::string ButtonName() const override { return Look().caption; }
  std::string DropText() const override { return TEXT::LABEL(dropTextID); }
  std::string Picture() const override {
    switch (typeID) {
      case Dungeon: return "dungeon";
      case Function: return PictureOf(actionID);
      case Decompose:
      case Combine: return "entry_forge";
    }
    return "book";  // it only informs
  }

  // Besides answering, this stores the required level and quest for Check to report. A dungeon
  // that isn't found counts as closed and leaves both as they were, 0 at first. Hints, decomposing
  // and combining are open to everybody, and an unknown kind is closed.
  bool IsOpen() override {
    if (typeID == Dungeon) {
      auto dungeon = PLAYER::GetDungeonInfo(actionID);
      if (!dungeon) return false;
      needLevel = dungeon->LevelReq;
      needTask = dungeon->TaskReq;
      return dungeon->CanEnter();
    }
    if (typeID == Function) return PLAYER::CheckResponseFunctionOpen(actionID, needLevel, needTask);
    return typeID == Hint || typeID == Decompose || typeID == Combine;
  }
  bool Check() override {
    // Has to run first, because it fills in the two requirements read below. If both are 0, the
    // way is refused without a message.
    if (IsOpen()) return true;
    if (needLevel >= 1) UI::FloatingBox(Format(TEXT::MESSAGE("MonsterCardSlotLevelLimit"), needLevel));
    else if (needTask >= 1)
      UI::FloatingBox(Format(TEXT::MESSAGE("Dungeon_TaskNotComplete1"),
                             DataListManager::inst.GetData("Quest", needTask).Get("caption_title")));
    return false;
  }
  bool Go() override {
    switch (typeID) {
      case Dungeon: TargetPanel = Panel_DungeonEntry::Open(actionID); break;
      case Function: TargetPanel = PLAYER::OpenPanel(actionID); break;
      case Hint: TargetPanel = UI::MessageBox(TEXT::LABEL(actionID)); break;
      case Decompose:
        // The card named by actionID is passed along as the target, whereas combining opens the
        // list without one.
        TargetPanel = ShowItems(Panel_ItemOperation::OptType::Decompose, PLAYER::DecomposableList(),
                                PLAYER::GetCardByID(actionID));
        break;
      case Combine:
        TargetPanel = ShowItems(Panel_ItemOperation::OptType::Combine, PLAYER::ComposableList(false), nullptr);
        break;
    }
    return TargetPanel != nullptr;
  }

 private:
  ButtonLook Look() const {
    // The type comes from the table, so a number outside 1 to 3 gives the empty look instead of
    // reading past the array.
    return btnType > 0 && btnType < static_cast<int>(std::size(ButtonLooks)) ? ButtonLooks[btnType] : ButtonLook{};
  }
  static Ptr<IPanel> ShowItems(Panel_ItemOperation::OptType type, const PLAYER::CardList& cards,
                               Shared<Share::CardInfo> target) {
    auto panel = UI::GetPanel<Panel_ItemOperation>();
    // The panel gets its list before it is shown, so that it has something to show when it opens.
    panel->Init(type, cards, target);
    panel->SetVisible(true);
    return panel;
  }
  int needLevel = 0, needTask = 0;  // what the last check required
};

}  // namespace

DropInfoNew::DropInfoNew(const Row& thing) {
  // An empty row leaves the list of ways empty.
  if (thing) Read(thing.ID(), thing.Get("DropPosition"), thing.Get("ButtonType"), thing.Get("DropText"));
}
DropInfoNew::DropInfoNew(int itemId, std::string_view dropPosition, std::string_view buttonType,
                         std::string_view dropText) {
  Read(itemId, dropPosition, buttonType, dropText);
}

// A way without a target, or without a look and a text, is left out.
void DropInfoNew::Read(int itemId, std::string_view dropPosition, std::string_view buttonType,
                       std::string_view dropText) {
  if (dropPosition.empty()) return;
  // The columns run in parallel, with entries parted by "|". "2:105|8:7" with looks "1|2" and
  // texts "31|32" gives dungeon 105 with the "go" button and text 31, then decomposing card 7 with
  // "check" and text 32.
  auto positions = Split(dropPosition, "|");
  auto looks = SplitInts(buttonType, "|"), texts = SplitInts(dropText, "|");
  // Stops at the shortest column, so each way has all three parts.
  for (std::size_t i = 0; i < std::min({positions.size(), looks.size(), texts.size()}); ++i) {
    auto target = SplitInts(positions[i], ":");
    // An entry needs a kind and a target; further numbers are ignored.
    if (target.size() < 2) continue;
    auto way = Make<AccessNew>();
    // The index is the place in the table, not in the list. With "2:105|4|8:7" the middle entry is
    // dropped, and the two ways keep the indexes 0 and 2.
    way->index = static_cast<int>(i);
    way->itemID = itemId;
    way->typeID = target[0];
    way->actionID = target[1];
    way->btnType = looks[i];
    way->dropTextID = texts[i];
    DropActionList.push_back(base::Shared<IAccessNew>(way.Get()));
  }
}
