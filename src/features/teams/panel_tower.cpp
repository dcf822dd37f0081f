/*
 * Shows how a tower run is going: the score lost, the wave, the countdown to the next one and a
 * warning that flashes. The numbers are read from TowerDungeon at each call, so Refresh has to be
 * called again after they change.
 */
#include "features/teams/panel_tower.h"

#include "base/format.h"
#include "base/number.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/core/tween.h"
#include "engine/widgets/label.h"
#include "features/teams/tower_dungeon.h"
#include "ui/count_seconds.h"
#include "ui/ui.h"

COMPONENT(Panel_Tower)

static constexpr float TowerFlash = 0.5f;  // seconds up, and as many down

void Panel_Tower::OnAwake() {
  UI::AddPanel(this);
  mLabels = UI::GetUIElement<Label>(object);
  m_warning = Child("Warning");
}

void Panel_Tower::Refresh() {
  using namespace TowerDungeon;
  // Shows what is lost, not what is left: with 17 of 20 remaining it gives 3 and 20.
  mLabels["Title1"]->SetText(Format(TEXT::LABEL("TowerEscCnt"), TotalScore() - restScore, TotalScore()));
  mLabels["Title2"]->SetText(Format(TEXT::LABEL("TowerWaveCnt"), curWave, TotalWave()));
}

void Panel_Tower::NextWave(int second) {
  m_waitsFrom = second;
  Child("Top/Sprite_Icon")->SetActive(false);
  Child("Top/Tip")->SetActive(true);
  mLabels["Title"]->SetText(TEXT::LABEL(TowerDungeon::curWave == 1 ? "TowerTip1" : "TowerTip2"));
  // A countdown that still runs must end first, or both would write the time.
  Stop("wave");
  Start("wave", UI::CountSeconds(second, Bind(this, &Panel_Tower::ShowSeconds)));
}

// For the last seconds a sign takes the place of the tip.
void Panel_Tower::ShowSeconds(int left) {
  constexpr int Last = 5;
  mLabels["Time"]->SetText(left > 0 ? ToText(left) : "");
  // A wait of 10 swaps the tip for the sign at 5; a wait of 4 keeps the tip throughout. At 0 both
  // go.
  if (left == 0 || (left == Last && m_waitsFrom > Last)) {
    Child("Top/Tip")->SetActive(false);
    Child("Top/Sprite_Icon")->SetActive(left > 0);
  }
}

void Panel_Tower::Warnning() {
  using namespace TowerDungeon;
  if (restScore < 1 || restScore > TotalScore()) return;
  m_warning->Get<Widget>()->SetAlpha(0);
  // Half strength while the score is above the threshold, full strength from there down.
  const float strength = restScore <= ThresholdMonster() ? 1 : 0.5f;
  Tween::Alpha(m_warning, TowerFlash, strength)->finished += Bind(this, &Panel_Tower::Revert);
}
void Panel_Tower::Revert() { Tween::Alpha(m_warning, TowerFlash, 0); }
