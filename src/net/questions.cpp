#include "net/questions.h"

#include "base/clock.h"
#include "base/log.h"
#include "engine/controls/events.h"
#include "engine/controls/taps.h"
#include "engine/core/frame.h"
#include "engine/core/object.h"
#include "net/answers.h"
#include "net/costs.h"
#include "net/frame.h"
#include "net/loss.h"
#include "net/net.h"
#include "net/subjects.h"
#include "scene/map_manager.h"
#include "ui/panel.h"
#include "ui/wait.h"

namespace NET {
namespace {

constexpr float kPatience = 1;  // seconds; a shorter wait needs no sign
constexpr float kLongestRest = 3;
constexpr float kGlance = 0.3f;      // after a late answer: a tap at that moment still meant the same request
constexpr float kLongestHold = 10;   // of a tapped request that costs nothing: its answer may have an unknown name
constexpr float kLongestQuiet = 5;   // of any other request: then the next one like it takes its place
constexpr float kLongestDelay = 30;  // of an answer, while the server sends anything
constexpr float kLongestPause = 15;  // of a server that is well: it sends heartbeats

// Until the zone server has taken the player back, nothing can be answered.
bool IsLineLost() { return m_protocol && m_protocol->Phase() == Protocol::RETURNING; }

// A server that is connected but sends nothing at all may still answer, however late: the clock of the questions stands
// still until it sends something again.
double g_stood = 0;  // for how long, up to the server's last message
double Standstill(double silence) { return std::max(0.0, silence - kLongestPause); }
double RealNow() { return Clock::Current().Seconds(); }
double Now() {
  const bool isThere = m_protocol && m_protocol->IsConnected();
  return RealNow() - g_stood - (isThere ? Standstill(m_protocol->Silence()) : 0);
}

struct Question {
  SocketData request;
  std::vector<std::uint32_t> answers;
  Ref<engine::TapRest> button;  // its tap made the request; it may go before the answer, with its box or its row
  Ref<engine::TapRest> opener;  // the button that opened the screen, if `button` pays
  int zone;                     // in which the request was made …
  double asked;                 // … and when
  float hold;                   // seconds in which it isn't repeated, unless isPassed
  std::vector<std::unique_ptr<Memory>> subjects;  // the things that it concerns
  bool isPassed = false;                          // the server has gone on without answering
  bool hasSign = false;                           // a wait sign is shown for it
  bool isLeft = false;
  double begun = RealNow();  // when the player began to wait, in real time
  long frame = engine::Time::FrameCount();

