#pragma once
#include "base/ordered_map.h"
#include "ui/view.h"

class Actor;
class Buff;
namespace engine {
class Sprite;
}

// A buff on an actor: its picture, in a ring that shrinks with the time left.
class ListItem_Buff final : public View {
 public:
  void Bind(Shared<Buff> buff);
  void Processs(float deltaTime);
  Shared<Buff> Status;

 protected:
  void Created() override;
  void Clicked() override;

 private:
  Ref<Sprite> m_sprite_icon, m_sprite_duration;
};

// The buffs of one actor, three in a row. Whoever owns the list binds it anew when they have changed.
class Widget_BuffList final : public View {
 public:
  void Bind(Ptr<Actor> actor, bool isRight);  // to the right edge: it grows to the left
  void UpdateBuff(Shared<Buff> buff);
  void AddBuff(Shared<Buff> buff);
  void Clear();
  void Process(float deltaTime);
  void OnBuffClick(Ptr<Object> icon);  // says what it does

 private:
  static constexpr float m_step_x = 50, m_step_y = 50;
  OrderedMap<int, Ref<ListItem_Buff>> m_buff_list;  // by the buffs' ids
  Ref<Object> bubble_object;
  bool m_isRight = false;
};
