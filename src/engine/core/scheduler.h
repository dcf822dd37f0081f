#pragma once
#include "engine/core/component.h"

// Shared by the parts of the engine's core; game code doesn't include this.
namespace engine {

void RunWaiting(Stage stage);
std::size_t WaitingCount();
void CallLater(Component& owner, double seconds, base::Callback<void()> call);

// The list of components with work to do in every frame, in order of creation.
class FrameLoop {
 public:
  static void Join(Component& c);  // it became active
  static unsigned NextOrder();
  static void Leave(Component* c);  // it is being freed
  static void BuryObject(Object* o);
  static void BuryComponent(Object* o);  // the object holds dead components
  static void DestroyLater(base::Ref<Object> object, double seconds);
  static void Run(double seconds);

 private:
  static void Merge();
  static void Hook(unsigned hook);
  static void EndOfFrame();
  static void TellQuitting(Object& o);
};

inline constexpr unsigned kFrameHook = 1, kLateFrameHook = 2, kPhysicsHook = 4;

// Called at the end of the frame, when none of the scene's code is running any more.
void ChangeScene();

}  // namespace engine
