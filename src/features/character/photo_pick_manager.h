#pragma once
#include "features/character/http_post_get_manager.h"

// Where each kind of photo is kept and for how long; and the way to the device's own pictures.
class PhotoPickManager final : public Singleton<PhotoPickManager> {
 public:
  using PhotoCallback = HttpPostGetManager::PhotoCallback;
  enum class PickType { Default, TakePhoto, LoadPhoto };

  // Without an address this, like the other loaders, does nothing.
  void LoadFaceImage(const std::string& url, const std::string& faceUrl, bool isNewIcon, PhotoCallback callback);

  // What the player picks is prepared for that address; func gets the service's answer once it was sent.
  void PickPhoto(HttpPostGetManager::TextCallback func, std::string uploadURL, bool isUpFace, PickType pickType);
  void PickPhotoCallback(const std::string& path);  // "": the player has picked none
  void PrepareUpload();  // once the player has a face id, which is requested when there is a photo to go with it

  // --- nothing in the game calls these
  void LoadAlbumPhotoImage(const std::string& url, const std::string& faceUrl, bool isNewIcon, PhotoCallback callback);
  // imageType 1 is the small picture.
  void LoadAlbumPhoto(const std::string& url, const std::string& fileName, const std::string& uid, int imageType,
                      PhotoCallback callback);
  void LoadAnnouncePhoto(const std::string& url, const std::string& fileName, PhotoCallback callback);
  static void DeleteFaceImageCache(const std::string& uid);
  void PickPhoto(std::string url) { PickPhoto(nullptr, std::move(url), false, PickType::Default); }

 private:
  void InitAwake() override;

  int albumPhotoCacheTime = -1, faceImageCacheTime = -1, announcePhotoCacheTime = -1;  // seconds
  int faceMaxSize = 20, photoMaxSize = 20;
  HttpPostGetManager::TextCallback uploadFinishCallback;
  std::string uploadURL, m_picked;
};
