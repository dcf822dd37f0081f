#pragma once
#include <string>

#include "base/date_time.h"
#include "base/ordered_map.h"
#include "base/ref.h"

struct TextMsgData;

// Somebody the player talks to in private.
class PersonChat : public base::Tracked {
 public:
  int Uid = 0;
  std::string Name;
  int Level = 0;
  base::DateTime TimeStamp;  // of the last line
  std::string Hud;           // the sprite of the face
  bool IsKnown = false;      // a friend
  bool IsOnline = true;
  int EventNum = 0;  // lines that the player hasn't read yet
};

class ChatManager {
 public:
  static ChatManager& Inst();
  base::OrderedMap<int, base::Shared<PersonChat>> ChatterList;  // by uid
  base::Shared<PersonChat> CurPerson;                           // the chosen one, or none
  void ChangeChatter(int uid);                                  // chooses one, and draws the screen anew
  void UpdateChatter(base::Shared<PersonChat> chat);            // adds one, or brings one up to date
  void SendMessage(base::Shared<TextMsgData> message);          // to the family
};
