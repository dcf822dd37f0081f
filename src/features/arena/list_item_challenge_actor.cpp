/*
 * Shows one arena player as a preview figure with labels. Init clears the place, keeps a copy of
 * the player's data, writes the labels and builds the figure; GetActorInfoAry supplies its look
 * from that copy. Pose relies on both figure and data, so it must follow Init.
 */
#include "features/arena/list_item_challenge_actor.h"

#include "actors/actor.h"
#include "base/format.h"
#include "base/number.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/world/collider.h"
#include "features/arena/arena_poses.h"
#include "features/mounts/mount_preview.h"
#include "player/actor_info.h"
#include "player/power.h"
#include "ui/elements.h"

COMPONENT(ListItem_ChallengeActor, showsWeapon, showsMount, riderScale)

void ListItem_ChallengeActor::Init(const CHALLENGER_INFO& player) {
  constexpr Color Stronger{0.99f, 0.55f, 0.35f}, Weaker{0.55f, 0.82f, 0.44f};
  Clear();
  myActorInfo = player;
  const auto labels = UI::GetUIElement<Label>(object);
  // Labels that a layout doesn't have are skipped, so one class serves places with different
  // texts.
  const auto write = [&](const char* key, const std::string& text) {
    if (labels.Contains(key)) labels[key]->SetText(text);
  };
  write("Name", player.name);
  write("PaiMingValue", Format(TEXT::LABEL("ArenaRewardRank"), Format("[FFC770]{0}[-]", player.rank)));
  write("Level", "Lv" + ToText(player.level));
  write("ZhanLiValue", ToText(player.power));
  // Equal power counts as weaker, since the comparison is strict.
  if (auto power = labels["ZhanLiValue"]) power->SetColour(player.power > PLAYER::Power ? Stronger : Weaker);

  m_figure = VekUtil::MakePreviewCharacter(player.jobId, GetActorInfoAry(), Child("Model"), true, true);
  if (!m_figure) return;
  m_figure->SetLocalPosition({});
  const int mount = showsMount ? player.lastMount : 0;
  // Without a mount the scale is 260. With one, a riderScale of 0.8 and a RiderScale of 0.5 give
  // 104.
  m_figure->SetLocalScale(260 * (mount > 0 ? riderScale * RiderScale(mount) : 1));
  if (auto collider = m_figure->Get<Collider>()) engine::Destroy(collider);
}

// The server doesn't send hair and eyes here.
VekUtil::LookIds ListItem_ChallengeActor::GetActorInfoAry() const {
  const CHALLENGER_INFO& player = myActorInfo;
  const int weapon = showsWeapon ? player.weapon : 0, mount = showsMount ? player.lastMount : 0;
  // The order carries the meaning: weapon is fourth, mount ninth. A weapon or mount that isn't to
  // be shown is passed as 0.
  return {0, 0, 0, weapon, 0, player.headTop, player.headMiddle, 0, mount, player.root};
}

void ListItem_ChallengeActor::Pose(const std::string& state) {
  if (m_figure) Start(StrikePose(m_figure->Get<Actor>(), state + "_" + Actor_Info::GetSex(myActorInfo.jobId)));
}

void ListItem_ChallengeActor::Clear() {
  if (m_figure) engine::Destroy(m_figure.Get());
}
