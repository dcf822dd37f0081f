// Nobody may pay twice on a bad line. So a request that costs something has the mark `costs`, or has no effect when
// made twice.
#include "base/format.h"
#include "net/costs.h"
#include "net/frame.h"
#include "practice/intercept.h"
#include "tour/player.h"
#include "tour/stage.h"

namespace tour {

// A second request of these kinds changes nothing.
static bool IsDoneOnce(std::string_view request) {
  constexpr std::string_view all[] = {
      "PKS_CZ_CHARACTER_TRIGGER",  // hands in what a quest wants
      "PKS_CZ_QUEST_COMPLETE",
      "PKS_CZ_TREASURE_RANDOM_EVENT",
      "PKS_CZ_DUNGEON_LOTTERY",  // counts its steps
      "PKS_CZ_CHANGE_NAME",
      "PKS_CZ_PET_REVIVE",
      "PKS_CZ_AbilityOpenSlot2",
      "PKS_CZ_AbilityOpenSlot3",
      "PKS_CZ_AbilityOpenSlot2And3",
      "PKS_CZ_CREATE_FAMILY",
      "PKS_CZ_UNFREEZE_FAMILY_CONTRIBUTION",
      "PKS_CZ_LOVER_GET_MARRIED_ANSWER",
      "PKS_CZ_LOVER_SELECT",
      "PKS_CZ_LOVER_DIVORCE",
      "PKS_CZ_RESET_REDPACKET_WALL",
      "PKS_CZ_GET_OFFLINE_REWARD",
  };
  return std::ranges::count(all, request) > 0;
}

void WatchCharges() {
  practice::Charged = [](std::string_view request, std::uint32_t id, std::string_view body) {
    if (!IsRough() && !IsDoneOnce(request) && !NET::Costs({id, std::string(body)}))
      Mistake(Format("{0} takes something from the player, and has no mark `costs`", request));
  };
}

}  // namespace tour
