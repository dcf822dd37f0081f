/*
 * Sets up a battle on the local server, feeds it requests and moves its time by hand. The
 * constructors fill the shared tables, describe the player and hand both to Begin, which installs
 * the clock, seeds the random source, starts the server and reports the map as loaded. From then
 * on Frame is the one step of time: it moves the clock and updates the server, and Run and Play
 * are built on it. Server, tables and answers are shared by the whole process, so one Dungeon must
 * be gone before the next begins.
 */
#include "dungeon.h"

#include "base/format.h"
#include "base/number.h"
#include "battle/rules/buff.h"
#include "battle/rules/skill.h"
#include "engine/platform/resource.h"

// Static because the response handler has no Dungeon at hand. Begin empties it, so answers can
// still be read after the Dungeon that got them is gone.
std::vector<Dungeon::Answer> Dungeon::answers;

namespace {

// Open ground, and the same for players.
class Ground : public Resource::Source {
  // Both grid names are answered with the same bytes.
  bool Exists(std::string_view file) const override {
    return file == "Grid/Cave.bytes" || file == "Grid/CaveBig.bytes";
  }
  bool Read(std::string_view file, std::string& bytes) const override {
    if (!Exists(file)) return false;
    constexpr int Side = 61;
    const double version = 0.1;
    const std::int32_t count = Side * Side;
    // The layout is an 8-byte version, a 4-byte count and then two 4-byte numbers per cell, in the
    // byte order of the machine. With 61 * 61 = 3721 cells that makes 12 + 3721 * 8 = 29780 bytes.
    // The count has to match the cells that the loops append.
    bytes.assign(reinterpret_cast<const char*>(&version), 8).append(reinterpret_cast<const char*>(&count), 4);
    for (std::int32_t x = 0; x < Side; ++x)
      for (std::int32_t y = 0; y < Side; ++y)
        bytes.append(reinterpret_cast<const char*>(&x), 4).append(reinterpret_cast<const char*>(&y), 4);
    return true;
  }
  std::vector<std::string> Files(std::string_view) const override { return {}; }
};

// The keys that skills pass.
const std::map<int, const char*> BuffKeys = {
    {46, "ImmuneControl"},  {47, "ChenMo"},       {48, "XuanYun"},         {61, "CastSkill"},
    {79, "ZhuoShao"},       {156, "KongJu"},      {4042, "BOSS4SF"},       {5903, "ChaoFeng"},
    {5904, "HuiFuTX"},      {5910, "FangYuZH"},   {5911, "GongJiZH"},      {5912, "ChaoFengDATK"},
    {5913, "ChaoFengDDEF"}, {5952, "SQianKunYZ"}, {5954, "SHuiFuTX"},      {5956, "SJianTa"},
    {5960, "SFangYuZH"},    {5961, "SGongJiZH"},  {5962, "SChaoFengDATK"}, {5963, "SChaoFengDDEF"},
    {5985, "SRKongQiP"},    {5987, "SRJuFeng"},   {5990, "SRFangYuZH"},    {5992, "SRChaoFengDATK"},
    {90230, "MCAbyC"},      {90240, "MCAbyR"},    {90250, "MCCbyC"},       {90260, "MCDbyD"},
    {90270, "MCAbyD"},      {90320, "MCFbyA"},    {90400, "MCBbySR"},      {90450, "MCBbyC"},
    {90490, "MCPbyD"},
};

// A piece of a row that is pasted into the job, monster and pet rows, so one change here reaches
// all of them. The spaces at both ends keep it apart from the neighbouring attributes.
constexpr const char* UnitStats =
    R"( PRO_DEF="20" PRO_HIT="80" PRO_DODGE="20" PRO_CRIT="30" PRO_TENACITY="20" REG_CRIT_MULTIPLE="1500" BasicRHP="1" BasicSPD="300" BasicASPD="1000" )";

// Writes the tables that a Setup dungeon needs. It has to run before the zone row is fetched and
// the server is started. A level row grows with its level: level 30 has 3000 health and 30 attack.
void MakeTables(const Dungeon::Setup& setup) {
  const auto table = Dungeon::Table;
  table("Zone", R"(<r id="101" name="Cave" fileName="Cave" PVPType="0" begin_pos_x="10" begin_pos_y="10"/>)");
  table("Action", R"(<r id="1" name="knight" hitDelay="0.4" onHitAnimTime="0.3"/>
                     <r id="2" name="slime" hitDelay="0.4" onHitAnimTime="0.3"/>)");
  table("Job", Format(R"(<r id="1" name="{0}" ATTACK="{1}" JobItemId="1" type="knight" Radius="0.5" Tag="1" Buff="None"
                          PRO_MAX_HP="1000" PRO_ATK="60" BasicRANGE="20" {2}/>)",
                      setup.job, setup.attacks, UnitStats));
  std::string levels;
  for (int level = 1; level <= 100; ++level)
    levels += Format(R"(<r id="{0}" PRO_MAX_HP="{1}" PRO_ATK="{0}" PRO_DEF="5" PRO_HIT="5" PRO_DODGE="5" PRO_CRIT="5"
                         PRO_TENACITY="5"/>)",
                     level, level * 100);
  table("PlayerProperty", levels);

  // {0} to {5} are id, name, boss flag, skill, health and attack, and {6} takes the shared stats.
  // Rock has neither attack nor skill but 100000 health, so it stands as a patient target.
  const char* monster = R"(<r id="{0}" name="{1}" type="slime" Radius="0.5" level="5" IsBoss="{2}" Tag="1" Skill="{3}"
      PRO_MAX_HP="{4}" PRO_ATK="{5}" BasicRANGE="10" SearchRange="8" Patrol="4" ReviviTime="0" AtkFrequence="1.5"
      CanHit="TRUE" CanKnockFly="TRUE" {6}/>)";
  table("Monster", Format(monster, 5001, "Slime", 0, 10010, 300, 60, UnitStats) +
                       Format(monster, 5002, "SlimeKing", 1, 4010, 12000, 150, UnitStats) +
                       Format(monster, 5003, "Rock", 0, 0, 100000, 0, UnitStats) +
                       Format(monster, 5004, "Archer", 0, 10020, 300, 40, UnitStats));
  table("ZoneMonster", setup.spawnPoints);
  table("Pet", Format(R"(<r id="1" Skill="5901" type="slime" PRO_MAX_HP="1000" PRO_ATK="100" PRO_FERITY="10"
                          PRO_SURVIVAL="10" PRO_AGILITY="10" BasicRANGE="12" {0}/>
                         <r id="2" Skill="5904" type="slime" PRO_MAX_HP="1000" PRO_ATK="100" PRO_FERITY="10"
                          PRO_SURVIVAL="10" PRO_AGILITY="10" BasicRANGE="12" {0}/>)",
                      UnitStats));
  table("PetMounts", R"(<r id="9" EFF_MOVING_SPEED_RATIO="2000"/>)");

  constexpr const char* Shapes[] = {"Circle", "Square", "Pan", "Cross"};
  std::string skills;
  // There is one row for each skill that has a handler, so a new handler gets a row without a
  // change here. The id alone decides the figures: below 1000 there is no cooldown, and 10001 to
  // 10099 start at the target with a splash range of 2 instead of 5.
  for (int id : Dungeon::SkillIds()) {
    const bool isSupport = id > 5900 && id < 6001;
    const bool isAttack = id<1000, isSmall = id> 10000 && id < 10100;
    skills += Format(
        R"(<r id="{0}" name="S{0}" SplashType="{7}" Target="{8}" Width="1" Pan="120" Start="{6}" SplashRange="{1}"
        CastRange="5" DamageLimitCnt="5" IsNeedTarget="0" ContainTarget="1" CoolTime="{2}" HoldTime="0.2"
        BreakAnimTime="0.4" CastingTime="0.5" AtkParam="1.2" DamageParam="20" SkillParam1="{3}" SkillParam2="{4}"
        MoveType="{5}"/>)",
        id, isSmall ? 2 : 5, isAttack ? 0 : 2, isSupport ? 1000 : 2, isSupport ? 50 : 1,
        id == 114 || id == 124 ? "charge" : "", isSmall ? "Target" : "This", Shapes[setup.variedSkills ? id % 4 : 0],
        setup.variedSkills && isSupport ? "Ally" : "Enemy");
  }
  table("Skill", skills);

  std::string buffs;
  for (int id : Dungeon::BuffIds()) {
    auto key = BuffKeys.find(id);
    const bool isChannel = id == 61 || id == 4042, isStack = id >= 90230 && id <= 90270;
    // Ids without an entry in BuffKeys are named "B" and the id. ParamList has eleven values, as
    // many as BuffIds passes when it looks for the behaviours.
    buffs += Format(R"(<r id="{0}" name="{1}" DurationTime="3" OverlayType="{2}" StackLimit="3" IsSpecial="{3}"
        IsVisible="1" Type="{0}" SubType="{0}" ParamList="10|20|30|40|50|60|70|80|90|100|110"/>)",
                    id, key == BuffKeys.end() ? "B" + ToText(id) : key->second,
                    isChannel ? 0
                    : isStack ? 5
                              : 3,
                    isChannel ? 1 : 0);
  }
  table("Buff", buffs);
}

}  // namespace

