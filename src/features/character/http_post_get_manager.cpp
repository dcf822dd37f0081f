/*
 * Fetches pictures through two caches, a table in memory and files on disk, and uploads the photo
 * that the player has picked. A wanted picture comes from the table, from its file or from the
 * network; the two slower ways decode it, offer it to Remember and then call back. An upload takes
 * two steps: SendPostWithUrlUidPath fills m_prepared and OnSendPost sends it, unless Reset has
 * dropped it in between. InitAwake has to read the token before anything is signed.
 */
#include "features/character/http_post_get_manager.h"

#include "app/steps.h"
#include "base/format.h"
#include "base/log.h"
#include "config/data_list_manager.h"
#include "engine/platform/storage.h"
#include "features/character/change_icon_manager.h"
#include "features/character/photo_files.h"
#include "resources/asset_file_utils.h"

namespace {
// The name is later joined to a directory, so the callers ask here before they start a request. A
// refused name ends the call with a warning.
bool MayUseFile(std::string_view name) {
  if (Photos::IsPlainName(name)) return true;
  LogWarning("A photo has a name that no file may have");
  return false;
}
void SaveFile(const std::string& name, const std::string& path, std::string_view bytes) {
  if (!Files::WriteSafely(path + "/" + name, bytes)) LogWarning("A photo can't be kept in " + path);
}
// Null stands for both kinds of failure, a request with an error and bytes that don't decode, so
// callers need to test only the pointer.
Shared<Texture> PhotoOf(const HttpRequest& request) {
  Shared<Texture> photo;
  if (request.Error().empty()) photo = Photos::Decode(request.Bytes());
  if (!photo) LogWarning("No photo: " + (request.Error().empty() ? "damaged or too large" : request.Error()));
  return photo;
}
}  // namespace

void HttpPostGetManager::InitAwake() {
  Scene::Keep(object);
  auto& tables = DataListManager::inst;
  token = tables.GetData("SpaceConfig", 1).Get("token");
  // Without its row in GameConfig a limit keeps the value from the header: 30 pictures, 60
  // seconds.
  if (Row row = tables.GetData("GameConfig", "PlayerPhotoSaveCount")) mMaxDicCount = row.GetInt("default");
  if (Row row = tables.GetData("GameConfig", "PlayerPhotoSaveTime")) mSaveLimitTime = row.GetFloat("default");
}

std::string HttpPostGetManager::GetTokenWithUid(std::string_view uid) const {
  // The uid comes first and the token right behind it: uid "12" and token "ab" are hashed as
  // "12ab".
  return AssetFileUtils::GetTextMd5(std::string(uid) + token);
}

// --- fetching

void HttpPostGetManager::DownloadImageOrLoadCache(const std::string& url, const std::string& path,
                                                  const std::string& name, PhotoCallback callback, int cacheSeconds,
                                                  bool isNewIcon) {
  if (!MayUseFile(name)) return;
  std::string file = path + "/" + name;
  DateTime written = Files::LastWrite(file);
  // With cacheSeconds at 60, a file written 61 seconds ago is stale; a negative value switches the
  // test off.
  bool stale = cacheSeconds >= 0 && (DateTime::Now() - written).TotalSeconds() > cacheSeconds;
  // The file is judged before the memory is asked, so a picture in the table is still downloaded
  // again when its file is missing or stale.
  if (!written || stale || isNewIcon) {
    Start(SendGet(Http::Get(url), path, name, std::move(callback)));
  } else if (auto known = mTextureDic.Find(name)) {
    // The new time keeps a picture that is still in demand from being dropped by ClearTextureDic.
    known->time = DateTime::Now();
    callback(known->texture);
  } else {
    Start(LoadTextureCache(name, file, std::move(callback)));
  }
}

// The strings are taken by value because the routine goes on after its caller has returned.
Routine HttpPostGetManager::LoadTextureCache(std::string name, std::string file, PhotoCallback callback) {
  auto request = Http::Get("file://" + file);
  co_await request;
  auto photo = PhotoOf(*request);
  if (!photo) co_return;
  // A picture stored under this name while the file was being read stays, since it may be a newer
  // download.
  Remember(name, photo, false);
  callback(photo);
}

Routine HttpPostGetManager::SendGet(Request request, std::string path, std::string name, PhotoCallback callback) {
  co_await request;
  auto photo = PhotoOf(*request);
  if (!photo) co_return;
  // A download replaces the known picture. After a failure the routine has already ended, so the
  // old entry and the old file both survive.
  Remember(name, photo, true);
  SaveFile(name, path, photo->ToPng());
  callback(photo);
}

