/*
 * Tests the engine's contact with the machine: stored settings, files, web requests, archives,
 * pictures, sounds, resource lookup and the device id. Tests that write to disk make a TempFolder
 * first and build their paths on it. The web tests start a server thread on the loopback address,
 * wait for the request to finish, and then check both the result and the text the server received.
 * The archive and picture tests cut or alter good bytes and expect a refusal.
 */
#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include "base/clock.h"
#include "base/file_writer.h"
#include "engine/core/object.h"
#include "engine/draw/picture_file.h"
#include "engine/draw/texture.h"
#include "engine/platform/archive.h"
#include "engine/platform/device.h"
#include "engine/platform/http.h"
#include "engine/platform/ogg.h"
#include "engine/platform/sound.h"
#include "engine/platform/storage.h"
#include "temp_folder.h"

namespace {
// Polls up to 500 times with 10 ms between, so it gives up after about five seconds. It returns
// quietly then, and the expectations after the call have to notice.
void WaitFor(const Operation& operation) {
  for (int i = 0; i < 500 && !operation.Done(); ++i) std::this_thread::sleep_for(std::chrono::milliseconds(10));
}

// Answers each connection with the same bytes and keeps what was asked.
struct TinyServer {
  std::string answer, asked;
  int port = 0, socket = ::socket(AF_INET, SOCK_STREAM, 0);
  std::thread thread;
  explicit TinyServer(std::string a) : answer(std::move(a)) {
    // Port 0 lets the system pick a free port, which getsockname reports below, so no fixed number
    // can collide with another program.
    sockaddr_in address{.sin_family = AF_INET, .sin_port = 0, .sin_addr = {htonl(INADDR_LOOPBACK)}, .sin_zero = {}};
    socklen_t size = sizeof address;
    bind(socket, reinterpret_cast<sockaddr*>(&address), size);
    getsockname(socket, reinterpret_cast<sockaddr*>(&address), &size);
    port = ntohs(address.sin_port);
    listen(socket, 5);
    // Serves one connection and then ends, so a test makes a new server for each request. The
    // request is stored before the answer is sent, so a client that has its answer finds the text
    // complete.
    thread = std::thread([this] {
      int peer = accept(socket, nullptr, nullptr);
      char buffer[4096];
      // A failed read gives -1, which the max turns into an empty text. One read of at most 4096
      // bytes is kept, so tests compare the beginning of a request.
      asked.assign(buffer, static_cast<std::size_t>(std::max<ssize_t>(0, read(peer, buffer, sizeof buffer))));
      (void)!write(peer, answer.data(), answer.size());
      close(peer);
    });
  }
  // The join comes before the close because the thread still uses the socket. It also waits for
  // accept to return, so a server that nobody connects to blocks here.
  ~TinyServer() {
    thread.join();
    close(socket);
  }
  std::string Address(const std::string& path) { return "http://127.0.0.1:" + std::to_string(port) + path; }
};
}  // namespace

TEST(Store, KeepsValuesAndSurvivesDamage) {
  TempFolder folder;
  Store::SetInt("a key", 7);
  Store::SetText("name", "阿澈 \"x\"");
  Store::Save();
  EXPECT_EQ(Store::GetInt("a key"), 7);
  // The key holds a number, so asking for text gives the fallback and not "7".
  EXPECT_EQ(Store::GetText("a key", "no text"), "no text");
  Store::Delete("a key");
  EXPECT_FALSE(Store::Has("a key"));
  EXPECT_NE(Files::Read(folder.path + "/settings.json").find("阿澈"), std::string::npos);
  EXPECT_FALSE(Files::Exists(folder.path + "/settings.json.new"));
}

TEST(Store, StartsAnewWhenDamaged) {
  TempFolder folder;
  std::string file = folder.path + "/settings.json";
  // The text ends inside the second key. Even the complete first pair is not taken over, and the
  // file is set aside under another name.
  Files::Write(file, "{\"a\": 1, \"b");
  EXPECT_FALSE(Store::Has("a"));
  EXPECT_TRUE(Files::Exists(file + ".damaged"));
}

TEST(Files, WritesPieceByPiece) {
  TempFolder folder;
  std::string path = folder.path + "/deep/er/file";
  FileWriter writer(path);
  writer.Write("hello");
  // Replaces the e and leaves the position at 1 + 1 = 2, not at the end of the file.
  writer.WriteAt(1, "a");
  EXPECT_EQ(Files::Read(path), "hallo");
  EXPECT_EQ(writer.Position(), 2);
  EXPECT_LT(std::abs((base::DateTime::Now() - Files::LastWrite(path)).TotalSeconds()), 5);
  EXPECT_FALSE(Files::Write("/proc/nothing/here", "x"));
}

