/*
 * Walks packed data and an object's described fields together and writes each value into its
 * field. fillAt takes the names in the data, looks up each field and hands a place for its value
 * to read, which chooses by the field's kind. Records, owned objects, lists and maps lead back
 * into fillAt, fill or read, so the recursion follows the nesting of the data. A standard
 * exception ends only the innermost field being filled, and its neighbours are still read. Fields
 * that the data doesn't name aren't touched.
 */
#include "engine/assets/FieldReader.h"

#include "engine/assets/Bundle.h"
#include "engine/base/Colour.h"
#include "engine/base/Curve.h"
#include "engine/base/Log.h"
#include "engine/base/Quat.h"
#include "engine/base/Rect.h"

namespace engine {

namespace {

float part(const Data& data, size_t place) { return float(data[place].number()); }

Vec3 vector(const Data& data) { return {part(data, 0), part(data, 1), part(data, 2)}; }

Curve curve(const Data& data) {
    std::vector<Curve::Key> keys;
    for (const Data& key : data["keys"].list()) {
        keys.push_back({part(key, 0), part(key, 1)});
        // The third and fourth entries are optional; without them the key keeps the `in` and `out`
        // it was made with.
        if (key[2]) keys.back().in = part(key, 2);
        if (key[3]) keys.back().out = part(key, 3);
    }
    Curve curve(keys);
    // Clamped before the cast, so that 7 becomes 2 and -1 becomes 0 and the enum gets no value
    // outside 0..2.
    curve.before = Curve::Outside(std::clamp<int64_t>(data["before"].whole(), 0, 2));
    curve.after = Curve::Outside(std::clamp<int64_t>(data["after"].whole(), 0, 2));
    return curve;
}

// Goes by the type of the data, not of the field; a list, a map or nothing gives an empty Value.
Value scalar(const Data& data) {
    if (data.is<bool>()) return data.flag();
    if (data.is<int64_t>()) return data.whole();
    if (data.is<double>()) return data.number();
    if (data.is<std::string>()) return data.text();
    return {};
}

}

void FieldReader::fillAt(void* owner, const Type& type, const Data& fields) const {
    for (auto& [name, data] : fields.map()) {
        const Field* field = type.field(name);
        if (!field) {
            Log::warning("no field " + name, type.name());
            continue;
        }
        try {
            if (void* place = field->place(owner)) {
                read(field->type(), place, data);
            } else {
                // A field without a place is read into a temporary value, changed there and
                // written back. Reading first matters for records, whose parts may be only partly
                // named in the data. The pointer frees the value even when read throws, and then
                // nothing is written back.
                std::unique_ptr<void, void (*)(void*)> value(field->type().make(), field->type().free);
                field->read(owner, value.get());
                read(field->type(), value.get(), data);
                field->write(owner, value.get());
            }
        } catch (const std::exception& error) {
            Log::warning(name + ": " + error.what(), type.name());
        }
    }
}

void FieldReader::read(const FieldType& type, void* place, const Data& data) const {
    switch (type.kind) {
    case FieldKind::Bool:
    case FieldKind::Whole:
    case FieldKind::Number:
    case FieldKind::Text:
    case FieldKind::Enum:
        type.set(place, scalar(data));
        break;
    case FieldKind::Vec2:
        *static_cast<Vec2*>(place) = vector(data).xy();
        break;
    case FieldKind::Vec3:
        *static_cast<Vec3*>(place) = vector(data);
        break;
    case FieldKind::Quat:
        *static_cast<Quat*>(place) = Quat::fromEuler(vector(data));
        break;
    case FieldKind::Rect:
        *static_cast<Rect*>(place) = {part(data, 0), part(data, 1), part(data, 2), part(data, 3)};
        break;
    case FieldKind::Colour:
        // Text that can't be parsed leaves the colour as it was.
        if (auto colour = Colour::parse(data.text())) *static_cast<Colour*>(place) = *colour;
        break;
    case FieldKind::Curve:
        *static_cast<Curve*>(place) = curve(data);
        break;
    case FieldKind::Reference:
        // Empty data clears the reference without asking find.
        type.refer(place, data ? find(data, type.type()) : nullptr);
        break;
    case FieldKind::Record:
        fillAt(place, type.type(), data);
        break;
    case FieldKind::Owned: // {class: {its fields}}
        for (auto& [name, fields] : data.map()) {
            const Type* wanted = Type::find(name);
            // An unknown class name and a class that renew turns down end in the same warning.
            // Otherwise the fields are filled by the class named in the data, not by the declared
            // one.
            if (Described* made = wanted ? type.renew(place, *wanted) : nullptr)
                fill(*made, *wanted, fields);
            else
                Log::warning("there is no " + type.type().name() + " " + name);
        }
        break;
    case FieldKind::List:
    case FieldKind::Calls:
        // Lists first take the length of the data, arrays keep their own. An array of 4 given 6
        // values reads the first 4; given 2, it leaves its last 2 alone.
        type.resize(place, data.list().size());
        [[fallthrough]];
    case FieldKind::Array:
        for (size_t i = 0; i < std::min(type.count(place), data.list().size()); ++i)
            read(*type.element, type.at(place, i), data[i]);
        break;
    case FieldKind::Map:
        for (auto& [key, value] : data.map()) read(*type.element, type.entry(place, key), value);
        break;
    case FieldKind::Any:
        *static_cast<Value*>(place) = scalar(data);
        break;
    }
}

Object* FieldReader::find(const Data& reference, const Type& wanted) const {
    return home_ ? home_->follow(reference.link(), wanted) : nullptr;
}

}
