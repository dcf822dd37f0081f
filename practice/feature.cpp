/*
 * Holds what the features have registered and passes incoming messages to them. Answers, Additions
 * and Feature fill three tables; Receive looks up the message's id, asks the answerers, recounts
 * the player and then checks whether anything was sent or a timer set. Did goes the other way and
 * tells the features what a player has done.
 */
#include "practice/feature.h"

#include "base/log.h"
#include "net/messages/all.h"
#include "practice/intercept.h"
#include "practice/numbers.h"

namespace practice {

namespace {
using Answer = std::function<bool(Guest&, std::string_view)>;
struct Answerers {
  std::vector<Answer> first;
  Answer final;
};
// Made at the first call, so features may register from static objects of other source files,
// whose order of construction isn't fixed. It is never deleted, so it also outlives them at exit.
auto& AllAnswers() {
  static auto& all = *new std::unordered_map<std::uint32_t, Answerers>;
  return all;
}
auto& AllAdditions() {
  static auto& all = *new std::map<const wire::Schema*, std::vector<std::function<void(Player&, void*)>>>;
  return all;
}
auto& AllFeatures() {
  static auto& all = *new std::vector<Moments>;
  return all;
}
}  // namespace

void Answers::Add(const wire::Schema& request, bool final, Answer answer) {
  Answerers& answerers = AllAnswers()[request.id];
  if (!final) return answerers.first.push_back(std::move(answer));
  // The exchange returns the earlier answer: an empty one means that this is the first, and
  // anything else stops the server.
  if (!std::exchange(answerers.final, std::move(answer))) return;
  std::fprintf(stderr, "two features of the practice server answer %s\n", request.name);
  std::abort();
}

void Additions::Add(const wire::Schema& type, std::function<void(Player&, void*)> add) {
  AllAdditions()[&type].push_back(std::move(add));
}
void Additions::Apply(const wire::Schema& type, Player& about, void* message) {
  for (const auto& add : AllAdditions()[&type]) base::Guarded("practice", [&] { add(about, message); });
}

void Did(Player& player, const Deed& deed) {
  if (deed.what == "SPEND") ++player.world->payments;
  if (player.character->begun && !player.Wanders()) Each(&Moments::deed, player, deed);
}

Feature::Feature(Moments moments) { AllFeatures().push_back(moments); }
const std::vector<Moments>& Features() { return AllFeatures(); }

// Empty for an unknown id.
static std::string_view NameOf(std::uint32_t id) {
#define MESSAGE(Type) &Type::schema,
  static constexpr const wire::Schema* all[] = {
#include "net/messages/all.inc"
  };
#undef MESSAGE
  for (const wire::Schema* type : all)
    if (type->id == id) return type->name;
  return {};
}

bool IsAnswered(std::uint32_t request) { return AllAnswers().contains(request); }

// The first answerer to return true ends the search; the final one runs when none did.
static void Ask(const Answerers& answerers, Guest& guest, std::string_view body) {
  for (const Answer& answer : answerers.first)
    if (answer(guest, body)) return;
  if (answerers.final) answerers.final(guest, body);
}

void Receive(Guest& guest, std::uint32_t id, std::string_view body) {
  World& world = *guest.world;
  if (NameOf(id).empty()) return guest.stream->Close();  // not a game: any web page may send something to this port
  // The upper 16 bits choose the side: 0x00200005 belongs to the accounts, 0x00210005 doesn't. A
  // message for the other side is dropped silently.
  const bool toAccounts = id >> 16 == 0x0020;
  if (toAccounts != guest.atAccounts) return;
  // Remembered from before the answer, as that may bring the player in or take it out; hence
  // guest.player is tested afresh below.
  const bool inWorld = guest.player;
  const auto before = guest.messagesSent + world.TimersSet();  // the answer may also be sent later, by a timer
  const int payments = world.payments;
  try {
    if (IsAnswered(id)) Ask(AllAnswers()[id], guest, body);
    if (guest.player) Recount(*guest.player);
  } catch (const std::exception& e) {
    base::LogOnce(base::LogLevel::Warning, std::string("a message was not answered: ") + e.what());
  }
  if (Charged && world.payments != payments) Charged(NameOf(id), id, body);
  if (guest.messagesSent + world.TimersSet() != before) return;
  if (!toAccounts && !inWorld && IsAnswered(id)) return;  // a late message from a player who has left
  const std::string name(NameOf(id));
  // The insert tells whether the name is new, so a name is reported once.
  if (!name.empty() && !MayStayUnanswered(name) && world.unanswered.insert(name).second)
    base::LogOnce(base::LogLevel::Info, "nobody answers " + name);
}

}  // namespace practice
