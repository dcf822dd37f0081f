// Waiting, and checking what came of it.
#include "app/game_manager.h"
#include "player/actor_info.h"
#include "player/card_info.h"
#include "player/inventory.h"
#include "player/player.h"
#include "tour/outages.h"
#include "tour/stage.h"

namespace tour {

// Asks before it steps, so what is so already costs no frame. With a stride of 0.5 and `most` 1 it
// asks at 0, 0.5, 1 and 1.5, then gives up after three frames. Frames during an outage don't count
// towards `most`.
bool ComesToPass(const std::function<bool()>& isSo, float most) {
  for (double waited = 0, stride = TheStage().stride; !isSo(); waited += IsLineInOutage() ? 0 : stride) {
    if (waited > most) return false;
    // The stride grows with the wait and never shrinks: after 6 seconds it is at least 0.4, from
    // 15 on a full second. The clamp needs a stage stride of at most 1.
    if (IsRough()) stride = std::clamp(waited / 15, stride, 1.0);  // most long waits there are in vain
    Frame(stride);
  }
  return true;
}

// A wait shorter than the stride goes in single frames instead of being stretched to a whole
// stride. The count runs down to 0 inclusive, so there is at least one frame, and Wait(1) at a
// stride of 0.5 takes three.
void Wait(float seconds) {
  const double stride = seconds < TheStage().stride ? kFrame : TheStage().stride;
  for (long frames = std::lround(seconds / stride); frames >= 0; --frames) Frame(stride);
}
void WaitUntil(std::string_view what, const std::function<bool()>& isSo, float most) {
  if (!ComesToPass(isSo, most)) throw Lost("it waits in vain: " + std::string(what));
}
void WaitFor(std::string_view path, float most) {
  if (!ComesToPass([&] { return Sees(path); }, most))
    throw Lost("it waits in vain for " + std::string(path) + ": " + WhyNot(path));
}
void WaitUntilGone(std::string_view path, float most) {
  if (!ComesToPass([&] { return !Sees(path); }, most)) throw Lost(std::string(path) + " doesn't go");
}
void WaitForScene(std::string_view scene, float most) {
  if (!ComesToPass([&] { return GameManager::CurrentScene() == scene; }, most))
    throw Lost("the scene " + std::string(scene) + " doesn't come");
}

// Unlike the waits above, which throw Lost, this and the next two note a mistake and return. It is
// enough that the condition holds once within the time.
void Expect(std::string_view what, const std::function<bool()>& isSo) {
  if (!ComesToPass(isSo)) Mistake("not so: " + std::string(what));
}
// `value` is asked once more for the message, so it should only look and change nothing.
void ExpectEqual(std::string_view what, const std::function<std::int64_t()>& value, std::int64_t wanted) {
  if (!ComesToPass([&] { return value() == wanted; }))
    Mistake(std::string(what) + ": " + std::to_string(value()) + " instead of " + std::to_string(wanted));
}
void ExpectText(std::string_view path, std::string_view part) {
  if (!ComesToPass([&] { return TextOf(path).find(part) != std::string::npos; }))
    Mistake(std::string(path) + " says \"" + TextOf(path) + "\", nothing of \"" + std::string(part) + "\"");
}

int Coins(CurrenciesType type) { return PLAYER::HeldCoin(type); }
int Gold() { return Coins(CurrenciesType::GOLD); }
int Diamonds() { return Coins(CurrenciesType::Diamond); }
int Level() { return PLAYER::CurrentActorInfo()->level; }
int Owned(int itemType) {
  int count = 0;
  for (const auto* cards : {&PLAYER::inven, &PLAYER::invenInvisible})
    for (auto& [uid, card] : *cards)
      if (card->type_id == itemType) count += std::max(1, card->pileNum);
  return count;
}

}  // namespace tour
