/*
 * Builds the list of characters from the barrack's answer and keeps the chosen uid for the rest of
 * the client. Opening the panel invalidates it, and each invalidation destroys the rows and makes
 * them anew. A row reports its click to the panel, which then toggles all rows so that one stays
 * selected. The uid travels in the name of the row's object: OnInit writes it and the click
 * handler reads it back.
 */
#include "login/panel_select_character.h"

#include "app/game_manager.h"
#include "base/number.h"
#include "config/rows.h"
#include "engine/controls/button.h"
#include "engine/core/describe.h"
#include "engine/core/tween.h"
#include "engine/widgets/draw_panel.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "login/barrack_responses.h"
#include "net/messages/barrack.h"
#include "player/player.h"
#include "ui/ui.h"

COMPONENT(Panel_SelectCharacter, OnButton_CreateCharacter)
COMPONENT(ListItem_CharacterSelectBtn)

static constexpr Vector2 kPlace{438, -50};

void Panel_SelectCharacter::OnAwake() {
  UI::AddPanel(this);
  SetShowPosition(kPlace);
  // The sprite and the button are two components of one object: the first is moved and redrawn,
  // the second only supplies the sprite names.
  m_button_create = Child<Sprite>("Button_Create");
  m_button_create_ui = Child<Button>("Button_Create");
}
void Panel_SelectCharacter::SetStartPos() {
  GetUIPanel()->SetClipOffset({});
  const Vector2 top = GetTop();
  // The first row lies 124 * 0.5 + 10 = 72 units below the top.
  m_startPos = {top.x, top.y - (m_selectBtnSize * 0.5f + 10)};
  object->SetLocalPosition({kPlace.x, kPlace.y, 0});
}
Vector3 Panel_SelectCharacter::RowPlace(int index) const {
  // Rows are 124 + 3 = 127 units apart, so index 2 lies 254 below the first.
  return {m_startPos.x, m_startPos.y - static_cast<float>(index) * (m_selectBtnSize + offset), 0};
}
void Panel_SelectCharacter::PlaceCreateButton(int index, const std::string& sprite, bool isShown) {
  m_button_create->SetSpriteName(sprite);
  m_button_create->object->SetLocalPosition(RowPlace(index));
  m_button_create->object->SetActive(isShown);
}

void Panel_SelectCharacter::OnInvalidate() {
  for (auto& row : childItemList) engine::Destroy(row);
  childItemList.clear();
  SetStartPos();
  m_lastSelectCharacterUID = 0;
  auto& characters = NET::BARRACK_RES::GetCharacterArray();
  // Without characters the create button takes the place of the first row, and the selected uid
  // stays 0.
  if (characters.empty()) return PlaceCreateButton(0, m_button_create_ui->hoverSprite, true);
  // An earlier choice outlives the rebuild; 0 means that there is none, and the first character is
  // taken.
  m_lastSelectCharacterUID = PLAYER::current_character_uid != 0 ? PLAYER::current_character_uid : characters[0].uid;
  for (auto& character : characters) {
    auto row =
        UI::CreateListItem<ListItem_CharacterSelectBtn>(object, RowPlace(static_cast<int>(childItemList.size())),
                                                        Bind(this, &Panel_SelectCharacter::OnCharacterSelectBtnClick));
    // OnInit comes before Toggle, because it hides the selection sprite that Toggle fades in.
    row->OnInit(character);
    row->Toggle(character.uid == m_lastSelectCharacterUID);
    // Added last: until then the size of the list is the index of this row.
    childItemList.push_back(row->object);
  }
  PlaceCreateButton(characters.Count(), m_button_create_ui->normalSprite, false);
}

void Panel_SelectCharacter::OnCharacterSelectBtnClick(Ptr<Object> clicked) {
  // Stays 0 unless one of the rows is the clicked one.
  m_lastSelectCharacterUID = 0;
  for (auto& row : childItemList)
    if (row->Get<ListItem_CharacterSelectBtn>()->Toggle(row == clicked)) m_lastSelectCharacterUID = ToInt(row->name);
  PLAYER::current_character_uid = m_lastSelectCharacterUID;
}
void Panel_SelectCharacter::OnButton_CreateCharacter() { GameManager::ChangeScene("CreateCharacter"); }

void ListItem_CharacterSelectBtn::Created() {
  mInfoGroup = Child("Info_Group");
  mLevel = Child<Label>("Info_Group/Label_lv");
  mName = Child<Label>("Info_Group/Label_name");
  mJob = Child<Label>("Info_Group/Label_job");
  mSelect = Child<Sprite>("Info_Group/Sprite_OnSelect");
  m_face = Child<Sprite>("Info_Group/Sprite_Face");
}
void ListItem_CharacterSelectBtn::OnInit(const PKS_BC_CHARACTER_INFO& record) {
  const Row job = JobRow(record.jobID);
  mLevel->SetText(std::to_string(record.level));
  mName->SetText(record.charName);
  mJob->SetText(job.Get("JobName"));
  object->name = std::to_string(record.uid);
  m_face->SetSpriteName("face_" + job.GetString("Icon") + "_" + job.GetString("Gender"));
  mSelect->SetAlpha(0);
}
bool ListItem_CharacterSelectBtn::Toggle(bool select) {
  // The old state is compared with the new one, so that a row which keeps its state starts no
  // tween.
  if (std::exchange(m_isSelected, select) != select) {
    Tween::Position(mInfoGroup, 0.2f, select ? selectPosition : Vector3());
    Tween::Alpha(mSelect->object, 0.2f, select ? 1 : 0);
  }
  // The wanted state, not whether it changed: a second click on the selected row must still yield
  // its uid.
  return select;
}
