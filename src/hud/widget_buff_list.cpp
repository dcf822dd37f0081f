/*
 * Lays out the pictures of an actor's visible buffs and keeps their time rings going. Bind throws
 * the old pictures away and builds the list anew, while Process only passes the frame on to the
 * pictures, which read the time left from the buff they share. A touched picture opens a bubble
 * with a description, and the bubble outlives a new Bind as long as a picture of the same name is
 * there.
 */
#include "hud/widget_buff_list.h"

#include "actors/actor.h"
#include "actors/buff.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "player/actor_info.h"
#include "ui/text_format.h"
#include "ui/ui.h"

COMPONENT(ListItem_Buff)
COMPONENT(Widget_BuffList)

void ListItem_Buff::Created() {
  m_sprite_icon = Child<Sprite>("Sprite_icon");
  m_sprite_duration = Child<Sprite>("Sprite_Duration");
}
void ListItem_Buff::Bind(Shared<Buff> buff) {
  m_buff = buff;
  if (!buff) return;
  m_sprite_icon->SetSpriteName(buff->Info.Get("Icon"));
  m_sprite_duration->object->SetActive(false);
}
void ListItem_Buff::Processs(float) {
  if (!m_buff) return;
  const float left = m_buff->Packet.LifeTime, all = m_buff->Packet.TotalActiveTime;
  // The ring shows only when both times are above zero. With 5 left of 20 it is filled to 0.25; a
  // time left beyond the total is cut to a full ring.
  const bool ends = all > 0 && left > 0;
  m_sprite_duration->object->SetActive(ends);
  if (ends) m_sprite_duration->SetFillAmount(std::min(left / all, 1.0f));
}

void Widget_BuffList::Bind(Ptr<Actor> actor, bool isRight) {
  Clear();
  if (!actor) return;
  m_isRight = isRight;
  Actor_Info& info = *actor->Info;
  for (auto& buff : info.m_buff_list) {
    // A buff that is not visible is skipped before the control times as well, so it sets none of
    // them here.
    if (!buff || buff->Info.GetInt("IsVisible") != 1) continue;
    if (buff->Info.Get("Type") == "FC")
      for (auto control : {Actor_Info::ControlType::NOTMOVE, Actor_Info::ControlType::NOTATTACK})
        info.SetControlInfo(control, buff->Packet.LifeTime, true);
    UpdateBuff(buff);
  }
  if (bubble_object && !object->Find(bubble_object->name)) engine::Destroy(bubble_object);  // that buff has ended
}
void Widget_BuffList::UpdateBuff(Shared<Buff> buff) {
  // Bind has emptied the list before, so an ID is known here only when the actor carries it twice;
  // the first picture then takes over the later time.
  if (auto known = m_buff_list.Find(buff->Packet.ID)) (*known)->Status()->Packet.LifeTime = buff->Packet.LifeTime;
  else AddBuff(buff);
}
void Widget_BuffList::AddBuff(Shared<Buff> buff) {
  constexpr int kInRow = 5;
  const int n = m_buff_list.Count();
  // The seventh buff has n = 6, so column 1 and row 1: it lies at (50, -50), or at (-50, -50) on
  // the right side.
  const float x = static_cast<float>(n % kInRow) * m_step_x, y = static_cast<float>(n / kInRow) * m_step_y;
  auto icon = UI::CreateListItem<ListItem_Buff>(
      object, {m_isRight ? -x : x, -y, 0},
      takesTouches ? ::Bind(this, &Widget_BuffList::OnBuffClick) : UI::ClickHandler());
  icon->Bind(buff);
  icon->object->name = buff->Info.Name();
  m_buff_list.Set(buff->Packet.ID, icon);
}
void Widget_BuffList::Clear() {
  for (auto& [id, icon] : m_buff_list)
    if (icon) engine::Destroy(icon->object);
  m_buff_list.Clear();
}
void Widget_BuffList::Process(float deltaTime) {
  for (auto& [id, icon] : m_buff_list) icon->Processs(deltaTime);
}

void Widget_BuffList::Disabled() {
  if (bubble_object) engine::Destroy(bubble_object);
}

void Widget_BuffList::OnBuffClick(Ptr<Object> icon) {
  constexpr int kLineLength = 15;
  constexpr double kShown = 3;  // seconds
  if (bubble_object) engine::Destroy(bubble_object);
  auto bubble = OBJ::CreateObject("UI/Comment/Bubble_UI", UI::GetGroupUIMSG(), true);
  if (!bubble) return;
  const Buff& buff = *icon->Get<ListItem_Buff>()->Status();
  bubble->GetBelow<Label>()->SetText(UI::GetBuffDescription(buff.Info, buff.Packet.Level, kLineLength));
  // Bind searches for a picture of this name to decide whether the bubble may stay.
  bubble->name = icon->name;
  bubble->SetPosition(icon->Position());
  engine::Destroy(bubble, kShown);
  bubble_object = bubble;
}
