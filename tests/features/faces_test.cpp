// The photo service is a folder here: an address is a file, and so is the answer to an upload.
#include <thread>

#include "base/log.h"
#include "engine/draw/material.h"
#include "engine/platform/device.h"
#include "features/character/change_icon_manager.h"
#include "features/character/char_model_rotate.h"
#include "features/character/panel_change_icon.h"
#include "features/character/photo_files.h"
#include "features/character/photo_pick_manager.h"
#include "net/messages/character.h"
#include "player/player_world.h"
#include "temp_folder.h"

namespace {
// The width is a photo's mark: tests tell an old photo from a new one by how many pixels wide the
// texture is. A row of 5 pixels needs 5 * 4 = 20 bytes.
std::string PhotoOfWidth(int width) {
  return Texture::Make(width, 1, std::vector<std::uint8_t>(static_cast<std::size_t>(width) * 4, 255))->ToPng();
}
// A world whose photo service lives in a temporary folder of its own, so tests can put photos and
// answers there without meeting those of another test.
struct FaceWorld : PlayerWorld {
  std::optional<TempFolder> folder;  // once the content has been found
  std::string path;
  FaceWorld() {
    PrepareScreens();
    path = folder.emplace().path;
    // Both addresses lead into the same folder: Serve decides what a download finds, and the file
    // "up" is what an upload gets as its answer.
    Table(Format(R"(<idspace id="UrlConfig"><row id="1" downFace="file://{0}/face" upFace="file://{0}/up"/></idspace>)",
                 path));
    info->hudIcon = "face_knight_m";
  }
  // The query belongs to the file's name, so the photo of "ann" is the file "face?uid=ann".
  // Serving an id again puts a new photo at the same address.
  void Serve(const std::string& id, int width) { Files::Write(path + "/face?uid=" + id, PhotoOfWidth(width)); }
  // Loading needs real time as well as frames, hence the pause before each frame. With a condition
  // that never holds this is a plain wait: 30 frames take at least 30 ms.
  bool Await(const std::function<bool()>& done, int frames = 5000) {
    for (int i = 0; i < frames; ++i) {
      if (done()) return true;
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
      Frame();
    }
    return false;
  }
  // The texture is asked for first because a picture has none until its photo has come.
  bool Shows(Ptr<Picture> face, int width) {
    return Await([&] { return face->Texture() && face->Texture()->Width() == width; });
  }
  // A true result has also taken the request out of the sent messages.
  bool AwaitsFaceId() {
    return Await([&] { return Sent<PKS_CZ_GEN_FACE_URL>().has_value(); });
  }
};
}  // namespace

TEST(Faces, APhotoIsFetchedOnceUnlessItIsNew) {
  FaceWorld world;
  auto first = world.Make<Picture>("first"), second = world.Make<Picture>("second");
  world.Serve("ann", 2);
  ChangeIconManager::UpdateFaceIcon(first, "ann", "face_mage_f");
  ASSERT_TRUE(world.Shows(first, 2));
  EXPECT_TRUE(Files::Exists(world.path + "/FaceIcon/ann/ann"));

  // The service has a new photo now, but without the last argument the second picture must share
  // the very texture of the first.
  world.Serve("ann", 3);
  ChangeIconManager::UpdateFaceIcon(second, "ann", "face_mage_f");
  EXPECT_EQ(second->Texture(), first->Texture());
  // The final true asks for a fresh download; a width of 3 instead of 2 proves that it took place.
  ChangeIconManager::UpdateFaceIcon(second, "ann", "face_mage_f", nullptr, true);
  EXPECT_TRUE(world.Shows(second, 3));

  ChangeIconManager::UpdateFaceIcon(second, "", "face_mage_f");
  EXPECT_FALSE(second->Texture());
  EXPECT_EQ(second->Material()->Name(), "face_mage_f");
}

TEST(Faces, ALatePhotoDoesntReplaceAnotherPersonsFace) {
  FaceWorld world;
  auto reused = world.Make<Picture>("reused"), gone = world.Make<Picture>("gone");
  world.Serve("ann", 2);
  ChangeIconManager::UpdateFaceIcon(reused, "ann", "face_mage_f");
  ChangeIconManager::UpdateFaceIcon(gone, "ann", "face_mage_f");
  // No frames have been awaited since the two requests, so the pictures change hands while ann's
  // photo is still expected.
  ChangeIconManager::UpdateFaceIcon(reused, "", "face_knight_m");
  engine::Destroy(gone->object);
  // The stored file proves that the photo did arrive. Without this the checks below would also
  // pass if nothing had been loaded.
  ASSERT_TRUE(world.Await([&] { return Files::Exists(world.path + "/FaceIcon/ann/ann"); }));
  world.Await([] { return false; }, 30);
  EXPECT_FALSE(reused->Texture());
  EXPECT_EQ(LoggedErrors(), 0);
}

