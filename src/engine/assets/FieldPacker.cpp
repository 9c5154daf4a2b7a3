/*
 * Turns an object into a map of those fields that differ from a newly made object of the same
 * type, so defaults take no space. writeFields() compares field by field and write() converts one
 * value; they call each other for records, and write() calls itself for members of lists and maps.
 * The values are compared as Data, after conversion.
 */
#include "engine/assets/FieldPacker.h"

#include "engine/base/Colour.h"
#include "engine/base/Object.h"
#include "engine/base/PlainValue.h"
#include "engine/base/Rect.h"
#include "engine/base/Vec3.h"

namespace engine {

namespace {

using Place = std::unique_ptr<void, void (*)(void*)>;

Data write(const FieldType& type, const void* place);

Data writeFields(const Type& type, const void* owner, const void* fresh) {
    Data result = Data::Map();
    for (const Field* field : type.fields()) {
        auto value = [&](const void* from) {
            // A field without a place in memory is read into a temporary value instead, which
            // Place frees with the type's own function.
            if (void* place = field->place(const_cast<void*>(from))) return write(field->type(), place);
            Place copy(field->type().make(), field->type().free);
            field->read(from, copy.get());
            return write(field->type(), copy.get());
        };
        Data own = value(owner);
        // Nothing means a kind that can't be written, and the field is left out. 0 and false do
        // count as values: false is stored where a new object has true.
        if (own && !(own == value(fresh))) result.add(field->name(), own);
    }
    return result;
}

Data write(const FieldType& type, const void* place) {
    if (auto value = plainValue<Data>(type, place)) return *value;
    void* own = const_cast<void*>(place);
    switch (type.kind) {
    case FieldKind::Vec2: {
        auto& v = *static_cast<const Vec2*>(place);
        return Data::List{v.x, v.y};
    }
    case FieldKind::Vec3: {
        auto& v = *static_cast<const Vec3*>(place);
        return Data::List{v.x, v.y, v.z};
    }
    case FieldKind::Rect: {
        auto& r = *static_cast<const Rect*>(place);
        return Data::List{r.x, r.y, r.width, r.height};
    }
    case FieldKind::Colour:
        return static_cast<const Colour*>(place)->toText();
    case FieldKind::Record: {
        // A record is measured against a new record of its own type, not against the one within
        // the owner's new object.
        Place fresh(type.make(), type.free);
        return writeFields(type.type(), place, fresh.get());
    }
    case FieldKind::List:
    case FieldKind::Array: {
        // Lists of owned elements aren't written here; the empty result makes writeFields() leave
        // out the field.
        if (type.element->kind == FieldKind::Owned) return {};
        Data list = Data::List();
        // Elements are written whether or not they changed, so one different element stores the
        // whole list. One that can't be written still takes its place, and the positions stay
        // right.
        for (size_t i = 0; i < type.count(place); ++i) list.add(write(*type.element, type.at(own, i)));
        return list;
    }
    case FieldKind::Map: {
        Data map = Data::Map();
        for (size_t i = 0; i < type.count(place); ++i)
            map.add(type.keyAt(own, i), write(*type.element, type.at(own, i)));
        return map;
    }
    default:
        return {};
    }
}

}

Data FieldPacker::fields(const Described& object) {
    const Type& type = Type::of(object);
    std::unique_ptr<Object> fresh(type.make());
    // Both pointers go on as void, which loses their type, so both must first point to the
    // Described part for the fields to be found at the same distance.
    return writeFields(type, &object, static_cast<const Described*>(fresh.get()));
}

}