TEST(Http, AsksThisMachineWithoutTheProxyOfTheUser) {
  TinyServer server("HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n");
  setenv("http_proxy", server.Address("").c_str(), 1);
  WaitFor(*Http::Get(server.Address("/")));
  unsetenv("http_proxy");
  EXPECT_TRUE(server.asked.starts_with("GET / ")) << server.asked;  // a proxy gets the whole address
}

TEST(Http, FetchesAndFails) {
  // The five bytes are the three of the UTF-8 byte order mark, which Text() drops, and "hi".
  TinyServer server("HTTP/1.1 200 OK\r\nContent-Length: 5\r\n\r\n\xEF\xBB\xBFhi");
  auto request = Http::Get(server.Address("/查 询?a=1"));
  WaitFor(*request);
  EXPECT_EQ(request->Error(), "");
  EXPECT_EQ(request->Text(), "hi");
  EXPECT_TRUE(server.asked.starts_with("GET /%E6%9F%A5%20%E8%AF%A2?a=1 ")) << server.asked;

  TinyServer missing("HTTP/1.1 404 Not Found\r\nContent-Length: 0\r\n\r\n");
  request = Http::Post(missing.Address("/"), {{"key", "值"}, {"photo", "bytes", "a.png"}});
  WaitFor(*request);
  EXPECT_NE(request->Error(), "");
  EXPECT_TRUE(missing.asked.starts_with("POST / "));

  TempFolder folder;
  std::string file = folder.path + "/x.txt";
  Files::Write(file, "inside");
  for (std::string slashes : {"file:/", "file://", "file:///"}) {
    request = Http::Get("file://" + slashes.substr(5) + file);
    WaitFor(*request);
    EXPECT_EQ(request->Bytes(), "inside");
  }
}

TEST(Archive, ServesResourcesUntilItIsClosed) {
  auto bytes = Archive::Pack({{"XML/Word.txt", "词"}, {"XML/Other.txt", "b"}, {"Sound/x.ogg", "none"}});
  auto archive = Archive::Open(bytes);
  auto text = archive->Load<TextAsset>("Word");
  EXPECT_EQ(text->text, "词");
  EXPECT_EQ(archive->LoadAll<TextAsset>().size(), 2u);
  EXPECT_TRUE(Resource::Exists("XML/Other.txt"));
  archive->Close();
  EXPECT_FALSE(Resource::Exists("XML/Other.txt"));
  EXPECT_EQ(text->text, "词");
  for (std::size_t cut = 0; cut < bytes.size(); ++cut) Archive::Open(bytes.substr(0, cut));  // never a crash
  bytes[4] = '\x7F';
  EXPECT_FALSE(Archive::Open(bytes));
}

TEST(Texture, RefusesDamagedPictures) {
  std::string png = Texture::Make(8, 8, {})->ToPng();
  EXPECT_TRUE(Texture::Decode(png));
  for (std::size_t cut = 0; cut < png.size(); ++cut) EXPECT_FALSE(Texture::Decode(png.substr(0, cut)));
  // The four bytes before IDAT are the length of the part, highest byte first. A 9 in the third of
  // them makes it at least 9 * 256 = 2304 bytes.
  png[png.find("IDAT") - 2] = 9;  // a part that is longer than the file
  EXPECT_FALSE(Texture::Decode(png));
}

// Pictures of such sizes would take all memory there is, however small the file.
TEST(Texture, RefusesEndlessPictures) {
  using namespace std::string_literals;
  // Builds just enough of a JPEG to state a size: a tiny first segment, a fill byte, then the
  // frame header whose kind replaces the second star. The s suffix keeps the zero bytes in the
  // string.
  const auto jpeg = [](int kind, int width, int height) {
    std::string bytes = "\xFF\xD8\xFF\xE0\x00\x03*\xFF\xFF*\x00\x0B\x08"s;
    bytes[9] = static_cast<char>(kind);
    // The format wants the height first and the high byte first: 8000 is 0x1F40 and becomes 1F 40.
    for (const int side : {height, width}) bytes += {static_cast<char>(side >> 8), static_cast<char>(side)};
    return PictureFile::SizeOf(bytes);
  };
  constexpr int Progressive = 0xC2, Arithmetic = 0xC9;
  EXPECT_EQ(jpeg(Progressive, 8000, 6000).width, 8000);
  for (const int kind : {Progressive, Arithmetic}) EXPECT_EQ(jpeg(kind, 30000, 30000).Area(), 0);
  std::string png = Texture::Make(8, 8, {})->ToPng();
  // Width and height follow 8 bytes of signature, 4 of length and 4 of type, hence offset 16.
  // 0x7530 is 30000.
  png.replace(16, 8, "\0\0\x75\x30\0\0\x75\x30"s);
  EXPECT_EQ(PictureFile::SizeOf(png).Area(), 0);
}

