/*
 * Decides which panels and HUD parts a zone shows. ZoneKind::Current collects the facts from the
 * global state, ZoneHud::For derives the settings from these facts alone, and Apply passes them to
 * the HUD and the screens. Apply also reads the honor battle and the mask setting itself, so its
 * result doesn't depend on the ZoneHud alone. The HUD is used without a check and must be
 * obtainable by then.
 */
#include "app/zone_hud.h"

#include "actors/actor.h"
#include "app/screens.h"
#include "config/cfg.h"
#include "config/data_list_manager.h"
#include "features/arena/pvp_exp_manager.h"
#include "features/camps/honor_battle_manager.h"
#include "features/dungeons/dungeon_info.h"
#include "features/family_war/family_battle_manager.h"
#include "hud/auto_hunt.h"
#include "hud/panel_player_info_simple.h"
#include "player/joystick.h"
#include "player/neighborhood.h"
#include "player/player.h"
#include "scene/map_manager.h"

using namespace DEF_DUNGEON;

ZoneKind ZoneKind::Current() {
  auto mode = PLAYER::DungeonModeInfo;
  auto dungeon = PLAYER::CurDungeonInfo;
  // Without dungeon info the type is 0.
  int type = dungeon ? dungeon->DungeonType : 0;
  return {.isDungeon = PLAYER::IsInDungeonMode(),
          .dungeonType = type,
          .isDuel = mode == PLAYER::DungeonMode::Arena || mode == PLAYER::DungeonMode::Runfor,
          .tracksConditions = mode == PLAYER::DungeonMode::Dungeon,
          .isTown = MapManager::IsTown(),
          .pvp = MapManager::PVPType,
          .givesPVPExp = PVPExpManager::IsInMap(),
          .isWedding = DataListManager::inst.GetData("WeddingConfig", 1).GetInt("MapID") == MapManager::zoneID,
          .isFamilyWar = FamilyBattleManager::isInFamilyWar(),
          .isAudience = FamilyBattleManager::IsAudience};
}

static ZoneHud InDungeon(const ZoneKind& zone) {
  auto is = [&](std::initializer_list<int> types) { return std::ranges::find(types, zone.dungeonType) != types.end(); };
  // Being a duel is enough, whatever the dungeon's type; these zones get no mini map.
  bool watches = zone.isDuel || is({ArenaForFun, FamilyParty, Family});
  // Conditions need both the plain dungeon mode and one of the four types: a duel never shows
  // them, even with type Coin.
  ZoneHud hud{.attack = !is({FamilyParty}),
              .miniMap = !watches,
              .joystick = !watches,
              .conditions = zone.tracksConditions && is({Coin, Treasure, TeamGuard, OnHook}),
              .quest = false,
              .battleMode = true,
              .menu = false,
              .autoHunt = !is({FamilyParty}),
              .effectMask = false,
              .team = !zone.isFamilyWar && !is({FamilyParty, Family, Coin, Treasure, OnHook}),
              .endsAutoHunt = true};
  // Overrides what the type gave above: auto hunt goes off, the effect mask on, and only the
  // audience loses the HUD.
  if (zone.isFamilyWar) {
    hud.autoHunt = false;
    hud.effectMask = true;
    hud.hidden = zone.isAudience;
  }
  // Stays last, because a wedding hides the HUD whatever the family war block has set.
  if (zone.isWedding) {
    hud.wedding = hud.hidden = true;
    hud.attack = hud.miniMap = hud.chat = hud.notices = false;
    hud.autoHunt = false;
  }
  return hud;
}

static ZoneHud InWorld(const ZoneKind& zone) {
  bool camps = zone.pvp == Util::PVPType::Camp, servers = zone.pvp == Util::PVPType::Server;
  // An ordinary zone keeps the defaults for quest and battle mode. A town loses attack and auto
  // hunt, and a hunt in progress ends.
  if (!camps && !servers)
    return {.attack = !zone.isTown,
            .functionMenu = true,
            .autoHunt = !zone.isTown,
            .effectMask = false,
            .endsAutoHunt = zone.isTown};
  ZoneHud hud{.quest = false, .battleMode = true, .functionMenu = false, .endsAutoHunt = camps};
  if (zone.givesPVPExp || servers) hud.package = true;
  // A server zone without PVP experience leaves auto hunt unset, so the HUD's state stays. A camp
  // zone with experience switches it on, although endsAutoHunt first stops a hunt that is under
  // way.
  if (zone.givesPVPExp) hud.autoHunt = true;
  else if (camps) hud.autoHunt = false;
  hud.effectMask = !zone.givesPVPExp;
  return hud;
}

ZoneHud ZoneHud::For(const ZoneKind& zone) { return zone.isDungeon ? InDungeon(zone) : InWorld(zone); }

void ZoneHud::Apply() const {
  auto& hud = *UI::MadeHud();
  if (endsAutoHunt) {
    PLAYER::DisableAutoHuntMode();
    if (hud.IsAutoHunt()) PLAYER::ResetAuto(false);
    Actor::DestroyAutoHunt();
  }
  hud.ShowQuest(quest);
  if (menu) hud.ShowMenu(*menu);
  hud.SetBattleMode(battleMode);
  if (functionMenu) hud.EnableFunctionMenu(*functionMenu);
  if (package) hud.SetPackageEnable(*package);
  if (autoHunt) hud.SetActionAutoHunt(*autoHunt);
  if (effectMask) hud.SetActionEffMask(*effectMask);
  // Works one way: false doesn't bring a hidden HUD back.
  if (hidden) hud.HideHud();
  hud.ShowNotices(notices);
  hud.ShowHonorBattle(HonorBattleManager::InBattle());
  // Either side can forbid the team list: the zone's kind, or the honor battle's map.
  hud.AllowTeam(team && !HonorBattleManager::IsBattleMap(-1));
  if (hud.IsEffMask() && !CFG::isEnableMaskEff) hud.SetEffMaskWork(false);
  PLAYER::CheckMaskEff(CFG::isEnableMaskEff);

  ShowScreen("Panel_Attack", attack);
  ShowScreen("Panel_MiniMap", miniMap);
  ShowScreen("Panel_Chat", chat);
  // These two are only opened here, whereas the three panels above get their flag in both cases.
  if (conditions) ShowScreen("Panel_DungeonConditionTrack");
  if (wedding) ShowScreen("Panel_Wedding");
}
