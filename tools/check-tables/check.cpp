#include "check.h"
#include "provenance.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstdint>
#include <cstring>
#include <fstream>
#include <iterator>
#include <map>
#include <pugixml.hpp>
#include <regex>
#include <set>
#include <sstream>

namespace {

namespace fs = std::filesystem;

struct Table {
  std::vector<Cells> rows;
  std::set<std::string> ids, names;
};

std::vector<std::string> Split(const std::string& text, char separator) {
  std::vector<std::string> parts;
  std::istringstream in(text);
  for (std::string part; std::getline(in, part, separator);) parts.push_back(part);
  if (text.empty() || text.back() == separator) parts.push_back("");
  return parts;
}

bool IsInteger(const std::string& text) {
  int32_t number = 0;
  const char* end = text.data() + text.size();
  const auto result = std::from_chars(text.data(), end, number);
  return result.ec == std::errc() && result.ptr == end;
}

class Checker {
 public:
  explicit Checker(const fs::path& content) : m_content(content) {
    for (const char* folder : {"Client", "Server"})
      for (const auto& entry : fs::directory_iterator(content / "XML" / folder))
        if (entry.path().extension() == ".xml") Read(entry.path());
  }

  void Follow(const fs::path& rules) {
    std::ifstream in(rules);
    if (!in) throw std::runtime_error(rules.string() + ": there are no rules");
    for (std::string line; std::getline(in, line);) {
      line = line.substr(0, line.find('#'));
      std::istringstream words(line);
      std::vector<std::string> rule{std::istream_iterator<std::string>(words), {}};
      if (rule.empty()) continue;
      if (line[0] != ' ') Begin(rule[0]);
      else Rule(rule);
    }
    End();
    CheckGoods();
  }

  std::vector<std::string> faults;

 private:
  template <class... Words>
  void Fault(const Words&... words) {
    std::ostringstream text;
    (text << ... << words);
    faults.push_back(text.str());
  }

