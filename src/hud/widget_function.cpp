/*
 * Decides which entries the folding menu of features shows, lines them up, lights their red dots
 * and answers their clicks. Show merely switches an entry on or off; Arrange then closes the gaps
 * and fits the trays, at once or two frames later. The mail differs: it is switched together with
 * the red dots and put in its place from outside, through PlaceMail. OnInvalidate renews entries
 * first and dots second. LeftEdge and PlaceOfFeature tell the rest of the HUD where the menu ends
 * and where an entry stands or would stand.
 */
#include "hud/widget_function.h"

#include <span>

#include "actors/actor.h"
#include "app/screens.h"
#include "app/ui_adapter_util.h"
#include "config/data_list_manager.h"
#include "config/rows.h"
#include "engine/controls/events.h"
#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/widgets/grid.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/dungeons/dungeon_info.h"
#include "features/items/panel_item_detail.h"
#include "features/lucky_draw/goddess_pool.h"
#include "features/lucky_draw/luck_draw.h"
#include "features/lucky_draw/panel_red_pack_wall.h"
#include "features/lucky_draw/red_pack_manager.h"
#include "features/mail/email_manager.h"
#include "features/mounts/gift_mount.h"
#include "features/mounts/mount_activity.h"
#include "features/pets/panel_pet_preview_new.h"
#include "features/recharge/bonus_treasure.h"
#include "features/recharge/offers.h"
#include "features/recharge/recharge_mode.h"
#include "features/recharge/vip_manager.h"
#include "features/shop/list_item_shop.h"
#include "features/shop/panel_shop_system.h"
#include "features/shop/shop.h"
#include "features/teams/team_manager.h"
#include "features/welfare/holiday.h"
#include "hud/auto_hunt.h"
#include "net/requests/mounts.h"
#include "player/actor_info.h"
#include "player/card_info.h"
#include "player/job_conditions.h"
#include "player/limit_id.h"
#include "player/own_job.h"
#include "player/player.h"
#include "player/zone_battle.h"
#include "ui/countdown.h"
#include "ui/icons.h"
#include "ui/notices.h"
#include "ui/panel_stack.h"
#include "ui/purchase.h"
#include "ui/ui.h"
#include "ui/vek_util.h"

COMPONENT(Widget_Function)

GuideCallBackWrapper Widget_Function::GuideDoneList, Widget_Function::GuideBackList;

namespace {
// Entries that only open a screen.
constexpr std::pair<std::string_view, const char*> kScreens[] = {
    {"Mail", "Panel_Email"},
    {"welfare", "Panel_Welfare"},
    {"Journal", "Panel_Activity"},
    {"Activity", "Panel_ActivityEntry"},
    {"GoddessPool", "Panel_GoddessPool"},
    {"ChristmasActivity", "Panel_ChristmasActivity"},
    {"Recharge", "Panel_WelfareActivity"},
    {"RechargeNew", "Panel_WelfareActivityNew"},
    {"Stronger", "Panel_Stronger"},
    {"WorldMap", "Panel_EnterWorldMap"},
    {"MountActivity", "Panel_MountActivity"},
};
// Entries that show as soon as a row of "Limit" is met.
constexpr std::pair<std::string_view, int> kLimits[] = {
    {"Dun", LIMIT::NormalDungeons},     {"Journal", LIMIT::Journal}, {"Shop", LIMIT::Shop},
    {"Activity", LIMIT::Activities},    {"Arena", LIMIT::Arena},     {"Mount", LIMIT::GiftMount},
    {"Recharge", LIMIT::Recharge},      {"VIP", LIMIT::Recharge},    {"Stronger", LIMIT::Stronger},
    {"WorldMap", LIMIT::WorldMapEntry},
};
// Their pictures follow the season.
constexpr std::string_view kSeasonal[] = {"LuckyDraw",   "DiamondLuckyDraw",  "Recharge",
                                          "RechargeNew", "ChristmasActivity", "Shop"};
// Other features that are announced as new, and the entries that lead there.
constexpr std::pair<std::string_view, int> kLeadTo[] = {
    {"Dun", LIMIT::EliteDungeons}, {"Dun", LIMIT::WonderLand}, {"Shop", LIMIT::FashionShop}, {"Job", LIMIT::JobHint}};
constexpr std::string_view kEffectTag = "mainUIEff";
constexpr int kTrayFade = 36;  // of the trays, on the left

// Reports a guide step as done; without a callback set, nothing happens.
void FunctionGuideDone() {
  if (Widget_Function::GuideDoneList.Done) Widget_Function::GuideDoneList.Done();
}
}  // namespace

