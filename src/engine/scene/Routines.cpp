/*
 * Drives routines from one yield to the next. start() runs a new one at once up to its first wait;
 * proceed() steps it, goesOn() notes what it waits for, and run() or runEndOfFrame() picks it up
 * again when that is due. A routine that yields an unstarted one runs it on its own stack, while
 * one that yields a routine already under way waits for that to end. Ended runs are only marked,
 * and run() removes them after its pass. awaiting_ must match the number of runs waiting for a
 * routine, so each change of such a wait adjusts it.
 */
#include "engine/scene/Routines.h"

#include "engine/base/Guard.h"
#include "engine/scene/Scriptlet.h"
#include "engine/scene/Time.h"

namespace engine {

struct Routines::Run {
    enum class For { Frame, GameTime, RealTime, Condition, Routine, EndOfFrame };

    For waits = For::Frame;
    bool isOver = false;
    // Set while proceed() steps the run; end() then only marks it as over.
    bool isInside = false;
    long since = 0; // the frame in which it began to wait
    // A moment of Time::now() or Time::real(), depending on waits.
    double until = 0;
    std::optional<Wait> condition;
    Steplet awaited;
    std::vector<Steplet> stack; // each runs inside the one before it
    Scriptlet* host;
    LifeRef<Object> hostLife, life;
    bool endsWithHostLife, endsWithLife;
};

Routines::Routines() = default;
Routines::~Routines() {
    stopWhere([](const Run&) { return true; });
}

void Routines::start(Scriptlet& host, const Steplet& routine, LifeRef<Object> life, bool hasLife) {
    auto run = std::make_shared<Run>();
    run->stack = {routine};
    run->host = &host;
    run->hostLife = &host;
    run->life = std::move(life);
    // A routine started while its own host is being set up isn't bound to the host's life, so
    // endLives() doesn't stop it on that account.
    run->endsWithHostLife = Binding::SetUp::current != host.record();
    run->endsWithLife = hasLife;
    ++host.routines_;
    runs_.push_back(run);
    proceed(*run);
}

// Steps the routine until it has to wait.
void Routines::proceed(Run& run) {
    Hold memory(run.host);
    run.isInside = true;
    while (!run.isOver) {
        // A copy, because goesOn() may push onto the stack, which can move its elements while the
        // value yielded by this one is still in use.
        Steplet top = run.stack.back();
        bool isWaiting = false;
        try {
            if (top.step())
                isWaiting = !run.isOver && !goesOn(run, top.current());
            else
                run.stack.pop_back();
        } catch (...) {
            // Out of the co_yield of the one around it, or into the log.
            do run.stack.pop_back();
            while (!run.stack.empty() && !run.stack.back().fail(std::current_exception()));
            if (run.stack.empty()) reportException();
        }
        if (isWaiting) break;
        if (run.stack.empty()) run.isOver = true;
    }
    run.isInside = false;
    if (run.isOver) end(run);
}

// Finds out what was yielded. False when the routine has to wait for it.
bool Routines::goesOn(Run& run, const Value& yielded) {
    // run() passes over runs that began to wait in the current frame, so even a wait of 0 seconds
    // lasts until a later one.
    run.since = Time::frame();
    if (auto* routine = yielded.peek<Steplet>()) {
        if (routine->hasEnded()) return true;
        if (!routine->isStarted()) {
            run.stack.push_back(*routine);
            return true;
        }
        // It already runs elsewhere, so it is waited for instead of being stepped from here too.
        run.awaited = *routine;
        run.waits = Run::For::Routine;
        ++awaiting_;
    } else if (auto* wait = yielded.peek<Wait>()) {
        if (!wait->keepWaiting()) return true;
        run.condition = *wait;
        run.waits = Run::For::Condition;
    } else if (auto* game = yielded.peek<Seconds>()) {
        run.until = Time::now() + game->seconds;
        run.waits = Run::For::GameTime;
    } else if (auto* real = yielded.peek<RealSeconds>()) {
        run.until = Time::real() + real->seconds;
        run.waits = Run::For::RealTime;
    } else {
        // Any other value, or none, means waiting for the next frame.
        run.waits = yielded.is<EndOfFrame>() ? Run::For::EndOfFrame : Run::For::Frame;
    }
    return false;
}

void Routines::run() {
    // Sums of frame times miss a moment by the last digits.
    constexpr double tolerance = 1e-9;
    long frame = Time::frame();
    double now = Time::now() + tolerance, real = Time::real() + tolerance;
    // The count is fixed first: routines started during the pass have already had their first step
    // and wait for the next pass.
    for (size_t i = 0, count = runs_.size(); i < count; ++i) {
        Run* run = runs_[i].get();
        if (run->isOver || run->since == frame || run->waits == Run::For::EndOfFrame) continue;
        if (run->endsWithLife && !run->life) { // it may have been destroyed since
            // Shared ownership keeps the run while other routines are resumed, which may add to
            // runs_ and move its elements.
            auto ending = runs_[i];
            end(*ending);
            continue;
        }
        if (run->waits == Run::For::GameTime && run->until > now) continue;
        if (run->waits == Run::For::RealTime && run->until > real) continue;
        // end() resumes most of these itself. This catches an awaited routine that ended without
        // it, such as one that was merely popped from another run's stack.
        if (run->waits == Run::For::Routine) {
            if (!run->awaited.hasEnded()) continue;
            --awaiting_;
        }
        auto kept = runs_[i];
        if (run->waits == Run::For::Condition) {
            bool isWaiting = false;
            // A condition that throws counts as fulfilled, since isWaiting stays false. It may
            // also have stopped this very run.
            guarded([&] { isWaiting = run->condition->keepWaiting(); });
            if (isWaiting || run->isOver) continue;
        }
        // Cleared before stepping, so that end() doesn't lower awaiting_ a second time.
        run->waits = Run::For::Frame;
        proceed(*run);
    }
    std::erase_if(runs_, [](auto& run) { return run->isOver && !run->isInside; });
}

void Routines::runEndOfFrame() {
    // Works on a list made beforehand, so a routine that yields EndOfFrame again runs once per
    // call.
    Runs due;
    std::copy_if(runs_.begin(), runs_.end(), std::back_inserter(due),
                 [](auto& run) { return !run->isOver && run->waits == Run::For::EndOfFrame; });
    for (auto& run : due)
        if (!run->isOver) proceed(*run);
}

void Routines::end(Run& run) {
    run.isOver = true;
    // proceed() calls end() again when the step returns, and the cleaning below is done then.
    if (run.isInside) return; // it goes on to its next yield
    if (run.waits == Run::For::Routine) --awaiting_;
    run.waits = Run::For::Frame;
    auto stack = std::exchange(run.stack, {});
    // The innermost goes first, then those around it.
    for (; !stack.empty(); stack.pop_back()) stack.back().stop();
    if (run.host) --std::exchange(run.host, nullptr)->routines_;
    if (!awaiting_) return;
    // The size is read anew each time, since a resumed routine may start others.
    for (size_t i = 0; i < runs_.size(); ++i) {
        auto other = runs_[i];
        if (other->isOver || other->waits != Run::For::Routine || !other->awaited.hasEnded()) continue;
        --awaiting_;
        other->waits = Run::For::Frame;
        proceed(*other);
    }
}

template<class Filter> void Routines::stopWhere(Filter filter) {
    // Collected first, because end() can resume other routines that change runs_ or end some of
    // those found.
    Runs found;
    std::copy_if(runs_.begin(), runs_.end(), std::back_inserter(found),
                 [&](auto& run) { return !run->isOver && filter(*run); });
    for (auto& run : found)
        if (!run->isOver) end(*run);
}

void Routines::stop(const Steplet& routine) {
    // If the routine is the innermost of a run, the loop below cuts short that run's wait, say one
    // of 10 seconds, so the outer one goes on in a following pass. Waits for another routine are
    // left alone, as changing them here would put awaiting_ out of step.
    Steplet(routine).stop();
    for (auto& run : runs_) // one that ran inside another: the outer one goes on
        if (run->stack.size() > 1 && run->stack.back() == routine && run->waits != Run::For::Routine)
            run->waits = Run::For::Frame;
    stopWhere([&](const Run& run) { return !run.stack.empty() && run.stack.front() == routine; });
}
void Routines::stopAll(Scriptlet& host) {
    if (host.routines_) stopWhere([&](const Run& run) { return run.host == &host; });
}
void Routines::endLives() {
    stopWhere([](const Run& run) {
        return (run.endsWithHostLife && !run.hostLife) || (run.endsWithLife && !run.life);
    });
}

}
