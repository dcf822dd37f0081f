// The server sends notices as a type and a list of names and ids. Each type says what stands in its text for them.
#include "base/format.h"
#include "base/number.h"
#include "config/color.h"
#include "config/data_list_manager.h"
#include "config/item_kinds.h"
#include "config/rows.h"
#include "config/text.h"
#include "features/camps/camp_id.h"
#include "features/equipment/equip_checks.h"
#include "features/lucky_draw/luck_draw.h"
#include "net/written.h"
#include "notify/notice_manager.h"
#include "notify/notice_type.h"

namespace {
using Params = List<std::string>;

// For arguments that a notice cannot do without. Nothing here catches the throw, so it leaves
// GetContentMsg and AddMsg before a chat line is written or the notice is queued.
Row Find(std::string_view table, int id) {
  Row row = DataListManager::inst.GetData(table, id);
  if (!row) ThrowMissing();  // the notice is dropped
  return row;
}
// The colour is opened but not closed, so it runs on into the text behind the name unless the
// caller appends COLOR::NEnd, as Box does.
std::string Coloured(const Row& row, std::string_view name) {
  return COLOR_CARD::NQualityColor(row.GetInt("Quality")) + row.GetString(name);
}

// --- what an argument shows, from the parameter at that place on

std::string Text(const Params& p, int i) { return NET::AsShown(p[i]); }  // mostly somebody's name
// No joiner is added, so markup in the parameter takes effect. The rules use it for the types from
// System to CustomSystem alone; names have to go through Text.
std::string OwnText(const Params& p, int i) { return p[i]; }             // with markup
std::string Pet(const Params& p, int i) { return Coloured(Find("Pet", StrictInt(p[i])), "PetName"); }
// The table of mounts has its names in the column "PetName" as well.
std::string Mount(const Params& p, int i) { return Coloured(Find("PetMounts", StrictInt(p[i])), "PetName"); }
std::string Item(const Params& p, int i) { return Coloured(Find("Card", StrictInt(p[i])), "ItemName"); }
std::string Monster(const Params& p, int i) { return Find("Monster", StrictInt(p[i])).GetString("MonsterName"); }
// Here the parameter is the key of the row itself, not a number, so it is looked up as a string.
std::string NamedMonster(const Params& p, int i) {
  Row row = DataListManager::inst.GetData("Monster", p[i]);
  if (!row) ThrowMissing();
  return row.GetString("MonsterName");
}
std::string Map(const Params& p, int i) { return Find("Zone", StrictInt(p[i])).GetString("mapName"); }
// Does not go through Find: an id without a row raises no ThrowMissing here, unlike in Map.
std::string AnyMap(const Params& p, int i) {
  return DataListManager::inst.GetData("Zone", ToInt(p[i])).GetString("mapName");
}
std::string AnyItem(const Params& p, int i) { return ItemRow(ToInt(p[i])).GetString("ItemName"); }
// The parameter is the mark that CampSigns would draw as a sprite, but the text gets the camp's
// name in words. Anything else, %M00 included, leaves the place empty.
std::string Camp(const Params& p, int i) {
  return p[i] == "%M01" ? TEXT::LABEL("ZYLM") : p[i] == "%M02" ? TEXT::LABEL("HJWD") : "";
}
// The same two names as in Camp, for types that send the camp as a number.
std::string CampNumber(const Params& p, int i) {
  const int camp = StrictInt(p[i]);
  return camp == CampId::Freedom ? TEXT::LABEL("ZYLM") : camp == CampId::Royal ? TEXT::LABEL("HJWD") : "";
}
std::string CampTitle(const Params& p, int i) { return Find("CampTitle", StrictInt(p[i])).Name(); }
// Eight stars make one step of quality, by integer division: 7 has the colour of quality 0, 8 that
// of 1, and 17 that of 2.
std::string Stars(const Params& p, int i) {
  const int star = StrictInt(p[i]);
  return COLOR_CARD::NQualityColor(star / 8) + PLAYER::GetStarName(star);
}
std::string StarTier(const Params& p, int i) { return COLOR_CARD::GetEquipStarStr(StrictInt(p[i]), true); }
// Two formats, one in the other: the coloured name goes into "Message_Equip", and the result into
// the string for the item's quality.
std::string Equipment(const Params& p, int i) {
  const Row row = Find("Card", StrictInt(p[i]));
  return Format(COLOR_CARD::GetPetQualiyStr(row.GetInt("Quality")),
                Format(TEXT::LABEL("Message_Equip"), Coloured(row, "ItemName")));
}
// Jewels take their colour from GetJewelGrade instead of NQualityColor. Reward makes the same
// distinction, so the two have to change together.
std::string Jewel(const Params& p, int i) {
  const Row row = Find("Card", StrictInt(p[i]));
  return COLOR_CARD::GetJewelGrade(row.GetInt("Quality")) + row.GetString("ItemName") + COLOR::NEnd;
}
std::string Box(const Params& p, int i) { return Item(p, i) + COLOR::NEnd; }
std::string Dungeon(const Params& p, int i) { return Find("DungeonText", StrictInt(p[i])).GetString("NameCHS"); }
std::string Packet(const Params& p, int i) { return Find("RedPacket", ToInt(p[i])).GetString("ItemName"); }
// The id is read with ToInt, not StrictInt, but one without a row still throws in Find.
std::string AnyMonster(const Params& p, int i) { return Find("Monster", ToInt(p[i])).GetString("MonsterName"); }
// Split at the first colon: "12:30" gives "12" and "30", and "1:2:3" gives "1" and "2:3". A
// parameter without a colon throws, as a missing row does.
std::string Wedding(const Params& p, int i) {  // "a:b"
  const auto mark = p[i].find(':');
  if (mark == std::string::npos) ThrowMissing();
  return Format(TEXT::LABEL("WeddingDateFormat"), p[i].substr(0, mark), p[i].substr(mark + 1));
}

constexpr int kFirstItem = 1000, kFirstPet = 40000001;  // below and above them are currencies and pets
::ItemType KindOf(int reward) {
  // The kind follows from the range of the id alone: 999 is a currency, 1000 and 40000000 are
  // items, 40000001 is a pet.
  return reward < kFirstItem ? ::ItemType::Currencies : reward < kFirstPet ? ::ItemType::Item : ::ItemType::Pet;
}
// Currencies keep the fixed colour and need no row. Items are looked up in "Card" and pets in
// "Pet" for their quality, and an id missing there throws.
std::string Reward(const Params& p, int i) {
  const int id = StrictInt(p[i]);
  const ::ItemType kind = KindOf(id);
  std::string colour = "[D99C03]";
  if (kind != ::ItemType::Currencies) {
    const Row row = Find(kind == ::ItemType::Pet ? "Pet" : "Card", id);
    const bool isJewel = kind == ::ItemType::Item && row.GetInt("Type") == Share::Material &&
                         row.GetInt("ItemType") == Share::MaterialKind::Jewel;
    const int quality = row.GetInt("Quality");
    colour = isJewel ? COLOR_CARD::GetJewelGrade(quality) : COLOR_CARD::NQualityColor(quality);
  }
  return colour + DataListManager::inst.QueryName(kind, id) + COLOR::NEnd;
}
// The parameter is a slot, not an id; the turntable in force says which reward lies there.
// GetContentMsg also recognises the notices of a draw by this function.
std::string Prize(const Params& p, int i) {  // of a turntable
  const int id = LuckDraw::InForce().GetRewardId(StrictInt(p[i]));
  return DataListManager::inst.QueryName(KindOf(id), id);
}

// --- the types

struct Argument {
  // Null means that there is no argument. Places left out at the end of a rule are null by this
  // default.
  std::string (*show)(const Params& params, int place) = nullptr;
  int place = 0;
};
// The position in `arguments` is the number of the placeholder, and `place` is the parameter it
// reads. For Speaker, {Text, 2} stands second, so {1} shows params[2].
struct Rule {
  int first, last;  // types
  Argument arguments[6];
};
using namespace NoticeType;
// Both ends of a range belong to it, and the first rule that fits wins. A new rule must therefore
// not overlap an earlier one. Ranges rely on the order of the numbers in NoticeType.
constexpr Rule kRules[] = {
    {Speaker, Speaker, {{Text, 0}, {Text, 2}, {Text, 5}}},
    {JJCFir, JJCFir, {{Text, 0}, {Text, 1}, {Text, 2}, {Text, 3}}},
    {PetOrange, PetOrange, {{Text, 0}, {Text, 1}, {Pet, 2}}},
    {PetRevive, PetRevive, {{Text, 0}, {Text, 1}, {Pet, 2}, {Pet, 3}}},
    {BossDead, BossDead, {{Text, 0}, {Text, 1}, {NamedMonster, 2}}},
    {EquipStarOrange, EquipStarOrange, {{Text, 0}, {Text, 1}, {Item, 2}, {Stars, 3}}},
    {EquipOrange, EquipOrange, {{Text, 0}, {Text, 1}, {Equipment, 2}}},
    {JewelQuality, JewelQuality, {{Text, 0}, {Text, 1}, {Item, 2}}},
    {PetQuality, PetQuality, {{Text, 0}, {Text, 1}, {Pet, 2}}},
    {Collect, Collect, {{Text, 0}, {Text, 1}}},
    {CreateFamily, LeaderCome, {{Text, 0}, {Text, 1}, {Text, 2}}},
    {CampLevelUp, CampLevelUp, {{Text, 0}, {Text, 1}, {CampTitle, 2}}},
    {KillLeader, KillFamous, {{Text, 0}, {Text, 1}, {Text, 2}, {Text, 3}}},
    {TreasurePet, TreasurePet, {{Text, 0}, {Text, 1}, {Pet, 2}}},
    {TreasureItem, TreasureItem, {{Text, 0}, {Text, 1}, {Item, 2}}},
    {EncounterBoss, EncounterBoss, {{Text, 0}, {Text, 1}, {Text, 2}, {Pet, 3}}},
    {KillBoss, KillBoss, {{Text, 0}, {Text, 1}, {Pet, 2}}},
    {LeaderOnline, LeaderOnline, {{Text, 0}, {Text, 1}}},
    {LeaderVote, LeaderVote, {{Text, 0}, {CampNumber, 1}}},
    {NoticeType::GoddessPool, NoticeType::GoddessPool, {{Text, 0}, {Text, 1}, {Text, 2}}},
    {HonorTotalKill1, HonorContinueKill8, {{Text, 0}, {Text, 1}, {Text, 2}}},
    {HonorStopKill, HonorStopKill, {{Text, 0}, {Text, 1}, {Text, 2}, {Text, 3}, {Text, 4}}},
    {LuckyDraw, LuckyDraw, {{Text, 0}, {Text, 1}, {Prize, 2}, {Text, 3}}},
    {CampBattleEnd, CampBattleEnd, {{Camp, 0}}},
    {ActivityMount, ActivityMount, {{Text, 0}, {Text, 1}, {Mount, 2}}},
    {LuckyAdvancedDraw, LuckyDiamondAdvanced, {{Text, 0}, {Text, 1}, {Prize, 2}, {Text, 3}}},
    {PVPExpTotalKill1, PVPExpContinueKill8, {{Map, 0}, {Text, 1}, {Text, 2}, {Text, 3}}},
    {PVPExpStopKill, PVPExpStopKill, {{Map, 0}, {Text, 1}, {Text, 2}, {Text, 3}, {Text, 4}, {Text, 5}}},
    {OpenRewardBox, OpenRewardBox, {{Text, 0}, {Text, 1}, {Box, 2}, {Reward, 3}, {Text, 4}}},
    {JewelSet, JewelSet, {{Text, 0}, {Text, 1}, {Jewel, 2}, {Text, 3}}},
    {StarSet, StarSet, {{Text, 0}, {Text, 1}, {StarTier, 2}}},
    {CampChiefMount, CampChiefMount, {{Text, 0}, {Text, 1}, {Mount, 2}}},
    {PVPBoss, PVPBoss, {{Monster, 0}}},
    {PVPBossKilled, PVPBossKilled, {{Text, 0}, {Text, 1}, {Monster, 2}}},
    {SingleMapItem, SingleMapItem, {{Text, 0}, {Text, 1}, {Item, 2}}},
    {FamilyDungeon, FamilyDungeon, {{Text, 0}, {Dungeon, 1}, {Text, 2}}},
    {FamilyWarSemifinalsEnd, FamilyWarSemifinalsEnd, {{Text, 0}}},
    {FamilyWarFinalsEnd, FamilyWarFinalsEnd, {{Text, 0}}},
    {RedPackWall, RedPackWall, {{Camp, 0}, {Text, 1}, {Packet, 2}}},
    {CardEffect, CardEffect, {{Camp, 0}, {Text, 1}, {AnyMap, 2}, {AnyItem, 3}}},
    {WeddingTrumpet, WeddingTrumpet, {{Camp, 0}, {Text, 1}, {Wedding, 2}}},
    {WeddingRewardFir, WeddingRewardFir, {{Camp, 0}, {Text, 1}, {Text, 2}}},
    {ZoneBattleBoss1Dead, ZoneBattleBoss3Dead, {{AnyMonster, 0}, {Camp, 1}, {Text, 2}}},
    {System, CustomSystem, {{OwnText, 0}}},
};

}  // namespace

