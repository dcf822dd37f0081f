// Notices to everybody, as they come from the server.
#include "engine/core/frame.h"
#include "net/messages/chat.h"
#include "notify/notice_manager.h"
#include "notify/notice_type.h"
#include "states.h"
#include "ui/ui.h"

// Queues a system notice above or below and shows the matching panel, for preview states that are
// registered by name. The entries differ in position and length of text, and the long one tests a
// notice with two coloured items.
static void Broadcast(std::string_view text, bool above) {
  auto& notices = NoticeManager::Inst();
  NoticeInfo notice{.type = NoticeType::System, .text = std::string(text), .speed = 3, .duration = 30};
  (above ? notices.AboveQue : notices.BelowQue).push_back(notice);
  UI::MadePanel(above ? "Panel_NoticeAbove" : "Panel_NoticeBelow")->SetVisible(true);
}

static const ShownByCode kMarquee("marquee", [] {
  Broadcast("%M01西门吹雪飘飘 在雾松林击败了 %M02小鹿，获得了 [FA4122]千年古树的年轮[-]！", true);
  // Advances time by 20 in steps of 0.1, less than the notice's duration of 30, so the text is
  // caught on its way.
  for (int i = 0; i < 200; ++i) engine::RunFrame(0.1);
});
static const ShownByCode kBox("broadcast", [] { Broadcast("%M01西门吹雪飘飘 打造出了 [fC8C58]晨曦长剑[-]！", false); });
static const ShownByCode kLongBox("broadcast-long", [] {
  Broadcast(
      "%M01西门吹雪飘飘 在雾松林深处的千年古树下击败了 %M02lantern_road 和他的四名同伴，获得了 "
      "[FA4122]千年古树的年轮[-]和[fC8C58]晨曦长剑[-]！",
      false);
});
