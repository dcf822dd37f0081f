/*
 * Lists the activities a player can take part in and starts the one that is clicked. The
 * Activities table drives it all: the panel makes one row for each entry, and a row keeps only its
 * index into the table. A click checks the entry's limit and then calls its go function, which
 * opens a screen, sends a request or teleports, in some cases after a yes or no question. A new
 * activity therefore needs just a new entry, plus a function if none of these fits.
 */
#include "features/dungeons/panel_enter_world_map.h"

#include "actors/actor.h"
#include "app/screens.h"
#include "base/number.h"
#include "config/color.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/arena/pvp_exp_manager.h"
#include "features/camps/camp_battle_manager.h"
#include "features/camps/panel_camp.h"
#include "features/dungeons/dungeon_store.h"
#include "features/family/family_party.h"
#include "features/quests/battle_assist_manager.h"
#include "features/quests/panel_quest_detail.h"
#include "net/requests/dungeons.h"
#include "net/requests/family.h"
#include "player/actor_info.h"
#include "player/card_info.h"
#include "player/function_router.h"
#include "player/inventory.h"
#include "player/limit_id.h"
#include "player/player.h"
#include "player/verification.h"
#include "scene/map_manager.h"
#include "ui/list.h"
#include "ui/message_box.h"
#include "ui/notices.h"
#include "ui/ui.h"

COMPONENT(Panel_EnterWorldMap)
COMPONENT(ListItem_WorldMapEntry)

namespace {

// --- what the buttons do

void Confirm(std::string_view question, void (*go)()) {
  // The pointer is captured by value because the answer comes after Confirm has returned. Any
  // answer but yes does nothing.
  auto answer = [go](bool isYes) {
    if (isYes) go();
  };
  UI::MessageBoxInfo1(TEXT::MESSAGE(question), "MESSAGE_YES", "MESSAGE_NO", false, "UI_Overstory",
                      Bind(UI::GetPanel<Panel_EnterWorldMap>().Get(), answer));
}

void EnterOnHook() {
  auto& dungeons = PLAYER::DungeonsOf(DEF_DUNGEON::OnHook);
  // Without a dungeon of this kind there is no key to send, so nothing happens.
  if (dungeons.Empty()) return;
  NET::GAME_REQ::Request_EnterDungeon(dungeons.EntryAt(0).key, PLAYER::current_character_uid,
                                      PKS_CZ_ENTER_DUNGEON::DungeonIdType::Dungeon);
  // Hides the activity panel at once, without waiting for an answer to the request.
  ShowScreen("Panel_Activity", false);
}
void EnterExperienceMap() {
  auto ticket = PLAYER::GetCardByID(PVPExpManager::TicketId());
  // A missing card and an empty pile count as the same. The ticket is checked before the level, so
  // a player who lacks both is told about the ticket.
  if (!ticket || ticket->pileNum == 0) return UI::FloatingMessage("PVPExpTicketNotEnough");
  const int map = PVPExpManager::GetSuitableMapId(PLAYER::CurrentActorInfo()->level);
  // -1 means that no map suits the player's level. It must be caught here, before it is used as a
  // map to teleport to.
  if (map == -1) return UI::FloatingMessage("PVPEnterLimit");
  MapManager::Teleport(map);
  UI::SetVisiblePanel<Panel_EnterWorldMap>(false);
}
void EnterCampBattle() {
  if (!CampBattleManager::CanEnterWorldMap(PLAYER::CurrentActor().Get())) return;
  MapManager::Teleport(DEF_PVP::ZONE2);
  // Set only when the player really goes; a refusal above leaves the flag as it was.
  BattleAssistManager::AutoNPCInPVP2 = true;
}
void EnterFamilyParty() {
  // Outside the hours of the party the player is shown its start time instead.
  if (GameManager::CanJoinFamilyParty()) NET::GAME_REQ::Request_EnterFamilyBar();
  else UI::FloatingBox(GameManager::GetFamilyPartyStartTime());
}
void OpenCamp() {
  // The tab is set before the panel is shown, so that it opens on that one.
  UI::GetPanel<Panel_Camp>()->Init(Panel_Camp::WeddingTab);
  UI::SetVisiblePanel<Panel_Camp>(true);
}
// The id is a template argument, not a parameter, so that each instance is a plain function
// without arguments and fits Activity::go.
template <FUNCTION::Id function>
void Open() {
  // OpenPanel can return nothing, hence the check. The handler does nothing but isn't empty: a
  // screen such as Panel_DungeonStage fills an empty one with its own way back.
  if (auto screen = PLAYER::OpenPanel(function)) screen->OnCloseEvent = [] {};  // the map waits behind that screen
}

// The order here is the order on the screen. Entries may share a limit, as the two with
// CampBattles do, and then open together. Since go is a plain function pointer, a lambda in the
// table can't capture anything.
constexpr struct Activity {
  int limit;  // the row of "Limit" that opens it
  const char *name, *picture;
  void (*go)();
} Activities[] = {
    {LIMIT::Arena, "MenuArena", "arena", Open<FUNCTION::Arena>},
    {LIMIT::GoldDungeon, "DungeonGold", "gold", Open<FUNCTION::GoldDungeon>},
    {LIMIT::ExpDungeon, "DungeonExp", "meadow", Open<FUNCTION::ExpDungeon>},
    {LIMIT::TreasureDungeon, "DungeonTreasure", "treasure", Open<FUNCTION::TreasureDungeon>},
    {LIMIT::CampDailies, "5108", "quests", Panel_QuestDetail::ShowQueslPanel},
    {LIMIT::WonderLand, "WonderLand", "wonderland", Open<FUNCTION::WonderLand>},
    {LIMIT::TeamEquipment, "ZDFBZB", "moonwood", Open<FUNCTION::TeamEquipment>},
    {LIMIT::TeamMaterials, "ZDFBCL", "well", Open<FUNCTION::TeamMaterials>},
    {LIMIT::OfflineDungeon, "5002", "hunt", [] { Confirm("JYDXEnter", EnterOnHook); }},
    {LIMIT::Wedding, "4841", "wedding", OpenCamp},
    {LIMIT::ExperienceMaps, "JDMG", "ruins", [] { Confirm("PVPEnter", EnterExperienceMap); }},
    {LIMIT::TeamJewels, "ZDFBBS", "furnace", Open<FUNCTION::TeamJewels>},
    {LIMIT::FamilyParty, "JZJH", "party", EnterFamilyParty},
    {LIMIT::CampBattles, "RYZZ", "honour", [] { ShowScreen("Panel_HonorBattle"); }},
    {LIMIT::CampBattles, "5004", "camps", [] { Confirm("ZYFBEnter", EnterCampBattle); }},
    {LIMIT::FamilyDungeon, "JZFB", "family", Open<FUNCTION::FamilyDungeon>},
    {LIMIT::Tower, "NSYZ", "tower", Open<FUNCTION::Tower>},
};

}  // namespace