TEST(Faces, NamesAndPicturesOfOthersAreNotTrusted) {
  FaceWorld world;
  // A proper picture, so that a refusal below can only come from the id.
  Files::Write(world.path + "/FaceIcon/photo.png", PhotoOfWidth(2));
  // An id becomes a folder and a file name under FaceIcon, so names that mean another folder or
  // hold a separator or a line break must be refused.
  for (std::string id : {"..", ".", "../x", "a\\b", "a\nb"}) {
    EXPECT_FALSE(Photos::IsPlainName(id)) << id;
    PhotoPickManager::inst().LoadFaceImage("file://" + world.path + "/FaceIcon/photo.png", id, true,
                                           [] { ADD_FAILURE() << "was loaded"; });
  }
  world.Await([] { return false; }, 30);
  // The largest side itself is still accepted, one pixel more is not.
  EXPECT_TRUE(Photos::Decode(PhotoOfWidth(Photos::kLargestSide)));
  EXPECT_FALSE(Photos::Decode(PhotoOfWidth(Photos::kLargestSide + 1)));
  EXPECT_FALSE(Photos::Decode("\xFF\xD8\xFF\xE0"));
  // Only the number 1 counts as acceptance. 4294967297 is 2^32 + 1 and would turn into 1 if it
  // were cut to 32 bits.
  for (auto* reply : {"", "[1]", "{}", R"({"code":"1"})", R"({"code":4294967297})"})
    EXPECT_FALSE(PhotoData::Read(reply).Accepted()) << reply;
}

TEST(Faces, APickedPhotoGoesToTheServiceAndThenToTheZone) {
  FaceWorld world;
  Device::Current().photo = world.path + "/me.png";
  Files::Write(Device::Current().photo, PhotoOfWidth(5));
  Files::Write(world.path + "/up", R"({"code":1})");
  auto screen = world.Open<Panel_ChangeIcon>();
  world.Run(0.5f);
  screen.Click("Sprite_AlbumBtn");
  ASSERT_TRUE(world.AwaitsFaceId());
  world.Receive(PKS_ZC_GEN_FACE_URL{.faceUrl = "me"});
  // The photo is 5 wide and 1 high, and the shorter side decides, so the width to wait for is 1.
  ASSERT_TRUE(world.Shows(screen["Texture_Icon"].Get<Picture>(), 1));  // cut to a square

  screen.Click("Sprite_Confirm");
  // The zone hears of the photo only after the upload has been answered, which takes some frames.
  ASSERT_TRUE(world.Await([&] { return world.Sent<PKS_CZ_UPLOAD_FACE_URL>().has_value(); }));
  world.Serve("me", 5);
  world.Receive(PKS_ZC_UPLOAD_FACE_URL{.faceUrl = "me"});
  EXPECT_TRUE(world.Await([&] { return !screen->IsVisible(); }));
}

TEST(Faces, WithoutAPhotoTheOldFaceStays) {
  FaceWorld world;
  world.Table(R"(<idspace id="StringMessage"><row name="android_not_pick_photo" chs="none"/></idspace>)");
  Device::Current().photo = "";
  auto screen = world.Open<Panel_ChangeIcon>();
  world.Run(0.5f);
  screen.Click("Sprite_AlbumBtn");
  world.Run(0.5f);
  // An id that has been asked for must be given back if it stays unused, so none may be requested
  // before there is a photo.
  EXPECT_FALSE(world.Sent<PKS_CZ_GEN_FACE_URL>());
  EXPECT_TRUE(world.ui.Has("Panel_DungeonToast(Clone)")) << "the player hears why";
  EXPECT_EQ(screen["Texture_DefaultIcon"].Get<Picture>()->Material()->Name(), "face_knight_m");

  // An id without a photo shows the job, also on a row that had somebody else's face.
  auto row = world.Make<Picture>("row");
  world.Serve("ann", 2);
  ChangeIconManager::UpdateFaceIcon(row, "ann", "face_mage_f");
  ASSERT_TRUE(world.Shows(row, 2));
  // Nothing is served for bob, so his download finds no file and ann's texture must not remain.
  ChangeIconManager::UpdateFaceIcon(row, "bob", "face_knight_m");
  world.Await([] { return false; }, 30);
  EXPECT_FALSE(row->Texture());
  EXPECT_EQ(row->Material()->Name(), "face_knight_m");
}

TEST(Faces, ACancelledPhotosIdIsGivenBack) {
  FaceWorld world;
  Device::Current().photo = world.path + "/me.png";
  Files::Write(Device::Current().photo, PhotoOfWidth(5));
  auto screen = world.Open<Panel_ChangeIcon>();
  world.Run(0.5f);
  screen.Click("Sprite_PhotoBtn");
  ASSERT_TRUE(world.AwaitsFaceId());
  world.Receive(PKS_ZC_GEN_FACE_URL{.faceUrl = "me"});
  ASSERT_TRUE(world.Shows(screen["Texture_Icon"].Get<Picture>(), 1));
  screen.Click("Sprite_Cancel");
  // The id was handed out but never confirmed, so cancelling has to return it.
  ASSERT_TRUE(world.Sent<PKS_CZ_UNUSE_FACE_URL>());
  world.Receive(PKS_ZC_UNUSE_FACE_URL{.faceUrl = ""});
  EXPECT_FALSE(screen->IsVisible());
}

TEST(Figures, TurnUnderTheFingerAndLookAtThePlayerWhenShownAgain) {
  World world;
  world.PrepareScreens();
  world.Template("UI/Stand", R"(<DrawPanel><Stage turn="true"/></DrawPanel>)");
  Part stand(OBJ::CreateObject("UI/Stand", world.ui.object, false));
  // The angle after the drag differs from the 180 expected at the end, so the last check can't
  // pass unless showing the figure again resets it.
  stand["MainModelArea"].Drag({90, 0});
  EXPECT_NEAR(stand["MainModel"]->LocalEuler().y, 90, 1);
  stand->SetActive(false);
  stand->SetActive(true);
  EXPECT_NEAR(stand["MainModel"]->LocalEuler().y, 180, 0.1);
}
