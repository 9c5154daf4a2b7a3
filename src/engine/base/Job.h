// A handle to work that was given to Workers. It may be dropped; the work goes on.
#pragma once

namespace engine {

class Job {
public:
    Job() : stop_(std::nostopstate) {}

    // Its answer isn't delivered any more. A job that takes a std::stop_token sees it.
    void cancel() { stop_.request_stop(); }
    // Until the answer has been delivered or the job was cancelled; so a routine can wait for it.
    bool keepWaiting() const { return stop_.stop_possible() && !stop_.stop_requested(); }

private:
    friend class Workers;
    explicit Job(std::stop_source stop) : stop_(std::move(stop)) {}

    std::stop_source stop_; // also asked to stop once all is done
};

}
