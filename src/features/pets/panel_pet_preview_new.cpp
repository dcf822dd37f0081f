/*
 * Presents one pet or mount large: as a gain, as the content of a chest, for the guide, or as what
 * pieces will make. Show stores the pet and the occasion and then opens the panel, and OnOpen
 * picks texts and figure by them. Only a gain is animated by DoPlayAnim, which blocks taps at
 * first and closes the panel at the end. GiftMountMode, set from outside, overrides some of these
 * choices for one opening.
 */
#include "features/pets/panel_pet_preview_new.h"

#include "base/format.h"
#include "config/color.h"
#include "config/data_list_manager.h"
#include "config/text.h"
#include "engine/controls/events.h"
#include "engine/core/describe.h"
#include "engine/core/tween.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/mounts/gift_mount.h"
#include "features/pets/panel_pet_box_res.h"
#include "features/pets/panel_pet_skill_detail_info.h"
#include "features/pets/pet_preview.h"
#include "features/pets/pet_widgets.h"
#include "scene/sound.h"
#include "ui/icons.h"
#include "ui/ui.h"

COMPONENT(Panel_PetPreviewNew)

// The first forms of the tree's mounts have the sub-type of a pet.
static bool IsForRiding(const PetInfoNew& pet) {
  // An id that counts as a pet but has no row in the "Pet" table is taken for a mount.
  return pet.IsMount() || (pet.IsPet() && !DataListManager::inst.GetData("Pet", pet.Id()));
}

void ShowPetPreview(int typeID) { Panel_PetPreviewNew::Show(Make<PetInfoNew>(typeID), {.isGuide = true}); }

void ShowRewardPet(int typeID) {
  auto pet = Make<PetInfoNew>(typeID);
  pet->PieceCount = -1;  // their number isn't known
  Panel_PetPreviewNew::Show(pet, {.isChest = !pet->IsPiece()});
}

void Panel_PetPreviewNew::Show(Shared<PetInfoNew> pet, Why why) {
  auto preview = UI::GetPanel<Panel_PetPreviewNew>();
  preview->Init(std::move(pet), why.isGet, why.isChest, why.isGuide);
  preview->SetVisible(true, true);
}

void Panel_PetPreviewNew::Init(Shared<PetInfoNew> pet, bool isGet, bool isChest, bool isGuide) {
  petInfo = std::move(pet);
  m_occasion = {isGet, isChest, isGuide};
}

void Panel_PetPreviewNew::OnAwake() {
  UI::AddPanel(this);
  mLabels = UI::GetUIElement<Label>(object);
  mSprites = UI::GetUIElement<Sprite>(object);
  mainModel = Child<PetFigure>("MainModel");
  Clicks({{"Mask", &Panel_PetPreviewNew::OnMaskClick}, {"OK", &Panel_PetPreviewNew::OnClickClose}});
  Listen(mSprites["SkillIcon"]).press = Bind(this, [this](Ptr<Object>, bool down) {
    Panel_PetSkillDetailInfo::OnPress(down, petInfo->skillId1(), {0, -80});
  });
}

void Panel_PetPreviewNew::OnOpen() {
  if (!petInfo) return;
  // If the panel is opened again while an earlier gain still plays, that routine would close the
  // new preview when its 5 s are over.
  StopAll();
  SOUND::PlaySound("Sound/system/skill_window_close");
  const PetInfoNew& pet = *petInfo;

  // Pieces show the pet that they make.
  const bool isOwn =
      m_occasion.isChest || (m_occasion.isGuide && !m_occasion.isGet) || (GiftMountMode != NoGift && pet.IsPet());
  mLabels["Name"]->SetText(isOwn || IsForRiding(pet) ? pet.Name_CN() : pet.NextQualityName());
  mLabels["Name"]->SetColour(IsForRiding(pet) ? COLOR::LabelColor : pet.QualityColor());
  mLabels["Score"]->SetText(
      Format("{0}  {1}", TEXT::LABEL("BattlePower"), isOwn ? pet.Score() : pet.NextQualityScore()));
  mLabels["Prompt"]->SetText(Prompt());
  mSprites["Type"]->SetSpriteName(IsForRiding(pet) ? "" : pet.TypeIcon());
  // The title is faded rather than switched off, and it shows for a gift received or an ordinary
  // gain.
  mSprites["Title"]->SetAlpha(GiftMountMode == GiftReceived || (GiftMountMode == NoGift && m_occasion.isGet) ? 1 : 0);
  Child("Strength")->SetActive(!IsForRiding(pet));
  ShowPetSkillIcon(mSprites["SkillIcon"], pet.skillId1());

  mainModel->Clear();
  mainModel->Show(pet.Id());
  if (IsForRiding(pet) && mainModel->petObj) mainModel->petObj->SetLocalEuler({0, 60, 0});  // best seen from the side
  object->SetLocalPosition({0, 630, 0});
  Tween::Position(object, 0.3f, {});
  // For a gain, taps on the mask are ignored until DoPlayAnim clears this; other previews can be
  // closed at once.
  m_isEntering = m_occasion.isGet;
  if (m_occasion.isGet) Start(DoPlayAnim());
  // The mode holds for one opening only. It is reset last because the name, the title and Prompt
  // have read it above; left set, it would change the next preview.
  GiftMountMode = NoGift;
}

