#pragma once
#include "ui/elements.h"
#include "ui/panel.h"

class ListItem_ItemNew;
namespace engine {
class Label;
class Sprite;
}  // namespace engine

// What a currency is. The next tap closes it.
class Panel_ResourceDetail final : public IPanel {
 public:
  // Where the caller has put it.
  void Init(Ptr<ListItem_ItemNew> item, Vector2 direction);
  void Close() { SetVisible(false); }
  void OnAwake() override;
  void OnClose() override;
  void OnUpdate() override;

  // --- nothing in the game calls this
  void Init_Pet(Ptr<ListItem_ItemNew> item, Vector2 direction);

 private:
  void Show(std::string_view typeKey, std::string_view name, std::string_view detail);
  Ref<ListItem_ItemNew> myItem;
  UI::Elements<Label> mLabels;
  UI::Elements<Sprite> mSprites;
};
