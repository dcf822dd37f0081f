#pragma once
#include "base/ordered_map.h"
#include "ui/view.h"

class Actor;
class Buff;
namespace engine {
class Sprite;
}

// The picture of a buff, and a ring that shrinks with its time.
class ListItem_Buff final : public View {
 public:
  void Bind(Shared<Buff> buff);
  void Processs(float deltaTime);
  const Shared<Buff>& Status() const { return m_buff; }

 protected:
  void Created() override;

 private:
  Ref<Sprite> m_sprite_icon, m_sprite_duration;
  Shared<Buff> m_buff;
};

// What lies on an actor, five in a row. Its owner binds it again when that changes, and runs it every frame.
class Widget_BuffList final : public View {
 public:
  void Bind(Ptr<Actor> actor, bool isRight);  // on the right side of the screen the rows grow to the left
  void Clear();
  void Process(float deltaTime);

  bool takesTouches = true;  // a touched picture says what it does

 protected:
  void Disabled() override;

 private:
  void UpdateBuff(Shared<Buff> buff);
  void AddBuff(Shared<Buff> buff);
  void OnBuffClick(Ptr<Object> icon);

  OrderedMap<int, Ref<ListItem_Buff>> m_buff_list;  // one for each kind
  Ref<Object> bubble_object;
  float m_step_x = 50, m_step_y = 50;
  bool m_isRight = false;
};
