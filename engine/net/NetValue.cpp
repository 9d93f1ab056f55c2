/*
 * Turns values whose type is only known at run time into bytes and back. Each value begins with a
 * tag that decides how the rest is laid out; arrays and tables recurse through the same functions,
 * with a depth that is counted along. Writing, reading and skipping each spell out this layout, so
 * a change to one has to be made in all three. Registered types are looked up in a list that all
 * values share without a lock, by type when writing and by code when reading, so a type has to be
 * registered before its first value travels.
 */
#include "engine/net/NetValue.h"

#include <cxxabi.h>

#include <cstdlib>
#include <memory>
#include <sstream>

NetValue::NetValue() = default;
NetValue::NetValue(const NetValue&) = default;
NetValue::NetValue(NetValue&&) noexcept = default;
NetValue& NetValue::operator=(const NetValue&) = default;
NetValue& NetValue::operator=(NetValue&&) noexcept = default;
NetValue::~NetValue() = default;

namespace {
// The first byte of every value. The numbers are part of the protocol.
enum class Tag : uint8_t { None, Bool, Byte, Int16, Int32, Float, Double, Text, Vec3, Quat, Array, Table, Custom, CustomList };

// Deeper nesting is refused, so that no message can exhaust the stack.
constexpr int mostDepth = 8;

// __cxa_demangle allocates with malloc, hence std::free as the deleter. If it fails, the raw name
// is returned instead.
std::string NameOf(const std::type_info& type) {
    int status = 0;
    std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(type.name(), nullptr, nullptr, &status), std::free);
    return status == 0 ? name.get() : type.name();
}

// Returns the writer, so that the content can be chained to the tag in one expression.
ByteWriter& WriteTag(ByteWriter& to, Tag tag) {
    to.Byte(uint8_t(tag));
    return to;
}

// The count travels in two bytes: 65535 still fits, while 65536 would wrap to 0 and is refused.
// The tag has already been written by then, so after an exception the buffer ends in an incomplete
// value.
void WriteCount(ByteWriter& to, size_t count) {
    if (count > 0xffff) throw std::length_error("too many elements to travel: " + std::to_string(count));
    to.UInt16(uint16_t(count));
}

// The smallest size of an element, in bytes: a value has at least its tag, a block its length, and a table's member a key, which is a
// block, and a value.
constexpr size_t leastValue = 1, leastBlock = 2, leastMember = leastBlock + leastValue;

// A count that exceeds the remaining bytes is refused before memory is reserved for it.
size_t ReadCount(ByteReader& from, size_t leastSize) {
    const size_t count = from.UInt16();
    // The product can't overflow, as it is at most 65535 * 3. Example: a table that claims 5
    // members needs at least 15 bytes, so with 14 left it is refused.
    if (count * leastSize > from.Rest().size()) throw BadBytes("a count exceeds the data");
    return count;
}

Vec3 ReadVec3(ByteReader& from) {
    const float x = from.Float(), y = from.Float(), z = from.Float();
    return {x, y, z};
}

// The outermost value has depth 0, so a number inside eight arrays is accepted, and inside nine it
// is refused.
void CheckDepth(int depth) {
    if (depth > mostDepth) throw BadBytes("values nest too deeply");
}
}

// A function's own static, so that types can be registered before main() runs.
std::vector<NetValue::Custom>& NetValue::CustomTypes() {
    static std::vector<Custom> types;
    return types;
}

void NetValue::Register(Custom type) {
    // Erasing first keeps each code in the list only once. A registration can move the entries, so
    // a reference from CustomOf must not be kept across it.
    std::erase_if(CustomTypes(), [&](const Custom& old) { return old.code == type.code; });  // the last registration of a code counts
    CustomTypes().push_back(std::move(type));
}

// Finds an entry by its object type or its list type; the caller has to compare again to learn
// which one matched. A miss is a mistake in the program, hence std::logic_error, while an unknown
// code comes from the data and throws BadBytes.
const NetValue::Custom& NetValue::CustomOf(std::type_index type) {
    for (const Custom& custom : CustomTypes())
        if (custom.type == type || custom.listType == type) return custom;
    throw std::logic_error("objects of this type can't travel: nobody registered it");
}

const NetValue::Custom& NetValue::CustomOf(uint8_t code) {
    for (const Custom& custom : CustomTypes())
        if (custom.code == code) return custom;
    throw BadBytes("unknown custom type " + std::to_string(code));
}

void NetValue::Write(ByteWriter& to) const {
    Write(to, 0);
}

