#pragma once
#include <string>

#include "config/data_list.h"
#include "engine/draw/texture.h"

// The table "JobCharacter" knows jobs by what players call them, men and women alike.
namespace JobCharacter {

std::string GetJobName(std::string_view jobName, int sex);  // the name of its row of "Job", for a PlayerSex
base::Shared<engine::Texture> FaceOf(std::string_view jobName, int sex);

}  // namespace JobCharacter
