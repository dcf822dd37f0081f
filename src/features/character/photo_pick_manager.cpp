/*
 * Loads pictures through the disk cache and carries a picture from the device to an upload
 * address. Loading goes through LoadPhoto, which turns a kind and an owner into a cache folder and
 * leaves fetching and expiry to HttpPostGetManager. Uploading runs in steps: PickPhoto stores the
 * address and the callback, PickPhotoCallback stores the chosen path, and PrepareUpload sends it.
 * Those steps share uploadURL, uploadFinishCallback and m_picked, so a newer pick replaces an
 * older one.
 */
#include "features/character/photo_pick_manager.h"

#include "app/event_manager.h"
#include "app/phone_native_util.h"
#include "base/format.h"
#include "base/log.h"
#include "config/data_list_manager.h"
#include "engine/platform/device.h"
#include "engine/platform/storage.h"
#include "features/character/photo_files.h"
#include "net/requests/character.h"
#include "player/player.h"
#include "ui/vek_util.h"

namespace {
// A folder of the cache; "" when the owner's name can't name a folder.
std::string PhotoFolder(std::string_view kind, const std::string& owner) {
  // The owner becomes a path segment, so a name that fails IsPlainName gets no folder at all.
  if (Photos::IsPlainName(owner)) return Format("{0}/{1}/{2}", VekUtil::GetCachePath(), kind, owner);
  LogWarning("A photo belongs to a name that no folder may have");
  return "";
}
// Both early exits, an empty url and an owner without a folder, drop the callback unrun, so a
// caller must not wait for it.
void LoadPhoto(const std::string& url, std::string_view kind, const std::string& owner, const std::string& name,
               PhotoPickManager::PhotoCallback callback, int cacheSeconds, bool isNewIcon) {
  if (url.empty()) return;
  if (std::string folder = PhotoFolder(kind, owner); !folder.empty())
    HttpPostGetManager::inst().DownloadImageOrLoadCache(url, folder, name, std::move(callback), cacheSeconds,
                                                        isNewIcon);
}
}  // namespace

void PhotoPickManager::InitAwake() {
  Scene::Keep(object);
  auto& tables = DataListManager::inst;
  // The times are overwritten here in any case, whereas the two sizes below keep their 20 when
  // SpaceConfig has no row 1.
  albumPhotoCacheTime = tables.GetData("GameConfig", "AlbumPhotoCacheTime").GetInt("default");
  faceImageCacheTime = tables.GetData("GameConfig", "FaceImageCacheTime").GetInt("default");
  announcePhotoCacheTime = tables.GetData("GameConfig", "AnnouncePhotoCacheTime").GetInt("default");
  if (Row space = tables.GetData("SpaceConfig", 1)) {
    faceMaxSize = space.GetInt("faceMaxSize");
    photoMaxSize = space.GetInt("photoMaxSize");
  }
}

void PhotoPickManager::LoadFaceImage(const std::string& url, const std::string& faceUrl, bool isNewIcon,
                                     PhotoCallback callback) {
  LoadPhoto(url, "FaceIcon", faceUrl, faceUrl, std::move(callback), faceImageCacheTime, isNewIcon);
}
void PhotoPickManager::LoadAlbumPhotoImage(const std::string& url, const std::string& faceUrl, bool isNewIcon,
                                           PhotoCallback callback) {
  LoadPhoto(url, "AlbumPhoto", faceUrl, faceUrl, std::move(callback), albumPhotoCacheTime, isNewIcon);
}
// Only 1 selects "Album"; every other imageType goes to "AlbumBig", so the two sizes of one
// fileName don't overwrite each other.
void PhotoPickManager::LoadAlbumPhoto(const std::string& url, const std::string& fileName, const std::string& uid,
                                      int imageType, PhotoCallback callback) {
  constexpr int Small = 1;
  LoadPhoto(url, imageType == Small ? "Album" : "AlbumBig", uid, fileName, std::move(callback), albumPhotoCacheTime,
            false);
}
// Shares the "Album" kind with the small album pictures but has its own owner folder and its own
// cache time.
void PhotoPickManager::LoadAnnouncePhoto(const std::string& url, const std::string& fileName, PhotoCallback callback) {
  LoadPhoto(url, "Album", "announcement", fileName, std::move(callback), announcePhotoCacheTime, false);
}
// LoadFaceImage uses the face id as both folder and file name, so for "77" the file removed is
// FaceIcon/77/77 under the cache path. Both methods must change together.
void PhotoPickManager::DeleteFaceImageCache(const std::string& uid) {
  if (std::string folder = PhotoFolder("FaceIcon", uid); !folder.empty()) Files::Delete(folder + "/" + uid);
}

void PhotoPickManager::PickPhoto(HttpPostGetManager::TextCallback func, std::string url, bool isUpFace,
                                 PickType pickType) {
  // Stored before the picker opens, because its answer arrives in PickPhotoCallback, which is
  // given nothing but the path.
  uploadFinishCallback = std::move(func);
  uploadURL = std::move(url);
  if (PhoneNativeUtil::GetPhoneRawSize() < 2)
    return EventManager::Dispatch(EventConst::Floating_Tips, std::string("android_not_pick_photo"));
  Device::Current().PickPhoto(isUpFace ? faceMaxSize : photoMaxSize, static_cast<Device::PhotoSource>(pickType),
                              Bind(this, &PhotoPickManager::PickPhotoCallback));
}
void PhotoPickManager::PickPhotoCallback(const std::string& path) {
  if (uploadURL.empty()) return;
  if (path.empty()) return EventManager::Dispatch(EventConst::Floating_Tips, std::string("android_not_pick_photo"));
  m_picked = path;
  // Without a face id the photo waits in m_picked while the id is requested; PrepareUpload has to
  // be called again once it is there.
  if (PLAYER::faceUrl.empty()) NET::GAME_REQ::SendFaceUrl();
  else PrepareUpload();
}
void PhotoPickManager::PrepareUpload() {
  if (m_picked.empty()) return;
  // Emptying m_picked in the same step makes each pick go out once: a further call of
  // PrepareUpload finds no path and returns.
  HttpPostGetManager::inst().SendPostWithUrlUidPath(uploadURL, PLAYER::faceUrl, std::exchange(m_picked, ""),
                                                    uploadFinishCallback);
}