void Widget_Function::Created() {
  menuGO = Child("menu");
  menuGO->SetActive(true);
  mSprites = UI::GetUIElement<Sprite>(object);
  m_mail = mSprites["Mail"]->object;
  m_placeTray = Child<Sprite>("menu/placeTray");
  m_giftTray = Child<Sprite>("menu/giftTray");
  Clicks({{"Function", &Widget_Function::OnToggleClick},
          {"Dun", &Widget_Function::OnDunClick},
          {"Job", &Widget_Function::OnJobClick},
          {"Arena", &Widget_Function::OnArenaClick},
          {"Shop", &Widget_Function::OnShopClick},
          {"Mount", &Widget_Function::OnMountClick},
          {"VIP", &Widget_Function::OnVIPClick},
          {"LuckyDraw", &Widget_Function::OnLuckyDrawClick},
          {"DiamondLuckyDraw", &Widget_Function::OnDiamondLuckyDrawClick},
          {"DiamondLuckyDrawNew", &Widget_Function::OnDiamondLuckyDrawClick},
          {"BonusTreasure", &Widget_Function::OnBonusTreasureClick},
          {"RedPackWall", &Widget_Function::OnRedPackWallClick}});
  // Each key in the table must be the key of a sprite of this widget. The handler keeps a pointer
  // to the screen's name, which is a literal and so outlives it.
  for (auto& [key, screen] : kScreens)
    Listen(mSprites[key]).click = Bind(this, [screen](Ptr<Object>) { ShowScreen(screen); });
  Listen(mSprites["Discount"]).click = Bind(this, [](Ptr<Object>) { GameManager::ShowDiscountPanel(); });

  Show("GoddessPool", false);
  Show("Discount", false);
  // Comes after the two entries are hidden, because only active ones are counted.
  Arrange();
  for (auto path : {"menu/Money/Sprite_Recharge/eff_ui_meirichongzhi", "menu/grid1/Sprite_GoddessPool/eff_ui_xuyuanchi",
                    "menu/grid1/Sprite_ChristmasActivity/UI_effect_shengdanxianli"})
    if (auto effect = object->Find(path)) UIAdapterUtil::SetParticleEffectAdapter(effect);
  for (auto& key : kSeasonal) UI::CheckSprite(mSprites[key]);
}
void Widget_Function::Enabled() {
  GoddessPool::CheckVisible();
  CheckChristmasActivity();
  CheckRecharge();
}

// --- which entries are there

bool Widget_Function::Shown(std::string_view key) const { return mSprites[key]->object->Active(); }
void Widget_Function::Show(std::string_view key, bool shown) { mSprites[key]->object->SetActive(shown); }

static int ShownBelow(const Object& group) {
  return static_cast<int>(std::ranges::count_if(group.Children(), [](Object* entry) { return entry->Active(); }));
}

// The groups of the first line follow each other, and each line's tray is as long as the line.
void Widget_Function::Arrange() {
  // Lines grow to the left when cellWidth is negative, and the subtraction then makes the tray
  // longer: with -80 and three entries it is 36 + 240 = 276 wide. LeftEdge takes the same 36 off
  // again.
  auto places = Child<Grid>("menu/grid");
  const float step = places->cellWidth;
  auto fitTray = [&](const Ref<Sprite>& tray, int entries) {
    tray->SetEnabled(entries > 0);
    tray->SetWidth(kTrayFade - entries * static_cast<int>(step));
  };
  places->Reposition();
  fitTray(m_placeTray, ShownBelow(*places->object));

  const Vector3 first = mSprites["welfare"]->object->LocalPosition();
  // Counts the places already taken in the line. With the welfare entry there and two shown under
  // Money, Money starts one step from the first place and grid1 three steps from it; without
  // welfare, Money moves up to the first place.
  int gifts = Shown("welfare");
  for (auto path : {"menu/Money", "menu/grid1"}) {
    auto group = Child<Grid>(path);
    group->object->SetLocalPosition(first + Vector3(step * static_cast<float>(gifts), 0, 0));
    group->Reposition();
    gifts += ShownBelow(*group->object);
  }
  fitTray(m_giftTray, gifts);
}

