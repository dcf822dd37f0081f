#include "hud/vek_gauage_bar.h"

#include "actors/actor.h"
#include "actors/character_manager.h"
#include "actors/floating.h"
#include "app/zone_touch.h"
#include "engine/describe.h"
#include "engine/events.h"
#include "engine/frame.h"
#include "engine/label.h"
#include "engine/picture.h"
#include "engine/resource.h"
#include "engine/sprite.h"
#include "engine/texture.h"
#include "engine/tween.h"
#include "features/mounts/pet_info.h"
#include "hud/gauge_easing.h"
#include "hud/widget_buff_list.h"
#include "player/actor_info.h"
#include "resources/res_manager.h"
#include "ui/ui.h"

COMPONENT(VekGauageBar)

namespace {
constexpr Vector3 OffScreen{10000, 0, 0};
constexpr float Size = 0.8f;
constexpr float Speed = 12, LossShows = 0.1f;
constexpr float OverName = 32, OverTitle = 49;  // where marks stand
constexpr int OverPicture = 22;

float Ratio(int value, int most) {
  return most > 0 ? std::clamp(static_cast<float>(value) / static_cast<float>(most), 0.0f, 1.0f) : 0;
}
void MoveTo(Object& object, float y) {
  Vector3 place = object.LocalPosition();
  object.SetLocalPosition({place.x, y, place.z});
}
int HeightOfMount(Actor& actor) {
  const Actor_Info& info = *actor.Info;
  int height = Share::PetInfo::HeightOfMount(info.mountId);
  return height == 0 && actor.GetMountObject() ? Share::PetInfo::HeightOfMount(info.lastMount) : height;
}
}  // namespace

void VekGauageBar::Created() {
  label = Child<Label>("Label_Name");
  gauge_title = Child<Label>("Label_Title");
  gauge_texture = Child<Picture>("Texture_Title");
  gauge_background = Child<Sprite>("Gauge");
  gauge_decrease = Child<Sprite>("Gauge/Decrease");
  gauge_increase = Child<Sprite>("Gauge/Increase");
  gauge = Child<Sprite>("Gauge/Fill");
  gauge_camp = Child<Sprite>("Sprite_Camp");
  gauge_gem = Child<Sprite>("Sprite_Gem");
  gauge_collect = Child<Sprite>("Container/collect");
}

void VekGauageBar::Init(const Looks& looks) {
  gauge->SetSpriteName(looks.sprite);
  SetTitle(looks.title, looks.titleIsTexture, looks.titleEffectColour);
  m_offset_x = looks.offsetX;
  m_offset_y = looks.offsetY;
  m_isVisible_Gauge = !looks.isTrigger;
  m_isVisible_Gauge2 = !looks.isPet;
  for (auto& layer : {gauge_increase, gauge, gauge_decrease}) layer->SetFillAmount(1);
  fill_decrease = 1;
  m_current_value = m_max_value = 0;  // whatever comes next is news
  m_isPlaying_valueChanged = m_isPlaying_Dead = false;
  label->SetText(looks.name);
  label->SetColour(looks.nameColour);
  label->object->SetActive(true);
  m_instance_id = looks.id;
  ShowGauge(m_isVisible_Gauge && m_isVisible_Gauge2);
  HideGem();
  gauge_camp->SetSpriteName(looks.campIcon);
  gauge_camp->object->SetActive(false);
  object->SetActive(true);
  object->SetLocalPosition(OffScreen);  // until it is placed
  object->SetLocalScale(Size);
  if (!buff_list_mine) buff_list_mine = UI::CreateObjectItem<Widget_BuffList>(object);
  Listen(gauge_collect).click = Bind(this, [this](Ptr<Object>) { OnCollectClick(); });
  EnableCollect(false, nullptr);
}

void VekGauageBar::SetTitle(const std::string& title, bool isTexture, const Color& effectColour) {
  if (titleEff) engine::Destroy(titleEff);
  titleEff = nullptr;
  gauge_title->SetText(isTexture ? "" : title);
  auto texture = isTexture ? ResManager::ResLoad<Texture>("UI/Texture/Title/" + title) : nullptr;
  gauge_texture->SetTexture(texture);
  if (texture) gauge_texture->SetSize(texture->Width(), texture->Height());
  if (isTexture)
    titleEff = OBJ::CreateObject("Effect/New_Effect/effect/xitong/eff_ui/eff_ui_mingcheng/" + title,
                                 gauge_texture->object, true);
  else
    gauge_title->SetEffectColour(effectColour);
}
void VekGauageBar::ChangeTitle(const std::string& title, bool isTexture, const Color& effectColour) {
  SetTitle(title, isTexture, effectColour);
  if (gauge_gem->object->Active()) MoveTo(*gauge_gem->object, OverTitle);
}

