#pragma once
#include <string>

#include "ui/elements.h"
#include "ui/view.h"

namespace engine {
class Grid;
class Label;
class ScrollView;
class Sprite;
}  // namespace engine

// One ranking on the board: it asks for its list and fills its rows, and the player's own line below them.
// Its template is the part RankGrid.
class ListItem_RankItem : public View {
 public:
  virtual void Select(const std::string& parent, const std::string& child);  // call it first: the last list goes
  virtual void Refresh() {}                                                  // the list has come
  virtual void Deselect();

  Ref<ScrollView> list;

 protected:
  void Created() override;

  UI::Elements<Label> mLabels;
  UI::Elements<Sprite> mSprites;
  Ref<Grid> grid;
  Ref<Object> bottom;  // the player's own line; hidden until Refresh shows it
};
