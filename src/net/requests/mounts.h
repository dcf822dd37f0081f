/*
 * Declares the mount requests; those for strengthening take no arguments, so their messages don't
 * name a mount.
 */
#pragma once
#include <cstdint>

// Mounts.
namespace NET::GAME_REQ {

void Request_ActivateMounts(int type_id);
void Request_Mount(int type_id, bool isEquip, int owner_instance_id);
// Uids that differ only above the low 32 bits look alike in the message: 0x100000005 is sent as 5.
void Request_Pet(std::uint64_t pet_uid, bool isExist, int owner_instance_id);
void Request_MountStrengthenLevel();
void Request_MountStrengthenStar();
void Request_GetMount();

}  // namespace NET::GAME_REQ
