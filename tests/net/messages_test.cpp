// Every message goes through the reference runtime and back.
#include <google/protobuf/compiler/importer.h>
#include <google/protobuf/dynamic_message.h>

#include "net/messages/all.h"
#include "project_folder.h"

namespace pb = google::protobuf;

namespace {

// Plain function pointers let the different message classes stand in one array.
struct Type {
  const wire::Schema& schema;
  std::string (*pass)(std::string_view);  // read and written again
};
template <class T>
std::string Pass(std::string_view bytes) {
  // The result equals the input only if reading and writing both keep every field.
  return wire::Encode(wire::Decode<T>(bytes));
}
const Type kTypes[] = {
#define MESSAGE(type) {type::schema, Pass<type>},
#include "net/messages/all.inc"
#undef MESSAGE
};

// Reads the schemas from disk while the test runs and builds messages from their descriptors. What
// our code writes is thus compared with protobuf's own encoding, without generated classes.
class Reference : public pb::compiler::MultiFileErrorCollector {
 public:
  Reference() {
    const std::string schemas = ProjectFolder() + "/src/net/messages";
    m_tree.MapPath("", schemas);
    // Both folders are mapped to the root, so a schema can import its neighbours as well as
    // protobuf's own files by their plain paths.
    m_tree.MapPath("", ProtobufIncludes());
    // Every entry of the folder is imported. One that isn't a valid schema fails the test through
    // AddError.
    for (auto& file : std::filesystem::directory_iterator(schemas)) m_importer.Import(file.path().filename());
  }
  std::unique_ptr<pb::Message> Make(const char* name) {
    // New() hands ownership to the caller. The message has to be gone before the Reference, whose
    // factory keeps its type.
    return std::unique_ptr<pb::Message>(m_factory.GetPrototype(m_importer.pool()->FindMessageTypeByName(name))->New());
  }
  void AddError(const std::string& file, int, int, const std::string& message) override { FAIL() << file << message; }

