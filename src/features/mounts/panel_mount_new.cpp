/*
 * Lists the mounts that the player may see and shows the chosen one in detail, with buttons to
 * ride, obtain or strengthen it. ChooseFirst rebuilds m_mounts and picks a row, OnTogValueChanged
 * makes it curMount, and OnInvalidate draws list and details from these two. A click on a row
 * takes the same path through OnTogValueChanged. SetCurMount only leaves a request in
 * specificMountID while the panel is hidden, and the next opening takes it up. Whether a mount is
 * ridden comes from two sources, the character's mountId and the mount's own IsRidden(), which
 * needn't change at the same moment.
 */
#include "features/mounts/panel_mount_new.h"

#include "base/format.h"
#include "base/number.h"
#include "config/text.h"
#include "engine/controls/scroll_view.h"
#include "engine/core/describe.h"
#include "engine/widgets/grid.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/equipment/jewels.h"
#include "features/mounts/mount_activation.h"
#include "features/mounts/mount_activity.h"
#include "features/mounts/mount_preview.h"
#include "features/mounts/panel_mount_level.h"
#include "features/mounts/pet_info.h"
#include "features/pet_tree/panel_pet_description.h"
#include "features/pet_tree/pet_tree.h"
#include "notify/red_event_manager.h"
#include "player/actor_info.h"
#include "player/limit_id.h"
#include "player/player.h"
#include "player/verification.h"
#include "ui/item_cell.h"
#include "ui/list.h"
#include "ui/notices.h"
#include "ui/ui.h"
#include "ui/usable.h"

COMPONENT(Panel_MountNew, OnCultureClick)
COMPONENT(ListItem_MountNew)

GuideCallBackWrapper Panel_MountNew::GuideDoneList;
// GuideDoneList has to be defined above this line: objects at namespace scope in one file are
// initialized in the order of their definitions, and this constructor is handed the list.
static const GuideKeys kKeysOfMounts(Panel_MountNew::GuideDoneList, "mountup_click");

void Panel_MountNew::OnAwake() {
  UI::AddPanel(this);
  showsMoney = true;
  mLabels = UI::GetUIElement<Label>(object);
  mSprites = UI::GetUIElement<Sprite>(object);
  grid = Child("Scroll View/Grid");
  mainModel = Child<MountPreview>("MainModel");
  Clicks({{"Exit", &Panel_MountNew::OnButtonClose},
          {"I", &Panel_MountNew::OnDetailBtnClick},
          {"GreenBtn", &Panel_MountNew::OnGreenBtnClick},
          {"RedBtn", &Panel_MountNew::OnRedBtnClick},
          {"Upgrade", &Panel_MountNew::OnUpgradeClick}});
}

void Panel_MountNew::OnOpen() {
  ShowModel(true);
  ChooseFirst();
}

void Panel_MountNew::OnClose() {
  mainModel->Clear();
  RedEventManager::Raise(RedEvent::Mount);
}

// The look of the player's character follows a ride in a message of its own.
void Panel_MountNew::OnUpdate() {
  // OnInvalidate stores the mountId that it has drawn, so one change leads to one redraw and not
  // to one in each update.
  if (auto me = PLAYER::CurrentActorInfo(); me && me->mountId != m_riddenShown) Invalidate();
}

void Panel_MountNew::SetCurMount(int id) {
  specificMountID = id;
  if (IsVisible()) ChooseFirst();
}
Callback<void()> Panel_MountNew::PageNow() {
  if (!curMount) return nullptr;
  // The callback keeps the ID and not the mount, so the choice is looked up anew in the list of
  // that later moment.
  return Bind(this, [this, id = curMount->ID()] { SetCurMount(id); });
}
void Panel_MountNew::ShowModel(bool isVisible) { mainModel->object->SetActive(isVisible); }

// --- the list

