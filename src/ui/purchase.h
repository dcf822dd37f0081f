#pragma once
#include <string_view>

#include "config/game_constants.h"
#include "ui/message_box.h"

enum class MESSAGE_BUYTYPE { DIAMOND, GOLD };                 // what is paid
enum class MESSAGE_TARGETTYPE { STAMINA, ENTERTIMES, GOLD };  // what is bought

// Questions about money.
namespace UI {

// True when the player is SHORT of it, and then a question offers more:
//   if (UI::CheckMoneyEnough(price)) return;
bool CheckMoneyEnough(std::int64_t needGold, bool isMsgBox = true);
bool CheckDiamondEnough(std::int64_t need, bool isMsgBox = true);

// The screens that sell them, and answers that lead there.
void OfferGold();
void OfferDiamonds();
void MsgBoxCallback(bool isYes);
void PayBoxCallBack(bool isYes);
using PayBoxFinish = Callback<void()>;
extern PayBoxFinish OnPayFinish;  // set before a question about diamonds: runs once, when the player declines

// "Not enough diamonds … recharge?" with a text of the caller's.
void AskToPay(std::string_view message, std::string_view SoundPath = SOUND_PATH::BuyFaild);

struct Offer {
  int costVal = 0, targetVal = 0, restTimeVal = 0;  // price, what one gets (0 = no number), buys left today
};
void MessageBoxInfo(MESSAGE_BUYTYPE buy, MESSAGE_TARGETTYPE target, const Offer& offer,
                    MessageCallback_YesNo callback = nullptr, std::string_view SoundPath = {});

}  // namespace UI
