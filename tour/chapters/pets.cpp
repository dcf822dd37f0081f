// Battle pets: the veteran draws some, raises one through all its steps, and takes one into the field and a dungeon.
#include "practice/pets.h"

#include "actors/actor.h"
#include "actors/character_manager.h"
#include "features/pets/pet_chest.h"
#include "features/pets/pet_help.h"
#include "features/pets/pet_info_new.h"
#include "hud/auto_hunt.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "player/power.h"
#include "tour/chapter.h"
#include "tour/servers.h"

namespace tour {
namespace {

// Takes the veteran's battle pets from the first assist slots through draws, pieces, food, grades,
// stars and a hatch, and then into the field and a dungeon. Pets are found by the line in their
// id, and the game's own lists and purses are compared before and after the taps. Screens are
// handed on: the dragon's details, opened for its levels, stay open until it has hatched. Later
// steps also need the pets of earlier ones, and the dragon's id is noted to be checked after the
// restart.
enum { Dragon = 2, Owl = 8, Phoenix = 12, Wolf = 32 };  // the lines of their ids
enum { PetFeast = 31402, PetStar = 61101, HatchGrass = 61102 };

// A function rather than a number, so that ExpectEqual can be given it and read the count anew.
int PetCount() { return PLAYER::m_pet_list.Count(); }

// The first in the roster.
Shared<PetInfoNew> PetOfLine(int line) {
  // Drops the last three digits and keeps the two before them: 50032001 becomes 50032, then 32,
  // the wolf's line. Whatever changes in the last three digits, the pet is still found.
  for (auto& pet : PLAYER::m_pet_list)
    if (pet->Id() / 1000 % 100 == line) return pet;
  // CallFromPieces tests for this. The other callers use the result straight away, so their pet
  // has to be in the roster.
  return nullptr;
}

// Takes a plain function pointer, so the lambdas given to it can't capture anything. Empty entries
// of the list are skipped before their Info is touched.
std::vector<Ref<Actor>> ActorsThat(bool (*match)(const Actor_Info&)) {
  std::vector<Ref<Actor>> found;
  for (auto& [id, actor] : CharacterManager::m_actor_list)
    if (actor && match(*actor->Info)) found.push_back(actor);
  return found;
}
std::vector<Ref<Actor>> OwnPetsInTheZone() {
  return ActorsThat([](auto& info) { return info.isPet && info.owner_instance_id == PLAYER::current_character_Id; });
}

void OpenPetHub(std::string_view tab) {
  if (!Sees("Panel_Pet/TabGroup")) {
    // The portrait folds the row of buttons out and in again, so it is tapped just when the pet
    // button can't be reached.
    if (!CanTap("Sprite_Pet")) Tap("Widget_Hud_Player/Texture_job");
    Tap("Sprite_Pet");
  }
  Tap("Panel_Pet/TabGroup/" + std::string(tab));
}

void OpenPetOfLine(int line) {
  OpenPetHub("Tab2");
  // The row's number is the pet's index in the roster, which holds as long as the screen lists
  // them in the same order.
  Tap("Panel_Pet/ListItem_Pet#" + std::to_string(PLAYER::m_pet_list.IndexOf(PetOfLine(line))));
}

void FillTheAssistSlots() {
  // Read before the pet screen opens for the first time, because that opening fills the slots and
  // raises the power.
  const int power = PLAYER::Power;
  Tap("Widget_Hud_Player/Texture_job");
  Tap("Sprite_Pet");
  Picture("the first helpers fly to their places", 5.6f);
  WaitUntil("the end of the show", [] { return !PLAYER::isFirstInitPetHelp; });
  ExpectEqual(
      "helpers", [] { return PLAYER::curHelpPetList.Count(); }, 4);
  Expect("the power has grown", [&] { return PLAYER::Power > power; });
  Tap("Panel_Pet/HelpGroup/Tab1");
  Picture("the roster", 4);
  Tap("Panel_Pet/TabGroup/Tab3");
  Picture("advice");
}

void DrawOnce() {
  const int gold = Gold(), left = PLAYER::fruitFreeNum;
  OpenPetHub("Tab1");
  Tap("Panel_Pet/Sprite_PetPreview");
  Picture("two chests");
  Tap("Panel_Pet/Best/ListItem_PetItem#1");
  Picture("the best of them");
  Tap("Panel_PetPreviewNew/Sprite_OK");
  Tap("Panel_Pet/Sprite_Close1");
  Tap("Panel_Pet/item1/CheckBtn");
  Tap("Panel_Pet/item1/Free");
  WaitFor("Panel_PetBoxRes/Sprite_OK");
  Picture("a free draw");
  // The free draw uses up one of the free ones and leaves the gold alone; the bought one after it
  // costs 1000. From 5000 gold the checks see 5000, then 4000.
  ExpectEqual(
      "free draws", [] { return PLAYER::fruitFreeNum; }, left - 1);
  ExpectEqual("gold", Gold, gold);
  Tap("Panel_PetBoxRes/Sprite_Buy");
  ExpectEqual("gold", Gold, gold - 1000);
  Wait(1);
  Tap("Panel_PetBoxRes/Sprite_OK");
  ExpectText("Panel_Pet/item1/FreeCnt", "后免费");
}

void DrawTheDaysFreeOne() {
  const int diamonds = Diamonds();
  OpenPetHub("Tab1");
  Tap("Panel_Pet/item2/CheckBtn");
  Tap("Panel_Pet/item2/Free");
  WaitUntil("what came out", [] {
    // The condition is tried again and again, so it can also clear away a preview that may or may
    // not come before the results.
    if (CanTap("Panel_PetPreviewNew/Sprite_OK")) Tap("Panel_PetPreviewNew/Sprite_OK");
    return Sees("Panel_PetBoxRes/Sprite_OK");
  });
  ExpectText("Panel_PetBoxRes/Label_FreeTime", "19 : 59");  // a whole day
  Picture("free again tomorrow");
  ExpectEqual("diamonds", Diamonds, diamonds);
  Tap("Panel_PetBoxRes/Sprite_OK");
}

void DrawTen() {
  const int diamonds = Diamonds(), pets = PetCount();
  OpenPetHub("Tab1");
  Picture("the draws, in the first days of a server");  // that chest is still open
  Tap("Panel_Pet/item2/Buy10");
  WaitFor("Panel_PetBoxRes/ListItem_PetBoxReward#2", 60);
  Picture("they fly out one by one", 0.3f);
  WaitFor("Panel_PetPreviewNew");
  Picture("a rare one makes its entrance", 1);
  Tap("Panel_PetPreviewNew/Sprite_OK");
  WaitFor("Panel_PetBoxRes/Sprite_Buy10", 60);
  Picture("all ten");
  ExpectEqual(
      "rewards", [] { return Count("Panel_PetBoxRes/ListItem_PetBoxReward"); }, 10);
  ExpectEqual("diamonds", Diamonds, diamonds - 720);
  // Asks for more pets without a number, since it isn't known beforehand how many of the ten
  // rewards are new ones.
  Expect("there are new pets", [&] { return PetCount() > pets; });
  Tap("Panel_PetBoxRes/Sprite_Buy10");
  // The first ten must be gone before the back key is pressed, or the check below would be
  // satisfied by the old results.
  WaitUntilGone("Panel_PetBoxRes/Sprite_OK");
  PressBack();
  Expect("who can't wait sees all ten at once",
         [] { return Sees("Panel_PetBoxRes/Sprite_OK") && Count("Panel_PetBoxRes/ListItem_PetBoxReward") == 10; });
  Tap("Panel_PetBoxRes/Sprite_OK");
}

void CallFromPieces() {
  const int pets = PetCount();
  OpenPetHub("Tab4");
  Picture("pieces");
  Tap("Panel_Pet/ListItem_PetPiece[麒麟]/Sprite_Icon");
  ExpectText("Panel_PetPreviewNew/Label_Prompt", "80");
  Tap("Panel_PetPreviewNew/Sprite_OK");
  Tap("Panel_Pet/ListItem_PetPiece[猫头鹰]/Sprite_Call");
  Tap("[确定]");
  Picture("called from its pieces", 1.5f);
  // The call adds exactly one pet, and the next check makes sure that it is the owl.
  ExpectEqual("pets", PetCount, pets + 1);
  Expect("the owl is there", [] { return bool(PetOfLine(Owl)); });
  Tap("Panel_PetPreviewNew/Sprite_OK");
}

void FeedForLevels() {
  // The pet itself is held, not a copy of its numbers, so its level can be read again after the
  // meals.
  const auto dragon = PetOfLine(Dragon);
  const int level = dragon->Level, feasts = Owned(PetFeast);
  OpenPetOfLine(Dragon);
  Picture("a pet", 3);
  Hold("Panel_PetDetail/Sprite_SkillIcon", 0.5f);
  Tap("Panel_PetDetail/Sprite_LevelUp");
  for (int i = 0; i < 3; ++i) Tap("ListItem_PetLevelMaterial[大餐]/Sprite_Func");
  Tap("ListItem_PetLevelMaterial[大餐]/Sprite_FuncTen");
  Tap("ListItem_PetLevelMaterial[蛋糕]/Sprite_Func");
  Hold("ListItem_PetLevelMaterial[蛋糕]/Sprite_Func", 1);
  Picture("food", 2);
  // Three single feasts and one tap for ten make 13. The cakes are eaten too but not counted.
  ExpectEqual(
      "feasts", [] { return Owned(PetFeast); }, feasts - 13);
  Expect("it has a higher level", [&] { return dragon->Level > level; });
  Tap("Panel_PetLevel/Sprite_Close");
}

void FeedForAGrade() {
  const auto dragon = PetOfLine(Dragon);
  const int grade = dragon->Quality(), pets = PetCount(), gold = Gold();
  Tap("Panel_PetDetail/Sprite_Quality");
  const auto idle = PLAYER::GetIdlePets();
  // Looks for an idle pet that has gained levels and fails CheckQuality, to provoke the question
  // about losing them. The veteran must have one: without it the index would point behind the last
  // row.
  const auto raised =
      std::ranges::find_if(idle, [](auto& pet) { return pet->Level > 1 && !PLAYER::CheckQuality({pet}, 8); });
  const std::string cell = "Panel_PetQuality/ListItem_PetItem#" + std::to_string(raised - idle.begin());
  Tap(cell);
  Tap("Panel_PetQuality/Sprite_Quality");
  Tap("Panel_MessageBox/Button_No");  // its levels would be lost
  // The same cell again, to take the raised pet out before the others are chosen.
  Tap(cell);
  Tap("Panel_PetQuality/Sprite_QuickSel");
  // The quick choice leaves room for two more, rows 5 and 6, which makes the seven that are
  // missing from the count afterwards.
  for (int i : {5, 6}) Tap("Panel_PetQuality/ListItem_PetItem#" + std::to_string(i));
  Picture("seven to be eaten");
  // The price is read off the screen and not fixed here, but it must be read before the tap that
  // spends it.
  const int price = NumberIn("Panel_PetQuality/Cost");
  Tap("Panel_PetQuality/Sprite_Quality");
  WaitFor("Panel_PetQualityRes");
  Picture("a grade higher");
  ExpectEqual(
      "grade", [&] { return dragon->Quality(); }, grade + 1);
  ExpectEqual("pets", PetCount, pets - 7);
  ExpectEqual("gold", Gold, gold - price);
  Tap("Panel_PetQualityRes/Sprite_Close");
  Tap("Panel_PetQuality/Sprite_Close");
}

void RaiseAndHatch() {
  const auto dragon = PetOfLine(Dragon);
  // All three are read before the first change: the star costs 4 stones, and the hatch 5 grass and
  // one pet of the roster.
  const int stars = Owned(PetStar), grass = Owned(HatchGrass), pets = PetCount();
  Tap("Panel_PetDetail/tabGroup/Tab2");
  Tap("Panel_PetDetail/ListItem_PetMaterial#1");
  Picture("the next star");
  TapOutside();
  Tap("Panel_PetDetail/Sprite_LevelStar");
  ExpectEqual(
      "stars", [&] { return dragon->Stars; }, 40);
  ExpectEqual(
      "stones", [] { return Owned(PetStar); }, stars - 4);
  Picture("all its stars", 0.3f);

  Tap("Panel_PetDetail/tabGroup/Tab3");
  Picture("the next form");
  Tap("Panel_PetDetail/Sprite_Info");
  Picture("three forms");
  Tap("Panel_PetHatchPreview/Sprite_Close");
  Tap("Panel_PetDetail/Sprite_Hatch");
  Tap("[确定]");
  Picture("hatching", 0.9f);
  ExpectText("Panel_PetDetail/Label_HName1", "觉醒");
  ExpectEqual(
      "grass", [] { return Owned(HatchGrass); }, grass - 5);
  ExpectEqual("pets", PetCount, pets - 1);
  // Noted after the hatch, so KeepOnlyThePhoenix finds out whether the new form has outlived the
  // restart.
  Note("dragon", std::to_string(dragon->Id()));
  Tap("Panel_PetDetail/Sprite_Close");
}

void BringOneBack() {
  const int diamonds = Diamonds();
  const auto wolf = PetOfLine(Wolf);
  // The pet falls on the server: the entry with the wolf's Uid gets the server's present time as
  // its DeadTime, and the game is then told. The loop needs a reference, or the change would be
  // made to a copy.
  for (auto& pet : practice::PetsOf(OnServer())) {
    if (pet.Uid != wolf->Uid) continue;
    pet.DeadTime = ServerWorld().Clock().ToString();
    practice::TellPet(OnServer(), pet);
  }
  OpenPetHub("Tab2");
  // The button shows that the news has arrived; a tap before that would find nothing to revive.
  WaitFor("Panel_Pet/Sprite_Revive");
  Picture("one has fallen", 2);
  Tap("Panel_Pet/Sprite_Revive");
  Expect("it lives", [&] { return wolf->IsAlive(); });
  ExpectEqual("diamonds", Diamonds, diamonds - 10);
}

void WalkWithThree() {
  OpenPetOfLine(Phoenix);
  Tap("Panel_PetDetail/Sprite_Equip");
  Tap("Panel_PetDetail/Sprite_Attr");
  Picture("it fights and assists", 2);
  Tap("Panel_PetDetail/Sprite_Close");
  Tap("Panel_Pet/Sprite_Close");
  Steer(0.6f, -1, 2);
  Picture("three follow", 1.5f);
  // The phoenix joins the two that fight already, which is where the later step's count down to
  // one begins.
  ExpectEqual(
      "pets in the zone", [] { return std::ssize(OwnPetsInTheZone()); }, 3);
  // They have to keep up with the hero: after the walk, each must be less than 3 away from where
  // the hero stands now.
  for (auto& pet : OwnPetsInTheZone())
    Expect("it has followed",
           [&] { return (pet->object->Position() - PLAYER::CurrentActor()->object->Position()).Length() < 3; });
}

void KeepOnlyThePhoenix() {
  ExpectEqual(
      "the dragon", [] { return PetOfLine(Dragon)->Id(); }, std::stoi(Noted("dragon")));
  OpenPetHub("Tab2");
  Tap("Panel_Pet/Sprite_Select");
  Picture("the places to fight");
  // The first place is emptied twice, and the fighters go from three to two to one. The phoenix,
  // the last to join, has to be the one that stays.
  for (int left : {2, 1}) {
    Tap("Panel_PetSelect/Slot1");
    ExpectEqual(
        "fighters", [] { return PLAYER::EquipPetList.Count(); }, left);
  }
  Expect("the phoenix is left", [] { return PetOfLine(Phoenix)->IsEquip(); });
  Tap("Panel_PetSelect/Sprite_Exit");
  Tap("Panel_Pet/Sprite_Close");
}

// A single lost point is enough to be no longer well.
bool IsWell(const Actor_Info& info) { return info.hp >= info.nature[NatureType::PRO_MAX_HP]; }

// The hero only walks, so whatever befalls the monsters is the pet's work.
void LetItFight() {
  // Folds the row of buttons in if it is still out.
  if (CanTap("Sprite_Pet")) Tap("Widget_Hud_Player/Texture_job");
  Tap("Widget_Function/Sprite_Dun");
  Tap("Panel_Battle/Single");
  Tap("Panel_DungeonStage/ListItem_Dungeon#0");
  Tap("Panel_DungeonEntry/Sprite_Entry");
  Arrive();
  // The dungeon starts the automatic fight by itself. Tapping the toggle earlier would switch it
  // on instead of off.
  WaitUntil("its own fight", [] { return PLAYER::auto_hunt; });
  Tap("Toggle_AutoHunt");
  // On a bad line the hero has struck some before it is told to stop.
  const auto monsters = [] { return ActorsThat([](auto& info) { return info.IsMonster() && IsWell(info); }); };
  WaitUntil("monsters", [&] { return !monsters().empty(); });
  ExpectEqual(
      "pets in the dungeon", [] { return std::ssize(OwnPetsInTheZone()); }, 1);
  const auto there = monsters();
  // The list is read a second time and may have emptied since the wait; std::ranges::min must not
  // be given an empty range.
  if (there.empty()) throw Lost("the monsters are gone");
  // A reference that has become empty counts as hurt, as the monster may be gone before its wound
  // is seen.
  const auto isHurt = [](const Ref<Actor>& monster) { return !monster || !IsWell(*monster->Info); };
  const Vector3 hero = PLAYER::CurrentActor()->object->Position();
  const auto nearest =
      std::ranges::min(there, {}, [&](auto& one) { return (one->object->Position() - hero).Length(); });
  const Vector3 way = nearest->object->Position() - hero;
  // Stops 5 short of the monster: at a distance of 20 the factor is 1 - 5 / 20 = 0.75, so the hero
  // walks 15. At 5 or less the factor would be zero or negative and lead backwards, so the next
  // line stays put.
  const Vector3 place = hero + way * (1 - 5 / way.Length());  // from there the pet goes ahead
  if (way.Length() > 5) WalkTo(place.x, place.z);
  // All in this list were unhurt when the hero had already stopped fighting, so what it struck
  // before can't pass for the pet's work.
  WaitUntil("its blow", [&] { return std::ranges::any_of(there, isHurt); });
  Picture("it fights in a dungeon", 0.3f);
  Expect("the hero has kept out of it", [] { return !PLAYER::auto_hunt; });
}

// The restart stands between walking and choosing, so the three fighters and the hatched dragon
// must come back from the server.
const Chapter chapter("pets", {.player = Veteran, .at = "2020-03-07 12:00"},
                      {{"the assist slots", FillTheAssistSlots},
                       {"one draw", DrawOnce},
                       {"the day's free draw", DrawTheDaysFreeOne},
                       {"ten draws", DrawTen},
                       {"pieces", CallFromPieces},
                       {"levels", FeedForLevels},
                       {"a grade", FeedForAGrade},
                       {"a star and a hatch", RaiseAndHatch},
                       {"a fallen pet", BringOneBack},
                       {"walking", WalkWithThree},
                       Restart(),
                       {"choosing", KeepOnlyThePhoenix},
                       {"a dungeon", LetItFight}});

}  // namespace
}  // namespace tour