void HttpPostGetManager::LoadTextureByIO(const std::string& name, const std::string& path,
                                         const PhotoCallback& callback) {
  auto photo = Photos::Decode(Files::Read(path));
  if (!photo) return LogError(path + " is no photo");
  Remember(name, photo, false);
  callback(photo);
}

void HttpPostGetManager::Remember(const std::string& name, const Shared<Texture>& texture, bool replace) {
  // At the limit a new name is turned away and nothing is evicted: with 30 of 30 entries, a 31st
  // picture still reaches its callback but isn't kept. A known name needs no room, only permission
  // to replace.
  bool room = mTextureDic.Contains(name) ? replace : mTextureDic.Count() < mMaxDicCount;
  if (room) mTextureDic.Set(name, {texture, DateTime::Now()});
}

void HttpPostGetManager::ClearTextureDic() {
  // The names are collected first, because removing entries inside the loop would change the table
  // that it walks through. Ages are cut to whole seconds: at a limit of 60, 60.9 seconds stays and
  // 61 goes.
  std::vector<std::string> old;
  for (auto& [name, info] : mTextureDic)
    if (std::floor((DateTime::Now() - info.time).TotalSeconds()) > mSaveLimitTime) old.push_back(name);
  for (auto& name : old) mTextureDic.Remove(name);
}

void HttpPostGetManager::SendGetWithUrlUidSaveWithPathName(const std::string& url, const std::string& uid,
                                                           std::string path, std::string name, TextCallback callback) {
  if (!MayUseFile(name)) return;
  // The uid is encoded for the address only; the token is made from the raw uid.
  auto request = Http::Get(Format("{0}/?uid={1}&token={2}", url, Http::Encode(uid), GetTokenWithUid(uid)));
  Start(SendGetFile(request, std::move(path), std::move(name), std::move(callback)));
}
Routine HttpPostGetManager::SendGetFile(Request request, std::string path, std::string name, TextCallback callback) {
  co_await request;
  if (!request->Error().empty()) co_return LogInfo("No photo: " + request->Error());
  // The bytes are stored as they came, without the decoding and the change to PNG that SendGet
  // does.
  SaveFile(name, path, request->Bytes());
  callback(path + "/" + name);
}

// --- sending

void HttpPostGetManager::SendPostWithUrlUidPath(std::string url, const std::string& uid, const std::string& filePath,
                                                TextCallback callback) {
  std::string bytes = Files::Read(filePath);
  auto photo = Photos::Decode(bytes);
  if (!photo) return LogError(filePath + " can't be read as a photo");
  // The decoded photo serves as a check and as the preview; the form carries the file's original
  // bytes.
  std::vector<FormField> form{{"uid", uid, ""}, {"token", GetTokenWithUid(uid), ""}, {"file", bytes, "file.dat"}};
  m_prepared = std::make_shared<Upload>(Upload{std::move(url), std::move(form), std::move(callback)});
  ChangeIconManager::FaceIconPreview(photo);
}
void HttpPostGetManager::OnSendPost() {
  if (!m_prepared || m_prepared->url.empty()) return LogError("Not OnSendPost!");
  // The routine shares ownership of the upload, so a Reset or another pick during the sending
  // can't take the form away from it.
  Start(SendPost(m_prepared));
}
void HttpPostGetManager::Reset() { m_prepared = nullptr; }
void CharacterEnd::Photo() {
  if (HttpPostGetManager::Exists()) HttpPostGetManager::inst().Reset();
}

Routine HttpPostGetManager::SendPost(std::shared_ptr<Upload> upload) {
  auto request = Http::Post(upload->url, upload->form);
  co_await request;
  // A failed sending clears it too, so another try needs a newly prepared upload.
  if (m_prepared == upload) m_prepared = nullptr;  // the player may have picked the next one meanwhile
  if (request->Error().empty()) upload->callback(request->Text());
  else LogError("The photo was not sent: " + request->Error());
}

void HttpPostGetManager::XQSendPost(const std::string& url, std::string json) {
  Start(SendPostJson(Http::PostText(url, std::move(json))));
}
Routine HttpPostGetManager::SendPostJson(Request request) {
  co_await request;
  if (!request->Error().empty()) LogError("The photo service: " + request->Error());
}
