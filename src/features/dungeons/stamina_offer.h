#pragma once

// Asks whether to buy stamina for diamonds, as the screens of dungeons do. When none can be bought today it leads to
// the VIP levels.
void OfferStamina();
