#pragma once

namespace GameManager {
bool ChristmasActivityCheck();  // the holidays' event runs
}