void Widget_Function::OnInvalidate() {
  // Entries come before dots, because AnyRedDot passes over hidden entries.
  UpdateMenuItems();
  RedDotInvalidate();
}
void Widget_Function::UpdateMenuItems() {
  // The table also sets Mount and Recharge, on which UpdateGiftMount and CheckRecharge have the
  // last word; they must run after this loop or it would overwrite their choice. The Arrange at
  // the end is needed because the loop itself moves nothing.
  for (auto& [key, limit] : kLimits) Show(key, Verification::Verify(limit));
  UpdateGiftMount();
  UpdateLuckyDraw();
  UpdateMountActivity();
  UpdateDiamondLuckyDraw();
  CheckChristmasActivity();
  CheckRecharge();
  UpdateRedPackWall();
  Arrange();
}

void Widget_Function::CheckRecharge() {
  // One of the two recharge entries is shown and the other hidden, so they never stand in the line
  // together.
  const bool isNew = GiftPacks::IsNewRechargeMode();
  Show("RechargeNew", isNew);
  Show("Recharge", !isNew);
  Arrange();
}
void Widget_Function::CheckChristmasActivity() {
  const bool open = Verification::Verify(LIMIT::Holiday);
  Show("ChristmasActivity", open && GameManager::ChristmasActivityCheck());
  // The line closes up only two frames later. Until then the neighbours keep their places, so a
  // caller that needs them right now has to call Arrange itself.
  After(2 * Time::Frame(), Bind(this, &Widget_Function::Arrange));
}
void Widget_Function::CheckDiscount() {
  Show("Discount", Verification::Verify(LIMIT::Discount) && GameManager::IsDiscountEnable());
  After(2 * Time::Frame(), Bind(this, &Widget_Function::Arrange));
}
void Widget_Function::CheckStronger() {
  Show("Stronger", Verification::Verify(LIMIT::Stronger));
  Arrange();
}
void Widget_Function::UpdateMountActivity() { ShowInLine("MountActivity", MountActivityManager::CheckTime()); }
void Widget_Function::UpdateRedPackWall() {
  // SetRedPackWallType stands first and so runs on every update. If it returns -1, the entry is
  // hidden and neither the limit nor the time is asked.
  ShowInLine("RedPackWall", RedPackManager::SetRedPackWallType() != -1 && Verification::Verify(LIMIT::RedPacketWall) &&
                                RedPackManager::CheckTime());
}
void Widget_Function::ShowBonusTreasure(bool isVisible) {
  Show("BonusTreasure", isVisible);
  Arrange();
}

void Widget_Function::ShowInLine(std::string_view key, bool wanted) {
  // Without a change there is no Arrange, which makes repeated updates cheap.
  if (Shown(key) == wanted) return;
  Show(key, wanted);
  Arrange();
}
void Widget_Function::UpdateLuckyDraw() {
  Row draw = LuckDraw::Inst().LuckDrawData();
  // Without a row the entry goes; without a player, below, it stays as it was, since the level
  // can't be compared.
  if (!draw) return ShowInLine("LuckyDraw", false);
  auto player = PLAYER::CurrentActor();
  if (!player) return;
  // Either the VIP level or the player's level is enough. With limits of 3 and 40, a player at
  // level 45 without VIP gets in here, but would not get into the diamond draw, which asks for
  // both.
  const bool allowed = VIPManager::VIPLevel >= draw.GetInt("VIPLimit") || player->Level() >= draw.GetInt("LevelLimit");
  ShowInLine("LuckyDraw", LuckDraw::Inst().IsOpen() && allowed);
}
void Widget_Function::UpdateDiamondLuckyDraw() {
  const bool isNew = LuckyDrawNew::Inst().IsDiamondOpen();
  const std::string_view key = isNew ? "DiamondLuckyDrawNew" : "DiamondLuckyDraw";
  // The entry of the other kind is hidden first, so at most one of the two diamond entries shows,
  // even if this method returns early.
  ShowInLine(isNew ? "DiamondLuckyDraw" : "DiamondLuckyDrawNew", false);
  Row draw = isNew ? LuckyDrawNew::Inst().DiamondLuckDrawData() : LuckDraw::Inst().DiamondLuckDrawData();
  if (!draw) return ShowInLine(key, false);
  auto player = PLAYER::CurrentActor();
  if (!player) return;
  const bool allowed =
      VIPManager::VIPLevel >= draw.GetInt("DiamondVIPLimit") && player->Level() >= draw.GetInt("DiamondLevelLimit");
  // isNew already says that the new draw is open, so only the old one is asked here.
  ShowInLine(key, (isNew || LuckDraw::Inst().IsDiamondOpen()) && allowed);
}

