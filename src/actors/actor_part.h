#pragma once

class Actor;

// One subject of an actor: its model, its movement, its hits … An Actor is made of all of them, so that a caller
// needn't know which part does what. They reach each other, and what is known of the actor, through me().
template <class Part>
class ActorPart {
 protected:
  Actor& me() { return static_cast<Actor&>(static_cast<Part&>(*this)); }
  const Actor& me() const { return static_cast<const Actor&>(static_cast<const Part&>(*this)); }
};
