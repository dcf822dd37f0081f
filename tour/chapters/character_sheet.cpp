// What the character wears: from the role screen to its sheet, and all that slides in beside that.
#include "actors/actor.h"
#include "features/equipment/panel_equip_combine.h"
#include "features/equipment/reinforce_slots.h"
#include "player/actor_info.h"
#include "player/card_info.h"
#include "player/inventory.h"
#include "player/player.h"
#include "practice/ledger.h"
#include "practice/numbers.h"
#include "tour/chapter.h"
#include "tour/player.h"
#include "tour/playing.h"
#include "tour/portrait.h"
#include "tour/servers.h"
#include "ui/ui.h"

namespace tour {
namespace {

// The phases of the armour have consecutive numbers: reinforcing 33001 has to give 33002.
// ArmourPlace is the place among the equipped cards, and the same number is in the name of
// Sprite_Slot2 on the sheet.
constexpr int FirstPhase = 33001, Iron = 71030, ArmourPlace = 2;

// The role screen stays beneath the sheet and is there again when the sheet is closed, which
// UnfoldTheSheet checks.
void OpenTheSheet() {
  OpenFromThePortrait("Sprite_Char");
  Tap("Panel_RoleInfo/Sprite_Equip");
}

void UnfoldTheSheet() {
  // It is of level 25, has the first armour with phases, and all materials but the silver.
  auto& me = OnServer();
  practice::Give(me, practice::Experience, practice::ExperienceFor(*me.world, 25));
  // Each entry is an item and its count. Four pieces of iron are just enough: three go into one of
  // silver, and the fourth is a material in its own right.
  practice::Reward(me, "71030:4|72010:1|71010:1");
  // Takes away as much silver as the player holds. ReinforceTheArmour needs it to be missing, so
  // that it has to be combined.
  if (!practice::Pay(me, 71031, practice::Held(me, 71031))) Mistake("the silver stays");
  Wait(20);
  WaveOffNewItems();
  CloseScreens();
  // Given after the earlier notices are waved off and the screens closed, so that the inventory
  // can be tapped at once.
  practice::Reward(me, std::to_string(FirstPhase) + ":1");
  Tap("Sprite_Inventory");
  TapItem("Panel_PackageNew/equipRoot", PLAYER::GetEquippedCard(ArmourPlace)->type_id);  // it is better
  Tap("Panel_EquipDetail/Sprite_Equip");
  // An empty place gives a null card. The better armour has to be off before the weaker one is put
  // on.
  Expect("it is off", [] { return !PLAYER::GetEquippedCard(ArmourPlace); });
  Wait(1);  // the others have slid for it
  TapItem("Panel_PackageNew/Scroll View", FirstPhase);
  Tap("Panel_EquipDetail/Sprite_Equip");
  Expect("the armour with phases is on", [] {
    // The place is empty until the change arrives, so the card is tested before its type is read.
    auto armour = PLAYER::GetEquippedCard(ArmourPlace);
    return armour && armour->type_id == FirstPhase;
  });
  CloseScreens();
  WaveOffNewItems();  // the better one

  OpenTheSheet();
  Picture("the sheet");
  Tap("Panel_CharacterInfo/Sprite_ButtonClose");
  Expect("the role screen is back", [] { return CanTap("Panel_RoleInfo/Sprite_Equip"); });
  // Opens the sheet again after the check on closing it. The next steps start from the open sheet.
  Tap("Panel_RoleInfo/Sprite_Equip");
  Tap("Panel_PropertyDetail/Sprite_ShenZhan");
  Picture("its attributes");
}

// The actor drawn on the sheet, not the one in the world, so the sheet must be open. The checks
// call this anew each time and thus see a figure that has been replaced.
const Actor_Info& Figure() { return *The("Panel_CharacterInfo/MainModel")->GetBelow<Actor>()->Info; }

void ChangeClothes() {
  constexpr int Wreath = 30401, SuitOfAMan = 30421, SuitOfAWoman = 30422;
  const int suit = PLAYER::CurrentActorInfo()->sex == "M" ? SuitOfAMan : SuitOfAWoman;
  practice::Reward(OnServer(), std::to_string(suit) + ":1");
  // The suit comes from the server. The wardrobe is opened once it has arrived, so that the list
  // has it.
  WaitUntil("a suit", [=] { return Owned(suit); });
  Tap("Panel_CharacterInfo/Sprite_SmallButton");
  Picture("its wardrobe");
  // Items are picked by their place in the list: the wreath first, the suit second. The checks on
  // headTopId and rootId show whether the places still hold what is meant.
  Tap("Panel_Package/ListItem_Items#0/Sprite_Icon");
  Picture("a wreath");
  Tap("Panel_PackageDetail/[穿戴]");
  Expect("the figure has the wreath on", [] { return Figure().headTopId == Wreath; });
  Picture("with a wreath");
  Tap("Panel_Package/ListItem_Items#1/Sprite_Icon");
  Tap("Panel_PackageDetail/[穿戴]");
  Expect("the figure has the suit on", [=] { return Figure().rootId == suit; });
  // Clothes have to reach two actors, the figure on the sheet and the player in the world, and
  // each has its own data.
  Expect("so has the player in the world", [=] { return PLAYER::CurrentActorInfo()->rootId == suit; });
  Picture("in a suit");
  for (auto* place : {"Panel_CharacterInfo/Sprite_Slot6", "Panel_CharacterInfo/Sprite_Slot9"}) {
    Tap(place);
    Tap("Panel_PackageDetail/[卸下]");
  }
  // Without a suit rootId is back at 0. For the head it is enough that the wreath is gone,
  // whatever number is there instead.
  Expect("the figure is in its own clothes", [] { return Figure().rootId == 0 && Figure().headTopId != Wreath; });
  Tap("Panel_Package/Sprite_Close");
}

void ReinforceTheArmour() {
  const std::string slot = "Panel_EquipReInforceLeft/ListItem_EquipReInforce";
  Tap("Panel_CharacterInfo/Sprite_Slot2");
  Picture("six materials");
  // This button is there while materials are missing. Once the six are in,
  // Sprite_ReInforceBtnEnable is tapped in its place.
  Tap("Panel_EquipReInforceLeft/Sprite_ReInforceBtnDisable");
  Picture("the next phase");
  Tap("Panel_EquipReInforceLeft/Sprite_Btn");

  // The second material is the silver that was taken away, so confirming it leads to the recipe
  // instead of putting it in.
  Tap(slot + "2");
  Picture("a material that can be combined");
  Tap("Panel_EquipReInforceLeft/Sprite_BtnConfirm");
  Picture("its recipe");
  Tap("Panel_EquipCombine/Sprite_CombineEnable");
  // Of the four pieces, three went into the silver: 4 - 3 = 1. That last one is put in below as
  // material 1.
  ExpectEqual(
      "iron", [] { return Owned(Iron); }, 1);
  WaitUntilGone("Panel_EquipCombine");
  Tap("Panel_EquipReInforceLeft/Sprite_BtnConfirm");
  // Number 2 is left out because it has just been put in.
  for (auto* number : {"1", "3", "4", "5", "6"}) {
    Tap(slot + number);
    Tap("Panel_EquipReInforceLeft/Sprite_BtnConfirm");
  }
  Picture("all six are in", 3);
  // Taken from the practice world before the tap, so that the gain is measured there and not on
  // the screen.
  const int power = OnServer().power;
  Tap("Panel_EquipReInforceLeft/Sprite_ReInforceBtnEnable");
  ExpectEqual(
      "the armour", [] { return PLAYER::GetEquippedCard(ArmourPlace)->type_id; }, FirstPhase + 1);
  Expect("it makes the player stronger", [=] { return OnServer().power > power; });
  Picture("the second phase", 2);
  Tap("Panel_EquipReInforceLeft/Sprite_BtnRes");
  Tap(slot + "1");  // there is no iron left
  Tap("Panel_EquipReInforceLeft/Sprite_BtnConfirm");
  ExpectText("Panel_GetMaterial/Sprite_FuBenBG1", "矿洞一层");
  Picture("where there is more");
  Tap("Panel_GetMaterial/[返回]");
  Tap("Panel_EquipReInforceLeft/Sprite_ButtonClose");
}

// Nine pieces of iron become three of silver, and these the gold.
void CombineAllTheWay() {
  constexpr int Silver = 71031, GoldBar = 71032;
  practice::Reward(OnServer(), "71030:9");
  // No iron was left by the step before, so these nine are the whole stock: 9 iron, 3 silver, 1
  // gold bar.
  WaitUntil("the iron", [] { return Owned(71030) >= 9; });
  const int gold = Gold();
  auto recipe = UI::GetPanel<Panel_EquipCombine>();
  // The panel is brought up directly, without a tap. It is sent to the recipe of the gold bar
  // before it becomes visible.
  recipe->GoTo(1, GoldBar);
  recipe->SetVisible(true);
  ExpectText("Panel_EquipCombine/Label_Combine", "一键合成");
  const int price = NumberIn("Panel_EquipCombine/Label_CostVal");
  Picture("two recipes at once");
  Tap("Panel_EquipCombine/Sprite_CombineEnable");
  // The silver must be back at 0, since the three pieces made on the way are used up at once.
  // Gold() is the money, which falls by the price read before the tap.
  Expect("it is made for the price that was shown",
         [&] { return Owned(GoldBar) == 1 && Owned(Silver) == 0 && Gold() == gold - price; });
  WaitUntilGone("Panel_EquipCombine");
}

void ChangeJobOnTheSheet() {
  // Fetched before the change. The job on the left must be the one that NextJob gives, as the
  // preview is compared with its name.
  const Row next = NextJob();
  Tap("Panel_CharacterInfo/Sprite_ButtonJobChanging");
  ExpectText("Panel_JobChangingSystem/Label_Condition1", "15");
  Picture("two jobs to choose from");
  Tap("Panel_JobChangingSystem/Texture_JobMiddle");
  Wait(1);
  Tap("Panel_JobChangingSystem/Texture_JobLeft");
  ExpectText("Panel_JobPreview/Label_Job", next.GetString("JobName"));
  Picture("one of them");
  Tap("Panel_JobPreview/ListItem_SkillSimpleIcon#1");
  Picture("one of its skills");
  TapOutside();
  Tap("Panel_JobPreview/Sprite_ButtonChange");
  Picture("the last question");
  Tap("Panel_JobChangingConfirm/Sprite_Confirm");
  Expect("the character has that job", [&] { return PLAYER::CurrentActorInfo()->jobID == next.Name(); });
  ExpectText("Panel_RoleInfo/Label_Job", next.GetString("JobName"));
  Picture("in the new job");
  CloseScreens();
}

// The sheet stays open from step to step, and the steps share one stock: reinforcing uses up the
// iron that the first step gave, and combining counts from there.
const Chapter sheetChapter("character_sheet", {.player = Newcomer},
                           {{"the sheet", UnfoldTheSheet},
                            {"the wardrobe", ChangeClothes},
                            {"reinforcing", ReinforceTheArmour},
                            {"combining", CombineAllTheWay},
                            {"a job", ChangeJobOnTheSheet}});

void SeeWhatPromotionAdds() {
  // In this chapter the row that NextJob gives is already the last job, so the sheet offers a
  // promotion instead of two jobs to choose from.
  const Row last = NextJob();
  OpenTheSheet();
  Tap("Panel_CharacterInfo/Sprite_ButtonJobChanging");
  ExpectText("Panel_JobChangingSystem/Label_PropVal1", " + ");
  Picture("what the last job adds");
  Tap("Panel_JobChangingSystem/Sprite_ButtonPromote");
  Expect("the character has its last job", [&] { return PLAYER::CurrentActorInfo()->jobID == last.Name(); });
  CloseScreens();
}
const Chapter promotionChapter("character_promotion", {}, {{"promotion", SeeWhatPromotionAdds}});

const NoWayTo baptizeMaterial("Panel_ChangeBaptizeMaterial");
// The second argument shows the panel directly and fills it with one card. That card must be in
// the player's possession, as the result of the search is dereferenced.
const NoWayTo materialAlone("Panel_EquipMaterialDetail", [] {
  UI::SetVisiblePanel<Panel_EquipMaterialDetail>(true)->Init({*PLAYER::GetCardByID(FirstPhase), 1});
});

}  // namespace
}  // namespace tour