// Each branch asks whether the value holds that type, not whether it is true, so false and 0 are
// written like other values.
void NetValue::Write(ByteWriter& to, int depth) const {
    if (depth > mostDepth) throw std::length_error("values nest too deeply to travel");
    if (IsNone()) return void(WriteTag(to, Tag::None));
    if (auto v = Get<bool>()) return WriteTag(to, Tag::Bool).Bool(*v);
    if (auto v = Get<uint8_t>()) return WriteTag(to, Tag::Byte).Byte(*v);
    if (auto v = Get<int16_t>()) return WriteTag(to, Tag::Int16).Int16(*v);
    if (auto v = Get<int32_t>()) return WriteTag(to, Tag::Int32).Int32(*v);
    if (auto v = Get<float>()) return WriteTag(to, Tag::Float).Float(*v);
    if (auto v = Get<double>()) return WriteTag(to, Tag::Double).Double(*v);
    if (auto v = Get<std::string>()) return WriteTag(to, Tag::Text).Text(*v);
    if (auto v = Get<Vec3>()) {
        WriteTag(to, Tag::Vec3);
        for (float part : {v->x, v->y, v->z}) to.Float(part);
        return;
    }
    if (auto v = Get<Quat>()) {
        WriteTag(to, Tag::Quat);
        for (float part : {v->x, v->y, v->z, v->w}) to.Float(part);
        return;
    }
    if (auto v = Get<Array>()) {
        WriteTag(to, Tag::Array);
        WriteCount(to, v->size());
        for (const NetValue& element : *v) element.Write(to, depth + 1);
        return;
    }
    if (auto v = Get<Table>()) {
        WriteTag(to, Tag::Table);
        WriteCount(to, v->size());
        for (auto& [key, element] : *v) {
            to.Text(key);
            element.Write(to, depth + 1);
        }
        return;
    }
    // Whatever is left must be a registered object. If `held` got another alternative without a
    // branch above, std::get would throw here.
    const std::any& object = std::get<std::any>(held);
    const Custom& custom = CustomOf(object.type());
    if (object.type() == custom.type) {
        WriteTag(to, Tag::Custom);
        to.Byte(custom.code);
        // The block's length lets Skip pass the object without knowing its type.
        to.Block(custom.write(object));
        return;
    }
    WriteTag(to, Tag::CustomList);
    to.Byte(custom.code);
    const auto all = custom.writeList(object);
    WriteCount(to, all.size());
    for (auto& one : all) to.Block(one);
}

NetValue NetValue::Read(ByteReader& from) {
    return Read(from, 0);
}

NetValue NetValue::Read(ByteReader& from, int depth) {
    CheckDepth(depth);
    switch (static_cast<Tag>(from.Byte())) {
        case Tag::None:
            return {};
        case Tag::Bool:
            return from.Bool();
        case Tag::Byte:
            return from.Byte();
        case Tag::Int16:
            return from.Int16();
        case Tag::Int32:
            return from.Int32();
        case Tag::Float:
            return from.Float();
        case Tag::Double:
            return from.Double();
        case Tag::Text:
            return from.Text();
        case Tag::Vec3:
            return ReadVec3(from);
        case Tag::Quat: {
            // The first three parts are laid out like a Vec3. They are read in a statement of
            // their own, before w.
            const Vec3 v = ReadVec3(from);
            return Quat{v.x, v.y, v.z, from.Float()};
        }
        case Tag::Array: {
            // The array gets its full size at once, which is why ReadCount has to limit the count
            // first.
            Array array(ReadCount(from, leastValue));
            for (NetValue& element : array) element = Read(from, depth + 1);
            return array;
        }
        case Tag::Table: {
            Table table;
            for (size_t count = ReadCount(from, leastMember); count > 0; --count) {
                // The key needs its own statement: in an assignment the right side is evaluated
                // first, so reading the key inside the brackets would take the value's bytes for
                // it. If a key comes twice, the last value stays.
                std::string key(from.Text());
                table[std::move(key)] = Read(from, depth + 1);
            }
            return table;
        }
        case Tag::Custom: {
            const Custom& custom = CustomOf(from.Byte());
            return custom.read(from.Block());
        }
        case Tag::CustomList: {
            const Custom& custom = CustomOf(from.Byte());
            std::vector<ByteView> all(ReadCount(from, leastBlock));
            for (ByteView& one : all) one = from.Block();
            return custom.readList(all);
        }
    }
    // Reached by tags from 14 up, for which the switch has no case.
    throw BadBytes("unknown kind of value");
}

// Returns the bytes passed over, tag included, as a view into the reader's data. Example: with 100
// bytes left before a Vec3 and 87 after it, the view has 13, one for the tag and 12 for the
// floats.
ByteView NetValue::Skip(ByteReader& from) {
    const ByteView start = from.Rest();
    Skip(from, 0);
    return start.first(start.size() - from.Rest().size());
}

