#pragma once

struct SocketData;

namespace NET {

// Whether repeating this request would cost the player twice, or undo what it did.
bool Costs(const SocketData& request);

}  // namespace NET
