#pragma once
#include <map>

#include "actors/character_state.h"
#include "base/callback.h"

// A machine of states that knows which may follow which, and what happens on the way.
template <class T>
class VekFSMSystem {
 public:
  using Callback = base::Callback<void()>;

  // --- nothing in the game calls these
  void Initialise(T state) {
    mTimeStamp = 0;
    mState = mPrevState = state;
  }
  // False, and nothing changes, when that state may not follow or the machine is locked.
  bool Advance(T nextState) {
    auto transition = mTransitions.find({mState, nextState});
    if (mbLocked || transition == mTransitions.end()) return false;
    if (mPrevState != mState) mTimeStamp = 0;
    auto happens = transition->second;
    happens();
    mPrevState = std::exchange(mState, nextState);
    return true;
  }
  void Lock() { mbLocked = true; }
  void Unlock() {  // and back to the state before
    mbLocked = false;
    Advance(mPrevState);
  }
  T GetState() const { return mState; }
  void AddTransition(T init, T end, Callback c) { mTransitions.try_emplace({init, end}, std::move(c)); }
  T GetPrevState() const { return mPrevState; }
  float GetTimeStamp() const { return mTimeStamp; }  // seconds
  void AddTime(float dt) { mTimeStamp += dt; }
  void SetTimeStamp(float dt) { mTimeStamp = dt; }

 private:
  T mState{}, mPrevState{};
  bool mbLocked = false;
  float mTimeStamp = 0;
  std::map<std::pair<T, T>, Callback> mTransitions;  // from, to
};

using CharacterFSM = VekFSMSystem<CharacterState>;
