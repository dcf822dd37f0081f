/*
 * Runs a dropped thing from the spot where it falls to the actor that takes it. Init() places it
 * and hides its parts; Process() then shows it after a delay, lets TakeOff() release it once its
 * time has come or the taker is near, and has MoveToCharacter() carry it over until m_isEnd is
 * set, after which Process() does nothing. The name and the rising text belong to a separate
 * object in the UI, which follows the landing place while active and may be absent.
 */
#include "actors/drop_item.h"

#include "actors/actor.h"
#include "actors/floating.h"
#include "base/number.h"
#include "config/color.h"
#include "config/data_list_manager.h"
#include "engine/core/describe.h"
#include "engine/core/tween.h"
#include "engine/platform/sound.h"
#include "engine/widgets/label.h"
#include "features/dungeons/dungeon_info.h"
#include "player/player.h"
#include "scene/map_manager.h"
#include "scene/sound.h"
#include "ui/ui.h"

COMPONENT(DropItem, dropSound)

namespace {
const Vector3 SmallAtLast{0.25f, 0.25f, 0.25f};

Color QualityColour(int quality) {
  constexpr Color Colours[] = {COLOR::Tip_Green, COLOR::Tip_Blue, COLOR::Tip_Purple, COLOR::Tip_Orange,
                               COLOR::Tip_Gold,  COLOR::Tip_Pink, COLOR::Tip_Red};
  // The colours start at quality 2, which gives green; 8 gives red, and a quality outside that
  // range is white.
  return quality >= 2 && quality <= 8 ? Colours[quality - 2] : COLOR::WhiteColor;
}
}  // namespace

void DropItem::Init(Ptr<Actor> from, Ptr<Actor> to, DropType type, int num, int rewardcount, int id) {
  mTo = to;
  mType = type;
  Row thing = id == -1 ? Row() : DataListManager::inst.GetData(type == DropType::ITEM ? "Card" : "Pet", id);
  InitParam(DataListManager::inst.GetData("Drop", static_cast<int>(type)), rewardcount);
  if (from) object->SetPosition(from->GetDummyHit()->Position());
  if (!dropSound.empty()) SOUND::PlaySound(dropSound);
  // The landing place is chosen around the giver's hit point, so the object has to be moved there
  // first. Without a giver, its present position is the centre.
  m_position = MapManager::GetRandomPosition(object->Position(), mDropRange);
  object->SetPosition(m_position);
  mDrop = object->Find("drop");
  mMove = object->Find("move");
  InitTip(num, thing);
  for (auto& part : {mDrop, mMove, mTip})
    if (part) part->SetActive(false);
}

void DropItem::InitParam(const Row& row, int rewardcount) {
  if (!row) return;
  mOffsetY = row.GetFloat("offsetY");
  mOffsetX = row.GetFloat("offsetX");
  mDropRange = row.GetFloat("dropRange");
  // More rewards spread wider, with a step down at 20: 10 of them multiply the range by 8, 19 by
  // 15.2 and 20 by 5.12.
  if (rewardcount >= 2) mDropRange *= static_cast<float>(rewardcount) * 0.8f * (rewardcount >= 20 ? 0.32f : 1);
  mStartDuration = row.GetFloat("startDelay");
  mStartMove = row.GetFloat("moveDelay");
  m_duration_move = row.GetFloat("moveDuration");
  mNearRange = row.GetFloat("nearRange");
  mCloseRange = row.GetFloat("disappearRange");
}

