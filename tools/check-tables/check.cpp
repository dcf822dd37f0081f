/*
 * Loads the XML tables of a game's content and tests them against a text file of rules, collecting
 * each fault as a line of text instead of stopping at the first. All tables are read before any
 * rule is followed, because a rule may look into other tables. The rules then run from top to
 * bottom: a table's name opens a section, the indented lines below it apply to that table, and the
 * section's end tests for missing numbers. Columns that are empty everywhere are judged last, when
 * all exceptions are known.
 */
#include "check.h"

#include <algorithm>
#include <fstream>
#include <iterator>
#include <pugixml.hpp>
#include <regex>
#include <sstream>

#include "goods.h"
#include "places.h"
#include "tables.h"

namespace tables {
namespace {

namespace fs = std::filesystem;
using Words = std::vector<std::string>;

// The parts of a text between other words, like "{id}" in "VIP{id}Dec", become the cells of a row.
std::string Filled(std::string text, const Cells& row) {
  // In "VIP{id}Dec" begin is 3 and end is 6; with an id of 3 the four characters "{id}" give way
  // to "3", which makes "VIP3Dec". The search goes on at the same place, so braces inside a cell's
  // text would be filled as well.
  for (size_t begin = 0; (begin = text.find('{', begin)) != text.npos;) {
    const size_t end = text.find('}', begin);
    text.replace(begin, end - begin + 1, CellOf(row, text.substr(begin + 1, end - begin - 1)));
  }
  return text;
}

class Checker {
 public:
  // The helpers are constructed while m_tables is still empty; the body fills it. Files of the
  // same name in both folders go into one table, so their ids and names must not repeat each
  // other.
  explicit Checker(const fs::path& content) : m_goods(m_tables), m_places(m_tables, content) {
    for (const char* folder : {"Client", "Server"})
      for (const auto& entry : fs::directory_iterator(content / "XML" / folder))
        if (entry.path().extension() == ".xml") Read(entry.path());
  }

  // Rules are split at blanks and cut at #, so neither can be part of a pattern. Only a leading
  // blank marks a rule of the current table; a line that starts with anything else, even a tab,
  // opens a new one.
  void Follow(const fs::path& rules) {
    std::ifstream in(rules);
    if (!in) throw std::runtime_error(rules.string() + ": there are no rules");
    for (std::string line; std::getline(in, line);) {
      line = line.substr(0, line.find('#'));
      std::istringstream words(line);
      const Words rule{std::istream_iterator<std::string>(words), {}};
      if (rule.empty()) continue;
      // Tested before the indentation, so this line may stand anywhere, and it holds for all
      // tables.
      if (rule[0] == "may-be-empty") m_mayBeEmpty.insert(rule.begin() + 1, rule.end());
      else if (line[0] != ' ') Begin(rule[0]);
      else Rule(rule);
    }
    // Begin closes the section before it; the last one has no successor and is closed here.
    End();
    LookForEmptyColumns();
    for (const std::string& fault : m_goods.Faults()) faults.push_back(fault);
  }

  std::vector<std::string> faults;

 private:
  template <class... Parts>
  void Fault(const Parts&... parts) {
    std::ostringstream text;
    (text << ... << parts);
    faults.push_back(text.str());
  }

  // A file that can't be parsed or has the wrong root adds one fault and no rows. Faults within a
  // row are noted, but the row is kept.
  void Read(const fs::path& file) {
    const std::string name = file.stem();
    pugi::xml_document document;
    const auto result = document.load_file(file.c_str());
    if (!result) return Fault(name, ": ", result.description(), " at byte ", result.offset);
    const auto root = document.child("idspace");
    if (root.attribute("id").value() != name) return Fault(name, ": the root has to be <idspace id=\"", name, "\">");
    Table& table = m_tables[name];
    std::set<std::string> columns;
    for (const auto node : root.children()) {
      if (node.type() != pugi::node_element) continue;
      Cells row;
      for (const auto cell : node.attributes())
        if (!row.emplace(cell.name(), cell.value()).second) Fault(name, ": ", cell.name(), " twice in one row");
      // A row without an id gets its place in the table, counted from 0: the third row becomes
      // "2".
      if (!row.contains("id")) row["id"] = std::to_string(table.rows.size());
      if (!IsInteger(row["id"])) Fault(name, ": the id \"", row["id"], "\" is no integer");
      if (!table.ids.insert(row["id"]).second) Fault(name, ": the id ", row["id"], " twice");
      // Empty names may repeat; only filled ones have to be unique.
      if (row.contains("name") && !row["name"].empty() && !table.names.insert(row["name"]).second)
        Fault(name, ": the name \"", row["name"], "\" twice");
      for (const auto& [column, text] : row) columns.insert(column);
      table.rows.push_back(std::move(row));
    }
    if (columns.size() > 255) Fault(name, ": more than 255 columns");
  }

