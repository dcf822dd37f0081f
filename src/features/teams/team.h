#pragma once
#include <string>

#include "base/list.h"
#include "base/ref.h"

struct PKS_ZC_TEAM_MEMBER;

struct TeamMember : base::Tracked {
  TeamMember() = default;
  TeamMember(const PKS_ZC_TEAM_MEMBER& m, bool isCaptain);

  int uid = 0;
  std::string name, job, faceUrl;    // job: a row of "Job"
  int level = 0, hp = 0, maxHp = 0;  // 0: too far away to know
  bool isOnline = true, isCaptain = false;

  std::string HeadIcon() const;
  std::string JobName() const;
};

// The player's own team, or one that is listed for a dungeon.
struct Team : base::Tracked {
  int teamID = 0, captainUid = 0;
  int teamType = -1;                                // the scene of the dungeon that it is formed for; 0: none
  base::List<base::Shared<TeamMember>> memberList;  // the player itself may be missing

  template <class Message>  // PKS_ZC_TEAM_INFO or PKS_ZC_CREATE_TEAM
  void Update(const Message& m) {
    teamID = m.teamID;
    teamType = m.teamType;
    captainUid = m.captainUid;
    memberList.clear();
    for (auto& member : m.memberList) memberList.push_back(base::Make<TeamMember>(member, member.uid == captainUid));
  }
  void AddSelf();  // in front, for the list of published teams

  base::Shared<TeamMember> Member(int uid) const;  // or null
  bool IsContainsMember(int uid) const { return bool(Member(uid)); }
  bool IsFull() const;
  int GetMemberCnt() const;  // without the player
  bool NoOtherMember() const { return GetMemberCnt() == 0; }
  std::string GetMemberName(int uid) const;                    // "您" for one who isn't listed: that is the player
  base::Shared<TeamMember> WeddingGetOtherTeamMember() const;  // the first one who isn't the player, or null
};