// A name over the thing while it lies there, and a text that rises when it is taken.
void DropItem::InitTip(int num, const Row& thing) {
  mTip = OBJ::CreateObject("UI/DropLabel", UI::GetGroupDropItem(), true);
  if (!mTip) return;
  mTipLabel = mTip->FindDeep("Label")->Get<Label>();
  mFloatTip = mTip->FindDeep("LabelUp")->Get<Label>();
  std::string name, taken;
  Color colour = COLOR::WhiteColor, floatColour;
  switch (mType) {
    case DropType::ITEM:
    case DropType::PET:
      name = thing.GetString(mType == DropType::ITEM ? "ItemName" : "PetName");
      taken = "+" + name;
      floatColour = colour = QualityColour(thing.GetInt("Quality"));
      break;
    case DropType::GOLD:
      name = ToText(num) + "Gold";
      taken = "Gold+" + ToText(num);
      floatColour = COLOR::Coin_GlodColor;
      break;
    case DropType::EXP: {
      auto dungeon = PLAYER::IsInDungeon ? PLAYER::CurDungeonInfo : nullptr;
      bool forExp = dungeon && dungeon->DungeonType == DEF_DUNGEON::Exp;
      taken = "Exp+" + ToText(num);
      floatColour = forExp ? COLOR::Tip_Purple : COLOR::LightGreenColor;
      mFloatTip->SetFontSize(forExp ? 24 : 18);
      break;
    }
  }
  mTipLabel->SetText(name);
  mTipLabel->SetColour(colour);
  mFloatTip->SetText(taken);
  mFloatTip->SetColour(floatColour);
  mTipLabel->object->SetActive(false);
  mFloatTip->object->SetActive(false);
  BindPosition(m_position);
}
void DropItem::BindPosition(const Vector3& pos) {
  auto place = OnScreen(pos + Vector3{mOffsetX, mOffsetY, 0});
  if (!place || !mTip) return;
  mTip->SetPosition(*place);
  mTip->SetLocalPosition({mTip->LocalPosition().x, mTip->LocalPosition().y, 0});
}

bool DropItem::IsNearTarget(float range) const {
  // Measured on the ground from the landing place, without the height. A missing taker is never
  // near.
  return mTo && (mTo->Pos() - Vec2{m_position.x, m_position.z}).magnitude() <= range;
}

void DropItem::Process(float deltaTime) {
  if (m_isEnd) return;
  if (mTip && mTip->Active()) BindPosition(m_position);
  m_elapsedTime += deltaTime;
  // TakeOff() sets m_isPlay, and the flight begins in the next call with the clock at 0.
  if (m_isPlay && !m_isMoving) {
    m_isMoving = true;
    m_elapsedTime = 0;
  } else if (!m_isPlay && m_elapsedTime >= mStartDuration) {
    if (!std::exchange(m_alreadySeen, true)) Show();
    // Both delays count from the start: with a startDelay of 0.5 and a moveDelay of 2, the thing
    // shows at 0.5 and leaves at 2, or sooner if the taker comes near.
    if (m_elapsedTime >= mStartMove || IsNearTarget(mNearRange)) TakeOff();
  }
  if (m_isMoving) MoveToCharacter();
}
void DropItem::Show() {
  if (mDrop) mDrop->SetActive(true);
  if (!mTip) return;
  mTip->SetActive(true);
  mTipLabel->object->SetActive(true);
}
void DropItem::TakeOff() {
  m_isPlay = true;
  m_elapsedTime = 0;
  if (mDrop) mDrop->SetActive(false);
  if (mMove && mType != DropType::EXP) mMove->SetActive(true);
  if (!mTip) return;
  mTipLabel->object->SetActive(false);
  // The text for a thing that somebody else takes stays hidden, except for experience.
  if (mType != DropType::EXP && (!mTo || mTo != PLAYER::CurrentActor())) return;
  mFloatTip->object->SetActive(true);
  for (auto& tween : mFloatTip->object->AllBelow<Tween>(true)) tween->SetEnabled(true);
}

void DropItem::MoveToCharacter() {
  float t = m_duration_move > 0 ? std::clamp(m_elapsedTime / m_duration_move, 0.0f, 1.0f) : 1;
  if (!mTo) {
    m_isEnd = true;
    return;
  }
  // Each step starts from the present place and not from the first one, so the thing closes in
  // faster than t alone suggests, and the flight can end at 0.85.
  Vector3 place = Lerp(object->Position(), mTo->GetDummyHit()->Position(), t);
  if (t < 0.5f) place.y += 0.25f * (1 - t);
  object->SetPosition(place);
  object->SetLocalScale(Lerp(object->LocalScale(), SmallAtLast, t));
  m_isEnd = t >= 0.85f || IsNearTarget(mCloseRange);
}

float DropItem::GetDelayTime(DropType type) {
  Row row = DataListManager::inst.GetData("Drop", static_cast<int>(type));
  // Adding both delays leaves a margin, as Process() counts them from the same moment: 0.5, 2 and
  // 1 give 3.8 here, while the flight is over at about 2.85.
  return row.GetFloat("startDelay") + row.GetFloat("moveDelay") + row.GetFloat("moveDuration") + 0.3f;
}
void DropItem::Release() {
  // The label hangs under a group of the UI and not under the object, so it has to be destroyed by
  // itself.
  if (mTip) Destroy(mTip);
  Destroy(object);
}
