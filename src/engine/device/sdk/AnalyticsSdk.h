// A service that collects what happens in the game; each has a name of its own, see Sdk::analytics.
//
// This stand-in starts, is usable, keeps its last calls for tests and tools, and sends nothing.
#pragma once

#include "engine/base/Action.h"
#include "engine/base/Value.h"

namespace engine {

class AnalyticsSdk {
public:
    using Parameters = std::vector<std::pair<std::string, Value>>;
    struct Call {
        std::string kind; // "event", "purchase", "property", "user" or "send"
        std::string name = {};
        Parameters parameters = {};
    };

    virtual ~AnalyticsSdk() = default;
    virtual void start(const Parameters& settings, Action<std::string> done); // why it failed, or empty
    virtual void stop(); // the player doesn't want it any more: what it has gathered goes
    virtual void event(const std::string& name, const Parameters& parameters = {}) {
        keep({"event", name, parameters});
    }
    virtual void purchase(const Parameters& parameters) { keep({"purchase", "", parameters}); }
    virtual void setProperty(const std::string& name, const std::string& value) {
        keep({"property", name, {{"value", value}}});
    }
    virtual void setUserId(const std::string& id) { keep({"user", id}); }
    virtual void sendNow() { keep({"send"}); } // what it has gathered

    bool isStarted = false;
    std::deque<Call> calls; // the last 200

private:
    void keep(Call call);
};

}
