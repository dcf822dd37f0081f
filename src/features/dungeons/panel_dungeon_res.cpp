/*
 * Runs the victory screen shared by dungeons and the wonderland: it drops in from above, lights
 * the stars in turn and lists the rewards. The result must be set before opening, because opening
 * asks for the refresh that reads it. Timed routines do the rest side by side, and the last of
 * them marks the screen finished and, 5 seconds later, calls the hook where a dungeon without
 * cards leads out. The derived screens register themselves and decide which sums are shown.
 */
#include "features/dungeons/panel_dungeon_res.h"

#include <algorithm>

#include "app/screens.h"
#include "base/number.h"
#include "config/color.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/core/tween.h"
#include "engine/widgets/draw_panel.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/dungeons/dungeon_info.h"
#include "features/dungeons/list_item_dungeon_item.h"
#include "features/dungeons/run_rewards.h"
#include "hud/auto_hunt.h"
#include "player/reward_info.h"
#include "player/zone_visit.h"
#include "scene/sound.h"
#include "ui/list.h"
#include "ui/ui.h"

COMPONENT(Panel_DungeonRes)
COMPONENT(Panel_WonderLandRes)

static std::string Star(int number, const char* state) { return "Star" + ToText(number) + state; }

void ResultScreen::OnAwake() {
  mLabels = UI::GetUIElement<Label>(object);
  mSprites = UI::GetUIElement<Sprite>(object);
  const std::string effects = "Effect/Eff_Prefab/Eff_UI/Eff_UI_Common/";
  for (int i = 0; i < 3; ++i) {
    // The effects are made once, hidden, and switched on for each showing.
    m_bursts[i] = OBJ::CreateObject(effects + "Eff_UI_jiesuan_xingxing", mSprites[Star(i + 1, "Enable")]->object, true);
    m_bursts[i]->SetActive(false);
  }
  m_light = OBJ::CreateObject(effects + "Eff_UI_ShengLi_JieSuan2", Child("Light/Centre"), true);
  m_light->SetActive(false);
}

void ResultScreen::OnOpen() {
  UI::curDungeonResPanel = this;
  isFinish = false;
  constexpr float Above = 925, HalfItsHeight = 360;
  // Starts out of view: a top edge at 640 gives 1000, while one at 360 would give 720 and is
  // raised to 925. SlideIn later brings it to the origin.
  object->SetLocalPosition({0, std::max(Above, GetTop().y + HalfItsHeight), 0});
  Child<DrawPanel>("Dark")->SetAlpha(0);
  PLAYER::StopAutoHunt();
  Invalidate();
  Start(SOUND::PlaySoundDelay("Sound/system/dun_complete2", 0.15f));
  Start(SlideIn());
  SOUND::PlaySound("Sound/system/jjc_huanhu");
  m_light->SetActive(true);
}
// The fight ends in slow motion.
Routine ResultScreen::SlideIn() {
  co_await Seconds(0.35);
  for (auto hud : {"Panel_Attack", "Panel_MiniMap", "Panel_PlayerInfoSimple"}) ShowScreen(hud, false);
  co_await Seconds(0.06);
  // Slow motion ends just before the fall begins, so the screen drops at normal speed.
  SlowMotion::EndAll();
  SOUND::PlaySound("Sound/system/sys_status_wiz_up");
  constexpr float Falling = 0.25f;
  Tween::Position(object, Falling, {});
  Tween::Alpha(Child("Dark"), Falling, 1);
}
void ResultScreen::OnClose() {
  // Covers a screen that closes before SlideIn has come to ending the slow motion.
  slowMotion.End();
  PLAYER::StopAutoHunt();
  m_light->SetActive(false);
}

void ResultScreen::OnInvalidate() {
  UpdateStar();
  UpdateReward();
}

// --- stars

void ResultScreen::UpdateStar() {
  // The first table is read by star and the second by the number of stars, so it has one entry
  // more, for none. Two stars light at 1 and 1.55 seconds, and the screen counts as finished at
  // 1.9.
  static constexpr float Starts[] = {1, 1.55f, 2.1f}, Ends[] = {1, 1.5f, 1.9f, 2.5f};
  // Keeps the count within both tables, whatever number the result carries.
  const int stars = std::clamp(mReward.StarCount, 0, 3);
  for (int i = 0; i < 3; ++i) {
    // Every star starts dark, so a screen shown again doesn't keep the stars of the last result.
    m_bursts[i]->SetActive(false);
    mSprites[Star(i + 1, "Enable")]->SetAlpha(0);
    mSprites[Star(i + 1, "Disable")]->SetAlpha(1);
    if (i < stars) Start(PlayStar(i, Starts[i]));
  }
  Start(CheckEnd(Ends[stars]));
}
Routine ResultScreen::PlayStar(int star, float delay) {
  co_await Seconds(delay);
  SOUND::PlaySound("Sound/system/dun_star");
  mSprites[Star(star + 1, "Enable")]->SetAlpha(1);
  mSprites[Star(star + 1, "Disable")]->SetAlpha(0);
  m_bursts[star]->SetActive(true);
}
Routine ResultScreen::CheckEnd(float time) {
  co_await Seconds(time);
  isFinish = true;
  // With three stars the hook is called 7.5 seconds after the refresh, 2.5 for the stars and 5 for
  // reading.
  co_await Seconds(5);
  OnFinished();
}

