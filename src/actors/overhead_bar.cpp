// The bar over an actor's head.
#include "actors/actor.h"
#include "base/number.h"
#include "config/color.h"
#include "config/data_list_manager.h"
#include "config/text.h"
#include "engine/world/figure.h"
#include "features/character/titles.h"
#include "features/family/family_manager.h"
#include "features/family_war/family_battle_manager.h"
#include "hud/vek_gauage_bar.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "scene/map_manager.h"
#include "ui/ui.h"

using Util::CampType;
using Util::PVPType;

static const char* CampIcon(CampType camp) {
  return camp == CampType::Freedom ? "zylm" : camp == CampType::Royal ? "hjwd" : "";
}

// A battlefield flag has the colour of the camp holding it.
static void HoistFlag(const engine::Object& flag, CampType owner) {
  const std::string model = owner == CampType::Freedom ? "Models/camp_flag_red"
                            : owner == CampType::Royal ? "Models/camp_flag_blue"
                                                       : "Models/camp_flag_white";
  // Comparing the paths spares the flag a new model at each refresh. If the figure isn't there,
  // nothing happens, and the next UpdateGuage tries again.
  if (auto figure = flag.GetBelow<engine::Figure>(); figure && figure->ModelPath() != model) figure->SetModel(model);
}

// Does nothing if there is a bar already, and may leave m_gaugeBar null if creating one fails, so
// callers test it afterwards. The new bar is still empty: filling it is up to them.
void ActorDisplay::MakeBar() {
  if (m_gaugeBar) return;
  if (auto bar = OBJ::CreateObject("UI/LifeGauge", UI::GetGroupTitle(), true)) m_gaugeBar = bar->Get<VekGauageBar>();
}
void ActorDisplay::SetVisibleTitle(bool isVisible) {
  if (!isVisible) {
    if (m_gaugeBar) Destroy(m_gaugeBar->object);
    // A null m_gaugeBar is how the other methods know that there is no bar.
    m_gaugeBar = nullptr;
  } else if (!m_gaugeBar) {
    MakeBar();
    // Only a new bar is filled here; one that already exists stays as it is.
    if (m_gaugeBar) UpdateGuage();
  }
}

// Friend or foe.
Color ActorDisplay::NameColour() const {
  const Actor_Info& info = *me().Info;
  auto player = PLAYER::CurrentActorInfo();
  // Monsters start out as foes, and the cases below can only add to that, never take it back. The
  // player's own info may be null, and then camp and server make nobody a foe.
  bool foe = info.IsMonster();
  switch (MapManager::PVPType) {
    case PVPType::None: break;
    case PVPType::Camp: foe |= player && info.Camp != player->Camp && !info.IsTrigger && !info.IsGoods; break;
    case PVPType::Server: foe |= player && info.isPc && info.MainID != player->MainID; break;
    case PVPType::Person: foe |= info.isPc && !me().IsMyActor(); break;
    default: {
      // This mode returns its own colours, so neither the quality of a pet nor being a monster
      // counts in it.
      bool enemy = FamilyBattleManager::isInFamilyWar() && info.isPc &&
                   info.FamilyID != FamilyManager::RealTimeFamilyId && info.uid != PLAYER::current_character_uid;
      return enemy ? COLOR::RedColor : COLOR::WhiteColor;
    }
  }
  // A pet's quality outranks friend or foe.
  if (info.isPet) return COLOR_CARD::GetQualityColor(me().petData.GetInt("Quality"), false, false);
  return foe ? COLOR::TitleMonColor : COLOR::WhiteColor;
}

