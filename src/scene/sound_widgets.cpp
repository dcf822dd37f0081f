/*
 * Connects effects and widgets to SOUND: one component plays a clip when it is enabled, one when
 * it is clicked, and one fills a list with the music table. In that list a click on an entry
 * copies its caption to the name label, and the play button plays whatever the label then shows.
 */
#include "scene/sound_widgets.h"

#include "config/data_list_manager.h"
#include "engine/controls/events.h"
#include "engine/core/copy.h"
#include "engine/core/describe.h"
#include "engine/platform/sound.h"
#include "engine/widgets/grid.h"
#include "engine/widgets/label.h"
#include "scene/sound.h"

// A spell and its hit may sound alike; a frame apart they would only blur each other.
void EffectSound::Enabled() {
  constexpr float Volume = 0.6f;  // for every player's effects
  constexpr double Apart = 0.1;   // seconds
  // Shared by all effects, so that the same sound from different objects counts as one.
  static std::map<std::string, Ref<SoundSource>> latest;
  auto& one = latest[sound];
  // A sound that started 0.05 seconds ago suppresses this one; after 0.1 seconds, or when its
  // source is gone, it plays again.
  if (!one || one->Played() >= Apart) one = SOUND::PlaySound("Sound/" + sound, false, nullptr, Volume);
}

void UI_Sound::Clicked() { SOUND::PlaySound(soundclip); }

void BGM_Player::Created() {
  auto grid = object->Find("Container/Grid");
  for (int id = 1;; ++id) {
    Row row = DataListManager::inst.GetData("BGM", id);
    // The ids must run from 1 without a gap, as the first missing row ends the list.
    if (!row) break;
    auto entry = Copy(bgmObj.Get(), grid);
    auto caption = entry->GetBelow<Label>();
    caption->SetText(row.Get("FileName"));
    Listen(entry).click =
        Bind(this, [this, caption = Ref(caption.Get())](Ptr<Object>) { nameLabel->SetText(caption->Text()); });
  }
  grid->Get<Grid>()->Reposition();
  Listen(playBtn).click = Bind(this, [this](Ptr<Object>) { SOUND::PlayBGM(nameLabel->Text(), 1); });
}

namespace engine {
COMPONENT(EffectSound, sound);
COMPONENT(UI_Sound, soundclip);
COMPONENT(BGM_Player, bgmObj, nameLabel, playBtn);
}  // namespace engine
