/*
 * Chooses an advert picture, loads it once and keeps it on disk for later runs. FetchAdvert first
 * tries the kept copy, if its file name fits the address; otherwise a coroutine downloads the
 * picture, fills advertTexture and saves it. Until one of these succeeds advertTexture stays null,
 * and once it is set further calls do nothing.
 */
#include "app/advert.h"

#include "app/game_manager.h"
#include "base/log.h"
#include "config/data_list.h"
#include "engine/draw/texture.h"
#include "engine/platform/http.h"
#include "engine/platform/storage.h"
#include "notify/panel_advert.h"
#include "ui/vek_util.h"

namespace GameManager {

Shared<Texture> advertTexture;

static constexpr const char* kKey = "advert";  // the full path of the kept picture

static std::string LastPart(const std::string& path) { return path.substr(path.rfind('/') + 1); }

// The key is written last, so it never names an incomplete picture.
static void SaveFile(const std::string& file, const std::string& content) {
  if (!Files::WriteSafely(file, content)) return LogWarning("the advert can't be kept in " + file);
  Store::SetText(kKey, file);
}

static Routine DoOpenAdvert(std::string url, std::string file) {
  auto request = Http::Get(url);
  co_await request;
  advertTexture = request->Error().empty() ? request->Picture() : nullptr;
  if (advertTexture) SaveFile(file, advertTexture->ToPng());
  else LogWarning("the advert " + url + " could not be loaded: " + request->Error());
}

void LoadingAdvert() {
  std::string url = Panel_Advert::Choose().url;
  if (!url.empty()) FetchAdvert(url);
}
void FetchAdvert(const std::string& url) {
  if (advertTexture) return;
  std::string name = LastPart(url), saved = Store::GetText(kKey);
  // The kept file has no extension, so the name is cut at its first dot before comparing:
  // "img/sale.png" gives "sale", which fits a kept path ending in "/Advert/sale".
  name = name.substr(0, name.find('.'));
  if (!saved.empty() && LastPart(saved) == name) advertTexture = Texture::Decode(Files::Read(saved));
  if (advertTexture) return;
  // Reached when the kept copy belongs to another address or could not be decoded.
  if (!saved.empty()) Files::Delete(saved);
  Host().Start(DoOpenAdvert(url, VekUtil::GetCachePath() + "/Advert/" + name));
}

}  // namespace GameManager
