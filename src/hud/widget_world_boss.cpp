/*
 * Shows the team boss in two forms: a wide banner that shrinks and slides to its place, and the
 * docked clock or boss picture. Show is the way in: with needTween it goes through Announce,
 * Tween1, Tween2 and TweenFinish, otherwise Dock sets the same end state at once. tweenFinish
 * tells which form holds, and thereby which of the two stored places applies. The countdown runs
 * under both forms and ends in BossComes; Over hides everything. OnInit must come first, because
 * it records the layout that Reset restores.
 */
#include "hud/widget_world_boss.h"

#include "engine/core/describe.h"
#include "engine/core/tween.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "engine/world/collider.h"
#include "features/teams/panel_world_boss.h"
#include "features/teams/team_boss.h"
#include "ui/countdown.h"
#include "ui/icons.h"
#include "ui/ui.h"

COMPONENT(Widget_WorldBoss)

Callback<void(const std::string&)> Widget_WorldBoss::OnRefreshTimer;
constexpr float Slide = 0.3f;  // seconds

void Widget_WorldBoss::OnInit() {
  group = Child("1");
  labels = UI::GetUIElement<Label>(object);
  sprites = UI::GetUIElement<Sprite>(object);
  // The banner's layout is read before any tween changes it. A second OnInit after docking would
  // record the docked layout instead.
  m_entryPlace = sprites["Entry"]->object->LocalPosition();
  m_bossPlace = sprites["Boss"]->object->Parent()->LocalPosition();
  m_bossScale = sprites["Boss"]->object->Parent()->LocalScale();
  m_nameWidth = sprites["Name"]->Width();
  m_bgWidth = sprites["Bg"]->Width();
  Clicks({{"Boss", &Widget_WorldBoss::OpenWorldBossPanel},
          {"Boss2", &Widget_WorldBoss::OpenWorldBossPanel},
          {"Timer", &Widget_WorldBoss::OpenWorldBossPanel},
          {"Entry", &Widget_WorldBoss::OpenWorldBossPanel}});
  group->SetActive(false);
  for (auto picture : {"Boss", "Boss1", "Boss2"}) UI::CheckSprite(sprites[picture]);
}
void Widget_WorldBoss::SaveLocPos(Vector2 banner) {
  m_ownPlace = {banner.x, banner.y, 0};
  // A docked widget stays where it is; the new place then waits for the next Reset.
  if (!tweenFinish) object->SetLocalPosition(m_ownPlace);
}
void Widget_WorldBoss::DockAt(const Vector3& end) {
  curToPos = end;
  // The counterpart of SaveLocPos: during the banner or while hidden, the end is only remembered,
  // and Dock or Tween2 reads it later.
  if (tweenFinish && IsVisible()) object->SetLocalPosition(DockedPlace());
}
bool Widget_WorldBoss::IsVisible() const { return group && group->Active(); }
bool Widget_WorldBoss::IsEnable() const { return sprites["Boss"]->IsEnabled(); }
void Widget_WorldBoss::OpenWorldBossPanel() { UI::SetVisiblePanel<Panel_WorldBoss>(true); }

// The picture's place: the clock is to the right of it until the boss is there.
Vector3 Widget_WorldBoss::DockedPlace() const {
  constexpr float Radius = 24;
  // Steps back from the right end. With a clock 150 wide the picture sits 126 to the left of it,
  // with the boss there only 24.
  return curToPos - Vector3(IsEnable() ? Radius : static_cast<float>(sprites["Timer"]->Width()) - Radius, 0, 0);
}

// --- what shows

void Widget_WorldBoss::ShowPicture(Picture picture) {
  // Exactly one of the three is on. IsEnable reads the first, so this choice is also the record of
  // whether the boss is there.
  sprites["Boss"]->SetEnabled(picture == Picture::Present);
  sprites["Boss1"]->SetEnabled(picture == Picture::Announced);
  sprites["Boss2"]->SetEnabled(picture == Picture::Waits);
}
void Widget_WorldBoss::ShowTimer(bool shown) {
  labels["Timer"]->SetEnabled(shown);
  sprites["Timer"]->SetEnabled(shown);
  // The collider goes with the picture, or a hidden clock would still open the panel.
  sprites["Timer"]->object->Get<Collider>()->SetEnabled(shown);
}

