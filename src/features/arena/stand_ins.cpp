// What others already call of this feature. The file goes when the feature is there.
#include "base/not_built.h"
#include "features/arena/jjc_manager.h"
#include "features/arena/panel_arena.h"
#include "features/arena/panel_arena_result.h"
#include "features/arena/panel_pvp.h"
#include "features/arena/pvp_exp_manager.h"

// Static members need a definition outside their class. These start as false or 0, which is what a
// reader finds until something writes to them.
MISSING_VALUE bool JJCManager::isJJC = false;
MISSING_VALUE bool JJCManager::isPlaying = false;
MISSING_VALUE bool PLAYER::isRankGoDown = false;
MISSING_VALUE int Arena::myId = 0;
MISSING_VALUE bool Arena::deadInJJC = false;
// The parameter has no name because the body ignores the text. The string repeats the qualified
// name by hand, so a rename has to touch both.
STUB void Arena::MatchMsgBoxTransform(const std::string&) { NOT_BUILT("Arena::MatchMsgBoxTransform"); }
// Entries with a result type carry a neutral value as a further argument: false, 0, -1 or nullptr.
// Void entries have none.
MISSING(void, Panel_ArenaResult::Init(bool, bool))
MISSING(void, Panel_PVP::UpdateLife(bool))
MISSING(void, Panel_PVP::Invalidate_Buff())
MISSING(bool, PVPExpManager::IsInMap(), false)
MISSING(int, PVPExpManager::CurMapID(), 0)
MISSING(bool, PVPExpManager::IsMap(int), false)
MISSING(int, PVPExpManager::GetSuitableMapId(int), -1)
MISSING(int, PVPExpManager::TicketId(), 0)
MISSING(void, PVPExpManager::CheckAddExp(int, int))
MISSING(void, JJCManager::Reset())
MISSING(void, JJCManager::Init(bool, List<int>, List<std::string>, bool, bool))
MISSING(Shared<Actor_Info>, NET::GAME_RES::ParseReplyCharacterInfo(const std::string&, bool, bool&), nullptr)
MISSING(void, Arena::SetRecAlpha(float))
