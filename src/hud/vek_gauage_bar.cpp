/*
 * Draws the bar over an actor's head and keeps it there. Init sets the looks and leaves the health
 * hidden until SetState brings a maximum; for an animated change SetState only stores the values,
 * and LateFrame eases the layers towards them. LateFrame also places the bar and decides what is
 * covered. ShowGauge switches objects on and off, while CoverGauge and most of CoverName use
 * enabled and alpha, so uncovering brings back just what was showing before.
 */
#include "hud/vek_gauage_bar.h"

#include "actors/actor.h"
#include "actors/character_manager.h"
#include "actors/floating.h"
#include "app/zone_touch.h"
#include "engine/controls/events.h"
#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/core/tween.h"
#include "engine/draw/texture.h"
#include "engine/platform/resource.h"
#include "engine/widgets/label.h"
#include "engine/widgets/picture.h"
#include "engine/widgets/sprite.h"
#include "features/mounts/pet_info.h"
#include "hud/hides_names.h"
#include "hud/widget_buff_list.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "ui/ui.h"

COMPONENT(VekGauageBar)

constexpr float kGemOverTitle = 49, kBuffsOverTitle = 66, kBuffsOverName = 30;

void VekGauageBar::Created() {
  label = Child<Label>("name");
  gauge_background = Child<Sprite>("background");
  gauge_decrease = Child<Sprite>("decrease");
  gauge_increase = Child<Sprite>("increase");
  gauge = Child<Sprite>("gauge");
  gauge_camp = Child<Sprite>("camp");
  gauge_gem = Child<Sprite>("gem");
  gauge_title = Child<Label>("title");
  gauge_texture = Child<Picture>("titlePicture");
  gauge_collect = Child("Container/collect");
  Listen(gauge_collect).click = ::Bind(this, [this](Ptr<Object>) { OnCollectClick(); });
}

void VekGauageBar::Init(const Looks& looks) {
  gauge->SetSpriteName(looks.sprite);
  ShowTitle(looks.title, looks.titleIsTexture, looks.titleEffectColour);
  m_offset_x = looks.offsetX;
  m_offset_y = looks.offsetY;
  m_isVisible_Gauge = !looks.isTrigger;
  for (auto& layer : {gauge_increase, gauge, gauge_decrease}) layer->SetFillAmount(1);
  fill_decrease = 1;
  label->SetText(looks.name);
  label->SetColour(looks.nameColour);
  label->object->SetActive(true);
  m_instance_id = looks.id;
  // Zero also lets the next SetState past its early return, even when the new value equals the one
  // left over in m_current_value.
  m_max_value = 0;  // no health is known yet
  ShowGauge(false);
  HideGem();
  m_isPlaying_Dead = false;
  gauge_camp->SetSpriteName(looks.campIcon);
  gauge_camp->object->SetActive(false);
  object->SetActive(true);
  constexpr Vector3 kOffScreen{10000, 0, 0};  // until it is placed
  object->SetLocalPosition(kOffScreen);
  object->SetLocalScale(0.8f);
  EnableCollect(false, nullptr);
}

// --- title and marks

void VekGauageBar::ShowTitle(const std::string& title, bool isTexture, const Color& effectColour) {
  // The effect is an object of its own, so setting another text or picture would leave the old one
  // in place.
  if (titleEff) engine::Destroy(titleEff);
  titleEff = nullptr;
  gauge_title->SetText(isTexture ? "" : title);
  auto picture = isTexture ? Resource::Load<Texture>("UI/Texture/Title/" + title) : nullptr;
  gauge_texture->SetTexture(picture);
  gauge_texture->object->SetActive(static_cast<bool>(picture));
  if (picture) gauge_texture->SetSize(picture->Width(), picture->Height());
  if (isTexture)
    titleEff = OBJ::CreateObject("Effect/New_Effect/effect/xitong/eff_ui/eff_ui_mingcheng/" + title,
                                 gauge_texture->object, true);
  else gauge_title->SetEffectColour(effectColour);
  if (!titleEff) return;
  titleEff->SetLocalPosition(Vector3(gauge_texture->Area().Centre()));  // the picture stands on its place
  // CoverName acts only on a change, so an effect made while the name is covered has to start
  // hidden.
  titleEff->SetActive(!m_nameCovered);
}
void VekGauageBar::ChangeTitle(const std::string& title, bool isTexture, const Color& effectColour) {
  ShowTitle(title, isTexture, effectColour);
  if (gauge_gem->object->Active()) SetGem(kGemOverTitle);
}

