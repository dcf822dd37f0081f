/*
 * Keeps one upper layer of an animator at full weight. SetLayer only queues a wish; the update in
 * each frame picks the current layer, counts the times down and then changes the weights if the
 * layer is a different one.
 */
#include "features/character/anima_layer_manager.h"

#include <utility>

#include "engine/world/animator.h"

AnimaLayerManager::AnimaLayerManager(Ptr<Animator> animator) : m_animator(animator) {
  for (int layer = 1; layer < std::ssize(animator->Controller()->Layers()); ++layer) animator->SetLayerWeight(layer, 0);
}

void AnimaLayerManager::SetLayer(int layer, float time, bool mayChange, bool veryLong) {
  m_waiting.push_back({layer, time, mayChange, veryLong});
}

void AnimaLayerManager::OnUpdateLayerTime(float seconds) {
  // The queue is emptied first because the loop puts back what must go on waiting. Wishes replace
  // one another in order until one that may not change is current.
  for (LayTime next : std::exchange(m_waiting, {})) {
    if (m_current.mayChange) {
      m_current = next;
      continue;
    }
    next.Pass(seconds);
    if (next.time > 0) m_waiting.push_back(next);
  }
  if (m_current.layer != 0) {
    m_current.Pass(seconds);
    if (m_current.time <= 0) m_current = zeroLayer;
  }
  if (m_current.layer == m_shown || !m_animator) return;
  m_animator->SetLayerWeight(std::exchange(m_shown, m_current.layer), 0);
  m_animator->SetLayerWeight(m_shown, 1);
}
