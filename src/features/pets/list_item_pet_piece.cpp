/*
 * Shows how many pieces of a pet are held and lets the player call it once there are enough. Icon
 * and call button both lead to OnCallClick, which compares the counts afresh and opens a plain
 * preview while pieces are missing. With enough of them it asks first, then runs Active, and shows
 * the pet gained when Active calls back.
 */
#include "features/pets/list_item_pet_piece.h"

#include "base/format.h"
#include "config/game_constants.h"
#include "engine/controls/slider.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/items/drop_info_new.h"
#include "features/items/ways_to_get.h"
#include "features/pets/panel_pet_preview_new.h"
#include "features/pets/pet_widgets.h"
#include "net/messages/pets.h"
#include "scene/sound.h"
#include "ui/message_box.h"

COMPONENT(ListItem_PetPiece)

void ListItem_PetPiece::Created() {
  Clicks({{"Icon", &ListItem_PetPiece::OnCallClick},
          {"Call", &ListItem_PetPiece::OnCallClick},
          {"Add", &ListItem_PetPiece::OnAddClick}});
}

void ListItem_PetPiece::Init(Shared<PetInfoNew> piece) {
  petInfo = piece;
  const int held = piece->PieceCount, needed = piece->PieceCntMax();
  Child<PetPortrait>("Sprite_Icon")->ShowWithMarks(*piece);
  ShowPetName(Child<Label>("Label_Name"), *piece);
  // Exactly one of the two parts is visible: 30 of 50 shows Missing with its bar, while 50 of 50,
  // or more, shows Complete.
  Child("Missing")->SetActive(held < needed);
  Child("Complete")->SetActive(held >= needed);
  Child<Sprite>("Missing/Progress Bar/fill")->SetSpriteName(piece->QualityPieceBG());
  Child<Slider>("Missing/Progress Bar")->SetValue(PetInfoNew::GetNormalized(held, needed, 1, 1));
  Child<Label>("Missing/Label_EXP")->SetText(Format("{0}/{1}", held, needed));
  SetRed(piece->CallPetPass);
}

void ListItem_PetPiece::OnCallClick() {
  if (petInfo->PieceCount < petInfo->PieceCntMax()) return Panel_PetPreviewNew::Show(petInfo, {});
  SOUND::PlaySound(SOUND_PATH::BtnClick6);
  // Bound to the piece: this cell may show another one by then.
  PetInfoNew* piece = petInfo.Get();
  UI::MessageBox_YesNo(
      "GetPet", Bind(piece, [piece](bool isYes) {
        if (!isYes) return;
        piece->Active(Bind(piece, [piece] { Panel_PetPreviewNew::Show(Shared<PetInfoNew>(piece), {.isGet = true}); }));
      }));
}

void ListItem_PetPiece::OnAddClick() { UI::ShowWaysToGet(petInfo->dropInfo(), object->GetAbove<IPanel>()); }
