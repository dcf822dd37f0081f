/*
 * Checks the small tools the application is built on: singletons, events, timers, server time, the
 * log file, conversions and containers. Objects and listeners leave a trace as text or as a
 * counter, and the tests compare that trace to see what ran, in which order and how often. Time
 * comes from a clock moved by hand, so delays are exact and nobody waits. The singletons, timers
 * and events live outside the tests and are reached through static calls, not through objects the
 * tests own.
 */
#include "app/containers.h"
#include "app/convert_util.h"
#include "app/event_manager.h"
#include "app/extension.h"
#include "app/instance.h"
#include "app/log_system.h"
#include "app/memory_pool.h"
#include "app/refresh_timer.h"
#include "app/singleton.h"
#include "app/timer_manager.h"
#include "base/clock.h"
#include "base/log.h"
#include "base/text.h"
#include "temp_folder.h"

namespace {
struct TestManager : Singleton<TestManager> {
  int awakes = 0;
  void InitAwake() override { ++awakes; }
};
struct HungManager : CustomSingleton<HungManager> {
  int awakes = 0;
  void InitAwake() override { ++awakes; }
};
struct PlainManager : PlainSingleton<PlainManager> {
  int inits = 0;
  // Asks for the instance while it is being set up. This works only if the instance is registered
  // before Init runs, so the test guards that order as well.
  void Init() override { ++instance().inits; }
};
struct Plain {};
struct Notes : Tracked {
  std::string text;
  // The callback writes when it is called, not when it is made, and is bound to these notes as its
  // owner.
  auto Write(std::string s) {
    return Bind(this, [this, s] { text += s; });
  }
};
}  // namespace

TEST(Singletons, MadeOnceAndAgainAfterTheirScene) {
  auto& manager = TestManager::inst();
  EXPECT_EQ(manager.object->name, "TestManager");
  EXPECT_EQ(&TestManager::inst(), &manager);
  EXPECT_EQ(manager.awakes, 1);
  // A second component added by hand must not take the place of the first.
  Object::Make("another")->Add<TestManager>();
  EXPECT_EQ(&TestManager::inst(), &manager);
  Destroy(manager.object);
  EXPECT_NE(&TestManager::inst(), &manager);

  // This kind doesn't create its own object: it stays empty until there is a Managers object below
  // GameManager, and is then added to that.
  EXPECT_FALSE(HungManager::inst());
  auto managers = Object::Make("Managers", Object::Make("GameManager"));
  EXPECT_EQ(HungManager::inst()->object, managers);
  EXPECT_EQ(HungManager::inst()->awakes, 1);
  EXPECT_EQ(PlainManager::instance().inits, 1);
}

TEST(Singletons, RegistryByType) {
  EXPECT_FALSE(Instance::Get<TestManager>());
  Ptr<TestManager> a = Object::Make("a")->Add<TestManager>(), b = Object::Make("b")->Add<TestManager>();
  // With false an entry is set only if the type has none, so a stays through the next two calls.
  // With true, b replaces it.
  Instance::Set(a, false);
  Instance::Set(b, false);
  Instance::Create(b);
  EXPECT_EQ(Instance::Get<TestManager>(), a);
  Instance::Set(b, true);
  EXPECT_EQ(Instance::Get<TestManager>(), b);
  // A plain type is made at the first Get and kept, whereas the component type above gave nothing
  // until it was set.
  auto plain = Instance::Get<Plain>();
  EXPECT_EQ(Instance::Get<Plain>(), plain);
  // Drops the plain objects but leaves the components registered.
  Instance::CleanLogic();
  EXPECT_FALSE(Instance::IsHave<Plain>());
  EXPECT_TRUE(Instance::IsHave<TestManager>());
}

