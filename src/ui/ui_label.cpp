/*
 * Looks up the key's row and puts its column for CFG::Language on the label, at the start or
 * whenever SetText is called.
 */
#include "ui/ui_label.h"

#include "config/cfg.h"
#include "config/data_list_manager.h"
#include "engine/core/describe.h"
#include "engine/templates/template.h"
#include "engine/widgets/label.h"

COMPONENT(UI_Label, key)
static const TemplateAttribute keyAttribute("key", "UI_Label");

void UI_Label::Started() {
  if (!key.empty()) SetText(key);
}
void UI_Label::SetText(std::string_view newKey) {
  key = newKey;
  // Looked up on first use, so SetText also works before Started.
  if (!m_label) m_label = object->Get<Label>();
  if (Row row = DataListManager::inst.GetData("String_UILabel", key); row && m_label)
    m_label->SetText(row.Get(CFG::Language));
}
