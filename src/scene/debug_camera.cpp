/*
 * Changes the height, distance and pitch of VekGameCamera by hand and stores them. The pad and the
 * slider write into the camera, the labels read it back every frame, and the buttons save the
 * values or return to the default mode. Created sets the cursor and the slider from the camera
 * first; otherwise the slider's first Frame would overwrite the pitch.
 */
#include "base/number.h"
#include "engine/controls/events.h"
#include "engine/controls/slider.h"
#include "engine/core/describe.h"
#include "engine/draw/camera.h"
#include "engine/platform/storage.h"
#include "engine/widgets/label.h"
#include "scene/vek_game_camera.h"

// For tuning the view. It sits on several widgets of one screen; what it does depends on the widget's name.
class Debug_Camera : public Component {
 public:
  Ref<Camera> ui_Camera;
  Ref<Object> cur;  // the cursor of the pad

 protected:
  void Created() override {
    auto& view = VekGameCamera::inst();
    if (Is("CameraDebug")) cur->SetLocalPosition(CursorOf(view.heightOffset, view.distance));
    if (Is("CamRotate")) Turn()->SetValue(view.angle_x / SteepestPitch);
  }

  void Frame() override {
    auto& view = VekGameCamera::inst();
    if (Is("CameraDebug") && press) {
      Vector3 place = ui_Camera->ScreenToWorld(Pointer::Touch().position);
      cur->SetPosition({place.x, place.y, cur->Position().z});
      // The cursor was placed in world coordinates, and its local position is read back. At (50,
      // 60) the offset is 0.75 - 0.5 = 0.25 and the distance 26 - 6 = 20.
      view.heightOffset = HighestOffset - cur->LocalPosition().x / 100;
      view.distance = Farthest - cur->LocalPosition().y / 10;
    }
    if (Is("CamRotate")) view.angle_x = Turn()->Value() * SteepestPitch;
    if (Is("Label_Dist")) Show(ToText(view.distance));
    if (Is("Label_Height")) Show(ToText(view.heightOffset));
    if (Is("Label_Rotate")) Show(ToText(Saturate(view.angle_x)));
  }

  void Pressed(bool down) override {
    press = down;
    // Letting go sets 5, whatever the value was before the press.
    if (Is("Thumb")) VekGameCamera::inst().smooth = down ? 1000 : 5;
  }

  void Clicked() override {
    if (Is("Btn_SaveMain")) Save("Camera_");
    if (Is("Btn_SaveSub")) Save("SubCamera_");
    if (Is("Btn_Default")) VekGameCamera::inst().SetCameraMode(VekGameCamera::CameraMode::Default);
  }

 private:
  static constexpr float SteepestPitch = 89, HighestOffset = 0.75f, Farthest = 26;
  // The inverse of the sums in Frame: 0.25 and 20 give (50, 60). Change both together, or the
  // cursor will jump.
  static Vector3 CursorOf(float height, float distance) {
    return {(HighestOffset - height) * 100, (Farthest - distance) * 10, 0};
  }
  bool Is(const char* name) const { return object->name == name; }
  Ptr<Slider> Turn() const { return object->Find("Slider")->Get<Slider>(); }
  void Show(const std::string& text) { object->Get<Label>()->SetText(text); }
  // The prefix keeps two sets apart, such as "Camera_Dist" and "SubCamera_Dist".
  static void Save(const std::string& prefix) {
    auto& view = VekGameCamera::inst();
    Store::SetText(prefix + "HeightOffset", ToText(view.heightOffset));
    Store::SetText(prefix + "Dist", ToText(view.distance));
    Store::SetText(prefix + "AngleX", ToText(view.angle_x));
  }
  bool press = false;
};
COMPONENT(Debug_Camera, ui_Camera, cur);
