// Chat, broadcasts, emoticons and poses. The company answers whispers, and players who speak to team, family or camp.
#include "practice/chat.h"

#include "base/text.h"
#include "net/messages/chat.h"
#include "practice/company.h"
#include "practice/feature.h"
#include "practice/friends.h"
#include "practice/ledger.h"
#include "practice/looks.h"
#include "practice/news.h"

namespace practice {
namespace {

// Whispers that wait for absent players.
struct Whispers {
  base::List<PKS_ZC_CHAT_INFO> waiting;
  KEEP(waiting)
};
const Kept<Whispers> whispers("Whispers");

void KeepWhisper(Player& listener, PKS_ZC_CHAT_INFO line) {
  constexpr int Most = 100;
  auto& waiting = whispers(listener).waiting;
  // Room is made before the new line goes in: with 100 waiting, the next whisper pushes out the
  // oldest, which stands in front.
  if (waiting.Count() == Most) waiting.erase(waiting.begin());
  waiting.push_back(std::move(line));
}

void HandOverWhispers(World& world) {
  if (!world.Every(0.5)) return;
  for (Player* player : world.Guests()) {
    if (!player->guest) continue;
    // The exchange empties the kept list before anything is sent, and the loop runs over the lines
    // taken out, so none is handed over twice.
    for (auto& line : std::exchange(whispers(*player).waiting, {})) {
      player->Send(PKS_ZC_CHAT_LIST{.list = {line}});
      // The sender may have come or gone since the whisper was kept, so its present state follows
      // the line.
      TellWhoIsOnline(*player, {line.uid});
    }
  }
}

// ChannelMembers objects may be constructed before main, in an order that C++ leaves open between
// source files. A static inside the function exists from the first call on, whichever constructor
// makes it.
auto& ToldMembers() {
  static std::map<Channel, std::vector<Player*> (*)(Player&)> told;
  return told;
}

// The pointer to member selects the number to compare, camp or family. The result includes the
// player itself, which Say then skips.
std::vector<Player*> AllWithTheSame(Player& player, int Character::*group) {
  const int own = *player.character.*group;
  auto all = Everybody(*player.world);
  // A number of zero or less means no group. Then everybody is erased, rather than all those
  // without a group being thrown together.
  std::erase_if(all, [&](const Player* other) { return own <= 0 || *other->character.*group != own; });
  return all;
}

// --- what the company says

struct Reply {
  const char* heard;
  const char* says;
};
// Order matters, for ReplyTo takes the first entry found anywhere in the text: "谢谢，再见" gets the
// answer to "谢", not the farewell.
constexpr Reply kReplies[] = {{"你好", "你好呀，{name}！/笑"}, {"在吗", "在的在的，怎么啦？"},
                              {"谢", "不客气，都是朋友/害羞"}, {"副本", "好啊，等我买两瓶药就来/加油"},
                              {"组", "算我一个！/得意"},       {"再见", "回头见，路上小心/月亮"},
                              {"帮", "别急，我马上到/加油"}};
constexpr const char* kSmallTalk[] = {"哈哈，有道理/笑", "我刚在面包房排队，没看到消息/面包", "真的吗？/惊",
                                      "等我打完这只史莱姆再聊/流汗", "收到！"};

std::string ReplyTo(const Player& me, std::string_view text) {
  for (const auto [heard, says] : kReplies)
    if (text.find(heard) != text.npos) return base::Replace(says, "{name}", me.name);
  // The array's size is passed as the upper bound, so Index must leave that bound out.
  return kSmallTalk[me.world->chance.Index(0, std::size(kSmallTalk))];
}

void AnswerInAMoment(Player& me, int uid, Channel channel, std::string_view text) {
  // The reply is worked out now, since the text is a view that may be gone when the answer is due.
  // The speaker is remembered by uid and looked up again then.
  me.AfterAMoment([uid, channel, reply = ReplyTo(me, text)](Player& me) {
    Player& other = *Somebody(*me.world, uid);
    if (channel == Channel::Personal) SayTo(me, other, channel, reply);
    else Say(other, channel, reply);
  });
}

// The member whom the text names; else any member, unless it was said to the whole map.
Player* WhoAnswers(Player& me, Channel channel, std::string_view text) {
  auto there = MembersOf(me, channel);
  // Real players have uids below FirstCompanion and answer for themselves, so they are removed
  // along with members who are offline.
  std::erase_if(there,
                [&](const Player* one) { return one->Uid() < FirstCompanion || !IsOnline(*me.world, one->Uid()); });
  for (Player* one : there)
    if (text.find(one->name) != text.npos) return one;
  // On the map a line that names nobody is answered only if it contains the greeting; in the other
  // channels any line will do.
  if (there.empty() || (channel == Channel::Map && text.find("你好") == text.npos)) return nullptr;
  return there[static_cast<std::size_t>(me.world->chance.Index(0, static_cast<int>(there.size())))];
}

// --- requests

// The game itself shows the player's own line. The others get a broadcast as an announcement.
void Chat(Player& me, const PKS_CZ_CHAT& m) {
  constexpr int Longest = 200;
  const std::string text = base::TextPart(m.content, 0, Longest);
  // What is empty or broken after the cut to 200 is dropped without an answer.
  if (text.empty() || !base::ValidUtf8(text)) return;
  const Channel channel{m.chatChannel};
  if (channel != Channel::Personal) {
    Say(me, channel, text);
    if (Player* other = WhoAnswers(me, channel, text)) AnswerInAMoment(me, other->Uid(), channel, text);
  } else if (Player* other = Somebody(*me.world, m.param)) {
    // A real player receives the whisper, or finds it later through SayTo. One of the company gets
    // no line; its reply is scheduled instead, if it is online.
    if (!other->Wanders()) SayTo(*other, me, channel, text);
    else if (IsOnline(*me.world, m.param)) AnswerInAMoment(me, m.param, channel, text);
  }
}

void Broadcast(Player& me, const PKS_CZ_USE_SPEAKER& m) {
  enum { Done = 0, NoDiamonds = 25, NotAllowed = 33, NoItem = 34, TooLong = 35 };
  constexpr int Longest = 25, Horn = 104, Speaker = 0;
  World& world = *me.world;
  const auto answer = [&](int result) { me.Send(PKS_ZC_USE_SPEAKER{.result = result}); };
  // The text is checked before payment, so a refused broadcast costs neither horn nor diamonds.
  if (m.content.empty() || !base::ValidUtf8(m.content)) return answer(NotAllowed);
  if (base::TextLength(m.content) > Longest) return answer(TooLong);
  if (m.itemUid) {
    const PKS_ZC_ITEM* item = FindItem(me, m.itemUid);
    // TakeItem stands last in the chain, so nothing is taken unless the item was found and is a
    // horn.
    if (!item || world.tables["Card"][item->type_id].Int("ItemType") != Horn || !TakeItem(me, m.itemUid, 1))
      return answer(NoItem);
  } else if (!Pay(me, Diamonds, world.tables["ConstConfig"][1].Int("SpeakerCost"))) {
    return answer(NoDiamonds);
  }
  answer(Done);
  // The values in the list carry no names. Their order alone tells them apart, and numbers travel
  // as text.
  world.Tell(0, PKS_ZC_ANNOUNCEMENT{
                    .type = Speaker,
                    .list = {SignOf(me.character->camp), std::to_string(me.Uid()), me.name, std::to_string(me.level),
                             me.Job().Text("face_Icon"), m.content, Describe(me).faceUrl}});
}

// In a dungeon that the game runs itself the player never arrives here, but must still see its own deed.
template <class M>
void Show(Player& me, const M& deed) {
  me.Send(deed);
  // The last argument leaves the player out, who got the deed a line earlier.
  me.world->Tell(me.zone, deed, &me);
}
void Feel(Player& me, const PKS_CZ_EMOTICON& m) {
  Show(me, PKS_ZC_EMOTICON{.character_instance_id = me.id, .emot_id = m.emot_id});
}
void Pose(Player& me, const PKS_CZ_POSE& m) {
  Show(me, PKS_ZC_POSE{.character_instance_id = me.id, .pose_id = m.pose_id});
}

void GiveHorns(Player& me) {
  // This is the id of an item, whereas Horn in Broadcast is a value of the column "ItemType".
  constexpr int Horn = 50011;
  Give(me, Horn, 3);
}

const Answers answers{Chat, Broadcast, Feel, Pose};
const Feature feature{{.step = HandOverWhispers, .veteran = GiveHorns}};

}  // namespace

ChannelMembers::ChannelMembers(Channel channel, std::vector<Player*> (*members)(Player&)) {
  // A second registration for the same channel replaces the first.
  ToldMembers()[channel] = members;
}

std::vector<Player*> MembersOf(Player& player, Channel channel) {
  // Registered functions come first, so they also override the built-in rules for camp, family and
  // map below.
  if (ToldMembers().contains(channel)) return ToldMembers()[channel](player);
  if (channel == Channel::Camp) return AllWithTheSame(player, &Character::camp);
  if (channel == Channel::Family) return AllWithTheSame(player, &Character::family);
  const Player* onStage = player.world->FindPlayer(player.Uid());
  if (channel == Channel::Map && onStage) return player.world->In<Player>(onStage->zone);
  // Personal and other channels without a rule have no members, so Say reaches nobody there.
  return {};
}

void Say(Player& speaker, Channel channel, std::string_view text) {
  for (Player* listener : MembersOf(speaker, channel))
    if (listener->Uid() != speaker.Uid()) SayTo(*listener, speaker, channel, text);
}

void SayTo(Player& listener, Player& speaker, Channel channel, std::string_view text) {
  // Only a whisper to an absent real player waits. Other lines for a listener without ears are
  // dropped by the next check.
  const bool waits = channel == Channel::Personal && !listener.guest && !listener.Wanders();
  if (!waits && !listener.HasEars()) return;
  // The line is completed at once, even if it has to wait, so a kept whisper carries the time,
  // level and looks of the moment when it was spoken.
  const PKS_ZC_CHAT_INFO line{.uid = speaker.Uid(),
                              .chatChannel = static_cast<int>(channel),
                              .hardFace = speaker.Job().Text("face_Icon"),
                              .content = text,
                              .name = speaker.name,
                              .camp = speaker.character->camp,
                              .sendTime = speaker.world->UnixTime(),
                              .level = speaker.level,
                              .faceUrl = Describe(speaker).faceUrl};
  if (waits) KeepWhisper(listener, line);
  else listener.Send(PKS_ZC_CHAT_LIST{.list = {line}});
}

void SystemLine(Player& listener, std::string_view text) {
  listener.Send(PKS_ZC_CHAT_LIST{.list = {{.chatChannel = static_cast<int>(Channel::System),
                                           .hardFace = "",
                                           .content = text,
                                           .name = "",
                                           .faceUrl = ""}}});
}

}  // namespace practice