  // End comes first because it still needs the name and the exceptions of the section before.
  void Begin(const std::string& table) {
    End();
    m_name = table;
    m_optional.clear();
    m_goods.BeginTable();
    if (!m_tables.contains(table)) Fault(table, ": is missing");
  }

  // A missing number reads -7: a column that holds numbers has to hold one in every row.
  void End() {
    // There is no table before the first section, and "may-miss *" switches the test off for the
    // whole table.
    if (m_name.empty() || m_optional.contains("*")) return;
    const auto& rows = m_tables[m_name].rows;
    std::map<std::string, bool> numbers;
    // A column starts as true and stays so only while each cell that exists is an integer: "5" and
    // "x" make it false, and then no row has to have it.
    for (const Cells& row : rows)
      for (const auto& [column, text] : row) numbers.try_emplace(column, true).first->second &= IsInteger(text);
    for (const auto& [column, all] : numbers)
      for (const Cells& row : rows)
        if (all && !row.contains(column) && !m_optional.contains(column))
          Fault(Where(m_name, row), column, " is missing");
  }

  void LookForEmptyColumns() {
    std::set<std::string> others = m_mayBeEmpty;  // in the end, those that aren't empty
    for (const auto& [name, table] : m_tables) {
      // columns gets those with at least one empty cell, filled those with at least one text; a
      // column in the first set alone is empty wherever it appears.
      std::set<std::string> columns, filled;
      for (const Cells& row : table.rows)
        for (const auto& [column, text] : row) (text.empty() ? columns : filled).insert(column);
      for (const std::string& column : columns) {
        if (filled.contains(column)) continue;
        const std::string full = name + "." + column;
        if (!m_mayBeEmpty.contains(column) && !m_mayBeEmpty.contains(full))
          Fault(name, ": ", column, " is empty in every row");
        // An exception that was of use is struck off, in both its short and its full form. What
        // remains excuses nothing and is reported below.
        others.erase(column);
        others.erase(full);
      }
    }
    for (const std::string& other : others) Fault(other, " may be empty, and isn't");
  }

  void Rule(const Words& rule) {
    const Table& table = m_tables[m_name];
    // m_goods gets each rule first; only what it doesn't take is tried here.
    if (m_goods.Follow(m_name, rule)) return;
    if (rule[0] == "may-miss") {
      m_optional.insert(rule.begin() + 1, rule.end());
    } else if (rule[0] == "ids") {
      std::set<std::string> wanted;
      for (size_t i = 1; i < rule.size(); ++i) {
        // "3-5" asks for 3, 4 and 5; a single "7" is both the first and the last part, so it asks
        // for itself.
        const auto ends = Split(rule[i], '-');
        for (int id = std::stoi(ends[0]); id <= std::stoi(ends.back()); ++id) wanted.insert(std::to_string(id));
      }
      for (const std::string& id : wanted)
        if (!table.ids.contains(id)) Fault(m_name, ": row ", id, " is missing");
    } else if (rule[0] == "names") {
      for (size_t i = 1; i < rule.size(); ++i)
        if (!table.names.contains(rule[i])) Fault(m_name, ": row \"", rule[i], "\" is missing");
    } else if (rule[0] == "rows") {
      if (table.rows.size() != std::stoul(rule[1])) Fault(m_name, ": has ", table.rows.size(), " rows, not ", rule[1]);
    } else {
      // The remaining rules are judged row by row, with at most one fault for each row and rule.
      for (size_t i = 0; i < table.rows.size(); ++i)
        if (const std::string fault = Judge(table, i, rule); !fault.empty()) Fault(Where(m_name, table.rows[i]), fault);
    }
  }

