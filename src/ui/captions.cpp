/*
 * Gathers the root's labels once, then looks each one up by name and sets its text.
 */
#include "ui/captions.h"

#include "config/text.h"
#include "engine/widgets/label.h"
#include "ui/elements.h"

void UI::SetCaptions(Ptr<Object> root, std::initializer_list<std::pair<const char*, const char*>> labelsAndKeys) {
  const auto labels = GetUIElement<Label>(root);
  for (auto [label, key] : labelsAndKeys) labels[label]->SetText(TEXT::LABEL(key));
}
