// A phone with a notch, and a window that gets other shapes while somebody plays.
#include "tour/chapter.h"

namespace tour {
namespace {

void MakeACharacter() {
  WaitFor("Panel_Announcement");
  Tap("Panel_Announcement/Sprite_Ok");
  Picture("login beside a notch", 1);
  Type("Panel_Login/Input_Id", "traveller");
  Type("Panel_Login/Input_Password", "open sesame");
  Tap("Button_Login");
  WaitForScene("CreateCharacter");
  Picture("a new character beside a notch", 3);
  Tap("BtnCreate");
  WaitFor("Panel_Loading");
  Picture("loading beside a notch", 0.5f);
  WaitFor("Panel_GuideMask/Sprite_Skip", 120);
  Tap("Panel_GuideMask/Sprite_Skip");
}

// The notch covers nothing that one taps, on whichever side it is.
void TurnTheDevice() {
  CloseScreens();
  const auto x = [](const char* thing) { return The(thing)->Position().x; };
  const float quests = x("Widget_Quest/tweenclose"), bag = x("Sprite_Inventory"), map = x("Panel_MiniMap/Sprite_In");
  Picture("a notch on the left", 1);
  TurnPhone();
  Picture("a notch on the right", 1);
  Expect("the quests go to the edge", [&] { return x("Widget_Quest/tweenclose") < quests; });
  Expect("the bag makes room", [&] { return x("Sprite_Inventory") < bag; });
  Expect("the map makes room", [&] { return x("Panel_MiniMap/Sprite_In") < map; });
  TurnPhone();
  Expect("the quests make room again", [&] { return x("Widget_Quest/tweenclose") == quests; });
}

void Look(const char* shape) {
  Picture(std::string("the town, ") + shape, 1);
  Tap("Sprite_Inventory");
  Picture(std::string("the bag, ") + shape, 1);
  Tap("Panel_PackageNew/Sprite_Close");
}
void ResizeInPlay() {
  ResizeWindow(1024, 768);
  Look("narrow");
  Tap("Sprite_Inventory");
  ResizeWindow(1680, 720);  // under an open window
  Picture("the bag has become wide", 1);
  Tap("Panel_PackageNew/Sprite_Close");
  Picture("the town, wide");
  ResizeWindow(960, 1080);  // half of a display
  Look("upright");
  ResizeWindow(1280, 720);
  Picture("the town as it was", 1);
}

// What fills the screen beside the windows: the longest rows of buttons, and backdrops.
void LookAround(const char* shape) {
  Picture(std::string("the veteran's town, ") + shape, 1);
  Tap("Widget_Function/Sprite_Arena");
  Picture(std::string("the arena, ") + shape, 1);
  CloseScreens();
}
void PlayInOtherShapes() {
  ResizeWindow(1024, 768);
  LookAround("narrow");
  ResizeWindow(1680, 720);
  LookAround("wide");
}

const Chapter notch("notch", {.player = Nobody, .width = 1560, .height = 720, .notch = 80, .tours = OrdinaryTour},
                    {{"making a character", MakeACharacter}, {"turning the device", TurnTheDevice}});
const Chapter window("window", {.player = Newcomer, .tours = OrdinaryTour}, {{"other shapes", ResizeInPlay}});
const Chapter veteran("window_veteran", {.tours = OrdinaryTour}, {{"other shapes", PlayInOtherShapes}});

}  // namespace
}  // namespace tour
