#pragma once
#include <string>
#include <string_view>

#include "base/clock.h"
#include "engine/core/object.h"
#include "net/wire.h"
#include "ui/ui.h"

// What a player can do with a part of the user interface. Names are found at any depth; "A/B" is a path from the part
// itself. Everything goes through real touches, so what is hidden, covered or cut off fails the test.
class Part {
 public:
  Part(Ptr<Object> object) : object(object) {}
  Ref<Object> object;

  Part operator[](std::string_view name) const;  // fails the test when it is missing
  Ptr<Object> operator->() const { return object; }
  template <class T>
  Ptr<T> Get() const {
    return object->GetBelow<T>();
  }

  bool Has(std::string_view name) const;
  bool Shown() const { return object && object->ActiveInScene(); }
  std::string Text() const;  // of the first label

  void Click() const;
  void Click(std::string_view name) const { (*this)[name].Click(); }
  void TapOn() const;                                    // at once, whether it is heard or not
  void Hold(float seconds) const;                        // press, wait, release
  void Drag(Vector2 units, float seconds = 0.3f) const;  // UI units; the finger rests before it leaves
  void DragTo(const Part& target, float seconds = 0.3f) const;
  void Type(std::string_view text) const;  // taps the field first
  Vector2 Pixel() const;                   // its middle on the screen
};

// A screen that a test has opened: a part whose -> is the panel.
template <class T>
class OpenScreen : public Part {
 public:
  explicit OpenScreen(Ptr<T> panel) : Part(panel ? panel->object : nullptr), panel(panel) {}
  Ref<T> panel;
  Ptr<T> operator->() const { return panel; }
};

// The whole game without a window, in time that only the test moves. One frame is 1/30 s.
class World {
 public:
  World();
  ~World();
  World(const World&) = delete;
  World& operator=(const World&) = delete;

  ManualClock clock;
  Part ui;  // "UI Root"

  void Run(float seconds);  // of game time
  void Frame(int count = 1);
  void TapAt(Vector2 pixel, float pause);  // whatever lies there, heard or not; then it runs on

  // An object on the user interface, with a component.
  template <class T>
  Ptr<T> Make(std::string name, Ptr<Object> parent = nullptr) {
    return NewObject(std::move(name), parent)->GetOrAdd<T>();
  }
  Ptr<Object> NewObject(std::string name, Ptr<Object> parent = nullptr);

  // --- screens, from their real templates. Only the tables given here exist; a text key without a row reads as itself.
  template <class T>
  OpenScreen<T> Open() {  // shown, after its first frame
    PrepareScreens();
    auto panel = UI::SetVisiblePanel<T>(true);
    Frame();
    return OpenScreen<T>(panel);
  }
  void PrepareScreens();
  void Template(const std::string& path, std::string xml);  // "UI/Panel/Panel_A": one of the test's own
  void Table(std::string xml);                              // <idspace id="Dialog"><row id="1" …/></idspace>

  // --- the servers
  // The first request of that kind which the client has sent since the last call; empty when there is none.
  template <class Message>
  struct Request : std::optional<Message> {
    using std::optional<Message>::optional;
    const Message* operator->() const { return &this->value(); }  // throws when it is empty
  };
  template <class Message>
  Request<Message> Sent() {
    auto body = TakeSent(Message::messageId);
    if (!body) return {};
    return wire::Decode<Message>(*body);
  }
  // Reaches the client's own handler.
  template <class Message>
  void Receive(const Message& message) {
    std::string body;
    wire::Encode(Message::schema, &message, body);
    Receive(Message::messageId, body);
  }
  void Receive(std::uint32_t id, std::string_view body);
  std::optional<std::string> TakeSent(std::uint32_t id);

  static World& Current();
};