TEST(Texture, KnowsItsSizeBeforeItsPixels) {
  Resource::AddShippedContent();
  for (auto file : {"UI/Texture/WonderLand/3.jpg", "UI/Minimap/Wood.png"}) {
    std::string bytes;
    ASSERT_TRUE(Resource::Read(file, bytes));
    const auto opened = Texture::Open(bytes), decoded = Texture::Decode(bytes);
    EXPECT_EQ(opened->Width(), decoded->Width()) << file;
    EXPECT_EQ(opened->Height(), decoded->Height()) << file;
    EXPECT_TRUE(opened->Pixels() == decoded->Pixels()) << file;
    EXPECT_FALSE(Texture::Open(bytes.substr(0, 20))) << file;
  }
}

TEST(Sound, IsDecodedToTheRateOfTheDevice) {
  Resource::AddShippedContent();
  std::string bytes;
  ASSERT_TRUE(Resource::Read("Sound/system/button_click.ogg", bytes));
  const auto samples = Ogg::Decode(bytes, 48000);
  // The samples of two channels lie in one list, so the size is halved before it is divided by the
  // rate.
  EXPECT_NEAR(static_cast<float>(samples.size()) / 2 / 48000, Ogg::SecondsOf(bytes), 0.02f);
  EXPECT_GT(std::ranges::max(samples), 0);
  EXPECT_TRUE(Ogg::Decode(bytes.substr(0, 100), 48000).empty());
}

TEST(Resource, StaysInsideItsFolders) {
  TempFolder folder;
  Resource::AddFolder(folder.path + "/data");
  Files::Write(folder.path + "/secret.txt", "s");
  Files::Write(folder.path + "/data/open.txt", "o");
  std::string bytes;
  EXPECT_TRUE(Resource::Read("open.txt", bytes));
  // The third path goes down before it goes up, so a check of the first characters alone would let
  // it out of the folder.
  for (auto path : {"../secret.txt", "/etc/passwd", "a/../../secret.txt", ""})
    EXPECT_FALSE(Resource::Read(path, bytes));
  EXPECT_FALSE(Resource::Load<TextAsset>(std::string(5000, 'x')));  // longer than any file's name
  EXPECT_EQ(Resource::Load<TextAsset>("open"), Resource::Load<TextAsset>("open"));
}

TEST(Sound, PlaysForItsLengthWithoutADevice) {
  base::ManualClock clock;
  base::Clock::Use(&clock);
  Resource::AddShippedContent();
  auto source = Object::Make("sound")->Add<SoundSource>();
  source->SetClip(Resource::Load<SoundClip>("Sound/system/button_click"));
  float length = source->Clip()->Seconds();
  EXPECT_GT(length, 0.05f);
  source->Play();
  clock.Advance(length / 2);
  source->Pause();
  clock.Advance(10);
  EXPECT_FALSE(source->Playing());
  EXPECT_TRUE(source->Paused());
  source->Play();
  EXPECT_TRUE(source->Playing());
  // Half was played before the pause, and 0.6 more makes 1.1 lengths, so the sound has ended. The
  // ten paused seconds do not count.
  clock.Advance(length * 0.6);
  EXPECT_FALSE(source->Playing());
  source->loop = true;
  source->Play();
  clock.Advance(100);
  EXPECT_TRUE(source->Playing());
  source->object->SetActive(false);
  EXPECT_FALSE(source->Playing());
}

TEST(Device, KeepsItsId) {
  TempFolder folder;
  EXPECT_EQ(Device::Current().Id().size(), 32u);
  EXPECT_EQ(Device::Current().Id(), Device::Current().Id());
  EXPECT_GT(Device::Current().FreeDisk(), 0);
}
