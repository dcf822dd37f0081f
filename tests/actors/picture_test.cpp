/*
 * Makes a picture of a crowd: six players with different jobs, weapons and mounts, two monsters
 * and a townsperson, with speech, a walk, an attack and drops under way. The scene first runs with
 * drawing switched off, and a single frame is drawn and saved at the end. Without a window the
 * test is skipped.
 */
#include "actors/drops.h"
#include "actors/zone.h"
#include "engine/controls/events.h"
#include "engine/core/scene.h"
#include "engine/draw/camera.h"
#include "engine/platform/window.h"
#include "engine/widgets/draw_panel.h"
#include "picture_file.h"

// Actors as the game makes them: worn parts in their places, riders in their saddles, everybody doing something.
TEST(Pictures, Actors) {
  Resource::AddShippedContent();
  if (!Window::Open({.offScreen = true})) GTEST_SKIP() << "nothing can be drawn here";
  Window::drawing = false;
  Zone zone;
  zone.Make<DrawPanel>("DropItem");
  zone.PrepareScreens();
  auto screen = Pointer::Camera();
  // The camera of the panels clears depth alone and comes after the world, so that names and
  // speech lie over the actors instead of wiping them out.
  screen->clear = Clear::Depth;
  screen->depth = 10;
  screen->mask = 1 << Layer::UI;
  const auto table = DataListManager::inst.GetDataList("Job");
  // Steps of seven through the job table, wrapped at its end, give neighbours different looks.
  for (int i = 0; i < 6; ++i)
    zone.Enter(30 + i, {i * 1.6f - 4, 1.5f}, table->GetByIndex(i * 7 % table->Count()).Name());
  for (int i = 0; i < 6; ++i) {
    auto info = CharacterManager::GetActorInfo(30 + i);
    info->weaponBL = std::array{20200101, 20400101, 20600101}[i % 3];
    if (i == 1 || i == 4)
      info->mountId = i == 1 ? 50001001 : DataListManager::inst.GetDataList("PetMounts")->GetByIndex(6).ID();
  }
  zone.Spawn(20, {-3, -2});
  zone.Spawn(21, {3, -2}, 5003);
  zone.Receive(PKS_ZC_NPC_INFO{.instance_id = 50, .npcName = "ZhenZhang", .x = 0, .y = -3, .angle = 180});
  zone.Run(0.6f);
  for (int i = 0; i < 6; ++i) zone[30 + i].lookAngle = 160;
  zone[33].ChangeState(CharacterState::ATTACK, true);
  zone.Walk(32, zone[32].Pos(), zone[32].Pos() + Vec2{0, -5}, 6);
  zone[50].PlayComment("镇长 罗恩", "欢迎来到橡树镇！今天的集市上有新鲜的面包和苹果，别忘了去看看。", 5);
  zone[31].PlayComment("小麦", "早上好！", 5);
  CharacterManager::OnDropItem(&zone[20], &zone[30], {DropItem::DropType::ITEM, 1, 2, 20200101});
  CharacterManager::OnDropItem(&zone[21], &zone[35], {DropItem::DropType::GOLD, 55, 2});
  // Long enough for the drops to be under way, and short of the 5 seconds the speech lasts.
  zone.Run(1.5f);
  Camera::Main()->clear = Clear::Colour;
  Camera::Main()->background = Color::Hex(0x86B06A);
  Window::drawing = true;
  Window::Frame(1.0 / 30);
  SavePicture("actors");
}