void Panel_MountNew::ChooseFirst() {
  constexpr int kRowsAbove = 4;
  m_mounts.clear();
  // A unique mount is listed only once it is owned, and the level is asked of owned mounts too:
  // with a RoleLv of 30, a player of level 29 doesn't see the mount in either case.
  for (auto& [id, mount] : PetTree::Pets)
    if ((mount->IsHave || !mount->IsUnique()) && mount->LevelCondition()) m_mounts.push_back(mount);
  // GetCurItem() answers 0 for an empty list as well, so the list is tested before it is indexed.
  // A null mount then leaves the detail part as it was.
  const int row = GetCurItem();
  OnTogValueChanged(m_mounts.empty() ? nullptr : m_mounts[row]);
  // Up to four rows stay visible above the chosen one: row 6 scrolls down by two rows, while rows
  // 0 to 4 don't scroll at all.
  DoSVPos(std::max(row - kRowsAbove, 0));
}

// The requested row, else that of the ridden mount, else the first.
int Panel_MountNew::GetCurItem() {
  // While a request is pending only its ID is compared and the ridden mount isn't considered.
  auto wanted = std::ranges::find_if(
      m_mounts, [&](auto& mount) { return specificMountID ? mount->ID() == *specificMountID : mount->IsRidden(); });
  if (wanted == m_mounts.end()) return 0;
  // The request is used up only when a row was found; one that isn't listed yet stays for a later
  // call.
  specificMountID.reset();
  return static_cast<int>(wanted - m_mounts.begin());
}

void Panel_MountNew::OnTogValueChanged(Shared<Share::PetInfo> mount) {
  curMount = std::move(mount);
  // The character remembers the mount only if it is being ridden; merely looking at another row
  // doesn't change lastMount.
  if (auto me = PLAYER::CurrentActorInfo(); me && curMount && curMount->IsRidden()) me->lastMount = curMount->ID();
  OnInvalidate();
}

void Panel_MountNew::DoSVPos(int row) {
  auto view = grid->GetAbove<ScrollView>();
  // MoveBy is relative, so the view has to go back to its start first, or the offsets of several
  // calls would add up.
  view->Reset();
  view->MoveBy({0, grid->Get<Grid>()->cellHeight * static_cast<float>(row)});
  view->Scroll(0);
}

void ListItem_MountNew::Init(Shared<Share::PetInfo> mount, bool isChosen) {
  petInfo = std::move(mount);
  Child("chosen")->SetActive(isChosen);
  Child("Sprite_Ridden")->SetActive(petInfo->IsRidden());
  auto slot = Child<ItemCell>("Slot");
  slot->Show({petInfo->AtlasName(), petInfo->IconName(), petInfo->Quality() + 1});
  slot->click = Bind(this, &ListItem_MountNew::Clicked);
  auto name = Child<Label>("Label_Name");
  name->SetText(petInfo->Name());
  name->SetColour(petInfo->QualityColor());

  std::string note = petInfo->IsHave ? TEXT::LABEL("Score") + " " + ToText(petInfo->Score()) : petInfo->ConditionStr();
  // ConditionStr() is empty for kinds of activation that have no text of their own, and these rows
  // fall back to the general note.
  if (note.empty()) note = TEXT::LABEL("NotGot");
  Child<Label>("Label_Desc")->SetText(note);
}

// --- the chosen mount

void Panel_MountNew::OnInvalidate() {
  FillList<ListItem_MountNew>(grid, m_mounts.Count(), [&](auto& row, int i) {
    // The mark goes to the row that holds the same object as curMount, which works because
    // curMount is taken from this list.
    row.Init(m_mounts[i], m_mounts[i] == curMount);
    row.chosen = Bind(this, &Panel_MountNew::OnTogValueChanged);
  });
  // This is stored before the early return. With an empty list OnUpdate would otherwise see a
  // difference each time and invalidate the panel again and again.
  if (auto me = PLAYER::CurrentActorInfo()) m_riddenShown = me->mountId;
  if (!curMount) return;

  // The model and the upgrade button go by the look of the character, while the ride button below
  // goes by IsRidden().
  const bool ridden = curMount->ID() == m_riddenShown;
  if (ridden) mainModel->ShowRider(curMount->ID());
  else mainModel->ShowMount(curMount->ID());
  mLabels["Name"]->SetText(curMount->Name());
  mLabels["Name"]->SetColour(curMount->QualityColor());
  mLabels["Detail1"]->SetText(curMount->Description());
  mLabels["Detail2"]->SetText(TEXT::LABEL("MountScore") + " " + ToText(curMount->Score()));
  mLabels["Detail2"]->SetColour(curMount->QualityColor());
  ShowAttributes();

  mSprites["Upgrade"]->object->SetActive(ridden);
  RefreshRedDot();
  mSprites["GreenBtn"]->object->SetActive(curMount->IsHave);
  mSprites["RedBtn"]->object->SetActive(!curMount->IsHave);
  mLabels["GreenBtn"]->SetText(TEXT::LABEL(curMount->IsRidden() ? "LEAVE" : "RIDE"));
  UI::SetGold(mSprites["GreenBtn"], !curMount->IsRidden());
  // Both lines are cleared first, so an owned mount keeps nothing from the offer of the one shown
  // before.
  mLabels["ActiveLimit1"]->SetText("");
  mLabels["ActiveLimit2"]->SetText("");
  if (!curMount->IsHave) ShowOffer();
}

