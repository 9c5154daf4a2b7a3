// A routine that runs over many frames, as a C++ coroutine.
//
//   Steplet Loader::load() {                  // a member or free function, never a capturing lambda
//       co_yield nullptr;                     // next frame
//       co_yield Seconds{0.5};                // game time;  RealSeconds{2}, EndOfFrame{}
//       co_yield otherSteplet();              // not started yet: runs it inside this one
//       co_yield running;                     // started on a host: waits for its end
//       co_yield anything with keepWaiting(); // asked at once, then every frame
//       co_yield picture;                     // any other value: a frame passes, and it is current()
//   }
//
// A Steplet is a copyable handle to one routine. Nothing of the body runs before it is started on a component
// (startSteplet) or stepped by hand. When it ends or is stopped, its parameters and locals are destroyed at once.
// A member routine keeps the memory of its own object. Inside a co_yield expression write no braced list of
// several values and no `c ? a() : b()`: g++ 12 miscompiles both; put the value into a local first.
#pragma once

#include "engine/base/Value.h"

namespace engine {

struct Seconds {
    double seconds;
};
struct RealSeconds {
    double seconds;
};
struct EndOfFrame {};

// Anything that can be asked whether to go on waiting. It refers to the object that was yielded, which lives in
// the waiting routine.
class Wait {
public:
    template<class T> explicit Wait(T& target)
        : target_(&target), ask_([](void* t) -> bool { return static_cast<T*>(t)->keepWaiting(); }) {}
    bool keepWaiting() const { return ask_(target_); }

private:
    void* target_;
    bool (*ask_)(void*);
};

// A routine that is written as a class.
class StepSource {
public:
    virtual ~StepSource() = default;
    virtual bool step() = 0; // false when it has ended
    virtual Value current() const = 0;
    virtual void reset() {}
};

class [[nodiscard]] Steplet {
public:
    struct promise_type;

    Steplet() = default;
    Steplet(std::shared_ptr<StepSource> source);
    template<class T>
    requires std::convertible_to<T*, StepSource*> Steplet(std::shared_ptr<T> source)
        : Steplet(std::shared_ptr<StepSource>(std::move(source))) {}

    explicit operator bool() const { return routine_ != nullptr; }
    friend bool operator==(const Steplet&, const Steplet&) = default;

    bool isStarted() const;
    bool isRunning() const; // started and not ended
    bool hasEnded() const;

    // By hand: runs to the next yield. False when it has ended. What the routine throws comes out here.
    bool step();
    const Value& current() const; // readable after the end
    // Ends it. A routine that is running at this moment goes on to its next yield.
    void stop();
    // Lets the next step() throw this inside the routine, at its co_yield. False when it is no coroutine.
    bool fail(std::exception_ptr error);

    struct Routine;
    Routine* routine() const { return routine_.get(); }

private:
    std::shared_ptr<Routine> routine_;
};

// What starting a routine gives back: it runs by itself, whether somebody keeps this or not.
struct StartedSteplet : Steplet {};
template<> struct Boxed<StartedSteplet> { using type = Steplet; };

namespace detail {

inline const Object* objectOf(const Object* object) { return object; }
inline const Object* objectOf(const volatile void*) { return nullptr; }
template<class T> std::shared_ptr<const void> sharedOf(const std::enable_shared_from_this<T>* object) {
    return object->weak_from_this().lock();
}
inline std::shared_ptr<const void> sharedOf(const volatile void*) { return nullptr; }

template<class T>
concept Waits = requires(T& wait) {
    { wait.keepWaiting() } -> std::convertible_to<bool>;
};

}

struct Steplet::promise_type {
    promise_type() {}
    // The first argument of a member routine is its object, whose memory it keeps.
    template<class First, class... Rest> promise_type(First&& first, Rest&&...)
        : object_(detail::objectOf(std::addressof(first))), shared_(detail::sharedOf(std::addressof(first))) {
    }

    Steplet get_return_object();
    std::suspend_always initial_suspend() noexcept { return {}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception() { throw; }

    struct Resume {
        promise_type& promise;
        bool await_ready() noexcept { return false; }
        void await_suspend(std::coroutine_handle<>) noexcept {}
        void await_resume() {
            if (promise.error_) std::rethrow_exception(std::exchange(promise.error_, nullptr));
        }
    };
    template<class T> Resume yield_value(T&& value) {
        using Plain = std::remove_cvref_t<T>;
        if constexpr (std::convertible_to<Plain, Steplet> && !std::same_as<Plain, Value> &&
                      !std::same_as<Plain, std::nullptr_t>)
            *current_ = Steplet(value);
        else if constexpr (detail::Waits<std::remove_reference_t<T>>)
            *current_ = Wait(value);
        else
            *current_ = Value(std::forward<T>(value));
        return {*this};
    }

    Value* current_ = nullptr;
    std::exception_ptr error_;
    Hold object_;
    std::shared_ptr<const void> shared_;
};

}
