// Requests that aren't repeated on a bad line: toggles undo themselves, and some requests cost something only at times.
#include "net/costs.h"

#include <gtest/gtest.h>

#include "config/world_types.h"
#include "net/answers.h"
#include "net/frame.h"
#include "net/messages/all.h"
#include "net/requests/world.h"

// Hands over the id and the encoded body, as NET::Costs judges a message in the form in which it
// is sent.
static bool Costs(const auto& request) {
  return NET::Costs({std::decay_t<decltype(request)>::messageId, wire::Encode(request)});
}

TEST(Costs, DependOnWhatARequestAsksFor) {
  using NET::GAME_REQ::ReviveType;
  // One message type serves both revivals, so the type number in its body decides whether it
  // costs.
  const auto revival = [](ReviveType type) { return PKS_CZ_REVIVE{.type = static_cast<int>(type)}; };
  EXPECT_TRUE(Costs(PKS_CZ_PET_MOUNTS{}));
  EXPECT_TRUE(Costs(PKS_CZ_EQUIP_TITLE{}));
  EXPECT_TRUE(Costs(revival(ReviveType::Immediately)));
  EXPECT_FALSE(Costs(revival(ReviveType::Home)));
  EXPECT_TRUE(Costs(PKS_CZ_OPEN_SHOP{.shoudongRefresh = true}));
  EXPECT_FALSE(Costs(PKS_CZ_OPEN_SHOP{}));
  EXPECT_TRUE(Costs(PKS_CZ_QUEST_WRAP{.targetType = PathTarget::WorldMap}));
  EXPECT_FALSE(Costs(PKS_CZ_QUEST_WRAP{.targetType = PathTarget::Npc}));
  EXPECT_TRUE(Costs(PKS_CC_CARD_BUY{}));
  EXPECT_FALSE(Costs(PKS_CZ_LEAVE_DUNGEON{}));
}

// Requests that cost something are held until their answer. Without a known answer they could be made twice.
TEST(Costs, EveryPaidRequestHasAKnownAnswer) {
  // Types that are excused from having a known answer. One that the client begins to send has to
  // leave this list, or nothing checks its answer.
  constexpr std::string_view kNeverMade[] = {"PKS_CC_CARD_SELL",
                                             "PKS_CZ_ADD_WONDERLAND_R_NUMBER",
                                             "PKS_CZ_EQUIP_INTENSIFY_REFINING",
                                             "PKS_CZ_EQUIP_RESET_REFINING",
                                             "PKS_CZ_MONSTERCARD_COMBIN",
                                             "PKS_CZ_USE_CAMP_SPEAKER"};
  // The list is built from all.inc, so a type that is added there is checked without a change
  // here.
  constexpr const wire::Schema* kAll[] = {
#define MESSAGE(type) &type::schema,
#include "net/messages/all.inc"
#undef MESSAGE
  };
  for (const wire::Schema* type : kAll) {
    // The body is empty, so this covers the types that cost something even then. Types whose price
    // hangs on a field are covered by the test above.
    const SocketData request(type->id, "");
    if (NET::Costs(request) && !std::ranges::count(kNeverMade, type->name))
      EXPECT_FALSE(NET::AnswersTo(*type, request).empty()) << type->name;
  }
}
