/*
 * Every call to the SDK passes through whenInited: it runs at once when the service is ready,
 * waits in a queue while the service starts, and is dropped after a failed start. init chooses the
 * path: a build for another store fails there and then, one for Google Play starts the SDK. Its
 * answer comes to onStarted, which settles the state and runs the queue in order of arrival.
 */
#include "telemetry/analytics/FirebaseProvider.h"

#include "core/log/DebugConsole.h"
#include "core/settings/CustomBuildSettings.h"
#include "engine/base/Text.h"
#include "engine/device/sdk/Sdk.h"

namespace game {

static AnalyticsSdk& firebaseSdk() { return Sdk::analytics(FirebaseProvider::service); }

void FirebaseProvider::init() {
    auto build = CustomBuildSettings::instance();
    if (build->androidStore != Store::GooglePlay) {
        DebugConsole::log("Firebase will not init as we're not in GooglePlay");
        state_ = State::Failed;
        return;
    }
    DebugConsole::log("Firebase Init");
    bool isRelease = build->debugModelSettings == DebugModel::release;
    firebaseSdk().start({{"logLevel", isRelease ? "Info" : "Debug"}}, {this, &FirebaseProvider::onStarted});
}

void FirebaseProvider::onStarted(const std::string& error) {
    // Taken out of the member first, so the loop below runs over a list that no call can change,
    // and after a failure the held calls go away with it.
    auto waiting = std::exchange(waiting_, {});
    state_ = error.empty() ? State::Ready : State::Failed;
    if (!error.empty())
        return DebugConsole::log(Text::format("Could not resolve all Firebase dependencies: {0}", error),
                                 LogType::Error);
    for (auto& call : waiting) call();
}

void FirebaseProvider::whenInited(Action<> call) {
    if (isInited()) return call();
    if (state_ == State::Starting) waiting_.push_back(std::move(call));
}

void FirebaseProvider::logEvent(const std::string& name, AnalyticsSdk::Parameters parameters) {
    // Name and parameters are captured by value, because a queued call runs after the caller's own
    // are gone.
    whenInited([name, parameters = std::move(parameters)] { firebaseSdk().event(name, parameters); });
}
void FirebaseProvider::setUserProperty(const std::string& name, const std::string& value) {
    whenInited([=] { firebaseSdk().setProperty(name, value); });
}
void FirebaseProvider::setUserId(const std::string& id) {
    whenInited([=] { firebaseSdk().setUserId(id); });
}

}
