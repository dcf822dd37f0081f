// Requests to the server about an item, and the handling of the replies.
#include "actors/actor.h"
#include "actors/character_manager.h"
#include "config/data_list_manager.h"
#include "net/messages/items.h"
#include "net/requests/equipment.h"
#include "net/requests/items.h"
#include "net/subjects.h"
#include "player/card_info.h"
#include "player/player.h"
#include "scene/eff.h"
#include "ui/ui.h"
#include "ui/wait.h"

// Sends an item's requests and hands the replies to whoever asked. Each request method makes its
// item curCard, registers the callback in m_replies and only then sends; the handlers pass the
// message on through Deliver. curCard holds a single item, so a request from another item takes
// its place.
Shared<Share::CardInfo> PLAYER::curCard;
// Must stay below curCard: statics in one source file are initialised in order, and this one is
// built from it.
static const NET::Subjects ofItemRequests(PLAYER::curCard);

namespace Share {

void CardInfo::Use(int count, ReplyTo<PKS_ZC_ITEM_USE> done, int useType) {
  BecomeCurrent();
  // Registered before sending, so the callback is in place whenever the reply comes.
  m_replies.Expect<PKS_ZC_ITEM_USE>(std::move(done));
  NET::GAME_REQ::ItemUse(uid, count, useType);
}
void CardInfo::Equip(ReplyTo<PKS_ZC_CARD_EQUIP> done) {
  BecomeCurrent();
  m_replies.Expect<PKS_ZC_CARD_EQUIP>(std::move(done));
  NET::GAME_REQ::EquipItem(uid);
}
void CardInfo::Unequip(ReplyTo<PKS_ZC_CARD_UNEQUIP> done) {
  BecomeCurrent();
  m_replies.Expect<PKS_ZC_CARD_UNEQUIP>(std::move(done));
  NET::GAME_REQ::UnEquip(uid);
}
void CardInfo::Sell(ReplyTo<PKS_ZC_CARD_REMOVE> done) {
  BecomeCurrent();
  m_replies.Expect<PKS_ZC_CARD_REMOVE>(std::move(done));
  NET::GAME_REQ::ItemSell({uid});
}
// The piece is named by its uid, the jewel only by its type_id.
void CardInfo::Assembly(const CardInfo& jewel, bool isVIP, int index, ReplyTo<PKS_ZC_EQUIP_MOSAIC> done) {
  BecomeCurrent();
  m_replies.Expect<PKS_ZC_EQUIP_MOSAIC>(std::move(done));
  NET::GAME_REQ::Request_JewelAssembly(uid, jewel.type_id, isVIP, index);
}
void CardInfo::Disassembly(bool isVIP, int index, ReplyTo<PKS_ZC_EQUIP_EXCISE> done) {
  BecomeCurrent();
  m_replies.Expect<PKS_ZC_EQUIP_EXCISE>(std::move(done));
  NET::GAME_REQ::Request_JewelDisassembly(uid, isVIP, index);
}
void CardInfo::Punch(int socketId, ReplyTo<PKS_ZC_EQUIP_PUNCH> done) {
  BecomeCurrent();
  m_replies.Expect<PKS_ZC_EQUIP_PUNCH>(std::move(done));
  NET::GAME_REQ::Request_JewelHole(uid, socketId);
}

// Some items show an effect. When the player has used one, the bag closes for it, unless the next one is being used.
static void PlayUseEffect(const PKS_ZC_ITEM_USE& m) {
  Row row = DataListManager::inst.GetData("CardEff", m.TypeId);
  if (!row) return;
  // Only the player's own use closes the bag; the effect below is played for other characters too.
  if (m.InstanceId == PLAYER::current_character_Id && !UI::IsPanelVisible("Panel_UseItem"))
    if (auto bag = UI::FindPanel("Panel_PackageNew")) bag->SetVisible(false);
  // An effect that is not for the screen needs the actor and is skipped when there is none.
  if (row.GetInt("IsPlayScreen") != 0) EFF::ScreenEffect(row.Get("EffName"));
  else if (auto actor = CharacterManager::GetActor(m.InstanceId)) EFF::Effect2(actor, row.Get("EffName"));
}

void CardInfo::OnUse(const PKS_ZC_ITEM_USE& m) {
  // Failures are delivered too. The callback runs first, so a Panel_UseItem it opens at once keeps
  // the bag open.
  m_replies.Deliver(m);
  if (m.Result == PKS_ZC_ITEM_USE::RESULT::SUCCESS) Guarded("effect of an item", [&] { PlayUseEffect(m); });
}
void CardInfo::OnEquip(const PKS_ZC_CARD_EQUIP& m) {
  UI::ReleaseWait();
  m_replies.Deliver(m);
}

}  // namespace Share
