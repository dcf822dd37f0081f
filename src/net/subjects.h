#pragma once
#include <functional>
#include <memory>
#include <utility>
#include <vector>

// Many answers don't say what they are about: a variable does, like the chosen pet, and the player may have chosen
// another one meanwhile. While an answer is handled, each of these variables is as it was when the request was made;
// afterwards the player's latest choice is back.
//
//   static const NET::Subjects ofRequests(PLAYER::curPet);  // beside the variable
//
// So it must be set before the request goes out, and nothing that an answer sets for good can be one.
namespace NET {

class Memory {  // of one variable
 public:
  virtual ~Memory() = default;
  virtual void Recall() = 0;
  virtual void BringBack() = 0;  // what was there before
};

class Subjects {
 public:
  template <class... T>
  explicit Subjects(T&... variables) {
    (All().push_back([&variables] { return std::make_unique<MemoryOf<T>>(variables); }), ...);
  }
  static std::vector<std::unique_ptr<Memory>> Remember();  // all of them, as they are now

 private:
  template <class T>
  class MemoryOf final : public Memory {
   public:
    explicit MemoryOf(T& variable) : m_variable(variable), m_value(variable) {}
    void Recall() override {
      m_isOther = !(m_variable == m_value);
      if (m_isOther) std::swap(m_variable, m_value);
    }
    void BringBack() override {  // unless there was nothing else: then it is as the answer has left it
      if (std::exchange(m_isOther, false)) m_variable = std::move(m_value);
    }

   private:
    T& m_variable;
    T m_value;
    bool m_isOther = false;
  };
  static std::vector<std::function<std::unique_ptr<Memory>()>>& All();
};

}  // namespace NET
