#pragma once
#include "practice/world.h"

// How a feature takes part. Its file lists the functions that answer messages, and what else it does:
//
//   void Say(Player& me, const PKS_CZ_CHAT& m) { … }
//   const Answers answers{Say};
//   const Feature wanderers{.started = MakeThem, .step = MoveThem};

namespace practice {

// A function that takes a Guest answers anybody, one that takes a Player only those who are in the world.
class Answers {
 public:
  template <class... Who, class... Message>
  Answers(void (*... answers)(Who&, const Message&)) {
    (Add(Message::messageId, [answers](Guest& guest, std::string_view body) { Call(answers, guest, body); }), ...);
  }

 private:
  using Answer = std::function<void(Guest&, std::string_view)>;
  static void Add(std::uint32_t id, Answer answer);
  template <class Message>
  static void Call(void (*answer)(Guest&, const Message&), Guest& guest, std::string_view body) {
    answer(guest, wire::Decode<Message>(body));
  }
  template <class Message>
  static void Call(void (*answer)(Player&, const Message&), Guest& guest, std::string_view body) {
    if (guest.player) answer(*guest.player, wire::Decode<Message>(body));
  }
};

struct Moments {
  void (*started)(World&) = nullptr;  // once, to fill the zones
  void (*step)(World&) = nullptr;
  void (*entersWorld)(Player&) = nullptr;  // after the first answers, before the first zone
  void (*arrives)(Player&) = nullptr;      // has loaded its zone, and sees nobody yet
  void (*leaves)(Player&) = nullptr;       // its zone
};

class Feature {
 public:
  Feature(Moments moments);
};

const std::vector<Moments>& Features();
void Receive(Guest& guest, std::uint32_t id, std::string_view body);  // never throws

}  // namespace practice
