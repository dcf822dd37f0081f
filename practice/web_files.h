#pragma once
#include <filesystem>
#include <vector>

#include "practice/stream.h"

namespace practice {

// Answers one request for a file with the first of that name in the folders, and hangs up.
void AnswerHttp(std::shared_ptr<Stream> stream, const std::vector<std::filesystem::path>& folders);

}  // namespace practice
