#pragma once
#include "config/data_list_manager.h"

// The rows that most features look up.
inline Row ItemRow(int id) { return DataListManager::inst.GetData("Card", id); }
inline Row SkillRow(int id) { return DataListManager::inst.GetData("Skill", id); }
