/*
 * Tells kinds of actors apart; NONE is -1, so PC is 0 and WEDDINGCHAR is 11.
 */
#pragma once

enum class ActorType {
  NONE = -1,
  PC,
  MONSTER,
  TRIGGER,
  DERIVE,
  PET,
  APC,
  VPC,
  JPC,
  JPCDERIVE,
  GOODS,
  ALL,
  WEDDINGCHAR
};
