#pragma once
#include <map>
#include <string>
#include <string_view>

#include "actors/actor_part.h"
#include "base/ref.h"
#include "engine/core/routine.h"

struct Actor_Info;
struct AsyncInfo;
class shader_mananger;
class VekAnimationEvent;
namespace engine {
class Object;
struct Vector3;
}  // namespace engine

// The figure that an actor shows. It is rebuilt whenever new data about the actor changes its looks.
class ActorModel : public ActorPart<ActorModel> {
 public:
  void BuildActor();

  Ref<engine::Object> mObject;                 // the model
  Ref<shader_mananger> sm;                     // draws it
  Ref<VekAnimationEvent> animEventController;  // receives the events in its clips
  bool isTransformer = false;                  // the player's character has the shape that its main quest gives it
  bool isTriggerWarp = false, isTriggerBoss = false;
  bool usePreviewShader = false;
  void UsePreviewShader(bool isUse) { usePreviewShader = isUse; }
  void UpdateShader();
  void BindShadow();
  void DestroyShadow();
  float SeatHeight() const;  // how far its mount lifts it, and everything over its head

  // A place on the model, such as DEF::DUMMY_HIT; the actor itself when the model has none of that name.
  Ptr<engine::Object> GetDummyByName(const std::string& dummyName);
  static Ptr<engine::Object> FindTransform(Ptr<engine::Object> node, std::string_view name);  // or null

  void SetHeadCosMOD(const Actor_Info& info);  // for previews
  void UpdateObjectTransform();                // turns the model straight
  void InitJ5Camera();                         // the camera follows this actor

  static float outlineSizeNormal;
  static void UpdateOutlineSetting();

  // The model of a job that loads slowly replaces the one that stood in for it.
  void SetActorInfoAsync(Shared<Actor_Info> info);
  Routine BuildActorAsync(Shared<Actor_Info> info, std::shared_ptr<AsyncInfo> record);

  // --- nothing in the game calls this
  std::string GetAnimPath() const;

 private:
  std::string FindRows(const std::string& key, float& scale);  // the action type
  void FitCollider();
  Ptr<engine::Object> CreateActorModel(const std::string& actionType) const;
  void ShowModel(Ptr<engine::Object> model, const engine::Vector3& scale, float height, const std::string& actionType);
  void BindWornParts();
  bool SeatsOnMount() const;
  void BindMountAnimation();
  void SeatOnMount();
  std::string ModelPath(const std::string& actionType) const;
  std::string ClipListPath(const std::string& actionType) const;
  void BindClips(const std::string& actionType);
  void InitPlayersActor();

  std::map<std::string, Ref<engine::Object>, std::less<>> dummy;
};
