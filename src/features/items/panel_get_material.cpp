/*
 * Tells the player where to get a material, pet resources, monster cards or skill books, and leads
 * there. Init picks the section and remembers the material and the currency; the handlers of the
 * buttons read them later. Dungeon rows are filled only for a material, while buying a currency
 * keeps its request in ask1 from the question to the answer. Going back runs the waiting callbacks
 * and then slides, hides or hands over to the handlers in closed.
 */
#include "features/items/panel_get_material.h"

#include "base/format.h"
#include "base/number.h"
#include "config/color.h"
#include "config/data_list_manager.h"
#include "config/text.h"
#include "engine/controls/events.h"
#include "engine/core/describe.h"
#include "engine/core/tween.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/dungeons/dungeon_info.h"
#include "features/dungeons/panel_dungeon_stage.h"
#include "features/dungeons/panel_wonder_land_map.h"
#include "features/dungeons/unlocking.h"
#include "features/items/drop_info_new.h"
#include "features/pet_tree/panel_pet_rewards.h"
#include "features/pet_tree/pet_tree.h"
#include "features/shop/exchanger.h"
#include "features/shop/panel_buy_coin.h"
#include "features/skills/skill_book_get.h"
#include "net/messages/pet_tree.h"
#include "net/messages/shop.h"
#include "player/card_info.h"
#include "player/limit_id.h"
#include "player/verification.h"
#include "scene/sound.h"
#include "ui/icons.h"
#include "ui/message_box.h"
#include "ui/notices.h"
#include "ui/stamina_offer.h"
#include "ui/ui.h"
#include "ui/usable.h"

COMPONENT(Panel_GetMaterial)

GuideCallBackWrapper Panel_GetMaterial::GuideDoneList;

namespace {
constexpr std::size_t Rows = 3;  // of dungeons

bool IsShown(const char* panel) { return UI::IsPanelVisible(panel); }
}  // namespace

DropInfo::DropInfo(const Share::CardInfo& card)
    : AtlasName(card.AtlasName()), IconName(card.IconName()), CNName(card.CNName()) {
  DropPosition = card.DropPosition();
}

void Panel_GetMaterial::OnAwake() {
  UI::AddPanel(this);
  mLabels = UI::GetUIElement<Label>(object);
  mSprites = UI::GetUIElement<Sprite>(object);
  constexpr const char* Names[] = {"GetMaterial", "GetResources", "GetMonsterCard", "GetSkillBook"};
  // The order of the names is the numbering of the sections less one: Init shows entry i for
  // section i + 1.
  for (int i = 0; i < 4; ++i) m_sections[i] = Child(Names[i]);
  using Panel = Panel_GetMaterial;
  Clicks({{"Mask", &Panel::OnMask},
          {"Mask2", &Panel::OnMask},
          {"MonsterCardMask2", &Panel::OnMask},
          {"Back", &Panel::OnBackBtnClick},
          {"Back2", &Panel::OnBackBtnClick},
          {"MonsterCardBack2", &Panel::OnBackBtnClick},
          {"Way1", &Panel::OnWay1},
          {"Way2", &Panel::OnWay2},
          {"Way3", &Panel::OnWay3},
          {"MonsterCardWay1", &Panel::OnMonsterCardWay1},
          {"MonsterCardWay2", &Panel::OnMonsterCardWay2},
          {"FuBenBG1", &Panel::OnFuBenBtnClick},
          {"FuBenBG2", &Panel::OnFuBenBtnClick},
          {"FuBenBG3", &Panel::OnFuBenBtnClick}});
  for (const char* number : {"1", "2", "3"}) {
    mLabels[std::string("Way") + number]->SetText(TEXT::LABEL(std::string("PetGetResWay") + number));
    mLabels[std::string("Way") + number + "Go"]->SetText(TEXT::LABEL(std::string("PetWay") + number + "Go"));
  }
}
void Panel_GetMaterial::OnOpen() { object->SetLocalPosition({0, 0, -400}); }

