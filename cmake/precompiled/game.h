#pragma once
#include "system.h"

// Game code uses the names of both libraries as its own.
namespace base {}
namespace engine {}
using namespace base;
using namespace engine;
