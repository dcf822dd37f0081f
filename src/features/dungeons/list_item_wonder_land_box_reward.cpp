/*
 * Shows reward lines one after another; each stays for its delay, then rises by 100 units while it
 * fades.
 */
#include "features/dungeons/list_item_wonder_land_box_reward.h"

#include "engine/core/describe.h"
#include "engine/core/tween.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"

COMPONENT(ListItem_WonderLandBoxReward)

void ListItem_WonderLandBoxReward::Begin(float delay) { Start(Play(delay)); }

Routine ListItem_WonderLandBoxReward::Play(float delay) {
  constexpr float kLeaving = 0.25f;
  Child<Label>("Label")->SetText(text);
  object->Get<Sprite>()->SetAlpha(1);
  co_await Seconds(delay);
  Tween::Alpha(object, kLeaving, 0);
  Tween::Position(object, kLeaving, object->LocalPosition() + Vector3(0, 100, 0));
  // Destruction is put off by the length of both tweens, so they can finish.
  engine::Destroy(object, kLeaving);
}

Routine ListItem_WonderLandBoxReward::DoBoxReward(std::vector<Ref<ListItem_WonderLandBoxReward>> boxRewardList,
                                                  float delay) {
  for (auto& row : boxRewardList) {
    // Begin only starts Play, so lines overlap whenever the gap is shorter than their stay.
    if (row) row->Begin(1);
    co_await Seconds(delay);
  }
}
