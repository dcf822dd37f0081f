#pragma once
#include <vector>

#include "base/callback.h"

// A question about a purchase, with its numbers. The answer takes what to run with the server's reply.
template <class Reply>
struct Ask : Tracked {
  using OnReply = Callback<void(const Reply&)>;
  std::vector<int> args;
  bool CanBeTrue = false;  // the player can pay
  Callback<void(bool yes, OnReply onReply)> callback;
};
