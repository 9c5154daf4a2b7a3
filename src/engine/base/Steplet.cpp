/*
 * Runs a routine from one yield to the next, be it a coroutine or a StepSource. Copies of a handle
 * share one Routine, whose state goes from New or Suspended to Inside during a step, then back to
 * Suspended or on to Ended. A running coroutine can't be destroyed, so stop() from inside only
 * leaves a mark, which step() acts on at the next yield.
 */
#include "engine/base/Steplet.h"

namespace engine {

struct Steplet::Routine {
    enum class State { New, Suspended, Inside, Ended };

    std::coroutine_handle<promise_type> coroutine;
    std::shared_ptr<StepSource> source;
    Value current;
    State state = State::New;
    bool isStopped = false;

    ~Routine() { free(); }

    void free() {
        // Cleared before the destruction, so a destructor in the frame that stops this routine
        // again finds nothing left to destroy.
        if (auto handle = std::exchange(coroutine, nullptr)) handle.destroy();
        source.reset();
    }
    void end() {
        // Set before anything is freed: destructors that run now already see an ended routine.
        state = State::Ended;
        // A wait refers to what is freed now. A routine that nobody runs any more could keep this one's owner.
        if (current.is<Wait>() || current.is<Steplet>()) current = {};
        free();
    }
};

Steplet::Steplet(std::shared_ptr<StepSource> source) : routine_(std::make_shared<Routine>()) {
    routine_->source = std::move(source);
}

Steplet Steplet::promise_type::get_return_object() {
    auto routine = std::make_shared<Routine>();
    routine->coroutine = std::coroutine_handle<promise_type>::from_promise(*this);
    // The Routine stays at one address however its handles are copied, and it destroys the frame
    // before its own value goes.
    current_ = &routine->current;
    Steplet handle;
    handle.routine_ = std::move(routine);
    return handle;
}

bool Steplet::isStarted() const { return routine_ && routine_->state != Routine::State::New; }
bool Steplet::hasEnded() const { return !routine_ || routine_->state == Routine::State::Ended; }
bool Steplet::isRunning() const { return isStarted() && !hasEnded(); }

bool Steplet::step() {
    auto routine = routine_; // the routine may drop the handle that it is stepped by
    if (!routine || routine->state == Routine::State::Ended) return false;
    if (routine->state == Routine::State::Inside) throw Error("a routine can't step itself");
    routine->state = Routine::State::Inside;
    bool goesOn = false;
    try {
        if (routine->source) {
            auto source = routine->source;
            goesOn = source->step();
            routine->current = source->current();
        } else {
            routine->coroutine.resume();
            goesOn = !routine->coroutine.done();
        }
    } catch (...) {
        // unhandled_exception() rethrows, so the error comes out of resume(); the coroutine then
        // counts as suspended at its end and may be destroyed.
        routine->end();
        throw;
    }
    if (goesOn && !routine->isStopped) {
        routine->state = Routine::State::Suspended;
        return true;
    }
    routine->end();
    return false;
}

const Value& Steplet::current() const {
    static const Value nothing;
    return routine_ ? routine_->current : nothing;
}

void Steplet::stop() {
    auto routine = routine_;
    if (!routine) return;
    if (routine->state == Routine::State::Inside)
        routine->isStopped = true;
    else
        routine->end();
}

bool Steplet::fail(std::exception_ptr error) {
    // Also false after the end, when the frame is gone.
    if (!routine_ || !routine_->coroutine) return false;
    routine_->coroutine.promise().error_ = std::move(error);
    return true;
}

}
