#pragma once

namespace UI {

// While any lock is held, only the layer "Guide" takes touches. A lock ends when destroyed, and with the scene.
//   m_lock.Take();  …  m_lock.Release();
class TouchLock {
 public:
  enum Cover {
    ClearMask,  // an unseen mask keeps the touches from the world, too
    OwnMask     // the holder shows the guide's mask itself
  };

  TouchLock() = default;
  TouchLock(const TouchLock&) = delete;
  TouchLock& operator=(const TouchLock&) = delete;
  ~TouchLock() { Release(); }

  // A clear mask shows the player no way out, so it goes by itself after so many seconds.
  void Take(Cover cover = ClearMask, double longest = 30);
  void Release();
  bool IsHeld() const;
  static void ReleaseAll();

 private:
  Cover m_cover = ClearMask;
  int m_taking = 0;  // its latest, among those of all locks
};

}  // namespace UI
