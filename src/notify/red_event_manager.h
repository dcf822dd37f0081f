#pragma once

// Red dots: whoever changes what a dot depends on raises its event, and the dots are checked soon after.
class RedEventManager {
 public:
  enum class EventType {
    Gold, Card, Level, SkillLevel, Time, PetUpdate, DungeonUpdate, Email, Mission, Benefit, Charge, ActivityBox,
    CampDaily, Welfare7Day, WelfareSign, WelfareLevel, WelfareOnLine, Christmas7Day, ChristmasExchange, ChristmasMount,
    Friend, Apply, VIPChanage, Gift1, Gift2, Gift3, Gift4, Gift5, Gift6, Gift7, Gift8, Gift9, Gift10, GiftNew1,
    GiftNew2, GiftNew3, GiftNew4, GiftNew5, GiftNew6, GiftNew7, GiftNew8, GiftNew9, GiftNew10, GiftNew11, GiftNew12,
    GiftNew13, Stronger, Recharge, Shop, Diamond, Mount, FamilyDungeonRefresh, HolidayLimitTimePet,
    Count
  };
  static void Raise(EventType type);
};
using RedEvent = RedEventManager::EventType;
