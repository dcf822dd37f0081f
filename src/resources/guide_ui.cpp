/*
 * Shows the updater's progress, hints and questions on a loading panel and a message box, both
 * created below the scene's "Camera" object. CreateBackPanel has to run first for the panel: until
 * then the labels are null and the methods that fill them return without effect. The tip and the
 * progress text share the panel by turns, switched in ShowProgressInfo. The box is independent of
 * the panel, is made on demand by ShowMBox, and is destroyed by CloseBox before the chosen
 * callback runs.
 */
#include "resources/guide_ui.h"

#include "app/sdk_util.h"
#include "base/log.h"
#include "base/text.h"
#include "config/cfg.h"
#include "engine/controls/events.h"
#include "engine/controls/slider.h"
#include "engine/core/scene.h"
#include "engine/draw/camera.h"
#include "engine/draw/renderer.h"
#include "engine/templates/template.h"
#include "engine/widgets/label.h"
#include "engine/widgets/ui_root.h"
#include "resources/config.h"
#include "ui/fits_page.h"

static Ptr<Object> MakeBelow(Ptr<Object> camera, const char* path) {
  auto made = Instantiate(path, camera, {.resetTransform = true});
  if (made) made->SetLayer(Layer::UI, Reach::Tree);
  return made;
}
static std::string Word(std::string_view key) { return Config::GetUdpateLangage(key); }

void GuideUI::Created() {
  m_camera = Scene::Find("Camera");
  if (m_camera && m_camera->Get<Camera>()) m_camera->GetOrAdd<EventCamera>();
}
void GuideUI::Destroyed() {
  // Both hang below the camera, so they have to be removed explicitly when this component goes.
  for (auto& made : {uiLoading, uiMessageBox}) engine::Destroy(made);
}

void GuideUI::CreateBackPanel() {
  if (uiLoading || !m_camera) return;
  uiLoading = MakeBelow(m_camera, "UI/Launcher/Panel_GuideLoading");
  if (!uiLoading) return;
  // A child or label missing from the template gives null, which the methods using it check for.
  auto label = [&](const char* name) {
    auto child = uiLoading->Find(name);
    return child ? child->Get<Label>() : nullptr;
  };
  m_UIProgressLabel = label("Progress");
  m_UITip = label("Tip");
  mlblSourceVersion = label("SourceVersion");
  mlblDestVersion = label("DestVersion");
  m_bar = uiLoading->GetBelow<Slider>();
  // Hidden until SetVersion has a resource version to show.
  if (mlblSourceVersion) mlblSourceVersion->object->SetActive(false);
  ShowProgressInfo(false);
}
void GuideUI::SetObjRenderQ(Ptr<Object> oModel, int iRenderQueue) {
  if (!oModel) return;
  for (auto& renderer : oModel->AllBelow<Renderer>(true))
    if (auto material = renderer->OwnMaterial()) material->renderQueue = iRenderQueue;
}
void GuideUI::OnEntryGame() { engine::Destroy(uiLoading); }

void GuideUI::ShowProgressInfo(bool bShow) {
  if (m_UIProgressLabel) m_UIProgressLabel->object->SetActive(bShow);
  if (mlblDestVersion) mlblDestVersion->object->SetActive(bShow);
  if (m_UITip) m_UITip->object->SetActive(!bShow);
}
void GuideUI::ShowInfo(std::string_view strInfo) {
  if (!m_UITip) return;
  m_UITip->SetText(strInfo);
  ShowProgressInfo(false);
}
void GuideUI::OnCompleted() { ShowProgressInfo(false); }

