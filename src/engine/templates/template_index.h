#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// The screens, rows and parts of a feature lie together in a folder below this one, and are found by their name.
inline constexpr std::string_view kFeatureFolders = "UI/Panel/";

// The paths of all templates of that name below kFeatureFolders, in alphabetical order.
std::vector<std::string> TemplatesNamed(std::string_view name);
// Returns folder + name if it exists; else the template of that name in a feature's folder; else folder + name again.
std::string FindTemplate(std::string_view folder, std::string_view name);

// Drops all templates that were read, with the assets that they name. What was made from them stays.
void ForgetTemplates();

}  // namespace engine
