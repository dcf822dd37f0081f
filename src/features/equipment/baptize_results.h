#pragma once
#include <optional>

#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/equipment/baptize.h"
#include "features/equipment/baptize_locks.h"
#include "ui/elements.h"
#include "ui/panel.h"

// One of the three lines of a grade, as players read it; nothing for an empty line or a closed grade.
std::optional<std::string> BaptizedLine(const Share::CardInfo& piece, int grade, int line, Baptize::Line form);

// Ten rolls at once. The server keeps them until the player has chosen one, or none.
class Panel_BaptizeTenResult final : public IPanel {
 public:
  static constexpr int kResults = 10;
  // Neither opens for a piece that the player hasn't got, or a grade that isn't open.
  static void ShowResults(std::uint64_t uid, const List<PKS_ZC_BAPTIZE_NatureGrade>& results);
  static void ShowChosen(std::uint64_t uid, int grade);  // unless the player has closed it
  void SendTenRequest();
  void Redraw();

  void OnAwake() override;
  void OnButtonClose() override { OnClickClose(); }
  void OnClose() override;
  Callback<void()> PageNow() override;

 private:
  static Ptr<Panel_BaptizeTenResult> Open(std::uint64_t uid, int grade, int results);
  void OnSave();
  void OnTenAgain();
  void OnClickClose();
  void Choose(int result);  // −1: none
  void HandLocksBack();

  UI::Elements<Label> mLabels;
  UI::Elements<Sprite> mSprites;
  Ref<Object> m_rows;
  BaptizeLocks m_locks;
  Shared<Share::CardInfo> cardInfo;  // null while it is closed
  Ref<IPanel> m_leaving;             // the question whether to leave without any of them
  int curLevel = 1;
  bool m_hasResults = false;
};

// Asks before ten more rolls throw away those that weren't saved.
class Panel_SaveBaptizeResult final : public IPanel {
 public:
  void OnAwake() override;
  void OnOpen() override;

 private:
  void OnClickOK();
};

// Offers to get material for one roll or for ten.
class Panel_ChangeBaptizeMaterial final : public IPanel {
 public:
  void OnAwake() override;
};
