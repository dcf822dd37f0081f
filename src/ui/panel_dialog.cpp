/*
 * Fills a talk screen from one table row and fades its completion stamp out by hand. BindDialog
 * starts the stamp's clock at zero, and OnUpdate advances it until the stamp is switched off.
 */
#include "ui/panel_dialog.h"

#include "config/data_list_manager.h"
#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/platform/sound.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "ui/ui.h"

COMPONENT(Panel_Dialog)

void Panel_Dialog::OnAwake() {
  UI::AddPanel(this);
  EnableFade(0.25f, 0.25f);
  m_label_talk = Child<Label>("Label_Talk");
  m_label_talker = Child<Label>("Label_Talker");
  m_sprite_image = Child<Sprite>("Sprite_Portrait");
  m_sprite_complete = Child<Sprite>("Sprite_Complete");
}

void Panel_Dialog::BindDialog(std::string_view key) {
  Row row = DataListManager::inst.GetData("Dialog", key);
  if (!row) return SetVisible(false);
  m_label_talker->SetText(row.Get("Caption"));
  m_label_talk->SetText(row.Get("Text"));
  bool portrait = row.Get("ImgName") != "None";
  m_sprite_image->SetEnabled(portrait);
  if (portrait) m_sprite_image->SetSpriteName(row.Get("ImgName"));
  bool complete = row.Get("Complete") == "true";
  m_sprite_complete->SetEnabled(complete);
  // An earlier dialog may have left the stamp transparent.
  m_sprite_complete->SetColour({1, 1, 1, 1});
  if (auto sound = m_sprite_complete->object->Get<SoundSource>(); sound && complete) sound->Play();
  m_elapsed_time = 0;
}

void Panel_Dialog::OnUpdate() {
  if (!m_sprite_complete->IsEnabled()) return;
  m_elapsed_time += Time::Frame();
  // Full for two seconds, then a linear fade: after 3 seconds alpha is 1 - 1/2 = 0.5, and after 4
  // it is 0, which ends the updates.
  float alpha = 1 - std::clamp((m_elapsed_time - m_show_duration) / m_fadeout_duration, 0.0f, 1.0f);
  m_sprite_complete->SetColour({1, 1, 1, alpha});
  if (alpha <= 0) m_sprite_complete->SetEnabled(false);
}
