#pragma once

namespace Share {

// What an item is: the column "Type" of its row in "Card".
enum ItemClass { Fashion = 1, Material, Consumable, Equipment };

// Its kind within the class: the column "ItemType". That of equipment is its EquipSlot.
namespace MaterialKind {
enum : int { ForgeScroll = 1, Jewel = 4, Token, Treasure };
}
namespace ConsumableKind {
enum : int { Box = 1, Potion, Piece, EquipReel, FirstUnusable = 100, PetFood = 110 };
}

// How an item is used: a locked one is paid for first.
namespace UseType {
enum : int { Plain, PayAndUse };
}

// Who may wear it: the column "sexLimit".
namespace SexLimit {
enum : int { Women, Men, Both };
}

// What a row of "Pet" stands for: its column "SubType".
namespace PetKind {
enum : int { Piece = 2, Mount };
}

}  // namespace Share
