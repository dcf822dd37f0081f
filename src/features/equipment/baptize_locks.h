#pragma once
#include <vector>

#include "base/callback.h"
#include "engine/controls/toggle.h"
#include "player/card_info.h"

// The three switches that keep lines of a grade as they are, on the page and on the sheet of ten results.
class BaptizeLocks {
 public:
  void Find(const Object& group, const Callback<void(Ptr<Object>)>& changed);
  std::vector<bool> Flags() const;
  int Count() const;                                        // of those that are shown
  void SetupLocksFromList(const std::vector<bool>& flags);  // empty: as they are

  void SaveLocksToPref(const Share::CardInfo& piece, int grade) const;
  void GetLocksFromPref(const Share::CardInfo& piece, int grade);  // all open when nothing was saved

  // Asks the server for one roll or for ten, or else tells the player what is in the way.
  bool CanRoll(int grade, bool ten, std::string_view screen) const;
  void Roll(const Share::CardInfo& piece, int grade, bool ten) const;

 private:
  List<Ref<Toggle>> toggleLocks;
};
