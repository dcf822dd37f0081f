#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "engine/core/component.h"

namespace engine {
class Label;
class Slider;
}  // namespace engine

// The screen of the launcher and the updater: a line that says what happens, the progress of a download, the version,
// and a box with two buttons. It works before any table is loaded.
class GuideUI final : public engine::Component {
 public:
  void CreateBackPanel();
  void ShowInfo(std::string_view strInfo);  // instead of the progress

  enum Work { Downloading = 1, Decompressing };
  void ShowProgress(int iType, std::int64_t iLoadSize, std::int64_t iTotalSize);  // in bytes
  void ShowDecompressProgress();                                                  // of what came with the program
  void SetVersion(std::string_view strDestVersion);  // of the resources, behind that of the program

  // One box at a time; a new text replaces the old one. Its buttons close it first, so they can open the next one.
  enum Box { Notice = 1, Question, Failure, WriteFailure };  // they differ in the words on the buttons
  base::Ptr<engine::Object> ShowMBox(int iType, std::string_view strInfo, base::Callback<void()> onMok,
                                     base::Callback<void()> onMCancel);

  // --- nothing in the game calls these
  void OnCompleted();  // what happens, instead of the progress
  void OnEntryGame();  // removes the screen
  void AddCollider();  // a tap on the picture opens the channel's login
  static void SetObjRenderQ(base::Ptr<engine::Object> oModel, int iRenderQueue);  // of all that is drawn below it

 private:
  void Created() override;
  void Destroyed() override;
  void ShowProgressInfo(bool bShow);
  void CloseBox(base::Callback<void()>& chosen);

  base::Ref<engine::Object> m_camera, uiLoading, uiMessageBox;
  base::Ref<engine::Label> m_UITip, m_UIProgressLabel, mlblSourceVersion, mlblDestVersion;
  base::Ref<engine::Slider> m_bar;
  base::Callback<void()> mOkCallback, mCancelCallback;
};