void Panel_MountNew::RefreshRedDot() {
  Child("Sprite_Upgrade/redDot")
      ->SetActive((Verification::Verify(LIMIT::MountStrengthening) && PLAYER::MountCondition1()) ||
                  PLAYER::MountCondition2());
}

void Panel_MountNew::ShowAttributes() {
  // The fourth attribute is a ratio.
  auto fill = [&](const char* key, const OrderedMap<int, int>& attributes, int lines) {
    for (int i = 0; i < lines; ++i) {
      std::string name, value;
      if (i < attributes.Count()) {
        auto& [id, amount] = attributes.EntryAt(i);
        name = (i == 3 ? "[469E42]" : "[B39C91]") + PLAYER::GetPropCNNameByID(id) + "[-]";
        // The ratio is kept in hundredths of a per cent and cut to whole ones by the integer
        // division: 250 gives "+2%".
        value = i == 3 ? Format("+{0}%", amount / 100) : Format("+{0}", amount);
      }
      mLabels[key + ToText(i + 1)]->SetText(name);
      mLabels[key + ToText(i + 1) + "Value"]->SetText(value);
    }
  };
  // The line number is added to the key, so these are "Prop21" to "Prop24", with the immunity
  // below as "Prop25". Only this block has a fourth line; the other ends at "Prop13".
  fill("Prop2", curMount->Nature1, 4);
  fill("Prop1", curMount->Nature2, 3);

  const float own = curMount->ImmuneTime(), added = Share::PetInfo::ImmuneTimeExt();
  // The line appears as soon as either part is above zero, so stars alone are enough: 0 of its own
  // and 1.5 added show 1.5 seconds.
  const bool immune = own > 0 || added > 0;
  mLabels["Prop25"]->SetText(immune ? "[FC7C3C]" + TEXT::LABEL("MountImmune") + "[-]" : "");
  mLabels["Prop25Value"]->SetText(immune ? "+" + ToText(own + added) + TEXT::LABEL("Second") : "");
}

void Panel_MountNew::OnGreenBtnClick() {
  // The guide step counts as done only when ToggleRide reports success, not at the click itself.
  if (PLAYER::ToggleRide(*curMount)) GuideDoneList.Done();
}

void Panel_MountNew::OnUpgradeClick() {
  if (!Verification::Verify(LIMIT::MountStrengthening))
    return UI::FloatingBox(
        Format(TEXT::MESSAGE("MountLevelOpenLevel"), Verification::GetLimitLevel(LIMIT::MountStrengthening)));
  auto training = UI::GetPanel<Panel_MountLevel>();
  // petInfo has to be in place before the panel is shown, since its drawing stops without one.
  training->petInfo = curMount;
  training->SetVisible(true);
}

void Panel_MountNew::OnDetailBtnClick() {
  Child<Panel_PetDescription>("DetailPanel")->Open(TEXT::LABEL("MountHelpTitle"), TEXT::LABEL("MountHelpContent"));
}
void Panel_MountNew::OnCultureClick() { UI::FloatingMessage("Function_Closed"); }
