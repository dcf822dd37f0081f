#pragma once
#include <string>

#include "engine/math.h"
#include "ui/view.h"

class Actor;
class Widget_BuffList;
namespace engine {
class Label;
class Picture;
class Sprite;
}  // namespace engine

// The bar over an actor's head: its name, title, health, marks and buffs. Its actor makes it, tells it where it stands
// and how it does, and takes it away.
class VekGauageBar final : public View {
 public:
  struct Looks {
    std::string name, sprite;
    float offsetX = 0, offsetY = 0;  // from the actor's place, in the world
    bool isTrigger = false, isPet = false;  // have no health to show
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
  void UpdateCampIcon(const std::string& icon);
  void ShowGem(const std::string& spriteName);
  void HideGem();
  void ChangeTitle(const std::string& title, bool isTexture, const engine::Color& effectColour);
  void EnableCollect(bool enable, Ptr<Actor> goods);  // the button that takes what lies there
  void BindPosition(const engine::Vector3& position);  // of the actor
  void OnRevive();
  void PlayDeadAnimation();
  void PlaySelectAnimation();

 protected:
  void Created() override;
  void LateFrame() override;

 private:
  void OnCollectClick();
  void SetTitle(const std::string& title, bool isTexture, const engine::Color& effectColour);
  void ShowGauge(bool shown);
  void Place(Ptr<Actor> actor);
  void MoveGauge();

  Ref<Label> label, gauge_title;
  Ref<Sprite> gauge_increase, gauge, gauge_decrease, gauge_background;  // the new value, the shown one, the lost part
  Ref<Sprite> gauge_camp, gauge_gem, gauge_collect;
  Ref<Picture> gauge_texture;
  Ref<Object> titleEff;
  Ref<Widget_BuffList> buff_list_mine;
  Ref<Actor> mGoods;
  engine::Vector3 worldPosition;
  float m_offset_x = 0, m_offset_y = 0;
  float fill_decrease = 1;
  int m_instance_id = 0, m_current_value = 0, m_max_value = 0;
  bool m_isVisible_Gauge = true, m_isVisible_Gauge2 = true;
  bool m_isPlaying_Dead = false, m_isPlaying_valueChanged = false;
};
