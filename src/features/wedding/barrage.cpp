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
#include "ui/ui.h"

COMPONENT(Widget_Barrage)

Barrage WeddingManager::barrage;

void Barrage::InitBarrageSystem() {
  const Row config = WeddingManager::weddingConfig();
  allBarrageQueue.clear();
  for (auto& channel : allChannelBarrage)
    for (auto& line : channel)
      if (line.panel) engine::Destroy(line.panel->object);
  allChannelBarrage.assign(std::max(0, config.GetInt("BarrageLineNo")), {});
  barrageLineDistance = config.GetInt("BarrageLineDistance");
  barrageMaxWordCount = config.GetInt("BarrageMaxWordCount");
  maxSpeed = config.GetInt("MaxSpeed");
  minSpeed = config.GetInt("MinSpeed");
  barrageSendInterval = config.GetInt("BulletScreenInterval");
}

int Barrage::GetBarrageSpeed(std::string_view msg) const {
  const int speed =
      minSpeed + Div((maxSpeed - minSpeed) * (barrageMaxWordCount - TextLength(msg) + 1), barrageMaxWordCount);
  return speed < 1 ? minSpeed : speed;
}

void Barrage::AddToBarrageQueue(const std::string& name, const std::string& message, int camp, int frame) {
  allBarrageQueue.push_back({name, message, camp, GetBarrageSpeed(message), frame});
}

// Into any channel whose latest comment has come in with its whole length.
void Barrage::Launch(Ptr<Object> area) {
  constexpr int Gap = 60;
  std::vector<int> idle;
  for (int i = 0; i < std::ssize(allChannelBarrage); ++i)
    if (auto& lines = allChannelBarrage[i]; lines.empty() || lines.back().Way() > lines.back().width + Gap)
      idle.push_back(i);
  if (idle.empty()) return;
  const int channel = idle[RAND::Index(0, static_cast<int>(idle.size()))];
  const BarrageInfo info = std::move(allBarrageQueue.front());
  allBarrageQueue.pop_front();
  auto line = UI::CreateObjectItem<Widget_Barrage>(area);
  line->object->SetLocalPosition({0, static_cast<float>(-barrageLineDistance * channel), 0});
  line->Init(info);
  allChannelBarrage[channel].push_back({line, info.speed, line->TextWidth()});
}

void Barrage::Update(Ptr<Object> area, int width, float seconds) {
  constexpr int Beyond = 120;
  if (!allBarrageQueue.empty()) Launch(area);
  for (auto& channel : allChannelBarrage)
    std::erase_if(channel, [&](const Flying& line) {
      line.panel->object->SetLocalPosition(line.panel->object->LocalPosition() - Vector3{line.speed * seconds, 0, 0});
      const bool gone = line.Way() > line.width + width + Beyond;
      if (gone) engine::Destroy(line.panel->object);
      return gone;
    });
}

// --- one of them

void Widget_Barrage::Init(const BarrageInfo& info) {
  using namespace WeddingManager;
  const Row config = weddingConfig();
  const auto label = Child<Label>("Label_Message");
  const auto ground = Child<Sprite>("Sprite_Bg"), crest = Child<Sprite>("Sprite_Camp");
  ground->SetSpriteName(config.Get(info.frame == BarrageInfo::Typed ? "Frame" : "Frame" + ToText(info.frame)));
  for (const int frame : {1, 2})
    Child("Sprite_Bg/eff_jiehun_ui_0" + ToText(frame))->SetActive(isEffectOn && info.frame == frame);

  const auto camp = ListIn(config, "Camp" + ToText(info.camp)), font = ListIn(config, "Font");
  crest->SetSpriteName(EntryOf(camp, 0));
  label->SetText(EntryOf(camp, 1) + Format(TEXT::MESSAGE("BarrageText"), info.name, info.msg));
  const int size = ToInt(EntryOf(font, 0), label->FontSize()), spread = ToInt(EntryOf(font, 1));
  label->SetFontSize(spread > 0 ? RAND::Index(size - spread, size + spread) : size);
  ground->SetSize(label->Width() + crest->Width() + 30, label->Height() + 10);
}

int Widget_Barrage::TextWidth() const { return Child<Label>("Label_Message")->Width(); }
