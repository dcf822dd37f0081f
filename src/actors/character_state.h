#pragma once

// What an actor shows. The server and the battle rules number their states differently.
enum class CharacterState : int { IDLE, RUN, ATTACK, CHASE, SKILL, POSE, HIT, DEAD, REVIVE, WRAP, CHARGE, KNOCKFLY };
