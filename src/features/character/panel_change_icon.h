#pragma once
#include <any>

#include "engine/draw/texture.h"
#include "engine/widgets/picture.h"
#include "features/character/photo_pick_manager.h"
#include "ui/panel.h"

// The player's face: a photo of its own, or the picture of its job. A picked photo needs a face id from the zone
// server, then goes to the photo service, and is the player's face once the zone server knows of that.
class Panel_ChangeIcon final : public IPanel {
 public:
  void FaceIconPreview(Shared<Texture> texture);

  void OnAwake() override;
  void OnButtonClose() override { OnCancel(); }
  void OnOpen() override;
  void OnClose() override;
  void AfterClose() override;
  void OnConfirm();
  void OnCancel() { SetVisible(false); }
  void OnDefault();
  void OnAlbumBtn() { Pick(PhotoPickManager::PickType::LoadPhoto); }
  void OnPhotoBtn() { Pick(PhotoPickManager::PickType::TakePhoto); }
  void OnMask() { upLoadingNode->SetActive(false); }  // the way out of an upload that never ends

 private:
  enum class ChangeIconType { Start, Defaulta, Custom };  // what the player is about to agree to

  void Pick(PhotoPickManager::PickType from);
  void OnChangeIcon();
  void ShowDefault();
  void UpAlbumCallBack(const std::string& reply);
  void OnDownAlbumCallBack();
  // What the zone server answers: here is an id; the photo counts; the id is withdrawn.
  void OnUpAlbum();
  void OnDownAlbum();
  void OnDefaultIcon();
  void OnTips(const std::any& key);

  Ref<Object> upLoadingNode;
  Ref<Picture> defaultIcon, customIcon;
  ChangeIconType changeIconType = ChangeIconType::Start;
  bool isStarCustom = false;  // has a face id for a photo that the player hasn't agreed to yet
};