  // What is wrong with one row by one rule; empty when all is well.
  std::string Judge(const Table& table, size_t place, const Words& rule) {
    const Cells& row = table.rows[place];
    if (rule[0] == "stands-on") return m_places.Stands(row, rule[1]);
    if (rule[0] == "lets-in") return m_places.LetsIn(row, rule[1]);
    if (rule[0] == "leads-in-time") return m_places.LeadsInTime(row);
    // The number follows two other characters in its word: "xx30" gives 30. The word after it is
    // not looked at.
    if (rule[0] == "slays") return m_places.Slays(row, rule[1], std::stoul(rule[2].substr(2)), rule[4]);
    if (rule[0] == "shows") return m_places.Shows(row, rule[1], rule[3]);
    if (rule[0] == "lets-wear") return LetsWear(row, rule[1], rule[2]);
    if (rule[0] == "told") return Told(row, rule);
    // Compares with the row before in file order, so the first row passes, and an equal number is
    // a fault.
    if (rule[0] == "rises")
      return place && NumberIn(CellOf(row, rule[1])) <= NumberIn(CellOf(table.rows[place - 1], rule[1]))
                 ? rule[1] + " is no more than before"
                 : "";
    // With "follows from to", a row whose to is 10 must be followed by one whose from is 11.
    if (rule[0] == "follows")
      return place && NumberIn(CellOf(row, rule[1])) != NumberIn(CellOf(table.rows[place - 1], rule[2])) + 1
                 ? rule[1] + " doesn't follow the " + rule[2] + " before"
                 : "";
    if (rule[0] == "needs") {
      for (size_t i = 1; i < rule.size(); ++i)
        if (CellOf(row, rule[i]).empty()) return rule[i] + " is missing";
      return "";
    }
    // Any other first word is taken for a column.
    return Cell(CellOf(row, rule[0]), rule);
  }

  // Finds the card whose id stands in the piece column and compares its levelLimit with the level
  // column; equal is enough. A piece that matches no card passes here.
  std::string LetsWear(const Cells& row, const std::string& piece, const std::string& level) const {
    for (const Cells& card : m_tables.at("Card").rows)
      if (CellOf(card, "id") == CellOf(row, piece) &&
          NumberIn(CellOf(card, "levelLimit")) > NumberIn(CellOf(row, level)))
        return piece + " can't be worn yet at " + level;
    return "";
  }

  // The label has to say it all. Blanks don't matter.
  std::string Told(const Cells& row, const Words& rule) const {
    // Label and promises may both hold {column} parts, so one rule serves all rows. A label
    // without a row leaves the text empty, and the first promise then fails.
    const std::string label = Filled(rule[1], row);
    std::string text;
    for (const Cells& known : m_tables.at("StringLabel").rows)
      if (CellOf(known, "name") == label) text = CellOf(known, "chs");
    // The words of a rule were split at blanks and have none of their own, so the text loses its
    // blanks too.
    std::erase(text, ' ');
    for (size_t i = 2; i < rule.size(); ++i)
      if (const std::string promise = Filled(rule[i], row); text.find(promise) == text.npos)
        return label + " doesn't say " + promise;
    return "";
  }

  // The entries of a cell, by the word that says how they are joined; none for an empty cell.
  static Words Entries(const std::string& text, const std::string& how) {
    // "|:1" splits "3:10|4:20" at the bar and takes field 1 of each part, giving "10" and "20"; a
    // lone "|" keeps the parts whole. A part with too few fields becomes "?", so it is still
    // checked rather than dropped.
    if (text.empty()) return {};
    Words entries = Split(text, how[0]);
    if (how.size() > 2)
      for (std::string& entry : entries) {
        const auto fields = Split(entry, how[1]);
        const size_t field = std::stoul(how.substr(2));
        entry = field < fields.size() ? fields[field] : "?";
      }
    return entries;
  }

