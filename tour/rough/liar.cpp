// Between the practice server and the game: changes, delays, doubles and drops messages, and adds its own.
#include "base/format.h"
#include "base/log.h"
#include "net/messages/all.h"
#include "practice/intercept.h"
#include "tour/rough/forger.h"
#include "tour/rough/rough.h"
#include "tour/servers.h"

namespace tour {
namespace {

using MessageType = const wire::Schema*;

// The types of one feature stand together.
constexpr MessageType kReceived[] = {
#define HANDLER(owner, name, message) &message::schema,
#include "net/handlers.inc"
#undef HANDLER
};
constexpr int kReceivedCount = std::size(kReceived);

// With these the player is somewhere else, and its chapter is over.
constexpr MessageType kUprooting[] = {
    &PKS_ZC_ENTER_WORLD::schema,   &PKS_ZC_LEAVE_WORLD::schema,      &PKS_ZC_BACK_TO_BARRACK::schema,
    &PKS_ZC_ENTER_ZONE::schema,    &PKS_ZC_ENTER_OTHER_ZONE::schema, &PKS_ZC_AnotherSiteLogin::schema,
    &PKS_ZC_OFFLINE_LOGIN::schema, &PKS_ZC_NEW_INSTANCE_ID::schema,  &PKS_ZC_ENTER_DUNGEON::schema,
    &PKS_BC_USER_LOGIN::schema,    &PKS_BC_CREATE_CHARACTER::schema, &PKS_BC_TO_ZONE::schema};

struct LateAnswer {
  double due;
  MessageType type;
  std::string body;
};

struct Liar {
  Forger forger;
  // While speaking is set, Meddle returns at once, so the liar's own messages are neither changed
  // again nor learnt from as true ones.
  bool lying = false, speaking = false;
  practice::Guest listener;  // only its stream
  std::vector<int> recent;   // places in kReceived, of the last types that were really sent
  std::vector<LateAnswer> late;
  int next = 0;  // all types have their turn
} g_liar;

bool Uproots(MessageType type) { return std::ranges::count(kUprooting, type) > 0; }

// The game would call whatever address it is given.
template <class Message>
void StayOnThisMachine(MessageType type, std::string& body) {
  if (type != &Message::schema) return;
  auto message = wire::Decode<Message>(body);
  message.ip = "127.0.0.1";
  message.port = OneIn(4) ? AnyOf(std::array{-1, 0, 1}) : ServerWorld().zonePort;
  body = wire::Encode(message);
}

void Speak(MessageType type, std::string_view body) {
  g_liar.speaking = true;
  g_liar.listener.Send(type->id, body);
  g_liar.speaking = false;
}

bool Lie(MessageType type, std::string body) {
  constexpr std::size_t Longest = 32000;
  // Both rewrites come before the length is judged and the message is sent, so a distorted or
  // invented address is replaced on every way through here.
  StayOnThisMachine<PKS_BC_TO_ZONE>(type, body);
  StayOnThisMachine<PKS_ZC_ENTER_OTHER_ZONE>(type, body);
  if (body.size() > Longest || !g_liar.listener.stream) return false;
  LogInfo(Format("lie: {0}, {1} bytes", type->name, static_cast<int>(body.size())));
  Speak(type, body);
  return true;
}

void NoteAsRecent(int place) {
  constexpr std::size_t Most = 10;
  // Erasing first keeps each place in the list once, the latest at the end. With ten in it, noting
  // one of them again only moves it; noting an eleventh drops the front one.
  std::erase(g_liar.recent, place);
  g_liar.recent.push_back(place);
  if (g_liar.recent.size() > Most) g_liar.recent.erase(g_liar.recent.begin());
}

// Sees a message on its way to the game. True means that the original is held back; false lets it
// pass, as with types that aren't in kReceived.
bool Meddle(practice::Guest& to, std::uint32_t id, std::string_view body) {
  const int place = static_cast<int>(std::ranges::find(kReceived, id, &wire::Schema::id) - kReceived);
  if (g_liar.speaking || place == kReceivedCount) return false;
  const MessageType type = kReceived[place];
  // Lies and late answers have no connection of their own: they go out on the stream that was last
  // heard here.
  g_liar.listener.stream = to.stream;
  const bool differsEachTime = type == &PKS_BC_TO_ZONE::schema;  // a port and a secret: no seed would play them again
  // Has to run before NoteAsRecent, or every type would count as recent. One that keeps coming is
  // learnt from only about one time in eight.
  if (!differsEachTime && (std::ranges::count(g_liar.recent, place) == 0 || OneIn(8))) g_liar.forger.Learn(*type, body);
  NoteAsRecent(place);
  if (!g_liar.lying) return false;

  enum Fate { Distorted, AlsoDistorted, Late, Doubled, Never, Count };
  // Count is 5, so the draw is from 0 to 9: two in ten are distorted, one each is late, doubled or
  // dropped, and 5 to 9 pass untouched. A doubled one passes now and is sent again later.
  const int fate = Luck().Index(0, 2 * Count);
  if (fate == Distorted || fate == AlsoDistorted) Lie(type, g_liar.forger.Distort(*type, body));
  if (fate == Late || fate == Doubled)
    g_liar.late.push_back({TheStage().clock.seconds + Luck().RangeFloat(0, OneIn(3) ? 8 : 1), type, std::string(body)});
  if (fate == Never) LogInfo(std::string("never: ") + type->name);
  return fate != Doubled && fate < Count;
}

// Mostly what concerns the screens that are open: what has just been said, and its neighbours.
MessageType AnyType() {
  constexpr int Neighbours = 10;
  if (g_liar.recent.empty() || OneIn(3)) return kReceived[g_liar.next++ % kReceivedCount];
  // Neighbours past either end are clamped: place 3 with -10 aside gives 0.
  const int aside = OneIn(2) ? 0 : Luck().Range(-Neighbours, Neighbours);
  return kReceived[std::clamp(AnyOf(g_liar.recent) + aside, 0, kReceivedCount - 1)];
}

}  // namespace

void BeginListening() {
  practice::Intercept = Meddle;
  g_liar.next = Luck().Index(0, kReceivedCount);
  for (const char* name : {"Card", "Zone", "Stage", "Quest", "Skill", "Pet", "Monster", "Job"})
    if (const auto& rows = ServerWorld().tables[name].rows; !rows.empty())
      for (int i = 0; i < 20; ++i) g_liar.forger.LearnId(AnyOf(rows).Id());
}

void SetLying(bool lying) { g_liar.lying = lying && TheStage().options.rough == Rough::Lies; }
bool IsLying() { return g_liar.lying; }

void TellLies(int count, Daring daring) {
  if (!g_liar.lying) return;
  // A type that would uproot the player still uses up one of the count, so fewer lies than asked
  // for may go out.
  for (; count > 0; --count)
    if (const MessageType type = AnyType(); !Uproots(type) || daring == Daring::GoesAnywhere)
      Lie(type, g_liar.forger.Invent(*type));
}

void SendLateAnswers() {
  // Speak runs inside erase_if, so nothing may be added to the list meanwhile: Meddle returns
  // before its push_back while speaking is set.
  std::erase_if(g_liar.late, [](const LateAnswer& answer) {
    if (answer.due > TheStage().clock.seconds) return false;
    LogInfo(std::string("late: ") + answer.type->name);
    Speak(answer.type, answer.body);
    return true;
  });
}

// Without this, answers held back on one connection would go out on the next, as they don't
// remember their stream.
void ForgetLateAnswers() { g_liar.late.clear(); }

bool Forge(const std::string& name) {
  // The name has to be one of AllReceivedTypes, since what find returns is dereferenced at once.
  const MessageType type = *std::ranges::find(kReceived, name, &wire::Schema::name);
  const auto guests = ServerWorld().Guests();
  // The stream last heard may belong to a connection that is gone, so a guest must still have the
  // same one.
  const auto listens = [](auto* player) { return player->guest && player->guest->stream == g_liar.listener.stream; };
  return IsOnline() && std::ranges::any_of(guests, listens) && Lie(type, g_liar.forger.Invent(*type));
}

std::set<std::string> AllReceivedTypes() {
  std::set<std::string> names;
  for (MessageType type : kReceived) names.insert(type->name);
  return names;
}

}  // namespace tour
