// Finding things on the screen, and saying why they aren't found.
#include <regex>

#include "base/number.h"
#include "base/text.h"
#include "engine/controls/events.h"
#include "engine/core/scene.h"
#include "engine/draw/camera.h"
#include "engine/platform/window.h"
#include "engine/widgets/draw_panel.h"
#include "engine/widgets/label.h"
#include "engine/widgets/ui_root.h"
#include "engine/world/collider.h"
#include "tour/stage.h"

namespace tour {
namespace {

using Things = std::vector<Ptr<Object>>;

// "Name[text]#index"; each of the three may be missing.
struct Piece {
  // Both are views into the path, so a piece must not outlive the string it was taken from.
  std::string_view name, text;
  int index = -1;
};

// Cuts the first piece off the path and leaves the rest for the next call.
// "Panel_ServerList/ListItem_ServerGroup[1-10]" gives the name "Panel_ServerList", then
// "ListItem_ServerGroup" with the text "1-10".
Piece TakePiece(std::string_view& path) {
  Piece piece;
  // Takes all up to one of the ends, which itself stays in the path; if there is none, it takes
  // the whole rest.
  const auto take = [&](std::string_view ends) {
    const std::string_view part = path.substr(0, path.find_first_of(ends));
    path.remove_prefix(part.size());
    return part;
  };
  piece.name = take("[#/");
  if (path.starts_with('[')) {
    // Only the bracket ends a text, so it may hold a slash or a hash. The closing bracket is still
    // in the path and goes with the next take.
    piece.text = take("]").substr(1);
    take("#/");
  }
  if (path.starts_with('#')) piece.index = ToInt(take("/").substr(1));
  // Drops the slash. Each call shortens a path that isn't empty, and the loops in AllShown and
  // WhyNot end because of that.
  if (!path.empty()) path.remove_prefix(1);
  return piece;
}

std::string_view WithoutClone(std::string_view name) { return name.substr(0, name.find("(Clone)")); }

// Goes depth first, and #index counts in this order. Unless hidden things are wanted, an inactive
// child shuts out everything below it. Below a match the search stops, so a thing inside another
// of the same name needs a piece of its own in the path.
void Collect(Object& under, std::string_view name, bool hiddenToo, Things& found) {
  for (Object* child : under.Children()) {
    if (!hiddenToo && !child->Active()) continue;
    if (WithoutClone(child->name) == name) found.push_back(child);
    else Collect(*child, name, hiddenToo, found);
  }
}

Things TextsIn(Object& under, std::string_view text, bool whole) {
  Things found;
  for (auto& label : under.AllBelow<Label>()) {
    const std::string plain = PlainText(label->Text());
    if (label->IsActive() && (whole ? plain == text : plain.find(text) != plain.npos)) found.push_back(label->object);
  }
  return found;
}

// With a name, the text only sifts the things of that name by the labels in them. Without one, the
// labels that hold the text are themselves what is found.
Things Matching(const Things& within, const Piece& piece, bool wholeText) {
  Things found;
  for (auto& outer : within) {
    if (!piece.name.empty()) Collect(*outer, WithoutClone(piece.name), false, found);
    else std::ranges::copy(TextsIn(*outer, piece.text, wholeText), std::back_inserter(found));
  }
  if (!piece.name.empty() && !piece.text.empty())
    std::erase_if(found, [&](auto& thing) { return TextsIn(*thing, piece.text, wholeText).empty(); });
  return found;
}

// Part of a text counts only if no label has it whole: beside "Skill 10", "[Skill 1]" finds just
// "Skill 1", while "[Skill]" finds both.
Things Matching(const Things& within, const Piece& piece) {
  Things found = Matching(within, piece, true);
  if (found.empty() && !piece.text.empty()) found = Matching(within, piece, false);
  // The index counts from 0 among what name and text have left, so #2 of two things finds nothing.
  if (piece.index < 0) return found;
  return piece.index < std::ssize(found) ? Things{found[piece.index]} : Things{};
}

}  // namespace

std::string NameOf(const Object& object) { return std::string(WithoutClone(object.name)); }

// Climbs until the path begins with a panel or there is no parent left, and skips parents without
// a name.
std::string PathTo(const Object& object) {
  std::string path = NameOf(object);
  for (auto above = object.Parent(); above && !path.starts_with("Panel_"); above = above->Parent())
    if (!above->name.empty()) path = NameOf(*above) + "/" + path;
  return path;
}

std::string PlainText(const std::string& markup) {
  // Colours of six or eight hex digits, "-", "b" and "/b" are marks: "[ff0000]10[-]" becomes "10",
  // while other words in brackets stay.
  static const std::regex marks(R"(\[([0-9A-Fa-f]{6}|[0-9A-Fa-f]{8}|-|/?b)\])");
  return markup.find('[') == markup.npos ? markup : std::regex_replace(markup, marks, "");
}

std::string TextsOf(Object& thing) {
  std::vector<std::string> texts;
  for (auto& label : thing.AllBelow<Label>())
    if (label->IsActive() && !label->Text().empty()) texts.push_back(PlainText(label->Text()));
  return Join(texts, " ");
}

std::vector<Ptr<Object>> AllShown(std::string_view path) {
  // The search starts at the root and goes one piece deeper each time; an empty path gives the
  // root itself.
  Things found{&Scene::Root()};
  while (!path.empty() && !found.empty()) found = Matching(found, TakePiece(path));
  return found;
}

// Being active is enough here, even off the screen or covered. CanTap also asks whether a touch
// would arrive.
bool Sees(std::string_view path) { return Count(path) > 0; }
int Count(std::string_view path) { return static_cast<int>(AllShown(path).size()); }
bool CanTap(std::string_view path) {
  return std::ranges::any_of(AllShown(path), [](auto& thing) { return Reachable(*thing); });
}

Ptr<Object> The(std::string_view path) {
  WaitFor(path, 10);
  // front() needs at least one match, so the wait must come first.
  return AllShown(path).front();
}
std::string TextOf(std::string_view path) { return TextsOf(*The(path)); }
int NumberIn(std::string_view path) {
  // Commas would end the number early: "1,250" has to be read as 1250. Of "12/30" only the 12 is
  // taken.
  const std::string text = Replace(TextOf(path), ",", "");
  const std::size_t first = text.find_first_of("0123456789");
  if (first == text.npos) throw Lost(std::string(path) + " holds no number: \"" + text + "\"");
  return std::atoi(text.c_str() + first);
}

bool IsOnScreen(Vector2 pixel) {
  return Rect{0, 0, static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())}.Contains(pixel);
}

