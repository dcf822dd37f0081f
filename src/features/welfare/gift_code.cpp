// The answer to a gift code, which the player types in the settings.
#include "net/messages/welfare.h"
#include "ui/notices.h"
#include "ui/wait.h"

namespace NET::GAME_RES {

// Ends the wait and tells the player how the code was received. A result without an entry in the
// table brings no message, though it ends the wait too, so a new result needs its own pair here.
void OnActivationCode(const PKS_ZC_ACTIVATION_CODE& m) {
  using Result = PKS_ZC_ACTIVATION_CODE::RESULT;
  constexpr std::pair<Result, const char*> answers[] = {
      {Result::SUCCESS, "ActivationCodeSuccess"},    {Result::CHANEL_ERROR, "ActivationCodeErr1"},
      {Result::CHECKING, "ActivationCodeErr2"},      {Result::ERROR, "ActivationCodeErr3"},
      {Result::HAS_BEEN_USED, "ActivationCodeErr4"}, {Result::NOT_FIND, "ActivationCodeErr5"},
      {Result::NOT_START, "ActivationCodeErr6"},     {Result::SAME_TYPE, "ActivationCodeErr7"},
      {Result::TIME_OUT, "ActivationCodeErr8"}};
  UI::ReleaseWait();
  // Each result stands in the table once, so at most one message floats.
  for (auto [result, message] : answers)
    if (result == m.Result) UI::FloatingMessage(message);
}

}  // namespace NET::GAME_RES
