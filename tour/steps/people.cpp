// Talking to people in town, and leaving it by coach.
#include "actors/actor.h"
#include "actors/character_manager.h"
#include "actors/npc/panel_npc_history.h"
#include "engine/draw/camera.h"
#include "player/actor_info.h"
#include "tour/player.h"
#include "ui/ui.h"

namespace tour {

// Taps a person by name until the expected panel shows, then hears the talk out or takes the
// coach. TalkTo makes up to eight tries two seconds apart, and none if the panel is already there;
// its last wait decides whether it worked.
static void TalkTo(std::string_view name, std::string_view panel) {
  for (int tries = 0; tries < 8 && !Sees(panel); ++tries) {
    TapPerson(name);
    Wait(2);
  }
  WaitFor(panel, 5);
}
static void HearOut() {
  constexpr int MostTouches = 12;
  // The length of a talk isn't known here, so it taps until the panel goes, twelve times at most.
  for (int i = 0; i < MostTouches && Sees("Panel_Interaction_Info"); ++i) {
    Tap("Panel_Interaction_Info/Sprite_Mask");
    Wait(0.3f);
  }
  WaitUntilGone("Panel_Interaction_Info", 5);
}

static const Step mayor(100, "the first quest", [] {
  TalkTo("镇长 罗恩", "Panel_Interaction_Info");
  Wait(1);
  Picture("the mayor");
  HearOut();
});

static const Step healer(110, "a talk", [] {
  TalkTo("药师 青禾", "Panel_Interaction_Info");
  Wait(2);
  Picture("a talk");
  HearOut();
});

static const Step coach(120, "the coach", [] {
  TalkTo("车夫 老驴", "Panel_Interaction_WarpList");
  Tap("Panel_Interaction_WarpList/2");
  Wait(0.5f);
  Picture("the coach");
  Tap("Panel_Interaction_WarpList/Sprite_Warp");
  // The loading panel has to be seen first; otherwise the wait for its end could be over before
  // the journey has begun.
  WaitFor("Panel_Loading");
  WaitUntilGone("Panel_Loading", 120);
  Wait(2);
  Picture("the meadow");
});

static const Step errands(130, "the book of errands", [] {
  UI::SetVisiblePanel<Panel_NPCHistory>(true);
  Wait(0.5f);
  Tap("Panel_NPCHistory/ZhenZhang");
  Wait(0.5f);
  Picture("errands");
  Tap("Panel_NPCHistory/close");
  WaitUntilGone("Panel_NPCHistory");
});

}  // namespace tour
