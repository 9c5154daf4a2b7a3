// A callback that can be compared.
//
//   Action<int> a{this, &Board::onFell};          equal to another one of the same object and method
//   Action<int> b{this, [this](int n) { … }};     bound to this as well; equal only to its own copies
//   Action<int> c = [](int n) { … };              without an owner
//
// Code that takes no parameters fits every Action. An empty one may be called: nothing happens. One whose owner
// is gone is skipped; a destroyed component still gets its calls as long as its memory is there. An exception
// comes out of a direct call. Safe from any thread.
#pragma once

#include "engine/base/Binding.h"

namespace engine {

template<class T> class Ref;

namespace detail {

// The owner of a callback: the object itself, or the shared_ptr that manages it.
inline const Object* ownerOf(const Object* owner) { return owner; }
template<class T> std::weak_ptr<const void> ownerOf(const std::enable_shared_from_this<T>* owner) {
    auto shared = owner->weak_from_this();
    if (shared.expired())
        throw std::logic_error("bind in init(), not in the constructor: nobody shares this object yet");
    return shared;
}
template<class T> auto bindingOwner(T* owner) {
    if constexpr (requires { ownerOf(owner); })
        return ownerOf(owner);
    else if constexpr (std::is_polymorphic_v<T>)
        return dynamic_cast<const Object*>(owner); // an interface; null when its class is no Object
    else
        return static_cast<const Object*>(nullptr);
}

template<class... Args> struct Callback {
    template<class Owner> explicit Callback(Owner owner) : binding(std::move(owner)) {}
    Callback() = default;
    virtual ~Callback() = default;
    virtual void call(const Args&... args) const = 0;
    virtual bool equals(const Callback& other) const { return this == &other; }
    Binding binding;
};

template<class Method, class T, class... Args> struct MethodCallback final : Callback<Args...> {
    MethodCallback(T* object, Method method)
        : Callback<Args...>(bindingOwner(object)), object(object), method(method) {}
    void call(const Args&... args) const override {
        if constexpr (std::is_invocable_v<Method, T*, const Args&...>)
            std::invoke(method, object, args...);
        else
            std::invoke(method, object);
    }
    bool equals(const Callback<Args...>& other) const override {
        auto* same = dynamic_cast<const MethodCallback*>(&other);
        return same && same->object == object && same->method == method &&
               this->binding.owner() == other.binding.owner();
    }
    T* object;
    Method method;
};

template<class Code, class... Args> struct CodeCallback final : Callback<Args...> {
    explicit CodeCallback(Code code) : code(std::move(code)) {}
    template<class T> CodeCallback(T* owner, Code code)
        : Callback<Args...>(bindingOwner(owner)), code(std::move(code)) {}
    void call(const Args&... args) const override {
        if constexpr (std::is_invocable_v<Code&, const Args&...>)
            code(args...);
        else
            code();
    }
    mutable Code code;
};

template<class Code, class... Args>
concept Callable = std::is_invocable_v<Code&, const Args&...> || std::is_invocable_v<Code&>;

}

template<class... Args> class Action {
public:
    Action() = default;
    Action(std::nullptr_t) {}

    template<class T, class Method>
    requires std::is_member_function_pointer_v<Method> Action(T* object, Method method)
        : callback_(std::make_shared<detail::MethodCallback<Method, T, Args...>>(object, method)) {}

    template<class T, class Code>
    requires detail::Callable<Code, Args...> Action(T* owner, Code code)
        : callback_(std::make_shared<detail::CodeCallback<Code, Args...>>(owner, std::move(code))) {}

    template<class T, class Code> Action(const Ref<T>& owner, Code code) : Action(&*owner, std::move(code)) {}

    template<class Code>
    requires(detail::Callable<Code, Args...> && !std::same_as<Code, Action>) Action(Code code)
        : callback_(std::make_shared<detail::CodeCallback<Code, Args...>>(std::move(code))) {}

    void operator()(const Args&... args) const {
        auto callback = callback_; // the code may replace the Action that it came from
        if (!callback) return;
        if (Binding::Use use{callback->binding}) callback->call(args...);
    }

    // False when empty.
    explicit operator bool() const { return callback_ != nullptr; }
    // True when calling does nothing and never will again.
    bool isOver() const { return !callback_ || !callback_->binding.isAlive(); }

    friend bool operator==(const Action& a, const Action& b) {
        return a.callback_ == b.callback_ ||
               (a.callback_ && b.callback_ && a.callback_->equals(*b.callback_));
    }

private:
    std::shared_ptr<const detail::Callback<Args...>> callback_;
};

}
