// Chat, emoticons and poses. Those who wander about answer when they are greeted.
#include "net/messages/chat.h"
#include "base/text.h"
#include "practice/feature.h"

namespace practice {
namespace {

enum Channel { CAMP = 1, SYSTEM, NOTICE, TEAM, FAMILY, MAP, ALL, PERSONAL };

PKS_ZC_CHAT_LIST Line(const Player& speaker, int channel, std::string_view face, std::string_view text) {
  return {.list = {{.uid = speaker.Uid(),
                    .chatChannel = channel,
                    .hardFace = face,
                    .content = text,
                    .name = speaker.name,
                    .level = speaker.level,
                    .faceUrl = ""}}};
}

void Say(Player& me, const PKS_CZ_CHAT& m) {
  constexpr int Longest = 200;
  const std::string text = base::TextPart(m.content, 0, Longest);
  if (text.empty() || !base::ValidUtf8(text)) return;
  World& world = *me.world;
  const auto line = Line(me, m.chatChannel, m.hardFace, text);
  if (m.chatChannel == PERSONAL) {
    if (Player* other = world.FindPlayer(m.param)) other->Send(line);
    return me.Send(line);
  }
  if (m.chatChannel != MAP && m.chatChannel != ALL) return me.Send(line);  // camps, teams and families are small here
  world.Tell(m.chatChannel == MAP ? me.zone : 0, line);
  for (const Player* player : world.In<Player>(me.zone))
    if (player->Wanders() && text.find(player->name) != text.npos)
      world.Tell(me.zone, Line(*player, m.chatChannel, "", "你好，" + me.name + "！"));
}

// It runs over everybody's screen; and somebody is lucky at the same time.
void Speak(Player& me, const PKS_CZ_USE_SPEAKER& m) {
  constexpr int Longest = 60, Speaker = 0, TreasureItem = 32;
  const std::string text(base::TextPart(m.content, 0, Longest));
  me.Send(PKS_ZC_USE_SPEAKER{.result = 0});
  if (text.empty() || !base::ValidUtf8(text)) return;
  me.world->Tell(0, PKS_ZC_ANNOUNCEMENT{.type = Speaker,
                                        .list = {"%M01", std::to_string(me.character->uid), me.name,
                                                 std::to_string(me.level), m.hardFace, text, ""}});
  me.world->Tell(0, PKS_ZC_ANNOUNCEMENT{.type = TreasureItem, .list = {"%M02", "小鹿", "30104"}});
}

void Feel(Player& me, const PKS_CZ_EMOTICON& m) {
  me.world->Tell(me.zone, PKS_ZC_EMOTICON{.character_instance_id = me.id, .emot_id = m.emot_id});
}

void Pose(Player& me, const PKS_CZ_POSE& m) {
  me.world->Tell(me.zone, PKS_ZC_POSE{.character_instance_id = me.id, .pose_id = m.pose_id});
}

const Answers answers{Say, Speak, Feel, Pose};

}  // namespace
}  // namespace practice