// The first case that fits wins, so a gift or a gain hides the texts for chest and guide. What
// remains are pieces: with 12 held of 30 the format gets 30, 12 and 30, while a count of -1 means
// unknown and gets just the 30.
std::string Panel_PetPreviewNew::Prompt() const {
  const PetInfoNew& pet = *petInfo;
  if (GiftMountMode == GiftToEarn)
    return TEXT::LABEL(PLAYER::GiftMountGot == PLAYER::GiftMountMode::Got ? "GetGiftPet" : "GetGiftMount");
  if (GiftMountMode != NoGift || m_occasion.isGet) return "";
  if (m_occasion.isChest) {
    if (!IsForRiding(pet)) return "";
    return pet.IsVipMount() ? Format(TEXT::LABEL("VipMount"), pet.NeedVip()) : TEXT::LABEL("MountPerviewTitle");
  }
  if (m_occasion.isGuide) return TEXT::LABEL(IsForRiding(pet) ? "GuideMount" : "GuidePet");
  if (pet.PieceCount == -1) return Format(TEXT::LABEL("Piect_PromptPre"), pet.PieceCntMax());
  return Format(TEXT::LABEL("Piect_Prompt"), pet.PieceCntMax(), pet.PieceCount, pet.PieceCntMax());
}

Routine Panel_PetPreviewNew::DoPlayAnim() {
  // This outlasts the slide of 0.3 s, so the sound and the glow start when the panel is in place.
  co_await Seconds(0.35);
  SOUND::PlaySound("Sound/system/pet_get");
  const Color colour = petInfo->QualityColor();
  // Mounts share the effect of purple pets whatever their colour; a pet that is neither purple nor
  // orange gets none.
  if (colour == COLOR::Tip_Purple || IsForRiding(*petInfo)) UI::AddEffect(Child("Glory"), "Eff_UI_ChongWu_huode_zi");
  else if (colour == COLOR::Tip_Orange) UI::AddEffect(Child("Glory"), "Eff_UI_ChongWu_huode_cheng");
  co_await Seconds(mainModel->PlayAnim(IsForRiding(*petInfo) ? "astd" : "born", 0.1f) - 0.1);
  mainModel->PlayAnim("astd", 0.03f);
  if (m_occasion.isChest) SOUND::PlaySound("Sound/system/jjc_huanhu", false, nullptr, 0.7f);
  // From now on a tap closes the panel; without one it closes by itself after 5 s.
  m_isEntering = false;
  co_await Seconds(5);
  OnClickClose();
}

void Panel_PetPreviewNew::OnMaskClick() {
  if (!m_isEntering) OnClickClose();
}

void Panel_PetPreviewNew::OnClose() {
  mainModel->Clear();
  UI::HidePanel<Panel_PetSkillDetailInfo>();
}
void Panel_PetPreviewNew::AfterClose() {
  // The chest's panel halts its draw while a pet is shown large, and OnClickMask tells it that the
  // pet has gone. This applies only to a gain from a chest with that panel still open.
  if (m_occasion.isGet && m_occasion.isChest && UI::IsPanelVisible<Panel_PetBoxRes>())
    UI::GetPanel<Panel_PetBoxRes>()->OnClickMask();
  GuideDoneList.Done();
}
