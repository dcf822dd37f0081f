/*
 * Builds team members from server messages or from the player's own state, and answers questions
 * about who is in a team. The member list may or may not hold the player, so the methods that
 * count or look for others test for PLAYER::current_character_uid. Searches by uid go through
 * Member, which gives null for somebody who isn't listed.
 */
#include "features/teams/team.h"

#include <algorithm>

#include "config/game_constants.h"
#include "config/rows.h"
#include "features/teams/team_manager.h"
#include "net/messages/teams.h"
#include "player/actor_info.h"
#include "player/player.h"

TeamMember::TeamMember(const PKS_ZC_TEAM_MEMBER& m, bool isCaptain)
    : uid(m.uid),
      name(m.charName),
      job(m.job),
      faceUrl(m.faceUrl),
      level(m.level),
      hp(m.hp),
      maxHp(m.maxHp),
      isOnline(m.isOnline),
      isCaptain(isCaptain) {}

std::string TeamMember::HeadIcon() const { return "hud_face_" + JobRow(job).GetString("type"); }
std::string TeamMember::JobName() const { return JobRow(job).GetString("JobName"); }

void Team::AddSelf() {
  // Makes a repeated call harmless: the player is not listed twice.
  if (IsContainsMember(PLAYER::current_character_uid)) return;
  TeamManager::IsPublished = true;
  const Actor_Info& info = *PLAYER::CurrentActorInfo();
  auto me = Make<TeamMember>();
  me->uid = PLAYER::current_character_uid;
  me->name = info.name;
  me->job = info.jobID;
  me->faceUrl = info.faceUrl;
  me->level = info.level;
  me->hp = info.hp;
  me->maxHp = info.nature[NatureType::PRO_MAX_HP];
  // Relies on captainUid, so Update has to run before AddSelf.
  me->isCaptain = me->uid == captainUid;
  memberList.insert(memberList.begin(), me);
}

Shared<TeamMember> Team::Member(int uid) const {
  auto found = std::ranges::find(memberList, uid, [](auto& member) { return member->uid; });
  return found == memberList.end() ? nullptr : *found;
}

bool Team::IsFull() const {
  const bool listsMe = this == TeamManager::myTeam.Get() && IsContainsMember(PLAYER::current_character_uid);
  return memberList.Count() == DEF::TeamMemberMaxCnt - (listsMe ? 0 : 1);
}

// Five listed with the player among them give 4, and four listed without the player give 4 as
// well.
int Team::GetMemberCnt() const {
  return memberList.Count() - (IsContainsMember(PLAYER::current_character_uid) ? 1 : 0);
}

std::string Team::GetMemberName(int uid) const {
  auto member = Member(uid);
  return member ? member->name : "您";
}

Shared<TeamMember> Team::WeddingGetOtherTeamMember() const {
  for (auto& member : memberList)
    if (member->uid != PLAYER::current_character_uid) return member;
  return nullptr;
}
