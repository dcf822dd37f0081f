#include "engine/core/moving.h"

#include "engine/core/frame.h"
#include "engine/core/object.h"

namespace engine {

struct MovingList {
  std::vector<base::Ref<Moving>> all;
  static MovingList& Get() {
    static MovingList list;
    return list;
  }
  static void Run() {
    auto& all = Get().all;
    std::size_t kept = 0, n = all.size();  // those that wake during this run come next time
    for (std::size_t i = 0; i < n; ++i) {
      base::Ref<Moving> one = all[i];
      if (!one) continue;
      bool moves = one->IsActive();
      if (moves) base::Guarded("tween", [&] { moves = one->Step(); });
      if (!one) continue;
      one->m_awake = moves;
      if (moves) all[kept++] = one;
    }
    all.erase(all.begin() + static_cast<std::ptrdiff_t>(kept), all.begin() + static_cast<std::ptrdiff_t>(n));
  }
};
static const FrameStep tweens(Step::Tweens, MovingList::Run);

void Moving::Wake() {
  if (std::exchange(m_awake, true)) return;
  MovingList::Get().all.push_back(this);
}

}  // namespace engine