  static std::string Where(const Cells& row) {
    const auto cell = [&](const char* column) { return row.contains(column) ? row.at(column) : ""; };
    return "row " + cell("id") + " " + cell("name") + ": ";
  }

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
      if (!row.contains("id")) row["id"] = std::to_string(table.rows.size());
      if (!IsInteger(row["id"])) Fault(name, ": the id \"", row["id"], "\" is no integer");
      if (!table.ids.insert(row["id"]).second) Fault(name, ": the id ", row["id"], " twice");
      if (row.contains("name") && !row["name"].empty() && !table.names.insert(row["name"]).second)
        Fault(name, ": the name \"", row["name"], "\" twice");
      for (const auto& [column, text] : row) columns.insert(column);
      table.rows.push_back(std::move(row));
    }
    if (columns.size() > 255) Fault(name, ": more than 255 columns");
  }

  void Begin(const std::string& table) {
    End();
    m_name = table;
    m_optional.clear();
    if (!m_tables.contains(table)) Fault(table, ": is missing");
  }

  // A missing number reads -7: a column that holds numbers has to hold one in every row.
  void End() {
    if (m_name.empty() || m_optional.contains("*")) return;
    const auto& rows = m_tables[m_name].rows;
    std::map<std::string, bool> numbers;
    for (const Cells& row : rows)
      for (const auto& [column, text] : row) numbers.try_emplace(column, true).first->second &= IsInteger(text);
    for (const auto& [column, all] : numbers)
      for (const Cells& row : rows)
        if (all && !row.contains(column) && !m_optional.contains(column))
          Fault(m_name, " ", Where(row), column, " is missing");
  }

  void Rule(const std::vector<std::string>& rule) {
    Table& table = m_tables[m_name];
    if (rule[0] == "may-miss") {
      m_optional.insert(rule.begin() + 1, rule.end());
    } else if (rule[0] == "ids") {
      std::set<std::string> wanted;
      for (size_t i = 1; i < rule.size(); ++i) {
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
    } else if (rule[0] == "needs") {
      for (const Cells& row : table.rows)
        for (size_t i = 1; i < rule.size(); ++i)
          if (!row.contains(rule[i]) || row.at(rule[i]).empty()) Fault(m_name, " ", Where(row), rule[i], " is missing");
    } else if (rule[0] == "stands-on") {
      for (const Cells& row : table.rows) Stands(row, rule[1]);
    } else if (rule[0] == "leads-in-time") {
      for (const Cells& row : table.rows) LeadsInTime(row);
    } else if (rule[0] == "gives" || rule[0] == "takes") {
      for (const Cells& row : table.rows) Trade(row, rule);
    } else if (rule[0] == "given") {
      for (size_t i = 2; i < rule.size(); ++i) m_goods.Give(rule[i], {.table = rule[1], .row = "", .price = {}});
    } else if (rule[0] == "taken") {
      for (size_t i = 1; i < rule.size(); ++i) m_goods.Take(rule[i]);
    } else if (rule[0] == "useful") {
      for (const Cells& row : table.rows)
        if (std::any_of(rule.begin() + 1, rule.end(), [&](auto& column) { return row.contains(column); }))
          m_goods.Take(row.at("id"));
    } else if (rule[0] == "way") {
      m_goods.AddWay(rule[1], {rule.begin() + 2, rule.end()});
    } else if (rule[0] == "goes-round") {
      m_goingRound.push_back(m_name);
    } else if (rule[0] == "true-ways") {
      m_withWays.push_back(m_name);
    } else {
      for (const Cells& row : table.rows)
        if (const auto cell = row.find(rule[0]); cell != row.end()) Cell(row, cell->second, rule);
    }
  }

  // The entries of a cell, by the word that says how they are joined; none for an empty cell.
  static std::vector<std::string> Entries(const std::string& text, const std::string& how) {
    if (text.empty()) return {};
    std::vector<std::string> entries = Split(text, how[0]);
    if (how.size() > 2)
      for (std::string& entry : entries) {
        const auto fields = Split(entry, how[1]);
        const size_t field = std::stoul(how.substr(2));
        entry = field < fields.size() ? fields[field] : "?";
      }
    return entries;
  }
  static bool SaysHow(const std::string& word) { return word[0] == '|' || word[0] == ':'; }

  // COLUMN [|:n] -> TABLE…   or   COLUMN is PATTERN
  void Cell(const Cells& row, std::string text, const std::vector<std::string>& rule) {
    if (const size_t job = text.find("JOB0"); job != text.npos) text.replace(job, 3, "01");  // an item for each job
    if (rule.size() < 3) throw std::runtime_error(m_name + ": \"" + rule[0] + "\" is no rule");
    size_t next = 1;
    if (text.empty()) return;
    const auto entries = SaysHow(rule[next]) ? Entries(text, rule[next++]) : std::vector{text};
    if (rule[next] == "is") {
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
      const auto kind = kinds.find(rule[next + 1]);
      const std::string& text = kind == kinds.end() ? rule[next + 1] : kind->second;
      const auto [pattern, fresh] = m_patterns.try_emplace(text);
      if (fresh) pattern->second = std::regex(text);
      for (const std::string& entry : entries)
        if (!std::regex_match(entry, pattern->second))
          Fault(m_name, " ", Where(row), rule[0], " \"", entry, "\" is no ", rule[next + 1]);
      return;
    }
    const bool byName = rule[next] == "=>";
    for (const std::string& entry : entries) {
      if (entry.empty() || entry == "None" || entry == "0" || entry[0] == '-') continue;
      const bool found = std::any_of(rule.begin() + next + 1, rule.end(), [&](const std::string& other) {
        return byName ? m_tables[other].names.contains(entry) : m_tables[other].ids.contains(entry);
      });
      if (!found) Fault(m_name, " ", Where(row), rule[0], " \"", entry, "\" is no row of ", rule[next + 1]);
    }
  }

  // gives COLUMN [|:n] [for COLUMN…]   or   takes COLUMN [|:n]
  void Trade(const Cells& row, const std::vector<std::string>& rule) {
    const auto things = [&](const std::string& column, const std::string& how) {
      std::vector<std::string> all;
      const auto cell = row.find(column);
      if (cell == row.end()) return all;
      for (const std::string& entry : Entries(cell->second, how))
        for (const std::string& thing : ForEachJob(entry)) all.push_back(thing);
      return all;
    };
    const bool inList = rule.size() > 2 && SaysHow(rule[2]);
    Provenance::Gift gift{.table = m_name, .row = row.at("id"), .price = {}};
    for (size_t i = inList ? 4 : 3; i < rule.size(); ++i)
      for (const std::string& thing : things(rule[i], "|")) {
        m_goods.Take(thing);
        gift.price.push_back(thing);
      }
    for (const std::string& thing : things(rule[1], inList ? rule[2] : "|"))
      rule[0] == "gives" ? m_goods.Give(thing, gift) : m_goods.Take(thing);
  }
  void CheckGoods() {
    for (const std::string& table : m_goingRound)
      for (const Cells& row : m_tables[table].rows) {
        if (!m_goods.CanBeHad(row.at("id"))) Fault(table, " ", Where(row), "can't be had by who pays no money");
        if (!m_goods.IsTaken(row.at("id"))) Fault(table, " ", Where(row), "is good for nothing");
      }
    for (const std::string& table : m_withWays)
      for (const Cells& row : m_tables[table].rows)
        for (const std::string& way : m_goods.FalseWays(row))
          Fault(table, " ", Where(row), "isn't to be had where ", way, " leads");
  }
  static std::vector<std::string> ForEachJob(const std::string& thing) {
    const size_t job = thing.find("JOB");
    if (job == thing.npos) return {thing};
    std::vector<std::string> all;
    for (char line = '1'; line <= '6'; ++line) all.push_back(std::string(thing).replace(job, 3, {'0', line}));
    return all;
  }

  // The place of a row has to be a cell on which one can walk.
  void Stands(const Cells& row, const std::string& zoneColumn) {
    for (const Cells& zone : m_tables["Zone"].rows) {
      if (zone.at("name") != row.at(zoneColumn)) continue;
      const auto& cells = Grid(zone.at("fileName"));
      const std::pair<int, int> cell(std::lrint(std::stof(row.at("genPosX"))),
                                     std::lrint(std::stof(row.at("genPosZ"))));
      if (!cells.contains(cell)) Fault(m_name, " ", Where(row), "stands where nobody can walk");
    }
  }

  // "3:2|1:105" are a thing and a person to be brought to.
  void LeadsInTime(const Cells& row) {
    static const std::map<std::string, std::string> tables{{"1", "ZoneNPC"}, {"2", "ZoneMonster"}, {"3", "ZoneGoods"}};
    for (const std::string& way :
         row.contains("Transmit") ? Split(row.at("Transmit"), '|') : std::vector<std::string>{}) {
      const auto target = Split(way, ':');
      if (target.size() < 2 || !tables.contains(target[0])) continue;
      for (const Cells& place : m_tables[tables.at(target[0])].rows)
        for (const Cells& zone : m_tables["Zone"].rows)
          if (place.at("id") == target[1] && zone.at("name") == place.at("zoneName") &&
              std::stoi(zone.at("mapLv")) > std::stoi(row.at("RoleLv")))
            Fault(m_name, " ", Where(row), "leads to ", zone.at("name"), ", which opens later");
    }
  }

  const std::set<std::pair<int, int>>& Grid(const std::string& scene) {
    auto [found, fresh] = m_grids.try_emplace(scene);
    if (!fresh) return found->second;
    std::ifstream in(m_content / "Grid" / (scene + ".bytes"), std::ios::binary);
    const std::string bytes(std::istreambuf_iterator<char>(in), {});
    if (bytes.size() < 12) Fault("Zone: the grid of ", scene, " is missing");
    for (size_t i = 12; i + 8 <= bytes.size(); i += 8) {
      int32_t cell[2];
      std::memcpy(cell, &bytes[i], 8);
      found->second.emplace(cell[0], cell[1]);
    }
    return found->second;
  }

  fs::path m_content;
  std::map<std::string, Table> m_tables;
  std::map<std::string, std::set<std::pair<int, int>>> m_grids;
  std::map<std::string, std::regex> m_patterns;
  Provenance m_goods;
  std::vector<std::string> m_goingRound, m_withWays;  // tables
  std::string m_name;
  std::set<std::string> m_optional;  // columns that need no number in every row
};

}  // namespace

std::vector<std::string> CheckTables(const fs::path& content, const fs::path& rules) {
  Checker checker(content);
  checker.Follow(rules);
  return checker.faults;
}
