#include "features/monster_cards/hunter_manager.h"

#include "actors/actor.h"
#include "actors/actor_binding.h"
#include "actors/anim_clip_path.h"
#include "actors/character_manager.h"
#include "base/log.h"
#include "config/data_list_manager.h"
#include "engine/core/scene.h"
#include "engine/platform/resource.h"
#include "engine/world/animator.h"
#include "engine/world/collider.h"
#include "net/handlers.h"
#include "net/messages/actors.h"
#include "net/messages/monster_cards.h"
#include "net/requests/monster_cards.h"
#include "player/actor_info.h"
#include "player/currencies.h"
#include "player/player.h"
#include "scene/map_manager.h"
#include "scene/shader_mananger.h"
#include "scene/vek_game_camera.h"

namespace {

constexpr const char* NPCName[HunterManager::kHunters] = {"LieRenWWA", "LeiNuo", "LuoAn", "DaXianZ", "GaiEr"};
constexpr float kDistanceUp[HunterManager::kHunters] = {5.28f, 2.7f, 2.7f, 2.7f, 2.7f};  // for their shading
constexpr float kTargetHeight[HunterManager::kHunters] = {0.56f, -0.06f, 0.9f, 0.56f, 0.21f};
constexpr double kMostLoadingSeconds = 15;
int HunterId(int place) { return std::numeric_limits<int>::max() - place; }

// The room with its figures, as long as the player is there.
class Tavern final : public Component {
 public:
  Routine DoMap();
  void GiveUpUnlessReady();
  void Leave();
  bool IsReady() const { return animList.Count() == HunterManager::kHunters; }
  void Pose(int hunter, const std::string& clip) {
    if (auto animator = animList[hunter]) animator->CrossFade(NPCName[hunter] + ("_" + clip), 0.1f);
  }
  Routine DoAnim(int hunter, std::string clip, std::string after, Callback<void()> then);

 private:
  void Destroyed() override;
  void Seat(Actor& actor, const Object& place);