void Widget_WorldBoss::Show(bool needTween, bool timeUp, TimeSpan ts) {
  // Ends what an earlier Show left running, such as the "over" routine, which would hide the group
  // at its old time.
  StopAll();
  group->SetActive(true);
  // The banner takes precedence: timeUp is not looked at, and ts is then the time until the boss
  // comes.
  if (needTween) return Announce(ts);
  Dock();
  if (!timeUp) return CountDown(ts);
  // Dock has just turned on the clock and the waiting picture, so both are changed only after it.
  ShowTimer(false);
  ShowPicture(Picture::Present);
  // The widget is passed as a parameter because a coroutine copies its parameters into its own
  // frame; a capture would be gone with the temporary lambda once the routine is suspended.
  Start("over", [](Ref<Widget_WorldBoss> boss, double seconds) -> Routine {
    co_await Seconds(seconds);
    boss->Over();
  }(this, ts.TotalSeconds()));
}
void Widget_WorldBoss::CountDown(TimeSpan ts) {
  labels["Timer"]->object->GetOrAdd<Countdown>()->Begin(
      ts.TotalSeconds(), {.format = "{0:HH : mm : ss}",
                          .finished = Bind(this, &Widget_WorldBoss::BossComes),
                          .changed = Bind(this, [](const std::string& text) { OnRefreshTimer(text); })});
}
void Widget_WorldBoss::BossComes() {
  ShowTimer(false);
  ShowPicture(Picture::Present);
  // Here the boss stays for the configured time, whereas Show with timeUp is told how much is
  // left.
  After(GameManager::teamBossHideTime.TotalSeconds(), Bind(this, &Widget_WorldBoss::Over));
}
void Widget_WorldBoss::Over() {
  group->SetActive(false);
  ShowTimer(false);
  GameManager::showTeamBossTime = {};
}

// --- from the banner to the clock

void Widget_WorldBoss::Reset() {
  // Takes back all that the tweens or Dock changed, so that the banner can be shown again. Tween1
  // needs tweenFinish to be false.
  tweenFinish = false;
  for (auto part : {"Name", "Entry", "Bg"}) sprites[part]->SetAlpha(1);
  sprites["Entry"]->object->SetLocalPosition(m_entryPlace);
  sprites["Boss"]->object->Parent()->SetLocalPosition(m_bossPlace);
  sprites["Boss"]->object->Parent()->SetLocalScale(m_bossScale);
  sprites["Name"]->SetWidth(m_nameWidth);
  sprites["Bg"]->SetWidth(m_bgWidth);
  sprites["Entry"]->object->Get<Collider>()->SetEnabled(true);
  ShowPicture(Picture::Announced);
  object->SetLocalPosition(m_ownPlace);
}
void Widget_WorldBoss::Announce(TimeSpan ts) {
  constexpr double Shown = 2;
  Reset();
  ShowTimer(false);
  // Starts with the banner, not after it, so the two seconds and the slides are part of the time
  // counted.
  CountDown(ts);
  After(Shown, Bind(this, &Widget_WorldBoss::Tween1));
}
void Widget_WorldBoss::Tween1() {
  // In the two seconds of waiting the widget may have been hidden or docked; then there is nothing
  // to slide.
  if (!IsVisible() || tweenFinish) return;
  sprites["Entry"]->object->Get<Collider>()->SetEnabled(false);
  Tween::Position(sprites["Entry"]->object, Slide, {});
  Tween::Position(sprites["Boss"]->object->Parent(), Slide, {});
  Tween::Scale(sprites["Boss"]->object->Parent(), Slide, {1, 1, 1});
  Tween::Width(sprites["Bg"]->object, Slide, 0);
  // The five tweens last equally long, so the end of one is enough to start the next stage.
  Tween::Width(sprites["Name"]->object, Slide, 0)->finished += Bind(this, &Widget_WorldBoss::Tween2);
}
void Widget_WorldBoss::Tween2() {
  for (auto part : {"Name", "Entry", "Bg"}) sprites[part]->SetAlpha(0);
  // The goal is fixed when the slide starts. If DockAt changes the end meanwhile, Dock in
  // TweenFinish puts the widget at the new one.
  Tween::Position(object, Slide, DockedPlace())->finished += Bind(this, &Widget_WorldBoss::TweenFinish);
}
void Widget_WorldBoss::TweenFinish() {
  // Read before Dock, which switches to the waiting picture. If the countdown ended during the
  // banner, this is what brings the boss's picture back.
  const bool present = IsEnable();
  Dock();
  if (present) ShowPicture(Picture::Present);
  ShowTimer(!present);
}
void Widget_WorldBoss::Dock() {
  tweenFinish = true;
  // Comes before DockedPlace, which asks IsEnable and so reckons with the clock that the last line
  // turns on.
  ShowPicture(Picture::Waits);
  object->SetLocalPosition(DockedPlace());
  sprites["Entry"]->object->SetLocalPosition({});
  sprites["Boss"]->object->Parent()->SetLocalPosition({});
  sprites["Boss"]->object->Parent()->SetLocalScale(1);
  for (auto part : {"Name", "Entry", "Bg"}) sprites[part]->SetAlpha(0);
  sprites["Entry"]->object->Get<Collider>()->SetEnabled(false);
  ShowTimer(true);
}