// On entry info.text is the format from the table, on return the finished text. The parameters
// stay as they were sent, since each `show` function picks and converts its own.
bool NoticeManager::GetContentMsg(NoticeInfo& info, const List<std::string>& params) {
  const auto rule = std::ranges::find_if(kRules, [&](auto& r) { return info.type >= r.first && info.type <= r.last; });
  if (rule == std::end(kRules)) return true;  // its text has no arguments
  // Each placeholder starts as itself, so one without an argument comes out of Format unchanged:
  // with a rule for {0} alone, "{1}" stays "{1}".
  std::string shown[] = {"{0}", "{1}", "{2}", "{3}", "{4}", "{5}"};
  for (std::size_t i = 0; i < std::size(shown); ++i)
    if (auto& argument = rule->arguments[i]; argument.show) shown[i] = argument.show(params, argument.place);
  info.text = Format(info.text, shown[0], shown[1], shown[2], shown[3], shown[4], shown[5]);

  // Only the draws go on from here, told by Prize in the third place. They need params[1] to
  // params[3] as name, slot and number, the order in which their rules read them.
  if (rule->arguments[2].show != Prize) return true;
  const int slot = StrictInt(params[2]);
  LuckDraw::ShowWinner(info.type, params[1], slot, StrictInt(params[3]));
  // The winner has been passed on by now, whatever the answer; Show only decides whether AddMsg
  // goes on with the notice.
  return LuckDraw::InForce().Show(slot);
}
