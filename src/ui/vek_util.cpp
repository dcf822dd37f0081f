/*
 * Helpers for filtering words, measuring distances, walking object trees and reading the device;
 * they share no state, and only the word list, read on the first check, outlives a call.
 */
#include "ui/vek_util.h"

#include "base/log.h"
#include "base/number.h"
#include "base/text.h"
#include "engine/core/scene.h"
#include "engine/platform/device.h"
#include "engine/platform/resource.h"
#include "engine/platform/storage.h"

namespace VekUtil {

bool CheckWord(std::string_view word) {
  static const std::vector<std::string> commonBadWords = [] {
    auto list = Resource::Load<TextAsset>("XML/Client/WordCheck");
    std::vector<std::string> words;
    // If the asset can't be loaded, the list stays empty for the rest of the run and each word
    // passes.
    if (!list) return words;
    std::string_view rest = list->text;
    // The separator takes three bytes in UTF-8: in "ab、c" end is 2 and five bytes go. After the
    // last entry end is npos, end + 3 wraps round to 2, and std::min keeps the cut within the rest
    // before the loop stops.
    for (std::size_t end = 0; end != rest.npos; rest.remove_prefix(std::min(rest.size(), end + 3))) {
      end = rest.find("、");
      // An empty entry would be found in each word and so forbid them all.
      if (auto entry = Trim(rest.substr(0, end)); !entry.empty()) words.push_back(ToLower(entry));
    }
    return words;
  }();
  std::string lower = ToLower(word);
  return std::any_of(commonBadWords.begin(), commonBadWords.end(),
                     [&](auto& w) { return lower.find(w) != lower.npos; });
}

bool IsInRange(const Vector3& myPos, const Vector3& targetPos, float range) {
  Vector3 way = targetPos - myPos;
  return Dot(way, way) < (range * 0.1f) * (range * 0.1f);
}
bool IsInRange(const Util::Vec2& org, const Util::Vec2& target, float range) {
  return range * range > GetDistancePower(org, target);
}
float GetDistancePower(const Util::Vec2& a, const Util::Vec2& b) {
  return (a.x - b.x) * (a.x - b.x) + (a.y - b.y) * (a.y - b.y);
}
float GetDistance(const Util::Vec2& a, const Util::Vec2& b) { return std::sqrt(GetDistancePower(a, b)); }

void ChangeLayersRecursively(Ptr<Object> trans, std::string_view name) {
  ChangeLayersRecursively(trans, LayerNumber(name));
}
void ChangeLayersRecursively(Ptr<Object> trans, int layer) { trans->SetLayer(layer, Reach::Tree); }

std::vector<Ref<Object>> GetChildrenWithTag(Ptr<Object> trans, std::string_view tag, bool includeInactive) {
  std::vector<Ref<Object>> found;
  if (!trans) return found;
  for (Object* child : trans->Children()) {
    if (child->tag == tag && (includeInactive || child->Active())) found.push_back(child);
    // The search also goes below a child that was itself left out.
    for (auto& deeper : GetChildrenWithTag(child, tag, includeInactive)) found.push_back(deeper);
  }
  return found;
}

std::string GetCachePath() { return Folders::Cache(); }
// In 64 bits the doubling can't overflow: 1,500,000,000 gives 3,000,000,000 before Saturate makes
// an int of it.
int MoneyChangDiamond(int money) { return Saturate(std::int64_t{money} * 2); }
int GetDeviceOrientation() { return Device::Current().Orientation(); }
float GetBatteryLevel() { return Device::Current().BatteryLevel(); }
bool GetBatteryCharge() {
  bool charging = Device::Current().BatteryCharging();
  LogOnce(LogLevel::Info, charging ? "State True" : "State False");
  return charging;
}

}  // namespace VekUtil
