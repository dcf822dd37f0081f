#pragma once
#include <string>
#include <string_view>

#include "net/wire.h"

// Text by players is shown literally, wherever it is inserted: an invisible joiner keeps a name's "[ff0000]" or "\n"
// from being markup.
namespace NET {

std::string AsShown(std::string_view typed);  // leaves a text alone that has been through this before
std::string AsTyped(std::string_view shown);  // for use outside of the game

void ProtectWritten(const wire::Schema& schema, void* message);  // makes the fields with the option `written` AsShown

}  // namespace NET