TEST(Events, ListenersComeAndGo) {
  // Static, because the member functions of a local struct can't use the ordinary variables of the
  // function around it.
  static std::string heard;
  struct Listener : Tracked {
    void Hear(const std::any& code) { heard += std::to_string(std::any_cast<int>(code)); }
    // Removes itself while the event is being dispatched. The listeners after it must still be
    // called.
    void HearOnce(const std::any&) {
      heard += "once";
      EventManager::RemoveListener("E", Bind(this, &Listener::HearOnce));
    }
  } listener;
  EventManager::Dispatch("E", 1);
  EXPECT_FALSE(EventManager::HasListener("E"));
  EventManager::AddListener("E", Bind(&listener, &Listener::HearOnce));
  EventManager::AddListener("E", Bind(&listener, &Listener::Hear));
  // Added twice on purpose: a listener is called once per registration, and each removal takes
  // away one. The first dispatch gives "once", "1", "1" and the second "2", together "once112".
  EventManager::AddListener("E", Bind(&listener, &Listener::Hear));
  EventManager::Dispatch("E", 1);
  EventManager::RemoveListener("E", Bind(&listener, &Listener::Hear));
  EventManager::Dispatch("E", 2);
  EXPECT_EQ(heard, "once112");
  EventManager::RemoveListener("E", Bind(&listener, &Listener::Hear));
  EventManager::Dispatch("E", 3);
  EXPECT_EQ(heard, "once112");
  // The event stays known even when its last listener has gone, unlike one that was merely
  // dispatched.
  EXPECT_TRUE(EventManager::HasListener("E"));
  EventManager::Init();
  // A second Init must not add the definitions again.
  EventManager::Init();
  EXPECT_EQ(EventManager::GetEventDefDict().size(), 16u);
}

TEST(Timers, EveryKind) {
  ManualClock clock;
  Clock::Use(&clock);
  Notes notes;
  // Moves the clock, runs a single update and hands back what the timers wrote, leaving the notes
  // empty for the next step.
  auto pass = [&](double seconds) {
    clock.Advance(seconds);
    TimerManager::Update();
    return std::exchange(notes.text, "");
  };
  // A timer needs a name, and its time must not be negative.
  EXPECT_FALSE(TimerManager::AddTimer("", 1, notes.Write("x")));
  EXPECT_FALSE(TimerManager::AddTimer("a", -1, notes.Write("x")));
  TimerManager::AddTimer("now", 0, notes.Write("n"));
  TimerManager::AddTimerRepeat("often", 2, notes.Write("r"));
  // The callback receives what is left: 2 at the first update, then 1, then 0.
  TimerManager::AddTimerCount("count", 2, Bind(&notes, [&](int n) { notes.text += std::to_string(n); }));
  EXPECT_TRUE(TimerManager::IsHaveTimer("now"));
  // A new timer joins the running ones at the next update, and until then it can't be destroyed.
  EXPECT_FALSE(TimerManager::Destroy("now"));  // not running yet
  EXPECT_EQ(pass(0), "n2");
  EXPECT_TRUE(TimerManager::IsRunning("now"));  // until the next update
  EXPECT_EQ(pass(1.5), "1");
  EXPECT_FALSE(TimerManager::IsRunning("now"));
  // Now it is 8.5 seconds. Several rounds of two seconds have passed, but the timer fires once and
  // counts on from here: nothing at 9.5, the next round at 10.5.
  EXPECT_EQ(pass(7), "r0");  // missed rounds are not made up
  EXPECT_EQ(pass(1), "");
  EXPECT_EQ(pass(1), "r");

  TimerManager::AddDelayTimer("late", 1, notes.Write("d"));
  // The same name doesn't replace the waiting timer; both run. A negative delay is accepted here,
  // unlike in AddTimer, and this one runs an update earlier.
  TimerManager::AddDelayTimer("late", -1, notes.Write("!"));
  EXPECT_EQ(pass(1), "!");
  EXPECT_EQ(pass(0.1), "d");
  // The exception must not leave Update, and the timer that threw has to be gone two updates
  // later.
  TimerManager::AddTimerRepeat("bad", 0, Bind(&notes, [] { throw std::runtime_error("oops"); }));
  pass(0);
  pass(0);
  EXPECT_FALSE(TimerManager::IsHaveTimer("bad"));
  // Clears the timers from within one of them. The repeating timer still gets its turn in this
  // update and is silent in the next.
  TimerManager::AddDelayTimer("clear", 0, Bind(&notes, [] { TimerManager::ClearTimer(); }));
  EXPECT_EQ(pass(9), "r");
  EXPECT_EQ(pass(9), "");
}

