// What the type registry knows about the type of a field: enough to read it from data, to copy it, to find the
// references in it, and to get and set it as a Value. There is one FieldType for each C++ type.
#pragma once

#include "engine/base/Value.h"

namespace engine {

struct Vec2;
struct Vec3;
struct Quat;
struct Rect;
struct Colour;
class Curve;
class Type;
class UiEvent;
template<class K, class V> class OrderedMap;

enum class FieldKind {
    Bool,
    Whole,
    Number,
    Text,
    Enum,
    Vec2,
    Vec3,
    Quat,
    Rect,
    Colour,
    Curve,
    Reference, // to a node, component, interface or asset
    Calls,     // a UiEvent: a list of described CallBindings
    Record,    // a described struct
    Owned,     // a shared_ptr to an object of a described class or of one derived from it
    List,
    Array,
    Map,
    Any, // a Value
};

struct FieldType {
    FieldKind kind;
    const Type& (*type)();    // of an enum or a record; what a reference or a shared_ptr wants
    const FieldType* element; // of lists, arrays, maps and calls
    bool holdsReferences;     // may hold some, itself or anywhere inside

    // `place` is always the address of a value of the C++ type.
    void* (*make)();
    void (*free)(void* place);
    void (*copy)(void* to, const void* from);
    Value (*get)(const void* place);
    void (*set)(void* place, const Value& value); // throws BadValue

    // Lists, arrays, maps and calls. An array keeps its length.
    size_t (*count)(const void* place);
    void (*resize)(void* place, size_t count);
    void* (*at)(void* place, size_t index);
    void* (*entry)(void* map, const std::string& key); // made when missing
    const std::string& (*keyAt)(void* map, size_t index);

    // References: the object, also when it has ended; refer gives false for an object of a wrong class.
    Object* (*target)(const void* place);
    bool (*refer)(void* place, Object* object);

    // Owned: puts a new object of the type there; null when that is none of the wanted class.
    Described* (*renew)(void* place, const Type& type);
};

template<class T> const FieldType& fieldType();

namespace detail {

template<class T> inline constexpr bool isVector = false;
template<class T> inline constexpr bool isVector<std::vector<T>> = true;
template<class T> inline constexpr bool isArray = false;
template<class T, size_t N> inline constexpr bool isArray<std::array<T, N>> = true;
template<class T> inline constexpr bool isMap = false;
template<class T> inline constexpr bool isMap<OrderedMap<std::string, T>> = true;

template<class T> inline constexpr bool isOwned = false;
template<class T> inline constexpr bool isOwned<std::shared_ptr<T>> = std::derived_from<T, Object>;

template<class T> constexpr FieldKind kindOf() {
    if constexpr (std::same_as<T, bool>)
        return FieldKind::Bool;
    else if constexpr (std::integral<T>)
        return FieldKind::Whole;
    else if constexpr (std::floating_point<T>)
        return FieldKind::Number;
    else if constexpr (std::same_as<T, std::string>)
        return FieldKind::Text;
    else if constexpr (std::is_enum_v<T>)
        return FieldKind::Enum;
    else if constexpr (std::same_as<T, Vec2>)
        return FieldKind::Vec2;
    else if constexpr (std::same_as<T, Vec3>)
        return FieldKind::Vec3;
    else if constexpr (std::same_as<T, Quat>)
        return FieldKind::Quat;
    else if constexpr (std::same_as<T, Rect>)
        return FieldKind::Rect;
    else if constexpr (std::same_as<T, Colour>)
        return FieldKind::Colour;
    else if constexpr (std::same_as<T, Curve>)
        return FieldKind::Curve;
    else if constexpr (std::same_as<T, Value>)
        return FieldKind::Any;
    else if constexpr (std::same_as<T, UiEvent>)
        return FieldKind::Calls;
    else if constexpr (isRef<T>)
        return FieldKind::Reference;
    else if constexpr (isVector<T>)
        return FieldKind::List;
    else if constexpr (isArray<T>)
        return FieldKind::Array;
    else if constexpr (isMap<T>)
        return FieldKind::Map;
    else if constexpr (isOwned<T>)
        return FieldKind::Owned;
    else
        return FieldKind::Record;
}

}

}
