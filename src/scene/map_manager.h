#pragma once
#include <deque>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/list.h"
#include "config/data_list.h"
#include "config/vec2.h"
#include "config/walk_grid.h"
#include "config/world_types.h"
#include "engine/core/math.h"
#include "engine/core/routine.h"

class Actor;
struct WalkMesh;
namespace engine {
class Collider;
class Object;
}  // namespace engine

// The zone in which the player is. Points of the map are x and z of the world. It outlives all scenes.
namespace MapManager {

// --- the zone
void LoadMap(int zoneID);                   // and its scene
void OnEnterZone();                         // the scene has begun
void ShowOverlay(const std::string& name);  // the tint over the whole view
void SetCameraFarClipPlaneByMapID();
void RestoreMusicAndOverlay();  // those of the zone, after a screen had its own
extern int zoneID;
extern std::string zoneName;
extern std::string currentSceneName;  // "" before the first zone
extern Row m_ZoneData;                // the zone's row in "Zone"
extern Util::PVPType PVPType;         // who may fight whom here
extern Ref<Actor> CurrentBoss;        // the boss that came last
extern Ref<Object> zone;              // holds everything that belongs to the map
bool IsTown();
bool InPVPMap();       // of camps
bool CheckJoinTeam();  // true where there are no parties

// --- ways around obstacles
// The corners, both ends included; only `from` when there is no way, and the player is told when a closed area is the
// reason; nothing without a map.
std::optional<std::deque<Vec2>> GetPath(Vec2 from, Vec2 to);
// The same for actors that the server leads, without `from`: straight on, unless a house stands between.
std::deque<Vec2> GetWayAround(Vec2 from, Vec2 to);
std::vector<int> CheckDirect(const WalkGrid& grid, int startIndex,
                             const std::vector<Cell>& route);  // corners that can be left out

// --- taking the player somewhere
// One journey at a time. Code that takes the player elsewhere calls this first, and only then notes what is to be done
// there: this ends the last journey, the quest that was followed, and fighting by itself.
void BeginJourney();
Routine StartMoveToTarget(int mapID, std::string npcName);  // to an NPC of any map
void StartMoveToNpc();
void MoveToNPC(std::string_view npcName);
void BackToPVPEnd();
void FlyToTarget();
void MoveToTarget(float x, float y);
void BackTown();            // by the camp's own way
void Teleport(int mapID);   // from wherever the player stands
void Vanish();              // everybody sees the player leave, for the server is about to take it elsewhere
void CheckNeedWrap();       // every frame
extern bool StartToPVPEnd;  // the player is being led out of a map of camps
extern std::string TargetNPCName;
extern int TargetMapID;
extern Vec2 BackPos;

extern bool clearPackTip;  // the player was told a moment ago that the bag is full
void StartTipTimer();

// --- the ground, as a mesh
extern Ref<Collider> meshCollider;          // what rays hit
void SetMeshCollider(Ptr<Collider> other);  // while another map is laid over the zone
void RecoverMeshCollider();
void GetMeshTriangle();                                  // with every scene
bool IsWalkable(Vector3 point);                          // on the grid and on the mesh
bool PointInTriangles(Vector3 point);                    // sets PLAYER::InTriangleIndex when it is
Vector3 GetDirection(Vector3 curPos, Vector3 endPos);    // a step along the edge that is in the way, or zero
Vector3 GetViewPosition(Vector3 position);               // on the ground above or below it
Vector3 GetRandomPosition(Vector3 centre, float range);  // on the ground
std::optional<Vector3> NearestGround(Vector3 point);     // for a point off it; empty in a zone without any

// --- areas that are closed until their monsters are dead
struct LimitArea {
  Vec2 LeftDown, RightDown, LeftUp, RightUp;
  std::map<std::string, int> DestMonsterInfo;  // how many more of each have to die
  std::vector<int> KilledInstances;            // have been counted
  bool Passed() const;
  bool IsClosed() const;
  std::pair<Vec2, Vec2> Bounds() const;  // the least and the greatest x and y
  bool Holds(Vec2 point) const;
};
extern List<LimitArea> LimitList;
void ReadLimitInfo(int zoneID);
void ParsePos(std::string_view text, LimitArea& area);
void ParseDestKillInfo(std::string_view text, LimitArea& area);
void ClearLimitArea();
bool IsClosed(Vector3 point);
bool IsInLimitArea(Vector3 point);  // the same, and tells the player so

// --- nothing in the game calls these
bool IsDirect(Vector3 start, Vector3 end);  // nothing blocked lies near the line
inline Cell Vec2ToGridPos(Vec2 position) { return Cell::At(position); }
const WalkMesh& TokTraingles();  // made by GetMeshTriangle
bool GetPickingPosition(const Ray& ray, Vector3& point);
Vector3 GetMousePosition(const Ray& ray);  // or zero
bool IsNeedLimit();

}  // namespace MapManager
