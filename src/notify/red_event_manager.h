#pragma once
#include <string>
#include <string_view>

#include "base/ordered_map.h"

// One red dot, or a group of them, with everything that can light it.
struct UIRedInfo {
  base::OrderedMap<std::string, bool> Condition;
  bool Done = false;  // it shows what the conditions say
  void Set(const std::string& condition, bool on) {
    Condition[condition] = on;
    Done = false;
  }
  bool operator[](std::string_view condition) const { return Condition.At(condition); }
  bool Any() const;
};

// Red dots tell the player that there is something to do: a reward to take, a piece that can be made better. Whoever
// changes what a dot depends on raises its event. Twice a second the checks of the raised events work out the
// conditions (red_checks.h), and what is on the screen shows them (red_marks.cpp).
class RedEventManager {
 public:
  enum class EventType {
    Gold,
    Card,
    Level,
    SkillLevel,
    Time,
    PetUpdate,
    DungeonUpdate,
    Email,
    Mission,
    Benefit,
    Charge,
    ActivityBox,
    CampDaily,
    Welfare7Day,
    WelfareSign,
    WelfareLevel,
    WelfareOnLine,
    Christmas7Day,
    ChristmasExchange,
    ChristmasMount,
    Friend,
    Apply,
    VIPChanage,
    Gift1,
    Gift2,
    Gift3,
    Gift4,
    Gift5,
    Gift6,
    Gift7,
    Gift8,
    Gift9,
    Gift10,
    GiftNew1,
    GiftNew2,
    GiftNew3,
    GiftNew4,
    GiftNew5,
    GiftNew6,
    GiftNew7,
    GiftNew8,
    GiftNew9,
    GiftNew10,
    GiftNew11,
    GiftNew12,
    GiftNew13,
    Stronger,
    Recharge,
    Shop,
    Diamond,
    Mount,
    FamilyDungeonRefresh,
    HolidayLimitTimePet,
    Count
  };
  static void Raise(EventType type);

  static void Init();  // once: makes the nodes, and begins to check
  static bool IsInit() { return !UIRed.Empty(); }
  static void Pass();  // one round of them

  static base::OrderedMap<std::string, UIRedInfo> UIRed;  // by name
  static UIRedInfo& Node(std::string_view name) { return UIRed.At(name); }

  // --- nothing in the game calls these
  static base::OrderedMap<std::string, UIRedInfo> Afresh();  // what all checks would say now; shows nothing
  static bool IsRaised(EventType type);
  static void SetQuit(bool quit);  // ends the checks
};
using RedEvent = RedEventManager::EventType;
