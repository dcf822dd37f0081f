/*
 * Keeps the things shown on and around one actor: timed effects, one special effect, one emoticon,
 * one speech bubble, and its icon on the small map. Effects are collected in a list and dropped
 * once they have run out, while a new emoticon or bubble replaces the old one. The ProcessCheck
 * methods have to be called repeatedly with the time passed, since they move these things along
 * with the actor and remove the finished ones.
 */
#include "actors/actor_display.h"

#include "actors/actor.h"
#include "actors/buff.h"
#include "actors/comment.h"
#include "config/color.h"
#include "config/data_list_manager.h"
#include "config/game_constants.h"
#include "features/dungeons/dungeon_info.h"
#include "features/quests/quest_manager.h"
#include "hud/hides_names.h"
#include "hud/panel_mini_map.h"
#include "hud/vek_gauage_bar.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "scene/eff.h"
#include "scene/effect.h"
#include "ui/emoticon.h"
#include "ui/ui.h"
#include "ui/vek_util.h"

// --- effects

void ActorDisplay::Keep(Ptr<Effect> effect, float lifeTime, float scale) {
  // Both ways of creating an effect pass their result straight in, so a failed creation ends here.
  if (!effect) return;
  // The factor multiplies the effect's own scale: an effect at 2 with a factor of 1.5 ends at 3.
  effect->object->SetLocalScale(effect->object->LocalScale() * scale);
  effect->Play();
  effect->SetLifeTime(lifeTime);
  m_effects.push_back(effect);
  VekUtil::ChangeLayersRecursively(effect->object, "Character");
}
void ActorDisplay::AddEffect(const std::string& path, float lifeTime, float scale) {
  Keep(EFF::CreateEffectObject(path, me().object), lifeTime, scale);
}
void ActorDisplay::AddEffect(const std::string& path, const Vector3& position, float lifeTime, float scale) {
  Keep(EFF::CreateEffectObject(path, position), lifeTime, scale);
}
void ActorDisplay::AddEffect(Ptr<Object> effect) {
  if (effect) mSpecialEff = effect;
}
Ptr<Effect> ActorDisplay::GetEffectByName(const std::string& name) const {
  // The search runs from the newest to the oldest, so of two effects with the same name the later
  // one is found.
  for (auto it = m_effects.rbegin(); it != m_effects.rend(); ++it)
    if (*it && (*it)->object->name == name) return *it;
  return nullptr;
}
void ActorDisplay::DestroyEffects() {
  // The list is emptied before the first Destroy, so nothing called from there can meet a
  // half-destroyed list.
  for (auto& effect : std::exchange(m_effects, {}))
    if (effect) effect->Destroy();
}
void ActorDisplay::OnBeginRevive() {
  m_lefttime_revive = 3;
  AddEffect("System/Eff_Revival_Begin", me().GetDummyByName(DEF::DUMMY_BIP001)->Position(), 3, 1);
}

void ActorDisplay::ProcessCheckEffects(float deltaTime) {
  // The reference is tested again after Process, because the effect may be gone by then. Entries
  // whose effect has vanished leave the list together with the finished ones.
  std::erase_if(m_effects, [&](Ref<Effect>& effect) {
    if (effect) effect->Process(deltaTime);
    if (effect && effect->IsAlived) return false;
    if (effect) effect->Destroy();
    return true;
  });
}
void ActorDisplay::ProcessCheckBuffEffects() {
  Actor& actor = me();
  bool visible = actor.IsVisible && !actor.IsDead();
  // Death hides the buff effects even while the actor itself is still visible.
  for (int i = 0; i < actor.Info->GetBuffCount(); ++i) actor.Info->GetBuffByIndex(i)->SetVisible(&actor, visible);
}

// At a sharp turn a special effect lets go of its actor for a moment, and so keeps its direction.
void ActorDisplay::CheckEffectParent(float angle) {
  // The angle is stored on every call, so only the turn since the last call counts. With a range
  // of 10, going from 30 to 45 detaches the effect; turning by 8 on each call doesn't.
  float before = std::exchange(mPreEulerAngle, angle);
  if (!mSpecialEff || std::abs(angle - before) <= CheckRange) return;
  mSpecialEff->SetParent(nullptr);
  mChangeParent = true;
}
void ActorDisplay::SetEffectParent() {
  if (!mChangeParent || !mSpecialEff) return;
  mSpecialEff->SetParent(me().object);
  // The effect may have been left behind while it had no parent, so it is put back on the actor's
  // origin.
  mSpecialEff->SetLocalPosition({});
  mChangeParent = false;
}

