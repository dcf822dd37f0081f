#pragma once
#include <string_view>

#include "config/game_constants.h"
#include "engine/core/math.h"
#include "ui/class_name.h"

class IPanel;

// Short texts that need no answer and go by themselves.
namespace UI {

inline constexpr Color kDefaultColour{0, 0, 0, 0};  // each notice has its own

struct FloatingOptions {
  int depth = 100;  // above all windows and boxes
  Color c = kDefaultColour;
  int width = 400;
  std::string_view layerName = "UI";
  std::string_view soundPath = SOUND_PATH::BtnClick2;
};
//   UI::FloatingBox(TEXT::MESSAGE("BagFull"), {.width = 600});
void FloatingBox(std::string_view Message, const FloatingOptions& options = {});
void FloatingMessage(std::string_view messageKey, const FloatingOptions& options = {});  // the text of that key
void RemoveFloatingBox();                                                         // the latest, if it is still there
void PVPFloating(std::string_view Message, const FloatingOptions& options = {});  // longer, above the middle

struct TradeOptions {
  int depth = 100;
  Color c = kDefaultColour;
  std::string_view iconname, soundpath;
};
void TradeCompleteBox(std::string_view type, const TradeOptions& options = {});
void TradeSucceeded(std::string_view type, std::string_view soundpath);  // as most shops and boxes show it

struct RewardToastOptions {
  std::string_view soundpath;
  float start_delay = 0.5f;
  int width = 400;
};
// Number `cnt` of a row of toasts that come one after another.
void RewardToast(std::string_view message, int depth, int cnt, const RewardToastOptions& options = {});

// On the line of the HUD, or of another panel that has one. `message` is the key of a message, or finished text.
void MessageLine(std::string_view message, bool useFadeIn = false);
void MessageLineOn(std::string_view panelClass, std::string_view message, bool useFadeIn = false);
struct RewardLineOptions {
  std::string_view soundpath, ico;
};
void MessageLine_Reward(std::string_view message, float delaytime, const RewardLineOptions& options = {});

// --- nothing in the game calls this
template <class T>
void MessageLine(std::string_view message, bool useFadeIn = false) {
  MessageLineOn(NameOf<T>(), message, useFadeIn);
}

}  // namespace UI
