// Error boundaries: what leaves a hook, an event handler, a callback or a routine step is logged and ends that
// call only.
#pragma once

namespace engine {

// Logs the exception that is being handled, with its stack.
void reportException() noexcept;

template<class Job> void guarded(Job&& job) noexcept {
    try {
        job();
    } catch (...) {
        reportException();
    }
}

}
