#pragma once
#include "base/ordered_map.h"
#include "features/quests/guide_hook.h"
#include "ui/panel.h"

class Actor;
class MapWindow;
namespace engine {
class Label;
class Sprite;
class Texture;
}  // namespace engine

// The small map in the corner: the surroundings of the player from above, and who is there. It is kept for all zones of
// a visit; each entry gives it a new picture.
class Panel_MiniMap final : public IPanel {
 public:
  static void OnInit();                  // with every zone
  static void CreateIcon(Actor& actor);  // or brings it up to date
  static void DeleteIcon(int id);

  void OnAwake() override;
  void OnStart() override;
  void OnUpdate() override;
  void OnInvalidate() override;
  void ZoomIn();
  void ZoomOut();
  void Minimap_Toggle();  // shows the map, or only the button that brings it back
  void OnMask();          // other players are hidden, or shown again
  void OnWorldMapClick();
  Vector2 CalculateUVPosition(const Vector3& position) const;  // on the picture, 0…1 from the bottom left
  Vector2 CalculateUVPosition(int instanceID) const;           // of an actor
  static GuideCallBackWrapper GuideDoneList;

 private:
  Vector2 m_corner;
  void TakeZone();
  void CalculateBaseUV();
  void ShowMask();
  void PlaceIcon(int id, Object& icon, Vector2 corner) const;

  Ref<Label> label_mapName;
  Ref<Object> m_toggle_back, m_mask_btn, m_mask_btnoff, m_WorldMap, m_MiniMapIconParent;
  Ref<MapWindow> m_mesh;
  OrderedMap<int, Ref<Object>> m_icons;  // by their actors' ids
  Shared<Texture> mapTex;
  Vector2 leftTop, bottomRight;  // of the zone, in x and z
  Vector2 miniMaipSize{1, 1};    // how much of the picture shows
  float zoom = 10, updateTime = 0;
  bool showMap = false;
};
