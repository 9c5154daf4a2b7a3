// The way to the app-analytics service, which only builds for Google's store have. What comes before the service has
// started waits for it, and is dropped when there is none.
#pragma once

#include "core/game.h"
#include "engine/device/sdk/AnalyticsSdk.h"

namespace game {

class FirebaseProvider : public std::enable_shared_from_this<FirebaseProvider> {
public:
    static constexpr const char* service = "Firebase";

    void init();
    bool isInited() const { return state_ == State::Ready; }
    void logEvent(const std::string& name, AnalyticsSdk::Parameters parameters = {});
    void setUserProperty(const std::string& name, const std::string& value);
    void setUserId(const std::string& id);

private:
    enum class State { Starting, Ready, Failed };

    void onStarted(const std::string& error);
    void whenInited(Action<> call);

    State state_ = State::Starting;
    std::vector<Action<>> waiting_;
};

}
