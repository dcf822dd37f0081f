/*
 * Puts characters on a stage for panels to show. StandFigure builds one fixed figure, while
 * StandPlayer makes a holder whose component compares job and looks every frame and has
 * StandFigure build a new figure when either differs.
 */
#include "features/character/stage_figure.h"

#include "engine/world/collider.h"
#include "features/mounts/mount_preview.h"
#include "player/actor_info.h"
#include "player/inventory.h"
#include "player/player.h"

Ptr<Object> StandFigure(std::string_view job, const VekUtil::LookIds& looks, Ptr<Object> stage, float height) {
  auto figure = VekUtil::MakePreviewCharacter(job, looks, stage, true, true);
  if (!figure) return nullptr;
  figure->SetLocalPosition({0, height, 0});
  const int mount = looks[Look::Mount];
  figure->SetLocalScale(mount > 0 ? 165 * RiderScale(mount) : 260);  // a rider's head stays below the names and titles
  figure->SetLocalEuler({0, 15, 0});                                 // a long weapon points past the face
  engine::Destroy(figure->Get<Collider>());
  return figure;
}

namespace {
class PlayerFigure final : public Component {
 public:
  void Stand(float height) {
    m_height = height;
    // Builds at once, so the figure doesn't have to wait for the next frame.
    Frame();
  }

 private:
  void Frame() override {
    auto player = PLAYER::CurrentActorInfo();
    // With no current player the figure that already stands is kept.
    if (!player) return;
    const auto looks = PLAYER::GetCharacterEquipInfo();
    if (player->jobID == m_job && looks == m_looks) return;
    // Noted before building, so a look that can't be built is tried once and not again every
    // frame.
    m_job = player->jobID;
    m_looks = looks;
    engine::Destroy(m_figure);
    m_figure = StandFigure(m_job, m_looks, object, m_height);
  }

  Ref<Object> m_figure;
  std::string m_job;
  VekUtil::LookIds m_looks{};
  float m_height = 0;
};
}  // namespace

Ptr<Object> StandPlayer(Ptr<Object> stage, float height) {
  auto place = Object::Make("Player", stage);
  place->Add<PlayerFigure>()->Stand(height);
  // Callers get the holder, not the figure, since the figure is destroyed and replaced with each
  // change of looks.
  return place;
}
