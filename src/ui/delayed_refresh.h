#pragma once
#include <memory>
#include <string>
#include <variant>

struct PKS_ZC_QUEST;
struct PKS_ZC_POWER;
struct PKS_ZC_CREATE_TEAM;

// Display work whose target isn't there yet: the player's actor, the HUD or the end of the login. It waits here and is
// tried once a frame while the zone runs.
//   UI::Delay(UI::DelayType::UPDATE_QUEST, message);
namespace UI {

enum class DelayType {
  EMAIL,
  QUICKEQUIP,
  UPDATE_SKILLLOCK,
  UPDATE_QUEST,
  UPDATE_EXP,
  UPDATE_TARGETHUD,
  UPDATE_POWER,
  UPDATE_CHATTER,
  NOTIFY_SIGN,
  OFFLINE_EXP,
  CHECK_PET_DIE,
  CHECK_TEAMINFO,
  CHECK_FAMILY,
  CHECK_VIP,
  NOTIFY_SDK_NAME,
  NOTIFY_SDK_CREATE,
  UPDATE_CREATETEAM,
  CHECK_STRONGEREQUIP,
  CHECK_DISCOUNT,
  UPDATE_TEAM_CHANNEL,
  UPDATE_FAMILY_CHANNEL,
  UPDATE_CAMP_CHANNEL,
  Count
};

// What a request carries: a text, or the message that came too early.
using DelayParam = std::variant<std::monostate, std::string, std::shared_ptr<const PKS_ZC_QUEST>,
                                std::shared_ptr<const PKS_ZC_POWER>, std::shared_ptr<const PKS_ZC_CREATE_TEAM>>;

struct DelayReflushUIMsg {
  DelayType Type;
  DelayParam Param;
};

void Delay(DelayType type, DelayParam param = {});
template <class Message>
  requires std::is_class_v<Message> && (!std::is_convertible_v<Message, DelayParam>)
void Delay(DelayType type, const Message& message) {
  Delay(type, DelayParam(std::make_shared<const Message>(message)));
}
void DelayOnce(DelayType type);  // unless one of that kind waits already

void Process();  // one pass; what is added meanwhile waits for the next frame

// --- the work behind each kind, run when its target is there (delayed_routines.cpp)
void ReflushEmail();
void ReflushQuickEquip();
void UpdateSkillLock();
void ReflushQuest(const PKS_ZC_QUEST& msg);
void ReflushExp();
void ReflushTargetHud();
void ReflushPower(const PKS_ZC_POWER& msg);
void UpdateChatterList();
void NotifySignWelfare();
void NotifyOfflineExp(int rewardCount, int totalMinutes, int countedMinutes);
void CheckPetDie();
void CheckTeamInfo();
void CheckFamily();
void CheckVIP();
void NotifySDKName();
void NotifySDKCreate();
void UpdateCreateTeam(const PKS_ZC_CREATE_TEAM& param);
void CheckStrongEquip();
void CheckDiscount();
void UpdateTeamChannel();
void UpdateFamilyChannel();
void UpdateCampChannel();

// --- nothing in the game calls this
int Delayed();  // how many wait

}  // namespace UI
