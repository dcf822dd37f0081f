/*
 * Decides which received messages can count as the answer to a request. AnswersTo gathers the
 * candidate ids, first by comparing message names and then from the pairs in kOthers. MayAnswer
 * looks into the bodies of one request and one message, and turns the message down when it tells
 * of another player or another subject. The tables are constant and nothing is kept between calls,
 * but the checks read the player's ids and the camp's building quest as they are at that moment.
 */
#include "net/answers.h"

#include "features/quests/quest_manager.h"
#include "net/costs.h"
#include "net/frame.h"
#include "net/messages/all.h"
#include "net/wire.h"
#include "player/player.h"

namespace NET {
namespace {

// Each HANDLER line of handlers.inc becomes the address of that message's schema. Only messages
// with a handler can therefore be found by name; other answers need a row in kOthers.
constexpr const wire::Schema* kReceived[] = {
#define HANDLER(owner, name, message) &message::schema,
#include "net/handlers.inc"
#undef HANDLER
};

// Most answers are named like their requests. These aren't; some requests can be answered in several ways.
struct Pair {
  std::uint32_t request, answer;
};
// Takes the ids from the message types, so a misspelled message in the table below doesn't
// compile.
template <class Request, class Answer>
constexpr Pair Gets{Request::messageId, Answer::messageId};
// These rows add to the matches by name and don't replace them. A request may stand in several
// rows, and all of its answers are collected: PKS_CZ_EQUIP_TITLE has three, two for a changed
// title and one for a failure.
constexpr Pair kOthers[] = {
    // the world and its dungeons
    Gets<PKS_CZ_ZONE_CHANGECHANNEL, PKS_ZC_CHANGECHANNEL>,
    Gets<PKS_CZ_MOVE_ZONE, PKS_ZC_ENTER_ZONE>,
    Gets<PKS_CZ_CHOOSE_MAP, PKS_ZC_ENTER_ZONE>,
    Gets<PKS_CZ_FOLLOW_CAPTAIN, PKS_ZC_ENTER_ZONE>,
    Gets<PKS_CZ_QUEST_WRAP, PKS_ZC_ENTER_ZONE>,
    Gets<PKS_CZ_QUEST_WRAP, PKS_ZC_CAMPBATTLE_NOTOPEN>,
    Gets<PKS_CZ_CHARACTER_TRIGGER, PKS_ZC_INTERACTION>,
    Gets<PKS_CZ_CHARACTER_TRIGGER, PKS_ZC_ENTER_ZONE>,
    Gets<PKS_CZ_LEAVE_DUNGEON, PKS_ZC_ENTER_ZONE>,
    Gets<PKS_CZ_LEAVE_BATTLE_ZONE, PKS_ZC_ENTER_ZONE>,
    Gets<PKS_CZ_INTERACTION, PKS_ZC_ENTER_ZONE>,
    Gets<PKS_CZ_ENTER_FAMILY_DUNGEON, PKS_ZC_ENTER_DUNGEON>,
    Gets<PKS_CZ_ENTER_TEAM_BOSS_DUNGEON, PKS_ZC_ENTER_DUNGEON>,
    Gets<PKS_CZ_LEAVE_FAMILY_DUNGEON, PKS_ZC_ENTER_ZONE>,
    Gets<PKS_CZ_LEAVE_FAMILY_DUNGEON, PKS_ZC_FAMILY_DUNGEON_LEAVE_REWARD>,
    Gets<PKS_CZ_QUICK_FINISH_DUNGEON, PKS_ZC_DUNGEON_REWARD>,
    Gets<PKS_CZ_DUNGEON_LOTTERY, PKS_ZC_DUNGEON_LOTTERY_REWARD>,
    Gets<PKS_CZ_RESET_PRAYER, PKS_ZC_WONDERLAND_PRAYER>,
    Gets<PKS_CZ_GET_PRAYER_REWARD, PKS_ZC_GET_PRAYER>,
    // quests and skills
    Gets<PKS_CZ_ITEM_USE, PKS_ZC_USE_TREASURE>,
    Gets<PKS_CZ_QUEST_COMPLETE, PKS_ZC_INTERACTION_UIOPEN>,
    Gets<PKS_CZ_QUEST_COMPLETE, PKS_ZC_ACQUISITION_TASK>,
    Gets<PKS_CZ_REFRESH_DAILY_QUEST_STARS, PKS_ZC_QUEST>,
    Gets<PKS_CZ_QUICK_REFRESH_DAILY_QUEST_STARS, PKS_ZC_QUEST>,
    Gets<PKS_CZ_GET_ACTIVITY_TREASURE_TASK, PKS_ZC_QUEST>,
    Gets<PKS_CZ_SKILLBOTTON, PKS_ZC_SKILL_LIST>,
    Gets<PKS_CZ_EQUIP_TITLE, PKS_ZC_UPDATE_TITLE>,
    Gets<PKS_CZ_EQUIP_TITLE, PKS_ZC_CHANGE_TITLE>,
    Gets<PKS_CZ_EQUIP_TITLE, PKS_ZC_EQUIP_TITLE_FAILED>,
    // pets and cards
    Gets<PKS_CZ_PET_BUY, PKS_ZC_PetBuy>,
    Gets<PKS_CZ_PET_HATCH, PKS_ZC_PetHatch>,
    Gets<PKS_CZ_PetGetResource, PKS_ZC_PetResource>,
    Gets<PKS_CZ_PetGetResource, PKS_ZC_PetResourcesList>,
    Gets<PKS_CZ_AbilityBookOpen, PKS_ZC_AbilityBook>,
    Gets<PKS_CZ_AbilityBookRecast, PKS_ZC_RecastResult>,
    Gets<PKS_CZ_ChooseAbilityRecast, PKS_ZC_RecastResult>,
    Gets<PKS_CZ_OPEN_TAVERN_BOX, PKS_ZC_TAVERN_BOX_INFO>,
    Gets<PKS_CZ_REFRESH_TAVERN_BOX, PKS_ZC_TAVERN_BOX_INFO>,
    // other players
    Gets<PKS_CZ_EMOTICON, PKS_ZC_EMOTICONLIST>,
    Gets<PKS_CZ_LOVER_GET_ENGAGEMENT, PKS_ZC_LOVER_GOTO_PRIEST>,
    Gets<PKS_CZ_LOVER_GET_ENGAGEMENT, PKS_ZC_LOVER_FAIL>,
    Gets<PKS_CZ_LOVER_GET_MARRIED_REQUSET, PKS_ZC_LOVER_GET_MARRIED_ANSWER>,
    Gets<PKS_CZ_LOVER_GET_MARRIED_REQUSET, PKS_ZC_LOVER_FAIL>,
    Gets<PKS_CZ_LOVER_GET_MARRIED_ANSWER, PKS_ZC_LOVER_FAIL>,
    Gets<PKS_CZ_JOIN_TEAM, PKS_ZC_CREATE_TEAM>,
    Gets<PKS_CZ_JOIN_TEAM, PKS_ZC_ANSWER_ASK_JOIN_TEAM>,
    Gets<PKS_CZ_INVITE_JOIN_TEAM, PKS_ZC_ANSWER_INVITE_JOIN_TEAM>,
    Gets<PKS_CZ_ANSWER_INVITE_JOIN_TEAM, PKS_ZC_CREATE_TEAM>,
    Gets<PKS_CZ_ANSWER_INVITE_JOIN_TEAM, PKS_ZC_JOIN_TEAM>,
    Gets<PKS_CZ_ANSWER_JOIN_TEAM, PKS_ZC_TEAM_MEMBER>,
    Gets<PKS_CZ_GET_ACQUISITION_TASK, PKS_ZC_ACQUISITION_TASK>,
    Gets<PKS_CZ_STRANGER_LIST, PKS_ZC_STREANGER_LIST>,
    Gets<PKS_CZ_SEARCH_FRIEND, PKS_ZC_SEARCH_FRIEND_INFO>,
    Gets<PKS_CZ_GET_EMAILITEMS, PKS_ZC_UPDATE_EMAILITEMS>,
    Gets<PKS_CZ_PICKUP_ATTACHMENT, PKS_ZC_ATTACHMENT_PICKUP>,
    Gets<PKS_CZ_JJC_CHALLENGE_PC, PKS_ZC_ENTER_DUNGEON>,
    Gets<PKS_CZ_JJC_CHALLENGE_PC, PKS_ZC_JJC_CHALLENGE_RESULT>,
    Gets<PKS_CZ_JJC_SAVE_SKILL, PKS_ZC_JJC_SKILL>,
    Gets<PKS_CZ_FAMILY_INFO, PKS_ZC_FAMILY_LIST>,
    Gets<PKS_CZ_FAMILY_INFO, PKS_ZC_FAMILY_DETAIL_INFO>,
    Gets<PKS_CZ_GET_FAMILY_WAR_INFO, PKS_ZC_FAMILY_WAR_LIST>,
    Gets<PKS_CZ_OPEN_FAMILY_WAR_MEMBER, PKS_ZC_FAMILY_WAR_MEMVER_LIST>,
    Gets<PKS_CZ_GET_FAMILY_DUNGEON_INFO, PKS_ZC_FAMILY_NOTIFY>,
    Gets<PKS_CZ_GET_FAMILY_DUNGEON_INFO, PKS_ZC_FAMILY_DUNGEON_VIEW>,
    Gets<PKS_CZ_GET_FAMILY_DUNGEON_REWARD, PKS_ZC_FAMILY_NOTIFY>,
    Gets<PKS_CZ_GET_FAMILY_DUNGEON_REWARD, PKS_ZC_FAMILY_DUNGEON_VIEW>,
    Gets<PKS_CZ_GET_FAMILY_DUNGEON_REWARD, PKS_ZC_FAMILY_DUNGEON_REWARD>,
    Gets<PKS_CZ_GET_FAMILY_DUNGEON_FIRST, PKS_ZC_FAMILY_DUNGEON_FIRST_WIN_LIST>,
    Gets<PKS_CZ_GET_FAMILY_DUNGEON_SINGLE, PKS_ZC_FAMILY_DUNGEON_SINGLE_DAMAGE_LIST>,
    Gets<PKS_CZ_GET_FAMILY_DUNGEON_ACCUMULATE, PKS_ZC_FAMILY_DUNGEON_ACCUMULATE_DAMAGE_LIST>,
    // the shop and what is given away
    Gets<PKS_CZ_EXCHANGE, PKS_ZC_EXCHANGERESULTLIST>,
    Gets<PKS_CZ_GET_RECHARGE_HISTORY, PKS_ZC_RECHARGE_HISTORY>,
    Gets<PKS_CZ_GET_ACTIVITY_COUNTER, MSG_ZC_ACTIVITY_COUNTER>,
    Gets<PKS_CZ_GET_DIAMOND_TURNTABLE_REWARD, PKS_ZC_GET_TURNTABLE_REWARD>,
    Gets<PKS_CZ_GET_TURNTABLE_HISTORY, PKS_ZC_TURNTABLE_HISTORY>,
    Gets<PKS_CZ_GET_WELFARE, PKS_ZC_WELFARE>,
    Gets<PKS_CZ_GET_SIGNING_DAILY, PKS_ZC_SIGNING_DAILY>,
    Gets<PKS_CZ_REPARATION_SIGNING_DAILY, PKS_ZC_SIGNING_DAILY>,
    Gets<PKS_CZ_GET_FIRST_SEVEN_DAILY, PKS_ZC_FIRST_SEVEN_DAILY>,
    Gets<PKS_CZ_REPARATION_FIRST_SEVEN_DAILY, PKS_ZC_FIRST_SEVEN_DAILY>,
    Gets<PKS_CZ_GET_CHRISMAS_DAILY, PKS_ZC_CHRISTMAS_SEVEN_DAILY>,
    Gets<PKS_CZ_GET_LEVEL_REWARD, PKS_ZC_LEVEL_REWARD>,
    Gets<PKS_CZ_GET_ONLINE_REWARD, PKS_ZC_ONLINE_REWARD>,
};

// PKS_CZ_X, from client to zone, and PKS_ZC_X; PKS_CB_X and PKS_BC_X. Messages that go both ways have one name.
bool IsNamedLike(std::string_view request, std::string_view answer) {
  if (request == answer) return true;
  // The two direction letters stand at 4 and 5, and the rest of the name begins at 7.
  // PKS_CZ_EMAIL_READ fits PKS_ZC_EMAIL_READ: both end in EMAIL_READ, and C, Z are swapped to Z,
  // C. The check of the size comes first because substr(7) throws on a shorter name. The first
  // four characters aren't compared, so a different prefix there doesn't prevent a match.
  return request.size() == answer.size() && request.size() > 7 && request.substr(7) == answer.substr(7) &&
         request[4] == answer[5] && request[5] == answer[4];
}

// Declared only for decltype, which derives the message type from a pointer to one of its fields.
// It is never called and needs no body.
template <class Message, class Field>
Message MessageOf(Field Message::*);

// A message about one player, sent to everybody near. It holds the player's zone id or uid; a refusal may hold 0.
struct News {
  std::uint32_t message;
  // Decodes the body as the type that belongs to `message`, so it may only be called once the ids
  // are known to be equal.
  int (*who)(std::string_view body);
  // A pointer, because the table is constant while the player's id changes: each check reads the
  // current value.
  const int* me;

