/*
 * Declares the panel that lists characters and the row it makes for each of them. The panel owns
 * the selection, while a row only knows whether it is selected itself.
 */
#pragma once
#include "ui/panel.h"

struct PKS_BC_CHARACTER_INFO;
namespace engine {
class Button;
class Label;
class Sprite;
}  // namespace engine

// The account's characters as a plain list of any length.
class Panel_SelectCharacter final : public IPanel {
 public:
  void OnAwake() override;
  void OnOpen() override { Invalidate(); }
  void OnInvalidate() override;
  void OnCharacterSelectBtnClick(Ptr<Object> clicked);
  void OnButton_CreateCharacter();

 private:
  void SetStartPos();
  Vector3 RowPlace(int index) const;
  void PlaceCreateButton(int index, const std::string& sprite, bool isShown);

  static constexpr float m_selectBtnSize = 124, offset = 3;
  // 0 while no character is selected.
  int m_lastSelectCharacterUID = 0;
  Vector2 m_startPos;
  // The rows' objects in list order; OnInvalidate destroys them before it clears this.
  std::vector<Ref<Object>> childItemList;
  Ref<Sprite> m_button_create;
  Ref<Button> m_button_create_ui;
};

class ListItem_CharacterSelectBtn final : public View {
 public:
  void OnInit(const PKS_BC_CHARACTER_INFO& record);
  bool Toggle(bool select);

 protected:
  void Created() override;

 private:
  // A selected row slides 40 units to the left.
  static constexpr Vector3 selectPosition{-40, 0, 0};
  Ref<Object> mInfoGroup;
  Ref<Label> mLevel, mName, mJob;
  Ref<Sprite> mSelect, m_face;
  bool m_isSelected = false;
};
