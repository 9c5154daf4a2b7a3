// Notices when the main thread stands still. That thread shows that it runs by asking for the report, about once a second.
#pragma once

#include <condition_variable>
#include <stop_token>
#include <thread>

namespace engine {

class WatchdogSdk {
public:
    // After this many seconds the BlackBox knows of it. A longer one is told, too, once it is over.
    double suspicious = 5, reported = 10;
    // False where the program lets time pass in steps, which may take any time of the machine. The engine sets it as it starts.
    bool isNeeded = true;

    virtual ~WatchdogSdk() = default;
    virtual void start();
    virtual void stop(); // also before the program goes into the background, where it may stand still

    // Empty when all is well, or JSON: {"seconds": 12, "stack": "…"}
    virtual std::string report();

private:
    using Clock = std::chrono::steady_clock;
    void watch(std::stop_token stop);

    std::mutex mutex_;
    std::condition_variable_any stopped_;
    Clock::time_point lastSign_;
    std::optional<std::string> stack_; // of what hangs
    std::jthread thread_;
};

}
