/*
 * Reports success through Workers::post() and keeps the calls in a queue.
 */
#include "engine/device/sdk/AnalyticsSdk.h"

#include "engine/base/Workers.h"

namespace engine {

void AnalyticsSdk::start(const Parameters&, Action<std::string> done) {
    isStarted = true;
    Workers::post([done = std::move(done)] { done(""); });
}

void AnalyticsSdk::stop() {
    isStarted = false;
    calls.clear();
}

void AnalyticsSdk::keep(Call call) {
    constexpr size_t kept = 200;
    calls.push_back(std::move(call));
    // The new call is in already, so the 201st pushes out the first.
    if (calls.size() > kept) calls.pop_front();
}

}
