/*
 * Puts a player's face on a picture widget: the photo if there is a url, otherwise the picture of
 * its job. A widget that has asked for a photo carries a WantedFace with the url it should show
 * now. An arriving photo is drawn only if its url still matches, so emptying that url is enough to
 * call off the wait.
 */
#include "features/character/change_icon_manager.h"

#include "base/log.h"
#include "config/data_list_manager.h"
#include "engine/draw/material.h"
#include "features/character/panel_change_icon.h"
#include "features/character/photo_pick_manager.h"
#include "ui/ui.h"

namespace ChangeIconManager {
namespace {
// Rows are reused, so a photo that comes late may no longer be the one that its widget should show.
struct WantedFace final : Component {
  std::string faceUrl;
};

void WantNoPhoto(Picture& faceIcon) {
  if (auto wanted = faceIcon.object->Get<WantedFace>()) wanted->faceUrl.clear();
}
void ShowFaceOfJob(Picture& faceIcon, std::string_view faceName) {
  // The material's name tells which picture is showing, so the same face isn't loaded and set
  // again.
  if (faceIcon.Material() && faceIcon.Material()->Name() == faceName) return;
  faceIcon.SetTexture(nullptr);
  faceIcon.SetMaterial(Resource::Load<Material>("UI/Texture/Hud_Icon/pc/" + std::string(faceName)));
}
}  // namespace

void UpdateFaceIcon(Ptr<Picture> faceIcon, const std::string& faceUrl, std::string_view faceName, IconCallback callBack,
                    bool isNewIcon) {
  if (!faceIcon) return LogError("ChangerIconManager:UpdateRadioFaceIcon faceIcon is nil");
  faceIcon->SetEnabled(true);
  if (faceUrl.empty()) {
    WantNoPhoto(*faceIcon);
    return ShowFaceOfJob(*faceIcon, faceName);
  }

  auto wanted = faceIcon->object->GetOrAdd<WantedFace>();
  // Stores the new url and compares the old one. Asking again for the same url leaves a photo that
  // is already there in place, instead of showing the job's picture in between.
  if (std::exchange(wanted->faceUrl, faceUrl) != faceUrl && !faceName.empty()) ShowFaceOfJob(*faceIcon, faceName);
  auto draw = [wanted, icon = Ref<Picture>(faceIcon), faceUrl, callBack](Shared<Texture> photo) {
    // The widget may be gone or want another face by now; then callBack isn't called either.
    if (!icon || wanted->faceUrl != faceUrl) return;
    icon->SetTexture(photo);
    icon->SetMaterial(Resource::Load<Material>("RoundMask/RoundMask"));
    callBack(photo);
  };
  std::string url =
      DataListManager::inst.GetData("UrlConfig", 1).GetString("downFace") + "?uid=" + Http::Encode(faceUrl);
  PhotoPickManager::inst().LoadFaceImage(url, faceUrl, isNewIcon, Bind(wanted.Get(), draw));
}

void ClearFaceIcon(Ptr<Picture> faceIcon) {
  WantNoPhoto(*faceIcon);
  faceIcon->SetTexture(nullptr);
  faceIcon->SetMaterial(nullptr);
}

void FaceIconPreview(Shared<Texture> texture) {
  if (UI::IsPanelVisible<Panel_ChangeIcon>()) UI::GetPanel<Panel_ChangeIcon>()->FaceIconPreview(std::move(texture));
}

}  // namespace ChangeIconManager
