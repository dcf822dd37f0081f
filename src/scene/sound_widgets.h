#pragma once
#include "engine/core/component.h"
#include "engine/platform/resource.h"

namespace engine {
class Label;
class SoundClip;
}  // namespace engine

// On an effect: a sound as it comes into sight.
class EffectSound : public Component {
 public:
  std::string sound;  // below "Sound/"

 protected:
  void Enabled() override;
};

// On a widget: a sound when it is clicked.
class UI_Sound : public Component {
 public:
  Shared<SoundClip> soundclip;

 protected:
  void Clicked() override;
};

// Lists all music, to listen to it.
class BGM_Player : public Component {
 public:
  Ref<Object> bgmObj;  // an entry of the list
  Ref<Label> nameLabel;
  Ref<Object> playBtn;

 protected:
  void Created() override;
};
