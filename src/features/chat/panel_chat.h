#pragma once
#include "features/chat/msg_queue.h"
#include "ui/panel.h"

namespace engine {
class Label;
class Table;
}  // namespace engine

// The strip at the lower edge of the HUD: the latest lines, two of them or all that it keeps. Above it stand what waits
// in private and in the family, and the player's lover.
class Panel_Chat final : public IPanel {
 public:
  int HideHeight = 64, FullHeight = 240;  // folded and unfolded; of the template
  static inline int FamilyUnread = 0;     // the family's lines get no rows here, they are counted
  MsgList sendMsgList;                    // of the player, to show once

  void OnAwake() override;
  void OnOpen() override;
  void OnUpdate() override;
  void Hide(bool fold);
  void UpdateChatMsg(const MsgList& list);  // the first one alone, for a moment

  void UpdateFamilyWidget();  // the player has joined a family, or left one
  void FamilyEnable(bool enable);
  void ShowTip(const std::string& str);  // over the family's button, for a moment
  void UpdateLoverIcon();                // the lover has changed, or come or gone

 private:
  void Take(const MsgList& lines);
  void PlaceRows();
  void ShowButton(Object& button, bool isShown);
  void OnSetRedEvent(int num);
  void OnSetFamilyRedEvent(int num);
  void ShowTip(const std::string& str, std::string_view icon);
  Routine HideTipSoon();
  void SetLoverPopListState(bool isShow);
  bool LoverIsThere();
  void OnDirectClick();
  void OnClickBG();
  void OnFamilyClick();
  void OnTipClick();
  void OnLoverClick();
  void OnChatToLoverClick();
  void OnInviteLoverClick();
  void OnClosePopList();

  Ref<Table> mTable;
  Ref<Object> m_person, m_family, m_lover, mTip;
  bool mIsHide = true;
  int mOldNum = 0, mOldSupportNum = 0;
};
