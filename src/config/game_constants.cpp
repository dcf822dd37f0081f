#include "config/game_constants.h"

#include "config/text.h"

std::string DEF_CURRENCY::GetSpriteName(int id) { return id == 3 ? "M001" : id == 4 ? "M002" : ""; }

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
