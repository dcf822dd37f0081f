#include "features/welfare/activity_box.h"

#include "base/number.h"
#include "net/messages/welfare.h"
#include "net/requests/welfare.h"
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

void ActivityBox::GetReward(ActivityReply reply) {
  rewardCallback = std::move(reply);
  NET::GAME_REQ::Request_ActivityGetReward(PKS_CZ_GET_ACTIVITY_REWARD::ActivityType::Box);
}

void ActivityBox::GetRewardResult(const PKS_ZC_GET_ACTIVITY_REWARD& m) { std::exchange(rewardCallback, nullptr)(m); }