TEST(Clocks, ServerTime) {
  ManualClock clock;
  Clock::Use(&clock);
  using namespace RefreshTimer;
  // Before the first Sync the local time is used.
  EXPECT_EQ(GetSyncTime(), DateTime::Now());
  // The second time is the one that counts: 05:00:00 and 90 seconds make 05:01:30.
  Sync("2020-01-01 04:00:00", "2020-01-01 05:00:00");
  Sync("2020-01-01 04:00:00", "%");  // no date: the clock stays
  clock.Advance(90);
  EXPECT_EQ(GetSyncTime().ToString(), "2020-01-01 05:01:30");
  // Setting the wall clock back by three hours must not show, because the synchronised time goes
  // on by the time elapsed.
  clock.unixTicks -= TimeSpan::FromHours(3).ticks;  // another time zone, or somebody has set it
  EXPECT_EQ(GetSyncTime().ToString(), "2020-01-01 05:01:30");
  EXPECT_EQ(GetBeijingTime(0), DateTime(1970, 1, 1, 8));
  EXPECT_EQ(GetDateTime(1), DateTime(1970, 1, 1, 0, 0, 1));
  // Here the fraction is cut off towards zero, so -1.9 gives -1. GetCurTimestamp rounds halves to
  // the even number instead: 2.5 gives 2 and 3.5 gives 4.
  EXPECT_EQ(GetUnixTimeStampSeconds(GetCurUnixTimeStamp(0).AddSeconds(-1.9)), "-1");
  EXPECT_EQ(GetCurTimestamp(GetCurUnixTimeStamp(0).AddSeconds(2.5)), "2");
  EXPECT_EQ(GetCurTimestamp(GetCurUnixTimeStamp(0).AddSeconds(3.5)), "4");
  // This one counts in milliseconds.
  EXPECT_EQ(GetUnixTimeStamp(GetCurUnixTimeStamp(7)), 7000u);
}

TEST(LogFile, LinesAndRewind) {
  TempFolder folder;
  std::string path = folder.path + "/System.Log";
  std::ofstream(path) << "old";
  LogSystem::Init(path, true, false, 2);
  LogSystem::TraceFile("a");
  // A line equal to the one before is not written again.
  LogSystem::TraceFile("a");
  LogSystem::TraceFile("b");
  LogSystem::LogWarning("text ", 5, "");
  LogSystem::TraceFile("c");
  LogSystem::TraceFile("d");
  std::stringstream text;
  text << std::ifstream(path).rdbuf();
  // The writer has gone back to the start of the file: "d" has taken the place of "a", and the
  // later lines are still behind it.
  EXPECT_TRUE(text.str().starts_with("d\nb\n[Warn ")) << text.str();
  EXPECT_TRUE(text.str().ends_with("]text 5\nc\n")) << text.str();
  EXPECT_TRUE(LogSystem::StringBuilder(7, {}).starts_with("[Error "));
}

TEST(LogFile, TakesEveryLineOfTheLogOnce) {
  TempFolder folder;
  std::string path = folder.path + "/System.Log";
  LogSystem::Init(path, true, true, 256);
  LogWarning("of the engine");
  // Reaches the file by its own path and could come back through the log as well, so the test
  // counts the lines.
  LogSystem::LogWarning("of the start");
  // The first flag is false now, so nothing more may reach the file.
  LogSystem::Init(path, false, true, 256);
  LogWarning("too late");
  std::stringstream text;
  text << std::ifstream(path).rdbuf();
  const auto lines = Split(text.str(), "\n", EmptyParts::Drop);
  ASSERT_EQ(lines.size(), 2u) << text.str();
  EXPECT_TRUE(lines[0].starts_with("[Warn ") && lines[0].ends_with("]of the engine")) << lines[0];
  EXPECT_TRUE(lines[1].rfind("[Warn ") == 0 && lines[1].ends_with("]of the start")) << lines[1];
}

