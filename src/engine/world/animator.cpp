/*
 * Plays clips on models: an Animator runs the states of a controller in weighted layers, an
 * Animation plays its clips directly. Both keep time in Running, let it pass through Advance(),
 * which also collects events, and hand weighted parts to a Pose. Once a frame AnimationStep::Run()
 * steps the players in the Active() lists and poses them, and only then calls the collected
 * events. Components join their list when enabled and are replaced by null when they leave.
 */
#include "engine/world/animator.h"

#include "base/log.h"
#include "engine/core/frame.h"
#include "engine/core/object.h"
#include "engine/world/missing_clip.h"
#include "engine/world/pose.h"

namespace engine {
namespace {

// A clip that runs. Its time only grows: code waits for normalised times above 1.
struct Running {
  base::Shared<Clip> clip;
  double seconds = 0;
  bool atStart = true;  // an event at this very moment is still to come

  float Length() const { return clip && clip->length > 0 ? clip->length : 1; }  // time passes without a clip as well
  float Place() const {
    if (!clip || clip->length <= 0) return 0;
    double length = static_cast<double>(clip->length);
    // At 5 seconds a clip of length 2 stands at 1 if it loops, and rests at 2 if it does not.
    return static_cast<float>(clip->loop ? std::fmod(seconds, length) : std::min(seconds, length));
  }
};

// Waits in Events() until the models are posed. The object may be gone by then, so it is held by a
// Ref that is tested before the call.
struct Fired {
  base::Ref<Object> object;
  base::Shared<Clip> clip;  // owns the event
  const Clip::Event* event;
};
std::vector<Fired>& Events() {
  static auto* events = new std::vector<Fired>;
  return *events;
}

// Lets time pass and notes every event on the way, each as often as it occurs.
void Advance(Running& run, double by, Object& object) {
  double from = run.seconds, to = run.seconds += by;
  // A step of zero, as in Evaluate(), notes nothing and leaves atStart set, so an event at time 0
  // still comes with the first real step.
  if (by <= 0) return;
  bool start = std::exchange(run.atStart, false);
  if (!run.clip || run.clip->events.empty()) return;
  double length = static_cast<double>(run.clip->length);
  bool loop = run.clip->loop && length > 1e-3;  // a shorter one has no rounds to count
  // Starts with the round that holds `from` and takes events after `from` up to and including
  // `to`, so none fires twice across two steps. With length 2, an event at 0.5 and a step from 1.8
  // to 4.6, the rounds 0, 2 and 4 give 0.5, 2.5 and 4.5; the last two fire.
  double round = loop ? std::floor(from / length) * length : 0;
  for (; round <= to; round += length) {
    for (auto& event : run.clip->events) {
      double at = round + static_cast<double>(event.time);
      if ((at > from || (start && at == from)) && at <= to) Events().push_back({&object, run.clip, &event});
    }
    if (!loop) break;
  }
}

// Active players; null where one has gone while the list was being walked.
template <class T>
std::vector<T*>& Active() {
  // Never freed, because destructors of players still use the list and may run while the program
  // ends.
  static auto* all = new std::vector<T*>;
  return *all;
}
template <class T>
void Leave(T* player) {
  // Erasing would shift the entries under the loops in AnimationStep::Run(); the nulls are removed
  // at the start of the next run.
  std::replace(Active<T>().begin(), Active<T>().end(), player, static_cast<T*>(nullptr));
}
}  // namespace

// --- controllers

int StateHash(std::string_view path) {
  // 32-bit FNV-1a over the bytes. The unsigned product wraps round, and the result may be negative
  // as an int.
  std::uint32_t hash = 2166136261;
  for (char c : path) hash = (hash ^ static_cast<std::uint8_t>(c)) * 16777619;
  return static_cast<int>(hash);
}
bool StateInfo::IsName(std::string_view state) const {
  // For the path "Base.Run" both "Base.Run" and "Run" fit, but "un" does not, as a dot must come
  // before the short name. The size test keeps the index from going below 0.
  return path == state ||
         (path.ends_with(state) && path.size() > state.size() && path[path.size() - state.size() - 1] == '.');
}

base::Shared<AnimationController> AnimationController::Make() { return base::Make<AnimationController>(); }
void AnimationController::NameLayer(int layer, std::string name) {
  if (m_layers.size() <= static_cast<std::size_t>(layer)) m_layers.resize(static_cast<std::size_t>(layer) + 1);
  m_layers[static_cast<std::size_t>(layer)].name = std::move(name);
}
void AnimationController::AddState(std::string_view name, std::string_view clip, int layer, float speed) {
  if (m_layers.size() <= static_cast<std::size_t>(layer)) m_layers.resize(static_cast<std::size_t>(layer) + 1);
  auto& to = m_layers[static_cast<std::size_t>(layer)];
  // The path takes the layer's name as it is now, so NameLayer() has to come before AddState().
  // Without a clip id the state's own name serves as one.
  State state{std::string(name), to.name + "." + std::string(name), std::string(clip.empty() ? name : clip), 0, speed};
  state.hash = StateHash(state.path);
  to.states.push_back(std::move(state));
}
base::Shared<AnimationController> AnimationController::Override() const {
  return base::Make<AnimationController>(*this);
}
base::Shared<Clip> AnimationController::GetClip(std::string_view id) const {
  auto it = m_clips.find(id);
  return it == m_clips.end() ? nullptr : it->second;
}
void AnimationController::SetClip(std::string_view id, base::Shared<Clip> clip) {
  m_clips.insert_or_assign(std::string(id), std::move(clip));
  // Players compare this count in TakeNewClips() and so learn that their clips may be out of date.
  ++m_changes;
}
float AnimationController::ClipLength(std::string_view id) const {
  auto clip = GetClip(id);
  return clip ? clip->length : 0;
}

// --- the animator

struct Animator::Player {
  struct Playing : Running {
    const AnimationController::State* state = nullptr;  // owned by the controller, which lives as long
  };
  struct Layer {
    Playing current, next;
    double fade = 0, passed = 0;  // seconds; only used while `next` plays
  };
  explicit Player(Object& root) : pose(root) {}

