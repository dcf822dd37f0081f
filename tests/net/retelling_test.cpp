// What the server tells once more after a lost connection, though it had arrived.
#include "net/retelling.h"

#include <gtest/gtest.h>

#include "net/messages/actors.h"
#include "net/messages/camps.h"
#include "net/messages/character.h"
#include "net/messages/chat.h"
#include "net/messages/combat.h"
#include "net/messages/teams.h"
#include "net/messages/world.h"

namespace {

// Each letter is a message; a small one says how somebody in the zone is, a digit who has got up again.
SocketData Message(char letter) {
  if (std::isdigit(static_cast<unsigned char>(letter))) return {PKS_ZC_REVIVE::messageId, std::string(1, letter)};
  const bool isOfTheZone = std::islower(static_cast<unsigned char>(letter));
  return {isOfTheZone ? PKS_ZC_CHARACTER_HP::messageId : PKS_ZC_CHAT::messageId, std::string(1, letter)};
}

struct Line {
  Retelling retelling;
  void Hear(std::string_view letters) {
    for (const char letter : letters) retelling.Heard(Message(letter));
  }
  std::string Return(std::string_view retold) {  // what is new of it
    retelling.Heard({PKS_ZC_OFFLINE_LOGIN::messageId, ""});
    for (const char letter : retold) EXPECT_TRUE(retelling.Holds(Message(letter)));
    EXPECT_FALSE(retelling.Holds({PKS_ZC_NEW_INSTANCE_ID::messageId, ""}));
    std::string missed;
    for (const SocketData& message : retelling.End()) missed += message.data;
    Hear(missed);
    retelling.Heard({PKS_ZC_NEW_INSTANCE_ID::messageId, ""});
    return missed;
  }
};

}  // namespace

TEST(Retelling, OnlyWhatWasMissedIsHandled) {
  constexpr struct {
    const char *heard, *retold, *missed;
  } kCases[] = {
      {"", "", ""},
      {"", "AB", "AB"},
      {"ABC", "", ""},
      {"ABC", "DE", "DE"},
      {"ABC", "BCDE", "DE"},
      {"ABC", "ABC", ""},
      {"AAB", "ABA", "A"},
      {"AB", "A", "A"},          // the team has gone once more; B was joining it
      {"AxByz", "xABC", "xC"},   // between them the zone goes on
      {"A2B3", "ABC", "C"},      // others have got up
      {"A21B3", "A1BC1", "C1"},  // the player, too
      {"AB2", "A", "A"},
  };
  for (const auto& [heard, retold, missed] : kCases) {
    Line line;
    line.Hear(heard);
    EXPECT_EQ(line.Return(retold), missed) << heard << ", then " << retold;
  }
}

// Others in the zone do something between the answer and the loss. The answer counts once all the same.
TEST(Retelling, IsRecognisedWhateverOthersDo) {
  for (const std::uint32_t news :
       {PKS_ZC_INTERACTION_BROADCAST::messageId, PKS_ZC_LEVELUP_BROADCAST::messageId, PKS_ZC_TEAM_MEMBER_HP::messageId,
        PKS_ZC_CHARACTER_CHANGEJOB_BROADCAST::messageId, PKS_ZC_CHANGE_TITLE::messageId}) {
    Line line;
    line.Hear("AB");
    line.retelling.Heard({news, ""});
    EXPECT_EQ(line.Return("BC"), "C") << news;
  }
}

TEST(Retelling, LastsFromTheReturnToTheNewInstance) {
  Line line;
  EXPECT_FALSE(line.retelling.Holds(Message('A')));
  line.Hear("AB");
  EXPECT_EQ(line.Return("BC"), "C");
  EXPECT_FALSE(line.retelling.Holds(Message('C')));
  EXPECT_EQ(line.Return("BCD"), "D") << "the line was lost again at once";
}
