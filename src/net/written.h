#pragma once
#include <string>
#include <string_view>

#include "net/wire.h"

// What players write is shown as it stands, whatever text it becomes part of: a joiner that nobody sees keeps a name's
// "[ff0000]" or "\n" from being markup.
namespace NET {

std::string AsShown(std::string_view typed);  // or shown already
std::string AsTyped(std::string_view shown);  // for those outside of the game

void ProtectWritten(const wire::Schema& schema, void* message);  // its fields with the option `written`

}  // namespace NET
