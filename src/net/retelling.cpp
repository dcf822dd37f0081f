#include "net/retelling.h"

#include "net/messages/all.h"

// What a zone tells of all who are in it isn't told once more, but anew. Where it is about the player it may be both,
// and does no harm: it says how things are.
static bool IsToldAnew(const SocketData& message) {
  static constexpr std::uint32_t kTypes[] = {
      PKS_ZC_HEARTBEAT::messageId,
      PKS_ZC_NEW_INSTANCE_ID::messageId,
      PKS_ZC_CHARACTER_INFO::messageId,
      PKS_ZC_CHAR_SIMPLE_INFO::messageId,
      PKS_ZC_FieldObject_MOVE::messageId,
      PKS_ZC_CHARACTER_STOP::messageId,
      PKS_ZC_CHARACTER_LEAVE::messageId,
      PKS_ZC_MONSTER_INFOList::messageId,
      PKS_ZC_MONSTER_REMOVE::messageId,
      PKS_ZC_PET_SIMPLE_INFO::messageId,
      PKS_ZC_PET_REMOVE::messageId,
      PKS_ZC_CHARACTER_ATTACK::messageId,
      PKS_ZC_CHARACTER_SKILL::messageId,
      PKS_ZC_DAMAGE::messageId,
      PKS_ZC_CHARACTER_HP::messageId,
      PKS_ZC_CHARACTER_BUFF::messageId,
      PKS_ZC_INTERACTION_BROADCAST::messageId,
      PKS_ZC_LEVELUP_BROADCAST::messageId,
      PKS_ZC_CHARACTER_CHANGEJOB_BROADCAST::messageId,
      PKS_ZC_CHANGE_TITLE::messageId,
      PKS_ZC_TEAM_MEMBER_HP::messageId,
  };
  return std::ranges::count(kTypes, message.header.msg) > 0;
}

// These are told of the player and of others. Only the player's own come once more, so that what was heard has gaps
// where the others' were.
static bool IsAlsoToldOfOthers(const SocketData& message) {
  static constexpr std::uint32_t kTypes[] = {
      PKS_ZC_ACQUISITION_BRICK_ID::messageId,
      PKS_ZC_ADD_FAMILY_WAR_BUFF::messageId,
      PKS_ZC_ANNOUNCEMENT::messageId,
      PKS_ZC_BUFFS::messageId,
      PKS_ZC_CAMPBATTLE_AREA_ALLDONE::messageId,
      PKS_ZC_CAMPBATTLE_AREA_CHANGE::messageId,
      PKS_ZC_CAMPBATTLE_AREA_PROCESS::messageId,
      PKS_ZC_CARD_EQUIP::messageId,
      PKS_ZC_CARD_UNEQUIP::messageId,
      PKS_ZC_DUNGEON_COUNT_DOWN::messageId,
      PKS_ZC_EMOTICON::messageId,
      PKS_ZC_FAMILY_DUNGEON_VIEW::messageId,
      PKS_ZC_FAMILY_WAR_SORCE::messageId,
      PKS_ZC_LOVER_SELECT::messageId,
      PKS_ZC_LOVER_SEND_BULLET_SCREEN::messageId,
      PKS_ZC_LOVER_SEND_FIREWORKS::messageId,
      PKS_ZC_MONSTER_SIMPLE_INFO::messageId,
      PKS_ZC_NPC_INFOList::messageId,
      PKS_ZC_PLAY_WRAP::messageId,
      PKS_ZC_POSE::messageId,
      PKS_ZC_REVIVE::messageId,
  };
  return std::ranges::count(kTypes, message.header.msg) > 0;
}

// Whether these were the last that was heard, but for what was told of others.
static bool WereHeardLast(std::span<const SocketData> messages, const std::deque<SocketData>& heard) {
  for (auto last = heard.rbegin(); !messages.empty(); ++last) {
    if (last == heard.rend()) return false;
    if (*last == messages.back()) messages = messages.first(messages.size() - 1);
    else if (!IsAlsoToldOfOthers(*last)) return false;
  }
  return true;
}

bool Retelling::Holds(const SocketData& message) {
  const std::uint32_t id = message.header.msg;
  if (!m_isOn || id == PKS_ZC_OFFLINE_LOGIN::messageId || id == PKS_ZC_NEW_INSTANCE_ID::messageId) return false;
  m_retold.push_back(message);
  return true;
}

// What had been heard of it are the last messages before the loss. One that only says the same as an earlier message is
// new.
std::vector<SocketData> Retelling::End() {
  m_isOn = false;
  auto missed = std::exchange(m_retold, {});
  std::vector<SocketData> own;
  std::ranges::remove_copy_if(missed, std::back_inserter(own), IsToldAnew);
  auto known = std::min(std::ssize(own), std::ssize(m_heard));
  while (!WereHeardLast({own.begin(), own.begin() + known}, m_heard)) --known;
  std::erase_if(missed, [&](const SocketData& message) { return !IsToldAnew(message) && known-- > 0; });
  return missed;
}

void Retelling::Heard(const SocketData& message) {
  constexpr std::size_t kMost = 500;
  m_isOn = message.header.msg == PKS_ZC_OFFLINE_LOGIN::messageId;
  if (m_isOn || IsToldAnew(message)) return;
  m_heard.push_back(message);
  if (m_heard.size() > kMost) m_heard.pop_front();
}
