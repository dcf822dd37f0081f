// Towns may be full. So there is no way out of a chapter's first dungeon until the game has asked a second time.
#include "net/messages/dungeons.h"
#include "net/messages/world.h"
#include "practice/feature.h"
#include "practice/instance.h"
#include "tour/stage.h"

namespace tour {
namespace {

bool KeepIn(practice::Player& me, const PKS_CZ_LEAVE_DUNGEON&) {
  static bool wasFull = false;
  const bool isCareful = IsOrdinaryTour() && TheStage().options.mishap == Mishap::None;
  if (!isCareful || !practice::InstanceOf(me) || std::exchange(wasFull, true)) return false;
  me.Send(PKS_ZC_ENTER_ZONE{.result = PKS_ZC_ENTER_ZONE::RESULT::FULLPC});
  return true;
}
const practice::Answers answers{KeepIn};

}  // namespace
}  // namespace tour
