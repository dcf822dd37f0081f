#pragma once
#include "base/list.h"
#include "config/data_list.h"

// One way to get a thing: a screen that it leads to.
class IAccessNew : public base::Tracked {
 public:
  virtual ~IAccessNew() = default;
};

// Where a thing can be got, by its row's cells "DropPosition", "ButtonType" and "DropText".
class DropInfoNew : public base::Tracked {
 public:
  explicit DropInfoNew(const Row& thing);
  base::List<base::Shared<IAccessNew>> DropActionList;
};
