/*
 * A second thread wakes about every half second and, once the last report() is `suspicious`
 * seconds old, has the stack of the standing thread noted. report() is both the sign of life and
 * the delivery: it restarts the clock, takes the stack and tells of it only if the pause lasted
 * `reported` seconds.
 */
#include "engine/device/sdk/WatchdogSdk.h"

#include "engine/base/BlackBox.h"
#include "engine/base/Text.h"

namespace engine {

void WatchdogSdk::start() {
    stop();
    lastSign_ = Clock::now();
    thread_ = std::jthread([this](std::stop_token stop) { watch(stop); });
}

void WatchdogSdk::stop() {
    // Assigning an empty jthread asks the old one to stop and joins it, so the watcher is gone
    // before its findings are reset.
    thread_ = {};
    BlackBox::forgetHang();
    stack_.reset();
}

void WatchdogSdk::watch(std::stop_token stop) {
    std::unique_lock lock(mutex_);
    while (!stop.stop_requested()) {
        stopped_.wait_for(lock, stop, std::chrono::milliseconds(500), [] { return false; });
        if (stack_ || Clock::now() - lastSign_ < std::chrono::duration<double>(suspicious)) continue;
        auto sign = lastSign_;
        lock.unlock(); // the main thread may go on at any time
        BlackBox::noteHang();
        std::this_thread::sleep_for(std::chrono::milliseconds(100));
        std::string stack = BlackBox::stackOfHang();
        lock.lock();
        // A report() during the unlocked time has moved lastSign_; then the hang is over and its
        // stack is dropped.
        if (sign == lastSign_) stack_ = stack;
    }
}

std::string WatchdogSdk::report() {
    std::lock_guard lock(mutex_);
    auto now = Clock::now();
    double seconds = std::chrono::duration<double>(now - std::exchange(lastSign_, now)).count();
    auto stack = std::exchange(stack_, {});
    if (stack && stack->empty())
        stack = BlackBox::stackOfHang(); // the main thread had no time to note it before
    BlackBox::forgetHang();
    if (!stack || seconds < reported) return {};
    std::string escaped =
        Text::replace(Text::replace(Text::replace(*stack, "\\", "\\\\"), "\"", "\\\""), "\n", "\\n");
    return Text::format("{{\"seconds\": {0}, \"stack\": \"{1}\"}}", int(seconds), escaped);
}

}
