/*
 * Shows one stage with its life bar, boss model and buttons, and starts fights and reward claims
 * from there. Init makes the stage the current one and draws it; afterwards a watch on the boss's
 * remaining life redraws the progress. Screens such as the reward preview hide the model while
 * they are open and carry the callback that brings it back. Init must come before a button is
 * used, since the handlers read mInfo.
 */
#include "features/family/dungeon/panel_family_dungeon_entry.h"

#include "base/format.h"
#include "base/number.h"
#include "config/data_list_manager.h"
#include "engine/controls/slider.h"
#include "engine/core/describe.h"
#include "engine/core/scene.h"
#include "engine/draw/texture.h"
#include "engine/platform/resource.h"
#include "engine/widgets/label.h"
#include "engine/widgets/picture.h"
#include "engine/world/figure.h"
#include "engine/world/model.h"
#include "features/dungeons/dungeon_info.h"
#include "features/dungeons/panel_dungeon_item_info.h"
#include "features/family/dungeon/extra_entry.h"
#include "features/family/dungeon/family_dungeon_manager.h"
#include "features/family/dungeon/stage_rewards.h"
#include "features/ranks/panel_ranks.h"
#include "scene/sound.h"
#include "ui/message_box.h"
#include "ui/notices.h"
#include "ui/preview_model.h"
#include "ui/ui.h"
#include "ui/wait.h"

COMPONENT(Panel_FamilyDungeonEntry)

void Panel_FamilyDungeonEntry::OnAwake() {
  using Self = Panel_FamilyDungeonEntry;
  UI::AddPanel(this);
  Clicks({{"RewardPreview", &Self::GetRewardPreview},
          {"Rank", &Self::RankClick},
          {"Fighting", &Self::Fighting},
          {"GetReward", &Self::GetReward},
          {"Note", &Self::IClick},
          {"Close", &Self::OnButtonClose}});
  // Looks the stage up by CurId at every call, because Init sets CurId only after OnAwake and may
  // later choose another stage. An unknown stage counts as 0.
  const auto life = [] {
    const auto* stage = FamilyDungeonManager::Infos.Find(FamilyDungeonManager::CurId);
    return stage ? stage->RestBlood : 0;
  };
  Follow(life, Bind(this, &Self::ShowProgress));  // others strike the boss, too, and one morning it is back
}

// A boss hidden for an earlier screen must not stay hidden at the next opening. Before the first
// Init there is no model, and the call does nothing.
void Panel_FamilyDungeonEntry::OnOpen() { RecoveryModel(); }

void Panel_FamilyDungeonEntry::Init(Shared<DungeonInfo> info) {
  mInfo = info;
  // The life watch from OnAwake and the server's replies find the stage by this.
  FamilyDungeonManager::CurId = info->ID;
  const auto labels = UI::GetUIElement<Label>(object);
  labels["TitleName"]->SetText(info->Name);
  labels["Note"]->SetText(info->Description());
  Child<Picture>("Texture")->SetTexture(Resource::Load<Texture>(info->Icon()));
  if (!info->MonsterList.empty()) CreateObj(info->MonsterList[0].ID);
  ShowProgress();
}

void Panel_FamilyDungeonEntry::ShowProgress() {
  const auto& stage = FamilyDungeonManager::Infos.At(mInfo->ID);
  const auto labels = UI::GetUIElement<Label>(object);
  // Cast before dividing, or whole numbers would give 0 for a wounded boss: 250 of 1000 is 0.25. A
  // MaxBlood of 0 counts as no life and avoids a division by zero.
  const float life = stage.MaxBlood == 0 ? 0 : static_cast<float>(stage.RestBlood) / static_cast<float>(stage.MaxBlood);
  labels["Percentage"]->SetText(ToText(life * 100) + "%");
  const auto bar = Child<Slider>("Process");
  bar->SetValue(life);
  bar->foreground->object->SetActive(life > 0);

  // UnLock is the state of a beaten stage here: the rankings then take the place of the fight
  // button. Processing only adds the sprite on that button.
  const bool passed = mInfo->DungeonStat == DungeonInfo::UnLock;
  Child("Rank")->SetActive(passed);
  Child("Fighting")->SetActive(!passed);
  Child("Fighting/Sprite_Fighting")->SetActive(mInfo->DungeonStat == DungeonInfo::Processing);
  Child<Label>("Rank/Sprite_bg1/Label_Name")->SetText(stage.FastPassFamilyName);
  Child<Label>("Rank/Sprite_bg2/Label_Name")->SetText(stage.SingleTopDamangeName);
  Child<Label>("Rank/Sprite_bg3/Label_Name")->SetText(stage.TotalTopDamageName);
  labels["DamageValue"]->SetText(std::to_string(stage.MTotalDamage));
  labels["Number"]->SetText(Format("{0}/{1}", stage.BattleMemCnt, FamilyDungeonManager::BattleTotalCnt()));
}

