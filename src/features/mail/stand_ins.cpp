// What others already call of this feature. The file goes when the feature is there.
#include "base/not_built.h"
#include "features/mail/email_manager.h"

MISSING_VALUE bool EmailManager::isHaveRedPoint = false;
MISSING(std::string, EmailManager::UnreadCnt(), {})
MISSING(void, EmailManager::BindRewards(const List<PKS_ZC_EMAILITEM>&))