void Panel_GetMaterial::Init(const DropInfo& material, CurrenciesType coin, int section) {
  myCoinType = coin;
  mLabels["Back"]->SetText(TEXT::LABEL("BACK"));
  ShowWays();
  // A number outside the range leaves the visible section as it was, and still goes on to fill in
  // the material below.
  if (section >= Material && section <= SkillBook)
    for (int i = 0; i < 4; ++i) m_sections[i]->SetActive(i + 1 == section);
  if (section == Material) mSprites["Mask"]->SetAlpha(IsShown("Panel_EquipCombine") ? 0.01f : 0.686f);
  if (section == SkillBook)
    m_sections[SkillBook - 1]->Get<SkillBookGet>()->Init(Bind(this, [this] { SetVisible(false); }));
  // These sections have no dungeon rows, so the material of an earlier call is left alone.
  if (section == Resources || section == MonsterCard || section == SkillBook) return;
  myMat = material;
  FillMaterial();
}

// --- a material

void Panel_GetMaterial::FillMaterial() {
  // Rows are numbered from 1 and the list from 0, so entry 0 goes to "FuBenName1". Rows without a
  // dungeon are hidden through their parent, and dungeons beyond the third are not shown.
  UI::UpdateItemIconSprite(mSprites["MatIcon"], myMat.AtlasName, myMat.IconName);
  mLabels["MatName"]->SetText(myMat.CNName);
  for (std::size_t i = 0; i < Rows; ++i) {
    std::string number = ToText(static_cast<int>(i) + 1);
    auto& name = mLabels["FuBenName" + number];
    bool isThere = i < myMat.DropPosition.size();
    name->object->Parent()->SetActive(isThere);
    if (!isThere) continue;
    auto& dungeon = myMat.DropPosition[i];
    // Both are required: a dungeon that is open but cannot be entered is drawn as closed. A tap
    // asks again, as the answer may have changed since.
    bool isOpen = dungeon->IsOpen() && dungeon->CanEnter();
    name->SetText(dungeon->CNName());
    auto& hint = mLabels["TiShi" + number];
    hint->SetText(TEXT::LABEL(isOpen ? "Get_QianWang" : "Get_GuanBi"));
    hint->SetColour(isOpen ? COLOR::LightGreenColor : COLOR::PaleRedColor);
    auto& icon = mSprites["Icon" + number];
    UI::UpdateItemIconSprite(icon, dungeon->Altas(), dungeon->Icon());
    icon->SetColour(isOpen ? COLOR::WhiteColor : COLOR::BlackColor);
  }
}

void Panel_GetMaterial::OnFuBenBtnClick(Ptr<Object> button) {
  // "FuBenBG2" gives '2' - '1' = 1, the second dungeon. A number past the end of the list would
  // make at() throw, but such rows are hidden.
  auto dungeon = myMat.DropPosition.at(static_cast<std::size_t>(button->name.back() - '1'));
  if (dungeon->IsOpen() && dungeon->CanEnter()) {
    dungeon->Go();
    // Over the pet tree this panel stays open after leading to the dungeon.
    if (!IsShown("Panel_PetTreeChildren")) SetVisible(false);
  } else {
    PLAYER::ShowLimitInfomation(*dungeon);
  }
  // Reached for a closed dungeon too, so the guide goes on after a tap either way.
  GuideDoneList.Done();
}

// --- what pets need

void Panel_GetMaterial::ShowWays() {
  UI::SetUsable(mSprites["Way1"], PetTree::CanHarvest());
  UI::SetUsable(mSprites["Way2"], Util::Verification::Verify(LIMIT::WonderLand));
}

// Tells the player the level needed when the limit is not met, so callers just stop on false and
// need no message of their own.
static bool IsUnlocked(int limit) {
  if (Util::Verification::Verify(limit)) return true;
  int level = DataListManager::inst.GetData("Limit", limit).GetInt("level");
  UI::FloatingBox(Format(TEXT::MESSAGE("FunctionOpenLevelLimit"), level));
  return false;
}

void Panel_GetMaterial::OnWay1() {
  // The rewards panel opens only once the answer comes, in OnGetPetAssets.
  if (IsUnlocked(LIMIT::PetResources)) PetTree::GetSomethingEveryDay(Bind(this, &Panel_GetMaterial::OnGetPetAssets));
}
void Panel_GetMaterial::OnGetPetAssets(const PKS_ZC_PetResourcesList& m) {
  ShowWays();
  UI::SetVisiblePanel<Panel_PetRewards>(true)->Init(m.ResourcesList);
}
void Panel_GetMaterial::OnWay2() {
  if (!IsUnlocked(LIMIT::WonderLand)) return;
  auto map = UI::SetVisiblePanel<Panel_WonderLandMap>(true);
  map->OpenForPet();
  map->Invalidate();
}