void VekGauageBar::SetGem(float y) {
  Vector3 place = gauge_gem->object->LocalPosition();
  place.y = y;
  gauge_gem->object->SetLocalPosition(place);
}
void VekGauageBar::ShowGem(const std::string& spriteName) {
  if (spriteName == "0") return HideGem();
  gauge_gem->object->SetActive(true);
  gauge_gem->SetSpriteName(spriteName);
  // A picture 40 high puts the gem at 62. Without a picture it goes to 49 over a written title, or
  // to 32 over the bare name.
  if (gauge_texture->Texture()) SetGem(static_cast<float>(gauge_texture->Height() + 22));
  else SetGem(gauge_title->Text().empty() ? 32 : kGemOverTitle);
}
void VekGauageBar::HideGem() { gauge_gem->object->SetActive(false); }

void VekGauageBar::SetCampVisible(bool isVisible) {
  // Otherwise hiding the icon would bring back the gauge of a dead actor.
  if (m_isPlaying_Dead) return;
  gauge_camp->object->SetActive(isVisible);
  ShowGauge(m_isVisible_Gauge && !isVisible);
}
void VekGauageBar::UpdateCampIcon(const std::string& icon) {
  gauge_camp->object->SetActive(true);
  gauge_camp->SetSpriteName(icon);
}

// --- health

float VekGauageBar::Ratio() const {
  return m_max_value > 0 ? std::clamp(static_cast<float>(m_current_value) / static_cast<float>(m_max_value), 0.0f, 1.0f)
                         : 0;
}
void VekGauageBar::ShowGauge(bool show) {
  for (auto& layer : {gauge_increase, gauge, gauge_decrease, gauge_background}) layer->object->SetActive(show);
}

void VekGauageBar::SetState(int current_value, int max_value, bool isChangeAnim) {
  if (current_value == m_current_value && m_max_value != 0) return;
  m_current_value = current_value;
  // The exchange hands back the old maximum. If that was 0, no health was known until now and the
  // gauge may appear.
  if (std::exchange(m_max_value, max_value) == 0) ShowGauge(m_isVisible_Gauge);
  if (isChangeAnim) {
    m_isPlaying_valueChanged = true;
    constexpr double kLate = 0.1;  // what is lost stays to be seen for a moment
    // On a fall from 100 to 60 of 100, fill_decrease stays at 1 for 0.1 seconds and then becomes
    // 0.6. The ratio is captured now, so a later hit brings its own delayed step.
    After(kLate, ::Bind(this, [this, ratio = Ratio()] { fill_decrease = ratio; }));
    return;
  }
  fill_decrease = Ratio();
  for (auto& layer : {gauge_increase, gauge, gauge_decrease}) layer->SetFillAmount(fill_decrease);
}

void VekGauageBar::Animate() {
  // A frame of 0.02 seconds covers 0.24 of the way that is left. The cap at 1 makes a long frame
  // land on the target and not beyond it.
  const float target = Ratio(), step = std::min(1.0f, Time::Frame() * 12);
  auto ease = [&](Sprite& layer, float to) {
    // Easing by a share of the rest never quite arrives. This snap makes the exact comparison at
    // the end come true, which stops the animation.
    constexpr float kSame = 0.002f;
    const float left = to - layer.FillAmount();
    layer.SetFillAmount(std::abs(left) < kSame ? to : layer.FillAmount() + left * step);
  };
  gauge_increase->SetFillAmount(target);
  ease(*gauge, target);
  ease(*gauge_decrease, fill_decrease);
  m_isPlaying_valueChanged = gauge->FillAmount() != target || gauge_decrease->FillAmount() != target;
}

void VekGauageBar::OnRevive() {
  label->object->SetActive(true);
  ShowGauge(m_isVisible_Gauge);
  m_isPlaying_Dead = false;
  object->SetActive(true);
}
void VekGauageBar::PlayDeadAnimation() {
  m_isPlaying_Dead = true;
  label->object->SetActive(false);
  ShowGauge(false);
  if (buff_list_mine) buff_list_mine->Clear();
}
void VekGauageBar::PlaySelectAnimation() {
  auto pulse = object->Get<Tween>();
  if (!pulse) return;
  pulse->Reset();
  pulse->PlayForward();
}

// --- every frame, when all actors have moved

void VekGauageBar::LateFrame() {
  auto actor = CharacterManager::GetActor(m_instance_id);
  // Comes before the cover tests, because they measure from the place set here.
  Place(actor);
  if (actor) {
    const bool underHud = HidesNames::Covers(object->Position().XY());
    // The order of the tests matters: a monster that is dead or under the HUD never reaches
    // HasNamedNeighbour, which would list its place and hide a neighbour's name in favour of one
    // that can't be seen.
    CoverName(m_isPlaying_Dead || underHud || (actor->Info->IsMonster() && HasNamedNeighbour(*actor)));
    CoverGauge(underHud);
  }
  if (m_isPlaying_valueChanged) Animate();
  // Only an active gauge counts, since before the first SetState the value can be 0 without a
  // death.
  if (gauge->object->Active() && m_current_value <= 0 && !m_isPlaying_Dead) PlayDeadAnimation();
  // Taking the flag back here binds the buffs once for a change and not in every frame.
  if (actor && std::exchange(actor->isInvalidateBuff, false)) ShowBuffs(actor);
  if (buff_list_mine) buff_list_mine->Process(Time::Frame());
}

