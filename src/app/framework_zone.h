/*
 * Makes the framework that MakeFrameWork falls back on for maps.
 */
#pragma once
#include <memory>

#include "app/framework.h"

std::unique_ptr<IFrameWork> MakeZoneFrameWork();
