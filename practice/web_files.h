#pragma once
#include <filesystem>
#include <vector>

#include "practice/stream.h"
#include "practice/world.h"

namespace practice {

// Answers one request, for the first file of that name in the folders or for an order at the till, and hangs up.
void AnswerHttp(std::shared_ptr<Stream> stream, World& world, const std::vector<std::filesystem::path>& folders);

}  // namespace practice
