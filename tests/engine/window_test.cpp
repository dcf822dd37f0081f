/*
 * Checks where a window puts its picture, how it takes SDL's events, and that looking for a font
 * leaves fontconfig's current configuration in place. The input test pushes events into SDL's
 * queue, lets Window::Frame fetch them and then reads InputDevice, so it needs an open window and
 * a frame before each look.
 */
#include "engine/platform/window.h"

#include <SDL2/SDL.h>
#include <fontconfig/fontconfig.h>
#include <gtest/gtest.h>

#include "engine/platform/input_device.h"
#include "engine/text/font_face.h"

using namespace engine;

// Screens fill shapes from 5:4 to 32:9; in other windows the picture stands in the middle.
TEST(Window, AnOddShapeShowsThePictureInTheMiddle) {
  struct Case {
    int width, height;
    Rect picture;
  };
  // Beyond the limits one side is cut: 960 / 1.25 = 768 leaves 312 of 1080, half of it below,
  // hence 156. 270 * 32 / 9 = 960 leaves 2880 of 3840, hence 1440.
  for (const auto& [width, height, picture] : {Case{1280, 720, {0, 0, 1280, 720}},
                                               {1024, 768, {0, 0, 1024, 768}},
                                               {1280, 1024, {0, 0, 1280, 1024}},
                                               {960, 1080, {0, 156, 960, 768}},
                                               {480, 2000, {0, 808, 480, 384}},
                                               {3840, 270, {1440, 0, 960, 270}}})
    EXPECT_EQ(Window::PictureIn(width, height), picture) << width << " x " << height;
}

static void Press(SDL_Keycode key, SDL_Scancode place, Uint16 with, const char* text) {
  SDL_Event down{.key = {.type = SDL_KEYDOWN, .keysym = {.scancode = place, .sym = key, .mod = with}}};
  SDL_PushEvent(&down);
  SDL_Event letter{.text = {.type = SDL_TEXTINPUT}};
  SDL_strlcpy(letter.text.text, text, sizeof letter.text.text);
  if (*text) SDL_PushEvent(&letter);
}

TEST(Window, TakesKeysAndCompositionsOfAnyLanguage) {
  if (!Window::Open({.offScreen = true})) GTEST_SKIP() << "nothing can be drawn here";
  constexpr int kCyrillicEm = 0x43C;  // on the key that writes v elsewhere
  Press(kCyrillicEm, SDL_SCANCODE_V, 0, "м");
  // This key's letter is not Latin, so its place decides; for the next key the letter a decides
  // against the place of Q. The text sent with control held makes no stroke of its own, hence
  // three in all.
  Press(kCyrillicEm, SDL_SCANCODE_V, KMOD_LCTRL, "м");
  Press(SDLK_a, SDL_SCANCODE_Q, KMOD_LCTRL, "");  // where a stands in France
  Window::Frame(0.03);
  const auto& strokes = InputDevice::Strokes();
  ASSERT_EQ(strokes.size(), 3u);
  EXPECT_EQ(strokes[0].text, "м");
  EXPECT_EQ(strokes[1].key, Key::Paste);
  EXPECT_EQ(strokes[2].key, Key::SelectAll);

  const std::string sentence = "wo men jin tian wan shang yi qi qu da gu shu hao bu hao";
  EXPECT_TRUE(SDL_GetHintBoolean(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, SDL_FALSE)) << "else it comes in pieces";
  // SDL's plain editing event has room for 32 bytes, too few for this sentence. The extended one
  // points to text that its receiver frees, hence SDL_strdup.
  SDL_Event composing{.editExt = {.type = SDL_TEXTEDITING_EXT, .text = SDL_strdup(sentence.c_str())}};
  SDL_PushEvent(&composing);
  Window::Frame(0.03);
  EXPECT_EQ(InputDevice::Composing(), sentence);
}

// Where programs draw the frames of their windows themselves, the window's title needs them as long as it is open.
TEST(Window, SearchingForAFontKeepsTheProgramsFontLists) {
  // Holding a reference keeps this address from being used again, so equal pointers do mean the
  // same configuration.
  FcConfig* lists = FcConfigReference(nullptr);
  EXPECT_TRUE(FontFace::System("a family that nobody has asked for"));
  EXPECT_EQ(FcConfigGetCurrent(), lists);
  FcConfigDestroy(lists);
  FcFini();
}