// A mount is promised first, then it can be taken; then a pet likewise.
void Widget_Function::UpdateGiftMount() {
  using PLAYER::GiftMountMode;
  const GiftMountMode mount = PLAYER::GiftMountGot, pet = PLAYER::GiftPetGot;
  const bool open = Verification::Verify(LIMIT::GiftMount) || Verification::Verify(LIMIT::GiftPet);
  // One met limit is enough to open the entry, but it goes only when both gifts are Got. With the
  // mount Got and the pet at Lock it stays and shows main_btn_box; the pet decides the picture
  // only once the mount is neither Lock nor Unlock.
  const bool shown = open && !(mount == GiftMountMode::Got && pet == GiftMountMode::Got);
  Show("Mount", shown);
  if (shown)
    Child<Sprite>("menu/grid/Sprite_Mount/tip")
        ->SetSpriteName(mount == GiftMountMode::Lock     ? "main_img_xyzq"
                        : mount == GiftMountMode::Unlock ? "main_img_djlq"
                        : pet == GiftMountMode::Lock     ? "main_btn_box"
                                                         : "main_btn_box1");
  Arrange();
}
void Widget_Function::OnMountClick() {
  using PLAYER::GiftMountMode;
  const GiftMountMode mount = PLAYER::GiftMountGot, pet = PLAYER::GiftPetGot;
  // The mount at Lock comes first, whatever the pet's state. One request serves both gifts as soon
  // as either is at Unlock, and with both Got a click does nothing.
  if (mount == GiftMountMode::Lock) {
    auto preview = UI::GetPanel<Panel_PetPreviewNew>();
    preview->Init(PLAYER::GiftMount(), false, false, false);
    preview->GiftMountMode = Panel_PetPreviewNew::GiftToEarn;
    preview->SetVisible(true, true);
  } else if (mount == GiftMountMode::Unlock || pet == GiftMountMode::Unlock) {
    NET::GAME_REQ::Request_GetMount();
  } else if (pet == GiftMountMode::Lock) {
    auto& tables = DataListManager::inst;
    Row card = ItemRow(tables.GetData("PetConfig", 1).GetInt("LegendPets"));
    UI::SetVisiblePanel<Panel_ItemDetail>(true)->Init(Make<Share::CardInfo>(card), {-20, 265, 0}, nullptr);
  }
}

void Widget_Function::ShowGoddessPool(TimeSpan ts) {
  Show("GoddessPool", true);
  After(2 * Time::Frame(), Bind(this, &Widget_Function::Arrange));
  auto timer = Child<Countdown>("menu/grid1/Sprite_GoddessPool/Label_GoddessTimer");
  // An earlier countdown is ended in any case: the new one starts over from ts, and if none is to
  // run, the old one must not go on under the caption.
  timer->End();
  // The caption stays if NeedStartTimer answers true or if no time is left.
  const bool counts = !GoddessPool::NeedStartTimer() && ts.TotalSeconds() > 0;
  ShowGoddessTimer(counts);
  if (counts) timer->Begin(ts.TotalSeconds(), {.finished = Bind(this, &Widget_Function::GoddessTimeUp)});
}
// The timer replaces the caption.
void Widget_Function::ShowGoddessTimer(bool shown) {
  Child("menu/grid1/Sprite_GoddessPool/caption")->SetActive(!shown);
  if (!shown) Child<Label>("menu/grid1/Sprite_GoddessPool/Label_GoddessTimer")->SetText("");
}
void Widget_Function::GoddessTimeUp() {
  ShowGoddessTimer(false);
  // The entry isn't hidden here; the pool is asked again whether it should be seen.
  GoddessPool::CheckVisible();
}
void Widget_Function::HideGoddessPool() {
  Show("GoddessPool", false);
  After(2 * Time::Frame(), Bind(this, &Widget_Function::Arrange));
}
void Widget_Function::SetShopTip(float minDiscount) {
  auto tip = Child<ListItem_ShopTip>("menu/grid/Sprite_Shop/ListItem_ShopTip");
  // The fraction is cut off, not rounded: 12.9 becomes "12".
  tip->SetParam(std::to_string(static_cast<int>(minDiscount)));
}

