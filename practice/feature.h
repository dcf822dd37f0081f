#pragma once
#include "base/callback.h"
#include "practice/world.h"

// How a feature takes part: its file lists the functions that answer messages, what it adds to the messages of others,
// and what else it does. README.md has an example.

namespace practice {

struct Numbers;

// A function that takes a Guest answers anybody, one that takes a Player only those who are in the world. Each message
// has one such function. Functions that return a bool are called before it, and return true if they have handled the
// request: that is how a feature takes over a shared request for its own dungeons, items or people.
class Answers {
 public:
  template <class... Result, class... Who, class... Message>
  Answers(Result (*... answers)(Who&, const Message&)) {
    (Add(Message::schema, std::is_void_v<Result>,
         [answers](Guest& guest, std::string_view body) { return Call(answers, guest, body); }),
     ...);
  }

 private:
  static void Add(const wire::Schema& request, bool final, std::function<bool(Guest&, std::string_view)> answer);
  template <class Result, class Who, class Message>
  static bool Call(Result (*answer)(Who&, const Message&), Guest& guest, std::string_view body) {
    Who* who = nullptr;
    if constexpr (std::is_same_v<Who, Guest>) who = &guest;
    else who = guest.player;
    if (!who) return true;
    if constexpr (std::is_void_v<Result>) answer(*who, wire::Decode<Message>(body));
    else return answer(*who, wire::Decode<Message>(body));
    return true;
  }
};

// What a feature adds to another feature's message about a player: `void AddMails(Player&, PKS_ZC_ENTER_WORLD&)`. The
// sender passes the message through Completed.
class Additions {
 public:
  template <class... Message>
  Additions(void (*... adds)(Player&, Message&)) {
    (Add(Message::schema, [adds](Player& about, void* message) { adds(about, *static_cast<Message*>(message)); }), ...);
  }
  static void Apply(const wire::Schema& type, Player& about, void* message);

 private:
  static void Add(const wire::Schema& type, std::function<void(Player&, void*)> add);
};
template <class Message>
Message Completed(Player& about, Message message) {
  Additions::Apply(Message::schema, about, &message);
  return message;
}

// A player's deed, for quests, daily activity and other features that count them. README.md lists all deeds.
struct Deed {
  std::string_view what;
  int id = 0;
  std::string_view name;
  int count = 1;
};
void Did(Player& player, const Deed& deed);  // ignores the company, and characters that are just being made

// A feature names them in this order.
struct Moments {
  void (*started)(World&) = nullptr;  // once, to fill the zones
  void (*step)(World&) = nullptr;
  void (*created)(Player&) = nullptr;    // what every character begins with, including the veteran and the company
  void (*veteran)(Player&) = nullptr;    // after that: the feature's share of the veteran's belongings
  void (*companion)(Player&) = nullptr;  // the same for each of the company, at every start of the server
  void (*newDay)(Player&) = nullptr;     // at five in the morning or the first visit after it; also before `veteran`
  void (*numbers)(Player&, Numbers&) = nullptr;  // what the feature adds to life, attack and power
  void (*deed)(Player&, const Deed&) = nullptr;
  void (*entersWorld)(Player&) = nullptr;  // after the first answers, before the first zone
  void (*playsOn)(Player&) = nullptr;      // returns to a server that has been restarted
  void (*looks)(Player&) = nullptr;        // is about to be told who is in its zone
  void (*arrives)(Player&) = nullptr;      // has loaded the zone, and sees them
  void (*leaves)(Player&) = nullptr;       // its zone
  void (*leavesWorld)(Player&) = nullptr;
};

class Feature {
 public:
  Feature(Moments moments);
};

const std::vector<Moments>& Features();

// Calls this function of every feature. An exception in one of them doesn't stop the others.
template <class Moment, class... Arguments>
void Each(Moment Moments::*moment, Arguments&... arguments) {
  for (const Moments& feature : Features())
    if (feature.*moment) base::Guarded("practice", [&] { (feature.*moment)(arguments...); });
}

void Receive(Guest& guest, std::uint32_t id, std::string_view body);  // never throws
bool IsAnswered(std::uint32_t request);                               // whether any feature answers it
bool MayStayUnanswered(std::string_view request);                     // by its name: see unanswered.cpp

}  // namespace practice
