#pragma once
#include <string>

#include "base/callback.h"
#include "base/list.h"
#include "features/mail/email.h"

struct PKS_ZC_ATTACHMENT_PICKUP;
struct PKS_ZC_UPDATE_EMAILITEMS;

// The player's mailbox. Of each kind of request the last asker gets the answers.
namespace EmailManager {

extern base::List<base::Shared<Email>> emailList;   // letters, the newest first; only while the screen is open
extern base::List<base::Shared<Email>> rewardList;  // items
int GetEmailIdx(int uid);                           // in emailList, or -1
int EmailItemTimeOut();                             // days for which items are kept
void BindRewards(const base::List<PKS_ZC_EMAILITEM>& items);  // that wait when the player enters the world
void Release();

// --- requests
using ItemsCallback = base::Callback<void(const PKS_ZC_UPDATE_EMAILITEMS&)>;  // also hears of items that come unasked
void Open(base::Callback<void()> listed);
void GetDetail(const Email& letter, base::Callback<void(base::Shared<Email>)> read);  // none: it has left the list
void Receive(const Email& letter, base::Callback<void(const PKS_ZC_ATTACHMENT_PICKUP&)> answer);
void Get(const Email& item, ItemsCallback answer);
void GetAllReward(ItemsCallback answer);

// --- red dots
extern bool isHaveRedPoint;  // on the HUD
int isEmailRedCnt();         // unread letters
int isRewardRedCnt();        // items
std::string UnreadCnt();     // both, up to "99"; "" for none
void CheckRedDot();          // the HUD's dot stays while anything lies in the box

}  // namespace EmailManager
