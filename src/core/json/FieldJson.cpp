/*
 * Converts between JSON and values known only by an address and a described type. Writing and
 * reading both recurse through lists, maps and records and pass each inner address on with its own
 * type. Dates are picked out before the switch on the kind. Small structs of floats go through one
 * table of names and addresses, so both directions use the same member names.
 */
#include "core/json/FieldJson.h"

#include "core/json/JSONNumbers.h"
#include "engine/base/Colour.h"
#include "engine/base/Describe.h"
#include "engine/base/PlainValue.h"
#include "engine/base/Quat.h"
#include "engine/base/Rect.h"

namespace game {

using engine::FieldKind;
using engine::FieldType;

namespace {

// A date has the kind Record too, so only the identity of its type tells it apart. Ask this before
// switching on the kind, or the date is walked field by field.
bool isDate(const FieldType& type) {
    return type.kind == FieldKind::Record && &type == &engine::fieldType<DateTime>();
}

// Of a field that has several.
std::vector<std::pair<const char*, float*>> numbersOf(const FieldType& type, void* place) {
    switch (type.kind) {
    case FieldKind::Vec2: {
        auto& v = *static_cast<engine::Vec2*>(place);
        return {{"x", &v.x}, {"y", &v.y}};
    }
    case FieldKind::Vec3: {
        auto& v = *static_cast<engine::Vec3*>(place);
        return {{"x", &v.x}, {"y", &v.y}, {"z", &v.z}};
    }
    case FieldKind::Quat: {
        auto& q = *static_cast<engine::Quat*>(place);
        return {{"x", &q.x}, {"y", &q.y}, {"z", &q.z}, {"w", &q.w}};
    }
    case FieldKind::Rect: {
        auto& r = *static_cast<engine::Rect*>(place);
        return {{"x", &r.x}, {"y", &r.y}, {"width", &r.width}, {"height", &r.height}};
    }
    case FieldKind::Colour: {
        auto& c = *static_cast<engine::Colour*>(place);
        return {{"r", &c.r}, {"g", &c.g}, {"b", &c.b}, {"a", &c.a}};
    }
    default:
        return {};
    }
}

}

JSONNode FieldJson::write(const FieldType& type, const void* place) {
    if (isDate(type)) return int64_t(static_cast<const DateTime*>(place)->time_since_epoch().count());
    if (auto value = engine::plainValue<JSONNode>(type, place)) return *value;
    // The accessors take a mutable address; here they only serve to read.
    void* own = const_cast<void*>(place);
    switch (type.kind) {
    case FieldKind::List:
    case FieldKind::Array: {
        JSONArray list;
        for (size_t i = 0; i < type.count(place); ++i) list.add(write(*type.element, type.at(own, i)));
        return list;
    }
    case FieldKind::Map: {
        JSONClass map;
        for (size_t i = 0; i < type.count(place); ++i)
            map.add(type.keyAt(own, i), write(*type.element, type.at(own, i)));
        return map;
    }
    case FieldKind::Record: {
        JSONClass record;
        // A field that gives no address for this value is left out of the object.
        for (const engine::Field* field : type.type().fields())
            if (void* inner = field->place(own)) record.add(field->name(), write(field->type(), inner));
        return record;
    }
    default: {
        JSONClass numbers;
        for (auto& [name, number] : numbersOf(type, own)) numbers.add(name, double(*number));
        // A kind without numbers gives nothing instead of an empty object.
        return numbers.count() ? JSONNode(numbers) : JSONNode();
    }
    }
}

void FieldJson::read(const FieldType& type, void* place, const JSONNode& json) {
    // A missing member compares equal to null, so the value keeps what it had.
    if (json == nullptr) return;
    if (isDate(type)) {
        *static_cast<DateTime*>(place) = DateTime(std::chrono::milliseconds(json.asLong()));
        return;
    }
    switch (type.kind) {
    case FieldKind::Bool:
        type.set(place, json.asBool());
        break;
    case FieldKind::Whole:
        // What doesn't parse as int64_t goes on as its raw text, and the type's own set decides
        // about it.
        if (auto number = JSONNumbers::parse<int64_t>(json)) {
            type.set(place, Text::toText(*number));
            break;
        }
        [[fallthrough]];
    case FieldKind::Enum:
    case FieldKind::Number:
    case FieldKind::Text:
        type.set(place, json.value());
        break;
    case FieldKind::List:
        // The list takes the JSON's length first, so the shared loop below reaches every element.
        // A scalar counts 0 and empties the list.
        type.resize(place, json.count());
        [[fallthrough]];
    case FieldKind::Array:
        // The shorter side sets the end: five elements read into an array of three fill three, and
        // two leave the third as it was.
        for (size_t i = 0; i < std::min<size_t>(type.count(place), json.count()); ++i)
            read(*type.element, type.at(place, i), json[int(i)]);
        break;
    case FieldKind::Map:
        for (auto& [key, value] : json.members()) read(*type.element, type.entry(place, key), value);
        break;
    case FieldKind::Record:
        for (const engine::Field* field : type.type().fields())
            if (void* inner = field->place(place)) read(field->type(), inner, json[field->name()]);
        break;
    default:
        for (auto& [name, number] : numbersOf(type, place))
            if (json.containsKey(name)) *number = json[name].asFloat();
        break;
    }
}

}
