#pragma once
#include <string>

#include "config/data_list.h"
#include "config/vec2.h"
#include "engine/core/component.h"

class Actor;
namespace engine {
class Label;
}

// One thing that a slain actor leaves: it lies on the ground with its name, then flies to its new owner.
class DropItem final : public engine::Component {
 public:
  enum class DropType { GOLD = 1, ITEM, EXP, PET };

  void Init(Ptr<Actor> from, Ptr<Actor> to, DropType type, int num, int rewardcount, int id);
  void Process(float deltaTime);
  std::string dropSound;  // a resource path
  bool IsEnd() const { return m_isEnd; }
  void Release();

  // --- nothing in the game calls this
  static float GetDelayTime(DropType type);  // seconds from its fall to its end

 private:
  void InitParam(const Row& row, int rewardcount);
  void InitTip(int num, const Row& thing);
  void BindPosition(const engine::Vector3& pos);
  void Show();
  void TakeOff();
  bool IsNearTarget(float range) const;
  void MoveToCharacter();

  Ref<Actor> mTo;
  DropType mType = DropType::GOLD;
  engine::Vector3 m_position;  // where it landed
  Ref<engine::Object> mDrop, mMove, mTip;
  Ref<engine::Label> mTipLabel, mFloatTip;

  // Seconds, and distances to its new owner; the table "Drop" has them for each kind.
  float mStartDuration = 0.1f, mStartMove = 3, m_duration_move = 1;
  float mNearRange = 2, mCloseRange = 2, mDropRange = 1, mOffsetX = 0.1f, mOffsetY = 1;

  float m_elapsedTime = 0;
  bool m_alreadySeen = false, m_isPlay = false, m_isMoving = false, m_isEnd = false;
};