// --- red dots

void Widget_Function::SetRed(std::string_view key, bool on) {
  // The entry must have a child named "event" that carries a Sprite.
  mSprites[key]->object->Find("event")->Get<Sprite>()->SetEnabled(on);
}
void Widget_Function::SetItemRed(std::string_view str, bool enable) {
  // Takes a path below the menu, unlike SetRed, which takes the key of a sprite.
  Child<Sprite>("menu/" + std::string(str) + "/event")->SetEnabled(enable);
}
void Widget_Function::SetHideRed(bool enable) { SetRed("Function", enable); }
void Widget_Function::HideEmailRedDot() { SetRed("Mail", false); }
void Widget_Function::CheckRedDot() { SetRed("GoddessPool", GoddessPool::ShowRedDot()); }

static bool AnyRedDot(const Object& menu) {
  for (Object* child : menu.Children()) {
    // An inactive child is skipped with all that lies below it, so the dot of a hidden entry
    // doesn't count. The search goes down through all levels and ends at the first enabled dot.
    if (!child->Active()) continue;
    auto dot = child->name == "event" ? child->Get<Sprite>() : nullptr;
    if ((dot && dot->IsEnabled()) || AnyRedDot(*child)) return true;
  }
  return false;
}
void Widget_Function::RedDotInvalidate() {
  // Folded, the one button speaks for all.
  SetHideRed(!isMenuVisible && AnyRedDot(*menuGO));
  // Mail and Job are brought up to date only while the menu is unfolded; OnToggleClick calls this
  // method again when it unfolds.
  if (!isMenuVisible) return;

  const bool reads = UI::IsPanelVisible("Panel_Email");
  const std::string unread = reads ? "" : EmailManager::UnreadCnt();
  const bool hasMail = !reads && (EmailManager::isHaveRedPoint || !unread.empty());
  // The mail entry exists only while there is news. With its screen open the entry is left as it
  // is, and just the dot and the number go; otherwise an unread text of "3" shows the entry, the
  // dot and the 3.
  if (!reads) Show("Mail", hasMail);
  SetRed("Mail", hasMail);
  mSprites["Mail"]->object->Find("Label")->Get<Label>()->SetText(unread);

  const bool canRise = !UI::IsPanelVisible("Panel_JobChangingNew") && Verification::Verify(LIMIT::JobHint) &&
                       PLAYER::CheckJobConditionPassed();
  // The job's picture is changed only when the entry is about to be shown.
  if (canRise) mSprites["Job"]->SetSpriteName(PLAYER::OwnJob().GetString("Icon"));
  Show("Job", canRise);
  SetRed("Job", canRise);
}

// --- folding, and the place

void Widget_Function::OnToggleClick() {
  isMenuVisible = !isMenuVisible;
  // isMenuVisible is already the new state here, while the menu itself is switched afterwards:
  // when folding, the dots are read from a menu that is still active; when unfolding, they are set
  // before it appears.
  RedDotInvalidate();
  menuGO->SetActive(isMenuVisible);
  mSprites["Function"]->object->SetLocalEuler({0, 0, isMenuVisible ? 0.0f : 180.0f});
}
void Widget_Function::SetVisible(bool isVisible) {
  // The object stays active and only turns transparent, which is why IsSeen checks the alpha as
  // well. The tagged effects are switched one by one.
  object->Get<Widget>()->SetAlpha(isVisible ? 1 : 0);
  for (auto& effect : VekUtil::GetChildrenWithTag(object, kEffectTag, true)) effect->SetActive(isVisible);
}
float Widget_Function::LeftEdge() const {
  const float corner = object->LocalPosition().x;
  if (!IsSeen() || !isMenuVisible) return corner;
  const auto reach = [](const Sprite& tray) {
    return tray.object->LocalPosition().x - static_cast<float>(tray.Width() - kTrayFade);
  };
  // The longer line decides. With the corner at 600, a tray at -100 and 276 wide reaches -100 -
  // 240 = -340, so the edge is at 260. Folded or unseen, the corner itself is the edge.
  return corner + std::min(reach(*m_placeTray), reach(*m_giftTray));
}
bool Widget_Function::IsSeen() const { return object->Active() && object->Get<Widget>()->Alpha() > 0; }

