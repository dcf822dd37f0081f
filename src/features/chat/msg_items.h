#pragma once
#include "features/chat/chat_texts.h"
#include "ui/view.h"

// The rows of the chat window and of private talks.

class MsgItem : public View {
 public:
  virtual void Init(Shared<MsgBase> msg) = 0;
};

// What somebody says: who it is, when, and how far the player's own line has got.
class MsgBaseItem : public MsgItem {
 public:
  void Init(Shared<MsgBase> msg) override;

  // --- nothing in the game calls this
  const Shared<MsgBase>& Data() const { return mData; }

 protected:
  virtual void OnDataSet() = 0;
  Shared<MsgBase> mData;

 private:
  void ShowSender();
  void ShowPrivateHeader();
  void LayOutHeader();
  void OnSendCallback(SendState state);
  void OnResendClick();
  void OnHeadClick();
  SendState mState = SendState::UnSend;
};

class TextItem final : public MsgBaseItem {
  void OnDataSet() override;
  void OnFamilyPartyClick();
};

// What the game says.
class ChatSystemMsg final : public MsgItem {
 public:
  void Init(Shared<MsgBase> msg) override;
};

// A member of the family calls for help.
class ChatCallMsg final : public MsgItem {
 public:
  void Init(Shared<MsgBase> msg) override;

 private:
  void GetFamilyText();
  void OnClickGoToHelp();
  static void GotoConfirmCB(bool isYes, const HelpCall& call);
  Shared<MsgBase> mInfo;
  HelpCall m_call;
};
