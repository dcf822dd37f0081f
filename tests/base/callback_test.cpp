/*
 * Checks how callbacks, signals, references and the ordered map behave when objects go away or
 * lists change under their hands. A callback is bound to an owner and goes quiet with it; a signal
 * is a list of such callbacks, found again by owner and method.
 */
#include "base/callback.h"

#include "base/list.h"
#include "base/ordered_map.h"

namespace {
struct Item : Tracked {
  int calls = 0;
  void Use(int n) { calls += n; }
  void Tap() { ++calls; }
};
}  // namespace

TEST(Callback, DoesNothingOnceItsOwnerIsGone) {
  auto item = Make<Item>();
  Callback<void(int)> use = Bind(item.Get(), &Item::Use);
  use(2);
  EXPECT_EQ(item->calls, 2);
  item = nullptr;
  EXPECT_FALSE(use);
  use(1);
}

TEST(Callback, MayDropItsLastOwner) {
  static Shared<Item> holder;
  static int seen = 0;
  holder = Make<Item>();
  // The captured pointer doesn't keep the item alive, and the first line of the body gives up its
  // last owner. The call itself must hold the item, or the second line would touch freed memory.
  Callback<void()> drop = Bind(holder.Get(), [self = holder.Get()] {
    holder = nullptr;
    seen = ++self->calls;  // still there until the call returns
  });
  drop();
  EXPECT_EQ(seen, 1);
  EXPECT_FALSE(drop);
}

TEST(Signal, MayBeRaisedByARecordThatGoes) {
  struct Leaving : Tracked {
    Signal<> gone;
    ~Leaving() { gone(); }
  };
  static Shared<Leaving> kept;
  auto record = Make<Leaving>();
  auto heir = Make<Item>();
  // Three listeners meet a record in its destructor: one owned by the record itself, one by an
  // heir that still gets its call, and one that tries to take new ownership and is left with an
  // empty Shared.
  record->gone += Bind(record.Get(), [] {});
  record->gone += Bind(heir.Get(), &Item::Tap);
  record->gone += Bind(heir.Get(), [record = record.Get()] { kept = Shared<Leaving>(record); });
  record = nullptr;
  EXPECT_EQ(heir->calls, 1);
  EXPECT_FALSE(kept);  // it is too late for that
}

TEST(Signal, KnowsListenersByIdentityAndMayChangeWhileRaised) {
  auto item = Make<Item>();
  Signal<int> changed;
  changed += Bind(item.Get(), &Item::Use);
  changed += Bind(item.Get(), &Item::Tap);  // may leave out the arguments
  // Use adds 5 and Tap adds 1, which makes 6.
  changed(5);
  EXPECT_EQ(item->calls, 6);
  changed += Bind(item.Get(), [&](int) {
    changed -= Bind(item.Get(), &Item::Use);
    changed += Bind(item.Get(), &Item::Tap);  // comes next time
  });
  changed(1);
  EXPECT_EQ(item->calls, 8);
  // Tap is in the list twice by now, next to the lambda. Removing takes out one match, so two
  // listeners remain.
  changed -= Bind(item.Get(), &Item::Tap);
  EXPECT_EQ(changed.Count(), 2u);
}

TEST(Ref, DeadOnesKeepTheirIdentity) {
  auto a = Make<Item>(), b = Make<Item>();
  Ref<Item> first = a, again = a, other = b;
  a = b = nullptr;
  EXPECT_TRUE(first == nullptr);
  EXPECT_TRUE(first == again);
  EXPECT_FALSE(first == other);
  EXPECT_THROW(first->Tap(), MissingValue);
  EXPECT_THROW(List<int>()[0], MissingValue);
}

// Freed places are reused from the latest back: e takes the place of c, f that of a, and g goes to
// the end, which gives f b e d g.
TEST(OrderedMap, KeepsPlacesAndFillsTheLastFreedFirst) {
  OrderedMap<std::string, int> map{{"a", 1}, {"b", 2}, {"c", 3}, {"d", 4}};
  map["b"] = 20;
  map.Remove("a");
  map.Remove("c");
  map["e"] = 5;
  map["f"] = 6;
  map["g"] = 7;
  std::string order;
  for (auto& [key, value] : map) order += key;
  EXPECT_EQ(order, "fbedg");
  EXPECT_EQ(map.EntryAt(1).value, 20);
  EXPECT_THROW(map.At("a"), MissingValue);
  for (auto& [key, value] : map) {
    if (key == "f") {
      // Growing by a hundred entries in the middle of the loop must not move those already there,
      // since value still refers into the map. The loop then reaches the new ones too and empties
      // the map.
      for (int i = 0; i < 100; ++i) map["n" + std::to_string(i)] = i;
      EXPECT_EQ(value, 6);
    }
    // The key is copied because it lives in the entry that is being removed.
    map.Remove(std::string(key));
  }
  EXPECT_TRUE(map.Empty());
}
