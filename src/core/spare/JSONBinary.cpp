/*
 * Writes a JSON tree depth first as tagged bytes and reads it back by the same tags. The write and
 * read functions mirror each other, so a change to the layout of one needs the same change in the
 * other.
 */
#include "core/spare/JSONBinary.h"

#include "engine/assets/ByteReader.h"
#include "engine/assets/ByteWriter.h"

namespace game {

using Tag = JSONBinaryTag;

template<class T> static void writeRaw(ByteWriter& out, T value) {
    // The bytes are taken in the machine's own order, and readRaw puts them back the same way.
    for (uint8_t byte : std::bit_cast<std::array<uint8_t, sizeof value>>(value)) out.byte(byte);
}

template<class T> static T readRaw(ByteReader& in) {
    std::array<uint8_t, sizeof(T)> raw;
    for (uint8_t& byte : raw) byte = in.byte();
    return std::bit_cast<T>(raw);
}

// False when the text would come back changed.
template<class T> static bool writeAs(ByteWriter& out, Tag tag, const std::string& text) {
    auto value = Text::parse<T>(text);
    // The value is turned back into text and compared, so "007" doesn't become the number 7 but
    // goes on as text.
    if (!value || JSONNode(*value).value() != text) return false;
    out.byte(uint8_t(tag));
    writeRaw(out, *value);
    return true;
}

static void write(ByteWriter& out, const JSONNode& node) {
    if (node.isArray() || node.isObject()) {
        out.byte(uint8_t(node.isArray() ? Tag::Array : Tag::Class));
        // The count comes before the content, because nothing marks the end of an array or object.
        writeRaw(out, int32_t(node.count()));
        if (node.isArray())
            for (const JSONNode& element : node.childs()) write(out, element);
        for (auto& [key, value] : node.members()) {
            out.text(key);
            write(out, value);
        }
        return;
    }
    const std::string& text = node.value();
    // The order matters: the first type that gives back the same text wins, so a float's four
    // bytes are preferred to a double's eight.
    if (writeAs<int32_t>(out, Tag::IntValue, text) || writeAs<float>(out, Tag::FloatValue, text) ||
        writeAs<double>(out, Tag::DoubleValue, text) || writeAs<bool>(out, Tag::BoolValue, text))
        return;
    out.byte(uint8_t(Tag::Value));
    out.text(text);
}

static JSONNode read(ByteReader& in, int depth) {
    // The root counts as depth 1. The limit keeps deeply nested bytes from using up the stack.
    if (depth > JSONNode::maxDepth) throw JSONError("Error deserializing JSON. Too deep");
    auto tag = Tag(in.byte());
    switch (tag) {
    case Tag::Array: {
        JSONArray array;
        for (auto count = readRaw<int32_t>(in); count > 0; count--) array.add(read(in, depth + 1));
        return array;
    }
    case Tag::Class: {
        JSONClass object;
        // A count of zero or less gives an empty object.
        for (auto count = readRaw<int32_t>(in); count > 0; count--) {
            std::string key(in.text());
            object[key] = read(in, depth + 1);
        }
        return object;
    }
    case Tag::Value:
        return in.text();
    case Tag::IntValue:
        return readRaw<int32_t>(in);
    case Tag::DoubleValue:
        return readRaw<double>(in);
    case Tag::BoolValue:
        // Any byte but 0 reads as true; a bit_cast to bool would be defined for 0 and 1 only.
        return in.byte() != 0;
    case Tag::FloatValue:
        return readRaw<float>(in);
    }
    throw JSONError(Text::format("Error deserializing JSON. Unknown tag: {0}", int(tag)));
}

Bytes JSONBinary::serialize(const JSONNode& node) {
    ByteWriter out;
    write(out, node);
    return std::move(out.bytes);
}

JSONNode JSONBinary::deserialize(std::span<const uint8_t> bytes) {
    ByteReader in(bytes);
    return read(in, 1);
}

}
