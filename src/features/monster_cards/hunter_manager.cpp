/*
 * Keeps whose turn it is in the tavern, the price and the trades left, and carries requests and
 * answers between the screens and the server. Each request stores its callback and is then sent;
 * the handlers in NET::GAME_RES bring the answer back to it. Init makes the room behind g_tavern
 * and Recover destroys it. SetInfo changes the turn in the data alone, and CallNextHunter then
 * shows it in the room. A purchase or an invitation that succeeds also moves the hunters.
 */
#include "features/monster_cards/hunter_manager.h"

#include "config/data_list_manager.h"
#include "features/monster_cards/tavern.h"
#include "net/messages/monster_cards.h"
#include "net/requests/monster_cards.h"
#include "net/subjects.h"
#include "player/actor_info.h"
#include "player/currencies.h"
#include "player/player.h"

namespace {

constexpr double kMostLoadingSeconds = 15;
Ref<Tavern> g_tavern;

HunterManager::Reply<PKS_ZC_ADD_DEALNUM> buyCntCallback;
HunterManager::Reply<PKS_ZC_CARD_DEAL> buyCardCallback;
HunterManager::Reply<PKS_ZC_INVITE_HUNTER> inviteCallback;
HunterManager::Reply<PKS_ZC_TAVERN_BOX_INFO> boxInfoCallback;
HunterManager::Reply<PKS_ZC_GET_TAVERN_BOX> buyBoxCardCallback;
const NET::Subjects ofBoxRequests(boxInfoCallback);  // to open it, or for other cards

// A missing row gives 0, so a price of 0 can also mean that the table has no such id.
int TavernNumber(std::string_view table, int id, std::string_view column) {
  Row row = DataListManager::inst.GetData(table, id);
  return row ? row.GetInt(column) : 0;
}
bool IsTavernReady() { return g_tavern && g_tavern->IsReady(); }

}  // namespace

int HunterManager::InvitePrice() { return TavernNumber("TavernConfig", 1, "InviteHunterNum"); }
int HunterManager::TradeCntCost() {
  // The rows start at 1: a held count of 0 reads row 1, a count of 2 reads row 3.
  return TavernNumber("HunterValueExchangeRate", PLAYER::HeldCoin(CurrenciesType::HunterBuyFreq) + 1, "DiamondCost");
}
int HunterManager::TotalTradeCnt() { return Actor_Info::VIPData().GetInt("HunterBuyFreq"); }

void HunterManager::UpdateCardPrice() {
  // The reverse of the reckoning in SetInfo: index 0 reads row 1, while an invited hunter at index
  // 3 reads row 6.
  curCardPrice = TavernNumber("TavernDealExchangeRate", curHunterIdx + (isIgnoreTradeCnt ? 3 : 1), "Num");
}

bool HunterManager::IsHunter() { return bool(g_tavern); }

void HunterManager::Init() {
  // There is one tavern at a time; a second call leaves the present one and its loading alone.
  if (g_tavern) return;
  UpdateCardPrice();
  g_tavern = Object::Make("Tavern")->Add<Tavern>();
  g_tavern->After(kMostLoadingSeconds, Bind(g_tavern.Get(), &Tavern::GiveUpUnlessReady));
  g_tavern->Start(g_tavern->DoMap());
}

void HunterManager::Forget() {
  restTradeCnt = curHunterIdx = curCardPrice = 0;
  // -1 means that no hunter came before; OnBuyMonsterCard raises it to 0 before using it as an
  // index.
  lastHunterIdx = -1;
  isIgnoreTradeCnt = false;
}

void HunterManager::Recover() {
  onHunterChanged = nullptr;
  if (!g_tavern) return;
  g_tavern->Leave();
  engine::Destroy(g_tavern->object);
}

// The price is brought up to date even without a ready tavern; the animation and onHunterChanged
// need one.
void HunterManager::CallNextHunter() {
  UpdateCardPrice();
  if (!IsTavernReady()) return;
  g_tavern->Start(g_tavern->DoAnim(curHunterIdx, "Stand", "Idle", nullptr));
  onHunterChanged();
}

