#pragma once
#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "base/list.h"
#include "config/actor_type.h"
#include "config/data_list.h"
#include "config/vec2.h"
#include "config/world_types.h"
#include "player/attack_list.h"
#include "player/currencies.h"
#include "player/nature.h"
#include "player/vek_stat.h"

class Actor;
class Buff;
struct PKS_ZC_BUFF;
struct PKS_ZC_BUFF_ITEM;
struct PKS_ZC_CHARACTER_SKILL;

// All that is known of an actor of the zone: who it is, how it looks, what it can do and its buffs. The registry of
// actors fills it from the server's messages.
struct Actor_Info : base::Tracked {
  // --- who
  int id = 0;      // in the zone
  int uid = 0;     // of a character, for ever
  int MainID = 0;  // of a character's home server
  std::string name;
  ActorType type = ActorType::PC;
  std::string jobID;  // the name of its row in "Job", "Monster", "Pet", …
  std::string Job, Race;
  std::string sex = "M";  // or "W"
  int titleID = 0;
  std::uint64_t pet_uid = 0;
  Util::CampType Camp = Util::CampType::None;
  int FamilyID = 0;
  int owner_instance_id = 0;  // of a pet or a summoned unit

  bool isPc = false, isAPC = false, IsTrigger = false, IsGoods = false, isPet = false, isDerive = false;
  bool isWeddingModel = false, IsFlag = false, IsObserver = false, isBoss = false, IsWorldBoss = false;
  bool IsMonster() const { return !(IsTrigger || isPc || isAPC || isDerive || isPet || IsGoods || isWeddingModel); }

  // --- how it looks
  std::string headName, hudIcon, atlasName, faceUrl, atksound;
  int hairId = 0, eyeId = 0, hairColorId = 0;
  int headTopId = 0, headMiddleId = 0, headBottomId = 0;
  int weaponBL = 0, weaponBR = 0;
  int mountId = 0, lastMount = 0;  // 0: none
  int rootId = 0, petId = 0;
  int gemId = 0;
  int pose_id = 0;
  enum class MarkType { NONE, QUEST_AVAIABLE, QUEST_PROGRESS, QUEST_COMPLETE } mark = MarkType::NONE;

  // --- what it can do
  int level = 0, power = 0, rank = 0, yesterdayRank = 0;
  std::uint32_t exp = 0;
  int hp = 0, ep = 0, max_ep = 0;
  VekStat stat, value;  // by the server's names, such as "MaxEP"
  Nature nature;
  Currencies currencies;
  AttackList AttackInfo;
  base::List<std::uint64_t> fightMountIDList;  // mounts that fight beside it
  base::List<int> questList;                   // offered by an NPC
  bool isCanHit = true;
  bool IsAutoHunt = false;
  SkillPlay PlaySkillStatus = SkillPlay::Unset;
  std::shared_ptr<const PKS_ZC_CHARACTER_SKILL> SavedSkillMsg;

  // --- where
  Util::Vec2 cPos, dPos;  // its place, and where it is heading
  int lookAngle = 0, initAngle = 0;
  float OringinLookAngle = 0;  // before it turned for a moment
  int target_Id = 0;
  float radius = 0.5f;
  bool IsBorn = true;  // begins by appearing
  bool IsFlying = false, IsMounting = false;
  int SavedMountID = -1;  // to mount again after a revival
  enum class QuestWrapStatus { Start, Process, None } WrapInfo = QuestWrapStatus::None;
  double life = 0, elapsed_life = 0;  // of a summoned unit

  // --- buffs
  base::List<base::Shared<Buff>> m_buff_list;  // as they came
  int GetBuffCount() const { return m_buff_list.Count(); }
  base::Shared<Buff> GetBuffByIndex(int index) const;
  base::Shared<Buff> GetBuff(std::uint32_t instanceID) const;
  void BuffUpdate(const base::List<PKS_ZC_BUFF>& msgs);  // the whole list
  // Sets the times of some, and adds new ones.
  void BuffUpdateStatus(const base::List<PKS_ZC_BUFF_ITEM>& items, int ownerID, base::Ptr<Actor> actor);
  void BuffClear();
  void ProcessBuffTime(float deltaTime, int instance_id);

  // Effects of buffs, to show them again on a rebuilt model.
  struct EffInfo {
    int effType = 0;  // an EFF::Way
    float restTime = 0;
    Row effData;
  };
  struct BuffInfo {
    base::List<EffInfo> effList;
  };
  base::List<BuffInfo> SavedBuff;
  void SaveBuff();

  // --- what it can't do for a while
  enum class ControlType { NONE, NOTATTACK, NOTMOVE, NOTSKILL, NOTUSEITEM };
  struct ControlInfo {
    ControlType Type = ControlType::NONE;
    float Duration = 0;
    bool Active = false;
  };
  std::array<ControlInfo, 4> ControlAction{
      {{ControlType::NOTMOVE}, {ControlType::NOTATTACK}, {ControlType::NOTSKILL}, {ControlType::NOTUSEITEM}}};
  ControlInfo& Control(ControlType type);
  void SetControlInfo(ControlType type, float duration, bool active);
  bool IsDizzy() { return Control(ControlType::NOTATTACK).Active && Control(ControlType::NOTMOVE).Active; }
  bool IsCanMove() const;  // neither a control nor a buff prevents it

  // --- jobs. Those of women end in "2".
  static std::string GetSex(std::string_view jobID);
  static bool CheckGender(std::string_view jobID, int sexLimit);  // a Share::SexLimit
  static std::string GetJob(std::string_view jobID);
  static std::string GetJobItem(std::string_view jobID);
  bool CheckJobLimit(std::string_view jobID) const;  // may use things for that job; "0" is for all

  static Row VIPData();  // of the player's own VIP level, else the last row

  // --- nothing in the game calls this
  void BuffAdd(const PKS_ZC_BUFF& msg);
};