  // COLUMN [|:n] -> TABLE…   or   COLUMN is PATTERN
  std::string Cell(std::string text, const Words& rule) {
    // Only the three letters are replaced: "JOB07" becomes "0107".
    if (const size_t job = text.find("JOB0"); job != text.npos) text.replace(job, 3, "01");  // an item for each job
    // Thrown before the test for an empty cell, so an unknown rule shows up even if its column
    // holds nothing. It ends the whole check, since here the rules are wrong and not the tables.
    if (rule.size() < 3) throw std::runtime_error(m_name + ": \"" + rule[0] + "\" is no rule");
    size_t next = 1;
    if (text.empty()) return "";
    // After a list sign next moves on to "is" or the arrow; without one the whole cell is a single
    // entry.
    const bool isList = rule[next][0] == '|' || rule[next][0] == ':';
    const auto entries = isList ? Entries(text, rule[next++]) : Words{text};
    for (const std::string& entry : entries)
      if (rule[next] == "is" ? !Is(entry, rule[next + 1]) : !Leads(entry, rule, next))
        return rule[0] + " \"" + entry + "\" is no " + (rule[next] == "is" ? "" : "row of ") + rule[next + 1];
    return "";
  }
  bool Is(const std::string& entry, const std::string& kind) {
    static const std::map<std::string, std::string> kinds{
        {"pairs", R"(\d+:-?\d+(\|\d+:-?\d+)*)"},
        {"ids", R"(\d+(\|\d+)*)"},
        {"rewards", R"((\d+:\d+:\d+:\d+:\d+)(\|\d+:\d+:\d+:\d+:\d+)*)"},
        {"reward", R"(\d+:\d+:\d+:\d+:\d+)"},
        {"date", R"(\d{4}-\d\d-\d\d \d\d:\d\d:\d\d)"},
        {"time", R"(\d{1,2}:\d\d)"},
        {"span", R"((\d+\.)?\d\d:\d\d:\d\d)"},
        {"flag", "[01]"},
    };
    // A word that isn't among the kinds is used as a regular expression itself. Each is compiled
    // once and kept, as the same rule runs for every row. The match has to cover the whole entry,
    // so "12a" is no "ids".
    const auto known = kinds.find(kind);
    const auto [pattern, fresh] = m_patterns.try_emplace(kind);
    if (fresh) pattern->second = std::regex(known == kinds.end() ? kind : known->second);
    return std::regex_match(entry, pattern->second);
  }
  // Whether it names a row of one of the tables behind the arrow: by id, by name, or by the column in "TABLE.COLUMN".
  bool Leads(const std::string& entry, const Words& rule, size_t arrow) {
    // These values mean that there is no link, so they pass without a look at the tables.
    if (entry.empty() || entry == "None" || entry == "0" || entry[0] == '-') return true;
    return std::any_of(rule.begin() + arrow + 1, rule.end(), [&](const std::string& target) {
      const auto parts = Split(target, '.');
      const Table& table = m_tables[parts[0]];
      // Without a column, "=>" looks among the names and any other arrow among the ids. One table
      // that has the entry is enough.
      if (parts.size() < 2) return (rule[arrow] == "=>" ? table.names : table.ids).contains(entry);
      return std::any_of(table.rows.begin(), table.rows.end(),
                         [&](const Cells& row) { return CellOf(row, parts[1]) == entry; });
    });
  }

  // Has to stay ahead of m_goods and m_places: members are initialised in this order, and both
  // receive it in their constructors.
  Tables m_tables;
  std::map<std::string, std::regex> m_patterns;
  Goods m_goods;
  Places m_places;
  // The table of the current section; empty until the first one begins.
  std::string m_name;
  std::set<std::string> m_optional;    // columns that need no number in every row
  std::set<std::string> m_mayBeEmpty;  // "Tip" in any table, "Buff.KeyWord" in one
};

}  // namespace
}  // namespace tables

// An empty result means that no rule was broken. A missing rules file is thrown as an error, not
// returned as a fault.
std::vector<std::string> CheckTables(const std::filesystem::path& content, const std::filesystem::path& rules) {
  tables::Checker checker(content);
  checker.Follow(rules);
  return checker.faults;
}
