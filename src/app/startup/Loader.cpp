/*
 * Takes the game from the loading picture to the lobby. init() runs once and makes the early
 * services and the data manager; load() starts reading the data and may be called again after a
 * failure. The manager's answer arrives in onLoadingEvent(), which either raises the failure event
 * or starts finish(). That tells the services, waits for those the lobby needs, raises success and
 * leaves the remaining services to a steplet of their own.
 */
#include "app/startup/Loader.h"

#include "app/scenes/SceneLoaderManager.h"
#include "app/startup/Events.h"
#include "app/startup/Services.h"
#include "app/startup/StartLog.h"
#include "core/eventbus/GameEvents.h"
#include "core/log/DebugConsole.h"
#include "core/registry/ComponentProvider.h"
#include "core/services/FrameworkServices.h"
#include "core/steplets/StepletRunner.h"
#include "data/wipe/Wipe.h"
#include "engine/scene/Time.h"

namespace game {

DESCRIBE(Loader) { d.base<Scriptlet>(); }

void Loader::init() {
    Wipe::complete();
    FrameworkServices::start();
    ComponentProvider::registerComponent<ServiceStarter>(services_); // which outlives this scene
    services_->make(Services::instance()->beforeLobby);
    StartLog::Part part("data managers");
    geManager_ = createGEManager();
    geManager_->init();
}

void Loader::load() {
    // A second try keeps the first clock and start time, so LoadingTimeEvent also counts failed
    // tries and LoaderStarted is sent once.
    if (!clock_) {
        notify(LoaderStarted());
        start_ = Time::real();
        clock_ = startSteplet(tellTime());
    }
    geManager_->loadingEventHandler.add({this, &Loader::onLoadingEvent});
    geManager_->load();
}

Steplet Loader::tellTime() {
    for (int seconds = 15;; seconds += 15) {
        co_yield RealSeconds{15};
        LoadingGoesOn news;
        news.totalTime = seconds;
        notify(news);
    }
}

void Loader::onLoadingEvent(const LoadingEventArgs& args) {
    if (args.state == LoadingState::inProgress) return;
    // load() adds the handler on each try; left in place, it would answer twice after a retry.
    geManager_->loadingEventHandler.remove({this, &Loader::onLoadingEvent});
    if (args.state == LoadingState::complete) return void(startSteplet(finish()));
    DebugConsole::log("Loader", "GEManager failed initing: " + args.lastErrorMsg, LogType::Error);
    failedLoadingEventHandler.raise(reasonOfFailure());
}

// One a frame, so that nothing stutters.
static Steplet startInLobby(std::shared_ptr<ServiceStarter> services) {
    // Success is raised only after this steplet was started, so it first waits until no scene is
    // loading and the preloader scene has been left.
    auto isOnTheWay = [scenes = SceneLoaderManager::instance()] {
        return scenes->isLoading() || SceneLoaderManager::activeSceneType() == SceneType::Preloader;
    };
    while (isOnTheWay()) co_yield nullptr;
    StartLog::onLobby();
    co_yield RealSeconds{0.5};
    for (auto& name : Services::instance()->inLobby) {
        services->make({name});
        co_yield nullptr;
    }
}

Steplet Loader::finish() {
    afterInitGEManager();
    services_->onDataLoaded();
    notify(ProgressLoaded());
    co_yield services_->waitForLobby();
    notify(LobbyAwaited());

    stopSteplet(clock_);
    notify(LoadingTimeEvent{int(std::lround(Time::real() - start_))});
    geManager_->getUserDataManager()->startAutoSync();
    // Runs on the immortal runner, since this scene goes away while the services are still being
    // made.
    StepletRunner::immortalInstance()->runSteplet(startInLobby(services_));
    successLoadingEventHandler.raise();
    notify(LoaderFinished());
}

}
