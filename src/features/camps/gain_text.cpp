/*
 * Builds the coloured line saying what was gained and how many, taking the name from the currency,
 * card or pet table according to the range of the id.
 */
#include "features/camps/gain_text.h"

#include "base/number.h"
#include "config/color.h"
#include "config/data_list_manager.h"
#include "config/text.h"

std::string GainText(int id, int count) {
  constexpr int FirstItem = 1000, LastItem = 40000000;
  const std::string gain = TEXT::LABEL("sortGain");
  if (id < FirstItem)
    return gain + COLOR::NCostYellow + ToText(count) + COLOR::NEnd +
           DataListManager::inst.GetData("Currencies", id).GetString("describe");
  // The id 40000000 itself is still a card.
  const bool isPet = id > LastItem;
  const Row row = DataListManager::inst.GetData(isPet ? "Pet" : "Card", id);
  const int quality = row.GetInt("Quality");
  // Gold is tested first. Other qualities above Red, up to Colours, share Red's colour, and those
  // outside the range get the white one.
  const std::string colour = quality == COLOR_CARD::Gold ? COLOR::NCostYellow
                             : quality >= COLOR_CARD::White && quality <= COLOR_CARD::Colours
                                 ? COLOR_CARD::NQualityColor(std::min<int>(quality, COLOR_CARD::Red))
                                 : COLOR_CARD::NWhtie;
  return gain + colour + ToText(count) + COLOR::NEnd + TEXT::LABEL("Num1") + colour +
         row.GetString(isPet ? "PetName" : "ItemName") + COLOR::NEnd;
}
