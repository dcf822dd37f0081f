/*
 * Brings the game up in a fixed order: folders and content, window, settings, then the root of the
 * screens and the first scene. StartGame() returns false if no usable window can be had, and
 * nothing after that step has run then.
 */
#include "app/start.h"

#include "app/display_quality.h"
#include "app/practice_pay.h"
#include "base/log.h"
#include "engine/core/scene.h"
#include "engine/platform/device.h"
#include "engine/platform/resource.h"
#include "engine/platform/storage.h"
#include "engine/platform/window.h"
#include "resources/game_updater.h"
#include "ui/ui.h"

static bool OpenWindow(const StartOptions& options) {
  if (!Window::Open({.width = options.width,
                     .height = options.height,
                     .fullScreen = options.fullScreen,
                     .offScreen = options.offScreen,
                     .samples = options.samples}))
    return false;
  // A window can open without being visible anywhere. That counts as a failure unless an
  // off-screen one was asked for.
  if (!options.offScreen && !Window::IsShown()) {
    base::LogError(
        "There is no display to open the game on. Without DISPLAY and WAYLAND_DISPLAY, ./play lets it play by itself "
        "and saves pictures.");
    return false;
  }
  return true;
}

bool StartGame(const StartOptions& options) {
  // The folders are set before content is added; empty data leaves them as they are.
  if (!options.data.empty()) Folders::Use(options.data, options.data + "/cache", Folders::Package());
  Resource::AddShippedContent();
  if (!options.headless && !OpenWindow(options)) return false;
  // A negative quality keeps the current setting; 0 is a real level.
  if (options.quality >= 0) CFG::SetDisplayQuality(options.quality);
  Device::Current().photo = options.photo;
  // Done before the first scene loads, so that the channel is in place when the payment listener
  // is registered.
  if (options.practicePay) UsePracticePay();
  Scene::Keep(UI::MakeRoot());
  // Without an update the updater is still made, but goes straight to the title.
  if (options.update) Scene::Load("Launch");
  else Object::Make("Launcher")->Add<GameUpdater>()->EnterTitle();
  return true;
}
