#pragma once
#include <string>
#include <string_view>

#include "base/list.h"
#include "config/data_list.h"

class IPanel;

// One way to get a thing: where it leads, and whether that is open to the player.
class IAccessNew : public base::Tracked {
 public:
  virtual ~IAccessNew() = default;
  virtual int ItemID() const = 0;              // what it leads to, …
  virtual int TypeID() const = 0;              // … by which kind of way …
  virtual int ActionID() const = 0;            // … and where exactly
  virtual std::string SpriteName() const = 0;  // of its button …
  virtual std::string ButtonName() const = 0;  // … and of what stands on it
  virtual std::string DropText() const = 0;
  virtual std::string Picture() const = 0;  // of the place, in the atlas "Common"
  virtual bool Check() = 0;                 // the same; a closed one says what it asks for
  virtual bool Go() = 0;                    // opens TargetPanel; false when it opens none
  base::Ref<IPanel> TargetPanel;

  // --- nothing in the game calls these
  virtual bool IsOpen() = 0;
};

// Where a thing can be got. Its row says so in the cells "DropPosition" (kind:target), "ButtonType" and "DropText",
// with "|" between the ways.
class DropInfoNew : public base::Tracked {
 public:
  base::List<base::Shared<IAccessNew>> DropActionList;
  explicit DropInfoNew(const Row& thing);
  DropInfoNew(int itemId, std::string_view dropPosition, std::string_view buttonType, std::string_view dropText);

 private:
  void Read(int itemId, std::string_view dropPosition, std::string_view buttonType, std::string_view dropText);
};