  List<Ref<Object>> m_parts;
  List<Ref<Animator>> animList;
  bool m_watched = false;  // by the camera
};
Ref<Tavern> g_tavern;

Routine Tavern::DoMap() {
  constexpr float kFarOff = -999;
  co_await Scene::Load("new_d_hunter", SceneMode::Add);
  for (auto name : {"h_jiuguan", "h_jiuguan_tok", "h_jiuguan_groud", "Jiuguan_NPCRoot"}) {
    auto part = Scene::Find(name);
    if (!part) {
      GiveUpUnlessReady();
      co_return;
    }
    part->SetPosition({kFarOff, m_parts.empty() ? 0 : 0.05f, kFarOff});
    m_parts.push_back(part);
  }
  const Ref<Object> room = m_parts[0], places = m_parts[3];
  for (int i = 0; i < HunterManager::kHunters; ++i) {
    const Vector3 at = places->Find(NPCName[i])->Position();
    CharacterManager::BindNPC({.instance_id = HunterId(i), .npcName = NPCName[i], .x = at.x, .y = at.z});
  }
  for (int i = 0; i < HunterManager::kHunters; ++i) {
    while (!CharacterManager::GetActor(HunterId(i))) co_await NextFrame();
    Seat(*CharacterManager::GetActor(HunterId(i)), *places->Find(NPCName[i]));
    co_await NextFrame();
    Pose(i, i == HunterManager::curHunterIdx ? "Idle" : "Sit");
  }

  HunterManager::onInitFinish();
  MapManager::SetMeshCollider(m_parts[1]->Get<Collider>());
  m_watched = true;
  auto& camera = VekGameCamera::inst();
  camera.MoveMainCamera(false);
  camera.smooth = 100;
  camera.Init(room, VekGameCamera::CameraMode::Fixed);
  camera.distance = 10.69f;
  camera.angle_x = 12.66f;
  camera.heightOffset = 2.08f;
  camera.widthOffset = -0.8f;
}

// The zone takes no moves while the room is being set up.
void Tavern::GiveUpUnlessReady() {
  if (m_watched) return;
  LogError("the tavern can't be set up");
  HunterManager::Recover();
}

void Tavern::Seat(Actor& actor, const Object& place) {
  if (actor.sm) {
    actor.sm->distanceUp = kDistanceUp[animList.Count()];
    actor.sm->targetHeight = kTargetHeight[animList.Count()];
  }
  actor.object->SetActive(true);
  actor.SetVisibleTitle(false);
  actor.SetEnabled(false);
  actor.object->SetPosition(place.Position());
  actor.object->SetRotation(place.Rotation());
  actor.overrideController =
      Resource::Load<AnimationController>("Character/BaseAnimator/Hunter Animator Controller")->Override();
  for (auto& [name, clip] : place.Get<AnimClipPath>()->All()) actor.overrideController->SetClip(name, clip);
  actor.mAnimator->SetController(actor.overrideController);
  animList.push_back(actor.mAnimator);
}

Routine Tavern::DoAnim(int hunter, std::string clip, std::string after, Callback<void()> then) {
  Pose(hunter, clip);
  co_await Seconds(0.5 + (animList[hunter] ? animList[hunter]->Controller()->ClipLength(clip) : 0));
  Pose(hunter, after);
  then();
}

void Tavern::Leave() {
  for (auto& part : m_parts)
    if (part) engine::Destroy(part);
  for (int i = 0; i < HunterManager::kHunters; ++i) CharacterManager::RemoveActor(HunterId(i));
  if (!m_watched) return;
  MapManager::RecoverMeshCollider();
  if (auto me = PLAYER::CurrentActor()) VekGameCamera::inst().Init(me->object, VekGameCamera::CameraMode::Default);
}

// Also at the end of the scene, which the camera outlives.
void Tavern::Destroyed() {
  if (!m_watched || !VekGameCamera::Exists()) return;
  auto& camera = VekGameCamera::inst();
  camera.widthOffset = 0;
  camera.smooth = 5;
  camera.MoveMainCamera(false);
}

HunterManager::Reply<PKS_ZC_ADD_DEALNUM> buyCntCallback;
HunterManager::Reply<PKS_ZC_CARD_DEAL> buyCardCallback;
HunterManager::Reply<PKS_ZC_INVITE_HUNTER> inviteCallback;
HunterManager::Reply<PKS_ZC_TAVERN_BOX_INFO> boxInfoCallback;
HunterManager::Reply<PKS_ZC_GET_TAVERN_BOX> buyBoxCardCallback;

int TavernNumber(std::string_view table, int id, std::string_view column) {
  Row row = DataListManager::inst.GetData(table, id);
  return row ? row.GetInt(column) : 0;
}
bool IsTavernReady() { return g_tavern && g_tavern->IsReady(); }

}  // namespace

int HunterManager::InvitePrice() { return TavernNumber("TavernConfig", 1, "InviteHunterNum"); }
int HunterManager::TradeCntCost() {
  return TavernNumber("HunterValueExchangeRate", PLAYER::HeldCoin(CurrenciesType::HunterBuyFreq) + 1, "DiamondCost");
}
int HunterManager::TotalTradeCnt() { return Actor_Info::VIPData().GetInt("HunterBuyFreq"); }

void HunterManager::UpdateCardPrice() {
  curCardPrice = TavernNumber("TavernDealExchangeRate", curHunterIdx + (isIgnoreTradeCnt ? 3 : 1), "Num");
}

bool HunterManager::IsHunter() { return bool(g_tavern); }

void HunterManager::Init() {
  if (g_tavern) return;
  UpdateCardPrice();
  g_tavern = Object::Make("Tavern")->Add<Tavern>();
  g_tavern->After(kMostLoadingSeconds, Bind(g_tavern.Get(), &Tavern::GiveUpUnlessReady));
  g_tavern->Start(g_tavern->DoMap());
}

void HunterManager::Forget() {
  restTradeCnt = curHunterIdx = curCardPrice = 0;
  lastHunterIdx = -1;
  isIgnoreTradeCnt = false;
}

void HunterManager::Recover() {
  onHunterChanged = nullptr;
  if (!g_tavern) return;
  g_tavern->Leave();
  engine::Destroy(g_tavern->object);
}

void HunterManager::CallNextHunter() {
  UpdateCardPrice();
  if (!IsTavernReady()) return;
  g_tavern->Start(g_tavern->DoAnim(curHunterIdx, "Stand", "Idle", nullptr));
  onHunterChanged();
}

