// Apart from the reader itself, which needs nothing of the resources.
#include "base/log.h"
#include "config/rapid_xml.h"
#include "resources/tables.h"

void RapidXml::RapidXmlParser::CustomParseXML(const std::string& name) {
  if (!ResManager::ParseDeferred(name)) LogError("找不到XML:" + name);
}