void HunterManager::BuyTradeCnt(Reply<PKS_ZC_ADD_DEALNUM> done) {
  buyCntCallback = std::move(done);
  NET::GAME_REQ::Request_HunterBuyCnt();
}
void HunterManager::BuyMonsterCard(Reply<PKS_ZC_CARD_DEAL> done) {
  buyCardCallback = std::move(done);
  NET::GAME_REQ::Request_HunterBuyCard();
}
void HunterManager::InvitateHunter(Reply<PKS_ZC_INVITE_HUNTER> done) {
  inviteCallback = std::move(done);
  NET::GAME_REQ::Request_HunterInvite();
}
void HunterManager::OpenBox(Reply<PKS_ZC_TAVERN_BOX_INFO> done) {
  boxInfoCallback = std::move(done);
  NET::GAME_REQ::Request_HunterOpenBox();
}
void HunterManager::RefreshBox(Reply<PKS_ZC_TAVERN_BOX_INFO> done) {
  // Shares its callback with OpenBox, so the later of the two requests gets the answer.
  boxInfoCallback = std::move(done);
  NET::GAME_REQ::Request_HunterRefreshBox();
}
void HunterManager::BuyBoxCard(Reply<PKS_ZC_GET_TAVERN_BOX> done) {
  buyBoxCardCallback = std::move(done);
  NET::GAME_REQ::Request_HunterBuyBoxCard();
}

// --- the server's messages

// 1 to 5 are the five; 6 and 7 the last two of them, when they were invited.
void HunterManager::SetInfo(const PKS_ZC_TAVERN_INFO& m) {
  // The trades are taken over even when the index is out of range and the turn stays as it was.
  restTradeCnt = m.DealNum;
  if (m.InviteIndex < 1 || m.InviteIndex > 7) return;
  lastHunterIdx = curHunterIdx;
  isIgnoreTradeCnt = m.InviteIndex > kHunters;
  // 5 gives index 4 as a regular turn; 6 and 7 give 3 and 4 as invited ones. The previous index
  // has to be saved and the flag set before this line.
  curHunterIdx = m.InviteIndex - (isIgnoreTradeCnt ? 3 : 1);
}

void HunterManager::OnBuyMonsterCard(const PKS_ZC_CARD_DEAL& m) {
  // A failure is reported at once. After a success the callback waits until the hunter's animation
  // is over.
  if (m.Result != PKS_ZC_CARD_DEAL::RESULT::Success) return ExeBuyCardCallback(m);
  if (!IsTavernReady()) return;
  lastHunterIdx = std::max(lastHunterIdx, 0);
  g_tavern->StopAll();
  // The hunter of the previous turn hands the card over, not the current one. The message is
  // captured by value, because the animation outlasts this call.
  g_tavern->Start(g_tavern->DoAnim(lastHunterIdx, "Act", "Sit", Bind(g_tavern.Get(), [m] { ExeBuyCardCallback(m); })));
}
void HunterManager::ExeBuyCardCallback(const PKS_ZC_CARD_DEAL& m) { buyCardCallback(m); }

void HunterManager::OnInvitateHunter(const PKS_ZC_INVITE_HUNTER& m) {
  if (m.Result == PKS_ZC_INVITE_HUNTER::RESULT::Success) {
    if (IsTavernReady()) g_tavern->StopAll();
    // All sit down before CallNextHunter makes the current one stand; the other way round he would
    // be seated again.
    for (int i = 0; IsTavernReady() && i < kHunters; ++i) g_tavern->Pose(i, "Sit");
    CallNextHunter();
  }
  inviteCallback(m);
}

void HunterManager::OnBuyTradeCnt(const PKS_ZC_ADD_DEALNUM& m) { buyCntCallback(m); }
void HunterManager::OnBox(const PKS_ZC_TAVERN_BOX_INFO& m) { boxInfoCallback(m); }
void HunterManager::OnBuyBoxCard(const PKS_ZC_GET_TAVERN_BOX& m) { buyBoxCardCallback(m); }

namespace NET::GAME_RES {

void OnHunterTradeCnt(const PKS_ZC_TAVERN_INFO& m) { HunterManager::SetInfo(m); }
void OnHunterBuyCnt(const PKS_ZC_ADD_DEALNUM& m) { HunterManager::OnBuyTradeCnt(m); }
void OnHunterBuyMonsterCard(const PKS_ZC_CARD_DEAL& m) { HunterManager::OnBuyMonsterCard(m); }
void OnHunterInvite(const PKS_ZC_INVITE_HUNTER& m) { HunterManager::OnInvitateHunter(m); }
void OnHunterBox(const PKS_ZC_TAVERN_BOX_INFO& m) { HunterManager::OnBox(m); }
void OnHunterBoxCard(const PKS_ZC_GET_TAVERN_BOX& m) { HunterManager::OnBuyBoxCard(m); }

}  // namespace NET::GAME_RES
