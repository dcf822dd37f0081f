// Mounts: both galleries, activating, riding, strengthening, the offer of the day and the gifts.
#include "actors/actor.h"
#include "features/mounts/gift_mount.h"
#include "features/mounts/mount_list.h"
#include "features/mounts/pet_info.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "practice/feature.h"
#include "practice/ledger.h"
#include "practice/numbers.h"
#include "tour/chapter.h"
#include "tour/playing.h"
#include "tour/portrait.h"
#include "tour/servers.h"
#include "tour/steering.h"

namespace tour {
namespace {

// The last two are items, counted with Owned. The others are mounts, looked up with HasMount or
// compared with RiddenMount.
enum {
  Stag = 50001001,
  Tortoise = 50005001,
  Griffin = 50006001,
  Alpaca = 50029099,
  OfferedWolf = 50003001,
  MountPieces = 54002,
  Hay = 61105
};

bool HasMount(int id) { return bool(PLAYER::GetPetById(id)); }
int RiddenMount() { return PLAYER::CurrentActorInfo()->mountId; }
void OpenTheGallery() {
  // The portrait both shows and hides the menu, so it is tapped only if the button can't be
  // reached. One tap too many would put the menu away.
  if (!CanTap("Widget_Action_new/Sprite_Mount")) Tap("Widget_Hud_Player/Texture_job");
  Tap("Widget_Action_new/Sprite_Mount");
}
void PutTheMenuAway() {
  CloseScreens();
  // The same tap as in OpenTheGallery, the other way round: only a menu that is out is put away.
  if (CanTap("Widget_Action_new/Sprite_Mount")) Tap("Widget_Hud_Player/Texture_job");
}

void ClaimTheGiftMount() {
  Tap("Widget_Function/Sprite_Mount");
  Expect("the alpaca has come", [] { return HasMount(Alpaca); });
  Picture("the gift", 2);
  CloseScreens();
}

void ActivateAMount() {
  const int pieces = Owned(MountPieces);
  OpenTheGallery();
  Picture("the gallery");
  Tap("Panel_MountNew/Sprite_I");
  Picture("help");
  Tap("Panel_MountNew/DetailPanel/close");
  Tap("ListItem_MountNew[银翼狮鹫]");
  Picture("for camp coins");
  // Read before the purchase. The question has to name the same 5000 that are then missing from
  // the purse.
  const int coins = Coins(CurrenciesType::CampCoin);
  Tap("Panel_MountNew/Sprite_RedBtn");
  ExpectText("Panel_MessageBoxInfo1", "5000 阵营币");
  Picture("what it costs");
  Tap("Panel_MessageBoxInfo1/Button_Yes");
  Expect("the griffin has come", [] { return HasMount(Griffin); });
  ExpectEqual(
      "camp coins", [] { return Coins(CurrenciesType::CampCoin); }, coins - 5000);
  // The tortoise is paid for with pieces instead of coins, so its price is checked by the count
  // taken at the start of the step.
  Tap("ListItem_MountNew[樱树灵龟]");
  Tap("Panel_MountNew/Sprite_RedBtn");
  Picture("the question");
  Tap("Button_Yes");
  Expect("the tortoise has come", [] { return HasMount(Tortoise); });
  ExpectEqual(
      "pieces", [] { return Owned(MountPieces); }, pieces - 50);
  // This button is a switch: it mounts here, and TheNextDayOfMounts uses it to get off.
  Tap("Panel_MountNew/Sprite_GreenBtn");
  ExpectEqual("the ridden mount", RiddenMount, Tortoise);
  Picture("in the saddle");
}

void StrengthenMounts() {
  using Share::PetInfo;
  const int level = PetInfo::propLevel, stars = PetInfo::immuneLevel, hay = Owned(Hay);
  // The gallery is still open from ActivateAMount, so this step can't run without the one before
  // it.
  Tap("Panel_MountNew/Sprite_Upgrade");
  Picture("the level");
  Tap("Panel_MountLevel/Sprite_Btn");
  ExpectEqual(
      "the level", [] { return PetInfo::propLevel; }, level + 1);
  Expect("hay was eaten", [&] { return Owned(Hay) < hay; });
  Tap("Panel_MountLevel/Tab2");
  Picture("the stars", 1.2f);
  Tap("Panel_MountLevel/Sprite_Btn");
  ExpectEqual(
      "stars", [] { return PetInfo::immuneLevel; }, stars + 1);
  ExpectText("Panel_MountLevel/Label_MountImmune", std::to_string(stars + 1));
  // Kept for the day after the restart, when the level must be the same.
  Note("mount level", std::to_string(PetInfo::propLevel));
  PutTheMenuAway();
}

void RideToTheStable() {
  Steer(0, 1, 1.5f);
  Picture("through the town", 0);
  Tap("Widget_Hud_Player/Texture_job");
  Tap("Widget_Action_new/Sprite_Char");
  Picture("the rider's sheet");
  PutTheMenuAway();
  TalkTo("马夫 阿铃", "Panel_Interaction_Info");
  Tap("Panel_Interaction_Info/Sprite_Btn2");
  ExpectText("Panel_Mount/Label_PetName", "樱树灵龟");
  Picture("the stable");
  // The button and the swipe to the left both turn one page onward, from 1 to 2 and from 2 to 3.
  Tap("Panel_Mount/Sprite_LeftBtn");
  ExpectText("Panel_Mount/Label_Page", "2 / 8");
  Swipe("Panel_Mount/Sprite_EventArea", -200, 0);
  ExpectText("Panel_Mount/Label_Page", "3 / 8");
  Tap("Panel_Mount/Sprite_UseBtn");
  Picture("called to the side");
  Tap("Panel_Mount/[勇猛]");
  // The filter leaves two of the eight mounts and starts again at the first page, though the third
  // was open before.
  ExpectText("Panel_Mount/Label_Page", "1 / 2");
  Tap("Panel_Mount/Sprite_RightBtn");
  Picture("the first of two", 0.3f);
  CloseScreens();
}

// It gets off on the way to a quest's person, and on again, and still gets there.
void GetOffAndOnOnTheWay() {
  constexpr const char* Sheep = "Widget_QuestItem[走失的羊]";
  const Util::Vec2 guard(-3, 2);
  // The server is told of three sheep directly, which saves looking for them. The quest then
  // points to the guard, and its line has to name him.
  for (int sheep = 0; sheep < 3; ++sheep) practice::Did(OnServer(), {.what = "COLLECT", .name = "LostSheep"});
  ExpectText(Sheep, "卫兵石头");
  // What is ridden after each round's tap. The rider arrives on the tortoise, so the switch first
  // gives 0, on foot, and the second time the tortoise again.
  for (const int ridden : {0, static_cast<int>(Tortoise)}) {
    WalkTo(18, -6);  // the way from behind the houses is the longest
    Tap(Sheep);
    // The gallery may only be opened once the walk has begun, or the change of mount wouldn't
    // happen on the way.
    WaitUntil("it walks", [] { return PLAYER::CurrentActor()->IsMove(); });
    DoOnTheWay([] {
      OpenTheGallery();
      Tap("ListItem_MountNew[樱树灵龟]");
      Tap("Panel_MountNew/Sprite_GreenBtn");
    });
    ExpectEqual("the ridden mount", RiddenMount, ridden);
    PressBack();
    // Less than 4 from the guard is near enough: at (0, 4) the distance is the root of 13, about
    // 3.6.
    WaitUntil("it gets to the guard", [&] { return Util::Vec2::GetRange(Place(), guard) < 4; });
    Wait(5);  // the guard speaks to it, unless that happened while the gallery was open
    PutTheMenuAway();
  }
}

void TravelTo(const std::string& island, const std::string& zone) {
  Tap("Panel_MiniMap/Label_mapName");  // names belong to what they name
  Tap("Panel_WorldMap/Lab_bg/[" + island + "]");
  Tap("Panel_WorldMap/SubMenu/[" + zone + "]");
  Arrive();
}
// Outside of towns a mount helps its rider to break free.
void FightAsARider() {
  TravelTo("雾松营地", "雾松林");
  Picture("a rider in the wood", 1);
  Tap("Panel_Attack/Sprite_Immune");
  Picture("free again", 0.5f);
  // Back to town.
  TravelTo("橡木河谷", "橡木镇");
}

void TheNextDayOfMounts() {
  // Whatever was ridden before the restart must be ridden after it. The last round of
  // GetOffAndOnOnTheWay has left the rider on the tortoise.
  ExpectEqual("the ridden mount", RiddenMount, Tortoise);
  ExpectEqual(
      "the level", [] { return Share::PetInfo::propLevel; }, std::stoi(Noted("mount level")));
  Tap("Widget_Function/Sprite_Mount");
  Expect("the gift pet is claimed", [] { return PLAYER::GiftPetGot == PLAYER::GiftMountMode::Got; });
  OpenTheGallery();
  Tap("Panel_MountNew/Sprite_GreenBtn");
  ExpectEqual("the ridden mount", RiddenMount, 0);
  PutTheMenuAway();
}

const Chapter mountsChapter("mounts", {.player = Veteran},
                            {{"the gift", ClaimTheGiftMount},
                             {"activating", ActivateAMount},
                             {"strengthening", StrengthenMounts},
                             {"the stable", RideToTheStable},
                             {"to a quest", GetOffAndOnOnTheWay},
                             {"a rider's fight", FightAsARider},
                             Restart("fri 12:00"),
                             {"the next day", TheNextDayOfMounts}});

void BuyTheOfferedMount() {
  practice::Give(OnServer(), {{practice::Gold, 50000}});
  // Time for the gold to arrive and for its notice to show. If the purse were read too early, the
  // price below would come out wrong.
  Wait(6);
  CloseScreens();
  const int gold = Gold();
  Tap("Widget_Function/Sprite_MountActivity");
  Picture("the offer");
  Tap("Panel_MountActivity/Sprite_Switch");
  Tap("Panel_MountActivity/Sprite_Buy");
  Expect("the wolf has come", [] { return HasMount(OfferedWolf); });
  ExpectEqual("gold", Gold, gold - 40000);
  // The offer is opened anew after the purchase. It now has a button to ride, which must turn into
  // one to get off as soon as the wolf is ridden.
  Tap("Widget_Function/Sprite_MountActivity");
  Tap("Panel_MountActivity/Sprite_Ride");
  ExpectEqual("the ridden mount", RiddenMount, OfferedWolf);
  ExpectText("Panel_MountActivity/Sprite_Ride", "下马");
  Tap("Panel_MountActivity/Sprite_Detail");
  ExpectText("Panel_MountNew/Label_Detail1", "一点也不凶");
  Tap("ListItem_MountNew[白尾鹿]");
  Tap("Panel_MountNew/Sprite_RedBtn");
  Expect("the stag is free", [] { return HasMount(Stag); });
  CloseScreens();
  OpenFromThePortrait("Sprite_Char");
  Tap("Panel_RoleInfo/Sprite_Equip");
  // The stag was added last, but that must not change what is ridden: the sheet still has to name
  // the wolf.
  ExpectText("Panel_CharacterInfo/Label_PetContent", "大灰狼");
  CloseScreens();
}

// Only a new server has one.
const Chapter offerChapter("mount-offer", {.player = Newcomer, .server = 3}, {{"the offer", BuyTheOfferedMount}});

}  // namespace
}  // namespace tour
