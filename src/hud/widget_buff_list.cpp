#include "hud/widget_buff_list.h"

#include "actors/actor.h"
#include "actors/buff.h"
#include "engine/describe.h"
#include "engine/label.h"
#include "engine/sprite.h"
#include "player/actor_info.h"
#include "ui/text_format.h"
#include "ui/ui.h"

COMPONENT(Widget_BuffList)
COMPONENT(ListItem_Buff)

void ListItem_Buff::Created() {
  m_sprite_icon = Child<Sprite>("Sprite_icon");
  m_sprite_duration = Child<Sprite>("Sprite_Duration");
}
void ListItem_Buff::Bind(Shared<Buff> buff) {
  Status = buff;
  if (!buff) return;
  m_sprite_icon->SetSpriteName(buff->Info.GetString("Icon"));
  m_sprite_duration->object->SetActive(false);
}
void ListItem_Buff::Processs(float /*deltaTime*/) {
  if (!Status) return;
  const float left = Status->Packet.LifeTime, all = Status->Packet.TotalActiveTime;
  const bool passes = left > 0 && all > 0;
  m_sprite_duration->object->SetActive(passes);
  if (passes) m_sprite_duration->SetFillAmount(std::min(left / all, 1.0f));
}
void ListItem_Buff::Clicked() {
  if (auto list = object->GetAbove<Widget_BuffList>()) list->OnBuffClick(object);
}

void Widget_BuffList::Bind(Ptr<Actor> actor, bool isRight) {
  Clear();
  if (!actor) return;
  m_isRight = isRight;
  Actor_Info& info = *actor->Info;
  for (int i = 0; i < info.GetBuffCount(); ++i) {
    auto buff = info.GetBuffByIndex(i);
    if (!buff || buff->Info.GetInt("IsVisible") != 1) continue;
    if (buff->Info.GetString("Type") == "FC")
      for (auto control : {Actor_Info::ControlType::NOTMOVE, Actor_Info::ControlType::NOTATTACK})
        info.SetControlInfo(control, buff->Packet.LifeTime, true);
    UpdateBuff(buff);
  }
}
void Widget_BuffList::UpdateBuff(Shared<Buff> buff) {
  if (!m_buff_list.Contains(buff->Packet.ID)) return AddBuff(buff);
  m_buff_list[buff->Packet.ID]->Status->Packet.LifeTime = buff->Packet.LifeTime;
}
void Widget_BuffList::AddBuff(Shared<Buff> buff) {
  const int n = m_buff_list.Count();
  const float x = static_cast<float>(n % 3) * m_step_x, y = static_cast<float>(n / 3) * m_step_y;
  auto icon = UI::CreateListItem<ListItem_Buff>(object, {m_isRight ? -x : x, -y, 0});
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

void Widget_BuffList::OnBuffClick(Ptr<Object> icon) {
  constexpr int LineOfText = 15, Edge = 16;
  if (bubble_object) engine::Destroy(bubble_object);
  auto bubble = OBJ::CreateObject("UI/Comment/Bubble_UI", UI::GetGroupUIMSG(), true);
  bubble_object = bubble;
  auto text = bubble->GetBelow<Label>();
  const int level = icon->Get<ListItem_Buff>()->Status->Packet.Level;
  text->SetText(UI::GetBuffDescription(icon->name, level, LineOfText));
  if (auto ground = bubble->GetBelow<Sprite>()) ground->SetSize(text->Width() + 2 * Edge, text->Height() + 2 * Edge);
  bubble->SetPosition(icon->Position());
  engine::Destroy(bubble, 3);
}
