// The one table of all classes that data can name: scene data, clip events, UI bindings, calls by name, and the
// stored forms of models all go through it. A class describes itself once, in its .cpp:
//
//   class WinPopup : public Popup { public: static void describe(Describe<WinPopup>&); … };
//
//   DESCRIBE(WinPopup) {
//       d.base<Popup>().implements<IBackButtonReceiver>();
//       d.field("delay", &WinPopup::delay);               // private members are fine
//       d.field("count", &WinPopup::getCount, &WinPopup::setCount);
//       d.call("OnNextClick", &WinPopup::onNextClick);    // may be called by name; none or one parameter
//   }
//   DESCRIBE_ENUM(Side, Left, Right)
//
// That needs engine/base/Describe.h; this header serves those who read the table. A class without a description
// is known by its C++ name and takes over what its nearest described base says.
#pragma once

#include "engine/base/FieldType.h"

namespace engine {

using Tags = std::map<std::string, std::string, std::less<>>;

// A field of a class. Objects are handed over as Described, values of described structs as their address.
class Field {
public:
    Field(std::string name, const FieldType& type) : name_(std::move(name)), type_(type) {}
    virtual ~Field() = default;

    const std::string& name() const { return name_; }
    const FieldType& type() const { return type_; }
    const std::string& tag(std::string_view name) const; // empty when there is none

    Value get(const Described& object) const { return getAt(&object); }
    void set(Described& object, const Value& value) const { setAt(&object, value); }

    // The address of the value inside its owner; null for a field with getter and setter.
    virtual void* place(void* owner) const = 0;
    // Copies the value out of or into the owner; `value` is the address of a value of the field's C++ type.
    virtual void read(const void* owner, void* value) const = 0;
    virtual void write(void* owner, const void* value) const = 0;
    virtual void copy(void* to, const void* from) const = 0;
    Value getAt(const void* owner) const;
    void setAt(void* owner, const Value& value) const;

private:
    template<class T> friend class Describe;
    std::string name_;
    const FieldType& type_;
    Tags tags_;
};

// Something that may be called by name.
struct Operation {
    std::string name;
    const std::type_info* parameter; // null: takes none
    std::function<void(void* owner, const Value& argument)> run;
};

class Type {
public:
    template<class T> static const Type& of();
    static const Type& of(const Described& object); // of its real class
    static const Type* find(std::string_view name); // short or full name
    static std::vector<const Type*> all();

    const std::string& name() const { return name_; }
    std::string fullName() const { return space_.empty() ? name_ : space_ + "." + name_; }
    const std::type_info& info() const { return *info_; }
    const Type* base() const { return base_; }
    bool isDescribed() const { return described_; }
    bool isA(const Type& other) const; // itself, a base, or an interface
    std::vector<const Type*> subtypes() const;
    const std::string& tag(std::string_view name) const;

    const std::vector<const Field*>& fields() const { return allFields_; } // own first, then the base's
    const Field* field(std::string_view name) const;
    const Operation* operation(std::string_view name) const;
    std::vector<std::string> operationNames() const; // sorted, the base's too
    // False when the object has no such operation.
    bool call(Described& object, std::string_view name, const Value& argument = {}) const;

    // Null when the type has no such constructor.
    template<class Base, class... Args> std::shared_ptr<Base> create(Args... args) const {
        auto* found = constructor(typeid(std::shared_ptr<Base>(Args...)));
        return found ? std::any_cast<const std::function<std::shared_ptr<Base>(Args...)>&>(*found)(
                           std::move(args)...)
                     : nullptr;
    }
    // A shallow copy of a plain class; null when it can't be copied.
    std::shared_ptr<Described> clone(const Described& object) const {
        return clone_ ? clone_(object) : nullptr;
    }
    // For components, assets and hooks, which the engine owns. Null for an abstract class.
    Object* make() const { return make_ ? make_() : nullptr; }
    bool canMake() const { return make_; }

    // Enums: names and values side by side.
    const std::vector<std::string>& valueNames() const { return valueNames_; }
    const std::vector<int64_t>& values() const { return values_; }

    int index() const { return index_; }      // a small number of its own in this run
    int order() const { return order_; }      // of a component's hooks
    unsigned hooks() const { return hooks_; } // the hooks that a component class has; see Scriptlet

private:
    template<class T> friend class Describe;
    friend class TypeTable;

    const std::any* constructor(const std::type_info& signature) const;

    std::string name_, space_;
    const std::type_info* info_ = nullptr;
    const Type* base_ = nullptr;
    std::vector<const Type*> interfaces_;
    std::vector<std::unique_ptr<Field>> fields_;
    std::vector<const Field*> allFields_;
    std::unordered_map<std::string_view, const Field*> fieldByName_;
    std::unordered_map<std::string, Operation> operations_;
    std::vector<std::pair<const std::type_info*, std::any>> constructors_;
    std::vector<std::string> valueNames_;
    std::vector<int64_t> values_;
    Tags tags_;
    Object* (*make_)() = nullptr;
    std::shared_ptr<Described> (*clone_)(const Described&) = nullptr;
    int index_ = 0;
    int order_ = 0;
    unsigned hooks_ = 0;
    bool described_ = false;
};

// Behind Type: all types of the program.
class TypeTable {
public:
    struct Traits {
        Object* (*make)() = nullptr;
        std::shared_ptr<Described> (*clone)(const Described&) = nullptr;
        // Null: the class describes itself, or none above it does.
        const Type& (*nearestDescribed)() = nullptr;
        unsigned hooks = 0;
    };
    // Runs the descriptions, whatever the order of static objects. The engine does it at its start; the first
    // question to the table does it, too.
    static void describeAll();
    static Type& entry(const std::type_info& info) { return entry(info, Traits()); }
    static Type& entry(const std::type_info& info, const Traits& traits);
    static void addDescription(const char* name, const std::type_info& info, void (*describe)());
    static void setValues(const std::type_info& enumeration, std::vector<std::string> names,
                          std::vector<int64_t> values);

private:
    static void finish(Type& type);
};

template<class T> class Describe;

namespace detail {

template<class T> T* describedBy(void (*)(Describe<T>&));
template<class T> using NearestDescribed = std::remove_pointer_t<decltype(describedBy(&T::describe))>;

template<class T> TypeTable::Traits traitsOf() {
    TypeTable::Traits traits;
    if constexpr (std::derived_from<T, Object> && std::default_initializable<T>)
        traits.make = [] { return static_cast<Object*>(new T); };
    if constexpr (std::derived_from<T, Described> && !std::derived_from<T, Object> &&
                  std::copy_constructible<T>)
        traits.clone = [](const Described& object) -> std::shared_ptr<Described> {
            return std::make_shared<T>(static_cast<const T&>(object));
        };
    if constexpr (requires { T::template hooksOf<T>(); }) traits.hooks = T::template hooksOf<T>();
    if constexpr (requires { &T::describe; })
        if constexpr (!std::same_as<NearestDescribed<T>, T>)
            traits.nearestDescribed = []() -> const Type& { return Type::of<NearestDescribed<T>>(); };
    return traits;
}

}

template<class T> const Type& Type::of() {
    static const Type& type = TypeTable::entry(typeid(T), detail::traitsOf<T>());
    return type;
}

}
