/*
 * Collects the comments of a ceremony, gives each a speed, and dresses the widget that shows it.
 * New ones wait in allBarrageQueue; AddToBrrageChannel puts one into a channel, provided that it
 * is idle. InitBarrageSystem creates the channels from the settings, so before its first call
 * there are none to give out.
 */
#include "features/wedding/barrage.h"

#include "base/format.h"
#include "base/number.h"
#include "base/random.h"
#include "base/text.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/wedding/wedding_manager.h"

COMPONENT(Widget_Barrage)

Barrage WeddingManager::barrage;

// An empty or reversed range gives min, without a draw.
int WeddingManager::GetRandomInt(int min, int max) { return max > min ? RAND::Index(min, max) : min; }

void Barrage::InitBarrageSystem() {
  const Row config = WeddingManager::weddingConfig();
  allBarrageQueue.clear();
  // The widgets go first, because the lists replaced below hold the references to them.
  for (auto& channel : allChannelBarrage)
    for (auto& line : channel)
      if (line.panel) engine::Destroy(line.panel->object);
  // A negative setting becomes 0; as a vector's size it would turn into a huge number.
  barrageMaxLineNo = std::max(0, config.GetInt("BarrageLineNo"));
  allChannelBarrage.assign(barrageMaxLineNo, {});
  allChannelState.assign(barrageMaxLineNo, ChannelState::Idle);
  barrageLineDistance = config.GetInt("BarrageLineDistance");
  barrageMaxWordCount = config.GetInt("BarrageMaxWordCount");
  maxSpeed = config.GetInt("MaxSpeed");
  minSpeed = config.GetInt("MinSpeed");
  barrageSendInterval = config.GetInt("BulletScreenInterval");
}

int Barrage::GetBarrageSpeed(std::string_view msg) const {
  // With speeds 80 to 200 and 30 words at most, a length of 1 gives 200, 10 gives 80 + 120 * 21 /
  // 30 = 164, and 30 gives 84.
  const int speed =
      minSpeed + Div((maxSpeed - minSpeed) * (barrageMaxWordCount - TextLength(msg) + 1), barrageMaxWordCount);
  // Far longer texts come to 0 or below and would never cross the screen: length 51 comes to 0 and
  // gets 80.
  return speed < 1 ? minSpeed : speed;
}

void Barrage::AddToBarrageQueue(const std::string& name, const std::string& message, int camp, int frame) {
  allBarrageQueue.push_back({name, message, camp, GetBarrageSpeed(message), frame});
}

std::vector<int> Barrage::GetAvailableBarrageChannel() const {
  std::vector<int> availableChannels;
  for (int channel = 0; channel < std::ssize(allChannelState); ++channel)
    if (allChannelState[channel] == ChannelState::Idle) availableChannels.push_back(channel);
  return availableChannels;
}

bool Barrage::AddToBrrageChannel(BarrageInfo info, int randChannel) {
  // A channel out of range throws here, before anything has changed.
  if (allChannelState.at(randChannel) != ChannelState::Idle) return false;
  allChannelState[randChannel] = ChannelState::Initializing;
  info.channel = randChannel;
  allChannelBarrage[randChannel].push_back(std::move(info));
  return true;
}

Vector3 Barrage::GetChannelTransform(int channel) const {
  // With a distance of 40, channel 3 begins at y = -120.
  return {0, static_cast<float>(-barrageLineDistance * channel), 0};
}

// --- one of them

void Widget_Barrage::Init(const BarrageInfo& info) {
  const std::string column = info.frame == BarrageInfo::Typed ? "Frame" : "Frame" + ToText(info.frame);
  Child<Sprite>("Sprite_Bg")->SetSpriteName(WeddingManager::weddingConfig().Get(column));
  // Both are set on each call, so at most one is lit; typed comments and frame 0 have none.
  for (const int frame : {1, 2})
    Child("Sprite_Bg/eff_jiehun_ui_0" + ToText(frame))->SetActive(WeddingManager::isEffectOn && info.frame == frame);
  // Kept without the camp's text, so that UpdateBarrage can run again for another camp without
  // piling up prefixes.
  initMessage = Format(TEXT::MESSAGE("BarrageText"), info.name, info.msg);
  UpdateBarrage(info.camp);
}

void Widget_Barrage::UpdateBarrage(int campId) {
  using namespace WeddingManager;
  const auto label = Child<Label>("Label_Message");
  const auto bg = Child<Sprite>("Sprite_Bg"), campSprite = Child<Sprite>("Sprite_Camp");
  const auto camp = ListIn(weddingConfig().Get("Camp" + ToText(campId))), font = ListIn(weddingConfig().Get("Font"));
  campSprite->SetSpriteName(EntryOf(camp, 0));
  label->SetText(EntryOf(camp, 1) + initMessage);
  const int size = ToInt(EntryOf(font, 0), label->FontSize()), spread = ToInt(EntryOf(font, 1));
  // The upper end is excluded: size 20 with spread 2 gives 18 to 21, and spread 0 gives 20.
  label->SetFontSize(GetRandomInt(size - spread, size + spread));
  // Comes last, since the text and the font size both change what is measured here.
  bg->SetSize(label->Width() + campSprite->Width() + 30, label->Height() + 10);
}

int Widget_Barrage::TextWidth() const { return Child<Label>("Label_Message")->Width(); }
