// What stands around the world: the small map, the chat, the list of quests.
#include "net/requests/chat.h"
#include "tour/player.h"

namespace tour {

// Sends three chat lines as requests instead of typing them, then works the chat strip, the small
// map and the quest list. What a step opens or folds it puts back before it ends.
static const Step chat(55, "the chat strip", [] {
  constexpr int Map = 6;
  // The third line is far longer than the others, so the pictures show how a long message is laid
  // out.
  for (auto line : {"喷泉边集合！", "有人一起去矿洞吗？",
                    "我在铁匠铺门口等你们，记得带上火把、绳子和足够的面包，天黑以前一定要回到镇上来。"})
    NET::GAME_REQ::Chat(line, Map, "", 0);
  Wait(1);
  Picture("what people say");
  Tap("Panel_Chat/Sprite_Direct");
  Wait(0.5f);
  Picture("all that they said");
  Tap("Panel_Chat/Sprite_Direct");
});

static const Step smallMap(56, "the small map", [] {
  Tap("Panel_MiniMap/Sprite_Out");
  Tap("Panel_MiniMap/Sprite_Eye");
  Wait(0.5f);
  Picture("a wider map without the others");
  Tap("Panel_MiniMap/Sprite_Eyeoff");
  Tap("Panel_MiniMap/Sprite_In");
  Tap("Panel_MiniMap/Sprite_Minimap");
  Wait(0.2f);
  Picture("the map is folded");
  Tap("Panel_MiniMap/Sprite_Minimap");
  Tap("Widget_Quest(Clone)/tweenclose");
  Wait(0.5f);
  Picture("the quests are folded");
  Tap("Widget_Quest(Clone)/tweenclose");
});

}  // namespace tour
