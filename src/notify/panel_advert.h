#pragma once
#include "config/data_list.h"
#include "ui/panel.h"

namespace engine {
class Texture;
}

// Shows a picture for a current event; a touch leads there.
class Panel_Advert final : public IPanel {
 public:
  static Row data();  // of the table "Advert": the one that counts now, or none
  // The first one that counts is kept for the whole run, so that picture and screen belong together.
  struct Chosen {
    std::string url, screen, parm;
  };
  static const Chosen& Choose();
  static void Follow(const Chosen& advert);  // opens what it advertises
  void OnAwake() override;
  void Init(Shared<engine::Texture> picture);
  void OnClickClose() { SetVisible(false); }
  void OnBtnClick();
};
