#pragma once
#include <functional>
#include <memory>
#include <utility>
#include <vector>

// Many answers don't say what they are about. Handlers then read a variable, like the chosen pet, but the player may
// have chosen another one since the request. So while an answer is handled, each variable listed here has the value
// that it had at the request; afterwards it gets its latest value back.
//
//   static const NET::Subjects ofRequests(PLAYER::curPet);  // beside the variable
//
// Set the variable before the request goes out, and list none that an answer changes for good.
namespace NET {

class Memory {  // the value of one variable
 public:
  virtual ~Memory() = default;
  virtual void Recall() = 0;
  virtual void BringBack() = 0;  // the value from before Recall()
};

class Subjects {
 public:
  template <class... T>
  explicit Subjects(T&... variables) {
    (All().push_back([&variables] { return std::make_unique<MemoryOf<T>>(variables); }), ...);
  }
  static std::vector<std::unique_ptr<Memory>> Remember();  // the present values of all

 private:
  template <class T>
  class MemoryOf final : public Memory {
   public:
    explicit MemoryOf(T& variable) : m_variable(variable), m_value(variable) {}
    void Recall() override {
      m_isOther = !(m_variable == m_value);
      if (m_isOther) std::swap(m_variable, m_value);
    }
    void BringBack() override {  // if Recall() changed nothing, what the handler has set stays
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
