#include "net/questions.h"

#include "base/log.h"
#include "engine/controls/events.h"
#include "engine/controls/taps.h"
#include "engine/core/frame.h"
#include "engine/core/object.h"
#include "net/costs.h"
#include "net/frame.h"
#include "net/loss.h"
#include "net/messages/all.h"
#include "net/net.h"
#include "scene/map_manager.h"
#include "ui/wait.h"

namespace NET {
namespace {

constexpr float kPatience = 1;  // seconds; until then nobody needs a sign
constexpr float kLongestRest = 3;
constexpr float kLongestHold = 10;   // of a tapped request that costs nothing: its answer may have an unknown name
constexpr float kLongestDelay = 30;  // of an answer, while the server speaks
constexpr float kLongestPause = 15;  // of a server that is well: it sends heartbeats

constexpr const wire::Schema* kReceived[] = {
#define HANDLER(owner, name, message) &message::schema,
#include "net/handlers.inc"
#undef HANDLER
};

// Most answers are named like their requests. These have others; some requests can be answered in several ways.
struct Pair {
  std::uint32_t request, answer;
};
template <class Request, class Answer>
constexpr Pair Gets{Request::messageId, Answer::messageId};
constexpr Pair kOthers[] = {
    // the world and its dungeons
    Gets<PKS_CZ_ZONE_CHANGECHANNEL, PKS_ZC_CHANGECHANNEL>,
    Gets<PKS_CZ_MOVE_ZONE, PKS_ZC_ENTER_ZONE>,
    Gets<PKS_CZ_CHARACTER_TRIGGER, PKS_ZC_INTERACTION>,
    Gets<PKS_CZ_CHARACTER_TRIGGER, PKS_ZC_ENTER_ZONE>,
    Gets<PKS_CZ_LEAVE_DUNGEON, PKS_ZC_ENTER_ZONE>,
    Gets<PKS_CZ_LEAVE_BATTLE_ZONE, PKS_ZC_ENTER_ZONE>,
    Gets<PKS_CZ_INTERACTION, PKS_ZC_ENTER_ZONE>,
    Gets<PKS_CZ_ENTER_FAMILY_DUNGEON, PKS_ZC_ENTER_DUNGEON>,
    Gets<PKS_CZ_LEAVE_FAMILY_DUNGEON, PKS_ZC_ENTER_ZONE>,
    Gets<PKS_CZ_LEAVE_FAMILY_DUNGEON, PKS_ZC_FAMILY_DUNGEON_LEAVE_REWARD>,
    Gets<PKS_CZ_QUICK_FINISH_DUNGEON, PKS_ZC_DUNGEON_REWARD>,
    Gets<PKS_CZ_DUNGEON_LOTTERY, PKS_ZC_DUNGEON_LOTTERY_REWARD>,
    Gets<PKS_CZ_RESET_PRAYER, PKS_ZC_WONDERLAND_PRAYER>,
    Gets<PKS_CZ_GET_PRAYER_REWARD, PKS_ZC_GET_PRAYER>,
    // quests and skills
    Gets<PKS_CZ_ITEM_USE, PKS_ZC_USE_TREASURE>,
    Gets<PKS_CZ_QUEST_COMPLETE, PKS_ZC_UPDATE_QUESTS>,
    Gets<PKS_CZ_REFRESH_DAILY_QUEST_STARS, PKS_ZC_QUEST>,
    Gets<PKS_CZ_QUICK_REFRESH_DAILY_QUEST_STARS, PKS_ZC_QUEST>,
    Gets<PKS_CZ_GET_ACTIVITY_TREASURE_TASK, PKS_ZC_QUEST>,
    Gets<PKS_CZ_SKILLBOTTON, PKS_ZC_SKILL_LIST>,
    Gets<PKS_CZ_EQUIP_TITLE, PKS_ZC_UPDATE_TITLE>,
    Gets<PKS_CZ_EQUIP_TITLE, PKS_ZC_CHANGE_TITLE>,
    Gets<PKS_CZ_EQUIP_TITLE, PKS_ZC_EQUIP_TITLE_FAILED>,
    // pets and cards
    Gets<PKS_CZ_PET_BUY, PKS_ZC_PetBuy>,
    Gets<PKS_CZ_PET_HATCH, PKS_ZC_PetHatch>,
    Gets<PKS_CZ_PetGetResource, PKS_ZC_PetResource>,
    Gets<PKS_CZ_PetGetResource, PKS_ZC_PetResourcesList>,
    Gets<PKS_CZ_AbilityBookOpen, PKS_ZC_AbilityBook>,
    Gets<PKS_CZ_AbilityBookRecast, PKS_ZC_RecastResult>,
    Gets<PKS_CZ_ChooseAbilityRecast, PKS_ZC_RecastResult>,
    Gets<PKS_CZ_OPEN_TAVERN_BOX, PKS_ZC_TAVERN_BOX_INFO>,
    Gets<PKS_CZ_REFRESH_TAVERN_BOX, PKS_ZC_TAVERN_BOX_INFO>,
    // other players
    Gets<PKS_CZ_LOVER_GET_ENGAGEMENT, PKS_ZC_LOVER_GOTO_PRIEST>,
    Gets<PKS_CZ_LOVER_GET_ENGAGEMENT, PKS_ZC_LOVER_FAIL>,
    Gets<PKS_CZ_LOVER_GET_MARRIED_REQUSET, PKS_ZC_LOVER_FAIL>,
    Gets<PKS_CZ_LOVER_GET_MARRIED_ANSWER, PKS_ZC_LOVER_FAIL>,
    Gets<PKS_CZ_JOIN_TEAM, PKS_ZC_CREATE_TEAM>,
    Gets<PKS_CZ_ANSWER_INVITE_JOIN_TEAM, PKS_ZC_CREATE_TEAM>,
    Gets<PKS_CZ_ANSWER_INVITE_JOIN_TEAM, PKS_ZC_JOIN_TEAM>,
    Gets<PKS_CZ_ANSWER_JOIN_TEAM, PKS_ZC_TEAM_MEMBER>,
    Gets<PKS_CZ_GET_ACQUISITION_TASK, PKS_ZC_ACQUISITION_TASK>,
    Gets<PKS_CZ_STRANGER_LIST, PKS_ZC_STREANGER_LIST>,
    Gets<PKS_CZ_SEARCH_FRIEND, PKS_ZC_SEARCH_FRIEND_INFO>,
    Gets<PKS_CZ_GET_EMAILITEMS, PKS_ZC_UPDATE_EMAILITEMS>,
    Gets<PKS_CZ_PICKUP_ATTACHMENT, PKS_ZC_ATTACHMENT_PICKUP>,
    Gets<PKS_CZ_JJC_CHALLENGE_PC, PKS_ZC_ENTER_DUNGEON>,
    Gets<PKS_CZ_JJC_CHALLENGE_PC, PKS_ZC_JJC_CHALLENGE_RESULT>,
    Gets<PKS_CZ_JJC_SAVE_SKILL, PKS_ZC_JJC_SKILL>,
    Gets<PKS_CZ_FAMILY_INFO, PKS_ZC_FAMILY_LIST>,
    Gets<PKS_CZ_FAMILY_INFO, PKS_ZC_FAMILY_DETAIL_INFO>,
    Gets<PKS_CZ_GET_FAMILY_WAR_INFO, PKS_ZC_FAMILY_WAR_LIST>,
    Gets<PKS_CZ_OPEN_FAMILY_WAR_MEMBER, PKS_ZC_FAMILY_WAR_MEMVER_LIST>,
    Gets<PKS_CZ_GET_FAMILY_DUNGEON_INFO, PKS_ZC_FAMILY_NOTIFY>,
    Gets<PKS_CZ_GET_FAMILY_DUNGEON_INFO, PKS_ZC_FAMILY_DUNGEON_VIEW>,
    Gets<PKS_CZ_GET_FAMILY_DUNGEON_REWARD, PKS_ZC_FAMILY_NOTIFY>,
    Gets<PKS_CZ_GET_FAMILY_DUNGEON_REWARD, PKS_ZC_FAMILY_DUNGEON_VIEW>,
    Gets<PKS_CZ_GET_FAMILY_DUNGEON_REWARD, PKS_ZC_FAMILY_DUNGEON_REWARD>,
    Gets<PKS_CZ_GET_FAMILY_DUNGEON_FIRST, PKS_ZC_FAMILY_DUNGEON_FIRST_WIN_LIST>,
    Gets<PKS_CZ_GET_FAMILY_DUNGEON_SINGLE, PKS_ZC_FAMILY_DUNGEON_SINGLE_DAMAGE_LIST>,
    Gets<PKS_CZ_GET_FAMILY_DUNGEON_ACCUMULATE, PKS_ZC_FAMILY_DUNGEON_ACCUMULATE_DAMAGE_LIST>,
    // the shop and what is given away
    Gets<PKS_CZ_EXCHANGE, PKS_ZC_EXCHANGERESULTLIST>,
    Gets<PKS_CZ_GET_RECHARGE_HISTORY, PKS_ZC_RECHARGE_HISTORY>,
    Gets<PKS_CZ_GET_ACTIVITY_COUNTER, MSG_ZC_ACTIVITY_COUNTER>,
    Gets<PKS_CZ_GET_DIAMOND_TURNTABLE_REWARD, PKS_ZC_GET_TURNTABLE_REWARD>,
    Gets<PKS_CZ_GET_TURNTABLE_HISTORY, PKS_ZC_TURNTABLE_HISTORY>,
    Gets<PKS_CZ_GET_WELFARE, PKS_ZC_WELFARE>,
    Gets<PKS_CZ_GET_SIGNING_DAILY, PKS_ZC_SIGNING_DAILY>,
    Gets<PKS_CZ_REPARATION_SIGNING_DAILY, PKS_ZC_SIGNING_DAILY>,
    Gets<PKS_CZ_GET_FIRST_SEVEN_DAILY, PKS_ZC_FIRST_SEVEN_DAILY>,
    Gets<PKS_CZ_REPARATION_FIRST_SEVEN_DAILY, PKS_ZC_FIRST_SEVEN_DAILY>,
    Gets<PKS_CZ_GET_CHRISMAS_DAILY, PKS_ZC_CHRISTMAS_SEVEN_DAILY>,
    Gets<PKS_CZ_GET_LEVEL_REWARD, PKS_ZC_LEVEL_REWARD>,
    Gets<PKS_CZ_GET_ONLINE_REWARD, PKS_ZC_ONLINE_REWARD>,
};

// PKS_CZ_X, from client to zone, and PKS_ZC_X; PKS_CB_X and PKS_BC_X. Those that go both ways have one name.
bool IsNamedLike(std::string_view request, std::string_view answer) {
  if (request == answer) return true;
  return request.size() == answer.size() && request.size() > 7 && request.substr(7) == answer.substr(7) &&
         request[4] == answer[5] && request[5] == answer[4];
}

std::vector<std::uint32_t> AnswersTo(const wire::Schema& request) {
  std::vector<std::uint32_t> answers;
  if (request.id == PKS_CZ_CHAT::messageId) return answers;            // who writes too fast is told so
  if (request.id == PKS_CZ_NEED_TEAM_HELP::messageId) return answers;  // others hear the call
  for (const wire::Schema* one : kReceived)
    if (IsNamedLike(request.name, one->name)) answers.push_back(one->id);
  for (const Pair& pair : kOthers)
    if (pair.request == request.id) answers.push_back(pair.answer);
  return answers;
}

// Until the player is back nothing can be answered.
bool IsLineLost() { return m_protocol && m_protocol->Phase() == Protocol::RETURNING; }

// A server that says nothing at all, though it is there, may still answer, however late: the clock of the questions
// stands still until it speaks again.
float g_heard = 0, g_silence = 0;  // when it last spoke; for how long the clock has stood
float Silence() {
  const bool isThere = m_protocol && m_protocol->IsConnected();
  return isThere ? std::max(0.0f, Time::Real() - g_heard - kLongestPause) : 0;
}
float Now() { return Time::Real() - g_silence - Silence(); }
void HearServer() {
  g_silence += Silence();
  g_heard = Time::Real();
}

struct Question {
  SocketData request;
  std::vector<std::uint32_t> answers;
  Ref<engine::TapRest> button;  // whose tap has asked; it may go before the answer, with its box or its row
  int zone;                     // in which it was asked …
  float asked;                  // … and when
  float hold;                   // so many seconds it isn't asked again …
  bool isPassed = false;        // … unless the server has answered a later tap
  bool hasSign = false;         // somebody waits for it
  bool isLeft = false;

