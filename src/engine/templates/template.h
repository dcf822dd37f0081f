#pragma once
#include <functional>
#include <string_view>

#include "engine/core/object.h"

namespace engine {

// Everything that is made by resource path: "UI/Common/Window" is content/UI/Common/Window.xml. A template is
// read once and kept as a tree of its own; making an instance copies that tree.

struct InstanceOptions {
  bool resetTransform = false;  // position 0, no rotation, scale 1
  bool parentLayer = false;     // the whole tree takes the parent's layer
  bool switchedOff = false;     // until the caller activates it
};

// A deep copy named after the last part of the path + "(Clone)"; null for a missing template.
base::Ptr<Object> Instantiate(std::string_view path, base::Ptr<Object> parent, InstanceOptions options = {});
// Copies active flags, transforms and template fields as they are now, but not listeners added by code, routines or
// running tweens. Also adds "(Clone)".
base::Ptr<Object> Copy(base::Ptr<Object> original, base::Ptr<Object> parent, InstanceOptions options = {});

bool HasTemplate(std::string_view path);
// The template's own tree, to read its values: none of its components has been created.
base::Ptr<const Object> TemplateOf(std::string_view path);

// An attribute that any element may carry, with the component that reads it, at static initialisation:
//   static const TemplateAttribute key("key", "TextKey");
struct TemplateAttribute {
  TemplateAttribute(std::string attribute, std::string component);
};

// Call this before the first template is read: it fills texts and rows with their `sample`, for previews.
void ShowSamples(bool on);

}  // namespace engine
