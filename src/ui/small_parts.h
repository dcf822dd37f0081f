#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "engine/core/component.h"
#include "player/currencies.h"

namespace engine {
class Label;
class Picture;
}  // namespace engine

// The shared part Face.
class FaceIcon final : public Component {
 public:
  void Show(const std::string& faceUrl, std::string_view faceName);
  void SetLevel(int level);  // where the template has given it a badge
  void SetOnline(bool online);
};

// The shared part Stars.
class StarRow final : public Component {
 public:
  int of = 5, lit = 0;
  std::string litSprite = "star_full";  // or "star_blue", …

  void Show(int lit) { Show(lit, of); }
  void Show(int lit, int of);

 protected:
  void Created() override { Show(lit); }
};

// The shared part Price. It turns red and back by itself when the player's money changes.
class PriceTag final : public Component {
 public:
  std::string side;

  void Show(CurrenciesType coin, std::int64_t amount) { Show(static_cast<int>(coin), amount); }
  void Show(int coinOrItem, std::int64_t amount);  // by the id that tables give
  void ShowText(std::string_view text);            // "免费", without an icon
  bool IsShort() const;
  void Reposition();

 protected:
  void Created() override;
  void Frame() override;

 private:
  void Paint();
  Ref<Label> m_label;
  Color m_plain;
  int m_id = 0;
  std::int64_t m_amount = 0;
  bool m_isRed = false;
};

// The shared part RankRow.
class RankRow final : public Component {
 public:
  // The first three wear medals; a rank below 1 is "not ranked". The player's own row has the ribbon.
  void Show(int rank, std::string_view name, std::string_view value, bool isMine = false);
  Ptr<FaceIcon> Face() const;
};
