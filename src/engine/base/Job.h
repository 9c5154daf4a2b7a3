// A handle to work that was given to Workers. It may be dropped; the work goes on.
#pragma once

namespace engine {

class Job {
public:
    Job() = default;

    // Its answer isn't delivered any more. A job that takes a std::stop_token sees it.
    void cancel();
    // Until the answer has been delivered or the job was cancelled; so a routine can wait for it.
    bool keepWaiting() const;

private:
    friend class Workers;
    struct Stop;
    explicit Job(std::shared_ptr<Stop> stop) : stop_(std::move(stop)) {}

    std::shared_ptr<Stop> stop_; // also asked for once all is done
};

}
