#pragma once
#include "config/data_list_manager.h"

// The rows that most features look up.
inline Row ItemRow(int id) { return DataListManager::inst.GetData("Card", id); }
inline Row SkillRow(int id) { return DataListManager::inst.GetData("Skill", id); }
inline Row JobRow(int id) { return DataListManager::inst.GetData("Job", id); }
inline Row JobRow(std::string_view name) { return DataListManager::inst.GetData("Job", name); }
inline Row ConstConfig() { return DataListManager::inst.GetData("ConstConfig", 1); }  // prices, limits and hours

inline std::string FaceOfJob(std::string_view job) { return JobRow(job).GetString("face_Icon"); }  // a sprite
