// What everybody is told.
#include "net/requests/chat.h"
#include "tour/player.h"

namespace tour {

// Sends one speaker message and pictures two notices, the second after a further 22 seconds.
static const Step broadcasts(57, "notices to everybody", [] {
  NET::GAME_REQ::Requeset_Speaker("今晚八点，喷泉边有烟花！", 0, "");
  Wait(1);
  Picture("somebody was lucky");
  Wait(22);
  Picture("the player speaks to everybody");
});

}  // namespace tour
