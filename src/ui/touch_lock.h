#pragma once

namespace UI {

// While anybody holds one, only the layer "Guide" takes touches. It lets go when it dies, and when the scene ends.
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

  void Take(Cover cover = ClearMask);
  void Release();
  bool IsHeld() const;
  static void ReleaseAll();

 private:
  Cover m_cover = ClearMask;
};

}  // namespace UI
