#pragma once
#include <array>
#include <string>

#include "ui/view.h"

class Actor;
class Widget_BuffList;
namespace engine {
class Label;
class Picture;
class Sprite;
}  // namespace engine

// What floats over an actor's head: its name, title, health, buffs and marks. It follows the actor by itself.
class VekGauageBar final : public View {
 public:
  struct Looks {
    std::string name, sprite;
    float offsetX = 0, offsetY = 0;  // from the actor's place, in the world
    bool isTrigger = false;          // nobody to fight: no health shows
    int id = 0;
    engine::Color nameColour;
    std::string campIcon;
    std::string title;
    bool titleIsTexture = false;
    engine::Color titleEffectColour;
  };
  void Init(const Looks& looks);
  void BindPosition(const Vector3& position) { worldPosition = position; }  // of the actor
  void ChangeTitle(const std::string& title, bool isTexture, const Color& effectColour);

  // --- health
  void SetState(int current_value, int max_value, bool isChangeAnim);
  void OnRevive();
  void PlayDeadAnimation();

  // --- marks
  void SetCampVisible(bool isVisible);  // the camp's icon in place of the health
  void UpdateCampIcon(const std::string& icon);
  void ShowGem(const std::string& spriteName);  // "0": none
  void HideGem();
  void EnableCollect(bool enable, Ptr<Actor> goods);  // a button to gather them

  // --- nothing in the game calls this
  void PlaySelectAnimation();

 protected:
  void Created() override;
  void LateFrame() override;

 private:
  void ShowTitle(const std::string& title, bool isTexture, const Color& effectColour);
  void ShowGauge(bool show);
  void SetGem(float y);
  void Place(Ptr<Actor> actor);
  bool HasNamedNeighbour(const Actor& monster) const;
  void CoverName(bool covered);
  void CoverGauge(bool covered);
  void Animate();
  void ShowBuffs(Ptr<Actor> actor);
  void OnCollectClick();
  float Ratio() const;  // of the health

  Ref<Label> label, gauge_title;
  Ref<Sprite> gauge_increase, gauge, gauge_decrease, gauge_background;  // the gain, the fill, the loss, the rest
  Ref<Sprite> gauge_camp, gauge_gem;
  Ref<Picture> gauge_texture;
  Ref<Object> gauge_collect, titleEff;
  Ref<Widget_BuffList> buff_list_mine;
  Ref<Actor> mGoods;

  Vector3 worldPosition;
  float m_offset_x = 0, m_offset_y = 0;
  int m_instance_id = 0, m_current_value = 0, m_max_value = 0;
  float fill_decrease = 1;
  bool m_nameCovered = false, m_gaugeCovered = false;
  bool m_isVisible_Gauge = true, m_isPlaying_Dead = false, m_isPlaying_valueChanged = false;
};
