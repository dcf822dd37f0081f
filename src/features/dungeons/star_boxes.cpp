/*
 * Draws the star boxes along their bar and answers taps on them. Show must come before the first
 * tap, as OnBoxClick reads the boxes it was given; a box ready to open goes to the owner's
 * callback, and any other shows its contents.
 */
#include "features/dungeons/star_boxes.h"

#include "base/number.h"
#include "config/game_constants.h"
#include "config/text.h"
#include "engine/controls/events.h"
#include "engine/controls/slider.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "scene/sound.h"
#include "ui/ui.h"

COMPONENT(StarBoxes)

void StarBoxes::Created() {
  for (int i = 1; i <= DungeonMap::MaxBoxCnt; ++i)
    Listen(Child("Box" + ToText(i) + "/Sprite")).click = Bind(this, &StarBoxes::OnBoxClick);
}

void StarBoxes::Show(const DungeonMap::Boxes& boxes, float value) {
  // Kept as a pointer, so taps see later changes of status. The owner's boxes must outlive this
  // view's use of them.
  m_boxes = &boxes;
  Child<Slider>("slider")->SetValue(value);
  for (int i = 0; i < DungeonMap::MaxBoxCnt; ++i) {
    auto box = Child("Box" + ToText(i + 1));
    const RewardBoxInfo& info = boxes[static_cast<std::size_t>(i)];
    box->Find("Sprite_Finish")->SetActive(info.Status == RewardBoxStatus::OPEN);
    box->Find("HighLight")->SetActive(info.Status == RewardBoxStatus::UNOPEN);
    box->Find("Label_Need")->Get<Label>()->SetText(ToText(info.UnLockStarNum));
  }
}

void StarBoxes::OnBoxClick(Ptr<Object> sprite) {
  auto box = sprite->Parent();
  // The number is the last character of the name: "Box2" gives 2 and entry 1. This holds for at
  // most nine boxes.
  const int number = ToInt(box->name.substr(box->name.size() - 1));
  const RewardBoxInfo& info = m_boxes->at(static_cast<std::size_t>(number) - 1);
  if (info.Status == RewardBoxStatus::UNOPEN) {
    engine::Destroy(OBJ::CreateObject("Effect/UI/effect/UI_effect/baoxiangjindutiao_Bomb", sprite, true), 1);
    // The status isn't changed here; that is left to the owner.
    return open(number);
  }
  SOUND::PlaySound(SOUND_PATH::BtnClick6);
  auto preview = Child("BoxPreview");
  preview->SetActive(true);
  preview->SetLocalPosition(box->LocalPosition() + Vector3(0, 150, 0));
  Child<Label>("BoxPreview/Label_BoxReward")->SetText(TEXT::LABEL("BoxReward"));
  Child<Label>("BoxPreview/Label_BoxRewardValue")->SetText(info.Contents());
}
