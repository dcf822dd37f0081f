/*
 * Gives a chat test its own folder and small configuration tables, and short ways in and out of
 * the chat. Hear enters where messages of the server arrive, Write goes through the controls of a
 * screen, and Lines reads the rows back, so a test can follow a line from message to display.
 * Write and Lines need an open screen, such as the one Window returns.
 */
#pragma once
#include "engine/controls/input_field.h"
#include "engine/platform/storage.h"
#include "features/chat/chat_manager.h"
#include "features/chat/chat_screens.h"
#include "features/chat/msg_items.h"
#include "features/chat/panel_chat_above.h"
#include "features/social_world.h"
#include "net/messages/chat.h"
#include "temp_folder.h"
#include "ui/ui.h"

// Channels keep three lines, and the map's wants two seconds between the player's own.
struct ChatWorld : SocialWorld {
  using Type = DEF_CHAT::Type;
  TempFolder folder;  // the block list goes there
  ChatWorld() {
    Folders::Use(folder.path, folder.path, std::string(Folders::Package()));
    Table(R"(<idspace id="ChatConfig">
      <row id="1" name="Map" showCnt="3"/> <row id="2" name="Person" showCnt="3"/> <row id="3" name="Front" showCnt="3"/>
      <row id="4" name="MaxShowCnt" showCnt="30"/> <row id="5" name="MapDelta" Delta="2"/>
      <row id="6" name="NoticeDelta" Delta="5"/></idspace>)");
    Table(R"(<idspace id="Announce"><row id="1" name="family_help" dec="HELP"/></idspace>)");
    Table(R"(<idspace id="ConstConfig"><row id="1" SpeakerCost="10"/></idspace>)");
  }
  // Members are initialised before the constructor's body, so the manager is fetched before the
  // folders and tables above are set.
  ChatManager& chats = ChatManager::Inst();

  // The sender is told apart by uid alone: name and level stay the same for all.
  void Hear(Type channel, std::string text, int uid = 5) {
    Receive(PKS_ZC_CHAT_LIST{
        .list = {{.uid = uid, .chatChannel = static_cast<int>(channel), .content = text, .name = "Ben", .level = 9}}});
  }
  Part Window(Type channel) {
    ShowChat(channel);
    Run(0.3f);
    return Part(UI::GetPanel<Panel_ChatAbove>()->object);
  }
  void Write(const Part& screen, std::string_view text) {
    screen["Sprite_Input"].Get<Input>()->SetValue(text);
    screen.Click("Sprite_SendBtn");
    Frame();
  }
  // What the shown rows say, from the top.
  static std::vector<std::string> Lines(const Part& screen) {
    std::vector<std::string> lines;
    for (auto& row : screen.object->AllBelow<MsgBaseItem>()) lines.push_back(WordsOf(*row->Data()));
    return lines;
  }
};
