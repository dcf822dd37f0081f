/*
 * Writes and reads two files in the data folder: the settings as attributes of one XML element,
 * and the recent chat partners as lines of separated fields. The settings go straight between the
 * file and the variables of CFG, HOST and ServerManager, and LoadConfig then applies the sound and
 * display switches. Reader and writer share the names and order of the fields, so a change to one
 * needs the same change in the other.
 */
#include "app/cfg_save.h"

#include <pugixml.hpp>
#include <sstream>

#include "actors/actor.h"
#include "base/log.h"
#include "base/number.h"
#include "base/text.h"
#include "config/cfg.h"
#include "engine/platform/storage.h"
#include "features/chat/chat_manager.h"
#include "login/server_manager.h"
#include "net/host.h"
#include "player/neighborhood.h"
#include "player/player.h"
#include "scene/sound.h"
#include "ui/delayed_refresh.h"

namespace CFG_SAVE {

// The switches of the settings file, in its order.
static constexpr struct {
  const char* name;
  // A reference to the CFG variable itself, so the same table serves for saving and loading:
  // assigning to value in ReadConfig changes the setting directly.
  bool& value;
} Switches[] = {
    {"GRAPHIC_DECALSHADOW", CFG::isEnableDecalShadow},
    {"SOUND_BGM", CFG::isEnableBGM},
    {"SOUND_SOUND", CFG::isEnableSound},
    {"GRAPHIC_DISPLAY_TEAM", CFG::isEnableDisPlayTeam},
    {"GRAPHIC_MASKPC", CFG::isEnableMaskPC},
    {"GRAPHIC_MASKEFF", CFG::isEnableMaskEff},
};

static std::string ConfigPath() { return Folders::Data() + "/CFG.xml"; }
static std::string ChatterPath() { return Folders::Data() + "/Chatter.txt"; }

void SaveConfig() {
  pugi::xml_document document;
  auto declaration = document.append_child(pugi::node_declaration);
  declaration.append_attribute("version") = "1.0";
  declaration.append_attribute("encoding") = "utf-8";
  declaration.append_attribute("standalone") = "yes";
  auto root = document.append_child("Config");
  auto write = [&](const std::string& name, const std::string& value) {
    root.append_attribute(name.c_str()) = value.c_str();
  };
  write("LOGINED_ID", CFG::last_logined_id);
  write("LOGINED_PW", "");  // never kept
  write("LOGINED_SERVER_KEY", HOST::current_server_key);
  write("PLAYED_CHARACTER_UID", ToText(CFG::last_play_character_uid));
  for (auto& [name, value] : Switches) write(name, value ? "true" : "false");
  // Written with two decimals, so a distance of 7.5 is kept as "7.50".
  write("GRAPHIC_CAMDISTANCE", FixedText(CFG::CameraDistance, 2));
  // ReadConfig looks only at whether this attribute exists, not at its value: any file that has it
  // marks the first start as over.
  write("FIR_ENTER", "false");

  auto& servers = ServerManager::Instance();
  // Left out while no server is chosen; loading such a file then leaves last_logined_ip as it was.
  if (servers.CurServer) write("LOGINED_SERVER_ID", ToText(servers.CurServer->ID));
  LogInfo("Save ids " + std::to_string(servers.RecentList.size()));
  write("ServerCnt", std::to_string(servers.RecentList.size()));
  int index = 0;
  // The numbers start at 1 because of the increment before use: three servers give ServerCnt 3 and
  // ServerId1 to ServerId3, in the order of the list.
  for (int id : servers.RecentList) write("ServerId" + ToText(++index), ToText(id));

  std::ostringstream text;
  document.save(text, "  ", pugi::format_indent, pugi::encoding_utf8);
  if (!Files::WriteSafely(ConfigPath(), text.str())) LogError("The settings can't be written: " + ConfigPath());
}

static void ReadConfig(const pugi::xml_node& root) {
  // Calls `read` with the file's value, if there is one; `read` returns false for an invalid value.
  auto given = [&](const std::string& name, const auto& read) {
    // A missing attribute is an empty handle that tests false, so the setting keeps its present
    // value and no warning is logged.
    auto attribute = root.attribute(name.c_str());
    if (attribute && !read(std::string(attribute.value())))
      LogWarning("CFG.xml has an unreadable " + name + ": " + attribute.value());
  };
  auto text = [&](const char* name, std::string& to) {
    given(name, [&](const std::string& value) {
      to = value;
      return true;
    });
  };
  text("LOGINED_ID", CFG::last_logined_id);
  text("LOGINED_PW", CFG::last_logined_pw);
  text("LOGINED_SERVER_KEY", HOST::current_server_key);
  given("PLAYED_CHARACTER_UID", [](const std::string& v) { return TryParse(v, CFG::last_play_character_uid); });
  for (auto& [name, value] : Switches)
    given(name, [&](const std::string& v) {
      // Only the exact text "true" switches on; any other spelling, such as "True", switches off
      // without a warning.
      value = v == "true";
      return true;
    });
  given("GRAPHIC_CAMDISTANCE", [](const std::string& v) { return TryParse(v, CFG::CameraDistance); });
  if (root.attribute("FIR_ENTER")) CFG::isFirEnter = false;
  text("LOGINED_SERVER_ID", CFG::last_logined_ip);

  auto& recent = ServerManager::Instance().RecentList;
  LogInfo("RecnetList Clear");
  // Emptied before the count is read, so a file without ServerCnt leaves the list empty instead of
  // keeping the earlier servers.
  recent.clear();
  int count = 0;
  given("ServerCnt", [&](const std::string& v) { return TryParse(v, count); });
  // The limit of 1000 keeps a damaged count from making the loop run on and on. A number missing
  // in between is passed over, and the later servers move up.
  for (int i = 1; i <= std::min(count, 1000); ++i)
    given("ServerId" + ToText(i), [&](const std::string& v) {
      recent.push_back(ToInt(v));
      return true;
    });
}

void LoadConfig() {
  if (!Files::Exists(ConfigPath())) return;
  pugi::xml_document document;
  std::string text = Files::Read(ConfigPath());
  // A damaged file is only reported. What pugixml could read before the error stays in the
  // document and is still used below.
  if (auto result = document.load_buffer(text.data(), text.size()); !result)
    LogWarning(std::string("CFG.xml is damaged: ") + result.description());
  ReadConfig(document.document_element());
  // The switches must be applied after ReadConfig, which only stores them.
  SOUND::CheckBGMOn(CFG::isEnableBGM);
  PLAYER::CheckMaskALL(CFG::isEnableMaskPC);
  PLAYER::CheckMaskEff(CFG::isEnableMaskEff);
}

// "&" and "|" separate the fields and records.
static std::string Escaped(const std::string& text) {
  // The percent sign goes first, or it would also change the ones that the other two replacements
  // put in. "A&B|50%" becomes "A%26B%7C50%25".
  return Replace(Replace(Replace(text, "%", "%25"), "&", "%26"), "|", "%7C");
}
static std::string Unescaped(const std::string& text) {
  // The reverse order of Escaped, percent sign last: a name that really contains "%26" is kept as
  // "%2526" and comes back as "%26". With the percent sign first it would end as "&".
  return Replace(Replace(Replace(text, "%7C", "|"), "%26", "&"), "%25", "%");
}

void SaveChatter() {
  std::string text;
  // A record is level, name, Hud, uid and time. Only the two free texts are escaped; a bare "&" in
  // a name would give six parts, and LoadChatter would reject the record.
  for (auto& [uid, chat] : ChatManager::Inst().ChatterList)
    text += ToText(chat->Level) + "&" + Escaped(chat->Name) + "&" + Escaped(chat->Hud) + "&" + ToText(chat->Uid) + "&" +
            chat->TimeStamp.ToString() + "|";
  Files::WriteSafely(ChatterPath(), text);
}

void LoadChatter() {
  // Without a character nothing is cleared or read; the work is handed to the delayed refresh
  // instead.
  if (!PLAYER::CurrentActor()) return UI::Delay(UI::DelayType::UPDATE_CHATTER);
  auto& chats = ChatManager::Inst();
  chats.ClearChatters();
  // Each record ends with "|", so the split leaves an empty part at the end, which must be dropped
  // or it would be reported as unreadable.
  for (const std::string& record : Split(Files::Read(ChatterPath()), "|", EmptyParts::Drop)) {
    auto parts = Split(record, "&");
    auto chat = Make<PersonChat>();
    // The size is tested first, since the parts are then taken by position. The chat partner joins
    // the list only if all tests pass, so a half-filled one is never added.
    if (parts.size() == 5 && TryParse(parts[0], chat->Level) && TryParse(parts[3], chat->Uid) &&
        DateTime::TryParse(parts[4], chat->TimeStamp)) {
      chat->Name = Unescaped(parts[1]);
      chat->Hud = Unescaped(parts[2]);
      chats.UpdateChatter(chat);
    } else {
      LogWarning("Chatter.txt has an unreadable record: " + record);
    }
  }
}

}  // namespace CFG_SAVE
