#pragma once

struct SocketData;

namespace NET {

// Made twice, this request takes twice from the player, or undoes what it has done.
bool Costs(const SocketData& request);

}  // namespace NET
