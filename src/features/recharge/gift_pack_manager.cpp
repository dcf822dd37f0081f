/*
 * Builds the packs of a recharge mode from config rows and the server's status, then brings them
 * up to date with each later status. The first status makes the packs in Init, which has to run
 * before UpdateRecharge walks the list. A stored status is what marks a manager as started:
 * Update, OnPlayerThere and FollowOn decide by it. Until the player and its currencies are there,
 * the update waits for OnPlayerThere, which then sets IsInited.
 */
#include "features/recharge/gift_pack_manager.h"

#include "app/game_manager.h"
#include "config/data_list_manager.h"
#include "features/lucky_draw/luck_draw.h"
#include "features/recharge/gift_packs.h"
#include "hud/panel_player_info_simple.h"
#include "hud/widget_function.h"
#include "net/messages/recharge.h"
#include "net/net.h"
#include "player/currencies.h"
#include "player/player.h"
#include "ui/ui.h"

PackManager GiftPackManager(false), GiftPackNewManager(true);

PackManager::PackManager(bool isNew) : m_isNew(isNew) {}
PackManager::~PackManager() = default;

static Shared<GiftPack> FirstPack(const List<Shared<GiftPack>>& packs, auto fits) {
  for (auto& pack : packs)
    if (fits(*pack)) return pack;
  return nullptr;
}

Shared<GiftPack> PackManager::Get(PackKind kind) const {
  return FirstPack(giftPackList, [&](auto& pack) { return pack.Kind() == kind; });
}

Shared<GiftPack> PackManager::GetByID(int id) const {
  return FirstPack(giftPackList, [&](auto& pack) { return pack.ID() == id; });
}

Shared<GiftPack> PackManager::GetGiftByName(std::string_view key) const {
  return FirstPack(giftPackList, [&](auto& pack) { return pack.rules.key == key; });
}

// Makes one pack for each rule whose id in this mode equals the row's. An id of 0 means that the
// rule has no pack in this mode.
void PackManager::Init() {
  auto table = DataListManager::inst.GetDataList(m_isNew ? "RechargeNew" : "Recharge");
  if (!table) return;
  for (Row row : *table)
    for (auto& rules : PackRules::All())
      if (int id = m_isNew ? rules.newID : rules.classicID; id != 0 && id == row.ID())
        giftPackList.push_back(Make<GiftPack>(rules, row, m_isNew));
  if (m_isNew) std::ranges::stable_sort(giftPackList, {}, [](auto& pack) { return pack->Order(); });
}

void PackManager::Update(const PKS_ZC_VIP_RECHARGE& status) {
  // Has to be read before the next line stores the status, or no status would count as the first.
  const bool isFirst = !rechargeMsg, isPlayerThere = PLAYER::CurrentActorInfo() && PLAYER::Currrencise();
  rechargeMsg = std::make_unique<PKS_ZC_VIP_RECHARGE>(status);
  if (isFirst) Init();
  // The first status is applied at once and again when the player is there. A later one is applied
  // either now or then, not both.
  if (isFirst || isPlayerThere) UpdateRecharge();
  if (isFirst || !isPlayerThere) GameManager::DoWaitCurrentActor(Bind(this, &PackManager::OnPlayerThere));
}

void PackManager::UpdateRecharge() {
  for (auto& pack : giftPackList) Guarded("gift pack", [&] { pack->Update(*rechargeMsg); });
  if (auto hud = UI::Hud(); hud && hud->function) {
    hud->function->UpdateLuckyDraw();
    hud->function->UpdateDiamondLuckyDraw();
  }
  if (m_isNew) LuckyDrawNew::Inst().Init();
  LuckDraw::UpdateScreens();
}

void PackManager::OnPlayerThere() {
  if (!rechargeMsg) return;  // the character that was waited for has left
  GiftPacks::CatchUp();
  UpdateRecharge();
  IsInited = true;
}

// Keeps what was bought and claimed since that status: the server repeats only some of it.
void PackManager::FollowOn(const PackManager& other) {
  if (rechargeMsg || !other.rechargeMsg) return;
  rechargeMsg = std::make_unique<PKS_ZC_VIP_RECHARGE>(*other.rechargeMsg);
  Init();
  UpdateRecharge();
  // Runs after UpdateRecharge, which would otherwise overwrite the copied progress. The row and
  // the server-wide rest stay those of the new slot.
  for (auto& pack : giftPackList)
    if (auto same = other.Get(pack->Kind()))
      for (auto& slot : pack->giftList)
        if (auto before = same->Find(slot.row.ID()))
          slot = {slot.row, before->state, before->paid, before->got, slot.rest};
  IsInited = other.IsInited;
}

// Dropping the status also makes a pending OnPlayerThere return early, and the next status builds
// the packs anew.
void PackManager::Clear() {
  giftPackList.clear();
  rechargeMsg.reset();
  IsInited = false;
}
