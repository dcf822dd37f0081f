/*
 * Runs the stable screen: a ring of cards for the player's mounts, filtered by type, a preview of
 * the front one, and the pet tree that takes the place of both. ApplyFilter builds curTypeDataList
 * and gives its count to the ring, which gets its faces from FillCard and reports through settled.
 * UpdateCurPetDescription then redraws texts, countdown and figure for the mount in Centre. Ring
 * items are indices into that list, so the list must be replaced before the count. Riding is only
 * previewed, while calling a mount sends requests.
 */
#include "features/mounts/panel_mount.h"

#include "base/format.h"
#include "base/number.h"
#include "config/data_list_manager.h"
#include "config/text.h"
#include "engine/controls/events.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "features/equipment/jewels.h"
#include "features/mounts/card_face.h"
#include "features/mounts/card_ring.h"
#include "features/mounts/gift_mount.h"
#include "features/mounts/mount_list.h"
#include "features/mounts/mount_preview.h"
#include "features/mounts/pet_info.h"
#include "features/pet_tree/panel_pet_tree.h"
#include "features/pet_tree/pet_tree.h"
#include "net/requests/mounts.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "scene/sound.h"
#include "ui/list.h"
#include "ui/notices.h"
#include "ui/ui.h"
#include "ui/usable.h"

COMPONENT(Panel_Mount, WakemainPanel)
COMPONENT(ListItem_MountType)

GuideCallBackWrapper Panel_Mount::GuideDoneList;

static bool IsInUse(const Share::PetInfo& mount) {
  auto me = PLAYER::CurrentActorInfo();
  // The ridden mount is known by its ID, the fighting ones by their uid, so both have to be
  // compared.
  return me && (mount.ID() == me->mountId || me->fightMountIDList.Contains(mount.Pet_uid));
}
static std::string TimeToWait(std::int64_t seconds) {
  // A time already past shows as zero. 3725 seconds become 1 hour, 2 minutes and 5 seconds.
  seconds = std::max<std::int64_t>(seconds, 0);
  return Format("{0}小时{1}分钟{2}秒", seconds / 3600, seconds / 60 % 60, seconds % 60);
}

void Panel_Mount::OnAwake() {
  UI::AddPanel(this);
  showsMoney = true;
  mainPanel = Child("Panel_Main");
  topLabels = UI::GetUIElement<Label>(mainPanel);
  preViewModel = Child<MountPreview>("Panel_Main/MainModel");
  petTreePanel = Child<Panel_PetTree>("Panel_PetTree");
  petTreePanel->Init(this);
  cardListPanel = Child<CardRing>("Panel_Main/Panel_CardList");
  // Both callbacks are bound before OnOpen first gives the ring a count.
  cardListPanel->fill = Bind(this, &Panel_Mount::FillCard);
  cardListPanel->settled = Bind(this, [this] { UpdateCurPetDescription(true); });
  Listen(Child("Panel_Main/Sprite_LeftBtn")).click = Bind(cardListPanel.Get(), &CardRing::GoLeft);
  Listen(Child("Panel_Main/Sprite_RightBtn")).click = Bind(cardListPanel.Get(), &CardRing::GoRight);
  Clicks({{"Close", &Panel_Mount::OnButtonClose},
          {"RideBtn", &Panel_Mount::RideMountBtnOnClick},
          {"UseBtn", &Panel_Mount::CallMountBtnOnClick},
          {"TreeBtn", &Panel_Mount::OnTreeBtnClick}});
}

void Panel_Mount::Init() {
  // Key 0 stands for all mounts, so a row with TypeID 0 is skipped below; it would replace this
  // caption.
  OrderedMap<int, std::string> types{{0, TEXT::LABEL("ALLMOUNT")}};
  if (auto table = DataListManager::inst.GetDataList("PetType"))
    for (Row row : *table)
      if (row.GetInt("TypeID") != 0) types.Set(row.GetInt("TypeID"), row.GetString("TypeName"));
  FillList<ListItem_MountType>(Child("Panel_Main/MountTypesGrid"), types.Count(), [&](auto& tab, int i) {
    tab.OnInit(types.EntryAt(i).key, types.EntryAt(i).value, Bind(this, &Panel_Mount::ApplyFilter));
  });
}

void Panel_Mount::OnOpen() {
  Init();
  // Reset before WakemainPanel, whose Refresh filters by this value.
  curSelectedMountType = 0;
  WakemainPanel();
}

void Panel_Mount::OnClose() {
  preViewModel->Clear();
  petTreePanel->Close();
}

// --- the tree takes the place of the cards