// --- the boss

void Panel_FamilyDungeonEntry::CreateObj(int monsterId) {
  if (monsterObj) engine::Destroy(monsterObj);
  const Row monster = DataListManager::inst.GetData("Monster", monsterId);
  monsterObj = VekUtil::MakePreviewMonster(monster.Name(), {}, Child("MainModel"), true);
  if (!monsterObj) return;
  constexpr float Room = 360;  // bosses are of very different sizes
  const auto figure = monsterObj->GetBelow<Figure>();
  const Vector3 size = figure && figure->GetModel() ? figure->GetModel()->box.Size() : Vector3();
  // Makes the longest side, after the monster's own Scale, fill Room. Sides of 2, 3 and 1 with
  // Scale 1.2 give 3.6, so the factor is 100. The floor of 1 prevents a division by zero when
  // there is no model to measure.
  monsterObj->SetLocalScale(Room / std::max(std::max({size.x, size.y, size.z}) * monster.GetFloat("Scale"), 1.0f));
  monsterObj->SetLocalEuler({0, -20, 0});
}

void Panel_FamilyDungeonEntry::RecoveryModel() {
  if (monsterObj) monsterObj->SetActive(true);
}
Callback<void()> Panel_FamilyDungeonEntry::HideBoss() {
  if (monsterObj) monsterObj->SetActive(false);
  return Bind(this, &Panel_FamilyDungeonEntry::RecoveryModel);
}
void Panel_FamilyDungeonEntry::HideBossBehind(IPanel& screen) { screen.switchedOff = HideBoss(); }

// --- buttons

void Panel_FamilyDungeonEntry::Fighting() {
  SOUND::PlaySound("Sound/system/Turn");
  if (FamilyDungeonEntriesLeft() > 0) {
    UI::Wait();
    return FamilyDungeonManager::RequestEnterBattle(mInfo->ID);
  }
  if (!FamilyDungeonManager::CanBuyCnt()) return UI::FloatingMessage("FamilyDungeonNoRest");
  // Each way out of the question must bring the boss back. No does it at once, while yes hands
  // showBoss on to the offer of an entry.
  const auto showBoss = HideBoss();
  const auto answer = [this, showBoss](bool isYes) {
    if (isYes) OfferFamilyDungeonEntry(*this, showBoss);
    else showBoss();
  };
  UI::MessageBox_YesNo("DungeonNotEnough", Bind(this, answer))->switchedOff = showBoss;  // the back key
}

void Panel_FamilyDungeonEntry::GetReward() {
  const auto& stage = FamilyDungeonManager::Infos.At(mInfo->ID);
  // A stage not beaten or already rewarded is turned away first; only then does it matter whether
  // the player has done any damage.
  if (mInfo->DungeonStat != DungeonInfo::UnLock || stage.RewardGot) UI::FloatingMessage("FamilyDungeonNoReward");
  else if (stage.MTotalDamage == 0) UI::FloatingMessage("BossNoDamage");
  else FamilyDungeonManager::RequestReward(stage.ID);
}

void Panel_FamilyDungeonEntry::GetRewardPreview() {
  auto preview = UI::SetVisiblePanel<Panel_FamilyDungeonRewardPreview>(true);
  preview->Init(mInfo->ID);
  HideBossBehind(*preview);
}

void Panel_FamilyDungeonEntry::RankClick() {
  auto board = UI::GetPanel<Panel_Ranks>();
  board->SetMode(Panel_Ranks::Mode::FamilyDungeon);
  board->SetVisible(true);
  board->OnCloseEvent = StepAside();
  board->SetSelect("FamilyDungeon", "FastPass", "FamilyDungeon");
}

void Panel_FamilyDungeonEntry::IClick() {
  auto rules = UI::SetVisiblePanel<Panel_DungeonDetailInfo>(true);
  rules->Init(*mInfo);
  HideBossBehind(*rules);
}
