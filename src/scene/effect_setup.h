#pragma once
#include <string>
#include <string_view>

#include "config/data_list.h"
#include "engine/core/math.h"
#include "engine/core/object.h"

class Actor;
class Effect;
class VekTweenTransform;

// How the effects of the table "Effect" are set up. Everything that shows one says which of the row's columns count.
namespace EffectSetup {

struct Anchor {
  Ref<Object> place;
  Ref<Actor> owner;
  explicit operator bool() const { return static_cast<bool>(place); }
};

struct Spec {
  float life = 0;              // 0: the row's own
  bool mountTemplate = false;  // another template for riders
  bool turned = false;         // the anchor's angles with those of the row
  bool flies = false;          // the column "Force"
  bool attached = false;       // the column "Attach"
  bool speedLinked = false;    // the column "AffectParentSpeed"
  bool continues = false;      // the column "PreID": takes the place of an earlier effect
  bool ownAnchors = false;     // for clips: no other places for riders, and nothing without a target
  bool timed = true;           // goes after its life; else EFF::Process() ends it
};

struct Made {
  Ref<Object> object;  // switched off until everything is in place; null when there is nothing to show
  Ref<Actor> owner;    // of the start anchor
  Ref<VekTweenTransform> flight;
};

Row RowOf(std::string_view name);  // of the table "Effect"; a missing one is logged once
Made Make(Actor& actor, const Row& row, const Spec& spec);
Ptr<Object> MakeAt(const Vector3& ground, const Row& row, float life);  // for a while

Anchor FindAnchor(Actor& actor, std::string_view target, const std::string& dummyName, bool ownAnchors);
Vector3 Triple(const Row& row, const std::string& prefix);  // "S_Pos" + X, Y, Z
void Scale(Object& effect, float factor);                   // with its particles
bool Hidden(Actor& actor, bool isPetCreate);                // by the settings, or in a crowd
bool IsPlayersPet(const Actor& actor);

}  // namespace EffectSetup
