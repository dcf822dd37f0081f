/*
 * Puts a second player beside the one of the Game, and cuts and restores the line of the latter.
 * Other builds a guest on a stream that is already closed, adds its player to the world, and hands
 * requests straight to the server's Receive. The world owns that player, so the Game has to
 * outlive the Other.
 */
#pragma once
#include "practice/feature.h"
#include "tests/practice/game.h"

inline void LoseLine(Game& game) {
  game.Me().guest->stream->Close();
  game.Step();
}

inline void ComeBack(Game& game) {
  game.Reconnect();
  NET::Send(PKS_CZ_OFFLINE_LOGIN{.uid = game.Me().Uid(), .token = game.code});
  game.Next<PKS_ZC_NEW_INSTANCE_ID>();
}

// Fetches the stream before the line is lost, as the player has a different one after coming back.
inline std::shared_ptr<practice::Stream> BrokenStream(Game& game) {
  const auto stream = game.Me().guest->stream;
  LoseLine(game);
  ComeBack(game);
  return stream;
}

// Another player on this server, with or without a game. Messages to him go nowhere. A second one shares the stream of
// the first.
struct Other {
  Other(Game& game, const char* name, const Other* first = nullptr)
      : guest{.world = &game.There(), .stream = first ? first->guest.stream : BrokenStream(game)},
        player(game.There().Add(std::make_unique<practice::Player>(game.There(), MakeCharacter(game, name)), 1, {})) {
    player.name = name;
    guest.player = &player;
    IsThere(true);
  }
  // The player stays in the world, so its pointer to the guest must be cleared before the guest is
  // gone.
  ~Other() { IsThere(false); }
  void IsThere(bool is) {
    player.guest = is ? &guest : nullptr;
    player.awaySince = is ? 0 : player.world->now;
  }
  static std::shared_ptr<practice::Character> MakeCharacter(Game& game, const char* name) {
    return game.There().characters.Add({.account = name, .server = 1, .name = name, .job = "ChuXinZ"});
  }
  template <class Request>
  void Asks(const Request& request) {
    practice::Receive(guest, Request::messageId, wire::Encode(request));
  }
  practice::Guest guest;
  practice::Player& player;
};