void GuideUI::ShowProgress(int iType, std::int64_t iLoadSize, std::int64_t iTotalSize) {
  if (!m_UIProgressLabel) return;
  // In KiB, and at least 1 in total, or a download under 1024 bytes would divide by zero below.
  // With 512000 of 2048000 bytes the text ends in 500/2000 and 25%, and the bar stands at 0.25.
  auto loaded = iLoadSize / 1024, total = std::max<std::int64_t>(iTotalSize / 1024, 1);
  ShowProgressInfo(total > 10);  // less is loaded before anybody could read the text
  // ShowProgressInfo may just have switched this on along with the progress text.
  if (mlblDestVersion) mlblDestVersion->object->SetActive(false);
  m_UIProgressLabel->SetText(iType != Downloading
                                 ? Word("Decompressing")
                                 : Word("Downloading") + std::to_string(loaded) + "/" + std::to_string(total) + "   " +
                                       std::to_string(loaded * 100 / total) + "%");
  if (m_bar) {
    m_bar->object->SetActive(true);
    m_bar->SetValue(static_cast<float>(loaded) / static_cast<float>(total));
  }
}
void GuideUI::ShowDecompressProgress() {
  if (!m_UIProgressLabel) return;
  ShowProgressInfo(true);
  if (mlblDestVersion) mlblDestVersion->object->SetActive(false);
  m_UIProgressLabel->SetText(Word("FirstDecompress"));
  // No amounts are passed in here, so the bar has nothing to show; ShowProgress switches it on
  // again.
  if (m_bar) m_bar->object->SetActive(false);
}
void GuideUI::SetVersion(std::string_view strDestVersion) {
  if (!mlblSourceVersion) return;
  mlblSourceVersion->object->SetActive(true);
  // Version "1.4" with resources "12" reads "1.4.12".
  mlblSourceVersion->SetText(CFG::Version + "." + std::string(strDestVersion));
}

// --- the box

Ptr<Object> GuideUI::ShowMBox(int iType, std::string_view strInfo, Callback<void()> onMok, Callback<void()> onMCancel) {
  // Indexed by the distance from Notice, so the pairs must keep the order of the kinds up to
  // WriteFailure.
  static constexpr std::pair<const char*, const char*> kWords[] = {
      {"OK", "Cancel"}, {"OK", "Cancel"}, {"Retry", "Quit"}, {"Download", "Quit"}};
  if (strInfo.empty() || !m_camera) return nullptr;
  // A box that is still open is reused: its text and callbacks are replaced, and the earlier
  // callbacks are dropped without a call.
  if (!uiMessageBox) uiMessageBox = MakeBelow(m_camera, "UI/Launcher/GuideMessageBox");
  if (!uiMessageBox) return nullptr;
  uiMessageBox->Find("Label_Message")->Get<Label>()->SetText(Replace(strInfo, "[n]", "\n"));
  if (auto page = uiMessageBox->Get<FitsPage>()) page->Fit();  // before it is seen: nothing moves under a finger
  mOkCallback = std::move(onMok);
  mCancelCallback = std::move(onMCancel);
  // Other kinds get the text only; their buttons are neither labelled nor connected here.
  if (iType < Notice || iType > WriteFailure) return uiMessageBox;
  auto& [yes, no] = kWords[iType - Notice];
  // Takes a pointer to the member, not the callback itself, so a click runs whatever the member
  // holds at that moment.
  auto button = [&](const char* name, const char* word, Callback<void()> GuideUI::*chosen) {
    auto one = uiMessageBox->Find(name);
    one->Find("Label")->Get<Label>()->SetText(Word(word));
    one->SetActive(true);
    Listen(one).click = Bind(this, [this, chosen] { CloseBox(this->*chosen); });
  };
  button("Button_Yes", yes, &GuideUI::mOkCallback);
  button("Button_No", no, &GuideUI::mCancelCallback);
  return uiMessageBox;
}
void GuideUI::CloseBox(Callback<void()>& chosen) {
  // The callback is taken out and the box destroyed before the call, because the callback may open
  // the next box. Otherwise ShowMBox would reuse the old box, which would then be destroyed, and
  // overwrite the callback while it runs.
  auto call = std::exchange(chosen, nullptr);
  engine::Destroy(std::exchange(uiMessageBox, nullptr));
  call();
}

// Works only after CreateBackPanel, since the picture belongs to the panel; without it nothing is
// connected.
void GuideUI::AddCollider() {
  auto picture = uiLoading ? uiLoading->Find("ResImg") : nullptr;
  if (!picture) return;
  Listen(picture).click = Bind(this, [] {
    LogInfo("ShowSDK");
    SDKUtil::SendLogIn();
  });
}
