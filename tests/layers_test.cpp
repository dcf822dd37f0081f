#include "project_folder.h"

// The folders of src/ form layers: a header includes only what lies in its own layer or below. The .cpp files of the
// game may call upwards; those of base/, engine/ and config/ never know the game.
static const std::vector<std::set<std::string>> kLayers = {
    {"base"},
    {"engine"},
    {"config"},
    {"net", "app", "resources", "player", "ui"},
    {"login", "scene", "actors", "battle", "hud", "notify", "features"},
};
static constexpr int kGame = 3;

static int LayerOf(const std::string& file) {
  const std::string folder = file.substr(0, file.find('/'));
  for (int layer = 0; layer < static_cast<int>(kLayers.size()); ++layer)
    if (kLayers[layer].contains(folder)) return layer;
  return -1;
}

TEST(Layers, IncludeOnlyWhatLiesBelow) {
  const std::filesystem::path sources = ProjectFolder() + "/src";
  std::string wrong;
  for (auto& entry : std::filesystem::recursive_directory_iterator(sources)) {
    const std::string file = std::filesystem::relative(entry.path(), sources), kind = entry.path().extension();
    const int layer = LayerOf(file);
    if (kind != ".h" && kind != ".inc" && !(kind == ".cpp" && layer < kGame)) continue;
    if (file.find('/') == file.npos) continue;  // the program itself
    if (layer < 0) wrong += file + " lies in no layer\n";
    std::ifstream text(entry.path());
    const std::string_view start = "#include \"";
    for (std::string line; std::getline(text, line);) {
      if (!line.starts_with(start)) continue;
      const std::string included = line.substr(start.size(), line.find('"', start.size()) - start.size());
      if (LayerOf(included) > layer) wrong += file + " includes " + included + "\n";
    }
  }
  EXPECT_EQ(wrong, "");
}
