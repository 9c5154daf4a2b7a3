/*
 * Keeps the one table of types and answers questions to it. Descriptions queue up while static
 * objects are set up; the first question that needs them runs describeAll(), which lets each fill
 * its entry, registers its names and at last joins the field lists with those of the bases.
 * Lookups of types, fields and operations then read these entries. UiEvent::raise() goes the same
 * way: from a binding's target to its type, and from there to the operation by name.
 */
#include "engine/base/Describe.h"
#include "engine/base/Text.h"
#include "engine/base/TypeName.h"
#include "engine/base/UiEvent.h"

namespace engine {

namespace {

struct Description {
    const char* name;
    const std::type_info* info;
    void (*describe)();
};

// Static objects of any source file add to these before main() starts.
std::vector<Description>& pending() {
    // Built at the first call, so it exists for whichever source file's static objects come first.
    static std::vector<Description> list;
    return list;
}

struct Table {
    // Recursive because descriptions run under this lock and call entry(), which takes it again.
    std::recursive_mutex mutex;
    std::unordered_map<std::type_index, std::unique_ptr<Type>> types;
    std::vector<const Type*> inOrder;
    std::unordered_map<std::string, const Type*> byName;
    // Set while describeAll() runs; entry() then leaves finish() to the pass at the end, since a
    // base may not have its fields yet.
    bool describing = false;
};

Table& table() {
    // Never deleted, so types can still be used by static objects that are destroyed at exit.
    static auto* table = new Table;
    return *table;
}

const std::string nothing;

const std::string& tagIn(const Tags& tags, std::string_view name) {
    auto found = tags.find(name);
    return found == tags.end() ? nothing : found->second;
}

}

const std::string& Field::tag(std::string_view name) const { return tagIn(tags_, name); }

// A field with an address is read in place. One with a getter has none, so read() fills a
// temporary of the field's type, which is freed even if something throws.
Value Field::getAt(const void* owner) const {
    if (const void* value = place(const_cast<void*>(owner))) return type_.get(value);
    std::unique_ptr<void, void (*)(void*)> value(type_.make(), type_.free);
    read(owner, value.get());
    return type_.get(value.get());
}

void Field::setAt(void* owner, const Value& value) const {
    // Converts into a temporary first: if the value doesn't fit and set() throws, write() is never
    // reached and the owner keeps its old value.
    std::unique_ptr<void, void (*)(void*)> converted(type_.make(), type_.free);
    type_.set(converted.get(), value);
    write(owner, converted.get());
}

// A class that isn't in the table yet gets a bare entry here, without base or fields, until
// Type::of<T>() brings its traits.
const Type& Type::of(const Described& object) {
    TypeTable::describeAll();
    return TypeTable::entry(typeid(object));
}

const Type* Type::find(std::string_view name) {
    TypeTable::describeAll();
    std::lock_guard guard(table().mutex);
    auto found = table().byName.find(std::string(name));
    return found == table().byName.end() ? nullptr : found->second;
}

// Returns a copy made under the lock, as entry() may add types later. A type's place in it is its
// index().
std::vector<const Type*> Type::all() {
    TypeTable::describeAll();
    std::lock_guard guard(table().mutex);
    return table().inOrder;
}

bool Type::isA(const Type& other) const {
    if (this == &other) return true;
    if (base_ && base_->isA(other)) return true;
    return std::any_of(interfaces_.begin(), interfaces_.end(),
                       [&](const Type* one) { return one->isA(other); });
}

std::vector<const Type*> Type::subtypes() const {
    auto types = all();
    std::erase_if(types, [&](const Type* type) { return type == this || !type->isA(*this); });
    return types;
}

const std::string& Type::tag(std::string_view name) const { return tagIn(tags_, name); }

const Field* Type::field(std::string_view name) const {
    auto found = fieldByName_.find(name);
    return found == fieldByName_.end() ? nullptr : found->second;
}

// The nearest class wins: an operation hides one of the same name in a base.
const Operation* Type::operation(std::string_view name) const {
    auto found = operations_.find(std::string(name));
    if (found != operations_.end()) return &found->second;
    return base_ ? base_->operation(name) : nullptr;
}

std::vector<std::string> Type::operationNames() const {
    std::set<std::string> names;
    for (const Type* type = this; type; type = type->base_)
        for (auto& [name, operation] : type->operations_) names.insert(name);
    return {names.begin(), names.end()};
}

bool Type::call(Described& object, std::string_view name, const Value& argument) const {
    auto* operation = this->operation(name);
    if (operation) operation->run(&object, argument);
    return operation;
}

// The signature must match exactly, without conversions: create<Base>(5) looks for a constructor
// taking int and doesn't find one taking double.
const std::any* Type::constructor(const std::type_info& signature) const {
    for (auto& [known, constructor] : constructors_)
        if (*known == signature) return &constructor;
    return nullptr;
}

void TypeTable::addDescription(const char* name, const std::type_info& info, void (*describe)()) {
    pending().push_back({name, &info, describe});
}

// Finds or creates the entry of a type. Entries live on the heap, so references to them stay valid
// while the table grows. Later calls only fill in traits that are still unset.
Type& TypeTable::entry(const std::type_info& info, const Traits& traits) {
    std::lock_guard guard(table().mutex);
    auto& slot = table().types[info];
    if (!slot) {
        slot = std::make_unique<Type>();
        slot->info_ = &info;
        slot->name_ = typeName(info);
        slot->index_ = int(table().inOrder.size());
        table().inOrder.push_back(slot.get());
    }
    Type& type = *slot;
    // What is known already stays untouched: other threads may be reading it.
    if (!type.make_) type.make_ = traits.make;
    if (!type.clone_) type.clone_ = traits.clone;
    if (!type.hooks_) type.hooks_ = traits.hooks;
    if (traits.nearestDescribed && !type.base_) {
        type.base_ = &traits.nearestDescribed();
        // A class first met after describeAll() takes over its base's fields here, as no later
        // pass would do it.
        if (!table().describing) finish(type);
    }
    return type;
}

void TypeTable::describeAll() {
    static std::atomic<bool> done = false;
    if (done) return;
    std::lock_guard guard(table().mutex);
    // Asked again under the lock: another thread may have finished meanwhile, or a description
    // running on this thread may have come back here.
    if (done || table().describing) return;
    table().describing = true;
    for (auto& [name, info, describe] : pending()) {
        Type& type = entry(*info);
        type.name_ = Text::replace(name, "::", ".");
        type.described_ = true;
        describe();
        // The first type to come keeps a short name; only a clash of full names aborts. With
        // "Popup" in spaces "a" and "b", "Popup" finds the first, and "a.Popup" and "b.Popup" find
        // each their own.
        for (const std::string& known : {type.name_, type.fullName()})
            if (auto [at, isNew] = table().byName.emplace(known, &type);
                !isNew && at->second != &type && known == type.fullName()) {
                std::fprintf(stderr, "two types are called %s\n", known.c_str());
                std::abort();
            }
    }
    // Only now, since a base may be described after the classes derived from it.
    for (auto& [info, type] : table().types) finish(*type);
    table().describing = false;
    // Set last, because from then on other threads pass without taking the lock.
    done = true;
}

void TypeTable::setValues(const std::type_info& info, std::vector<std::string> names,
                          std::vector<int64_t> values) {
    Type& type = entry(info);
    type.valueNames_ = std::move(names);
    type.values_ = std::move(values);
}

// Lays the fields of the bases behind a type's own ones.
void TypeTable::finish(Type& type) {
    // A filled list means the type is done, so it can be reached again through several derived
    // classes.
    if (!type.allFields_.empty()) return;
    for (auto& field : type.fields_) type.allFields_.push_back(field.get());
    if (type.base_) {
        finish(const_cast<Type&>(*type.base_));
        type.allFields_.insert(type.allFields_.end(), type.base_->allFields_.begin(),
                               type.base_->allFields_.end());
        // An order of 0 counts as unset and gives way to the base's.
        if (!type.order_) type.order_ = type.base_->order_;
    }
    // emplace() keeps the first entry, and own fields come first, so they hide the base's of the
    // same name.
    for (const Field* field : type.allFields_) type.fieldByName_.emplace(field->name(), field);
}

namespace detail {

void describeEnum(const std::type_info& info, const char* names, std::vector<int64_t> values) {
    TypeTable::setValues(info, Text::split(names, ", "), std::move(values));
}

// A text must be one of the names: for Side, "Right" is found at position 1 and gives values()[1].
// Anything else is converted to a whole number and not checked against the list.
int64_t enumValue(const std::type_info& info, const Value& value) {
    auto* name = value.peek<std::string>();
    if (!name) return value.to<int64_t>();
    TypeTable::describeAll();
    const Type& type = TypeTable::entry(info);
    auto found = std::find(type.valueNames().begin(), type.valueNames().end(), *name);
    if (found == type.valueNames().end()) throw BadValue(type.name() + " has no value " + *name);
    return type.values()[found - type.valueNames().begin()];
}

}

DESCRIBE(CallBinding) {
    d.field("target", &CallBinding::target);
    d.field("operation", &CallBinding::operation);
    d.field("argument", &CallBinding::argument);
}

void UiEvent::raise() const {
    // Goes through a copy, so an operation may change the bindings while they are being called.
    for (const CallBinding& binding : std::vector(bindings))
        guarded([&] {
            // A binding without a target is skipped silently, while an unknown operation is an
            // error.
            if (!binding.target) return;
            if (!Type::of(*binding.target).call(*binding.target, binding.operation, binding.argument))
                throw Error("no operation " + binding.operation + " on " + Type::of(*binding.target).name());
        });
    Event::raise();
}

}
