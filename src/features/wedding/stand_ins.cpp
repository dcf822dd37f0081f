// What others already call of this feature. The file goes when the feature is there.
#include "base/not_built.h"
#include "features/wedding/lover_info.h"

MISSING(void, WeddingManager::SendWeddingGoRegistryRequest(int))
MISSING(void, WeddingManager::ResetLoverInfo())
MISSING(Shared<WeddingManager::LoverInfo>, WeddingManager::GetLoverInfo(), nullptr)
