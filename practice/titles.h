#pragma once

// Titles of the table "Title". Those with a cell "Earned" come by themselves.
namespace practice {
struct Player;

bool HasTitle(const Player& player, int title);
void GiveTitle(Player& player, int title);
void TakeTitle(Player& player, int title);  // even if it is worn

}  // namespace practice
