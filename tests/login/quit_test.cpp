#include "login/quit_panels.h"

#include "engine/core/frame.h"
#include "net/host.h"
#include "net/messages/world.h"
#include "net/peer.h"
#include "net/requests/world.h"
#include "world.h"

// The program ends in the very frame of the request.
TEST(Quitting, StillTellsTheServer) {
  World world;
  Peer zone;
  NET::m_protocol = Make<Protocol>();
  HOST::zone_port = zone.port;
  NET::m_protocol->ConnectToZoneServer(nullptr);
  ASSERT_TRUE(zone.Accept());
  ASSERT_TRUE(RunUntil(NET::IsConnectedToBarrack));
  auto panel = world.Open<Panel_Quit>();
  world.Run(0.3f);
  for (int i = 0; i < 20; ++i) NET::Send(PKS_CZ_HEARTBEAT{});  // there is a queue before it
  panel.Click("Button_Quit");
  EXPECT_TRUE(IsQuitting());
  NET::Terminate();
  for (int i = 0; i < 20; ++i) zone.Receive<PKS_CZ_HEARTBEAT>();
  EXPECT_TRUE(zone.Receive<PKS_CZ_LEAVE_WORLD>().is_end_game);
}
