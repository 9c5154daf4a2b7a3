// Whatever is locked (a slot, the input, the screen, a pause) is held by a Lock: a token that can be moved, not
// copied, and that releases once, by release() or at its end. It may outlive its Lockable.
#pragma once

#include "engine/base/Event.h"

namespace engine {

class Lock {
public:
    Lock() = default;
    // Runs any clean-up when released.
    explicit Lock(Action<> onRelease) : onRelease_(std::move(onRelease)) {}
    Lock(Lock&& other) noexcept : onRelease_(std::exchange(other.onRelease_, {})) {}
    Lock& operator=(Lock&& other) noexcept;
    ~Lock() { release(); }

    void release();
    explicit operator bool() const { return bool(onRelease_); }

private:
    Action<> onRelease_;
};

class Lockable {
public:
    Lockable();
    Lockable(const Lockable&) : Lockable() {}
    Lockable& operator=(const Lockable&) { return *this; }

    [[nodiscard]] Lock lock();
    bool isLocked() const { return count() > 0; }
    int count() const;

private:
    struct State {
        int count = 0;
        Event<bool> changed;
    };
    std::shared_ptr<State> state_;

public:
    Event<bool>& changed; // true at the first lock, false at the last release
};

}