  double Age() const { return Now() - asked; }
  bool IsOpen() const { return Age() < kLongestDelay || IsLineLost(); }
  bool Holds() const { return hold > 0 && !isPassed && (Age() < hold || IsLineLost()); }
  bool KeepsWaiting() const { return !isLeft && button && button->Rests(); }
  bool Rests(const Ref<engine::TapRest>& one) const { return button == one || opener == one; }
  bool IsAnsweredBy(std::uint32_t message, std::string_view body) const {
    return std::ranges::count(answers, message) > 0 && MayAnswer(request, message, body);
  }
};
std::vector<Question>& Open() {
  static std::vector<Question> open;
  return open;
}

Answered g_answered;

std::optional<int> g_about;  // the subject of the requests made now

// How long the request isn't repeated, unless it is answered or lost before.
float HoldOf(const SocketData& request, bool isTapped) {
  if (request.about || Costs(request)) return kLongestDelay;
  return isTapped && !IsUpToAnother(request.header.msg) ? kLongestHold : 0;
}

// A button that has made several requests waits for all answers.
void Close(const Question& question, float rest = 0) {
  for (const auto& one : {question.button, question.opener})
    if (one && std::ranges::none_of(Open(), [&](auto& open) { return open.Rests(one); })) one->Begin(rest);
  if (question.hasSign) UI::ReleaseWait();
}

Ref<engine::TapRest> RestOf(const Ref<Object>& tapped) {
  return tapped && !tapped->Get<engine::FastTaps>() ? tapped->GetOrAdd<engine::TapRest>() : nullptr;
}

// A box closes with the tap that pays, before the server answers. A player who sees no result yet would open it again,
// and agree to a price that has changed.
Ref<engine::TapRest> OpenerOf(const Object& payment) {
  const auto screen = payment.GetAbove<IPanel>();
  return screen ? RestOf(screen->openedBy) : nullptr;
}

// The server handles requests in order: once a later tap is answered, or the player is in another zone, the requests
// before it won't get the answer that they expect.
std::vector<std::unique_ptr<Memory>> TakeAnswer(std::uint32_t message, std::string_view body) {
  g_answered = {};
  std::erase_if(Open(), [](auto& asked) { return !asked.IsOpen(); });
  for (Question& asked : Open()) asked.isPassed |= asked.zone != MapManager::zoneID;
  const auto question = std::ranges::find_if(Open(), [=](auto& one) { return one.IsAnsweredBy(message, body); });
  if (question == Open().end()) return {};
  if (question->button)
    for (auto earlier = Open().begin(); earlier != question; ++earlier) earlier->isPassed = true;
  const auto isNewerWish = [&](const Question& other) {
    return other.request.header.msg == question->request.header.msg && other.request != question->request;
  };
  const bool isOvertaken = std::any_of(std::next(question), Open().end(), isNewerWish);
  Question answered = std::move(*question);
  Open().erase(question);
  const float late = Costs(answered.request) ? kGlance : kPatience;
  Close(answered, RealNow() - answered.begun > late ? kGlance : 0);
  g_answered = {answered.request.about, answered.isLeft, isOvertaken};
  if (answered.button) g_answered.tapped = answered.button->object;
  return std::move(answered.subjects);
}

}  // namespace

bool Ask(const wire::Schema& type, const SocketData& request) {
  auto answers = AnswersTo(type, request);
  if (answers.empty()) return true;  // there is no answer to wait for
  const auto tapped = Pointer::Clicked();
  const bool isWanted = tapped || !g_answered.isLeft;  // requests that follow from an abandoned one are abandoned, too
  const auto same =
      std::ranges::find_if(Open(), [&](auto& asked) { return asked.Holds() && asked.request == request; });
  if (same != Open().end()) {
    base::LogInfo(std::string("still unanswered: ") + type.name);
    if (isWanted) same->isLeft = false;
    if (tapped && RealNow() - same->begun > kPatience && LOSS::ShowWaiting()) same->hasSign = true;
    return false;
  }
  const auto button = RestOf(tapped);
  const auto opener = button && Costs(request) ? OpenerOf(*tapped) : nullptr;
  const auto isSame = [&](const Question& asked) {
    return std::ranges::find_first_of(asked.answers, answers) != asked.answers.end();
  };
  // The first question that an answer fits gets it, so questions that no longer expect one are removed.
  std::erase_if(Open(), [&](const Question& asked) {
    if (asked.Holds() || asked.KeepsWaiting()) return false;
    const bool isExpected = !asked.isPassed && asked.Age() < kLongestQuiet && asked.request != request;
    return (isSame(asked) && !isExpected) || (button && asked.button == button);
  });
  for (Question& asked : Open()) {
    if (button && asked.button == button && !asked.KeepsWaiting()) asked.button = nullptr;
    if (isWanted && isSame(asked)) asked.isLeft = false;  // the player wants the answer again
  }
  if (button) button->Begin(kLongestRest);
  if (opener) opener->Begin(kLongestRest, engine::TapRest::WhenHidden::GoesOn);
  Open().push_back({.request = request,
                    .answers = std::move(answers),
                    .button = button,
                    .opener = opener,
                    .zone = MapManager::zoneID,
                    .asked = Now(),
                    .hold = HoldOf(request, bool(button)),
                    .subjects = Subjects::Remember(),
                    .isLeft = !isWanted});
  return true;
}

void EndSilence(double seconds) { g_stood += Standstill(seconds); }

bool IsAsked(std::uint32_t request, std::optional<std::string_view> body) {
  return std::ranges::any_of(Open(), [=](auto& asked) {
    const bool isThis = asked.request.header.msg == request && (!body || *body == asked.request.data);
    return isThis && !asked.isPassed && asked.IsOpen();
  });
}

std::vector<SocketData> Unanswered() {
  std::vector<SocketData> requests;
  for (const Question& asked : Open())
    if (asked.zone == MapManager::zoneID && !asked.isPassed && !asked.request.about && !Costs(asked.request))
      requests.push_back(asked.request);
  return requests;
}

// The given requests begin their wait again: the connection may have been lost for long.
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
std::optional<int> AnsweredAbout() { return g_answered.about; }

Answering::Answering(std::uint32_t message, std::string_view body)
    : m_outer(g_answered), m_subjects(TakeAnswer(message, body)) {
  for (auto& subject : m_subjects) subject->Recall();
}
Answering::~Answering() {
  for (auto& subject : m_subjects) subject->BringBack();
  g_answered = m_outer;
}

bool LeaveQuestions() {
  const bool any = std::ranges::any_of(Open(), &Question::KeepsWaiting);
  const auto isOfThisTap = [](const Question& asked) {
    return Pointer::Clicked() && asked.frame == engine::Time::FrameCount();
  };
  for (Question& question : Open()) {
    if (isOfThisTap(question)) continue;
    question.isLeft = true;
    // If the payment's screen has stayed open until now, the player may open it again at once.
    if (question.opener && question.button && question.button->IsActive()) question.opener->End();
  }
  return any;
}
bool IsAnswerLeft() { return g_answered.isLeft; }
bool IsOvertaken() { return g_answered.isOvertaken; }
Ptr<Object> AskedBy() { return g_answered.tapped; }

}  // namespace NET
