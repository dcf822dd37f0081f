#pragma once
#include <string>

#include "engine/core/component.h"

// Base of components that a pool keeps ready.
class IPoolObject : public engine::Component {
 public:
  virtual void Build(const std::string& /*type*/) {}  // when the pool makes it
  virtual void Activate() {}                          // when the pool hands it out
  virtual void Deactivate() {}                        // when it is given back
};
