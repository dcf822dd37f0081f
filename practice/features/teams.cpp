// Teams: founding, joining, leading, and the list of those that look for company. Those of the company say yes after a
// moment, apply to a published team, and as captains fill their own and set off.
#include "practice/teams.h"

#include <algorithm>

#include "net/messages/teams.h"
#include "practice/chat.h"
#include "practice/company.h"
#include "practice/feature.h"
#include "practice/instance.h"
#include "practice/looks.h"
#include "practice/zones.h"

namespace practice {
namespace {

// These numbers go out to the game in the result fields of the messages, so they can't be changed
// on this side alone.
enum Result {
  Done = 1,
  Offline = 2,
  NoTeam = 3,
  WrongMap = 4,
  NotCaptain = 5,
  Full = 6,
  Taken = 7,
  Busy = 8,
  TooYoung = 11,
  TooYoungToJoin = 12,
  NoMember = 18,
  InOtherTeam = 19,
  InDungeon = 20,
  TeamInDungeon = 58,
  NearCaptain = 64,
  NoWayFromHere = 84
};
constexpr std::size_t PartySize = 4;

// No team outlasts the server.
struct Parties {
  int lastId = 0;
  std::map<int, Party> all;
  std::set<std::pair<int, int>> invitations;  // captain, invited
  std::set<std::pair<int, int>> offers;       // team, who is offered its lead
  std::map<int, double> deafUntil;            // to calls for help, by uid
  KEEP(lastId)
};
const Kept<Parties> parties("Teams");

std::vector<Player*> MembersIn(World& world, const Party& party) {
  std::vector<Player*> members;
  for (const int uid : party.members)
    if (Player* member = Somebody(world, uid)) members.push_back(member);
  return members;
}
// Uids below FirstCompanion belong to players, the others to the company. A team without a guest
// is one of the company that merely waits, and much of the code below treats it as disposable.
bool HasGuest(const Party& party) {
  return std::ranges::any_of(party.members, [](int uid) { return uid < FirstCompanion; });
}
bool IsInDungeon(World& world, const Party& party) {
  return std::ranges::any_of(MembersIn(world, party), [](Player* member) { return IsInDungeon(*member); });
}
// Null means either no team or a team led by somebody else; callers answer both alike.
Party* LedBy(Player& me) {
  Party* party = PartyOf(me);
  return party && party->captain == me.Uid() ? party : nullptr;
}
template <class Message>
void TellParty(World& world, const Party& party, const Message& message) {
  for (Player* member : MembersIn(world, party)) member->Send(message);
}

PKS_ZC_TEAM_MEMBER AsMember(Player& player) {
  return {.uid = player.Uid(),
          .level = player.level,
          .charName = player.name,
          .job = player.character->job,
          .isOnline = IsOnline(*player.world, player.Uid()),
          .hp = player.hp,
          .maxHp = player.maxHp,
          .faceUrl = Describe(player).faceUrl};
}

// --- coming and going

void Remove(World& world, Party& party, int uid) {
  // Taken before the erasure, to tell a team that has just lost its last player, which is
  // dissolved, from one of the company that never had any and lives on until it is empty. The
  // party may be gone afterwards, so callers have to look it up by id before using it again. The
  // lead falls to the member who has been in the team longest.
  const bool hadGuest = HasGuest(party);
  std::erase(party.members, uid);
  party.away.erase(uid);
  if (party.members.empty() || (hadGuest && !HasGuest(party))) parties(world).all.erase(party.id);
  else if (party.captain == uid) party.captain = party.members.front();
}

void Depart(Player& player) {
  Party* party = PartyOf(player);
  if (!party) return;
  World& world = *player.world;
  // The id is copied because Remove may destroy the party; the lookup below decides whether
  // anybody is left to tell. The one who leaves is no longer a member by then and gets no message
  // from here.
  const int id = party->id;
  Remove(world, *party, player.Uid());
  if (parties(world).all.contains(id))
    TellParty(world, *party, PKS_ZC_MEMBER_QUIT_TEAM{.quitUid = player.Uid(), .captainUid = party->captain});
}

void ShowTeam(Player& me) {
  const Party* party = PartyOf(me);
  if (!party) return;
  PKS_ZC_CREATE_TEAM team{.result = Done, .teamID = party->id, .teamType = party->scene, .captainUid = party->captain};
  for (Player* member : MembersIn(*me.world, *party))
    if (member->Uid() != me.Uid()) team.memberList.push_back(AsMember(*member));
  me.Send(team);
}

// The order matters. Departing first keeps a player from being in two teams, the others are told
// before the newcomer is added so that it doesn't hear of itself, and ShowTeam finds the team only
// once the newcomer is a member. The size isn't checked here: callers do that. The player must not
// be in this party already, as Depart could then dissolve it.
void Admit(Party& party, Player& player) {
  World& world = *player.world;
  Depart(player);  // one of the company leaves the team in which it has only been waiting
  TellParty(world, party, AsMember(player));
  party.members.push_back(player.Uid());
  party.quietUntil = world.now + 4;
  ShowTeam(player);
}

// After a crash a player logs in again while the server still has it in the world. It keeps its team.
void DepartUnlessBack(Player& player) {
  World& world = *player.world;
  // The uid is captured instead of the player, who may be gone when this runs. If the same uid is
  // in the world again by then, the team stays untouched.
  world.After(0, [&world, uid = player.Uid()] {
    if (world.FindPlayer(uid)) return;
    if (Player* gone = Somebody(world, uid)) Depart(*gone);
  });
}

// The team starts with no members, and Admit brings in the captain as the first. Scene 0 stands
// for a team that isn't looking for anyone: Step doesn't fill it.
Party& Found(Player& captain, int scene) {
  Depart(captain);
  Parties& state = parties(*captain.world);
  const int id = ++state.lastId;
  Party& party = state.all[id] = {.id = id, .captain = captain.Uid(), .scene = scene};
  Admit(party, captain);
  return party;
}

// Being in a waiting team of the company doesn't count as taken, because Admit pulls the member
// out of it.
bool IsTaken(Player& player) {
  const Party* party = PartyOf(player);
  return party && HasGuest(*party);
}

// The player has left the game, not just lost its connection.
bool HasLeft(const Player& player) { return !player.Wanders() && !player.world->FindPlayer(player.Uid()); }

// Those of the company who could go into that dungeon with this player, first those who are in no team at all.
std::vector<Player*> Volunteers(Player& me, int scene) {
  World& world = *me.world;
  const Row& stage = TeamStage(world, scene);
  auto all = CompanyNear(world, me.level, CompanySize);
  std::erase_if(all, [&](Player* other) {
    return !IsOnline(world, other->Uid()) || IsTaken(*other) || other->level < stage.Int("RoleLv") ||
           (IsForOneCamp(stage) && other->character->camp != me.character->camp);
  });
  // The partition is stable, so CompanyNear's order holds within both groups. Callers that take
  // the first volunteer thus break up a waiting team only when nobody else is left.
  std::ranges::stable_partition(all, [](Player* other) { return !PartyOf(*other); });
  return all;
}

// Some teams of the company wait for that dungeon; those that waited for another have given up.
void GatherFor(Player& me, int scene) {
  auto& all = parties(*me.world).all;
  std::erase_if(all, [&](auto& entry) { return !HasGuest(entry.second) && entry.second.scene != scene; });
  // After the erasure above, a remaining team of the company waits for this very scene, so no more
  // are founded.
  if (std::ranges::any_of(all, [](auto& entry) { return !HasGuest(entry.second); })) return;
  auto free = Volunteers(me, scene);
  // Up to three of the first volunteers are held back, but three are left for teams if there are
  // that many: of 8 free, clamp(8 - 3, 0, 3) = 3 are held back and 5 remain; of 5 free, 2 are held
  // back and 3 remain.
  free.erase(free.begin(), free.begin() + std::clamp<std::ptrdiff_t>(std::ssize(free) - 3, 0, 3));  // free to join me
  std::size_t next = 0;
  for (const std::size_t size : {2, 3, 1}) {
    // A size that doesn't fit is skipped, not the end of the loop: with 3 left, a team of 2 is
    // founded, 3 no longer fits, and the last one founds a team alone. With 5 left there are teams
    // of 2 and 3.
    if (next + size > free.size()) continue;
    Party& party = Found(*free[next], scene);
    for (std::size_t i = 1; i < size; ++i) Admit(party, *free[next + i]);
    next += size;
  }
}

void Create(Player& me, const PKS_CZ_CREATE_TEAM& m) {
  const Row& stage = TeamStage(*me.world, m.teamType);
  if (PartyOf(me)) return me.Send(PKS_ZC_CREATE_TEAM{.result = Taken});
  if (me.level < stage.Int("RoleLv")) return me.Send(PKS_ZC_CREATE_TEAM{.result = TooYoung});
  Found(me, stage.Int("Scene"));
}

void Quit(Player& me, const PKS_CZ_QUIT_TEAM&) {
  if (!PartyOf(me)) return me.Send(PKS_ZC_QUIT_TEAM{.result = NoTeam});
  if (IsInDungeon(me)) return me.Send(PKS_ZC_QUIT_TEAM{.result = InDungeon});
  Depart(me);
  me.Send(PKS_ZC_QUIT_TEAM{.result = Done});
}

void Kick(Player& me, const PKS_CZ_KICK_TEAM_MEMBER& m) {
  const auto refuse = [&](Result why) { me.Send(PKS_ZC_KICK_TEAM_MEMBER{.result = why}); };
  Party* party = LedBy(me);
  if (!party) return refuse(NotCaptain);
  if (m.kickUid == me.Uid() || !std::ranges::count(party->members, m.kickUid)) return refuse(NoMember);
  if (IsInDungeon(me)) return refuse(InDungeon);
  // The message goes out before the removal, so the member being kicked receives it too.
  TellParty(*me.world, *party,
            PKS_ZC_KICK_TEAM_MEMBER{.result = Done, .kickUid = m.kickUid, .captainCamp = me.character->camp});
  Remove(*me.world, *party, m.kickUid);
}

// --- invitations

void AnswerInvitation(Player& me, const PKS_CZ_ANSWER_INVITE_JOIN_TEAM& m) {
  Player* captain = Somebody(*me.world, m.captainUid);
  // The erasure is evaluated first, so any answer uses up the invitation, a refusal included. The
  // checks that follow repeat some of those in Invite, since the team may have filled up or the
  // inviter left in the meantime. The inviter needn't have a team yet: TeamUp founds one.
  if (!parties(*me.world).invitations.erase({m.captainUid, me.Uid()}) || !captain) return;
  if (!m.agree) return captain->Send(PKS_ZC_ANSWER_INVITE_JOIN_TEAM{.inviterName = me.name, .inviterLevel = me.level});
  const Party* party = PartyOf(*captain);
  if (IsTaken(me) || HasLeft(*captain)) return me.Send(PKS_ZC_JOIN_TEAM{.result = NoTeam});
  if (party && party->members.size() >= PartySize) return me.Send(PKS_ZC_JOIN_TEAM{.result = Full});
  parties(*me.world).invitations.erase({me.Uid(), m.captainUid});  // they may have invited each other
  TeamUp(*captain, me);
}

void Invite(Player& me, const PKS_CZ_INVITE_JOIN_TEAM& m) {
  const auto refuse = [&](Result why) { me.Send(PKS_ZC_INVITE_JOIN_TEAM{.inviteUid = m.inviteUid, .result = why}); };
  Player* other = Somebody(*me.world, m.inviteUid);
  const Party* party = PartyOf(me);
  if (!other || other == &me || !IsOnline(*me.world, m.inviteUid)) return refuse(Offline);
  if (party && party->captain != me.Uid()) return refuse(NotCaptain);
  if (party && party->members.size() >= PartySize) return refuse(Full);
  if (IsTaken(*other)) return refuse(Taken);
  if (IsInDungeon(me)) return refuse(InDungeon);
  if (IsInDungeon(*other)) return refuse(Busy);
  InviteToTeam(me, *other);
}

// --- applications

void Decide(Player& captain, const PKS_CZ_ANSWER_JOIN_TEAM& m) {
  Party* party = LedBy(captain);
  Player* applicant = Somebody(*captain.world, m.applyUid);
  // Erasing the application both proves that there was one and makes a second answer harmless.
  if (!party || !applicant || !party->applicants.erase(m.applyUid)) return;
  // This pause holds after a refusal, so that FillUp doesn't send the next applicant at once. When
  // the applicant is let in, Admit cuts it to 4 seconds.
  party->quietUntil = captain.world->now + 45;  // the company hears of a refusal
  if (!m.agree)
    applicant->Send(PKS_ZC_ANSWER_ASK_JOIN_TEAM{.captainName = captain.name, .captainLevel = captain.level});
  else if (HasLeft(*applicant)) SystemLine(captain, applicant->name + "已经离线，没能入队");
  else if (IsTaken(*applicant))
    captain.Send(PKS_ZC_ANSWER_JOIN_TEAM{.result = InOtherTeam, .applyName = applicant->name});
  else if (party->members.size() >= PartySize) applicant->Send(PKS_ZC_JOIN_TEAM{.result = Full});
  else Admit(*party, *applicant);
}

void Apply(Party& party, Player& applicant) {
  World& world = *applicant.world;
  party.applicants.insert(applicant.Uid());
  // Gives the captain 35 seconds to answer before FillUp looks at the team again. A captain of the
  // company agrees after a moment through Decide, which checks the size and the applicant anew.
  party.quietUntil = world.now + 35;
  Player& captain = *Somebody(world, party.captain);
  captain.Send(PKS_ZC_ASK_JOIN_TEAM{applicant.Uid(), applicant.name, applicant.level});
  if (captain.Wanders())
    applicant.AfterAMoment([&captain](Player& me) { Decide(captain, {.applyUid = me.Uid(), .agree = true}); });
}

void Join(Player& me, const PKS_CZ_JOIN_TEAM& m) {
  World& world = *me.world;
  const auto refuse = [&](Result why) { me.Send(PKS_ZC_JOIN_TEAM{.result = why}); };
  if (PartyOf(me)) return refuse(Taken);
  if (IsInDungeon(me)) return refuse(InDungeon);
  if (world.ZoneRow(me.zone).Int("TeamLimit") == 1) return refuse(WrongMap);
  auto& all = parties(world).all;
  // Tested with contains because all[...] alone would insert an empty team for an unknown id.
  Party* party = all.contains(m.teamID) ? &all[m.teamID] : nullptr;
  // The member's uid is used only when no team id was sent. One of the company without a team
  // founds one on the spot, with scene 0, so that there is something to join.
  if (Player* other = m.teamID == 0 && IsOnline(world, m.memberUid) ? Somebody(world, m.memberUid) : nullptr) {
    party = PartyOf(*other);
    if (!party && other->Wanders()) party = &Found(*other, 0);
  }
  if (!party) return refuse(NoTeam);
  if (party->members.size() >= PartySize) return refuse(Full);
  if (IsInDungeon(world, *party)) return refuse(TeamInDungeon);
  if (me.level < TeamStage(world, party->scene).Int("RoleLv")) return refuse(TooYoungToJoin);
  // Whoever comes as a helper is let in without asking the captain; others have to apply.
  if (m.help) Admit(*party, me);
  else Apply(*party, me);
}

// --- the lead

void GiveLead(World& world, Party& party, int uid) {
  party.captain = uid;
  TellParty(world, party, PKS_ZC_TRANSFER_CAPTAIN{.result = Done, .newCaptainUid = uid});
}

void AnswerOffer(Player& me, const PKS_CZ_ANSWER_TRANSFER_CAPTAIN& m) {
  Party* party = PartyOf(me);
  // The offer is stored with the team's id, so one made in a former team doesn't count in a new
  // one. It is used up by a refusal too, as the erasure comes before the look at agree.
  if (!party || !parties(*me.world).offers.erase({party->id, me.Uid()}) || !m.agree) return;
  GiveLead(*me.world, *party, me.Uid());
}

void OfferLead(Player& me, const PKS_CZ_TRANSFER_CAPTAIN& m) {
  const Party* party = LedBy(me);
  if (!party) return me.Send(PKS_ZC_TRANSFER_CAPTAIN{.result = NotCaptain});
  if (!std::ranges::count(party->members, m.memberUid)) return me.Send(PKS_ZC_TRANSFER_CAPTAIN{.result = NoMember});
  Player& heir = *Somebody(*me.world, m.memberUid);
  parties(*me.world).offers.insert({party->id, m.memberUid});
  heir.Send(PKS_ZC_ASK_TRANSFER_CAPTAIN{.captainUid = me.Uid()});
  if (heir.Wanders()) me.AfterAMoment([&heir](Player&) { AnswerOffer(heir, {.agree = true}); });
}

// A captain of the company who isn't in any zone waits in the town.
void Follow(Player& me, const PKS_CZ_FOLLOW_CAPTAIN&) {
  constexpr int Town = 1;
  constexpr float Near = 8;
  World& world = *me.world;
  const auto refuse = [&](Result why) { me.Send(PKS_ZC_FOLLOW_CAPTAIN{.result = why}); };
  const Party* party = PartyOf(me);
  if (!party) return refuse(NoTeam);
  const Player* captain = world.FindPlayer(party->captain);
  if (IsInDungeon(me) || (captain && IsInDungeon(*captain))) return refuse(InDungeon);
  if (InstanceOf(me) || (captain && InstanceOf(*captain))) return refuse(NoWayFromHere);
  // Nearness counts only within one zone: a captain 5 away in the same zone gives NearCaptain,
  // while the same coordinates in another zone lead on to EnterZone.
  const int zone = captain ? captain->zone : Town;
  const Point at = captain ? captain->At(world.now) : StartOf(me, Town);
  if (zone == me.zone && Distance(at, me.At(world.now)) < Near) return refuse(NearCaptain);
  if (me.level < world.ZoneRow(zone).Int("mapLv")) return refuse(TooYoung);
  EnterZone(me, zone, at);
}

// --- looking for company

void Publish(Player& me, const PKS_CZ_PUBLISH_TEAM& m) {
  Party* party = LedBy(me);
  // An unknown teamType gets the same answer as a player who doesn't lead. Setting the scene is
  // what puts the team on the list and lets Step fill it, after a pause of 4 seconds.
  if (!party || !TeamStage(*me.world, m.teamType).Id()) return me.Send(PKS_ZC_PUBLISH_TEAM{.result = NotCaptain});
  party->scene = m.teamType;
  party->quietUntil = me.world->now + 4;
  TellParty(*me.world, *party, PKS_ZC_PUBLISH_TEAM{.result = Done, .teamType = m.teamType});
}

void Withdraw(Player& me, const PKS_CZ_UNPUBLISH_TEAM&) {
  Party* party = LedBy(me);
  if (!party) return me.Send(PKS_ZC_UNPUBLISH_TEAM{.result = NotCaptain});
  constexpr double TimeToChooseAnother = 5;
  party->scene = 0;
  // With scene 0 a player alone in its team falls under CloseTeamsOfOne. This keeps the team for 5
  // seconds, so that it can be published for something else.
  party->keptUntil = me.world->now + TimeToChooseAnother;
  TellParty(*me.world, *party, PKS_ZC_UNPUBLISH_TEAM{.result = Done});
}

// A player who looks at a list and still has no team a while later is called for help, once.
void ListTeams(Player& me, const PKS_CZ_TEAM_TYPE_LIST& m) {
  World& world = *me.world;
  PKS_ZC_TEAM_TYPE_LIST list{.teamType = m.teamType, .uid = me.Uid()};
  if (!TeamStage(world, m.teamType).Id()) return me.Send(list);
  // Has to come before the list is built, so that the teams founded here are on it.
  GatherFor(me, m.teamType);
  for (const bool hasGuest : {true, false}) {  // the company's teams alone would fill the screen
    for (const auto& [id, party] : parties(world).all) {
      if (party.scene != m.teamType || HasGuest(party) != hasGuest) continue;
      PKS_ZC_TEAM_INFO info{id, party.scene, party.captain, Somebody(world, party.captain)->character->camp};
      for (Player* member : MembersIn(world, party)) info.memberList.push_back(AsMember(*member));
      list.teamList.push_back(info);
    }
  }
  me.Send(list);
  // try_emplace reports an insertion only if the player had no entry, so looking at further lists
  // schedules no second call. The value 0 means that the player isn't deaf to calls.
  if (parties(world).deafUntil.try_emplace(me.Uid(), 0).second)
    me.After(300, [scene = m.teamType](Player& me) { CallForHelp(me, scene); });
}

void TellOfNeed(Player& listener, Player& captain) {
  const Party& party = *PartyOf(captain);
  // Called are only players without a team and outside any instance, whose time of ignoring calls
  // is over and who could enter the dungeon. The captain has to be in a team.
  if (PartyOf(listener) || InstanceOf(listener) ||
      listener.world->now < parties(*listener.world).deafUntil[listener.Uid()] ||
      !CanFollow(captain, listener, TeamStage(*listener.world, party.scene)))
    return;
  listener.Send(PKS_ZC_NEED_TEAM_HELP{captain.name, captain.level, party.id, party.scene, captain.character->camp});
}

// A captain who is still alone calls once more. By then somebody may be on the way.
void NeedHelp(Player& me, const PKS_CZ_NEED_TEAM_HELP& m) {
  constexpr int OnceMore = 2;
  const Party* party = LedBy(me);
  if (!party || !party->scene) return;
  for (Player* other : me.world->Guests()) TellOfNeed(*other, me);
  // On the first call a team of up to 3 still gets a helper, which makes it at most 4; on the
  // second only a captain alone does. The team is looked up again inside, as it may have changed
  // or ended in the meantime. One helper comes per call, and nobody whose application is still
  // open.
  me.AfterAMoment([most = m.step == OnceMore ? 1 : PartySize - 1](Player& me) {
    Party* party = LedBy(me);
    if (!party || !party->scene || party->members.size() > most) return;
    for (Player* helper : Volunteers(me, party->scene))
      if (!party->applicants.contains(helper->Uid())) return Admit(*party, *helper);
  });
}

void IgnoreHelp(Player& me, const PKS_CZ_IGNORE_TEAM_HELP&) {
  const int minutes = me.world->tables["ConstConfig"][1].Int("IgnoreTeamHelpTime");
  parties(*me.world).deafUntil[me.Uid()] = me.world->now + 60 * minutes;
}

// Who leads decides. A captain of the company takes in one volunteer per visit and sets off once
// the team is full or nobody is free. For a player as captain a volunteer only applies, and only
// while no other application is open; setting off is left to the player.
void FillUp(World& world, Party& party) {
  Player& captain = *Somebody(world, party.captain);
  const auto free = Volunteers(captain, party.scene);
  const bool complete = party.members.size() >= PartySize || free.empty();
  // Set before the branches: if LeadTeamIn refuses, the next attempt comes 10 seconds later, while
  // Admit and Apply replace the value with their own.
  party.quietUntil = world.now + 10;
  if (complete && captain.Wanders()) LeadTeamIn(captain, TeamStage(world, party.scene));
  else if (captain.Wanders()) Admit(party, *free[0]);
  else if (!complete && party.applicants.empty()) Apply(party, *free[0]);
}

// The others are told of a lost connection. If it is the captain's, one of them takes the lead.
void WatchOver(World& world, Party& party) {
  std::vector<Player*> players = MembersIn(world, party);
  std::erase_if(players, [](Player* member) { return member->Wanders(); });
  for (Player* member : players) {
    const int uid = member->Uid();
    const bool isAway = !IsOnline(world, uid);
    const auto heir =
        std::ranges::find_if(players, [&](Player* one) { return one != member && IsOnline(world, one->Uid()); });
    // Nothing is noted while no other player is online, so the change is caught in a later second,
    // when there is somebody to tell.
    if (isAway == party.away.contains(uid) || heir == players.end()) continue;
    // Comes before the messages below, so that they already name the new captain. The lead isn't
    // given back when the old one returns.
    if (isAway && party.captain == uid) GiveLead(world, party, (*heir)->Uid());
    if (isAway) party.away.insert(uid);
    else party.away.erase(uid);
    for (Player* other : players) {
      if (other == member) continue;
      if (isAway) other->Send(PKS_ZC_TEAM_MEMBER_OFFLINE{uid, party.captain});
      else other->Send(PKS_ZC_TEAM_MEMBER_ONLINE{uid});
    }
  }
}

// The last member is free for another team, and for the arena.
void CloseTeamsOfOne(World& world) {
  std::erase_if(parties(world).all, [&](const auto& entry) {
    const Party& party = entry.second;
    // Teams of the company alone, published ones, those just withdrawn and those in a dungeon
    // stay. Withdrawn at 100, a team of one is closed from 105 on.
    const bool isOver = party.members.size() == 1 && HasGuest(party) && !party.scene && world.now >= party.keptUntil &&
                        !IsInDungeon(world, party);
    if (isOver) TellParty(world, party, PKS_ZC_QUIT_TEAM{.result = Done});
    return isOver;
  });
}

// The others see how a member fares, unless it is in another zone.
void TellOfLife(World& world, Party& party) {
  const auto members = MembersIn(world, party);
  for (const Player* viewer : members) {
    if (!viewer->guest || !viewer->arrived) continue;
    for (const Player* other : members) {
      if (other == viewer || other->Wanders()) continue;
      const auto life = other->zone == viewer->zone ? std::pair(other->hp, other->maxHp) : std::pair(0, 0);
      // A new entry already holds the present life, so the exchange sees no difference; isNew
      // makes sure that the first value is sent all the same.
      const auto [told, isNew] = party.toldLife.try_emplace({viewer->id, other->Uid()}, life);
      if (std::exchange(told->second, life) != life || isNew)
        viewer->guest->Send(PKS_ZC_TEAM_MEMBER_HP{other->Uid(), life.first, life.second});
    }
  }
}

void Step(World& world) {
  if (world.Every(0.5))
    for (auto& [id, party] : parties(world).all) TellOfLife(world, party);
  if (!world.Every(1)) return;
  CloseTeamsOfOne(world);
  for (auto& [id, party] : parties(world).all) WatchOver(world, party);
  // The ids are collected first because FillUp can erase teams of the company from the map, which
  // would upset a loop over it. The collected teams have a player, and Volunteers passes over
  // members of such teams, so filling one doesn't empty another.
  std::vector<int> waiting;
  for (const auto& [id, party] : parties(world).all)
    if (party.scene && HasGuest(party) && world.now >= party.quietUntil) waiting.push_back(id);
  for (const int id : waiting) FillUp(world, parties(world).all.at(id));
}

const Answers answers{Create,  Quit,     Kick,      Invite,   AnswerInvitation, Join,       Decide, OfferLead,
                      Publish, Withdraw, ListTeams, NeedHelp, AnswerOffer,      IgnoreHelp, Follow};
const ChannelMembers teamChannel(Channel::Team, Teammates);
// Its game still shows the team that it had before the server restarted.
void ForgetTeam(Player& me) { me.Send(PKS_ZC_QUIT_TEAM{.result = Done}); }

const Feature feature{{.step = Step, .entersWorld = ShowTeam, .playsOn = ForgetTeam, .leavesWorld = DepartUnlessBack}};

}  // namespace

// Searches all teams by membership, since players hold no link to their team. The pointer is good
// until that team is dissolved.
Party* PartyOf(Player& player) {
  for (auto& [id, party] : parties(*player.world).all)
    if (std::ranges::count(party.members, player.Uid())) return &party;
  return nullptr;
}

std::vector<Player*> Teammates(Player& player) {
  const Party* party = PartyOf(player);
  return party ? MembersIn(*player.world, *party) : std::vector<Player*>();
}

void TeamUp(Player& captain, Player& other) {
  Party* party = PartyOf(captain);
  Admit(party ? *party : Found(captain, 0), other);
}

void LeaveTeam(Player& player) { Depart(player); }

bool HasToWait(Player& captain) {
  World& world = *captain.world;
  Party& party = *PartyOf(captain);
  const auto members = MembersIn(world, party);
  const auto missing = std::ranges::find_if(members, [&](const Player* member) {
    const Instance* place = InstanceOf(*member);
    return !IsOnline(world, member->Uid()) || (place && !place->TeamsSetOff());
  });
  const int awaited = missing == members.end() ? 0 : (*missing)->Uid();
  // The exchange runs even when nobody is missing and then resets the note to 0. So the line
  // appears once for each wait, not at every attempt, and again if the same member is missing
  // later.
  if (std::exchange(party.awaited, awaited) != awaited && awaited)
    for (Player* member : members)
      if (IsOnline(world, member->Uid()))
        SystemLine(*member, (member == *missing ? "你" : (*missing)->name) + "还没回来，队伍暂时不能出发");
  return awaited;
}

void SetOff(World& world, Party& party) {
  // Clearing the scene takes the team off the list and keeps Step from filling it. If one of the
  // company leads, the first player among the members takes over, so that a player leads inside.
  party.scene = 0;
  const auto player = std::ranges::find_if(party.members, [](int uid) { return uid < FirstCompanion; });
  if (party.captain >= FirstCompanion && player != party.members.end()) GiveLead(world, party, *player);
}

void InviteToTeam(Player& captain, Player& invited) {
  // Noted before anything is sent, as AnswerInvitation accepts only what stands here. One of the
  // company answers yes after a moment and goes through the same checks.
  parties(*captain.world).invitations.insert({captain.Uid(), invited.Uid()});
  invited.Send(PKS_ZC_ASK_INVITE_JOIN_TEAM{captain.name, captain.Uid(), captain.level});
  if (invited.Wanders())
    captain.AfterAMoment(
        [&invited](Player& me) { AnswerInvitation(invited, {.captainUid = me.Uid(), .agree = true}); });
}

void CallForHelp(Player& listener, int scene) {
  if (PartyOf(listener)) return;
  // GatherFor provides a team of the company for the scene if enough are free. Only the first such
  // team calls, and TellOfNeed may still hold the call back.
  GatherFor(listener, scene);
  for (const auto& [id, party] : parties(*listener.world).all)
    if (!HasGuest(party)) return TellOfNeed(listener, *Somebody(*listener.world, party.captain));
}

}  // namespace practice
