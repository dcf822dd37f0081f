#pragma once
#include <string>

// "Got 3 …" for a toast, in the colour of the thing: a currency, an item or a pet. What no table knows has no name.
std::string GainText(int id, int count);