 private:
  pb::compiler::DiskSourceTree m_tree;
  // The order of the members matters: the importer uses the tree, and the factory's types refer to
  // the importer's pool, so the factory comes last and is destroyed first.
  pb::compiler::Importer m_importer{&m_tree, this};
  pb::DynamicMessageFactory m_factory;
};

// Lowest, highest, zero, and something in between, in turn.
void Fill(pb::Message& message, int& turn) {
  const auto& type = *message.GetDescriptor();
  const auto& set = *message.GetReflection();
  // An empty text, one beyond ASCII, one whose length of 200 needs two bytes, and one with a zero
  // inside, which needs its length of 3 spelled out.
  const std::string texts[] = {"", "剑", std::string(200, 'x'), std::string("a\0b", 3)};
  for (int i = 0; i < type.field_count(); ++i) {
    const auto* field = type.field(i);
    // A repeated field gets none to three elements. With turn at 6 a field of numbers gets 6 % 4 =
    // 2 elements, the values 2 and 3 of its list, and leaves turn at 8.
    for (int n = field->is_repeated() ? turn % 4 : 1; n > 0; --n) {
      const int k = turn++ % 4;
// The getter stands inside decltype and isn't called, so it may name the value type for repeated
// fields too. The break leaves the switch, not the loop around it.
#define PUT(Kind, ...)                                                      \
  {                                                                         \
    const decltype(set.Get##Kind(message, field)) values[] = {__VA_ARGS__}; \
    if (field->is_repeated()) set.Add##Kind(&message, field, values[k]);    \
    else set.Set##Kind(&message, field, values[k]);                         \
    break;                                                                  \
  }
      // The values lie where the encoding changes: 127 fits into one byte and 128 needs two, a
      // negative zero differs from zero by its sign bit alone, and 1e-45f is the smallest float.
      switch (field->cpp_type()) {
        case pb::FieldDescriptor::CPPTYPE_INT32: PUT(Int32, INT32_MIN, INT32_MAX, 0, 300)
        case pb::FieldDescriptor::CPPTYPE_UINT32: PUT(UInt32, 0, UINT32_MAX, 1, 128)
        case pb::FieldDescriptor::CPPTYPE_UINT64: PUT(UInt64, 0, UINT64_MAX, 1ull << 63, 127)
        case pb::FieldDescriptor::CPPTYPE_FLOAT: PUT(Float, -0.f, 3.4e38f, 1e-45f, INFINITY)
        case pb::FieldDescriptor::CPPTYPE_DOUBLE: PUT(Double, -0., 1.7e308, 5e-324, 0.1)
        case pb::FieldDescriptor::CPPTYPE_BOOL: PUT(Bool, true, false, true, false)
        case pb::FieldDescriptor::CPPTYPE_ENUM:
          // Picks among the listed values by index, because a value that nobody lists would be
          // refused by the reader.
          set.SetEnum(&message, field, field->enum_type()->value(turn % field->enum_type()->value_count()));
          break;
        case pb::FieldDescriptor::CPPTYPE_STRING:
          if (field->is_repeated()) set.AddString(&message, field, texts[k]);
          else set.SetString(&message, field, texts[k]);
          break;
        default:
          // Inner records share the turn, so their values go on where the outer ones stopped.
          Fill(field->is_repeated() ? *set.AddMessage(&message, field) : *set.MutableMessage(&message, field), turn);
      }
    }
  }
}

}  // namespace

TEST(Messages, MatchTheReferenceRuntime) {
  Reference reference;
  int turn = 0;
  for (auto& type : kTypes) {
    SCOPED_TRACE(type.schema.name);
    // The turn isn't reset between rounds and types, so they don't all begin with the first value
    // of each list.
    for (int round = 0; round < 5; ++round) {
      auto message = reference.Make(type.schema.name);
      Fill(*message, turn);
      const std::string bytes = message->SerializeAsString();
      // Compares bytes and not fields, so the order of the fields and the form of each number have
      // to agree as well.
      ASSERT_EQ(type.pass(bytes), bytes);
    }
    // Nothing set: numbers go out as 0, texts and records that hold no value stay out.
    auto empty = reference.Make(type.schema.name);
    // A partial parse, because required texts and records without a value are absent, which a full
    // parse would reject.
    ASSERT_TRUE(empty->ParsePartialFromString(type.pass("")));
    for (int i = 0; i < empty->GetDescriptor()->field_count(); ++i) {
      const auto* field = empty->GetDescriptor()->field(i);
      // In protobuf's numbering the numbers, bools and enums come before strings and messages.
      // Enums are left out again by the next condition.
      const bool number = field->cpp_type() < pb::FieldDescriptor::CPPTYPE_STRING;
      if (field->is_required() && field->cpp_type() != pb::FieldDescriptor::CPPTYPE_ENUM)
        ASSERT_EQ(empty->GetReflection()->HasField(*empty, field), number) << field->name();
    }
  }
}

TEST(Messages, KeepWhatTheyDoNotKnow) {
  // A later PKS_CZ_CHAT: new fields before, between and after, and the known ones out of order.
  const std::string later("\x28\x07\x1A\x02hi\x08\x01\x32\x01z", 11);
  // A tag is the field number times 8 plus the wire type. The bytes thus hold field 5 as 7, field
  // 3 as "hi", field 1 as 1 and the unknown field 6 as "z".
  const auto chat = wire::Decode<PKS_CZ_CHAT>(later);
  EXPECT_EQ(chat.chatChannel, 1);
  EXPECT_EQ(chat.content, "hi");
  EXPECT_FALSE(chat.hardFace.HasValue());
  // The known fields come first in the order of their numbers, with field 4 (tag 0x20) written as
  // 0 although nobody set it. The unknown fields 5 and 6 follow unchanged.
  EXPECT_EQ(wire::Encode(chat), std::string("\x08\x01\x1A\x02hi\x20\x00\x28\x07\x32\x01z", 13));
  // One length of 3 covers both numbers: 05 is 5, and 80 01 is 0 + 1 * 128.
  EXPECT_EQ(wire::Decode<PKS_CZ_ITEM_SELL>("\x0A\x03\x05\x80\x01").Uids, (List<std::uint64_t>{5, 128}));  // packed
}

TEST(Messages, RefuseWhatIsDamaged) {
  EXPECT_THROW(wire::Decode<PKS_BC_TO_ZONE>("\x08\x06"), wire::Unreadable);  // a result that nobody lists
  EXPECT_THROW(wire::Decode<PKS_ZC_ACTIVATION_CODE>("\x08\x06"), wire::Unreadable);
  // The text announces 127 bytes, and two follow.
  EXPECT_THROW(wire::Decode<PKS_CZ_CHAT>("\x1A\x7Fhi"), wire::Unreadable);
  const std::string whole =
      wire::Encode(PKS_CZ_CHAT{.chatChannel = -1, .hardFace = "f", .content = "hello", .param = 300});
  // A cut between two fields may leave a readable message, so a throw isn't demanded. Whatever is
  // thrown, though, has to be Unreadable; anything else fails the test.
  for (std::size_t size = 0; size < whole.size(); ++size) {
    try {
      wire::Decode<PKS_CZ_CHAT>(std::string(whole, 0, size));
    } catch (const wire::Unreadable&) {}
  }
}

TEST(Messages, AbsentRecordsThrow) {
  PKS_ZC_CHAR_SIMPLE_INFO info;
  EXPECT_FALSE(info.moveInfo);
  // Reading through an absent record throws instead of giving a 0 that would pass for a position.
  EXPECT_THROW((void)info.moveInfo->destX, MissingValue);
  info.moveInfo = {{.destX = 3}};
  EXPECT_EQ(wire::Decode<PKS_ZC_CHAR_SIMPLE_INFO>(wire::Encode(info)).moveInfo->destX, 3);
}
