// The writing side of the type registry, for the .cpp files of described classes. See Type.h.
#pragma once

#include "engine/base/Type.h"

namespace engine {

template<class T> class Describe;

namespace detail {

// A Described has to come in as a pointer to its Described part and goes back through that,
// because this part needn't lie at the start of T. Anything else has to come in as a pointer to T
// itself.
template<class T> T* ownerAs(void* owner) {
    if constexpr (std::derived_from<T, Described>)
        return static_cast<T*>(static_cast<Described*>(owner));
    else
        return static_cast<T*>(owner);
}
template<class T> const T* ownerAs(const void* owner) { return ownerAs<T>(const_cast<void*>(owner)); }

// C is the class that declares the member, which may be a base of T. So the owner becomes a T
// first, and the member pointer is applied to that.
template<class T, class V, class C> class MemberField final : public Field {
public:
    MemberField(std::string name, V C::*member) : Field(std::move(name), fieldType<V>()), member_(member) {}
    void* place(void* owner) const override { return &(ownerAs<T>(owner)->*member_); }
    // The value has to be a living V already, since it is assigned to and not constructed.
    void read(const void* owner, void* value) const override {
        *static_cast<V*>(value) = ownerAs<T>(owner)->*member_;
    }
    void write(void* owner, const void* value) const override {
        ownerAs<T>(owner)->*member_ = *static_cast<const V*>(value);
    }
    void copy(void* to, const void* from) const override {
        ownerAs<T>(to)->*member_ = ownerAs<T>(from)->*member_;
    }

private:
    V C::*member_;
};

// A value that is reached through a getter and a setter. Both go through std::invoke, so they may
// be member functions or free ones that take the owner's pointer first.
template<class T, class V, class Get, class Set> class PropertyField final : public Field {
public:
    PropertyField(std::string name, Get get, Set set)
        : Field(std::move(name), fieldType<V>()), get_(get), set_(set) {}
    // There is no V inside the owner to point at, so callers have to use read() and write().
    void* place(void*) const override { return nullptr; }
    void read(const void* owner, void* value) const override {
        *static_cast<V*>(value) = std::invoke(get_, ownerAs<T>(owner));
    }
    void write(void* owner, const void* value) const override {
        std::invoke(set_, ownerAs<T>(owner), *static_cast<const V*>(value));
    }
    // Runs the setter of the target, so whatever else that does happens on copying too.
    void copy(void* to, const void* from) const override {
        std::invoke(set_, ownerAs<T>(to), std::invoke(get_, ownerAs<T>(from)));
    }

private:
    Get get_;
    Set set_;
};

}

// Writes straight into the registry's entry for T, so each call takes effect at once and no last
// step is needed. Calls can be chained, but field() gives FieldTags: a tag() behind it marks the
// field and no longer the type.
template<class T> class Describe {
public:
    Describe() : type_(TypeTable::entry(typeid(T), detail::traitsOf<T>())) {}

    // There is one base; a second call replaces the first.
    template<class Base> Describe& base() {
        static_assert(std::derived_from<T, Base>);
        type_.base_ = &Type::of<Base>();
        return *this;
    }
    template<class... Interfaces> Describe& implements() {
        (type_.interfaces_.push_back(&Type::of<Interfaces>()), ...);
        return *this;
    }
    // The name space that the full name starts with.
    Describe& space(std::string name) {
        type_.space_ = std::move(name);
        return *this;
    }
    // What an upper layer needs to know: of the type, or (see FieldTags) of a field. The packer checks a field with
    // the tag "names" against that list: see packer/KnownNames.h.
    Describe& tag(std::string name, std::string value) {
        type_.tags_[std::move(name)] = std::move(value);
        return *this;
    }
    // Puts the hooks of this component type before (below 0) or after those of the others in every pass.
    Describe& order(int order) {
        type_.order_ = order;
        return *this;
    }

    // Holds a reference to the field and is meant for the chain behind field() only.
    struct FieldTags {
        Field& field;
        FieldTags& tag(std::string name, std::string value) {
            field.tags_[std::move(name)] = std::move(value);
            return *this;
        }
    };
    template<class V, class C> FieldTags field(std::string name, V C::*member) {
        return add(std::make_unique<detail::MemberField<T, V, C>>(std::move(name), member));
    }
    // V is what the getter gives for a const T, without reference and const: one that returns
    // const std::string& makes a field of std::string. A getter that isn't const doesn't compile.
    template<class Get, class Set> FieldTags field(std::string name, Get get, Set set) {
        using V = std::decay_t<std::invoke_result_t<Get, const T*>>;
        return add(std::make_unique<detail::PropertyField<T, V, Get, Set>>(std::move(name), get, set));
    }

    // An operation that may be called by name. One that takes a Value gets whatever the caller gives.
    template<class R, class C> Describe& call(std::string name, R (C::*method)()) {
        // The null stands for "no argument"; a Value that is given all the same is ignored.
        return add(
            {name, nullptr, [method](void* owner, const Value&) { (detail::ownerAs<T>(owner)->*method)(); }});
    }
    template<class R, class C, class A> Describe& call(std::string name, R (C::*method)(A)) {
        // The argument is converted to the plain type of the parameter. For a const std::string&
        // this makes a temporary string that lives until the method returns, so the method must
        // not keep the reference.
        return add({name, &typeid(A), [method](void* owner, const Value& argument) {
                        if constexpr (std::same_as<std::decay_t<A>, Value>)
                            (detail::ownerAs<T>(owner)->*method)(argument);
                        else
                            (detail::ownerAs<T>(owner)->*method)(argument.to<std::decay_t<A>>());
                    }});
    }

    // type.create<Base>(args…) makes a T from these arguments.
    template<class Base, class... Args> Describe& creates() {
        // The whole signature is stored beside the function, so the same T can have several
        // constructors that differ in base or arguments.
        type_.constructors_.emplace_back(&typeid(std::shared_ptr<Base>(Args...)),
                                         std::function<std::shared_ptr<Base>(Args...)>([](Args... args) {
                                             // The new T is handed out as a Base, which it has to
                                             // derive from.
                                             return std::make_shared<T>(std::move(args)...);
                                         }));
        return *this;
    }

private:
    FieldTags add(std::unique_ptr<Field> field) {
        type_.fields_.push_back(std::move(field));
        // Refers to the field itself and not to the pointer in the list, so it stays valid when
        // the list grows.
        return {*type_.fields_.back()};
    }
    Describe& add(Operation operation) {
        // The name is needed twice, as key and within the operation, which is moved away below. A
        // later operation of the same name replaces the earlier one.
        std::string name = operation.name;
        type_.operations_.insert_or_assign(std::move(name), std::move(operation));
        return *this;
    }
    Type& type_;
};

namespace detail {

// The names come as one text, as written in DESCRIBE_ENUM: "Linear, InSine, OutSine". The values
// have the same order.
void describeEnum(const std::type_info& type, const char* names, std::vector<int64_t> values);
// Takes a number of the enum or one of its names; throws BadValue for any other text.
int64_t enumValue(const std::type_info& type, const Value& value);

// Its constructor only hands over a function. T::describe() runs when TypeTable calls that, with a
// Describe made for the occasion.
template<class T> struct TypeDescription {
    explicit TypeDescription(const char* name) {
        TypeTable::addDescription(name, typeid(T), [] {
            Describe<T> description;
            T::describe(description);
        });
    }
};

}

// Builds the table of functions for T on first use and gives the same one from then on. They take
// untyped pointers, each of which has to point to a T. Entries that don't suit the kind of T are
// left as FieldType{} made them.
template<class T> const FieldType& fieldType() {
    constexpr FieldKind kind = detail::kindOf<T>();
    static const FieldType type = [] {
        FieldType t{};
        t.kind = kind;
        t.make = [] { return static_cast<void*>(new T()); };
        // Belongs to make: only what came from there may be freed here.
        t.free = [](void* place) { delete static_cast<T*>(place); };
        t.copy = [](void* to, const void* from) { *static_cast<T*>(to) = *static_cast<const T*>(from); };
        t.get = [](const void* place) { return Value(*static_cast<const T*>(place)); };
        if constexpr (kind == FieldKind::Any)
            t.set = [](void* place, const Value& value) { *static_cast<Value*>(place) = value; };
        else if constexpr (kind == FieldKind::Enum)
            t.set = [](void* place, const Value& value) {
                *static_cast<T*>(place) = T(detail::enumValue(typeid(T), value));
            };
        else
            t.set = [](void* place, const Value& value) { *static_cast<T*>(place) = value.to<T>(); };

        // A function instead of the type itself, so that the type is looked up only when somebody
        // asks. Otherwise describing a class that refers to itself could come back here before
        // this table is finished.
        if constexpr (kind == FieldKind::Enum || kind == FieldKind::Record)
            t.type = []() -> const Type& { return Type::of<T>(); };
        // Assumed of every record, without a look at its fields.
        t.holdsReferences = kind == FieldKind::Record;

        if constexpr (kind == FieldKind::Reference) {
            using Target = typename RefTarget<T>::type;
            t.type = []() -> const Type& { return Type::of<Target>(); };
            t.holdsReferences = true;
            t.target = [](const void* place) {
                auto* record = static_cast<const T*>(place)->record();
                return record ? record->object() : nullptr;
            };
            t.refer = [](void* place, Object* object) {
                // An object of the wrong class empties the reference and gives false. Null empties
                // it too, but that counts as success.
                auto* target = dynamic_cast<Target*>(object);
                *static_cast<T*>(place) = target;
                return target || !object;
            };
        }
        if constexpr (kind == FieldKind::Owned) {
            using Target = typename T::element_type;
            t.type = []() -> const Type& { return Type::of<Target>(); };
            t.renew = [](void* place, const Type& type) -> Described* {
                // Held here until its class is known. If it is no Target it is deleted again, and
                // the place keeps its old object.
                std::unique_ptr<Object> made(type.make());
                auto* target = dynamic_cast<Target*>(made.get());
                if (!target) return nullptr;
                // Let go before the place takes it over, or both would delete it.
                made.release();
                static_cast<T*>(place)->reset(target);
                return target;
            };
        }
        if constexpr (kind == FieldKind::List || kind == FieldKind::Array || kind == FieldKind::Map ||
                      kind == FieldKind::Calls) {
            using Element = typename T::value_type;
            t.count = [](const void* place) { return static_cast<const T*>(place)->size(); };
            t.at = [](void* place, size_t index) -> void* {
                // Steps from the start, so it also works where there is no access by index, but
                // then takes longer the higher the index is. The index has to be below count.
                return &*std::next(static_cast<T*>(place)->begin(), index);
            };
            if constexpr (kind == FieldKind::Map) {
                using Mapped = typename T::mapped_type;
                t.element = &fieldType<Mapped>();
                t.at = [](void* place, size_t index) -> void* {
                    // Replaces the function above, which would give the pair of key and value.
                    return &std::next(static_cast<T*>(place)->begin(), index)->second;
                };
                t.keyAt = [](void* place, size_t index) -> const std::string& {
                    return std::next(static_cast<T*>(place)->begin(), index)->first;
                };
                t.entry = [](void* place, const std::string& key) -> void* {
                    // Adds an empty value when the key is new, so asking for an entry changes the
                    // map.
                    return &(*static_cast<T*>(place))[key];
                };
            } else {
                t.element = &fieldType<Element>();
            }
            // A container of fixed size has no resize(), and the missing entry tells so.
            if constexpr (requires(T list) { list.resize(size_t()); })
                t.resize = [](void* place, size_t count) { static_cast<T*>(place)->resize(count); };
            // Passed up from the elements: a list of lists of references holds references too.
            t.holdsReferences = t.element->holdsReferences;
        }
        return t;
    }();
    return type;
}

}

