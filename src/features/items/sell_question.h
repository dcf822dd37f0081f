#pragma once
#include <string>

#include "base/format.h"
#include "config/text.h"
#include "player/card_info.h"

// The server sells whole stacks, so that is what the question names.
inline std::string SellQuestion(const Share::CardInfo& item) {
  return Format(TEXT::MESSAGE("PackSellPrice"), item.Name(), std::int64_t{item.SellPrice} * item.pileNum, item.pileNum);
}