// Name and rows go into the XML unescaped, so quotes and angle brackets in them must already form
// valid markup.
void Dungeon::Table(const std::string& name, const std::string& rows) {
  DataListManager::inst.Parse("", "<idspace id=\"" + name + "\">" + rows + "</idspace>");
}

// The search through all ids runs once, at the first call, and the list is shared from then on. An
// id counts when its handler has a name.
const List<int>& Dungeon::SkillIds() {
  static const List<int> ids = [] {
    List<int> found;
    for (int id = 1; id < 100'000; ++id)
      if (!SkillControl::Handler(id).Name.empty()) found.push_back(id);
    return found;
  }();
  return ids;
}

const List<int>& Dungeon::BuffIds() {
  static const List<int> ids = [] {
    List<int> found;
    FieldObject unit;
    for (int id = 1; id < 91'000; ++id) {
      if (id == 9100) id = 90'000;  // there are no ids between
      // A behaviour is made from real figures and an owner, so the probe gives eleven parameters
      // of 1 and a bare unit that lives as long as the search.
      IBuff buff{.Id = id, .ParamList = List<float>(11, 1.0f), .Owner = &unit};
      if (!BuffControl::Init(id, buff, &unit)->Name.empty()) found.push_back(id);
    }
    return found;
  }();
  return ids;
}

// The player takes the stats of the Setup, not those of the level table. Tables and ground are in
// place before Begin starts the server.
Dungeon::Dungeon(const Setup& setup) {
  MakeTables(setup);
  Resource::AddSource(std::make_shared<Ground>());
  PlayerEntry player{.position = setup.place};
  player.info = {.uid = 77, .jobID = setup.job, .level = setup.level};
  Util::Nature nature;
  nature.Set(NatureType::PRO_MAX_HP, setup.health);
  nature.Set(NatureType::CAL_HP, setup.health);
  nature.Set(NatureType::PRO_ATK, setup.attack);
  nature.Set(NatureType::PRO_DEF, 50);
  nature.Set(NatureType::PRO_HIT, 200);
  nature.Set(NatureType::PRO_CRIT, 100);
  nature.Set(NatureType::REG_CRIT_MULTIPLE, 1500);
  nature.Set(NatureType::speed, 300);
  nature.Set(NatureType::attackSpeed, 1000);
  nature.Set(NatureType::attackRange, 20);
  // The entry carries its stats as pairs of key and value, so every key is copied, including those
  // that stayed at their default.
  for (int key = 1; key <= NATURE_TYPES; ++key) player.natures.push_back({key, nature.GetValue(key)});
  for (int id : setup.skills) player.skills.push_back({.Id = id, .Cd = "", .Level = 3});
  // The types alternate between the two rows of the Pet table: the first pet has uid 101 and type
  // 2, the second uid 102 and type 1.
  for (int i = 1; i <= setup.pets; ++i)
    player.pets.Pets.push_back({.Uid = 100u + i, .TypeId = 1 + i % 2, .Type = 1, .EquipIndex = i, .Level = 20});
  Begin(DataListManager::inst.GetData("Zone", 101), player, setup.rewards);
}

Dungeon::Dungeon(const std::string& content, const Practice& practice) {
  DataListManager& tables = DataListManager::inst;
  // The tables outlive a Dungeon, so the folder is read only while there is no Zone table yet.
  if (!tables.GetDataList("Zone")) {
    Resource::AddFolder(content);
    for (auto& file : std::filesystem::recursive_directory_iterator(content + "/XML"))
      if (file.path().extension() == ".xml") tables.Parse(file.path(), "");
  }
  const Row zone = tables.GetData("Zone", practice.zone), job = tables.GetData("Job", practice.job);
  PlayerEntry player{.position = Vec2(zone.GetFloat("begin_pos_x"), zone.GetFloat("begin_pos_y"))};
  player.info = {.uid = 77, .jobID = practice.job, .level = practice.level};
  // The five skills come from the job's own columns BasicSkill1 to BasicSkill5. Their level rises
  // by one for every five levels of the player: level 10 gives 3.
  for (int slot = 1; slot <= 5; ++slot)
    player.skills.push_back({.Id = job.GetInt("BasicSkill" + ToText(slot)), .Cd = "", .Level = 1 + practice.level / 5});
  // One id further for every five levels, up to thirteen: level 10 gives 40002007, and from level
  // 65 on it stays at 40002018.
  const int dragon = 40002005 + std::min(practice.level / 5, 13);  // which has risen in grade meanwhile
  for (int i = 1; i <= practice.pets; ++i)
    player.pets.Pets.push_back(
        {.Uid = 100u + i, .TypeId = dragon, .Type = 1, .EquipIndex = i, .Level = practice.level});
  Begin(zone, player, true);
}

// The clock and the seed come before the start, so that a battle with the same requests runs the
// same way again. The request comes last, as it goes to the client of a running server.
void Dungeon::Begin(Row zone, const PlayerEntry& player, bool rewards) {
  Clock::Use(&clock);
  RAND::Source().Seed(1);
  answers.clear();
  // The body is only a view, so it is copied before it is kept.
  Client::OnClientResponse = [](std::uint32_t id, std::string_view body) {
    answers.push_back({id, std::string(body)});
  };
  ServerEntry& server = ServerEntry::inst();
  server.Start(zone);
  server.AddPlayer(player);
  if (rewards) server.SetRewards({});
  Request(PKS_CZ_MAP_LOADING_DONE{.mapId = zone.ID()});
}

// Each pass sends at most one request and then lets a quarter of a second go by, also after the
// continue. The list of skills must not be empty, since the turn is taken modulo its length: three
// skills go 0, 1, 2, 0. The turn moves on with each cast sent, whether or not the server carries
// it out.
bool Dungeon::Play(const List<int>& skills) {
  for (int turn = 0; clock.seconds < 600; Run(0.25f)) {
    PlayerChar& player = Player();
    if (player.IsState_Dead()) return false;
    if (auto target = Map().GetNearestFieldObjectInRange(player.Position, 9, Util::TYPE::MONSTER)) {
      if (Vec2::GetRange(player.Position, target->Position) < 2) Cast(skills[turn++ % skills.Count()], *target);
      else Move(target->Position);
      continue;
    }
    bool isOver = true;
    // With no monster within 9, the walk leads to the first spawn point that has lost fewer
    // monsters than its row's max. Without spawn points the battle counts as won at once, even if
    // a spawned monster stands farther away.
    for (auto& [id, point] : Map().monsterRegenList) {
      const Row row = DataListManager::inst.GetData("ZoneMonster", id);
      if (point->RemoveCount >= row.GetInt("max")) continue;
      isOver = false;
      Move({row.GetFloat("genPosX"), row.GetFloat("genPosZ")});
      break;
    }
    if (isOver) return true;
  }
  return false;
}

// The server goes first, while its clock is still there. Then the clock is taken out of use,
// because it is a member and ends with this object.
Dungeon::~Dungeon() {
  ServerEntry::inst().Release();
  Clock::Use(nullptr);
}

// The clock moves first, so the update already sees the new time.
void Dungeon::Frame(float seconds) {
  clock.Advance(seconds);
  ServerEntry::inst().Update(seconds);
}

void Dungeon::Run(float seconds) {
  // A power of two adds up without rounding, so Run(0.25f) is exactly 8 frames. A part of a step
  // counts as a whole one, and zero runs none.
  constexpr float Step = 1 / 32.0f;
  for (float t = 0; t < seconds; t += Step) Frame(Step);
}

void Dungeon::Cast(int skillId, IFieldObject& target) {
  // The direction keeps its length: from (10, 10) to (13, 14) it is (3, 4).
  const Vec2 way = target.Position - Player().Position;
  Request(PKS_CZ_CHARACTER_SKILL{
      .target_instance_id = target.Instance_id,
      .target_type = static_cast<int>(target.type),
      .skill_id = skillId,
      .angleX = way.x,
      .angleY = way.y,
      .posX = target.Position.x,
      .posY = target.Position.y,
  });
}
