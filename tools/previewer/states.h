#pragma once
#include <string_view>

// What only code can show: notices, questions, chat. Null for an unknown name.
using State = void (*)();
State FindState(std::string_view name);

// More of them, from files of their own: static const ShownByCode kStates[] = {{"talk", [] { … }}, …};
struct ShownByCode {
  ShownByCode(std::string_view name, State show);
};