void Panel_Mount::OnTreeBtnClick() {
  mainPanel->SetActive(false);
  Child<Label>("Label_Title")->SetText(TEXT::LABEL("PetTreeTitle"));
  petTreePanel->Open();
}
void Panel_Mount::WakemainPanel() {
  mainPanel->SetActive(true);
  Child<Label>("Label_Title")->SetText(TEXT::LABEL("MountStableTitle"));
  Refresh();
}

Callback<void()> Panel_Mount::PageNow() {
  // Null stands for the cards; for the tree the result is a callback that opens it again.
  if (!petTreePanel->IsActive()) return nullptr;
  return Bind(this, &Panel_Mount::OnTreeBtnClick);
}

void Panel_Mount::UpdatePetTree() { petTreePanel->Refresh(); }
void Panel_Mount::setPlayEff(bool playing) { petTreePanel->isPlayEff = playing; }
void Panel_Mount::UpdatePetTree_delay() {
  Start(SOUND::PlaySoundDelay("Sound/system/pet_get", 0.45f));
  After(1, Bind(this, [this] {
          // The flag is lowered first, so that the tree is redrawn with the effect already over.
          setPlayEff(false);
          UpdatePetTree();
        }));
}

// --- the cards

void Panel_Mount::Refresh() {
  Child("Panel_Main/Sprite_TreeBtn/Sprite_Event")->SetActive(PetTree::IsHaveRedPoint());
  ApplyFilter(curSelectedMountType);
}

void Panel_Mount::ApplyFilter(int type) {
  List<Shared<Share::PetInfo>> mounts;
  for (auto& mount : PLAYER::m_petInfo_list)
    if (type == 0 || mount->PetData.GetInt("TypeID") == type) mounts.push_back(mount);
  // An empty type falls back to the one still shown, since curSelectedMountType changes only
  // further down. If type 3 is chosen while 1 is shown, 1 is applied again; if 1 has become empty
  // too, it equals the current type and 0 follows. Type 0 is accepted even when empty, which ends
  // the recursion.
  if (mounts.empty() && type != 0) {
    UI::FloatingBox(TEXT::LABEL("Pet_TypeNotExist"));
    return ApplyFilter(type == curSelectedMountType ? 0 : curSelectedMountType);
  }
  auto inUse = std::ranges::find_if(mounts, [](auto& mount) { return IsInUse(*mount); });
  // Brings the first mount in use to the front and leaves the others in their order: A, B, C, D
  // with C in use become C, A, B, D.
  if (inUse != mounts.end()) std::rotate(mounts.begin(), inUse, inUse + 1);

  curSelectedMountType = type;
  curTypeDataList = std::move(mounts);
  ListItem_MountType::MarkAll(*Child("Panel_Main/MountTypesGrid"), type);
  cardListPanel->SetCount(curTypeDataList.Count());
  UpdateCurPetDescription(false);
}

void Panel_Mount::FillCard(Object& card, int item) {
  auto face = card.Get<CardFace>();
  if (item == CardRing::None) return face->ShowBack();
  auto& mount = *curTypeDataList[item];
  CardFace::Look look{PortraitOf(mount.IconName()), mount.Name(), mount.Quality() + 1, mount.StarCount()};
  for (auto& [id, value] : mount.Nature1)
    if (look.lines.size() < 3) look.lines.push_back(Format("{0} +{1}", PLAYER::GetPropCNNameByID(id), value));
  face->Show(look);
}

Shared<Share::PetInfo> Panel_Mount::Centre() const {
  // Null when the ring has no front card, as with an empty list, so callers have to check.
  return cardListPanel->Front() == CardRing::None ? nullptr : curTypeDataList[cardListPanel->Front()];
}

void Panel_Mount::UpdateCurPetDescription(bool afterMove) {
  // A countdown still running for the previous mount would go on writing into "EffDes".
  Stop("countdown");
  auto mount = Centre();
  Child("Panel_Main/OfMount")->SetActive(mount != nullptr);  // its name, and what can be done with it
  topLabels["Page"]->SetText(mount ? cardListPanel->PageText() : "");
  topLabels["PetName"]->SetText(mount ? mount->Name() : "");
  topLabels["PetDes"]->SetText(mount ? mount->Description() : TEXT::LABEL("MountStableEmpty"));
  topLabels["EffDes"]->SetText("");
  // Runs without a mount too, because SetMode then clears the old figure.
  SwitchMount();
  if (!mount) return;

  // The gift mount counts as open only once the ring has moved; right after filtering its waiting
  // time is still shown. Open mounts get a zero time, so CountDown writes the bonus at once.
  const bool open = mount->IsOpen() || (afterMove && mount->ID() == PLAYER::GiftMountID());
  // Whole percent only: 2550 gives 25.
  const int speed = mount->PetData.GetInt("EFF_MOVING_SPEED_RATIO") / 100;
  Start("countdown", CountDown(open ? TimeSpan{} : mount->OpenTime(),
                               Format("{0} [FAFF2B]+{1}%[-]", TEXT::LABEL("PetExtraDamage"), speed)));
}

