#pragma once
#include <string>

#include "base/callback.h"

using MessageCallback = base::Callback<void()>;

namespace UI {

struct FloatingBoxOptions {
  int depth = 100;
  int width = 400;
};

void MessageBox(const std::string& key, MessageCallback confirmed = {});  // the text of that key, or the key itself
void FloatingBox(const std::string& text, FloatingBoxOptions options = {});

}  // namespace UI