void Panel_GetMaterial::OnWay3() {
  SOUND::PlaySound(SOUND_PATH::BtnClick1);
  // Kept in a member because the answer of the player arrives later, in MessageBoxCallback. Null
  // means there is nothing to exchange, and no box opens.
  ask1 = Exchanger::Exchange(myCoinType);
  if (!ask1) return;
  int left = ask1->args.at(0);
  // Any currency other than VirtueValue is presented as "IQ".
  const char* icon = myCoinType == CurrenciesType::VirtueValue ? "Virtue" : "IQ";
  std::string coin = TEXT::LABEL(icon);
  UI::GetPanel<Panel_BuyCoin>()->OpenBoxInfo(TEXT::LABEL("buy") + coin + Format(TEXT::LABEL("ShopCanBuyCnt"), left),
                                             TEXT::LABEL("ShopConvert") + coin, "diamond", icon, ask1->args.at(2),
                                             ask1->args.at(3), left > 0,
                                             Bind(this, &Panel_GetMaterial::MessageBoxCallback));
}
void Panel_GetMaterial::MessageBoxCallback(bool isYes) {
  // Stops on a no, and also when no purchases are left, even if the player agreed.
  if (!isYes || !ask1 || ask1->args.at(0) <= 0) return;
  // Here the exchange cannot go through, so a message about buying diamonds takes its place and
  // the request is not sent.
  if (!ask1->CanBeTrue) {
    UI::MessageBox_YesNo(TEXT::LABEL("BuyDiamond"), "MESSAGE_YES", "MESSAGE_NO", nullptr, SOUND_PATH::BuyFaild);
    return;
  }
  ask1->callback(true, UI::TellIfBought);
}

// --- monster cards

void Panel_GetMaterial::OnMonsterCardWay1() {
  UI::SetVisiblePanel<Panel_DungeonStage>(true)->SwitchTab(false);
  SetVisible(false);
  // Closes the monster card screens beneath as well, so that they do not cover the dungeon stage.
  // Those that were never made are skipped.
  for (auto name : {"Panel_OgreDetail", "Panel_MonsterCardUpgrade", "Panel_MonsterCardMain"})
    if (auto panel = UI::FindPanel(name)) panel->SetVisible(false);
}
void Panel_GetMaterial::OnMonsterCardWay2() { UI::FloatingBox(TEXT::LABEL("Pet_GetAssetsLock")); }

// --- coming and going

void Panel_GetMaterial::SetMaskEnable(bool enable) {
  // The material section has a mask of its own; when it is not active, "Mask2" is the one
  // switched.
  mSprites[m_sections[0]->Active() ? "Mask" : "Mask2"]->object->SetActive(enable);
}
Ptr<Tween> Panel_GetMaterial::LayoutFadePos(float seconds, const Vector3& target) {
  return Tween::Position(object, seconds, target);
}
Routine Panel_GetMaterial::DelayDisappear(float seconds) {
  co_await Seconds(seconds);
  SetVisible(false);
}

void Panel_GetMaterial::OnBackBtnClick() {
  bool besidePets = IsShown("Panel_PetTreeChildren") || IsShown("Panel_PetBookChildren");
  SOUND::PlaySound(besidePets ? "Sound/system/skill_window_close" : SOUND_PATH::BtnClick1);
  // Taken out of the member before it runs, so it runs once, and a callback that sets a new one
  // does not have it wiped.
  std::exchange(mCloseCallBack, nullptr)();
  Vector3 place = object->LocalPosition();
  // When the panel was moved aside, it slides back to x = 0 in 0.2 seconds, and OnMask follows at
  // the end of the slide.
  if (place.x != 0)
    Tween::Position(object, 0.2f, {0, place.y, place.z})->finished += Bind(this, &Panel_GetMaterial::OnMask);
  // Handlers in closed replace the hiding: with any set, this code leaves the panel visible and
  // they decide what happens. They are dropped afterwards, so they serve one closing only.
  if (!closed) SetVisible(false);
  else closed();
  closed.Clear();
}
