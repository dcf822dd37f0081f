#pragma once
#include <string>
#include <string_view>

#include "base/date_time.h"
#include "engine/core/component.h"

// Runs the game from scene to scene, each with its framework (framework.h). Its timed work is declared beside it:
// team_boss.h, family_party.h, popups.h.
namespace GameManager {

void Start();  // the title scene: sets everything up and goes on to the login

std::string CurrentScene();                  // "None" while there is none
void ChangeScene(const std::string& scene);  // over the next frames; the last call counts
std::string NextScene();                     // "" outside a change
void ClearSaveInfo();                        // forgets all that belongs to the character
void LoadingAdvert();                        // begins to fetch the picture that greets the player

void DoWaitCurrentActor(Callback<void()> action);  // once the player, its HUD and its money are there

extern bool isPanelLoadingDone;  // the player has arrived in a zone, and all that follows is done

// The server's time, as sent after the login and counted on since.
extern base::DateTime curDateTime;
void SetLoginTime(base::DateTime now);
base::DateTime GetNow();
float GetOnlineTime();  // seconds since then

extern bool isTest_SlowMode;  // for development: every frame takes 10 ms longer

engine::Component& Host();  // on the object "GameManager", which outlives every scene; for routines that must, too

// --- nothing in the game calls this
void OnChangeDeviceOrientation(std::string_view orientation);  // the device calls it; 1: the notch is left

}  // namespace GameManager
