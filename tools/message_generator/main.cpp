// message_generator OUTPUT_FOLDER SCHEMA...
//
// Writes one header and one source for each .proto file: plain structs with the fields as they are named there, and the
// tables by which src/net/wire.cpp reads and writes them. all.h includes all of them; costly.inc lists the ids of those
// that take something from the player, written.inc the fields that other players have written.
#include <google/protobuf/compiler/importer.h>
#include <google/protobuf/descriptor.pb.h>
#include <google/protobuf/unknown_field_set.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <map>
#include <set>
#include <span>
#include <sstream>

namespace pb = google::protobuf;
namespace fs = std::filesystem;
using pb::FieldDescriptor;

namespace {

// See options.proto.
constexpr int kIdOption = 50001, kOftenOption = 50002, kCostsOption = 50003, kWrittenOption = 50004;

// The program has no generated code for options.proto, so protobuf keeps these options among the
// unknown fields, and they are looked up there by number. The first match counts. A missing option
// gives 0, so one that is set to 0 looks the same as one that is not set. The option has to be of
// a varint type, such as an integer or a bool.
std::uint32_t Option(const auto& described, int number) {
  const auto& options = described.options();
  const auto& unknown = options.GetReflection()->GetUnknownFields(options);
  for (int i = 0; i < unknown.field_count(); ++i)
    if (unknown.field(i).number() == number) return static_cast<std::uint32_t>(unknown.field(i).varint());
  return 0;
}

std::uint32_t IdOf(const pb::Descriptor& type) { return Option(type, kIdOption); }

// Pads to eight digits, so 0x263 becomes 0x00000263: ten characters and the closing zero, which
// fit into the sixteen.
std::string Hex(std::uint32_t id) {
  char text[16];
  std::snprintf(text, sizeof text, "0x%08X", id);
  return text;
}

// If two types had the same id, the messages of one would go to the other's handler.
void CheckId(const pb::Descriptor& type) {
  constexpr std::uint32_t kShared[] = {0x10005136, 0x20000263, 0x80000888};  // the servers have them so
  // Static, so that a type is also compared with those of the schemas handled before it.
  static std::map<std::uint32_t, std::string> owners;
  const std::uint32_t id = IdOf(type);
  // emplace leaves an id that is already there with its first owner, whose name the error then
  // gives. Types without an id share the entry for 0, which the test below lets pass.
  const auto [owner, isFree] = owners.emplace(id, type.name());
  if (id && !isFree && std::ranges::find(kShared, id) == std::end(kShared))
    throw std::runtime_error(type.file()->name() + ": " + type.name() + " has the id of " + owner->second + ", " +
                             Hex(id));
}

// The search goes on behind the inserted text, so a replacement that contains the part is not
// replaced again. The part must not be empty, since that would match at each step.
std::string Replaced(std::string text, const std::string& part, const std::string& with) {
  for (std::size_t at = 0; (at = text.find(part, at)) != std::string::npos; at += with.size())
    text.replace(at, part.size(), with);
  return text;
}

std::string CppName(const std::string& full) { return Replaced(full, ".", "::"); }

// cpp is null for enums and messages, whose names come from the schema. kind is the name of a
// wire::Kind, without the s that WriteTables adds for a repeated field.
struct Type {
  const char* cpp;
  const char* kind;
};

// A type that is not listed, such as bytes, ends the run with the full name of the field, so no
// struct or table is saved for its file.
Type TypeOf(const FieldDescriptor& field) {
  switch (field.type()) {
    case FieldDescriptor::TYPE_INT32: return {"std::int32_t", "Int32"};
    case FieldDescriptor::TYPE_UINT32: return {"std::uint32_t", "UInt32"};
    case FieldDescriptor::TYPE_UINT64: return {"std::uint64_t", "UInt64"};
    case FieldDescriptor::TYPE_BOOL: return {"bool", "Bool"};
    case FieldDescriptor::TYPE_ENUM: return {nullptr, "Enum"};
    case FieldDescriptor::TYPE_FLOAT: return {"float", "Float"};
    case FieldDescriptor::TYPE_DOUBLE: return {"double", "Double"};
    case FieldDescriptor::TYPE_STRING: return {"wire::Text", "Text"};
    case FieldDescriptor::TYPE_MESSAGE: return {nullptr, "Record"};
    default: throw std::runtime_error(field.full_name() + ": this type is not supported");
  }
}

// Enums and messages have to be handled first, because TypeOf gives a null cpp for them and a
// string can't be made from that. The full name is used, so Outer.Inner becomes Outer::Inner
// wherever the field stands.
std::string CppType(const FieldDescriptor& field) {
  if (field.enum_type()) return CppName(field.enum_type()->full_name());
  if (field.message_type()) return CppName(field.message_type()->full_name());
  return TypeOf(field).cpp;
}

// C++ wants a struct before those that hold it.
void Arrange(const pb::Descriptor* type, std::vector<const pb::Descriptor*>& done) {
  if (std::find(done.begin(), done.end(), type) != done.end()) return;
  // A field of a nested type needs its struct too, so the walk goes down through all nested types.
  // Only types of the same level and file are put in order here: other files come in by an
  // include, and deeper levels are arranged when WriteStruct gets to them.
  auto visit = [&](auto& self, const pb::Descriptor& from) -> void {
    for (int i = 0; i < from.field_count(); ++i)
      if (auto* used = from.field(i)->message_type())
        if (used->containing_type() == type->containing_type() && used->file() == type->file() && used != type)
          Arrange(used, done);
    for (int i = 0; i < from.nested_type_count(); ++i) self(self, *from.nested_type(i));
  };
  visit(visit, *type);
  // Added only after what it holds: if A has a field of type B, the list gets B and then A,
  // whichever the schema names first.
  done.push_back(type);
}

void WriteStruct(std::ostream& out, const pb::Descriptor& type, const std::string& indent) {
  out << indent << "struct " << type.name() << " {\n";
  const std::string inner = indent + "  ";
  // Enums and nested structs go before the fields, which use them as types.
  for (int i = 0; i < type.enum_type_count(); ++i) {
    const auto& list = *type.enum_type(i);
    out << inner << "enum class " << list.name() << " : std::int32_t {";
    for (int k = 0; k < list.value_count(); ++k)
      out << (k ? ", " : " ") << list.value(k)->name() << " = " << list.value(k)->number();
    out << " };\n";
  }
  std::vector<const pb::Descriptor*> nested;
  for (int i = 0; i < type.nested_type_count(); ++i) Arrange(type.nested_type(i), nested);
  for (auto* one : nested) WriteStruct(out, *one, inner);
  for (int i = 0; i < type.field_count(); ++i) {
    const auto& field = *type.field(i);
    // Repeated is tested first, because a repeated message would otherwise pass for a single one
    // and become a Record. Fields that reach the last branch get {}, so numbers, bools and enums
    // start at zero.
    if (field.is_repeated()) out << inner << "base::List<" << CppType(field) << "> " << field.name() << ";\n";
    else if (field.message_type()) out << inner << "wire::Record<" << CppType(field) << "> " << field.name() << ";\n";
    else if (field.type() == FieldDescriptor::TYPE_STRING) out << inner << "wire::Text " << field.name() << ";\n";
    else out << inner << CppType(field) << " " << field.name() << "{};\n";
  }
  out << inner << "wire::Extension extensionObject;\n";
  if (IdOf(type)) out << inner << "static constexpr std::uint32_t messageId = " << Hex(IdOf(type)) << ";\n";
  // Only the declaration; WriteTables puts the definition into the source, where the struct is
  // complete and sizeof and offsetof work on it.
  out << inner << "static const wire::Schema schema;\n" << indent << "};\n";
}

std::string TableName(const std::string& full) { return Replaced(full, ".", "_"); }

void WriteTables(std::ostream& out, const pb::Descriptor& type) {
  // Nested types go first, so that the tables of their enums stand above the fields of this type
  // that point to them.
  for (int i = 0; i < type.nested_type_count(); ++i) WriteTables(out, *type.nested_type(i));
  for (int i = 0; i < type.enum_type_count(); ++i) {
    const auto& list = *type.enum_type(i);
    // The set sorts the numbers and drops those that several names share.
    std::set<int> numbers;
    for (int k = 0; k < list.value_count(); ++k) numbers.insert(list.value(k)->number());
    const std::string name = TableName(list.full_name());
    const int first = *numbers.begin(), last = *numbers.rbegin();
    // Numbers without a gap need only their ends: 0, 1, 2, 3 give 3 - 0 + 1 = 4, which is the size
    // of the set. With 0, 1, 5 it is 6 against 3, so the numbers are listed as well.
    if (last - first + 1 == static_cast<int>(numbers.size())) {
      out << "[[maybe_unused]] constexpr wire::Numbers " << name << "{" << first << ", " << last << ", {}};\n";
      continue;
    }
    out << "constexpr std::int32_t " << name << "_listed[]{";
    for (int number : numbers) out << number << ",";
    out << "};\n[[maybe_unused]] constexpr wire::Numbers " << name << "{" << first << ", " << last << ", " << name
        << "_listed};\n";
  }
  const std::string cpp = CppName(type.full_name()), table = TableName(type.full_name()) + "_fields";
  std::vector<const FieldDescriptor*> fields;
  for (int i = 0; i < type.field_count(); ++i) fields.push_back(type.field(i));
  std::sort(fields.begin(), fields.end(), [](auto a, auto b) { return a->number() < b->number(); });
  // C++ has no arrays of length zero, so a type without fields gets no table, and {} takes its
  // place in the schema below.
  if (!fields.empty()) {
    out << "constexpr wire::Field " << table << "[]{\n";
    for (auto* field : fields) {
      // The s picks the kind for lists, so a repeated int32 is Int32s.
      out << "    {" << field->number() << ", wire::Kind::" << TypeOf(*field).kind << (field->is_repeated() ? "s" : "")
          << ", offsetof(" << cpp << ", " << field->name() << ")";
      if (field->message_type()) out << ", &" << CppType(*field) << "::schema";
      // The places after the offset are the schema, the enum's numbers, Append and Elements. A
      // nullptr fills a place that is skipped, here the schema and below the numbers.
      if (field->enum_type()) out << ", nullptr, &" << TableName(field->enum_type()->full_name());
      if (field->message_type() && field->is_repeated())
        out << ", nullptr, wire::Append<" << CppType(*field) << ">, wire::Elements<" << CppType(*field) << ">";
      out << "},\n";
    }
    out << "};\n";
  }
  // constinit makes the compiler refuse a schema that would need code at startup. Schemas point to
  // each other across sources, whose startup order is not fixed.
  out << "constinit const wire::Schema " << cpp << "::schema{\"" << type.full_name() << "\", " << Hex(IdOf(type))
      << ", sizeof(" << cpp << "), offsetof(" << cpp << ", extensionObject), " << (fields.empty() ? "{}" : table);
  // These templates take the table itself, so a type with this option needs at least one field.
  if (Option(type, kOftenOption)) out << ", wire::Often<" << table << ">::Write, wire::Often<" << table << ">::Read";
  out << "};\n\n";
}

void ListWritten(std::ostream& out, const pb::Descriptor& type) {
  for (int i = 0; i < type.nested_type_count(); ++i) ListWritten(out, *type.nested_type(i));
  for (int i = 0; i < type.field_count(); ++i)
    if (const auto& field = *type.field(i); Option(field, kWrittenOption))
      out << "{&" << CppName(type.full_name()) << "::schema, " << field.number() << "},  // " << field.name() << "\n";
}

// An unchanged file keeps its time, so that nothing is compiled for it.
void Save(const fs::path& path, const std::string& text) {
  // Binary on both sides, so that the comparison sees the very bytes that were written. A file
  // that can't be opened counts as changed.
  std::ifstream old(path, std::ios::binary);
  if (old && std::string(std::istreambuf_iterator<char>(old), {}) == text) return;
  old.close();
  std::ofstream(path, std::ios::binary) << text;
}

struct Errors : pb::compiler::MultiFileErrorCollector {
  void AddError(const std::string& file, int line, int column, const std::string& message) override {
    std::cerr << file << ":" << line + 1 << ":" << column + 1 << ": error: " << message << "\n";
  }
};

std::string Stem(const std::string& file) { return fs::path(file).stem().string(); }

}  // namespace

