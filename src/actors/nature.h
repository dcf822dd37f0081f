#pragma once
#include "base/ref.h"

// The attributes of an actor as the server sent them, by attribute id.
class Nature : public base::Tracked {
 public:
  bool ContainKey(int key) const;
  int Get(int key) const;  // throws for one that was never sent
};
