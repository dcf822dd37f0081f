/*
 * Holds the line being spoken and plays what goes with it. GetTextEmotion copies a row of the
 * table into the members, and the Play methods read them from there, so it has to run first. The
 * second half makes a close-up: SetNPCScene records the camera mode and the layers before changing
 * them, and RecoverNPCScene puts them back.
 */
#include "actors/npc/panel_interaction_npc_base.h"

#include "actors/actor.h"
#include "config/cfg.h"
#include "config/data_list_manager.h"
#include "hud/panel_attack.h"
#include "player/player.h"
#include "scene/map_manager.h"
#include "scene/set_top_camera.h"
#include "scene/sound.h"
#include "ui/ui.h"

void Panel_Interaction_NPC_Base::OnCloseBtnClick() {
  SetVisible(false);
  if (!MapManager::IsTown()) UI::SetVisiblePanel<Panel_Attack>(true);
}

void Panel_Interaction_NPC_Base::GetTextEmotion(int id) {
  mData = DataListManager::inst.GetData("TextEmotion", id);
  // The table has one text column per language, its name ending in CFG::Language.
  mTotalMsg = mData.GetString("msg_" + CFG::Language);
  mEmotionID = mData.GetInt("emotion");
  mEmo_Delay = mData.GetFloat("emotion_delay");
  m_pcEmotionID = mData.GetInt("my_emotion");
  m_pcEmo_Delay = mData.GetFloat("my_emotion_delay");
  mTextSoundPath = mData.GetString("text_sound");
  mWordSoundPath = mData.GetString("word_sound");
  mLeftMode = mData.GetInt("npc_pos") == 1;
}

void Panel_Interaction_NPC_Base::PlayTextSound() {
  constexpr float kLoud = 1.4f;
  if (mTextSoundPath.empty()) return;
  // Only paths with this part go through CheckLanguage, and only once the language has been
  // changed; other sounds play as the table names them.
  bool ownLanguage = CFG::isChangeLanuage && mTextSoundPath.find("voice_npc/Npc") != mTextSoundPath.npos;
  SOUND::PlaySound(ownLanguage ? SOUND::CheckLanguage(mTextSoundPath) : mTextSoundPath, false, nullptr, kLoud);
}
void Panel_Interaction_NPC_Base::PlayWordSound() {
  if (!mWordSoundPath.empty()) SOUND::PlaySound(mWordSoundPath);
}

// Both 0 and -7 stand for no emoticon. Speaker and player have their own routines, so neither
// delay holds up the other.
void Panel_Interaction_NPC_Base::PlayEmotions() {
  constexpr int kMissing = -7;
  auto shows = [](int emotion) { return emotion != 0 && emotion != kMissing; };
  if (shows(mEmotionID)) Start(PlayEmotion(mNPC, mEmotionID, mEmo_Delay));
  if (shows(m_pcEmotionID)) Start(PlayEmotion(PLAYER::CurrentActor(), m_pcEmotionID, m_pcEmo_Delay));
}
Routine Panel_Interaction_NPC_Base::PlayEmotion(Ref<Actor> actor, int emotion, float delay) {
  co_await Seconds(delay);
  // Asked after the wait, since the actor may have left the zone meanwhile.
  if (actor) actor->PlayEmoticon(emotion);
}

// --- the close-up

static void ShowSurroundings(IPanel& panel, bool show) {
  for (auto name : {"Panel_PlayerInfoSimple", "Panel_MiniMap", "Panel_Attack", "Panel_Chat"})
    if (auto other = UI::FindPanel(name)) other->SetVisible(show);
  if (auto titles = panel.object->Parent()->Find("Title")) titles->SetActive(show);
}

// Returns the old layers, the object's own first and then those of its direct children; deeper
// ones aren't touched. A null object gives an empty list, which MoveBack skips.
static List<int> MoveToLayer(Ptr<Object> object, int layer) {
  List<int> before;
  if (!object) return before;
  auto move = [&](Object& one) {
    before.push_back(one.Layer());
    one.SetLayer(layer);
  };
  move(*object);
  for (Object* child : object->Children()) move(*child);
  return before;
}
static void MoveBack(Ptr<Object> object, List<int>& layers) {
  if (object && !layers.empty()) {
    // Entry 0 is the object, so child i has entry i + 1. With four entries and five children now,
    // the first three children are set back; with two children, both are.
    object->SetLayer(layers[0]);
    // Children may have come and gone meanwhile.
    for (int i = 0; i < std::min(object->ChildCount(), layers.Count() - 1); ++i)
      object->Child(i)->SetLayer(layers[i + 1]);
  }
  layers.clear();
}
static Ptr<Object> MapObject() { return SetTopCamera::Exists() ? SetTopCamera::inst().object : nullptr; }
static Ptr<Object> ObjectOf(const Ref<Actor>& actor) { return actor ? actor->object : nullptr; }

// mNPC must be set. Each call needs its RecoverNPCScene before the next one, or the layers and the
// camera mode of the close-up would be recorded as those to return to.
void Panel_Interaction_NPC_Base::SetNPCScene() {
  ShowSurroundings(*this, false);
  mStoreJ5Mode = VekGameCamera::inst().cameraMode();
  VekGameCamera::inst().Init(mNPC->object, VekGameCamera::CameraMode::Zoom);
  mMapLayer = MoveToLayer(MapObject(), NPCLAYER);
  mNPCLayer = MoveToLayer(ObjectOf(mNPC), NPCLAYER);
  mPlayerLayer = MoveToLayer(ObjectOf(PLAYER::CurrentActor()), NPCLAYER);
}
void Panel_Interaction_NPC_Base::RecoverNPCScene() {
  ShowSurroundings(*this, true);
  // The camera goes back to the player, in the mode it had before the close-up.
  VekGameCamera::inst().Init(ObjectOf(PLAYER::CurrentActor()), mStoreJ5Mode);
  MoveBack(MapObject(), mMapLayer);
  MoveBack(ObjectOf(mNPC), mNPCLayer);
  MoveBack(ObjectOf(PLAYER::CurrentActor()), mPlayerLayer);
}
