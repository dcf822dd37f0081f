/*
 * Turns server messages about people, monsters, pets, summoned units, NPCs and goods into records,
 * and has figures made for them. Most Bind functions find the table row, get a known or new
 * record, write what changes with each message, and hand the record to AddActor. Records and
 * figures live in two separate lists under the same id, so a figure can be given up and made anew
 * while its record stays. Movement is applied last, once the actor has been added.
 */
#include "actors/actor_binding.h"

#include "actors/actor.h"
#include "actors/character_manager.h"
#include "actors/health.h"
#include "actors/journeys.h"
#include "actors/left_behind.h"
#include "app/game_manager.h"
#include "base/number.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "features/camps/camp_id.h"
#include "features/teams/team_manager.h"
#include "features/welfare/holiday.h"
#include "net/messages/actors.h"
#include "player/actor_info.h"
#include "player/neighborhood.h"
#include "player/player.h"

namespace CharacterManager {

base::List<PKS_ZC_DERIVE_INFO> tempderive;

static Row Find(std::string_view table, int id) { return DataListManager::inst.GetData(table, id); }
static Row Find(std::string_view table, std::string_view name) { return DataListManager::inst.GetData(table, name); }

void SetHealth(Actor_Info& info, int hp) {
  info.hp = hp;
  info.nature.Set(NatureType::CAL_HP, hp);
  // Blows still waiting to land carry a health of their own, so they get the new one too;
  // otherwise they would keep the older value.
  if (auto actor = GetActor(info.id))
    for (auto& waiting : actor->m_hit_list) waiting.left_hp = hp;
}
static void SetHealth(Actor_Info& info, int hp, int most) {
  SetHealth(info, hp);
  info.nature.Set(NatureType::PRO_MAX_HP, most);
}
// A restarted server gives old ids to other actors.
static void MakeWayForAnother(int id) {
  RemoveActor(id);
  m_actorInfo_list.Remove(id);
}
// The record of a known actor, or a new one filled from its row.
template <class Fill>
static Shared<Actor_Info> Record(int id, const Row& row, Fill&& fill) {
  // A known record is kept if its jobID is still the name of the row, or if there is no row to
  // compare with. If id 70 was "Wolf" and the message now means "Bear", the old actor and record
  // go and a new record is filled. fill runs only for new records, so callers write changing
  // values such as position and health after this call. The result is null only for an unknown id
  // without a row.
  if (auto known = GetActorInfo(id)) {
    if (!row || known->jobID == row.Name()) return known;
    MakeWayForAnother(id);
  }
  if (!row) return nullptr;
  auto info = Make<Actor_Info>();
  info->id = id;
  info->jobID = row.Name();
  info->isPc = false;
  fill(*info);
  return info;
}

// --- characters

static void BindBasicPCInfo(Actor_Info& info, const PKS_ZC_CHARACTER_INFO& msg, const Row& job) {
  info.isPc = true;
  info.name = msg.name;
  info.jobID = msg.jobID;
  info.uid = msg.uid;
  info.id = msg.id;
  info.lookAngle = msg.angle;
  info.gemId = msg.brickId;
  info.sex = Actor_Info::GetSex(info.jobID);
  info.hairId = msg.dummyHead;
  info.hairColorId = msg.hairColor;
  info.eyeId = msg.dummyEye;
  info.weaponBL = msg.dummyBLWeapon;
  info.weaponBR = msg.dummyBRWeapon;
  // 0 means that nothing is worn there, and the job's own head piece is used.
  info.headTopId = msg.dummyHeadTop ? msg.dummyHeadTop : job.GetInt("head");
  info.headMiddleId = msg.dummyHeadMiddle;
  info.headBottomId = msg.dummyHeadBottom;
  info.mountId = msg.dummyMount;
  info.rootId = msg.dummyRoot;
  info.lastMount = msg.lastMount;
  info.hudIcon = job.GetString("face_Icon");
  info.faceUrl = msg.faceUrl;
  info.atksound = job.GetString("AtkSound");
  info.Camp = static_cast<Util::CampType>(msg.camp);
  info.MainID = msg.MainId;
  info.FamilyID = msg.Fid;
  info.titleID = msg.TitleId;
}

// Whether the new figure goes on running. The player's own does; others wait for the server's next message.
static bool RunsOn(const Actor& actor) { return actor.IsMyActor() && actor.CurState() == CharacterState::RUN; }

// An actor whose looks change is made anew, and goes on as before.
static void GoOnWhenMade(const Actor& actor) {
  // The callbacks below run when the old actor may already be destroyed, so they hold the record
  // and look the new figure up by its id. Only the first case that fits is carried over: a fallen
  // actor that also has a stored path just falls again.
  const auto info = actor.Info;
  if (actor.IsMyActor() && actor.AlreadyOnDead) {  // for others health decides
    WhenMade(info->id, [info] {
      auto fallen = GetActor(info->id);
      fallen->AlreadyOnDead = true;
      fallen->ChangeState(CharacterState::DEAD, true);
    });
  } else if (IsLeaving(actor)) {
    WhenMade(info->id, [info] {
      // Asked when the new figure is ready, not now, because the status may change in between.
      // BindPC sets Process for a flying character, and that counts as arrived.
      const bool hasArrived = info->WrapInfo != Actor_Info::QuestWrapStatus::Start;
      if (!hasArrived) GetActor(info->id)->ChangeState(CharacterState::WRAP, true);
    });
  } else if (!actor.StorePath.empty()) {
    // The path is copied, since it belongs to the actor that is about to go.
    WhenMade(info->id, [info, way = actor.StorePath] { GetActor(info->id)->StorePath = way; });
  } else if (RunsOn(actor)) {
    WhenMade(info->id, [info] { GetActor(info->id)->ChangeState(CharacterState::RUN, true); });
  } else if (actor.IsMyActor() && actor.IsCollecting) {
    WhenMade(info->id, [info] { GetActor(info->id)->CheckNextAfterWrap(); });  // it gathers anew
  }
}
void GiveUpFigure(Actor& actor) {
  const double untilItsNewFigureIsSeen = actor.IsMyActor() ? 0 : 0.24;  // see MakeAtOnce
  actor.SettleHits();
  // Has to come before the figure is taken apart, as it reads the actor's state, path and flags.
  GoOnWhenMade(actor);
  PLAYER::RemoveNeighbor(actor);
  actor.DestroyEmoticon();  // it is on the screen, not on the figure
  actor.DestroyComment();
  actor.SetVisibleTitle(false);
  // The object may stay for another 0.24 seconds, and must not go on acting beside its successor.
  actor.SetEnabled(false);
  Destroy(actor.object, untilItsNewFigureIsSeen);
  // Only the figure leaves its list. The record stays, and AddActor makes the next figure from it.
  m_actor_list.Remove(actor.Info->id);
}

void BindPC(const PKS_ZC_CHARACTER_INFO& msg, bool needDestory) {
  TeamManager::UpdateMember(msg);
  auto info = GetActorInfo(msg.id);
  if (info) {
    // For a known character only these fields and the position, level and flying state below are
    // renewed; name, hair and weapons change through UpdatePC.
    info->mountId = msg.dummyMount;
    info->rootId = msg.dummyRoot;
    info->titleID = msg.TitleId;
    info->MainID = msg.MainId;
    info->SaveBuff();
  } else {
    Row job = Find("Job", std::string_view(msg.jobID));
    if (!job) return;
    info = Make<Actor_Info>();
    info->type = ActorType::PC;
    BindBasicPCInfo(*info, msg, job);
  }
  // The saved angle is used once, for the player's own character, and the flag is cleared so that
  // later messages bring their own angle.
  if (msg.uid == PLAYER::current_character_uid && PLAYER::CurrentActorInfo() && PLAYER::petFlag) {
    info->lookAngle = PLAYER::saveLookAngle;
    PLAYER::petFlag = false;
  }
  auto actor = GetActor(info->id);
  const bool staysHere = actor && GameManager::NextScene().empty();  // the new position may be in the next zone
  info->cPos = {msg.posX, msg.posY};
  // The player's own running actor keeps its destination and so runs on from the new position. For
  // everybody else the destination becomes the position, so they stand.
  if (!staysHere || !RunsOn(*actor)) info->dPos = info->cPos;
  info->level = msg.level;
  info->IsFlying = msg.isFlying;
  if (msg.isFlying) info->WrapInfo = Actor_Info::QuestWrapStatus::Process;
  if (staysHere) actor->BindPosition(true);
  if (staysHere && needDestory) {
    GiveUpFigure(*actor);
  } else if (actor && needDestory) {
    PLAYER::RemoveNeighbor(*actor);
    LeaveBehind(*actor);
    m_actor_list.Remove(info->id);
  }
  AddActor(info);
}

// Changes known characters only: without a record or a job row nothing happens. Without a figure
// the record is still brought up to date, and the building is skipped.
void UpdatePC(const PKS_ZC_CHARACTER_INFO& msg) {
  TeamManager::UpdateMember(msg);
  auto info = GetActorInfo(msg.id);
  Row job = Find("Job", std::string_view(msg.jobID));
  if (!info || !job) return;
  BindBasicPCInfo(*info, msg, job);
  info->cPos = {msg.posX, msg.posY};
  info->level = msg.level;
  auto actor = GetActor(info->id);
  if (!actor) return;
  actor->SetActorInfo(info);
  actor->UpdateObjectTransform();
  info->AttackInfo.InitList(*info);
}
void BindPVPPC(Shared<Actor_Info> info, Vec2 pos) {
  info->cPos = info->dPos = pos;
  AddActor(info);
}

void BindAPC(const PKS_ZC_APC_INFO& msg) {
  const PKS_ZC_CHAR_SIMPLE_INFO& from = *msg.info;
  Row job = Find("Job", std::string_view(from.jobID));
  // A known id is left as it is, so a repeated message changes nothing.
  if (!job || GetActorInfo(from.id)) return;
  auto info = Make<Actor_Info>();
  info->type = ActorType::APC;
  info->isPc = false;
  info->isAPC = true;
  info->name = from.name;
  info->jobID = from.jobID;
  info->uid = from.uid;
  info->id = from.id;
  info->owner_instance_id = msg.owner_instance_id;
  info->cPos = info->dPos = {from.posX, from.posY};
  SetHealth(*info, from.hp, from.maxHp);
  info->sex = Actor_Info::GetSex(info->jobID);
  info->lookAngle = from.angle;
  info->hairId = from.dummyHead;
  info->weaponBL = from.dummyBLWeapon;
  info->headTopId = from.dummyHeadTop;
  info->headMiddleId = from.dummyHeadMiddle;
  info->mountId = from.dummyMount;
  info->level = from.level;
  info->hudIcon = job.GetString("face_Icon");
  info->atksound = job.GetString("AtkSound");
  info->BuffUpdate(msg.buff_list);
  AddActor(info);
}

// --- monsters, pets, summoned units

static Shared<Actor_Info> MonsterRecord(const PKS_ZC_MONSTER_INFO& msg) {
  Row row = Find("Monster", msg.type_id);
  // Record compares only the kind, so it can't tell a new monster from a dead one of the same
  // kind. If a "Wolf" lies dead under id 70 and a message gives id 70 with 500 health, this is
  // another wolf, and the old one has to go first.
  if (auto lying = GetActor(msg.instance_id); lying && lying->AlreadyOnDead && msg.hp > 0)
    MakeWayForAnother(msg.instance_id);
  auto info = Record(msg.instance_id, row, [&](Actor_Info& made) {
    made.type = ActorType::MONSTER;
    made.isBoss = row.GetInt("IsBoss") == 1;
    made.isCanHit = row.Get("CanHit") == "TRUE";
    made.name = row.GetString("MonsterName");
    made.Job = row.GetString("Job");
    made.Race = row.GetString("Race");
    made.atlasName = row.GetString("AtlasDungeon");
    made.hudIcon = row.GetString("HudIconName");
    made.atksound = row.GetString("AtkSound");
    made.level = row.GetInt("level");
  });
  if (!info) return nullptr;
  // With the destination at the position it stands still; BindMonsterSimple adds a movement
  // afterwards.
  info->cPos = info->dPos = {msg.pos->x, msg.pos->y};
  SetHealth(*info, msg.hp, msg.hp_max);
  info->lookAngle = info->initAngle = msg.angle;
  return info;
}
// An actor kept over a lost connection may stand elsewhere by now.
static void PutInPlace(int id) {
  auto actor = GetActor(id);
  if (!actor) return;
  // The figure is moved to the record's new position, and a run or chase is ended, as it would
  // lead on from the old place.
  actor->BindPosition(true);
  if (actor->Is(CharacterState::RUN) || actor->Is(CharacterState::CHASE))
    actor->ChangeState(CharacterState::IDLE, true);
}
void BindMonster(const PKS_ZC_MONSTER_INFO& msg) {
  auto info = MonsterRecord(msg);
  if (!info) return;
  PutInPlace(info->id);
  info->BuffUpdate(msg.buff_list);
  info->IsBorn = false;
  AddActor(info);
}
void BindMonsterSimple(const PKS_ZC_MONSTER_SIMPLE_INFO& msg) {
  auto info = MonsterRecord(*msg.monsterInfo);
  if (!info) return;
  info->IsBorn = msg.isBorn;
  PutInPlace(info->id);
  info->BuffUpdate(msg.monsterInfo->buff_list);
  AddActor(info);
  // After PutInPlace, which would otherwise stop the movement that begins here.
  FollowMove(info->id, msg.moveInfo);
}

void BindPet(const PKS_ZC_PET_INFO& msg) {
  Row row = Find("Pet", msg.type_id);
  auto info = Record(msg.instance_id, row, [&](Actor_Info& made) {
    made.type = ActorType::PET;
    made.isPet = true;
    made.name = row.GetString("PetName");
    made.Job = row.GetString("Job");
    made.Race = row.GetString("Race");
    // A Race of "Fire", for example, gives "hud_type_icon_Fire".
    made.hudIcon = "hud_type_icon_" + made.Race;
    made.atksound = row.GetString("AtkSound");
    made.pet_uid = msg.pet_uid;
  });
  if (!info) return;
  info->cPos = info->dPos = {msg.pos->x, msg.pos->y};
  SetHealth(*info, msg.hp, msg.hp_max);
  info->level = msg.level;
  info->BuffUpdate(msg.buff_list);
  AddActor(info);
}
void BindPetSimple(const PKS_ZC_PET_SIMPLE_INFO& msg) {
  BindPet(*msg.petInfo);
  auto info = GetActorInfo(msg.petInfo->instance_id);
  // There is still no record if the id was unknown and the pet has no row.
  if (!info) return;
  info->owner_instance_id = msg.petInfo->owner_instance_id;
  FollowMove(info->id, msg.moveInfo);
}

static void BindDerive(const PKS_ZC_DERIVE_INFO& msg, bool isBorn) {
  Row row = Find("Derive", msg.type_id);
  auto info = Record(msg.instance_id, row, [&](Actor_Info& made) {
    made.type = ActorType::DERIVE;
    made.isDerive = true;
    made.name = row.GetString("DeriveName");
    made.Job = row.GetString("Job");
    made.Race = row.GetString("Race");
    made.hudIcon = "hud_type_icon_" + made.Race;
  });
  if (!info) return;
  info->cPos = info->dPos = {msg.pos->x, msg.pos->y};
  SetHealth(*info, msg.hp, msg.hp_max);
  info->level = msg.level;
  info->life = msg.life;
  info->elapsed_life = msg.elapsed_life;
  info->owner_instance_id = msg.owner_instance_id;
  info->BuffUpdate(msg.buff_list);
  // Set only if it is missing, so that a speed the record already has isn't overwritten. BindStat
  // takes it from here when the actor is built.
  if (!info->nature.ContainKey(NatureType::attackSpeed))
    info->nature.Set(NatureType::attackSpeed, row.GetInt("BasicASPD"));
  info->IsBorn = isBorn;
  tempderive.push_back(msg);
  AddActor(info);
}
void BindDerive(const PKS_ZC_DERIVE_INFO& msg) { BindDerive(msg, false); }
void BindSimpleDerive(const PKS_ZC_DERIVE_SIMPLE_INFO& msg) { BindDerive(*msg.info, msg.isBorn); }
void RemoveFromTempDerive(int deriveID) {
  auto found = std::ranges::find(tempderive, deriveID, &PKS_ZC_DERIVE_INFO::instance_id);
  // Only the first entry with this id goes; an id that isn't listed changes nothing.
  if (found != tempderive.end()) tempderive.erase(found);
}

// --- people and things

static base::List<int> QuestIds(const Row& row) {
  base::List<int> ids;
  // "12:15:40" gives 12, 15 and 40; an empty text gives an empty list.
  if (auto text = row.Get("questList"); !text.empty())
    for (auto& piece : base::Split(text, ":")) ids.push_back(base::ToInt(piece));
  return ids;
}

void BindNPC(const PKS_ZC_NPC_INFO& msg) {
  Row row = Find("NPC", std::string_view(msg.npcName));
  // The holiday decides only whether an unknown NPC appears; one that is already known is still
  // updated. 0 keeps it away, 1 needs ChristmasActivityCheck, and 2, for example, lets it in on
  // any day.
  if (!GetActorInfo(msg.instance_id)) {
    enum { Never, OnlyThen };  // any other number: always
    int holiday = row.GetInt("Holiday");
    if (holiday == Never || (holiday == OnlyThen && !GameManager::ChristmasActivityCheck())) return;
  }
  auto info = Record(msg.instance_id, row, [&](Actor_Info& made) {
    made.type = ActorType::TRIGGER;
    made.IsTrigger = true;
    constexpr int WorldBoss = 1;
    made.IsWorldBoss = row.GetInt("specType") == WorldBoss;
    made.name = row.GetString("NpcName");
    made.level = row.GetInt("level");
    made.hudIcon = row.GetString("HudIconName");
    made.questList = QuestIds(row);
  });
  if (!info) return;
  info->cPos = {msg.x, msg.y};
  info->lookAngle = info->initAngle = msg.angle;
  int mark = static_cast<int>(msg.quest_type);
  // A number outside 0 to 3 leaves the former mark in place.
  if (mark >= 0 && mark <= 3) info->mark = static_cast<Actor_Info::MarkType>(mark);
  AddActor(info);
}

static void SetOwner(Actor_Info& flag, int camp) {
  // A number that is no camp means that nobody owns the flag.
  flag.Camp = CampId::IsCamp(camp) ? static_cast<Util::CampType>(camp) : Util::CampType::None;
  if (auto actor = GetActor(flag.id); actor && actor->m_gaugeBar) actor->UpdateGuage();
}
void BindNPCItem(const PKS_ZC_GOODS_INFO& msg) {
  Row row = Find("Goods", std::string_view(msg.Name));
  auto info = Record(msg.InstanceId, row, [&](Actor_Info& made) {
    made.type = ActorType::GOODS;
    made.IsGoods = true;
    made.IsFlag = row.GetInt("battleArea") > 0;
    made.name = row.GetString("NpcName");
    made.hudIcon = row.GetString("HudIconName");
    made.questList = QuestIds(row);
  });
  if (!info) return;
  // The owner can change with each message, so it is set here and not while the record is filled.
  if (info->IsFlag) SetOwner(*info, msg.CAMPOWNER);
  info->cPos = {msg.X, msg.Y};
  info->lookAngle = info->initAngle = msg.Angle;
  AddActor(info);
}

Ref<Actor> UpdateActorByInfo(Shared<Actor_Info> info) {
  auto actor = GetActor(info->id);
  if (!actor) return nullptr;
  // Copied first, because building anew may turn the actor.
  const Vector3 forward = actor->forward;
  actor->SetActorInfo(info);
  actor->object->SetEuler(actor->forward = forward);
  // Process turns the actor towards lookAngle, so it has to match the restored direction, or the
  // figure would swing away again.
  actor->lookAngle = forward.y;
  return actor;
}

}  // namespace CharacterManager
