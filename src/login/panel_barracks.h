#pragma once
#include "ui/elements.h"
#include "ui/panel.h"

struct PKS_BC_CHARACTER_INFO;
namespace engine {
class Grid;
class Label;
class Picture;
class Sprite;
}  // namespace engine

// The account's characters: four places beside the chosen one's figure.
class Panel_Barracks final : public IPanel {
 public:
  void InitMulCharInfo();
  void SelectTarget(int index);
  void UpdatePreview();

  void OnAwake() override;
  void OnOpen() override;
  void OnUpdate() override;
  void OnClick_GameStart();
  void OnButton_Logout();
  void MsgBoxCallback(bool isYes);

 private:
  void FitScreen(Vector2 screen);
  void LightFires();
  void DelaySetBgPos();
  static void ResetEnvironmentValue();  // what belonged to the character played before

  Ref<Object> m_button_start, previewRoot, m_shadow, m_background;
  Ref<Grid> mItemTable;
  int mLastSelectCharUID = 0;  // 0: none
  Vector2 m_screen;            // the size that the layout fits
};

// One of the places.
class ListItem_CharSelectBtn final : public View {
 public:
  enum class State { Select, UnSelect, Add };
  State StateInfo = State::UnSelect;
  int Index = 0;
  int UID = 0;

  // Without a record the place is free.
  void OnInit(const PKS_BC_CHARACTER_INFO* record, bool isSelect, int index, Callback<void(int index)> finish);
  void ItemClick();
  void Toggle(bool select);

 protected:
  void Created() override;

 private:
  void Show(bool selected);
  static constexpr Vector3 selectPosition{-190, 0, 0};
  Ref<Object> mInfoGroup, mSelect;
  Ref<Picture> mTexture;
  UI::Elements<Label> mLabels;
  UI::Elements<Sprite> mSprites;
  Callback<void(int index)> mFinishClick;
};