TEST(ConvertUtil, BadTextsReadAsNothing) {
  namespace C = ConvertUtil;
  // Only " 42 " and the character '7' count, which makes 49. A decimal point, a number beyond int,
  // an empty text and a letter each give 0.
  EXPECT_EQ(C::ToInt(" 42 ") + C::ToInt("4.0") + C::ToInt("2147483648") + C::ToInt("") + C::ToInt('7') + C::ToInt('a'),
            49);
  // 1e39 is too large for a float and reads as 0, like a text that is no number.
  EXPECT_EQ(C::ToFloat("1.5e2") + C::ToFloat("abc") + C::ToFloat("1e39"), 150);
  EXPECT_TRUE(C::ToBool(" TRUE ") && !C::ToBool("1"));
  enum class Mode { Extern, Resource, DB };
  auto mode = [](std::string_view text) {
    return C::ToEnum<Mode>(text, {{"Extern", Mode::Extern}, {"Resource", Mode::Resource}, {"DB", Mode::DB}});
  };
  EXPECT_EQ(mode("DB"), Mode::DB);
  // A number is accepted too and picks by value: Resource is 1. Names have to match in case, or it
  // throws.
  EXPECT_EQ(mode("1"), Mode::Resource);
  EXPECT_ANY_THROW(mode("db"));
  // The hidden bone comes first among the children, so finding the other one shows that inactive
  // objects are skipped.
  auto root = Object::Make("root"), hidden = Object::Make("bone", root), bone = Object::Make("bone", root);
  hidden->SetActive(false);
  EXPECT_EQ(C::GetChild("bone", root), bone);
  // If no child has the name, the root itself comes back, not an empty pointer.
  EXPECT_EQ(C::GetChild("none", root), root);
  EXPECT_EQ(C::GetChildContanisName("on", root), bone);
  // One function makes the key of each item, the other its value as text, which is converted to a
  // number. The missing "k9" reads as 0, so the sum is 7.
  auto stat = C::ToStat(
      std::vector{3, 4}, [](int i) { return "k" + std::to_string(i); }, [](int) { return "7"; });
  EXPECT_EQ(stat["k3"] + stat["k9"], 7);
}

TEST(Containers, RingAndOrderedDictionary) {
  DbNode<int> ring;
  // An empty ring answers with 0 instead of failing, and so does a position past the end.
  EXPECT_EQ(ring.Next(1) + ring.GetItemAt(0), 0);
  for (int i : {1, 2, 3}) ring.Append(i);
  EXPECT_EQ(ring.Next(3), 1);
  EXPECT_EQ(ring.Prev(1), 3);
  EXPECT_EQ(ring.GetItemAt(3), 0);
  // The others keep their order, so 1, 2, 3 becomes 3, 1, 2.
  ring.MoveToHead(3);
  EXPECT_EQ(ring.GetItemAt(0) * 100 + ring.GetItemAt(1) * 10 + ring.GetItemAt(2), 312);
  DictionaryEx<std::string, int> map;
  map.Add("a", 1);
  map.Add("b", 2);
  // A new value for an existing key keeps its place; removing and adding the key moves it to the
  // end.
  map.Set("a", 3);
  EXPECT_EQ(map.At(0).second, 3);
  EXPECT_ANY_THROW(map.Add("a", 1));
  map.Remove("a");
  map.Add("a", 1);
  EXPECT_EQ(map.At(1).first, "a");
}

namespace {
// Writes down its own life: the type at Build, a plus for each Activate and a minus for each
// Deactivate.
struct Spark : IPoolObject {
  std::string life;
  void Build(const std::string& type) override { life = type; }
  void Activate() override { life += "+"; }
  void Deactivate() override { life += "-"; }
};
}  // namespace

