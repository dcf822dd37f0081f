#pragma once
#include <memory>
#include <string_view>

// What one scene does: when it begins, on every frame, when the back key is pressed, and when it ends. The game manager
// makes a new one for every scene.
class IFrameWork {
 public:
  virtual ~IFrameWork() = default;
  virtual std::string_view ID() const { return "None"; }

  void OnBeginScene();
  void OnProcess(float deltaTime);  // nothing before the scene has begun
  void OnEndScene();

 protected:
  virtual void Process(float /*deltaTime*/) {}
  virtual void OnPrimeUpdate() {}  // on the first frame, before anything else
  virtual void BeginScene() {}
  virtual void EndScene() {}
  virtual void OnInputBack() {}

 private:
  bool m_isUpdated_Prime = false, m_isEnable = false;
};

// "Login", "SelectCharacter" and "CreateCharacter" have their own; every other scene is a zone.
bool IsZoneScene(std::string_view scene);
std::unique_ptr<IFrameWork> MakeFrameWork(std::string_view scene);
