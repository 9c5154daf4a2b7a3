/*
 * Compares, writes and reads models by walking the fields in their class description instead of
 * naming them one by one. The three public methods share one list of tagged fields per class,
 * built on first use and kept from then on. Writing turns each value into JSON by its held type,
 * while reading picks the conversion by the field's declared kind. Whole numbers are clamped on
 * the way in, and a broken list or enum ends the reading with an exception.
 */
#include "models/elements/StoredModel.h"

#include "core/json/JSON.h"

namespace game {

using engine::Field;
using engine::FieldKind;

DESCRIBE(StoredModel) { d.base<BaseModel>(); }

namespace {

// The stored fields of a class, those of its bases first: the order of the keys in level files.
const std::vector<const Field*>& storedFields(const engine::Type& type) {
    // The lock is held through the build, because try_emplace enters an empty list that another
    // thread must not see half filled. The reference returned outlives the lock, since map nodes
    // stay in place and a finished list isn't changed again.
    static std::mutex mutex; // levels are read beside the main thread, too
    static std::map<const engine::Type*, std::vector<const Field*>> known;
    std::lock_guard lock(mutex);
    auto [at, isNew] = known.try_emplace(&type);
    if (!isNew) return at->second;
    std::vector<const engine::Type*> classes;
    // The walk goes from the class up to its bases, so the loop below runs backwards to put the
    // base's fields first.
    for (auto* one = &type; one; one = one->base()) classes.push_back(one);
    for (auto one = classes.rbegin(); one != classes.rend(); ++one)
        for (const Field* field : (*one)->fields())
            if (!field->tag(modelField).empty() && std::ranges::find(at->second, field) == at->second.end())
                at->second.push_back(field);
    return at->second;
}

// False also means that one of the values isn't a list of T, which is why equals tries int and
// then float. As sets, 1, 1, 2 equals 2, 1; ordered, it doesn't.
template<class T> bool sameList(const Value& a, const Value& b, bool isOrdered) {
    auto *listA = a.peek<std::vector<T>>(), *listB = b.peek<std::vector<T>>();
    if (!listA || !listB) return false;
    return isOrdered ? *listA == *listB
                     : std::set(listA->begin(), listA->end()) == std::set(listB->begin(), listB->end());
}

// Far from the limits, so that the game can add them up whatever a broken file says.
int wholeNumber(const JSONNode& json) {
    // Twenty such numbers add up to 2,000,000,000, which still fits a 32-bit int.
    constexpr int most = 100'000'000;
    return std::clamp(json.asInt(), -most, most);
}

// Lists hold their numbers as texts.
JSONNode valueOf(const Field& field, const Described& model) {
    Value value = field.get(model);
    if (auto* list = value.peek<std::vector<int>>()) return ListJsonExtensions::toJson(*list);
    if (auto* list = value.peek<std::vector<float>>()) return ListJsonExtensions::toJson(*list);
    if (value.is<bool>()) return value.as<bool>();
    if (value.is<int64_t>()) return value.as<int64_t>();
    if (value.is<double>()) return value.as<double>();
    return value.as<std::string>();
}

}

bool StoredModel::equals(const BaseModel& other) const {
    // This comes first because the fields read from the other model below are those of this one's
    // class.
    if (!BaseModel::equals(other)) return false;
    return std::ranges::all_of(storedFields(engine::Type::of(*this)), [&](const Field* field) {
        if (!field->tag(ownRule).empty()) return true;
        Value own = field->get(*this), its = field->get(other);
        if (field->type().kind != FieldKind::List) return own == its;
        bool isOrdered = !field->tag(ordered).empty();
        return sameList<int>(own, its, isOrdered) || sameList<float>(own, its, isOrdered);
    });
}

JSONClass StoredModel::toJson(bool saveClassType) const {
    JSONClass json = BaseModel::toJson(saveClassType);
    for (const Field* field : storedFields(engine::Type::of(*this)))
        json[field->tag(modelField)] = valueOf(*field, *this);
    return json;
}

void StoredModel::fromJson(const JSONNode& json) {
    // Unlike the fields below, the id is set even when its key is missing.
    id = wholeNumber(json[idFieldName]);
    for (const Field* field : storedFields(engine::Type::of(*this))) {
        const std::string& key = field->tag(modelField);
        JSONNode value = json[key];
        if (JSON::isNull(value)) continue;
        switch (field->type().kind) {
        case FieldKind::Bool:
            field->set(*this, value.asBool());
            break;
        case FieldKind::Number:
            field->set(*this, value.asDouble());
            break;
        case FieldKind::Text:
            field->set(*this, value.value());
            break;
        case FieldKind::List: {
            if (!value.isArray()) throw JSONError(key + " is no list");
            auto& type = field->type();
            // The elements are written straight into the model's own list, without a setter. It is
            // resized first, so old elements beyond the new count go. Any element kind but Whole
            // is written as float, so a stored list must hold int or float.
            void* list = field->place(static_cast<Described*>(this));
            size_t count = value.count();
            type.resize(list, count);
            for (size_t i = 0; i < count; ++i) {
                void* one = type.at(list, i);
                if (type.element->kind == FieldKind::Whole)
                    *static_cast<int*>(one) = wholeNumber(value[int(i)]);
                else
                    *static_cast<float*>(one) = value[int(i)].asFloat();
            }
            break;
        }
        case FieldKind::Enum: {
            // An unknown number throws before this field is set, but fields read earlier keep
            // their new values. A known one falls through and is set as a whole number.
            auto& known = field->type().type().values();
            if (std::ranges::find(known, value.asInt()) == known.end())
                throw JSONError(key + " has no value " + value.value());
            [[fallthrough]];
        }
        default:
            field->set(*this, wholeNumber(value));
        }
    }
}

}
