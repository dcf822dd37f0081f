/*
 * Fetches the texts for a trade's results from TEXT on each call and keeps none; the first two are
 * asked for as labels, the others as messages.
 */
#include "config/game_constants.h"

#include "config/text.h"

namespace TRADE_TYPE {
std::string BuySuccess() { return TEXT::LABEL("BuySuccess"); }
std::string SellSuccess() { return TEXT::LABEL("SellSuccess"); }
std::string OpenSuccess() { return TEXT::MESSAGE("Pet_OpenSuccess"); }
std::string DecomposeSuccess() { return TEXT::MESSAGE("CardDecomSuccess"); }
std::string CombineSuccess() { return TEXT::MESSAGE("CardCombSuccess"); }
std::string CombineFail() { return TEXT::MESSAGE("CardCombFail"); }
std::string BoxGetSuccess() { return TEXT::MESSAGE("BoxGetSuccess"); }
std::string WorshipSuccess() { return TEXT::MESSAGE("WorshipSuccess"); }
}  // namespace TRADE_TYPE
