#include "tools/runs/WebDelay.h"

#include "engine/base/Stopwatch.h"
#include "engine/libs/Web.h"

namespace game {

namespace {

struct Call {
    WebRequest request;
    double delay;
    WebAnswer answer;
    Stopwatch sinceSent = {};
};

// In the machine's time, while the game's stands still.
WebAnswer ask(const WebRequest& request) {
    constexpr int longest = 60; // seconds
    WebRequest own = request.forNetwork().send();
    for (int i = 0; i < longest && !own.done(); i++) Web::wait(1);
    if (!own.done() || own.isConnectionError()) return {.status = 0};
    auto& headers = own.headers();
    return {own.status(), own.text(), {headers.begin(), headers.end()}};
}

}

void WebDelay::set(std::function<double()> seconds) {
    auto calls = std::make_shared<std::vector<Call>>();
    auto answer = [=](const WebRequest& request) -> WebAnswer {
        auto call = std::ranges::find(*calls, request, &Call::request);
        if (call == calls->end()) {
            double delay = seconds();
            calls->push_back({request, delay, ask(request)});
            return {.status = WebAnswer::later};
        }
        if (call->sinceSent.seconds() < call->delay) return {.status = WebAnswer::later};
        WebAnswer answer = std::move(call->answer);
        calls->erase(call);
        return answer;
    };
    Web::answer(answer, true);
}

}
