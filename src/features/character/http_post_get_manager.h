#pragma once
#include "app/singleton.h"
#include "base/date_time.h"
#include "base/ordered_map.h"
#include "engine/draw/texture.h"
#include "engine/platform/http.h"

// The client of the photo service: fetches pictures, keeps them as files and in memory, and uploads the player's own.
// What fails is logged, and its callback is never called.
class HttpPostGetManager final : public Singleton<HttpPostGetManager> {
 public:
  using PhotoCallback = Callback<void(Shared<Texture>)>;
  using TextCallback = Callback<void(const std::string&)>;

  std::string GetTokenWithUid(std::string_view uid) const;  // signs a request

  // The picture path/name: from memory (inside the call), from its file, or from the address when the file is missing
  // or older than cacheSeconds. Below 0 files never grow old.
  void DownloadImageOrLoadCache(const std::string& url, const std::string& path, const std::string& name,
                                PhotoCallback callback, int cacheSeconds, bool isNewIcon);

  // An upload is prepared and shown first, and sent when the player has agreed.
  void SendPostWithUrlUidPath(std::string url, const std::string& uid, const std::string& filePath,
                              TextCallback callback);
  void OnSendPost();
  void Reset();

  // --- nothing in the game calls these
  void LoadTextureByIO(const std::string& name, const std::string& path, const PhotoCallback& callback);  // at once
  void ClearTextureDic();  // forgets what nobody has requested lately
  // A signed download into path/name, as it is; the callback gets the file's path.
  void SendGetWithUrlUidSaveWithPathName(const std::string& url, const std::string& uid, std::string path,
                                         std::string name, TextCallback callback);
  void XQSendPost(const std::string& url, std::string json);

 private:
  struct PhotoInfo {
    Shared<Texture> texture;
    DateTime time;  // when it was last stored or requested
  };
  struct Upload {
    std::string url;
    std::vector<FormField> form;
    TextCallback callback;
  };
  using Request = std::shared_ptr<HttpRequest>;

  void InitAwake() override;
  void Remember(const std::string& name, const Shared<Texture>& texture, bool replace);
  Routine LoadTextureCache(std::string name, std::string file, PhotoCallback callback);
  Routine SendGet(Request request, std::string path, std::string name, PhotoCallback callback);
  Routine SendGetFile(Request request, std::string path, std::string name, TextCallback callback);
  Routine SendPost(std::shared_ptr<Upload> upload);
  Routine SendPostJson(Request request);

  std::string token;                               // shared with the service; never logged
  OrderedMap<std::string, PhotoInfo> mTextureDic;  // by the file's name alone
  int mMaxDicCount = 30;
  float mSaveLimitTime = 60;
  std::shared_ptr<Upload> m_prepared;
};