void VekGauageBar::ShowGem(const std::string& spriteName) {
  gauge_gem->object->SetActive(true);
  gauge_gem->SetSpriteName(spriteName);
  MoveTo(*gauge_gem->object, gauge_texture->Texture()        ? static_cast<float>(gauge_texture->Height() + OverPicture)
                             : gauge_title->Text().empty() ? OverName
                                                             : OverTitle);
}
void VekGauageBar::HideGem() { gauge_gem->object->SetActive(false); }

// --- health

void VekGauageBar::ShowGauge(bool shown) { gauge_background->object->SetActive(shown); }

void VekGauageBar::SetState(int current_value, int max_value, bool isChangeAnim) {
  if (current_value == m_current_value && m_max_value != 0) return;
  m_current_value = current_value;
  m_max_value = max_value;
  const float ratio = Ratio(current_value, max_value);
  if (isChangeAnim) {
    m_isPlaying_valueChanged = true;
    After(LossShows, Bind(this, [this, ratio] { fill_decrease = ratio; }));
    return;
  }
  for (auto& layer : {gauge_increase, gauge, gauge_decrease}) layer->SetFillAmount(ratio);
  fill_decrease = ratio;
}
void VekGauageBar::MoveGauge() {
  const float target = Ratio(m_current_value, m_max_value), seconds = Time::Frame();
  gauge_increase->SetFillAmount(target);
  const bool there = EaseFill(*gauge, target, seconds, Speed);
  const bool lossThere = EaseFill(*gauge_decrease, fill_decrease, seconds, Speed);
  m_isPlaying_valueChanged = !there || !lossThere || fill_decrease != target;
}

void VekGauageBar::SetCampVisible(bool isVisible) {
  if (m_isPlaying_Dead) return;
  gauge_camp->object->SetActive(isVisible);
  ShowGauge(!isVisible && m_isVisible_Gauge2);
}
void VekGauageBar::UpdateCampIcon(const std::string& icon) {
  gauge_camp->object->SetActive(true);
  gauge_camp->SetSpriteName(icon);
}

void VekGauageBar::PlayDeadAnimation() {
  m_isPlaying_Dead = true;
  label->object->SetActive(false);
  ShowGauge(false);
  buff_list_mine->Clear();
}
void VekGauageBar::OnRevive() {
  label->object->SetActive(true);
  ShowGauge(m_isVisible_Gauge2);
  m_isPlaying_Dead = false;
  object->SetActive(true);
}
void VekGauageBar::PlaySelectAnimation() {
  object->SetLocalScale(1);
  Tween::Scale(object, 0.2f, {Size, Size, Size});
}

// --- over its actor

void VekGauageBar::BindPosition(const Vector3& position) { worldPosition = position; }

void VekGauageBar::Place(Ptr<Actor> actor) {
  auto point = OnScreen(worldPosition + Vector3(m_offset_x, m_offset_y, 0));
  if (!point) return;
  Vector3 place = object->Parent()->ToLocal({point->x, point->y, point->z * 0.01f});
  if (actor) place.y += static_cast<float>(HeightOfMount(*actor));
  object->SetLocalPosition({place.x, place.y, 0});
}

void VekGauageBar::LateFrame() {
  auto actor = CharacterManager::GetActor(m_instance_id);
  Place(actor);
  if (m_isPlaying_valueChanged) MoveGauge();
  const bool dead = m_max_value != 0 && m_current_value <= 0;
  if (dead && !m_isPlaying_Dead && m_isVisible_Gauge2 && gauge->object->ActiveInScene()) PlayDeadAnimation();
  if (!buff_list_mine) return;
  if (actor && actor->isInvalidateBuff) {
    actor->isInvalidateBuff = false;
    buff_list_mine->Bind(actor, false);
    const bool titled = !gauge_title->Text().empty() || gauge_texture->Texture();
    buff_list_mine->object->SetLocalPosition({0, titled ? OverTitle + 20 : 30, 0});
    buff_list_mine->object->SetLocalScale(0.7f);
  }
  buff_list_mine->Process(Time::Frame());
}

// --- things that lie there

void VekGauageBar::EnableCollect(bool enable, Ptr<Actor> goods) {
  mGoods = goods;
  gauge_collect->object->SetActive(enable);
}
void VekGauageBar::OnCollectClick() {
  if (mGoods) CollectGoods(*mGoods);
}
