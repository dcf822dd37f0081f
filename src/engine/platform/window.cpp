#include "engine/platform/window.h"

#include <SDL2/SDL.h>
#include <epoxy/gl.h>

#include "base/clock.h"
#include "base/log.h"
#include "engine/core/frame.h"
#include "engine/draw/gpu.h"
#include "engine/draw/gpu_device.h"
#include "engine/platform/display_link.h"
#include "engine/platform/input_device.h"
#include "engine/platform/storage.h"

namespace engine {

bool Headless = true;

namespace {
SDL_Window* g_window = nullptr;
SDL_GLContext g_context = nullptr;
base::Shared<RenderTexture> g_target;
Vector2 g_whole;  // the window in pixels
Rect g_place;     // of the picture in it
bool g_offScreen = false;
int g_width = 1280, g_height = 720;  // also valid while headless
int g_finest = 0;                    // the greatest width of a full screen's picture; 0: the screen's own
int g_samples = 4;

bool Fail(const char* what) {
  base::LogError(std::string(what) + ": " + SDL_GetError() +
                 ". The game needs a graphics driver with OpenGL ES 3.0 (package libgl1-mesa-dri) to draw.");
  Window::Close();
  return false;
}

// The display, or a picture in memory where there is none.
bool StartVideo(bool offScreen) {
  SDL_SetMainReady();
  SDL_SetHint(SDL_HINT_VIDEO_X11_FORCE_EGL, "1");        // GLX would end the program where there is no driver
  SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");  // or a long composition comes in pieces
  if (offScreen || SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) {
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return false;
  }
  g_offScreen = std::string_view(SDL_GetCurrentVideoDriver()) == "offscreen";
  return true;
}

void MakeTarget() {
  int width = 0, height = 0;
  SDL_GL_GetDrawableSize(g_window, &width, &height);
  if (width > 0 && height > 0) {  // a minimised window has none
    g_whole = {static_cast<float>(width), static_cast<float>(height)};
    g_place = Window::PictureIn(width, height);
    const float share = g_finest > 0 && Screen::FullScreen() ? std::min(1.0f, g_finest / g_place.width) : 1;
    g_width = static_cast<int>(std::lround(g_place.width * share));
    g_height = static_cast<int>(std::lround(g_place.height * share));
  }
  if (!g_target || g_target->Width() != g_width || g_target->Height() != g_height)
    g_target = RenderTexture::Make(g_width, g_height, 24, g_samples);
}

bool HasLostDisplay() { return Window::IsShown() && DisplayHasEnded(g_window); }

// --- input

// A full screen's picture may have fewer pixels than the area that shows it.
float Share() { return static_cast<float>(g_width) / g_place.width; }
// From parts of the window, counted from its upper left corner, to pixels of the picture.
Vector2 ToPixels(float x, float y) {
  return Vector2{x * g_whole.x - g_place.x, (1 - y) * g_whole.y - g_place.y} * Share();
}
Vector2 ToPixels(int x, int y) {
  int width = 1, height = 1;
  SDL_GetWindowSize(g_window, &width, &height);
  return ToPixels(static_cast<float>(x) / static_cast<float>(width),
                  static_cast<float>(y) / static_cast<float>(height));
}
// A press beside the picture touches nothing.
bool IsBeside(Vector2 pixel) {
  return !Rect{0, 0, static_cast<float>(g_width), static_cast<float>(g_height)}.Contains(pixel);
}

// The Latin letter of a key. For another script, like Cyrillic, it is the letter that most keyboards have there.
SDL_Keycode LatinLetter(const SDL_Keysym& pressed) {
  if (pressed.sym < 0x80 || pressed.scancode < SDL_SCANCODE_A || pressed.scancode > SDL_SCANCODE_Z) return pressed.sym;
  return SDLK_a + (pressed.scancode - SDL_SCANCODE_A);
}
std::optional<Key> FindKey(const SDL_Keysym& pressed) {
  if (pressed.mod & KMOD_CTRL) {
    switch (LatinLetter(pressed)) {
      case SDLK_a: return Key::SelectAll;
      case SDLK_c: return Key::Copy;
      case SDLK_x: return Key::Cut;
      case SDLK_v: return Key::Paste;
    }
  }
  switch (pressed.sym) {
    case SDLK_ESCAPE:
    case SDLK_AC_BACK: return Key::Back;
    case SDLK_RETURN:
    case SDLK_KP_ENTER: return Key::Enter;
    case SDLK_TAB: return Key::Tab;
    case SDLK_BACKSPACE: return Key::Backspace;
    case SDLK_DELETE: return Key::Delete;
    case SDLK_LEFT: return Key::Left;
    case SDLK_RIGHT: return Key::Right;
    case SDLK_UP: return Key::Up;
    case SDLK_DOWN: return Key::Down;
    case SDLK_HOME: return Key::Home;
    case SDLK_END: return Key::End;
  }
  return std::nullopt;
}

bool IsCommand(const SDL_Event& e) {  // a letter or sign with Ctrl, not Ctrl itself
  return e.type == SDL_KEYDOWN && (e.key.keysym.mod & KMOD_CTRL) && !(e.key.keysym.sym & SDLK_SCANCODE_MASK);
}

void Feed(const SDL_Event& e) {
  static bool commanded = false;
  const bool isOfCommand = std::exchange(commanded, IsCommand(e));  // some keyboards send its letter as text as well
  switch (e.type) {
    case SDL_QUIT: Quit(); break;
    case SDL_MOUSEMOTION:
      if (e.motion.which != SDL_TOUCH_MOUSEID) InputDevice::FeedMouse(ToPixels(e.motion.x, e.motion.y));
      break;
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP: {
      if (e.button.which == SDL_TOUCH_MOUSEID) break;
      int button = e.button.button == SDL_BUTTON_LEFT ? 0 : e.button.button == SDL_BUTTON_RIGHT ? 1 : 2;
      const bool down = e.type == SDL_MOUSEBUTTONDOWN;
      const Vector2 at = ToPixels(e.button.x, e.button.y);
      if (!down || !IsBeside(at)) InputDevice::FeedMouseButton(button, down, at);
      break;
    }
    case SDL_MOUSEWHEEL: InputDevice::FeedWheel(e.wheel.preciseY); break;
    case SDL_FINGERDOWN:
    case SDL_FINGERMOTION:
    case SDL_FINGERUP: {
      const TouchPhase phase = e.type == SDL_FINGERDOWN ? TouchPhase::Began
                               : e.type == SDL_FINGERUP ? TouchPhase::Ended
                                                        : TouchPhase::Moved;
      const Vector2 at = ToPixels(e.tfinger.x, e.tfinger.y);
      if (phase != TouchPhase::Began || !IsBeside(at))
        InputDevice::FeedTouch(static_cast<int>(e.tfinger.fingerId), phase, at);
      break;
    }
    case SDL_KEYDOWN:
      if (auto key = FindKey(e.key.keysym)) {
        const bool actsOnce = key == Key::Back || key == Key::Enter;  // however long it is held
        if (!e.key.repeat || !actsOnce) InputDevice::FeedKey(*key);
      }
      break;
    case SDL_WINDOWEVENT:
      if (e.window.event != SDL_WINDOWEVENT_FOCUS_LOST) break;
      InputDevice::FeedFocusLost();
      Store::Save();  // a game out of sight may be killed without warning
      break;
    case SDL_TEXTINPUT:
      if (!isOfCommand) InputDevice::FeedText(e.text.text);
      break;
    case SDL_TEXTEDITING: InputDevice::FeedComposing(e.edit.text); break;
    case SDL_TEXTEDITING_EXT:  // a long composition
      InputDevice::FeedComposing(e.editExt.text);
      SDL_free(e.editExt.text);
      break;
  }
}

void FollowTextEntry() {
  auto& entry = InputDevice::entry;
  if (entry.wanted != (SDL_IsTextInputActive() == SDL_TRUE)) {
    if (entry.wanted) SDL_StartTextInput();
    else SDL_StopTextInput();
  }
  if (!entry.wanted) return;
  int width = 1, height = 1;
  SDL_GetWindowSize(g_window, &width, &height);
  const float x = static_cast<float>(width) / g_whole.x, y = static_cast<float>(height) / g_whole.y;
  const Vector2 corner = Vector2{entry.place.x, entry.place.Top()} / Share();
  SDL_Rect place{static_cast<int>((g_place.x + corner.x) * x), static_cast<int>((g_whole.y - g_place.y - corner.y) * y),
                 static_cast<int>(entry.place.width / Share() * x), static_cast<int>(entry.place.height / Share() * y)};
  SDL_SetTextInputRect(&place);
}

// A game that is out of sight doesn't keep the device awake.
void FollowSight() {
  const bool maySleep = !Window::Draws();
  if (maySleep == (SDL_IsScreenSaverEnabled() == SDL_TRUE)) return;
  if (maySleep) SDL_EnableScreenSaver();
  else SDL_DisableScreenSaver();
}
}  // namespace

const base::Shared<RenderTexture>& ScreenTarget() { return g_target; }

namespace Window {
bool drawing = true;

bool Open(const Options& options) {
  if (g_window) return true;
  g_width = options.width;
  g_height = options.height;
  g_samples = options.samples;
  if (!StartVideo(options.offScreen)) return Fail("No video driver");
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
  unsigned flags = SDL_WINDOW_OPENGL | SDL_WINDOW_ALLOW_HIGHDPI | SDL_WINDOW_RESIZABLE |
                   (options.fullScreen ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0u);
  g_window = SDL_CreateWindow(options.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, options.width,
                              options.height, flags);
  if (!g_window) return Fail("No window");
  if (!g_offScreen) SDL_SetWindowMinimumSize(g_window, 480, 270);
  g_context = SDL_GL_CreateContext(g_window);
  if (!g_context) return Fail("No OpenGL");
  // On Wayland, waiting for the display would stop a game that is out of sight; nothing tears without the wait.
  if (std::string_view(SDL_GetCurrentVideoDriver()) == "wayland") SDL_GL_SetSwapInterval(0);
  SDL_StopTextInput();
  InputDevice::ReadClipboard = [] {
    char* text = SDL_GetClipboardText();
    std::string copy = text ? text : "";
    SDL_free(text);
    return copy;
  };
  InputDevice::WriteClipboard = [](const std::string& text) { SDL_SetClipboardText(text.c_str()); };
  Headless = false;
  gpu::SetAvailable(true);
  // Without a graphics card, smooth edges would cost a player half of the frames.
  if (IsShown() && gpu::ByProcessor()) g_samples = 1;
  MakeTarget();
  return true;
}
void Close() {
  g_target = nullptr;
  gpu::SetAvailable(false);
  Headless = true;
  if (HasLostDisplay()) {  // there is no display left to give them back to
    g_context = nullptr;
    g_window = nullptr;
    return;
  }
  if (g_context) SDL_GL_DeleteContext(std::exchange(g_context, nullptr));
  if (g_window) SDL_DestroyWindow(std::exchange(g_window, nullptr));
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

Rect PictureIn(int width, int height) {
  const int w = std::min(width, height * 32 / 9), h = std::min(height, width * 4 / 5);
  return {static_cast<float>((width - w) / 2), static_cast<float>((height - h) / 2), static_cast<float>(w),
          static_cast<float>(h)};
}

bool IsShown() { return g_window && !g_offScreen; }
bool Draws() {
  return drawing && !(IsShown() && (SDL_GetWindowFlags(g_window) & (SDL_WINDOW_MINIMIZED | SDL_WINDOW_HIDDEN)));
}

void Frame(double seconds) {
  if (HasLostDisplay()) Quit();  // in this frame all is saved, as when the player quits
  else if (g_window) {
    for (SDL_Event e; SDL_PollEvent(&e);) Feed(e);
    FollowTextEntry();
    FollowSight();
    MakeTarget();
  }
  RunFrame(seconds);
  if (!IsShown() || !Draws() || HasLostDisplay()) return;
  glBindFramebuffer(GL_FRAMEBUFFER, 0);
  if (g_place.width < g_whole.x || g_place.height < g_whole.y) {
    gpu::NoClip();
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT);
  }
  glViewport(static_cast<int>(g_place.x), static_cast<int>(g_place.y), static_cast<int>(g_place.width),
             static_cast<int>(g_place.height));
  FillTarget(*g_target);
  if (gpu::ByProcessor()) glFinish();  // or the swap would take so long that the display may be lost during it
  if (!HasLostDisplay()) SDL_GL_SwapWindow(g_window);
}
void Run() {
  constexpr double kFrame = 1.0 / 30;
  auto& clock = base::Clock::Current();
  double last = clock.Seconds(), next = last;
  while (!IsQuitting()) {
    double now = clock.Seconds();
    if (now < next) {
      std::this_thread::sleep_for(std::chrono::duration<double>(next - now));
      now = clock.Seconds();
    }
    next = std::max(next + kFrame, now - kFrame);  // a late frame is made up for, a long pause is not
    Frame(now - last);
    last = now;
  }
}

base::Shared<Texture> Picture() {
  if (!g_target) return nullptr;
  auto pixels = g_target->Pixels();
  for (std::size_t i = 3; i < pixels.size(); i += 4) pixels[i] = 255;
  return Texture::Make(g_target->Width(), g_target->Height(), std::move(pixels));
}
bool SavePicture(const std::string& path) {
  auto picture = Picture();
  if (!picture) return false;
  std::ofstream file(path, std::ios::binary);
  file << picture->ToPng();
  if (!file.flush()) base::LogError("can't write " + path);
  return bool(file);
}
}  // namespace Window

namespace Screen {
int Width() { return g_width; }
int Height() { return g_height; }
void SetResolution(int width, int height, bool fullScreen) {
  if (!g_window) {
    g_width = std::max(1, width);
    g_height = std::max(1, height);
    return;
  }
  SDL_SetWindowFullscreen(g_window, fullScreen ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
  if (!fullScreen) SDL_SetWindowSize(g_window, std::max(1, width), std::max(1, height));
  g_finest = fullScreen ? std::max(1, width) : 0;
  MakeTarget();
}
bool FullScreen() { return g_window && (SDL_GetWindowFlags(g_window) & SDL_WINDOW_FULLSCREEN); }
static std::string Ask(unsigned what) {
  auto* text = gpu::Available() ? reinterpret_cast<const char*>(glGetString(what)) : nullptr;
  return text ? text : "";
}
std::string DeviceName() { return Ask(GL_RENDERER); }
std::string DeviceVersion() { return Ask(GL_VERSION); }
}  // namespace Screen

}  // namespace engine
