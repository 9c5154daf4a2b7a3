// References to objects of the engine. They never keep an object alive and are always safe to ask.
//
// T is a class derived from Object, or any interface that such a class implements.
#pragma once

#include "engine/base/Error.h"
#include "engine/base/Object.h"

namespace engine {

class AbsentObject : public Error {
public:
    using Error::Error;
};

template<class T> class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* target) : Ref(target, recordOf(target)) {}
    Ref(T* target, const Object& object)
        : Ref(target, object.record()) {} // quicker for an interface of the object
    template<class U>
    requires std::convertible_to<U*, T*> Ref(const Ref<U>& other)
        : Ref(other.hasMemory() ? other.target_ : nullptr, other.record_) {}
    Ref(const Ref& other) : Ref(other.target_, other.record_) {}
    Ref(Ref&& other) noexcept
        : target_(std::exchange(other.target_, nullptr)), record_(std::exchange(other.record_, nullptr)) {}
    Ref& operator=(Ref other) noexcept {
        std::swap(target_, other.target_);
        std::swap(record_, other.record_);
        return *this;
    }
    ~Ref() {
        if (record_) record_->dropHandle();
    }

    // False once the object is destroyed.
    explicit operator bool() const { return record_ && record_->isPresent(); }
    T* operator->() const { return &**this; }
    T& operator*() const {
        if (!*this) throw AbsentObject(record_ ? "the object was destroyed" : "there is no object");
        return *target_;
    }
    // For a single call; null when absent. Never store it.
    T* get() const { return *this ? target_ : nullptr; }

    // Absent when the object is no U.
    template<class U> Ref<U> as() const { return Ref<U>(dynamic_cast<U*>(get())); }

    // Identity, which stays after the end of the object.
    template<class U> friend bool operator==(const Ref& a, const Ref<U>& b) {
        return a.record() == b.record();
    }
    friend bool operator==(const Ref& a, const T* b) { return b ? a.get() == b : !a; }
    friend bool operator==(const Ref& a, std::nullptr_t) { return !a; }
    ObjectRecord* record() const { return record_; }

private:
    template<class U> friend class Ref;

    Ref(T* target, ObjectRecord* record) : target_(target), record_(record) {
        if (record_) record_->addHandle();
    }
    bool hasMemory() const { return record_ && record_->hasMemory(); }

    static ObjectRecord* recordOf(const T* target) {
        if (!target) return nullptr;
        if constexpr (std::derived_from<T, Object>)
            return static_cast<const Object*>(target)->record();
        else if (auto* object = dynamic_cast<const Object*>(target))
            return object->record();
        else
            throw AbsentObject("a reference needs an object of the engine");
    }

    T* target_ = nullptr;
    ObjectRecord* record_ = nullptr;
};

// A Ref that is also absent once the life in which it was made is over. Blocks, cells, views and effects come
// from pools: one that died serves again as another.
template<class T> class LifeRef {
public:
    LifeRef() = default;
    LifeRef(std::nullptr_t) {}
    LifeRef(T* target) : LifeRef(Ref<T>(target)) {}
    template<class U>
    requires std::convertible_to<U*, T*> LifeRef(const Ref<U>& target)
        : target_(target), life_(target ? target.record()->life() : 0) {}
    template<class U>
    requires std::convertible_to<U*, T*> LifeRef(const LifeRef<U>& other)
        : target_(other.target_), life_(other.life_) {}

    explicit operator bool() const { return target_ && target_.record()->life() == life_; }
    T* operator->() const { return &**this; }
    T& operator*() const {
        if (target_ && !*this) throw AbsentObject("the life of the object is over");
        return *target_;
    }
    T* get() const { return *this ? target_.get() : nullptr; }
    operator Ref<T>() const { return *this ? target_ : Ref<T>(); }
    template<class U> LifeRef<U> as() const { return LifeRef<U>(dynamic_cast<U*>(get())); }

    friend bool operator==(const LifeRef& a, const LifeRef& b) {
        return a.target_ == b.target_ && a.life_ == b.life_;
    }
    friend bool operator==(const LifeRef& a, std::nullptr_t) { return !a; }
    size_t hash() const { return std::hash<const void*>()(target_.record()) + life_; }

private:
    template<class U> friend class LifeRef;

    Ref<T> target_;
    unsigned life_ = 0;
};

}

template<class T> struct std::hash<engine::Ref<T>> {
    size_t operator()(const engine::Ref<T>& ref) const { return std::hash<const void*>()(ref.record()); }
};
template<class T> struct std::hash<engine::LifeRef<T>> {
    size_t operator()(const engine::LifeRef<T>& ref) const { return ref.hash(); }
};
