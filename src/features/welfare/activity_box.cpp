#include "features/welfare/activity_box.h"

#include "base/number.h"
#include "player/card_info.h"
#include "ui/rewards.h"

ActivityBox::ActivityBox(const Row& band, int number, bool isOpened, int liveness)
    : MyActivityValue(band.GetInt("ActivityNode" + ToText(number))),
      MyState(isOpened                      ? ActivityBoxState::Received
              : liveness >= MyActivityValue ? ActivityBoxState::Active
                                            : ActivityBoxState::Inactive) {
  for (auto [id, count] : UI::ParseRewards(band.Get("Reward" + ToText(number)))) {
    RewardList.push_back(Make<Share::CardInfo>(std::uint64_t{0}, id));
    RewardList.back()->pileNum = count;
  }
}