TEST(Containers, PoolOfComponents) {
  MemoryPool<Spark> pool;
  auto root = Object::Make("root");
  pool.Create(root, "s", 0);
  EXPECT_FALSE(pool.NewAble());
  std::vector<Ptr<Spark>> sparks;
  for (int i = 0; i < 5; ++i) sparks.push_back(pool.NewItem());
  EXPECT_EQ(root->ChildCount(), 5);
  pool.RemoveItem(sparks[2].Get());
  EXPECT_EQ(pool.Active().size(), 4u);
  // The returned item is used before new ones are made. Its life reads "s+-+": built once,
  // activated twice.
  EXPECT_EQ(pool.NewItem(), sparks[2]);
  EXPECT_EQ(sparks[2]->life, "s+-+");
  // All five are in use now, so the pool has to grow, and it does so by five at once.
  pool.NewItem();
  EXPECT_EQ(root->ChildCount(), 10);
  auto stranger = Object::Make("x", root);
  // The pool didn't make this one, so it destroys it instead of keeping it: the children go from
  // 11 back to 10.
  pool.RemoveItem(stranger->Add<Spark>().Get());
  EXPECT_EQ(root->ChildCount(), 10);
}

TEST(Extension, FiltersLists) {
  EXPECT_EQ(Extension::IOSWhere(std::vector{1, 2, 3, 4}, [](int i) { return i % 2 == 0; }), (std::vector{2, 4}));
}

namespace {
struct Offer {
  int id = 0, price = 0;
  std::string name;
  // The list of names and members by which the converter finds its way, as the language offers no
  // such list at run time.
  static constexpr auto Fields() {
    using ConvertUtil::Field;
    return std::tuple(Field{"id", &Offer::id}, Field{"price", &Offer::price}, Field{"name", &Offer::name});
  }
};
struct Receipt {
  std::string name;
  // A float here but an int in Offer. The starting values of -1 show which fields were left alone.
  float price = -1;
  int count = -1, id = -1;
  static constexpr auto Fields() {
    using ConvertUtil::Field;
    return std::tuple(Field{"name", &Receipt::name}, Field{"price", &Receipt::price}, Field{"count", &Receipt::count},
                      Field{"id", &Receipt::id});
  }
};
}  // namespace

TEST(ConvertUtil, FieldsMeetByNameAndType) {
  Receipt receipt;
  ConvertUtil::CopyFieldsTo(Offer{7, 30, "cake"}, receipt);
  // id and name agree in name and type and are copied, whatever their order. price differs in type
  // and count has no counterpart, so both stay at -1.
  EXPECT_EQ(std::tuple(receipt.id, receipt.name, receipt.price, receipt.count), std::tuple(7, "cake", -1, -1));
  EXPECT_EQ(*ConvertUtil::GetFieldByName(receipt, "price").value().type, typeid(float));
  // Names have to match in case; an unknown one gives an empty result.
  EXPECT_FALSE(ConvertUtil::GetFieldByName(receipt, "Price"));
}

TEST(ConvertUtil, WalksSequences) {
  const std::string letters = "abcdefg";
  std::string seen;
  const auto note = [&](auto& group) { seen += std::string(group.begin(), group.end()) + " "; };
  // Only full groups are passed on: with seven letters in threes, the "g" left over is dropped.
  ConvertUtil::ForEachArrayPair(letters, 3, note);
  ConvertUtil::ForEachWithIndex(letters.substr(5), [&](char letter, int i) { seen += letter + std::to_string(i); });
  EXPECT_EQ(seen, "abc def f0g1");
  // A group size of 0 is refused, since it would never get through the letters.
  EXPECT_THROW(ConvertUtil::ForEachArrayPair(letters, 0, note), std::out_of_range);
}

TEST(Timers, AreClearedByTheBeginningOfTheirNames) {
  // "carpet" contains the prefix but doesn't begin with it, so it has to survive.
  for (auto name : {"pet1", "pet2", "carpet"}) TimerManager::AddTimer(name, 60, [] {});
  // Lets the new timers join the running ones before they are cleared; the second update then
  // completes the removal.
  TimerManager::Update();
  TimerManager::ClearTimerWithPrefix("pet");
  TimerManager::Update();
  for (auto [name, left] : {std::pair{"pet1", false}, {"pet2", false}, {"carpet", true}})
    EXPECT_EQ(TimerManager::IsHaveTimer(name), left) << name;
}
