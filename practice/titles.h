#pragma once

// Titles of the table "Title". Those with a cell "Earned" come by themselves.
namespace practice {
struct Player;

bool HasTitle(const Player& player, int title);
void GiveTitle(Player& player, int title, int instead = 0);  // in place of an older one, which is taken
void TakeTitle(Player& player, int title);  // the game hears of it at its next login; it is no longer worn

}  // namespace practice