// --- emoticons, poses, speech

void ActorDisplay::PlayEmoticon(int emoticon_id) {
  ShowEmoticon(emoticon_id, me().data.GetFloat("labelOffsetY") + 0.4f);
}
void ActorDisplay::PlayEmoticon(int emoticon_id, int /*mode*/) { ShowEmoticon(emoticon_id, 1.5f); }
void ActorDisplay::ShowEmoticon(int id, float height) {
  // The old emoticon goes first, even if the new id turns out to have no row or no object.
  DestroyEmoticon();
  Row row = DataListManager::inst.GetData("Emoticon", id);
  auto icon = row ? OBJ::CreateObject(row.Get("Path"), UI::GetGroupComment(), true) : nullptr;
  if (!icon) return;
  m_emoticon = icon->Get<Emoticon>();
  m_emoticon->Bind(row, height);
  // A step of no time puts the emoticon in its place at once, instead of at the next update.
  ProcessCheckEmoticon(0);
}
void ActorDisplay::DestroyEmoticon() {
  if (m_emoticon) m_emoticon->Destroy();
  m_emoticon = nullptr;
}
void ActorDisplay::ProcessCheckEmoticon(float deltaTime) {
  constexpr float Height = 72;
  if (!m_emoticon) return;
  Vector3 place = me().View_Pos();
  m_emoticon->SetWorldPosition(place.x, place.y, place.z);
  HidesNames::BringOut(*m_emoticon->object, Height);
  m_emoticon->Process(deltaTime);
  if (!m_emoticon->IsAlived()) DestroyEmoticon();
}

void ActorDisplay::PlayPose(int pose_id) {
  if (pose_id == 0 || me().IsDead()) return;
  // The id is stored before the state changes, so it is already there when the pose begins. Pose 0
  // means none.
  me().Info->pose_id = pose_id;
  me().ChangeState(CharacterState::POSE, true);
}

void ActorDisplay::PlayComment(const std::string& actor_name, const std::string& comment, float duration) {
  DestroyComment();
  auto bubble = OBJ::CreateObject("UI/Comment/Comment_UI", UI::GetGroupComment(), true);
  if (!bubble) return;
  m_comment = bubble->GetOrAdd<Comment>();
  m_comment->Bind(actor_name, comment, me().data.GetFloat("labelOffsetY"), duration);
  m_comment->SetWorldPosition(me().View_Pos() + Vector3{0, me().SeatHeight(), 0});
}
void ActorDisplay::DestroyComment() {
  if (m_comment) m_comment->Destroy();
  m_comment = nullptr;
}
void ActorDisplay::ProcessCheckComment(float deltaTime) {
  if (!m_comment) return;
  m_comment->SetWorldPosition(me().View_Pos() + Vector3{0, me().SeatHeight(), 0});
  m_comment->Process(deltaTime);
  // This is asked after Process, so a bubble that runs out now disappears in the same call.
  if (!m_comment->IsAlived()) DestroyComment();
}

// --- the small map

bool ActorDisplay::IsOnMinimap() const {
  const Actor& actor = me();
  const Actor_Info& info = *actor.Info;
  if (info.isBoss || info.Race == "Box" || info.isPc) return true;
  // Monsters without table data are shown; the others need to belong to a quest, unless the player
  // is in a dungeon, where all of them are shown. Triggers and goods follow the same pattern with
  // quests alone, and a pet shows only for its owner.
  if (info.IsMonster())
    return !actor.monsterData || PLAYER::IsQuestMonster(actor.monsterData.Name()) || PLAYER::IsInDungeon;
  if (info.IsTrigger) return !actor.npcData || QuestManager::IsContainsNPCQuest(info);
  if (info.IsGoods) return !actor.GoodsData || QuestManager::IsContainsNPCQuest(info);
  return info.isPet && info.owner_instance_id == PLAYER::current_character_Id;
}
void ActorDisplay::CheckShowMinimap() {
  const Actor_Info& info = *me().Info;
  if (IsOnMinimap()) Panel_MiniMap::CreateIcon(me());
  else if (info.IsMonster() || info.IsGoods || info.IsTrigger || info.isPet) Panel_MiniMap::DeleteIcon(info.id);
}
