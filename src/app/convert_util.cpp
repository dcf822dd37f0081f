/*
 * Holds the text tests and the searches by name through a tree of objects. Both searches share
 * FindActive and differ only in how they compare names.
 */
#include "app/convert_util.h"

#include "base/text.h"

namespace ConvertUtil {

bool ToBool(std::string_view value) { return ToLower(Trim(value)) == "true"; }

// Looks for an entry equal to the text, while GetStringParam accepts one that merely contains it.
bool IsStringParam(const std::vector<std::string>& strings, std::string_view chkString) {
  return std::find(strings.begin(), strings.end(), chkString) != strings.end();
}
std::string GetStringParam(const std::vector<std::string>& strings, std::string_view chkString) {
  for (const std::string& text : strings)
    if (text.find(chkString) != std::string::npos) return text;
  return "";
}

// Tests an object before its children. An inactive object hides its whole branch, even children
// that are active themselves.
static Object* FindActive(Object& at, const auto& fits) {
  if (!at.Active()) return nullptr;
  if (fits(at.name)) return &at;
  for (Object* child : at.Children())
    if (Object* found = FindActive(*child, fits)) return found;
  return nullptr;
}

Ptr<Object> GetChild(std::string_view name, Ptr<Object> rootBone) {
  Object* found = FindActive(*rootBone, [&](const std::string& n) { return n == name; });
  // Falls back to the root, so the result alone doesn't tell whether anything was found.
  return found ? found : rootBone;
}
Ptr<Object> GetChildContanisName(std::string_view name, Ptr<Object> rootBone) {
  Object* found = FindActive(*rootBone, [&](const std::string& n) { return n.find(name) != n.npos; });
  return found ? found : rootBone;
}

}  // namespace ConvertUtil