// --- rewards

void ResultScreen::UpdateReward() {
  using Type = PLAYER::RewardInfo::RewardType;
  Sums sums;
  OrderedMap<int, Shared<PLAYER::RewardInfo>> things;  // several of a kind are shown as one
  for (auto& item : mReward.Rewards) {
    auto reward = PLAYER::ParseReward(ToText(item.RewardId), item.Number);
    // A reward that can't be read is left out, and the rest are still counted.
    if (!reward) continue;
    if (reward->Type == Type::EXP) sums.exp += item.Number;
    if (reward->Type == Type::GOLD) sums.gold += item.Number;
    if (reward->Type == Type::WONDERLAND_COIN) sums.wonderlandCoins += item.Number;
    // Experience and money end here as sums; items and pets go on to the grid.
    if (reward->Type != Type::ITEM && reward->Type != Type::PET) continue;
    // Asking for a new key adds an empty entry, which the next lines tell apart from a kind
    // already met. The amount is kept as text, so it is turned into a number to add: "2" and 3
    // more become "5".
    auto& thing = things[reward->DataInfo.ID()];
    if (thing) thing->Num = ToText(ToInt(thing->Num) + item.Number);
    else thing = reward;
  }
  ShowSums(sums);
  FillList<ListItem_DungeonItem>(Child("Front/Item/ItemRoot/GridRoot"), things.Count(),
                                 [&](auto& cell, int i) {
                                   cell.Show(*things.EntryAt(i).value);
                                   cell.Start(cell.PlayItemAnimator(0.8f));
                                 },
                                 {.folder = "UI/ListItem/Dungeon/"});
}

// --- a dungeon

void Panel_DungeonRes::OnAwake() {
  UI::AddPanel(this);
  // The shared part doesn't register the panel, so each derived screen does that itself before
  // calling it.
  ResultScreen::OnAwake();
  Clicks({{"Confirm", &Panel_DungeonRes::OnConfirmClick}});
}
void Panel_DungeonRes::OnOpen() {
  ResultScreen::OnOpen();
  // The button appears only when no cards follow; otherwise this screen is not the one to leave
  // from.
  Child("Front/Sprite_Confirm")->SetActive(CloseUI);
}
void Panel_DungeonRes::ShowSums(const Sums& sums) {
  mLabels["GoldVal"]->SetText(TEXT::LABEL("Gold") + " " + ToText(sums.gold));
  mLabels["ExpVal"]->SetText(TEXT::LABEL("EXP") + " " + ToText(sums.exp));
  auto dungeon = PLAYER::CurDungeonInfo;
  // The run may have no dungeon set, and then the usual colour is used.
  const bool ofExperience = dungeon && dungeon->DungeonType == DEF_DUNGEON::Exp;
  mLabels["ExpVal"]->SetColour(ofExperience ? COLOR::Tip_Purple : COLOR::Tip_Green);
}
void Panel_DungeonRes::OnFinished() {
  if (CloseUI) OnConfirmClick();
}
void Panel_DungeonRes::OnConfirmClick() {
  // The button and the timed end both come here; hiding the screen comes before asking to leave.
  SetVisible(false);
  PLAYER::SendDungeonLeave();
}

// --- the wonderland

void Panel_WonderLandRes::OnAwake() {
  UI::AddPanel(this);
  ResultScreen::OnAwake();
}
// Shows the wonderland's coins in place of experience. This screen doesn't override the timed end,
// so it doesn't lead out by itself.
void Panel_WonderLandRes::ShowSums(const Sums& sums) {
  mLabels["GoldVal"]->SetText(TEXT::LABEL("Gold") + " " + ToText(sums.gold));
  mLabels["WonderLandVal"]->SetText(TEXT::LABEL("WonderLandCoin") + " " + ToText(sums.wonderlandCoins));
}
void Panel_WonderLandRes::OnOpen() {
  ResultScreen::OnOpen();
  PLAYER::IsFromWonder = true;  // its screens open again in town
}