  float Age() const { return Now() - asked; }
  bool IsOpen() const { return Age() < kLongestDelay || IsLineLost(); }
  bool Holds() const { return hold > 0 && !isPassed && (Age() < hold || IsLineLost()); }
  bool KeepsWaiting() const { return !isLeft && button && button->Rests(); }
  bool IsAnsweredBy(std::uint32_t message) const { return std::ranges::count(answers, message) > 0; }
};
std::vector<Question>& Open() {
  static std::vector<Question> open;
  return open;
}

// The one whose answer is being handled.
bool g_isLeft = false;
std::optional<int> g_answered;  // what it was about

std::optional<int> g_about;  // what is asked for now

// How long the request isn't made again, unless it is answered or lost before.
float HoldOf(const SocketData& request, bool isTapped) {
  if (request.about || Costs(request)) return kLongestDelay;
  return isTapped ? kLongestHold : 0;
}

// A button that has asked for several things waits for all of them.
void Close(const Question& question) {
  if (question.button && !std::ranges::count(Open(), question.button, &Question::button)) question.button->End();
  if (question.hasSign) UI::ReleaseWait();
}

// The server takes requests in their order: when a later tap is answered, what hasn't been won't be under that name.
void TakeAnswer(std::uint32_t message) {
  HearServer();
  g_isLeft = false;
  g_answered.reset();
  std::erase_if(Open(), [](auto& asked) { return !asked.IsOpen(); });
  const auto question = std::ranges::find_if(Open(), [=](auto& one) { return one.IsAnsweredBy(message); });
  if (question == Open().end()) return;
  if (question->button)
    for (auto earlier = Open().begin(); earlier != question; ++earlier) earlier->isPassed = true;
  const Question answered = std::move(*question);
  Open().erase(question);
  Close(answered);
  g_isLeft = answered.isLeft;
  g_answered = answered.request.about;
}

}  // namespace

bool Ask(const wire::Schema& type, const SocketData& request) {
  auto answers = AnswersTo(type);
  if (answers.empty()) return true;  // nobody waits for anything
  const auto tapped = Pointer::Clicked();
  const bool isWanted = tapped || !g_isLeft;  // what follows from an answer that was left is left, too
  const auto same =
      std::ranges::find_if(Open(), [&](auto& asked) { return asked.Holds() && asked.request == request; });
  if (same != Open().end()) {
    base::LogInfo(std::string("still unanswered: ") + type.name);
    if (isWanted) same->isLeft = false;
    if (tapped && same->Age() > kPatience && LOSS::ShowWaiting()) same->hasSign = true;
    return false;
  }
  const bool rests = tapped && !tapped->Get<engine::FastTaps>();
  const Ref<engine::TapRest> button = rests ? tapped->GetOrAdd<engine::TapRest>() : nullptr;
  const auto isSame = [&](const Question& asked) {
    return std::ranges::find_first_of(asked.answers, answers) != asked.answers.end();
  };
  std::erase_if(Open(), [&](const Question& asked) {
    return !asked.Holds() && !asked.KeepsWaiting() && (isSame(asked) || (button && asked.button == button));
  });
  for (Question& asked : Open()) {
    if (button && asked.button == button && !asked.KeepsWaiting()) asked.button = nullptr;
    if (isWanted && isSame(asked)) asked.isLeft = false;  // who asks again wants to know
  }
  if (button) button->Begin(kLongestRest);
  Open().push_back({.request = request,
                    .answers = std::move(answers),
                    .button = button,
                    .zone = MapManager::zoneID,
                    .asked = Now(),
                    .hold = HoldOf(request, rests),
                    .isLeft = !isWanted});
  return true;
}

bool IsAsked(std::uint32_t request) {
  return std::ranges::any_of(Open(),
                             [=](auto& asked) { return asked.request.header.msg == request && asked.IsOpen(); });
}

std::vector<SocketData> Unanswered() {
  std::vector<SocketData> requests;
  for (const Question& asked : Open())
    if (asked.zone == MapManager::zoneID && !asked.isPassed && !asked.request.about && !Costs(asked.request))
      requests.push_back(asked.request);
  return requests;
}

// They begin anew. What they waited for before may have taken long.
void ForgetAllBut(std::span<const SocketData> requests) {
  std::vector<Question> lost;
  for (Question& asked : std::exchange(Open(), {})) {
    const bool goesOut = std::ranges::count(requests, asked.request) > 0;
    asked.asked = Now();
    (goesOut ? Open() : lost).push_back(std::move(asked));
  }
  for (const Question& asked : lost) Close(asked);
}

AskingAbout::AskingAbout(int what) { g_about = what; }
AskingAbout::~AskingAbout() { g_about.reset(); }
std::optional<int> AskingAbout::Now() { return g_about; }
std::optional<int> AnsweredAbout() { return g_answered; }

Answering::Answering(std::uint32_t message) : m_outerIsLeft(g_isLeft), m_outerAbout(g_answered) { TakeAnswer(message); }
Answering::~Answering() {
  g_isLeft = m_outerIsLeft;
  g_answered = m_outerAbout;
}

bool LeaveQuestions() {
  const bool any = std::ranges::any_of(Open(), &Question::KeepsWaiting);
  for (Question& question : Open()) question.isLeft = true;
  return any;
}
bool IsAnswerLeft() { return g_isLeft; }

}  // namespace NET