Routine Panel_Mount::CountDown(TimeSpan left, std::string bonus) {
  // Three seconds show as 3, 2, 1, and then the bonus replaces them. Zero or less skips the loop.
  for (auto seconds = static_cast<std::int64_t>(left.TotalSeconds()); seconds > 0; --seconds) {
    topLabels["EffDes"]->SetText(Format(TEXT::MESSAGE("PetOpenTimeGet"), TimeToWait(seconds)));
    co_await Seconds(1);
  }
  topLabels["EffDes"]->SetText(bonus);
}

// --- the figure

void Panel_Mount::SwitchMount() {
  // A mount that fights counts as in use as well, so it is also shown with the rider first.
  if (auto mount = Centre(); mount && IsInUse(*mount)) UpdateRideMount();
  else PreviewMount();
}

// Captions, button colour and figure change together here, so that the buttons match the figure.
// Each button reads m_mode to decide whether its next click starts or ends something.
void Panel_Mount::SetMode(Mode mode) {
  m_mode = mode;
  topLabels["RideOrFight"]->SetText(TEXT::LABEL(mode == Mode::Rider ? "LEAVE" : "RIDE"));
  UI::SetGold(object->FindDeep("Sprite_RideBtn"), mode != Mode::Rider);
  topLabels["Call"]->SetText(TEXT::LABEL(mode == Mode::Beside ? "MountDismiss" : "MountCall"));
  auto mount = Centre();
  if (!mount) preViewModel->Clear();
  else if (mode == Mode::Rider) preViewModel->ShowRider(mount->ID());
  else if (mode == Mode::Beside) preViewModel->ShowBeside(mount->ID());
  else preViewModel->ShowMount(mount->ID());
  // The preview may keep a figure that already stands there, so the turn from a drag is undone
  // here in every case.
  preViewModel->object->SetLocalEuler({0, 180, 0});
}

// Only a preview: the server isn't told.
void Panel_Mount::RideMountBtnOnClick() {
  auto mount = Centre();
  if (!mount) return;
  PLAYER::SaveCurPlayerDir();
  // The gift mount can be tried before its time; others answer with the time left.
  if (mount->ID() != PLAYER::GiftMountID() && !mount->IsOpen()) {
    const auto left = static_cast<std::int64_t>(mount->OpenTime().TotalSeconds());
    return UI::FloatingBox(Format(TEXT::MESSAGE("PetOpenTimeError"), TimeToWait(left)));
  }
  // A second click ends the ride, and the guide step counts only when one starts.
  if (m_mode == Mode::Rider) return PreviewMount();
  GuideDoneList.Done();
  UpdateRideMount();
}

void Panel_Mount::CallMountBtnOnClick() {
  auto mount = Centre();
  if (!mount) return;
  PLAYER::SaveCurPlayerDir();
  auto me = PLAYER::CurrentActorInfo();
  // The mode on show decides between calling and dismissing, not the list of fighting mounts.
  const bool calls = m_mode != Mode::Beside;
  // Before a new mount is called, each one that fights now is sent away. A dismissal skips this
  // and concerns only the mount in front.
  if (calls && PLAYER::GetEquipPet_uid() != 0)
    for (auto uid : me->fightMountIDList) NET::GAME_REQ::Request_Pet(uid, false, me->uid);
  NET::GAME_REQ::Request_Pet(mount->Pet_uid, calls, me->uid);
  // The figure changes at once, without waiting for the server's answer.
  if (calls) UpdateFightMount();
  else PreviewMount();
}

// --- a tab

void ListItem_MountType::OnInit(int id, std::string_view name, Callback<void(int)> chosen) {
  myTypeID = id;
  m_chosen = std::move(chosen);
  // The tab has an "on" and an "off" part, so every label gets the name, whichever part Mark then
  // shows.
  for (auto& caption : object->AllBelow<Label>(true)) caption->SetText(name);
}
void ListItem_MountType::Mark(int chosenId) {
  Child("on")->SetActive(myTypeID == chosenId);
  Child("off")->SetActive(myTypeID != chosenId);
}
void ListItem_MountType::MarkAll(const Object& tabs, int chosenId) {
  // Marks every tab, not just the chosen one, so that the previous choice goes off.
  for (auto& tab : tabs.AllBelow<ListItem_MountType>(true)) tab->Mark(chosenId);
}
