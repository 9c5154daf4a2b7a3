// Starts the game behind the loading picture: makes the services that Services.asset.yaml lists, loads the game's data with
// the player's progress, and waits for what the lobby needs. It never waits for a network.
#pragma once

#include "app/startup/ServiceStarter.h"
#include "data/gem/CommonGEManager.h"

namespace game {

class Loader : public Scriptlet {
public:
    Event<> successLoadingEventHandler;
    // With the key of a text for the player; load() may try again.
    Event<std::string> failedLoadingEventHandler;

    void init();
    void load();

    static void describe(Describe<Loader>&);

protected:
    virtual Ref<CommonGEManager> createGEManager() = 0;
    virtual void afterInitGEManager() = 0; // all data is there
    virtual std::string reasonOfFailure() const = 0;

private:
    Steplet tellTime();
    void onLoadingEvent(const LoadingEventArgs& args);
    Steplet finish();

    Ref<CommonGEManager> geManager_;
    std::shared_ptr<ServiceStarter> services_ = std::make_shared<ServiceStarter>();
    Steplet clock_;
    double start_ = 0;
};

}