void ListItem_WorldMapEntry::Init(int index) {
  m_index = index;
  auto& activity = Activities[index];
  // A closed entry is grey, half transparent and locked, but it stays in the list and can be
  // clicked, which tells the player the level it needs.
  const bool open = Verification::Verify(activity.limit);
  const Color& colour = open ? COLOR::WhiteColor : COLOR::EffColor_Gray1;
  Child<Sprite>("Sprite_Icon")->SetSpriteName(activity.picture);
  Child<Sprite>("Sprite_Icon")->SetColour(colour.WithAlpha(open ? 1 : 0.5f));
  Child("Lock")->SetActive(!open);
  Child<Label>("Label_Name")->SetText(TEXT::LABEL(activity.name));
  Child<Label>("Label_Name")->SetColour(open ? COLOR::LabelColor : COLOR::EffColor_Gray1);
  Child<Label>("Label_Level")->SetText(ToText(Verification::GetLimitLevel(activity.limit)) + TEXT::LABEL("4365"));
  Clicks({{"Bg", &ListItem_WorldMapEntry::OnClick}});
}
void ListItem_WorldMapEntry::OnClick() {
  auto& activity = Activities[m_index];
  // Checked again and not remembered from Init, because the player's level may have changed since
  // the row was drawn.
  if (Verification::Verify(activity.limit)) return activity.go();
  UI::FloatingBox(ToText(Verification::GetLimitLevel(activity.limit)) + TEXT::LABEL("LevelOpen"));
}

void Panel_EnterWorldMap::OnAwake() {
  UI::AddPanel(this);
  EnableFade(0.25f, 0.25f);
}
void Panel_EnterWorldMap::OnInvalidate() {
  // The panel's OnOpen invalidates it, so the locks are worked out anew at each opening.
  FillList<ListItem_WorldMapEntry>(Child("ScrollView/Grid"), static_cast<int>(std::size(Activities)),
                                   [](auto& row, int i) { row.Init(i); });
}
