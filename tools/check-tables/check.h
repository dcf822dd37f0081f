// Checks the tables of content/XML against rules.txt, which also describes how the rules are written.
#pragma once

#include <filesystem>
#include <string>
#include <vector>

// One sentence for each fault; empty when all is well.
std::vector<std::string> CheckTables(const std::filesystem::path& content, const std::filesystem::path& rules);
