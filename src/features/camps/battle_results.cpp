/*
 * Shows the outcome of a finished battle: victory or defeat, the player's kills, the scores and
 * the best three of each camp. The base class does what both battles share, while the two panels
 * fill in their own numbers, one from a server message and the other from the statics of
 * HonorBattleManager. Init supplies the contents, and opening starts the sounds and a countdown of
 * thirty seconds. The countdown and the close button end in the same SetVisible(false), and
 * AfterClose then hands over to CampBattleManager::BeginEnd.
 */
#include "features/camps/battle_results.h"

#include "base/format.h"
#include "base/number.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/draw/texture.h"
#include "engine/platform/resource.h"
#include "engine/widgets/label.h"
#include "engine/widgets/picture.h"
#include "engine/widgets/sprite.h"
#include "features/camps/camp_battle_manager.h"
#include "features/camps/camp_id.h"
#include "features/camps/honor_battle_manager.h"
#include "hud/auto_hunt.h"
#include "hud/panel_player_info_simple.h"
#include "net/messages/camps.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "scene/slow_motion.h"
#include "scene/sound.h"
#include "ui/ui.h"

COMPONENT(Panel_CampBattleRes)
COMPONENT(Panel_HonorBattleRes)

static constexpr const char* kCheers = "Sound/system/jjc_huanhu";

void CampResultScreen::OnAwake() {
  EnableFade(0.3f, 0.15f);
  // Labels and sprites are collected once and later looked up by the names of their objects, so
  // renaming one in the layout breaks the lookups below.
  mLabels = UI::GetUIElement<Label>(object);
  mSprites = UI::GetUIElement<Sprite>(object);
  Clicks({{"Close", &CampResultScreen::OnBackBtnClick}});
}

void CampResultScreen::ShowOutcome(int winner, int ownKills) {
  // Whatever isn't the player's own camp counts as a defeat. With winner 0, nobody, a member of
  // either camp sees the defeat pictures.
  const bool won = winner == static_cast<int>(PLAYER::CurrentActorInfo()->Camp);
  SOUND::PlaySound(won ? kCheers : "Sound/system/jjc_xusheng");
  const auto titleTexture = Child<Picture>("Texture");
  titleTexture->SetTexture(
      Resource::Load<Texture>(won ? "UI/Texture/JJC/jjc_word_vicotry" : "UI/Texture/JJC/jjc_word_failed"));
  Child<Picture>("Wreath")->SetTexture(
      Resource::Load<Texture>(won ? "UI/Texture/JJC/jjc_img_victory" : "UI/Texture/JJC/jjc_img_failed"));
  mLabels["Desc"]->SetText(TEXT::LABEL(5203));
  mLabels["MyKill"]->SetText(Format(TEXT::LABEL(5204), ownKills));
}

void CampResultScreen::ShowBest(int camp, const std::vector<Best>& three) {
  for (std::size_t i = 0; i < 3; ++i) {
    // Element names end in camp and place: the best of camp 2 uses "Rank21", "Name21" and
    // "KillCnt21".
    const std::string place = ToText(camp) + std::to_string(i + 1);
    // A list shorter than three and an entry without a name are both treated as an empty place.
    // Its sprite turns transparent and its texts are cleared, so nothing from an earlier battle
    // stays on the screen.
    const bool taken = i < three.size() && !three[i].name.empty();
    mSprites["Rank" + place]->SetAlpha(taken ? 1 : 0);
    mLabels["Name" + place]->SetText(taken ? three[i].name : "");
    mLabels["KillCnt" + place]->SetText(taken ? three[i].deeds : "");
  }
}

void CampResultScreen::OnOpen() {
  PLAYER::StopAutoHunt();
  Start(SOUND::PlaySoundDelay("Sound/system/dun_complete2", 0.15f));
  Start(SOUND::PlaySoundDelay(kCheers, 0.3f));
  Start(DoTimer(30));
  Start(Open_delaytime(0.41f));
}

// Shows (30) down to (01), one a second and padded to two digits, then (00), and closes the panel.
Routine CampResultScreen::DoTimer(int seconds) {
  for (; seconds > 0; --seconds) {
    mLabels["Timer"]->SetText(Format("({0:D2})", seconds));
    co_await Seconds(1);
  }
  mLabels["Timer"]->SetText("(00)");
  Close();
}

