#include "core/json/FieldJson.h"

#include "engine/base/Describe.h"
#include "engine/base/PlainValue.h"

namespace game {

using engine::FieldKind;
using engine::FieldType;

namespace {

bool isDate(const FieldType& type) {
    return type.kind == FieldKind::Record && &type == &engine::fieldType<DateTime>();
}

}

JSONNode FieldJson::write(const FieldType& type, const void* place) {
    if (isDate(type)) return int64_t(static_cast<const DateTime*>(place)->time_since_epoch().count());
    if (auto value = engine::plainValue<JSONNode>(type, place)) return *value;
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
        for (const engine::Field* field : type.type().fields())
            if (void* inner = field->place(own)) record.add(field->name(), write(field->type(), inner));
        return record;
    }
    default:
        return {};
    }
}

void FieldJson::read(const FieldType& type, void* place, const JSONNode& json) {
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
    case FieldKind::Enum:
    case FieldKind::Number:
    case FieldKind::Text:
        type.set(place, json.value());
        break;
    case FieldKind::List:
        type.resize(place, json.count());
        [[fallthrough]];
    case FieldKind::Array:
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
        break;
    }
}

}