// Must consume exactly as many bytes as Read does for the same tag, or whatever follows is
// misread. Codes of custom types aren't looked up, so unregistered ones pass.
void NetValue::Skip(ByteReader& from, int depth) {
    CheckDepth(depth);
    switch (static_cast<Tag>(from.Byte())) {
        case Tag::None:
            return;
        case Tag::Bool:
        case Tag::Byte:
            from.Take(1);
            return;
        case Tag::Int16:
            from.Take(2);
            return;
        case Tag::Int32:
        case Tag::Float:
            from.Take(4);
            return;
        case Tag::Double:
            from.Take(8);
            return;
        case Tag::Text:
            from.Block();
            return;
        case Tag::Vec3:
            from.Take(12);
            return;
        case Tag::Quat:
            from.Take(16);
            return;
        case Tag::Array:
            for (size_t count = ReadCount(from, leastValue); count > 0; --count) Skip(from, depth + 1);
            return;
        case Tag::Table:
            // The comma operator guarantees that the key is passed before its value.
            for (size_t count = ReadCount(from, leastMember); count > 0; --count) from.Block(), Skip(from, depth + 1);
            return;
        case Tag::Custom:
            from.Byte(), from.Block();
            return;
        case Tag::CustomList:
            from.Byte();
            for (size_t count = ReadCount(from, leastBlock); count > 0; --count) from.Block();
            return;
    }
    throw BadBytes("unknown kind of value");
}

Bytes NetValue::ToBytes() const {
    Bytes bytes;
    ByteWriter to(bytes);
    Write(to);
    return bytes;
}

NetValue NetValue::FromBytes(ByteView bytes) {
    ByteReader from(bytes);
    NetValue v = Read(from);
    // The bytes must hold exactly one value.
    if (!from.AtEnd()) throw BadBytes("bytes follow the value");
    return v;
}

NetValue::Table NetValue::ReadTable(ByteReader& from) {
    const NetValue v = Read(from);
    // Checked here so that a wrong kind of value in a message counts as bad data.
    if (!v.Is<Table>()) throw BadBytes("a table was expected");
    return v.As<Table>();
}

// Reads the table's own tag, count and keys, but leaves each member's value encoded, with its tag.
NetValue::RawTable NetValue::ReadRawTable(ByteReader& from) {
    if (from.Byte() != uint8_t(Tag::Table)) throw BadBytes("a table was expected");
    RawTable table;
    for (size_t count = ReadCount(from, leastMember); count > 0; --count) {
        std::string key(from.Text());
        const ByteView value = Skip(from);
        // Copies the bytes, so the table doesn't depend on the message's buffer.
        table[std::move(key)].assign(value.begin(), value.end());
    }
    return table;
}

// Gives the same layout as writing a Table. The values already carry their tags and get no length,
// so each must be exactly one encoded value.
void NetValue::WriteRawTable(ByteWriter& to, const RawTable& table) {
    WriteTag(to, Tag::Table);
    WriteCount(to, table.size());
    for (auto& [key, value] : table) {
        to.Text(key);
        to.Raw(value);
    }
}

// Shows only the beginning of long lists and tables, because this goes into logs, and a player may send one of any length.
std::string NetValue::ToString() const {
    std::ostringstream text;
    constexpr std::streamoff enough = 4000;
    if (IsNone()) return "none";
    if (auto v = Get<bool>()) return *v ? "true" : "false";
    // std::to_string shows the number, whereas a stream would print a uint8_t as a character.
    if (auto v = Get<uint8_t>()) return std::to_string(*v);
    if (auto v = Get<int16_t>()) return std::to_string(*v);
    if (auto v = Get<int32_t>()) return std::to_string(*v);
    // Floats go through the stream, which shows 0.1 rather than 0.100000. No later branch matches,
    // so the text is returned at the end.
    if (auto v = Get<float>()) text << *v;
    if (auto v = Get<double>()) text << *v;
    if (auto v = Get<std::string>()) return '"' + *v + '"';
    if (auto v = Get<Vec3>()) text << '(' << v->x << ", " << v->y << ", " << v->z << ')';
    if (auto v = Get<Quat>()) text << '(' << v->x << ", " << v->y << ", " << v->z << ", " << v->w << ')';
    if (auto v = Get<Array>()) {
        text << '[';
        for (auto& element : *v) {
            // Tested before each element, so the last one may exceed the limit. A nested list has
            // its own stream and counts for itself.
            if (text.tellp() > enough) return text.str() + "...";
            text << (&element == v->data() ? "" : ", ") << element.ToString();
        }
        text << ']';
    }
    if (auto v = Get<Table>()) {
        text << '{';
        for (auto& [key, element] : *v) {
            if (text.tellp() > enough) return text.str() + "...";
            // Keys are unique, so only the first member equals the first key and goes without a
            // comma.
            text << (key == v->begin()->first ? "" : ", ") << key << ": " << element.ToString();
        }
        text << '}';
    }
    if (auto object = std::get_if<std::any>(&held)) return NameOf(object->type());
    return text.str();
}

// Shows the held value rather than its type: asking for a bool where the text hi is held gives:
// expected bool, got "hi".
void NetValue::ThrowWrongType(const std::type_info& wanted) const {
    throw WrongType("expected " + NameOf(wanted) + ", got " + ToString());
}