void HunterManager::BuyTradeCnt(Reply<PKS_ZC_ADD_DEALNUM> done) {
  NET::GAME_REQ::Request_HunterBuyCnt();
  buyCntCallback = std::move(done);
}
void HunterManager::BuyMonsterCard(Reply<PKS_ZC_CARD_DEAL> done) {
  NET::GAME_REQ::Request_HunterBuyCard();
  buyCardCallback = std::move(done);
}
void HunterManager::InvitateHunter(Reply<PKS_ZC_INVITE_HUNTER> done) {
  NET::GAME_REQ::Request_HunterInvite();
  inviteCallback = std::move(done);
}
void HunterManager::OpenBox(Reply<PKS_ZC_TAVERN_BOX_INFO> done) {
  NET::GAME_REQ::Request_HunterOpenBox();
  boxInfoCallback = std::move(done);
}
void HunterManager::RefreshBox(Reply<PKS_ZC_TAVERN_BOX_INFO> done) {
  NET::GAME_REQ::Request_HunterRefreshBox();
  boxInfoCallback = std::move(done);
}
void HunterManager::BuyBoxCard(Reply<PKS_ZC_GET_TAVERN_BOX> done) {
  NET::GAME_REQ::Request_HunterBuyBoxCard();
  buyBoxCardCallback = std::move(done);
}

// --- what the server tells

// 1 to 5 are the five; 6 and 7 the last two of them, when they were invited.
void HunterManager::SetInfo(const PKS_ZC_TAVERN_INFO& m) {
  restTradeCnt = m.DealNum;
  if (m.InviteIndex < 1 || m.InviteIndex > 7) return;
  lastHunterIdx = curHunterIdx;
  isIgnoreTradeCnt = m.InviteIndex > kHunters;
  curHunterIdx = m.InviteIndex - (isIgnoreTradeCnt ? 3 : 1);
}

void HunterManager::OnBuyMonsterCard(const PKS_ZC_CARD_DEAL& m) {
  if (m.Result != PKS_ZC_CARD_DEAL::RESULT::Success) return ExeBuyCardCallback(m);
  if (!IsTavernReady()) return;
  lastHunterIdx = std::max(lastHunterIdx, 0);
  g_tavern->StopAll();
  g_tavern->Start(g_tavern->DoAnim(lastHunterIdx, "Act", "Sit", Bind(g_tavern.Get(), [m] { ExeBuyCardCallback(m); })));
}
void HunterManager::ExeBuyCardCallback(const PKS_ZC_CARD_DEAL& m) { buyCardCallback(m); }

void HunterManager::OnInvitateHunter(const PKS_ZC_INVITE_HUNTER& m) {
  if (m.Result == PKS_ZC_INVITE_HUNTER::RESULT::Success) {
    if (IsTavernReady()) g_tavern->StopAll();
    for (int i = 0; IsTavernReady() && i < kHunters; ++i) g_tavern->Pose(i, "Sit");
    CallNextHunter();
  }
  inviteCallback(m);
}

void HunterManager::OnBuyTradeCnt(const PKS_ZC_ADD_DEALNUM& m) { buyCntCallback(m); }
void HunterManager::OnBox(const PKS_ZC_TAVERN_BOX_INFO& m) { boxInfoCallback(m); }
void HunterManager::OnBuyBoxCard(const PKS_ZC_GET_TAVERN_BOX& m) { buyBoxCardCallback(m); }

namespace NET::GAME_RES {

bool OnHunterTradeCnt(const PKS_ZC_TAVERN_INFO& m) {
  HunterManager::SetInfo(m);
  return true;
}
bool OnHunterBuyCnt(const PKS_ZC_ADD_DEALNUM& m) {
  HunterManager::OnBuyTradeCnt(m);
  return true;
}
bool OnHunterBuyMonsterCard(const PKS_ZC_CARD_DEAL& m) {
  HunterManager::OnBuyMonsterCard(m);
  return true;
}
bool OnHunterInvite(const PKS_ZC_INVITE_HUNTER& m) {
  HunterManager::OnInvitateHunter(m);
  return true;
}
bool OnHunterBox(const PKS_ZC_TAVERN_BOX_INFO& m) {
  HunterManager::OnBox(m);
  return true;
}
bool OnHunterBoxCard(const PKS_ZC_GET_TAVERN_BOX& m) {
  HunterManager::OnBuyBoxCard(m);
  return true;
}

}  // namespace NET::GAME_RES
