#pragma once
#include "features/chat/msg_queue.h"
#include "ui/panel.h"

namespace engine {
class Table;
}

// A word from the family over its button on the strip, for a moment.
class ListItem_ChatTip final : public View {
 public:
  void SetName(const std::string& name);  // who calls for help
  void SetTip(const std::string& str);    // about the family's party

 protected:
  void Frame() override;

 private:
  void Show(const std::string& str, std::string_view icon);
  void OnBGClick();
  double mStartTime = 0;
};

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
  bool IsFolded() const { return mIsHide; }

  void UpdateFamilyWidget();  // the player has joined a family, or left one
  void FamilyEnable(bool enable);
  void ShowTip(const std::string& str);
  void UpdateLoverIcon();  // the lover has changed, or come or gone

  // --- nothing in the game calls these
  void UpdateChatMsg(const MsgList& list);  // the first one alone, for a moment
  void SetEvent(bool /*enable*/) {}

 private:
  void Take(const MsgList& lines);
  void AddMsg(const Shared<MsgBase>& msg);
  static bool IsHelpMsg(const Shared<MsgBase>& msg);
  void ResetPos();
  std::vector<Ptr<Object>> GetMsgList() const;  // the lines that fade
  void OnDirectClick();
  void OnClickBG();

  void ShowButton(Object& button, bool isShown);
  void OnSetRedEvent(int num);
  void OnSetFamilyRedEvent(int num);
  void OnPersonClick();
  void OnFamilyClick();

  void InitLoverIcon();
  Ptr<Object> GetLoverMenuPopList() const;
  void SetLoverPopListState(bool isShow);
  bool LoverIsThere();
  void OnLoverClick();
  void OnChatToLoverClick();
  void OnInviteLoverClick();
  void OnClosePopList();

  Ref<Table> mTable;
  Ref<Object> m_person, m_family, m_lover;
  Ref<ListItem_ChatTip> mTip;
  bool mIsHide = true;
  int mOldNum = 0, mOldSupportNum = 0;
};