#define ENGINE_JOIN2(a, b) a##b
// The detour through a second macro expands __COUNTER__ before the parts are joined. Joined
// directly, every variable would be called description__COUNTER__.
#define ENGINE_JOIN(a, b) ENGINE_JOIN2(a, b)

// Ends with the head of T::describe(), so the body in braces follows the macro, and uses d. The
// name is registered as it is written here.
#define DESCRIBE(T)                                                                                          \
    static const ::engine::detail::TypeDescription<T> ENGINE_JOIN(description, __COUNTER__)(#T);             \
    void T::describe([[maybe_unused]] ::engine::Describe<T>& d)

// The variable exists only so that its initialiser runs at the start of the program. Names and
// values both come from the list, so an enumerator that is left out there isn't registered.
#define DESCRIBE_ENUM(T, ...)                                                                                \
    static const int ENGINE_JOIN(description, __COUNTER__) = [] {                                            \
        ::engine::TypeTable::addDescription(#T, typeid(T), [] {                                              \
            using enum T;                                                                                    \
            std::vector<int64_t> values;                                                                     \
            for (T value : {__VA_ARGS__}) values.push_back(int64_t(value));                                  \
            ::engine::detail::describeEnum(typeid(T), #__VA_ARGS__, std::move(values));                      \
        });                                                                                                  \
        return 0;                                                                                            \
    }()
