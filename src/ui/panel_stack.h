#pragma once
#include <string_view>
#include <vector>

#include "base/ref.h"

class IPanel;

// What acts on many panels at once: the back key, closing all of them for a full-screen mode, and idling.
namespace UI {

inline constexpr std::string_view kChatPanels[] = {"Panel_Chat", "Panel_ChatAbove", "Panel_ChatPerson"};

// Every panel that comes to the top is pushed, unless the tables "GameConfig" or "SkipPushUIStack" say otherwise.
// Hidden ones stay until the back key comes across them.
void PushPanel(Ptr<IPanel> panel);
void ClearPanelStack();
std::vector<base::Ref<IPanel>> OpenScreens();  // those that the back key would close, the latest last
bool CloseCurOpenPanel();                      // the back key: the latest closes, or asks. False when there is none

void ClosePopupAll();                        // the list of warp points
void CloseAllPanel(bool isArena);            // for a full-screen mode …
void RecoverAll(bool isArena);               // … and this reopens what was open before
void RemoveVisiblePanel(Ptr<IPanel> panel);  // RecoverAll neither closes nor reopens this one
void ForgetVisiblePanels();
void HidePanelWithNpc();  // what would cover a conversation
bool CheckIdleMode();     // no screen is open
bool IsWorldUncovered();  // the same, but for the boards of a dungeon or battle
void RemoveChatPanel();

}  // namespace UI

// One remembered layer for each class of panel.
namespace LayerManager {

// --- nothing in the game calls these
void StorePanelLayer(std::string_view panelClass, int layer);  // reports a class that has one and keeps that
int RecoverPanelLayer(std::string_view panelClass);            // and forgets it; -1 when none is stored
}  // namespace LayerManager
