// Runs jobs beside the main thread.
//
//   Workers::run([text] { return parse(text); }, {this, &Loader::onParsed});
//   void Loader::onParsed(const JobResult<Tree>& result) { … }
//
// A job gets copies of what it needs, never scene objects, JSON trees or scripts. It may take a
// std::stop_token. Its answer comes on the main thread in a later frame, also when the job threw. A job
// without a value answers with a JobResult<std::monostate>. Jobs may be given from any thread.
#pragma once

#include "engine/base/Action.h"
#include "engine/base/Job.h"
#include "engine/base/JobResult.h"

#include <stop_token>

namespace engine {

class Workers {
    template<class Code> static auto call(Code& code, const std::stop_token& stop) {
        if constexpr (std::is_invocable_v<Code&, std::stop_token>)
            return code(stop);
        else
            return code();
    }
    template<class Code> using Returned = decltype(call(std::declval<Code&>(), {}));
    template<class Code> using Answer =
        std::conditional_t<std::is_void_v<Returned<Code>>, std::monostate, Returned<Code>>;

public:
    // An error that no `done` waits for is logged.
    template<class Code> static Job run(Code job, Action<JobResult<Answer<Code>>> done = {}) {
        return add(std::make_unique<TaskOf<Code>>(std::move(job), std::move(done)));
    }

    // Does the parts 0 to `count` - 1 of what the main thread can't go on without: each on the first thread that is free,
    // itself included. It returns when all are done, so they must be short. They may not throw, nor share anything themselves.
    static void share(int count, const std::function<void(int)>& part);

    // Runs an action on the main thread in the next frame, after those that were posted before.
    static void post(Action<> action);
    static bool isMainThread();

    // For the engine. Without threads, which is how it begins, a job runs inside run() and its answer comes
    // in the next deliver().
    static void start(int threads);
    static void deliver(); // once a frame
    static void stop();    // cancels all jobs and waits for the running ones

    // The processor's time that jobs and parts have taken from the main thread, for want of threads.
    static double secondsOnMainThread();

private:
    struct Task {
        virtual ~Task() = default;
        virtual void work() = 0;
        virtual void answer() = 0;
        std::stop_source stop;
    };
    struct Pool;

    template<class Code> struct TaskOf final : Task {
        TaskOf(Code code, Action<JobResult<Answer<Code>>> done)
            : code(std::move(code)), done(std::move(done)) {}

        void work() override {
            try {
                if constexpr (std::is_void_v<Returned<Code>>) {
                    call(*code, stop.get_token());
                    result.value_.emplace();
                } else {
                    result.value_.emplace(call(*code, stop.get_token()));
                }
            } catch (...) {
                result.error_ = std::current_exception();
            }
            code.reset(); // here, and not on the main thread
        }
        void answer() override {
            if (done)
                done(result);
            else
                result.value();
        }

        std::optional<Code> code;
        Action<JobResult<Answer<Code>>> done;
        JobResult<Answer<Code>> result;
    };

    struct Posted;

    static Job add(std::unique_ptr<Task> task);
    static Pool& pool();
};

}
