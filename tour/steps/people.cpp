// Talking to people in town, and leaving it by coach.
#include "actors/actor.h"
#include "actors/character_manager.h"
#include "actors/npc/panel_npc_history.h"
#include "engine/camera.h"
#include "player/actor_info.h"
#include "tour/player.h"
#include "ui/ui.h"

namespace tour {

// A touch on the chest, since others may walk past the feet.
static void TapPerson(std::string_view name) {
  auto camera = Camera::Main();
  if (!camera) throw Lost("there is no world to tap at");
  for (auto& [id, actor] : CharacterManager::m_actor_list) {
    if (!actor || actor->Info->name != name) continue;
    const Vector3 eye = camera->object->Position(), chest = actor->View_Pos() + Vector3{0, 1, 0};
    const Vector3 behind = eye + (chest - eye) * (eye.y / (eye.y - chest.y));
    return TapGround(behind.x, behind.z);
  }
  throw Lost("nobody here is called " + std::string(name));
}
static void TalkTo(std::string_view name, std::string_view panel) {
  for (int tries = 0; tries < 8 && !Sees(panel); ++tries) {
    TapPerson(name);
    Wait(2);
  }
  WaitFor(panel, 5);
}
static void HearOut() {
  constexpr int MostTouches = 12;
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
