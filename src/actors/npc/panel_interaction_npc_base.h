#pragma once
#include <string>

#include "base/list.h"
#include "config/data_list.h"
#include "scene/vek_game_camera.h"
#include "ui/panel.h"

class Actor;

// Base of screens on which somebody speaks: the line that is spoken now, with its voice and its emoticons.
class Panel_Interaction_NPC_Base : public IPanel {
 public:
  void OnButtonClose() override { OnCloseBtnClick(); }
  void OnCloseBtnClick();

 protected:
  void GetTextEmotion(int id);  // makes a row of the table "TextEmotion" the present line
  void PlayTextSound();         // the voice, once a line
  void PlayWordSound();         // with every character
  void PlayEmotions();          // of the speaker and of the player

  Ref<Actor> mNPC;  // the speaker
  std::string mTotalMsg;
  int mEmotionID = 0, m_pcEmotionID = 0;
  float mEmo_Delay = 0, m_pcEmo_Delay = 0;  // seconds
  std::string mTextSoundPath, mWordSoundPath;
  bool mLeftMode = true;  // it stands on the left
  Row mData;

  // --- nothing in the game calls these
  // A close-up of the speaker and the player, alone on the map.
  void SetNPCScene();
  void RecoverNPCScene();

 private:
  Routine PlayEmotion(Ref<Actor> actor, int emotion, float delay);

  base::List<int> mMapLayer, mNPCLayer, mPlayerLayer;  // before the close-up: of the object, then of its children
  int NPCLAYER = 11;                                   // during it
  VekGameCamera::CameraMode mStoreJ5Mode = VekGameCamera::CameraMode::Default;
};