void Widget_Function::UpdateJobPos(float leftEdge) {
  constexpr float kBesideThePlayer = 320;
  auto place = menuGO->Find("besidePlayer");
  // leftEdge is in the coordinates in which this widget is placed, so its own x is taken off: with
  // an edge of -640 and the widget at 600 the place gets -640 + 320 - 600 = -920. The height
  // stays.
  place->SetLocalPosition({leftEdge + kBesideThePlayer - object->LocalPosition().x, place->LocalPosition().y, 0});
}
bool Widget_Function::ShowsMail() const { return IsSeen() && isMenuVisible && m_mail->Active(); }
// The place comes in the same coordinates as the widget's own position, so that is subtracted.
void Widget_Function::PlaceMail(const Vector3& place) { m_mail->SetLocalPosition(place - object->LocalPosition()); }

std::optional<Vector3> Widget_Function::PlaceOfFeature(int limit) const {
  if (limit == LIMIT::WorldMap) return object->ToWorld({-108, -100, 0});  // the small map leads there
  std::string_view key;
  // The search doesn't stop at a hit, so the last one wins: LIMIT::Recharge stands twice in
  // kLimits and leads to VIP, not to Recharge.
  for (auto entries : {std::span<const std::pair<std::string_view, int>>(kLimits), {kLeadTo}})
    for (auto& [name, row] : entries)
      if (row == limit) key = name;
  if (key.empty()) return {};
  Ptr<Object> entry = mSprites[key]->object;
  auto line = entry->Parent()->Get<Grid>();
  // An entry outside a grid has a fixed place, which can be taken as it is.
  if (!line) return entry->Position();
  // Computed, as the entry may not be there yet.
  float x = 0;
  // Only active entries before this one take up room: two of them with a cellWidth of -80 give x =
  // -160. The entry itself may be inactive.
  for (Object* before : line->object->Children()) {
    if (before == entry.Get()) break;
    if (before->Active()) x += line->cellWidth;
  }
  return line->object->ToWorld({x, 0, 0});
}

// --- clicks

void Widget_Function::OnDunClick() {
  // Popups close even if the click is then refused. The guide's step counts as done only when the
  // screen opens, unlike in OnArenaClick.
  UI::ClosePopupAll();
  if (PLAYER::IsInDungeonMode()) return UI::FloatingBox("Can't enter other battle in Dungeon");
  if (PLAYER::CurrentActor()->isTransformer) return UI::FloatingMessage("Dun_isTransformer");
  ShowScreen("Panel_Battle");
  FunctionGuideDone();
}
void Widget_Function::OnJobClick() {
  ShowScreen("Panel_JobChangingNew");
  FunctionGuideDone();
}
void Widget_Function::OnArenaClick() {
  FunctionGuideDone();  // even in a team, where the guide could never go on
  if (TeamManager::InTeam()) return UI::FloatingMessage("TeamLeaveDungeon");
  // Comes after the team check, so a refused click doesn't interrupt the hunt.
  PLAYER::StopAutoHunt();
  PLAYER::CheckEnableJJC();
}
void Widget_Function::OnShopClick() {
  UI::GetPanel<Panel_ShopSystem>()->Init(SHOP::Items);
  UI::SetVisiblePanel<Panel_ShopSystem>(true);
}
void Widget_Function::OnVIPClick() { UI::OfferDiamonds(); }
void Widget_Function::OnLuckyDrawClick() { Turntable::RequestRewardsList(1); }
// Serves both the old and the new diamond entry, so the two send the same request.
void Widget_Function::OnDiamondLuckyDrawClick() { Turntable::RequestRewardsList(3); }
void Widget_Function::OnBonusTreasureClick() {
  BonusTreasure::Update();
  ShowScreen("Panel_BonusTreasure");
}
void Widget_Function::OnRedPackWallClick() { UI::SetVisiblePanel<Panel_RedPackWall>(true); }
void Widget_Function::OnFriendsClick() {
  ShowScreen("Panel_Friends");
  SetRed("Friends", false);
}
void Widget_Function::OnOptionClick() { ShowScreen("Panel_QuitToBarrack"); }
