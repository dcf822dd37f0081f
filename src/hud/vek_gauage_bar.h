#pragma once
#include <string>

#include "engine/component.h"

// The bar over an actor's head: its name, title, health and marks.
class VekGauageBar : public engine::Component {
 public:
  struct Looks {
    std::string name, sprite;
    float offsetX = 0, offsetY = 0;  // from the actor's place, in the world
    bool isTrigger = false;          // has no health to show
    int id = 0;
    engine::Color nameColour;
    std::string campIcon;
    std::string title;
    bool titleIsTexture = false;
    engine::Color titleEffectColour;
  };
  void Init(const Looks& looks);
  void SetState(int current_value, int max_value, bool isChangeAnim);
  void SetCampVisible(bool isVisible);  // the camp's icon in place of the health
  void ShowGem(const std::string& spriteName);
  void ChangeTitle(const std::string& title, bool isTexture, const engine::Color& effectColour);
  void BindPosition(const engine::Vector3& position);  // of the actor
  void OnRevive();
};
