#pragma once
#include <string>

#include "base/list.h"
#include "base/ref.h"

namespace engine {
class UiRoot;
}

// The settings of this client. Those that the player chose are kept by CFG_SAVE.
namespace CFG {

extern bool isEnableDecalShadow;
extern bool isFirEnter;  // the first run, until a settings file has been read
extern bool isEnableBGM;
extern bool isEnableSound;
extern bool isEnableDisPlayTeam;
extern bool isEnableMaskPC;   // hides other players
extern bool isEnableMaskEff;  // hides effects
extern float CameraDistance;
extern std::string Language;  // a column of the text tables, and the end of such columns elsewhere

extern std::string last_logined_id;
extern std::string last_logined_pw;  // fills the password field; never written to a file
extern std::string last_logined_ip;  // the id of the last server
extern int last_play_character_uid;

extern bool DebugMode;
extern bool LoginInput;  // accounts are typed in; a build for a channel leaves them to the channel
extern std::string Version;
extern bool iPhoneXDebug;     // treats this device as one with a notch
extern float CameraRatio;     // of the main camera
extern bool isChangeLanuage;  // characters speak in their own language's clips

float NormalOutline();

// Features that the table "GameConfig" can switch off: on without a row, else when it says "true".
bool IsVoiceEnable();
bool IsGiftEnable();
bool IsIOSCheck();
bool IsFamilyEnable();
bool IsFamilyBattleVoiceEnable();
bool isWeddingFunctionOpen();
bool IsFamilyBattleEnable();  // in "ConstConfig"

base::List<int> GetWelfarePets();  // empty when there are none

// --- nothing in the game calls these
bool IsPetCollectEnable();
base::Ptr<engine::UiRoot> UIRoot();

}  // namespace CFG
