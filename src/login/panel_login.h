#pragma once
#include "engine/core/routine.h"
#include "ui/panel.h"

namespace engine {
class Grid;
class Input;
class Label;
class PopupList;
}  // namespace engine

// The first screen: which server, which account, and the button that logs in. It can be pressed once the barrack has
// taken this version of the client and sent its announcements.
class Panel_Login final : public IPanel {
 public:
  bool VersionPass = false;       // the barrack takes this version
  void SetLoginBtn(bool isShow);  // true: the announcements have come
  void ShowAnno();                // as soon as they have, and the screen has stood for a moment
  void UpdateServerIP();          // another server was chosen: connects there
  void ContinueGame();            // logs in with the saved account

  void OnAwake() override;
  void OnStart() override;
  void OnOpen() override;
  void OnInvalidate() override;
  void OnUpdate() override;

  void OnLoginClick();
  void ServerClick();
  void AnnoBtnClick() { ShowAnno(); }
  void OnChangeLabel() { Invalidate(); }
  void OnUserCenter();
  void OnChangeServer();
  void OnQuitGame();
  void UpdateRecommandServer();
  void ForTest();  // onto the server for reviewers

 private:
  void InitServer();
  void UpdateServerInfo();
  void ShowServer(const std::string& name);
  void OpenServerList();
  void BindServerList();
  void UpdateCurrentServer();
  void CheckVersion();
  void OnChangeState();
  bool AutoLogin();
  bool TakeTypedAccount();  // false: there is something wrong with it
  Routine DelayShowLogo();
  Routine DelayTime();

  Ref<Object> m_button_login;
  Ref<Label> m_label_state, mServerTitle;
  Ref<Input> m_input_id, m_input_password;
  Ref<Grid> accGrid;
  Ref<PopupList> m_popupList_server;  // for development
  Ref<Object> mUserCenter, logoEffObj, mLogo;
  bool m_connected = false;
  double m_asked = 0;           // when the version was requested
  bool isShow = false;          // the announcements have come
  bool isStop = false;          // the first moment is over
  bool m_enable_login = false;  // the button acts
  float mTime = 0;              // of the button's pulse
};
