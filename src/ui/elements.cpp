/*
 * Cuts the key out of an object's name without copying, so the result lives no longer than the
 * name: "Label_gold_2" gives "gold".
 */
#include "ui/elements.h"

std::string_view UI::ElementKey(std::string_view objectName) {
  auto start = objectName.find('_');
  if (start == objectName.npos) return {};
  objectName.remove_prefix(start + 1);
  return objectName.substr(0, objectName.find('_'));
}