// What takes no touches itself, a caption, is tapped through what it stands on or beside.
bool Reachable(const Object& object) {
  if (!object.AllBelow<Collider>().empty()) return Pointer::Reaches(object);
  const auto under = Pointer::ObjectAt(Pointer::PixelOf(object));
  // The panel is also null when nothing lies under the pixel, so the check below covers both.
  const auto panel = under ? object.GetAbove<DrawPanel>() : nullptr;
  return panel && panel->Shows(object.Position()) && under->IsBelow(*panel->object) && object.IsBelow(*under->Parent());
}

std::vector<std::string> OpenScreens() {
  std::vector<std::string> names;
  for (const DrawPanel* panel : DrawPanel::InOrder())
    if (panel->object->name.starts_with("Panel_")) names.push_back(NameOf(*panel->object));
  return names;
}

// Follows the path as AllShown does, and explains the first piece that finds nothing. If all are
// found, it tells what a tap on the first match would meet.
std::string WhyNot(std::string_view path) {
  Things found{&Scene::Root()};
  for (std::string_view rest = path; !rest.empty();) {
    const std::string before(path.substr(0, path.size() - rest.size()));
    const Piece piece = TakePiece(rest);
    // Keeps the things of the level before, as the reasons below are sought among them.
    const Things within = std::exchange(found, Matching(found, piece));
    if (!found.empty()) continue;
    const std::string name(piece.name), where = before.empty() ? "" : " in " + before;
    // Without the index there are matches, so only the index was too high: "Card#3" with two cards
    // gives "there are only 2 of Card".
    if (const auto count = Matching(within, {piece.name, piece.text}).size())
      return "there are only " + std::to_string(count) + " of " + name + where;
    if (!piece.text.empty() && (name.empty() || !Matching(within, {piece.name}).empty()))
      return "no " + (name.empty() ? "text" : name) + where + " says \"" + std::string(piece.text) + "\"";
    // Searched again with hidden things included, to tell what is hidden from what doesn't exist.
    for (auto& outer : within) Collect(*outer, WithoutClone(name), true, found);
    return found.empty() ? "there is no " + name + where : name + where + " is hidden";
  }
  const Vector2 pixel = Pointer::PixelOf(*found.front());
  if (!IsOnScreen(pixel)) return "it lies off the screen";
  if (auto under = Pointer::ObjectAt(pixel)) return "a tap there goes to " + PathTo(*under);
  if (Pointer::ObjectAt(pixel, -1)) return "the touches are locked";
  return "nothing takes a tap there";
}

std::string AllThatCanBeTapped() {
  std::string lines;
  // Goes by colliders, so captions that are tapped through a neighbour aren't listed themselves.
  for (auto& collider : UiRoot::Current()->object->AllBelow<Collider>())
    if (Object& thing = *collider->object; Reachable(thing))
      lines += PathTo(thing) + "  " + TextPart(TextsOf(thing), 0, 30) + "\n";
  return lines;
}

}  // namespace tour