  base::Shared<AnimationController> controller;
  int changes = 0;
  std::vector<Layer> layers;
  std::vector<float> weights;  // by layer; they outlast a restart
  Pose pose;

  Layer* Find(int layer) {
    return layer >= 0 && static_cast<std::size_t>(layer) < layers.size() ? &layers[static_cast<std::size_t>(layer)]
                                                                         : nullptr;
  }
  // Gives the first state of the layer that fits, at time 0. There are two kinds of failure:
  // without a fitting state both members are null, while a state whose id has no clip comes back
  // with only the clip null. Callers test them separately.
  template <class Fits>
  Playing Begin(int layer, Fits fits) {
    if (Find(layer))
      for (auto& state : controller->Layers()[static_cast<std::size_t>(layer)].states)
        if (fits(state)) return {{controller->GetClip(state.clip)}, &state};
    return {};
  }
  Playing Begin(int layer, std::string_view name) {
    return Begin(layer, [&](auto& state) { return state.name == name || state.path == name; });
  }
  void Restart() {
    layers.clear();
    if (!controller) return;
    changes = controller->Changes();
    layers.resize(controller->Layers().size());
    // Only layers that are new here get weight 1; weights set earlier stay. SetController() clears
    // the list first, so a new controller starts with all at 1.
    weights.resize(layers.size(), 1);
    for (std::size_t i = 0; i < layers.size(); ++i)
      layers[i].current = Begin(static_cast<int>(i), [](auto&) { return true; });
  }
  void TakeNewClips() {
    // Stores the new count and compares the old one in a single step, so the work is done once for
    // each change. Only the clip is replaced below; the time runs on.
    if (!controller || std::exchange(changes, controller->Changes()) == controller->Changes()) return;
    for (auto& layer : layers)
      for (auto* playing : {&layer.current, &layer.next})
        if (playing->state) playing->clip = controller->GetClip(playing->state->clip);
  }
  // Each state runs at its own speed, but the fade counts the plain seconds passed in. When it is
  // over, `next` moves into `current` and is left empty, which also ends the fade. A fade of
  // length 0 is over at the next step, even one of 0 seconds.
  void Step(double seconds, Object& object) {
    TakeNewClips();
    for (auto& layer : layers) {
      if (layer.current.state)
        Advance(layer.current, seconds * static_cast<double>(layer.current.state->speed), object);
      if (!layer.next.state) continue;
      Advance(layer.next, seconds * static_cast<double>(layer.next.state->speed), object);
      layer.passed += seconds;
      if (layer.passed >= layer.fade) layer.current = std::exchange(layer.next, {});
    }
  }
  void Show() {
    // Takes at most four parts; once the array is full, those of later layers are left out.
    Pose::Part parts[4];
    std::size_t count = 0;
    for (std::size_t i = 0; i < layers.size(); ++i) {
      if (weights[i] <= 0) continue;
      auto& layer = layers[i];
      auto add = [&](const Playing& p, float weight) {
        if (p.clip && count < std::size(parts)) parts[count++] = {p.clip.Get(), p.Place(), weight * weights[i], i == 0};
      };
      add(layer.current, 1);
      // The current clip keeps its weight of 1 while that of the next one grows: 0.05 seconds into
      // a fade of 0.2 this gives 0.25, which `add` multiplies by the layer's weight. The test for
      // fade > 0 prevents a division by zero.
      if (layer.next.state && layer.fade > 0) add(layer.next, static_cast<float>(layer.passed / layer.fade));
    }
    if (count) pose.Set({parts, count});
  }
};

Animator::Animator() = default;
Animator::~Animator() { Leave(this); }

const base::Shared<AnimationController>& Animator::Controller() const {
  // The method returns a reference, so without a player it needs an empty one that outlives the
  // call.
  static auto* none = new base::Shared<AnimationController>;
  return m_player ? m_player->controller : *none;
}
void Animator::SetController(base::Shared<AnimationController> controller) {
  if (!object) return;
  if (!m_player) m_player = std::make_unique<Player>(*object);
  m_player->layers.clear();  // they point into the old controller
  m_player->weights.clear();
  m_player->controller = std::move(controller);
  m_player->Restart();
  if (IsActive()) m_player->Show();
}
void Animator::Enabled() {
  Active<Animator>().push_back(this);
  if (!m_player) return;
  // Enabling starts each layer again in its first state, whatever played before; the layer weights
  // stay.
  m_player->Restart();
  m_player->Show();
}
void Animator::Disabled() { Leave(this); }

void Animator::CrossFade(std::string_view state, float length, int layer) {
  auto* l = m_player ? m_player->Find(layer) : nullptr;
  auto next = l ? m_player->Begin(layer, state) : Player::Playing();
  // Also reached without a fitting state, where the fade is then given up. A state that merely
  // lacks its clip is still faded to, and its time passes.
  if (!next.clip) TellOfMissingClip(*this, state);
  if (!next.state) return;
  // The length is a share of the next clip's length, not seconds: 0.25 with a clip of 2 seconds
  // fades for 0.5 seconds. A fade already under way is replaced and counts from 0 again, while
  // `current` stays.
  l->fade = static_cast<double>(std::max(0.0f, length) * next.Length());
  l->passed = 0;
  l->next = std::move(next);
}
void Animator::Play(std::string_view state, int layer, float time) {
  if (m_player && !m_player->Begin(layer, state).clip) TellOfMissingClip(*this, state);
  Play(StateHash(state), layer, time);
}
void Animator::Play(int hash, int layer, float time) {
  auto* l = m_player ? m_player->Find(layer) : nullptr;
  if (!l) return;
  // The hash may be that of the full path or of the short name, which is why the overload for
  // names can pass on either.
  auto found = m_player->Begin(layer, [&](auto& s) { return s.hash == hash || StateHash(s.name) == hash; });
  if (!found.state) return;
  // `time` is normalised: 0.5 in a clip of 2 seconds starts at 1 second. Past the beginning
  // atStart is false, so an event at exactly that moment does not fire.
  found.seconds = static_cast<double>(time * found.Length());
  found.atStart = time <= 0;
  l->current = std::move(found);
  // Drops a fade under way, which would otherwise replace the state just set.
  l->next = {};
}
void Animator::SetLayerWeight(int layer, float weight) {
  // Layer 0 is refused, so its weight stays 1.
  if (layer > 0 && m_player && m_player->Find(layer))
    m_player->weights[static_cast<std::size_t>(layer)] = std::clamp(weight, 0.0f, 1.0f);
}
void Animator::Evaluate() {
  if (!m_player) return;
  // A step of 0 seconds fires no events, but takes over new clips and finishes a fade that is due,
  // so the pose shown is up to date.
  m_player->Step(0, *object);
  m_player->Show();
}
StateInfo Animator::Current(int layer) const {
  auto* l = m_player ? m_player->Find(layer) : nullptr;
  if (!l || !l->current.state) return {};
  auto& now = l->current;
  // Normalised time is not wrapped: 3 seconds into a looping clip of 2 seconds gives 1.5.
  return {now.state->path, now.state->hash, now.Length(),
          static_cast<float>(now.seconds / static_cast<double>(now.Length())), now.clip && now.clip->loop};
}
bool Animator::HasState(std::string_view state, int layer) const {
  return m_player && m_player->Begin(layer, state).state;
}
void Animator::Rebind() {
  if (m_player) m_player->pose.Forget();
}

void TellOfMissingClip(const Animator& animator, std::string_view clip) {
  const auto& controller = animator.Controller();
  const auto hasClip = [&](auto& state) { return bool(controller->GetClip(state.clip)); };
  const auto hasAny = [&](auto& layer) { return std::ranges::any_of(layer.states, hasClip); };
  // Warns only if at least one state of the controller has a clip; one that has none at all stays
  // silent. The controller is tested first because the lambdas read from it.
  if (controller && std::ranges::any_of(controller->Layers(), hasAny))
    base::LogOnce(base::LogLevel::Warning,
                  "there is no clip \"" + std::string(clip) + "\" for \"" + std::string(animator.object->name) + "\"");
}

// --- clips without states

struct Animation::Player {
  explicit Player(Object& root) : pose(root) {}
  Running current, next;
  double fade = 0, passed = 0;
  Pose pose;
};

Animation::Animation() = default;
Animation::~Animation() { Leave(this); }
void Animation::Enabled() {
  Active<Animation>().push_back(this);
  if (playAutomatically) Play();
}
void Animation::Disabled() {
  Leave(this);
  // Clears what plays, so enabling it again starts nothing unless playAutomatically is set.
  Stop();
}
void Animation::AddClip(base::Shared<Clip> added, std::string_view name) {
  if (added) m_clips.insert_or_assign(std::string(name), std::move(added));
}
base::Shared<Clip> Animation::GetClip(std::string_view name) const {
  // An empty name means the default clip, which also wins over an added one of the same name.
  if (name.empty() || (clip && clip->Name() == name)) return clip;
  auto it = m_clips.find(name);
  return it == m_clips.end() ? nullptr : it->second;
}
float Animation::Length(std::string_view name) const {
  auto found = GetClip(name);
  return found ? found->length : 0;
}
// An unknown name returns false and leaves what is playing alone. A known one starts from 0, even
// if it is playing already, and drops any fade.
bool Animation::Play(std::string_view name) {
  auto found = GetClip(name);
  if (!found) return false;
  if (!m_player) m_player = std::make_unique<Player>(*object);
  m_player->current = {found};
  m_player->next = {};
  return true;
}
void Animation::CrossFade(std::string_view name, float seconds) {
  // With nothing to fade from, or no time for it, the clip starts at once. This also keeps `fade`
  // above 0 for the division in AnimationStep::Step().
  if (!Playing() || seconds <= 0) {
    Play(name);
  } else if (auto found = GetClip(name)) {
    m_player->next = {found};
    m_player->fade = static_cast<double>(seconds);
    m_player->passed = 0;
  }
}
void Animation::Stop() {
  if (m_player) m_player->current = m_player->next = {};
}
bool Animation::Playing() const { return m_player && m_player->current.clip; }

// --- each frame

struct AnimationStep {
  // The lists are walked by index with the size read anew, as they may grow meanwhile. Events() is
  // emptied before the first call, so events noted by a handler wait for the next run.
  static void Run() {
    double passed = static_cast<double>(Time::Frame());
    auto& animators = Active<Animator>();
    std::erase(animators, nullptr);
    for (std::size_t i = 0; i < animators.size(); ++i) {
      Animator* a = animators[i];
      if (!a || !a->m_player) continue;  // a frozen one is posed as well, as code may add to the pose
      a->m_player->Step(passed * static_cast<double>(a->speed), *a->object);
      a->m_player->Show();
    }
    auto& animations = Active<Animation>();
    std::erase(animations, nullptr);
    for (std::size_t i = 0; i < animations.size(); ++i)
      if (Animation* a = animations[i]; a && a->Playing()) Step(*a, passed * static_cast<double>(a->speed));
    // Events come when every model has its pose: they may change anything.
    for (auto& fired : std::exchange(Events(), {}))
      if (auto object = fired.object.Get()) Call(object, fired.event->operation, fired.event->argument);
  }
  // Needs a current clip, which Run() ensures by asking Playing().
  static void Step(Animation& a, double seconds) {
    auto& p = *a.m_player;
    Advance(p.current, seconds, *a.object);
    Pose::Part parts[2] = {{p.current.clip.Get(), p.current.Place(), 1, true}, {}};
    std::size_t count = 1;
    if (p.next.clip) {
      Advance(p.next, seconds, *a.object);
      p.passed += seconds;
      if (p.passed >= p.fade) p.current = std::exchange(p.next, {});
      else parts[count++] = {p.next.clip.Get(), p.next.Place(), static_cast<float>(p.passed / p.fade), true};
      // If the fade has just ended, `current` is now the former `next`, and parts[0] still
      // describes the old clip.
      if (count == 1) parts[0] = {p.current.clip.Get(), p.current.Place(), 1, true};
    }
    p.pose.Set({parts, count});
    // Tested after the pose is set, so a clip that does not loop shows its last moment before it
    // is dropped and Playing() turns false.
    if (!p.current.clip->loop && p.current.seconds >= static_cast<double>(p.current.clip->length)) p.current = {};
  }
};
static const FrameStep g_step(Step::Animation, AnimationStep::Run);

DESCRIBE(Animator) {
  type.Member("speed", &T::speed);
  type.Property("controller", &T::Controller, &T::SetController);
}
DESCRIBE(Animation) {
  type.Member("clip", &T::clip);
  type.Member("playAutomatically", &T::playAutomatically);
  type.Member("speed", &T::speed);
}

}  // namespace engine
