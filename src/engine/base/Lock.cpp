/*
 * Counts the holders of a Lockable in a state shared with its tokens, and raises `changed` only
 * when the count leaves or reaches zero.
 */
#include "engine/base/Lock.h"

namespace engine {

Lock& Lock::operator=(Lock&& other) noexcept {
    if (this != &other) {
        release();
        onRelease_ = std::exchange(other.onRelease_, {});
    }
    return *this;
}

void Lock::release() {
    if (!onRelease_) return;
    // Emptied before the call, so a release() from within the action does nothing.
    auto action = std::exchange(onRelease_, {});
    guarded([&] { action(); });
}

Lockable::Lockable() : state_(std::make_shared<State>()), changed(state_->changed) {}

Lock Lockable::lock() {
    if (++state_->count == 1) state_->changed.raise(true);
    return Lock([state = state_] {
        if (--state->count == 0) state->changed.raise(false);
    });
}

int Lockable::count() const { return state_->count; }

}