  bool IsOfAnother(std::string_view body) const {
    const int named = who(body);
    // A 0 on either side means that the player is unknown, and then the message isn't held to be
    // another's. With *me at 5, a body naming 7 gives true, while 5 or 0 gives false.
    return named != 0 && *me != 0 && named != *me;
  }
};
template <auto Who>
constexpr News NewsOf(const int& me) {
  using Message = decltype(MessageOf(Who));
  // The lambda captures nothing, as Who is a template argument, and so it converts to the plain
  // function pointer in News. The address of `me` is kept, so it has to be a variable that lives
  // as long as the program.
  return {Message::messageId, [](std::string_view body) { return wire::Decode<Message>(body).*Who; }, &me};
}
// For the moods of several players at once: the player's own id, if it is among them.
int WhoseMood(std::string_view body) {
  // Takes over each id until it meets the player's own, and then stays there. For the player 5,
  // the moods of 8, 5 and 9 give 8, 5 and 5; without the player the last id remains, which counts
  // as another's. An empty list gives 0, which doesn't.
  int who = 0;
  for (const PKS_ZC_EMOTICON& mood : wire::Decode<PKS_ZC_EMOTICONLIST>(body).emoticonList)
    if (who != PLAYER::current_character_Id) who = mood.character_instance_id;
  return who;
}
// The name of a field doesn't show which id to compare it with: character_uid in the card messages
// goes with current_character_Id, Uid in the LOVER messages with current_character_uid. A wrong
// choice would make the player's own news look like another's.
constexpr News kNews[] = {
    NewsOf<&PKS_ZC_ITEM_USE::InstanceId>(PLAYER::current_character_Id),
    NewsOf<&PKS_ZC_CARD_EQUIP::character_uid>(PLAYER::current_character_Id),
    NewsOf<&PKS_ZC_CARD_UNEQUIP::character_uid>(PLAYER::current_character_Id),
    NewsOf<&PKS_ZC_CHANGE_TITLE::InstanceId>(PLAYER::current_character_Id),
    NewsOf<&PKS_ZC_REVIVE::instance_id>(PLAYER::current_character_Id),
    NewsOf<&PKS_ZC_EMOTICON::character_instance_id>(PLAYER::current_character_Id),
    {PKS_ZC_EMOTICONLIST::messageId, WhoseMood, &PLAYER::current_character_Id},
    NewsOf<&PKS_ZC_POSE::character_instance_id>(PLAYER::current_character_Id),
    NewsOf<&PKS_ZC_LOVER_SELECT::Uid>(PLAYER::current_character_uid),
    NewsOf<&PKS_ZC_LOVER_SEND_BULLET_SCREEN::Uid>(PLAYER::current_character_uid),
    NewsOf<&PKS_ZC_LOVER_SEND_FIREWORKS::Uid>(PLAYER::current_character_uid),
};

// Answers that name their subject, as they are also sent for other reasons.
struct Naming {
  std::uint32_t request, answer;
  // Gets the two bodies in this order, request first. Both are decoded as the types that the ids
  // above stand for.
  bool (*isSame)(std::string_view request, std::string_view answer);
};
template <auto Asked, auto Told>
constexpr Naming Names() {
  using Request = decltype(MessageOf(Asked));
  using Answer = decltype(MessageOf(Told));
  return {Request::messageId, Answer::messageId, [](std::string_view request, std::string_view answer) {
            // Both fields are cast to int so that a pair may differ in type, such as an enum on
            // one side and a number on the other.
            return static_cast<int>(wire::Decode<Request>(request).*Asked) ==
                   static_cast<int>(wire::Decode<Answer>(answer).*Told);
          }};
}
// Of all quests that are handed in, only the camp's building quest is answered by PKS_ZC_ACQUISITION_TASK.
bool IsForTheCamp(std::string_view request, std::string_view) {
  // May be null when there is no such quest; then no handed-in quest counts as the camp's, and
  // PKS_ZC_ACQUISITION_TASK isn't taken as its answer.
  const auto build = QuestManager::campBuildQuest;
  return build && build->ID == wire::Decode<PKS_CZ_QUEST_COMPLETE>(request).quest_id;
}
// A row only restricts the one pair of request and answer it names. PKS_CZ_QUEST_COMPLETE has two
// rows, one for each kind of answer, and a pair without a row passes unchecked.
constexpr Naming kNamings[] = {
    {PKS_CZ_QUEST_COMPLETE::messageId, PKS_ZC_ACQUISITION_TASK::messageId, IsForTheCamp},
    Names<&PKS_CZ_QUEST_COMPLETE::quest_id, &PKS_ZC_INTERACTION_UIOPEN::id>(),
    Names<&PKS_CZ_REFRESH_DAILY_QUEST_STARS::TaskId, &PKS_ZC_QUEST::quest_id>(),
    Names<&PKS_CZ_QUICK_REFRESH_DAILY_QUEST_STARS::TaskId, &PKS_ZC_QUEST::quest_id>(),
    Names<&PKS_CZ_GET_ACTIVITY_REWARD::Type, &PKS_ZC_GET_ACTIVITY_REWARD::Type>(),
    Names<&PKS_CZ_PLAYER_DETAIL_INFO::uid, &PKS_ZC_PLAYER_DETAIL_INFO::uid>(),
    Names<&PKS_CZ_EMAIL_READ::Uid, &PKS_ZC_EMAIL_READ::Uid>(),
};

// A refusal is only sent on to the other player: no answer comes.
bool IsRefusal(const SocketData& request) {
  // The id is compared before each decoding, as the body can only be read as the type it was
  // written as. Requests of other types are no refusals.
  const std::uint32_t id = request.header.msg;
  if (id == PKS_CZ_ANSWER_INVITE_JOIN_TEAM::messageId)
    return !wire::Decode<PKS_CZ_ANSWER_INVITE_JOIN_TEAM>(request.data).agree;
  if (id == PKS_CZ_ANSWER_JOIN_TEAM::messageId) return !wire::Decode<PKS_CZ_ANSWER_JOIN_TEAM>(request.data).agree;
  using Proposal = PKS_CZ_LOVER_GET_MARRIED_ANSWER;
  return id == Proposal::messageId && wire::Decode<Proposal>(request.data).Answer == Proposal::ANSWER::REFUSE;
}

}  // namespace

// The type and the request must belong to the same message: the type's name and id select the
// answers, while IsRefusal and Costs read the request itself. The early returns have to stay
// before the searches, because some of these requests do have rows in kOthers, and an accepted
// invitation needs them.
std::vector<std::uint32_t> AnswersTo(const wire::Schema& type, const SocketData& request) {
  std::vector<std::uint32_t> answers;
  if (type.id == PKS_CZ_CHAT::messageId) return answers;            // answered only if the player is muted
  if (type.id == PKS_CZ_NEED_TEAM_HELP::messageId) return answers;  // the call only goes to others
  if (IsRefusal(request)) return answers;
  // A free teleport may end in the same zone: then the player just appears elsewhere, which can have many reasons.
  if (type.id == PKS_CZ_QUEST_WRAP::messageId && !Costs(request)) return answers;
  // One request can match more than one name, so the search doesn't stop at the first.
  for (const wire::Schema* one : kReceived)
    if (IsNamedLike(type.name, one->name)) answers.push_back(one->id);
  for (const Pair& pair : kOthers)
    if (pair.request == type.id) answers.push_back(pair.answer);
  return answers;
}

bool IsUpToAnother(std::uint32_t request) {
  constexpr std::uint32_t kProposals[] = {PKS_CZ_INVITE_JOIN_TEAM::messageId, PKS_CZ_JOIN_TEAM::messageId,
                                          PKS_CZ_TRANSFER_CAPTAIN::messageId, PKS_CZ_PVP_CHALLENGE::messageId};
  return std::ranges::count(kProposals, request) > 0;
}

// This only rules messages out. A message that stands in neither table gives true, even if it has
// nothing to do with the request, so the caller has to compare its id with those from AnswersTo
// first.
bool MayAnswer(const SocketData& request, std::uint32_t message, std::string_view body) {
  // The request plays no part in this check: news of another player can't answer anything the
  // player asked. For the player 5, a PKS_ZC_REVIVE that names 8 ends here.
  for (const News& news : kNews)
    if (news.message == message && news.IsOfAnother(body)) return false;
  for (const Naming& naming : kNamings)
    if (naming.request == request.header.msg && naming.answer == message && !naming.isSame(request.data, body))
      return false;
  return true;
}

}  // namespace NET
