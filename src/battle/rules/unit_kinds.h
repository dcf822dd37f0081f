#pragma once
#include <string>

class DataList;
class IFieldObject;
class Row;

// What the formulas need of the different kinds of units beside the unit itself.

class IPlayerChar {
 public:
  virtual ~IPlayerChar() = default;
  virtual IFieldObject& Unit() = 0;
  virtual std::string JobID() const = 0;               // the name of the job row
  virtual const DataList& PlayerProperty() const = 0;  // stats by level
  virtual void BindPcItemNatures() = 0;                // adds the stats of all that the player wears
};

class IMonster {
 public:
  virtual ~IMonster() = default;
  virtual IFieldObject& Unit() = 0;
  virtual Row MonsterData() const = 0;
};

class IPet {
 public:
  virtual ~IPet() = default;
  virtual IFieldObject& Unit() = 0;
  virtual bool IsDead() const = 0;
};
