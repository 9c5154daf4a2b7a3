// A service as the registry hands it out for any type that is no component class: a plain object, which is kept
// alive, or a component behind one of its interfaces, which isn't. False when there is none, or no more; using it
// then throws AbsentObject.
#pragma once

#include "core/game.h"
#include "engine/base/Ref.h"
#include "engine/base/TypeName.h"

namespace game {

// What a service needs to be there: its object, or a component that was not destroyed.
struct ServiceLife {
    std::shared_ptr<const void> object;
    Ref<Object> component;

    explicit operator bool() const { return object || component; }
};

template<class T> class Service {
public:
    Service() = default;
    Service(std::nullptr_t) {}
    Service(T* target, ServiceLife life) : target_(target), life_(std::move(life)) {}
    template<class U>
    requires std::convertible_to<U*, T*> Service(std::shared_ptr<U> object)
        : target_(object.get()), life_{std::move(object), {}} {}
    template<class U>
    requires std::convertible_to<U*, T*> Service(const Ref<U>& component)
        : target_(component.get()), life_{{}, component.template as<Object>()} {}
    // Of a component. For any other object it throws.
    Service(T* component) : Service(Ref<T>(component)) {}

    explicit operator bool() const { return bool(life_); }
    T* operator->() const { return &**this; }
    T& operator*() const {
        if (!life_) throw AbsentObject("there is no " + typeName(typeid(T)));
        return *target_;
    }
    // For a single call; null when absent.
    T* get() const { return life_ ? target_ : nullptr; }
    const ServiceLife& life() const { return life_; }

    friend bool operator==(const Service& a, const Service& b) { return a.get() == b.get(); }
    friend bool operator==(const Service& a, std::nullptr_t) { return !a; }

private:
    T* target_ = nullptr;
    ServiceLife life_;
};

}
