#pragma once
#include <string>
#include <string_view>
#include <utility>

#include "features/recharge/pack_rules.h"
#include "ui/view.h"

// How the page of a kind of pack looks and behaves.
struct PackPage {
  PackKind kind;
  std::string_view icon;    // of its tab
  std::string_view banner;  // of "UI/Texture/Banner/"
  std::string_view word;    // a drawn title; without one its name is written
  bool scrolls = true;      // to what is claimed next, when it opens
  bool claimsAll = false;
  std::string_view detail;  // how the keys of its rules begin, where it tells them

  static const PackPage& Of(PackKind kind);
};

// What the banner says below the title: the terms of the offer, and how long it runs.
std::pair<std::string, std::string> BannerLines(const GiftPack& pack);

// The part PackBanner.
class PackBanner final : public View {
 public:
  void Show(const PackPage& page, std::string_view name, std::string_view line1, std::string_view line2);
};

void ScrollToRow(Ptr<Object> list, int row);  // to the top, as far as the list's end allows
