#include "net/retelling.h"

#include "net/messages/actors.h"
#include "net/messages/camps.h"
#include "net/messages/character.h"
#include "net/messages/combat.h"
#include "net/messages/teams.h"
#include "net/messages/world.h"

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

bool Retelling::Holds(const SocketData& message) {
  const std::uint32_t id = message.header.msg;
  if (!m_isOn || id == PKS_ZC_OFFLINE_LOGIN::messageId || id == PKS_ZC_NEW_INSTANCE_ID::messageId) return false;
  m_retold.push_back(message);
  return true;
}

// There is no gap: what had been heard of it are the last messages before the loss. One that only says the same as an
// earlier message is new.
std::vector<SocketData> Retelling::End() {
  m_isOn = false;
  auto missed = std::exchange(m_retold, {});
  std::vector<SocketData> own;
  std::ranges::remove_copy_if(missed, std::back_inserter(own), IsToldAnew);
  auto known = std::min(std::ssize(own), std::ssize(m_heard));
  while (!std::equal(m_heard.end() - known, m_heard.end(), own.begin())) --known;
  std::erase_if(missed, [&](const SocketData& message) { return !IsToldAnew(message) && known-- > 0; });
  return missed;
}

void Retelling::Heard(const SocketData& message) {
  constexpr std::size_t kMost = 100;
  m_isOn = message.header.msg == PKS_ZC_OFFLINE_LOGIN::messageId;
  if (m_isOn || IsToldAnew(message)) return;
  m_heard.push_back(message);
  if (m_heard.size() > kMost) m_heard.pop_front();
}
