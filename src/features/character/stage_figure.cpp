#include "features/character/stage_figure.h"

#include "engine/world/collider.h"
#include "player/actor_info.h"
#include "player/inventory.h"
#include "player/player.h"

Ptr<Object> StandFigure(std::string_view job, const VekUtil::LookIds& looks, Ptr<Object> stage, float height) {
  auto figure = VekUtil::MakePreviewCharacter(job, looks, stage, true, true);
  if (!figure) return nullptr;
  figure->SetLocalPosition({0, height, 0});
  figure->SetLocalScale(looks[Look::Mount] > 0 ? 165 : 260);  // a rider's head stays below the names and titles
  figure->SetLocalEuler({0, 15, 0});                          // a long weapon points past the face
  engine::Destroy(figure->Get<Collider>());
  return figure;
}
Ptr<Object> StandPlayer(Ptr<Object> stage, float height) {
  auto player = PLAYER::CurrentActorInfo();
  return player ? StandFigure(player->jobID, PLAYER::GetCharacterEquipInfo(), stage, height) : nullptr;
}