// A tall mount lifts the player's own name to the HUD's entries. It stays below them, with room for a title.
static float WayFromUnderHud(const Object& parent, Vector3 name) {
  constexpr float kTitle = 20;
  const Vector3 top = parent.ToWorld(name + Vector3{0, kTitle, 0});
  // In the parent's units: with the title's top at 300 and free space from 280 down, the result is
  // 20, which Place subtracts.
  return name.y + kTitle - parent.ToLocal({top.x, HidesNames::FreeBelow(top.XY()).y, top.z}).y;
}

void VekGauageBar::Place(Ptr<Actor> actor) {
  const float seat = actor ? actor->SeatHeight() : 0;
  // Offsets and seat are world units and go in before the projection. The mount's height is added
  // to the local place afterwards.
  auto place = OnScreen(worldPosition + Vector3{m_offset_x, m_offset_y + seat, 0});
  if (!place) return;
  Vector3 local = object->Parent()->ToLocal(*place);  // moved once: one that stays needs no new corners
  if (actor) {
    int raised = Share::PetInfo::MountHeight(actor->Info->mountId);
    // While the mount's object is still there but mountId gives no height, the last mount's height
    // is used.
    if (!raised && actor->GetMountObject()) raised = Share::PetInfo::MountHeight(actor->Info->lastMount);
    local.y += static_cast<float>(raised);
    if (seat > 0 && m_instance_id == PLAYER::current_character_Id) local.y -= WayFromUnderHud(*object->Parent(), local);
  }
  object->SetLocalPosition({local.x, local.y, 0});
}

// Of monsters that stand close together only the first shows its name, or none could be read.
bool VekGauageBar::HasNamedNeighbour(const Actor& monster) const {
  constexpr Vector2 NameSize{96, 32};
  // Shared by all bars: the places of the names shown so far in this frame. The first monster to
  // ask in a new frame empties it.
  static std::vector<Vector2> named;
  static auto frame = Time::FrameCount();
  if (std::exchange(frame, Time::FrameCount()) != Time::FrameCount()) named.clear();
  const Vector2 here = object->LocalPosition().XY();
  // A boss is never covered here but still takes up its place. With names at x 0, 90 and 180 the
  // second is covered and not listed, so the third is measured against the first and shows.
  const bool covered = !monster.Info->isBoss && std::ranges::any_of(named, [&](Vector2 other) {
    return std::abs(other.x - here.x) < NameSize.x && std::abs(other.y - here.y) < NameSize.y;
  });
  if (!covered) named.push_back(here);
  return covered;
}
void VekGauageBar::CoverName(bool covered) {
  if (std::exchange(m_nameCovered, covered) == covered) return;
  const float alpha = covered ? 0 : 1;
  label->SetAlpha(alpha);
  gauge_title->SetAlpha(alpha);
  gauge_texture->SetAlpha(alpha);
  gauge_camp->SetAlpha(alpha);
  if (titleEff) titleEff->SetActive(!covered);
}
void VekGauageBar::CoverGauge(bool covered) {
  if (std::exchange(m_gaugeCovered, covered) == covered) return;
  for (auto& layer : {gauge_increase, gauge, gauge_decrease, gauge_background}) layer->SetEnabled(!covered);
}

void VekGauageBar::ShowBuffs(Ptr<Actor> actor) {
  if (!buff_list_mine) {
    // The list is made only once there is a buff to show. From then on it is bound to an empty set
    // too, so that it can drop what has ended.
    if (actor->Info->m_buff_list.empty()) return;
    buff_list_mine = UI::CreateObjectItem<Widget_BuffList>(object);
    if (!buff_list_mine) return;
    buff_list_mine->takesTouches = false;  // taps there are for the actor below
    buff_list_mine->object->SetLocalScale(0.7f);
  }
  const bool titled = !gauge_title->Text().empty() || gauge_texture->Texture();
  buff_list_mine->object->SetLocalPosition({0, titled ? kBuffsOverTitle : kBuffsOverName, 0});
  buff_list_mine->Bind(actor, false);
}

// --- gathering

void VekGauageBar::EnableCollect(bool enable, Ptr<Actor> goods) {
  mGoods = goods;
  gauge_collect->SetActive(enable);
}

void VekGauageBar::OnCollectClick() {
  if (mGoods) CollectGoods(*mGoods);
}
