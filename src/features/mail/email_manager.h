#pragma once
#include <string>

#include "base/callback.h"
#include "base/list.h"
#include "features/mail/email.h"

// The player's mailbox. For each kind of request, the answers go to the latest caller.
namespace EmailManager {

extern base::List<base::Shared<Email>> emailList;   // letters, the newest first; only while the screen is open
extern base::List<base::Shared<Email>> rewardList;  // items
int GetEmailIdx(int uid);                           // in emailList, or -1
int CountNewerThan(const Email& letter);            // letters in emailList
int EmailItemTimeOut();                             // days for which items are kept
void BindRewards(const base::List<PKS_ZC_EMAILITEM>& items);  // those that wait when the player enters the world
void RemoveEmail(const Email& letter);
void Release();

// --- requests; those about one letter or pile are the record's
void Open(base::Callback<void()> listed);
void GetAllReward(Email::ItemsCallback answer);

// --- red dots
extern bool isHaveRedPoint;  // on the HUD
extern int reminders;        // how often the server has announced new letters
int isEmailRedCnt();         // unread letters
int isRewardRedCnt();        // items
std::string UnreadCnt();     // both, up to "99"; "" for none
void CheckRedDot();          // the HUD's dot stays while anything lies in the box

// --- totals of a collection of everything; nothing in the game fills these
inline base::OrderedMap<int, int> resRewardDic, itemRewardDic;

}  // namespace EmailManager
