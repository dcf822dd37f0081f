// Every request gets its answer, except these. Any other unanswered one is noted in World::unanswered, and fails the
// tour.
#include "practice/feature.h"

namespace practice {

namespace {
// They only inform the server: the game waits for no answer.
constexpr std::string_view NeedNoAnswer[] = {
    // the world
    "PKS_CZ_HEARTBEAT",
    "PKS_CZ_OFFLINE_LOGIN",  // is repeated until the answer comes
    "PKS_CZ_MAP_LOADING_DONE",
    "PKS_CZ_CHARACTER_MOVE",
    "PKS_CZ_REFRESH_MONSTER",
    "PKS_CZ_CHANGE_STATE",
    // quests
    "PKS_CZ_SAVE_GUIDE",
    "PKS_CZ_CHARACTER_GOODS",
    "PKS_CZ_TREASURE_KILL_MONSTER",  // the server has seen it
    // pets
    "PKS_CZ_PET_ON_DEAD",
    // mounts and cards
    "PKS_CZ_CHARACTER_PET",
    // chat, friends and mail
    "PKS_CZ_CHAT",
    "PKS_CZ_PVP_CHALLENGE",
    "PKS_CZ_ANSWER_PVP_CHALLENGE",
    "PKS_CZ_BIND_QUIB_WECHAT",
    // teams and the arena
    "PKS_CZ_INVITE_JOIN_TEAM",
    "PKS_CZ_ANSWER_INVITE_JOIN_TEAM",
    "PKS_CZ_ANSWER_JOIN_TEAM",
    "PKS_CZ_ANSWER_TRANSFER_CAPTAIN",
    "PKS_CZ_NEED_TEAM_HELP",
    "PKS_CZ_IGNORE_TEAM_HELP",
    // camps and weddings
    "PKS_CZ_LOVER_GET_MARRIED_ANSWER",
    // the shop
    "PKS_CZ_SAVE_ORDER",
    "PKS_CZ_DELETE_RECHARGE_HISTORY",
    "PKS_CZ_ADD_OPEN_RECHARGE_TASK",
    // welfare
    "PKS_CZ_CLOSE_GODDESS_POOL",
};

// Their answers can't express a refusal: a request that can't be granted is dropped, and the game doesn't wait.
constexpr std::string_view CannotBeRefused[] = {
    // the world
    "PKS_CZ_CHARACTER_SKILL",
    "PKS_CZ_CHARACTER_TRIGGER",
    "PKS_CZ_CHARACTER_COLLECT",
    "PKS_CZ_CHARACTER_AUTOPATHFINDING",
    "PKS_CZ_QUEST_PLAY_WRAP",
    // dungeons
    "PKS_CZ_DUNGEON_LOTTERY",
    "PKS_CZ_ACTIVATION_BOSS",
    // quests
    "PKS_CZ_QUEST_COMPLETE",
    "PKS_CZ_GET_ACTIVITY_TREASURE_TASK",
    // mounts and cards
    "PKS_CZ_PET_MOUNTS",
    // chat, friends and mail
    "PKS_CZ_PLAYER_DETAIL_INFO",
    // camps and weddings
    "PKS_CZ_LOVER_SELECT",
    "PKS_CZ_LOVER_SEND_FIREWORKS",
    // the shop
    "PKS_CZ_GET_ACTIVITY_REWARD",
};
}  // namespace

bool MayStayUnanswered(std::string_view request) {
  return std::ranges::count(NeedNoAnswer, request) || std::ranges::count(CannotBeRefused, request);
}

}  // namespace practice