int main(int argc, char** argv) try {
  if (argc < 3) throw std::runtime_error("usage: message_generator OUTPUT_FOLDER SCHEMA...");
  // Only the first schema gives the folder and below only file names are kept, so all schemas have
  // to lie in one folder.
  const fs::path output = argv[1], folder = fs::path(argv[2]).parent_path();
  pb::compiler::DiskSourceTree tree;
  tree.MapPath("", folder.string());
  // Mapped to the same root, but searched second. options.proto needs descriptor.proto from here,
  // as it extends the options declared there.
  tree.MapPath("", PROTOBUF_INCLUDES);
  Errors errors;
  pb::compiler::Importer importer(&tree, &errors);

  // Sorted and without repeats, so the order of the arguments does not change the shared lists.
  std::set<std::string> names;
  for (const fs::path schema : std::span(argv, static_cast<std::size_t>(argc)).subspan(2))
    if (schema.stem() != "options") names.insert(schema.filename().string());

  fs::create_directories(output);
  std::ostringstream all, list, costly, written;
  all << "#pragma once\n";
  for (const auto& name : names) {
    const auto* file = importer.Import(name);
    // The collector has already printed the reason. Files of earlier schemas are saved by now, the
    // shared lists are not.
    if (!file) return 1;
    const std::string stem = Stem(name);
    std::ostringstream header, source;
    header << "#pragma once\n#include \"net/wire.h\"\n";
    for (int i = 0; i < file->dependency_count(); ++i)
      if (Stem(file->dependency(i)->name()) != "options")
        header << "#include \"net/messages/" << Stem(file->dependency(i)->name()) << ".h\"\n";
    source << "#include \"net/messages/" << stem << ".h\"\n\n#include <cstddef>\n"
           << "#pragma clang diagnostic ignored \"-Winvalid-offsetof\"\n\n";
    bool often = false;
    // Any type with the option is enough, since the include serves the whole source.
    for (int i = 0; i < file->message_type_count(); ++i) often |= Option(*file->message_type(i), kOftenOption);
    if (often) source << "#include \"net/wire_codec.h\"\n";
    std::vector<const pb::Descriptor*> types;
    for (int i = 0; i < file->message_type_count(); ++i) Arrange(file->message_type(i), types);
    for (auto* one : types) {
      const auto& type = *one;
      header << "\n";
      WriteStruct(header, type, "");
      WriteTables(source, type);
      // Comes before Save, so a doubled id leaves the files of this schema as they were.
      CheckId(type);
      ListWritten(written, type);
      if (IdOf(type)) list << "MESSAGE(" << type.name() << ")\n";
      if (Option(type, kCostsOption)) costly << Hex(IdOf(type)) << ",  // " << type.name() << "\n";
    }
    all << "#include \"net/messages/" << stem << ".h\"\n";
    Save(output / (stem + ".h"), header.str());
    Save(output / (stem + ".cpp"), source.str());
  }
  Save(output / "all.h", all.str());
  Save(output / "all.inc", list.str());
  Save(output / "costly.inc", costly.str());
  Save(output / "written.inc", written.str());
} catch (const std::exception& e) {
  std::cerr << "message_generator: " << e.what() << "\n";
  return 1;
}
