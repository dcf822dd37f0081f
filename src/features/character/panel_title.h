#pragma once
#include "engine/widgets/picture.h"
#include "features/character/titles.h"
#include "ui/panel.h"

// The role screen's tab of the titles that the player has.
class Panel_Title final : public View {
 public:
  void OnInvalidate();
  void SetTitleNum();

 private:
  void Created() override;
  void Enabled() override { OnInvalidate(); }
  void OnHelpClick();
};

class ListItem_Title final : public View {
 public:
  void Init(const Title& shown);

 private:
  void Clicked() override;
  Title title;
};

// One of them, to wear or take off.
class Panel_TitleDetail final : public IPanel {
 public:
  void Init(const Title& title);  // then show it
  void OnAwake() override;

 private:
  void OnBtnClick();
  int m_titleID = 0;
};

// All titles that there are, and how each is earned.
class Panel_TitleHelp final : public IPanel {
 public:
  void SeeTitle(const Row& title);  // as it looks over a head
  void OnAwake() override;
  void OnOpen() override;

 private:
  void LoadTitle();
  void OnMaskClick() { mTitleEff->SetActive(false); }

  Ref<Object> mTitleEff, titleEff;  // the place of the preview, and the sparkle of a drawn title
  Ref<Picture> mTitleTexture;
};

class ListItem_TitleHelp final : public View {
 public:
  void Init(const Row& title);

 private:
  void OnSeeClick();
  Row m_title;
};
