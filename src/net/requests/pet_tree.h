/*
 * Declares the pet tree's requests; it includes net.h for Callback_Request, which the default
 * arguments below need as a complete type.
 */
#pragma once
#include "net/net.h"

// The pet tree and its ability books.
namespace NET::GAME_REQ {

void Request_OpenPet(int position);
void Request_IllusionPet(int position);
void PetGetResource();
// A caller with no interest in the outcome may leave the callback out; an empty one is then passed
// on to Send.
void Request_AbilityBookOpen(int position, Callback_Request callback = {});
void Request_AbilityOpenSlot2(int position, Callback_Request callback = {});
void Request_AbilityOpenSlot3(int position, Callback_Request callback = {});
void Request_AbilityOpenSlot2And3(int position, Callback_Request callback = {});
void Request_AbilityBookRecast(int position, bool isLock1, bool isLock2, bool isLock3, int times,
                               Callback_Request callback = {});
void Request_ChooseAbilityRecast(int position, int num, Callback_Request callback = {});

}  // namespace NET::GAME_REQ
