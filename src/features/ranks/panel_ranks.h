#pragma once
#include <string>

#include "ui/panel.h"

class ListItem_RankItem;
namespace engine {
class ScrollView;
}

// The board on which families and camps show their rankings. See README.md.
class Panel_Ranks final : public IPanel {
 public:
  enum class Mode { Family, Honor, FamilyDungeon, Week, All };
  void SetMode(Mode mode);  // the ranking whose tabs are shown
  bool IsOfFamily() const { return mMode == Mode::Family || mMode == Mode::FamilyDungeon || mMode == Mode::Week; }
  void SetSelect(const std::string& topName, const std::string& childName, const std::string& gridName);
  void Refresh();
  Callback<void()> OnDragFinishEvent;  // the list was pulled past its end; a grid with pages sets it in its Select

  void OnAwake() override;

 private:
  void OnDragFinish();
  Ref<ListItem_RankItem> mCurGrid;
  Mode mMode = Mode::All;
};

namespace UI {
bool IsPulledPastEnd(const ScrollView& list);  // as a drag ends: the player wants to see more
}
