// Fifty lines a second into the open chat window.
#include <benchmark/benchmark.h>

#include "config/data_list_manager.h"
#include "config/text.h"
#include "engine/core/frame.h"
#include "engine/core/scene.h"
#include "engine/platform/resource.h"
#include "engine/widgets/draw_panel.h"
#include "features/chat/chat_screens.h"
#include "features/chat/panel_chat.h"
#include "net/handlers.h"
#include "net/messages/chat.h"
#include "ui/ui.h"

// Counts the object itself and everything under it, so one without children gives 1.
static int ObjectsBelow(const Object& object) {
  int count = 1;
  for (const Object* child : object.Children()) count += ObjectsBelow(*child);
  return count;
}

static void ChatFlood(benchmark::State& state) {
  Resource::AddShippedContent();
  // A table found in both folders is parsed from both; one found in neither adds nothing.
  DataListManager::inst.CustomParseXml = [](const std::string& table) {
    for (auto folder : {"XML/Client/", "XML/Server/"})
      if (std::string text; Resource::Read(folder + table + ".xml", text)) DataListManager::inst.Parse("", text);
  };
  // The interface outlives a run, so the second channel and repeated runs use the one already
  // there.
  if (!UI::GetRoot()) {
    TEXT::BindTable();
    UI::MakeRoot();
    UI::InitScene();
  }
  UI::SetVisiblePanel<Panel_Chat>(true);
  ShowChat(DEF_CHAT::Type{static_cast<int>(state.range(0))});

  constexpr const char* Lines[] = {"好", "我来！药都带够了/笑", "八点整打史莱姆王，还差一位治疗，谁有空？",
                                   "求组队/加油/加油",
                                   "今晚阵营战，大家记得提前到。带上火把和面包，天黑以前在喷泉边集合/怒"};
  int frame = 0, said = 0;
  // One frame of the flood: the news arrives, the frame runs, then the panels prepare what they
  // would draw.
  const auto step = [&] {
    PKS_ZC_CHAT_LIST news;
    // Keeps the total at 50 lines for 30 frames in whole numbers: frame 1 brings it to 1, frame 2
    // to 3, frame 3 to 5.
    for (++frame; said < frame * 50 / 30; ++said)
      news.list.push_back({.uid = 100 + said % 40,
                           .chatChannel = static_cast<int>(DEF_CHAT::Type::Map),
                           .hardFace = said % 2 ? "face_mage_f" : "face_knight_m",
                           .content = Lines[said % 5],
                           .name = "银杏树下的旅人",
                           .camp = said % 3,
                           .level = 45,
                           .faceUrl = ""});
    NET::GAME_RES::OnTextChatMsg(news);
    RunFrame(1.0 / 30);
    for (auto* panel : DrawPanel::InOrder()) panel->Prepare();
  };
  // 150 steps are five seconds and 250 lines, more than either channel keeps.
  for (int i = 0; i < 150; ++i) step();  // until the window is full
  const int before = ObjectsBelow(Scene::Root());
  for (auto _ : state) step();
  state.counters["objects"] = before;
  // Once the window is full, old rows should go as new ones come, so a number that climbs with the
  // length of the run means that objects pile up.
  state.counters["grown"] = ObjectsBelow(Scene::Root()) - before;
}
// The map's channel keeps 30 rows, the one of all channels 120.
BENCHMARK(ChatFlood)->Name("chat-flood")->ArgName("channel")->Arg(6)->Arg(7)->Unit(benchmark::kMillisecond);
