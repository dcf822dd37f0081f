/*
 * Holds the client's settings as plain globals with their starting values, and answers questions
 * about the configuration tables. The switches go through On, which looks its row up afresh at
 * every call. NormalOutline is the exception and keeps its first answer.
 */
#include "config/cfg.h"

#include "base/number.h"
#include "config/data_list_manager.h"
#include "config/parse.h"
#include "config/rows.h"
#include "engine/widgets/ui_root.h"

namespace CFG {

bool isEnableDecalShadow = true;
bool isFirEnter = true;
bool isEnableBGM = true;
bool isEnableSound = true;
bool isEnableDisPlayTeam = true;
bool isEnableMaskPC = false;
bool isEnableMaskEff = false;
float CameraDistance = 23;
std::string Language = "chs";

std::string last_logined_id;
std::string last_logined_pw;
std::string last_logined_ip;
int last_play_character_uid = 0;

bool DebugMode = false;
bool LoginInput = true;
std::string Version = "1.9.0.4";
bool iPhoneXDebug = false;
float CameraRatio = 0;
bool isChangeLanuage = false;

float NormalOutline() {
  // Read once, at the first call, and kept until the program ends. The table must be loaded by
  // then, and a later change to it has no effect.
  static const float width = DataListManager::inst.GetData("GameConfig", "AndroidOutline").GetFloat("default");
  return width;
}

// A missing row means on, but a row must hold exactly "true"; any other text means off.
static bool On(Row row, const char* column) { return !row || row.Get(column) == "true"; }
static bool On(const char* name) { return On(DataListManager::inst.GetData("GameConfig", name), "default"); }

bool IsVoiceEnable() { return On("VoiceEnable"); }
bool IsGiftEnable() { return On("GiftEnable"); }
bool IsPetCollectEnable() { return On("PetCollectEnable"); }
bool IsIOSCheck() { return On("IOSCheck"); }
bool IsFamilyEnable() { return On("FamilyEnable"); }
bool IsFamilyBattleVoiceEnable() { return On("FBVoiceEnable"); }
bool isWeddingFunctionOpen() { return On("WeddingFunctionOpen"); }
// Here the feature is a column of the one row that ConstConfig gives, not a row with a "default"
// column.
bool IsFamilyBattleEnable() { return On(ConstConfig(), "FamilyBattleEnable"); }

List<int> GetWelfarePets() {
  List<int> pets;
  // Ids keep their order and may repeat; whatever does not give a number above 0 is dropped.
  // "12|0|30" yields 12 and 30.
  for (const std::string& piece :
       StringSplit::GetArray("|", DataListManager::inst.GetData("GameConfig", "WelfarePet").Get("default")))
    if (int id = StrictInt(piece); id > 0) pets.push_back(id);
  return pets;
}

Ptr<UiRoot> UIRoot() { return UiRoot::Current(); }

}  // namespace CFG