Routine CampResultScreen::Open_delaytime(float delaytime) {
  co_await Seconds(delaytime);
  SlowMotion::EndAll();
  SOUND::PlaySound("Sound/system/sys_status_wiz_up");
}

// BeginEnd returns at once while Panel_CampBattleRes is visible, so it has to be called when the
// panel is already gone. It then brings up the board with the last winner.
void CampResultScreen::AfterClose() { CampBattleManager::BeginEnd(); }

// --- the camp battle

void Panel_CampBattleRes::Init(const PKS_ZC_CAMPBATTLE_AREA_RESULT& m) {
  ShowOutcome(m.winner, m.kill);
  const std::array owners{m.area1, m.area2, m.area3};
  // An area that belongs to neither camp keeps the sprite its dot already has.
  for (int i = 0; i < 3; ++i)
    if (CampId::IsCamp(owners[i]))
      mSprites["Dot" + ToText(i + 1)]->SetSpriteName(owners[i] == CampId::Freedom ? "red" : "blue");
  // Counts the areas of one camp: owners 1, 2, 1 give 2 for camp 1 and 1 for camp 2. An area owned
  // by nobody counts for neither.
  auto held = [&](int camp) { return static_cast<int>(std::ranges::count(owners, camp)); };
  // The hex value in brackets colours the text that follows and [-] ends it. Camp 1 is written in
  // red and camp 2 in blue, like the dots.
  mLabels["zylmCnt"]->SetText(Format("[fa5b4b]{0}{1}[-]", TEXT::LABEL(5201), held(1)));
  mLabels["hjwdCnt"]->SetText(Format("[6bc7f7]{0}{1}[-]", TEXT::LABEL(5202), held(2)));
  mLabels["Kill1"]->SetText(Format("{0}[fa5b4b]{1}[-]", TEXT::LABEL(5200), m.freeKill));
  mLabels["Kill2"]->SetText(Format("{0}[6bc7f7]{1}[-]", TEXT::LABEL(5200), m.royalKill));
  for (const int camp : {CampId::Freedom, CampId::Royal}) {
    std::vector<Best> best;
    for (auto& one : camp == CampId::Freedom ? m.freeTop : m.royalTop)
      best.push_back(
          {one.name, Format(TEXT::LABEL(camp == CampId::Freedom ? "RedTopThreeKill" : "BlueTopThreeKill"), one.kill)});
    ShowBest(camp, best);
  }
  // The gold comes from the configuration, not from the message.
  mLabels["GoldReward"]->SetText(ToText(CampBattleManager::Config().GetInt("GoldReward")));
}

// --- the honour battle

void Panel_HonorBattleRes::Init() {
  using Honor = HonorBattleManager;
  // Everything is read from the manager at this moment, so its statics must hold the final result
  // before Init is called.
  ShowOutcome(Honor::Winner, Honor::OwnKill);
  mLabels["Kill1"]->SetText(TEXT::LABEL(5200) + ToText(Honor::FreedomKill));
  mLabels["Kill2"]->SetText(TEXT::LABEL(5200) + ToText(Honor::RoyalKill));
  mLabels["zylmCnt"]->SetText(Format(TEXT::LABEL("FreedomTotolScore"), Honor::FreedomScore));
  mLabels["hjwdCnt"]->SetText(Format(TEXT::LABEL("RoyalTotolScore"), Honor::RoyalScore));
  for (const int camp : {CampId::Freedom, CampId::Royal}) {
    std::vector<Best> best;
    for (auto& one : camp == CampId::Freedom ? Honor::RankFreedom : Honor::RankRoyal)
      best.push_back({one.Name, Format(TEXT::LABEL("HonorScore"), one.Score)});
    // The same rows as in the camp battle, but the deeds are scores here instead of kills.
    ShowBest(camp, best);
  }
}

void Panel_HonorBattleRes::OnClose() {
  // The HUD may be absent when the panel closes.
  if (auto hud = UI::Hud()) hud->ShowHonorBattle(false);
}