// Needs a bar: m_gaugeBar is used without a test, so callers make sure of it first.
void ActorDisplay::UpdateGuage() {
  Actor& actor = me();
  Actor_Info& info = *actor.Info;
  // Labels follow only half of a monster's difference in size: a Scale of 2 gives 1.5, and 0.6
  // gives 0.8.
  float size = info.IsMonster() ? 1 + (actor.monsterData.GetFloat("Scale") - 1) * 0.5f : 1;
  bool rides = info.mountId != 0 || actor.GetMountObject();
  if (info.IsFlag) {
    // Written into the info itself, so the name changes along with the camp that holds the flag.
    info.name = info.Camp == CampType::Freedom ? TEXT::LABEL("ZYLM")
                : info.Camp == CampType::Royal ? TEXT::LABEL("HJWD")
                                               : actor.GoodsData.GetString("NpcName");
    HoistFlag(*actor.object, info.Camp);
  }
  bool isTexture = false;
  std::string title = GetTitle(isTexture);
  // The extra height for a rider is added before scaling: a labelOffsetY of 2 at size 1.5 gives (2
  // + 0.05) * 1.5 = 3.075.
  m_gaugeBar->Init({
      .name = info.name,
      .sprite = info.IsMonster() ? "gauge_bar_red"
                : info.IsTrigger ? actor.npcData.GetString("Icon")
                : info.isPet     ? ""
                                 : "gauge_bar_green",
      .offsetX = actor.data.GetFloat("labelOffsetX") * size,
      .offsetY = (actor.data.GetFloat("labelOffsetY") + (rides ? 0.05f : 0)) * size,
      .isTrigger = info.IsTrigger || info.IsGoods,
      .id = info.id,
      .nameColour = NameColour(),
      .campIcon = CampIcon(info.Camp),
      .title = title,
      .titleIsTexture = isTexture,
      .titleEffectColour = GetTitleEffColor(),
  });
  if (info.nature.ContainKey(NatureType::PRO_MAX_HP)) {
    int most = info.nature[NatureType::PRO_MAX_HP];
    m_gaugeBar->SetState(info.hp, most, false);
    // The camp shows only at full health. Here it is just switched on; ShowHealth also switches it
    // off.
    if (info.Camp != CampType::None && info.hp == most) m_gaugeBar->SetCampVisible(true);
  }
  m_gaugeBar->ShowGem(ToText(info.gemId));
}

void ActorDisplay::ShowHealth() {
  Actor_Info& info = *me().Info;
  if (!info.nature.ContainKey(NatureType::PRO_MAX_HP)) return;
  int most = info.nature[NatureType::PRO_MAX_HP];
  if (m_gaugeBar) {
    m_gaugeBar->SetState(info.hp, most, true);
    m_gaugeBar->SetCampVisible(info.Camp != CampType::None && info.hp == most);
  } else if (info.IsMonster() && !info.isBoss && info.hp < most) {
    SetVisibleTitle(true);
  }
}

// --- titles

std::string ActorDisplay::GetTitle(bool& isTexture) const {
  isTexture = false;
  int id = me().Info->titleID;
  // Titles count from 1; 0, and the -1 that ChangeTitle stores for taking one off, mean none.
  if (id < 1) return "";
  Row row = DataListManager::inst.GetData("Title", id);
  std::string title = row.GetString("NameTexture");
  // A texture goes before the written name, and the caller learns through isTexture which of them
  // it got.
  isTexture = !title.empty();
  if (!isTexture) title = row.Name();
  Row limit = DataListManager::inst.GetData("GameConfig", std::string_view("TitleShowLimit"));
  // Titles below the configured limit stay hidden: with a limit of 100, title 99 gives "" and
  // title 100 is shown.
  return id >= limit.GetInt("default") ? title : "";
}
Color ActorDisplay::GetTitleEffColor() const {
  return TitleOutline(DataListManager::inst.GetData("Title", me().Info->titleID));
}
void ActorDisplay::ChangeTitle(int titleId) {
  Actor_Info& info = *me().Info;
  // Has to come before the next line, which overwrites the id of the title being taken off.
  if (titleId == -1 && me().IsMyActor()) PLAYER::TakeOffTitle(info.titleID);
  // GetTitle and GetTitleEffColor read the id from here, so it must be set before they are called.
  info.titleID = titleId;
  MakeBar();
  if (!m_gaugeBar) return;
  bool isTexture = false;
  std::string title = GetTitle(isTexture);
  m_gaugeBar->ChangeTitle(title, isTexture, GetTitleEffColor());
}
// Looks five times a second until the bar exists and is active in the scene. Until then the info
// keeps its old title, and if no bar ever comes, the routine goes on waiting.
Routine ActorDisplay::DelayChangeTitle(int title) {
  while (!m_gaugeBar || !m_gaugeBar->object->ActiveInScene()) co_await Seconds(0.2);
  ChangeTitle(title);
}
