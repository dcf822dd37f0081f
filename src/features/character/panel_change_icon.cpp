/*
 * Lets the player choose between the job's picture and a photo, in steps driven by buttons and by
 * the zone server's events. A picked photo passes through OnUpAlbum, which has the upload
 * prepared, and FaceIconPreview, which marks the choice as Custom. OnConfirm then sends it,
 * UpAlbumCallBack reports it to the zone server, and OnDownAlbum shows the result. The job's
 * picture needs only SendUnuseFaceUrl and the answer in OnDefaultIcon.
 */
#include "features/character/panel_change_icon.h"

#include "app/event_manager.h"
#include "config/data_list_manager.h"
#include "engine/core/describe.h"
#include "features/character/change_icon_manager.h"
#include "features/character/photo_files.h"
#include "hud/panel_player_info_simple.h"
#include "net/requests/character.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "ui/notices.h"
#include "ui/ui.h"

COMPONENT(Panel_ChangeIcon)

void Panel_ChangeIcon::OnAwake() {
  UI::AddPanel(this);
  upLoadingNode = Child("Uploading");
  defaultIcon = Child<Picture>("Sprite_ContentBg/Texture_DefaultIcon");
  customIcon = Child<Picture>("Sprite_ContentBg/Sprite_IconBg/Texture_Icon");
  Clicks({{"Confirm", &Panel_ChangeIcon::OnConfirm},
          {"Cancel", &Panel_ChangeIcon::OnCancel},
          {"Default", &Panel_ChangeIcon::OnDefault},
          {"AlbumBtn", &Panel_ChangeIcon::OnAlbumBtn},
          {"PhotoBtn", &Panel_ChangeIcon::OnPhotoBtn},
          {"Mask", &Panel_ChangeIcon::OnMask}});
}
void Panel_ChangeIcon::OnOpen() {
  // Each listener added here is removed in OnClose with the same event and method, so a new one
  // has to be entered in both places.
  EventManager::AddListener(EventConst::OnUpAlbum, Bind(this, &Panel_ChangeIcon::OnUpAlbum));
  EventManager::AddListener(EventConst::OnDownAlbum, Bind(this, &Panel_ChangeIcon::OnDownAlbum));
  EventManager::AddListener(EventConst::OnDefaultIcon, Bind(this, &Panel_ChangeIcon::OnDefaultIcon));
  EventManager::AddListener(EventConst::Floating_Tips, Bind(this, &Panel_ChangeIcon::OnTips));
  OnChangeIcon();  // the job, and with it the face, may have changed
}
void Panel_ChangeIcon::OnClose() {
  // Drops a photo that was prepared but not sent; a post already under way holds its own share and
  // goes on.
  HttpPostGetManager::inst().Reset();
  changeIconType = ChangeIconType::Start;
  EventManager::RemoveListener(EventConst::OnUpAlbum, Bind(this, &Panel_ChangeIcon::OnUpAlbum));
  EventManager::RemoveListener(EventConst::OnDownAlbum, Bind(this, &Panel_ChangeIcon::OnDownAlbum));
  EventManager::RemoveListener(EventConst::OnDefaultIcon, Bind(this, &Panel_ChangeIcon::OnDefaultIcon));
  EventManager::RemoveListener(EventConst::Floating_Tips, Bind(this, &Panel_ChangeIcon::OnTips));
}
void Panel_ChangeIcon::AfterClose() {
  // The exchange clears the flag as it reads it, so one abandoned photo is withdrawn once.
  if (std::exchange(isStarCustom, false)) NET::GAME_REQ::SendUnuseFaceUrl();
}
// Why no photo was picked.
void Panel_ChangeIcon::OnTips(const std::any& key) { UI::FloatingMessage(std::any_cast<const std::string&>(key)); }

void Panel_ChangeIcon::OnChangeIcon() {
  upLoadingNode->SetActive(false);
  if (PLAYER::faceUrl.empty()) return ShowDefault();
  defaultIcon->SetEnabled(false);
  ChangeIconManager::UpdateFaceIcon(customIcon, PLAYER::faceUrl, PLAYER::CurrentActorInfo()->hudIcon);
}
void Panel_ChangeIcon::ShowDefault() {
  ChangeIconManager::ClearFaceIcon(customIcon);
  ChangeIconManager::UpdateFaceIcon(defaultIcon, "", PLAYER::CurrentActorInfo()->hudIcon);
}
void Panel_ChangeIcon::OnDefault() {
  // Only the choice is noted and shown; the server hears of it in OnConfirm.
  changeIconType = ChangeIconType::Defaulta;
  ShowDefault();
}

void Panel_ChangeIcon::Pick(PhotoPickManager::PickType from) {
  // The callback is handed over with the pick, but its work begins only when the photo service has
  // replied to the upload.
  PhotoPickManager::inst().PickPhoto(Bind(this, &Panel_ChangeIcon::UpAlbumCallBack),
                                     DataListManager::inst.GetData("UrlConfig", 1).GetString("upFace"), true, from);
}
void Panel_ChangeIcon::OnUpAlbum() {
  // Set before the upload is prepared, so that closing the panel withdraws the id even if the
  // preparing fails.
  isStarCustom = true;
  PhotoPickManager::inst().PrepareUpload();
}
void Panel_ChangeIcon::FaceIconPreview(Shared<Texture> texture) {
  changeIconType = ChangeIconType::Custom;
  defaultIcon->SetEnabled(false);
  ChangeIconManager::ClearFaceIcon(customIcon);
  customIcon->SetTexture(std::move(texture));
}

void Panel_ChangeIcon::OnConfirm() {
  // Taking the choice resets it: a first tap gets Custom and leaves Start, and a second tap finds
  // Start and sends nothing.
  ChangeIconType chosen = std::exchange(changeIconType, ChangeIconType::Start);
  // A made choice settles the face id. If the flag stayed, AfterClose would withdraw the photo
  // just agreed to, or withdraw a second time after Defaulta.
  if (chosen != ChangeIconType::Start) isStarCustom = false;
  if (chosen == ChangeIconType::Defaulta) NET::GAME_REQ::SendUnuseFaceUrl();
  if (chosen == ChangeIconType::Custom) {
    upLoadingNode->SetActive(true);
    HttpPostGetManager::inst().OnSendPost();
  }
}

void Panel_ChangeIcon::UpAlbumCallBack(const std::string& reply) {
  // The zone server is told only of a photo that the service has accepted.
  if (!PhotoData::Read(reply).Accepted()) return;
  defaultIcon->SetEnabled(false);
  NET::GAME_REQ::SendUpLoadFace();
}
void Panel_ChangeIcon::OnDownAlbum() {
  defaultIcon->SetEnabled(false);
  upLoadingNode->SetActive(false);
  // The panel closes from the callback instead of here, so it stays open until the icon update
  // reports back.
  ChangeIconManager::UpdateFaceIcon(customIcon, PLAYER::faceUrl, "", Bind(this, &Panel_ChangeIcon::OnDownAlbumCallBack),
                                    true);
  if (auto hud = UI::Hud()) hud->InitPlyaer_HudIcon("", true);
}
void Panel_ChangeIcon::OnDownAlbumCallBack() {
  UI::FloatingMessage("UpLoadFace");
  SetVisible(false);
}
void Panel_ChangeIcon::OnDefaultIcon() {
  // Unlike OnDefault, this follows the server's answer, so the HUD changes as well and the panel
  // closes.
  ShowDefault();
  if (auto hud = UI::Hud()) hud->InitPlyaer_HudIcon(PLAYER::CurrentActorInfo()->hudIcon, false);
  SetVisible(false);
}
