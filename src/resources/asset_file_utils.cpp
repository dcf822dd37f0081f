/*
 * Writes, deletes and digests the updater's files and keeps the list of archives already checked.
 * The GetMd5 functions share the Md5 wrapper, one feeding it a whole text and the other a stream
 * in pieces. GetLocalRes and WriteLocalRes read and write the same list through the parser and the
 * writer in Config.
 */
#include "resources/asset_file_utils.h"

#include <openssl/evp.h>

#include "base/log.h"
#include "base/text.h"
#include "engine/platform/storage.h"
#include "resources/config.h"

namespace AssetFileUtils {

bool DeleteAsset(const std::string& strFilePath) {
  if (!Files::Exists(strFilePath)) return false;
  if (Files::Delete(strFilePath)) return true;
  LogError("DeleteAsset error " + strFilePath);
  return false;
}

void WriteFile(const std::string& filePath, std::string_view data) {
  if (!Files::Write(filePath, data)) throw std::runtime_error("can't write " + filePath);
}

bool WriteLocalAsset(const std::string& strPath, std::string_view bytes) {
  // DeleteAsset also returns false for a missing file, which is no failure here, so existence is
  // asked first.
  if (Files::Exists(strPath) && !DeleteAsset(strPath)) return false;
  if (Files::Write(strPath, bytes)) return true;
  LogError("WriteLocalAsset failed: strPath " + strPath + " bytes len " + std::to_string(bytes.size()));
  return false;
}

namespace {
// Owns an OpenSSL digest context. Add may be called repeatedly, Digits once at the end, since it
// finishes the digest. Copying is forbidden because two owners would free the same context.
class Md5 {
 public:
  Md5() : m_context(EVP_MD_CTX_new()) { EVP_DigestInit_ex(m_context, EVP_md5(), nullptr); }
  ~Md5() { EVP_MD_CTX_free(m_context); }
  Md5(const Md5&) = delete;
  void Add(const char* bytes, std::size_t count) { EVP_DigestUpdate(m_context, bytes, count); }
  std::string Digits() {
    unsigned char digest[16];
    EVP_DigestFinal_ex(m_context, digest, nullptr);
    std::string text;
    // The high half of the byte comes first: 175 gives "AF".
    for (unsigned char byte : digest) text += {"0123456789ABCDEF"[byte >> 4], "0123456789ABCDEF"[byte & 15]};
    return text;
  }

 private:
  EVP_MD_CTX* m_context;
};
}  // namespace

std::string GetMd5(std::string_view bytes) {
  Md5 md5;
  md5.Add(bytes.data(), bytes.size());
  return md5.Digits();
}
std::string GetMd5(std::istream& file) {
  Md5 md5;
  // Reading 64 KB at a time spares holding a whole archive in memory.
  std::vector<char> buffer(1 << 16);
  // The last read usually falls short and fails although it delivered bytes, so the count decides:
  // 100000 bytes come as 65536 and then 34464.
  while (file.read(buffer.data(), static_cast<std::streamsize>(buffer.size())), file.gcount() > 0)
    md5.Add(buffer.data(), static_cast<std::size_t>(file.gcount()));
  return md5.Digits();
}
std::string GetFileMd5(const std::string& path) {
  std::ifstream file(path, std::ios::binary);
  return file ? GetMd5(file) : "";
}
std::string GetTextMd5(std::string_view text) { return ToLower(GetMd5(text)); }

static std::string LocalResFile() { return Config::GetPersistentPath() + "/localRes.xml"; }
std::optional<ResourceList> GetLocalRes() {
  if (!Files::Exists(LocalResFile())) return {};
  try {
    // A list that can't be parsed is logged and treated like a missing one.
    return Config::ParserResVersionList(Files::Read(LocalResFile()));
  } catch (const std::exception& error) {
    LogError(LocalResFile() + ": " + error.what());
    return {};
  }
}
void WriteLocalRes(const ResourceList& list) {
  if (Files::WriteSafely(LocalResFile(), Config::ResourceListText(list))) return;
  Files::Delete(LocalResFile());  // without a list the archives are checked; an old list would vouch for wrong ones
}

std::string GetArchivePath(std::string_view id, std::string_view path) {
  // The id "ui" with the path "atlas" gives "atlas/ui.orvel" below the data folder.
  return Config::GetPersistentPath() + "/" + Config::GetAssetName(id, path) + ".orvel";
}

}  // namespace AssetFileUtils
