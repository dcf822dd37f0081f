// Three materials and some gold make one thing. Each row of the list stands for one recipe.
#include "app/ui_adapter_util.h"
#include "base/format.h"
#include "base/number.h"
#include "config/color.h"
#include "config/text.h"
#include "engine/templates/template.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/items/list_item_item_new.h"
#include "features/items/panel_item_operation.h"
#include "net/messages/items.h"
#include "player/card_info.h"
#include "scene/sound.h"
#include "ui/message_box.h"
#include "ui/notices.h"
#include "ui/presentation.h"
#include "ui/purchase.h"
#include "ui/small_panels.h"
#include "ui/ui.h"
#include "ui/usable.h"

using Share::CardInfo;

namespace {
// A place's position here is also the position in the recipe's list, so both orders must stay
// alike.
constexpr const char* Places[] = {"Above", "Bottom1", "Bottom2", "Bottom3"};  // the product, then its materials
}

// Takes the recipe filed under the material's ID and makes its product curCard, which UpdateCoin
// and OnForgeClick then work on. Entry 0 is read without a check, so the list must hold at least
// the product.
void Panel_ItemOperation::FillForge(const CardInfo& material) {
  const CardList& group = forgeDic[material.ID()];
  curCard = group.at(0);
  Color colour = COLOR_CARD::GetQualityColor(curCard->Quality());
  mLabels["EquipName"]->SetText(curCard->Name());
  mLabels["EquipName"]->SetColour(colour);
  mLabels["Score"]->SetText(TEXT::LABEL("weaponScore") + ToText(curCard->EquipScore()));
  mLabels["Score"]->SetColour(colour);
  mLabels["Detail"]->SetText(curCard->Describe());

  // Old lines and cells go first, because the code below adds new ones on each call.
  ClearForgeProp();
  auto lines = forgeRoot->FindDeep("propGroup");
  auto first = lines->Child(0);
  int line = 0;
  // The first child is both the first line and the pattern for the others. With a line height of
  // 20, the third property stands 40 below it.
  for (auto& [id, prop] : curCard->BaseProp()) {
    auto label = line == 0 ? first : Copy(first, lines);
    float height = static_cast<float>(first->Get<Label>()->LineHeight());
    label->SetLocalPosition(first->LocalPosition() - Vector3{0, static_cast<float>(line) * height, 0});
    label->Get<Label>()->SetText(prop.CName + " : " + ToText(prop.Num));
    label->SetActive(true);
    ++line;
  }
  // Without properties the pattern is hidden, not destroyed, so that the next product can still
  // copy it.
  first->SetActive(line > 0);

  bool isEnough = true;
  for (std::size_t i = 0; i < group.size() && i < std::size(Places); ++i) {
    auto cell = UI::CreateListItem<ListItem_ItemNew>(forgeRoot->FindDeep(Places[i]), {});
    cell->Init(group[i], false, false, true);
    if (i == 0) continue;
    // With 3 of 5 pieces the label reads "3/5" with a red 3, and that one shortage is enough to
    // keep isEnough false.
    bool enough = group[i]->CurrentCount() >= group[i]->ForgeNeedCnt;
    isEnough &= enough;
    mLabels["ItemNum" + ToText(static_cast<int>(i))]->SetText((enough ? COLOR::NGreen : COLOR::NRed) +
                                                              ToText(group[i]->CurrentCount()) + COLOR::NEnd + "/" +
                                                              ToText(group[i]->ForgeNeedCnt));
  }
  mLabels["ForgeCost"]->SetText(TEXT::LABEL("costGoldText") + ToText(curCard->Evolution_Price));
  // The button depends on the materials alone; gold is compared when it is clicked.
  UI::SetUsable(mSprites["Forge"], isEnough);
}

void Panel_ItemOperation::ClearForgeProp() {
  // Child 0 stays as the pattern for FillForge. The loop counts on Destroy taking the child out of
  // its parent at once.
  auto lines = forgeRoot->FindDeep("propGroup");
  while (lines->ChildCount() > 1) engine::Destroy(lines->Child(1));
  for (auto& cell : forgeRoot->AllBelow<ListItem_ItemNew>(true)) engine::Destroy(cell->object);
}

void Panel_ItemOperation::UpdateCoin() {
  if (type != OptType::Forge || !curCard) return;
  // Gold equal to the price still suffices, the same bound as in OnForgeClick.
  mLabels["ForgeCost"]->SetColour(Gold() < curCard->Evolution_Price ? COLOR::PaleRedColor : COLOR::Coin_GlodColor);
}

void Panel_ItemOperation::OnForgeClick() {
  if (!curCard) return;
  if (Gold() >= curCard->Evolution_Price) return curCard->Forge(Bind(this, &Panel_ItemOperation::OnForge));
  SOUND::PlaySound(SOUND_PATH::BtnClick6);
  UI::MessageBox_YesNo(TEXT::LABEL("NOT_ENOUGH_GOLD"), "MESSAGE_YES", "MESSAGE_NO", UI::MsgBoxCallback);
}
void Panel_ItemOperation::OnInfoClick() {
  SOUND::PlaySound(SOUND_PATH::BtnClick6);
  UI::GetPanel<Panel_Instruction>()->Init(TEXT::LABEL("ForgeDetailTitle"), TEXT::LABEL("ForgeDetailText"));
  UI::SetVisiblePanel<Panel_Instruction>(true);
}

void Panel_ItemOperation::OnForge(const PKS_ZC_ITEM_FORGE& m) {
  // A result that is neither SUCCESS nor FAIL shows nothing.
  if (m.result == PKS_ZC_ITEM_FORGE::RESULT::SUCCESS) Start(DoSuccess());
  else if (m.result == PKS_ZC_ITEM_FORGE::RESULT::FAIL) UI::FloatingMessage("ForgeFail");
}

// Runs over time: the loop sound starts at once, the second sound follows after 0.6 seconds, the
// message after 1.5, and the panel closes after 2.1. Without the effect object the timing stays
// the same.
Routine Panel_ItemOperation::DoSuccess() {
  const Presentation show(*this);
  SOUND::PlaySound("Sound/system/forge_loop");
  Start(SOUND::PlaySoundDelay("Sound/system/forge_sucess", 0.6f));
  auto path = "Effect/UI/effect/UI_effect/UI_effect_zhuangbeicailiaohechen_duocailiao";
  if (auto effect = OBJ::CreateObject(path, Child("Forge/forgeRoot"), true)) {
    effect->SetLocalPosition({0, -68, 0});
    engine::Destroy(effect, 1.5);
  }
  co_await show.Pause(1.5);
  UI::FloatingMessage("ForgeSuccess");
  co_await show.Pause(0.6);
  SetVisible(false);
}
