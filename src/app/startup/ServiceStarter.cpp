/*
 * Turns names into services and leads them through make(), onDataLoaded(), the wait for the lobby
 * and later changes of progress. A name is either a registered type, kept in services_, or a
 * blueprint, whose node is kept in nodes_. Each call into a service is guarded on its own, except
 * the readiness checks in waitForLobby().
 */
#include "app/startup/ServiceStarter.h"

#include "app/startup/Services.h"
#include "app/startup/StartLog.h"
#include "core/log/DebugConsole.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/PersistentNotScriptletTimer.h"
#include "engine/scene/Time.h"

namespace game {

DESCRIBE(Services) {
    d.base<Assetlet>();
    d.field("beforeLobby", &Services::beforeLobby).tag("names", "services");
    d.field("inLobby", &Services::inLobby).tag("names", "services");
    d.field("ofPlayer", &Services::ofPlayer).tag("names", "services");
}

void ServiceStarter::make(const std::vector<std::string>& names) {
    for (auto& name : names) {
        StartLog::Part part(name);
        guarded([&] {
            auto service = makeOne(name);
            if (!service) return;
            service->make();
            if (isDataLoaded_) service->onDataLoaded();
            // Added only after the calls above have returned, so a service that throws in them
            // isn't called again later.
            services_.push_back({name, service});
        });
    }
}

Service<IStartService> ServiceStarter::makeOne(const std::string& name) {
    const Type* type = Type::find(name);
    if (!type) {
        // A blueprint gives no service to call; its node is remembered so that renew() can replace
        // it.
        if (auto blueprint = Assets::load<SceneNode>(name)) nodes_[name] = instantiate(blueprint);
        return {};
    }
    // A scriptlet needs a node to live on, so it is added to the provider's node instead of being
    // created alone.
    if (type->isA(Type::of<Scriptlet>())) {
        Ref<Scriptlet> component = ComponentProvider::instance()->node()->add(*type);
        return component.as<IStartService>();
    }
    return type->create<IStartService>();
}

void ServiceStarter::onNewProgress() {
    PersistentNotScriptletTimer::reset();
    // Walks a copy, since a service may cause others to be made, which would move the entries of
    // services_.
    for (auto& [name, service] : std::vector(services_))
        if (service) guarded([&] { service->onNewProgress(); });
    for (auto& name : Services::instance()->ofPlayer) renew(name);
}

void ServiceStarter::renew(const std::string& blueprint) {
    auto node = nodes_.find(blueprint);
    if (node == nodes_.end() || !node->second) return; // it hasn't been made yet
    destroyNow(node->second);                          // or the new one would not be registered
    guarded([&] { makeOne(blueprint); });
}

void ServiceStarter::onDataLoaded() {
    isDataLoaded_ = true;
    // The flag is set before the copy is taken: a service made during this loop is told by make()
    // and isn't in the copy, so it hears once.
    for (auto& [name, service] : std::vector(services_)) {
        StartLog::Part part(name);
        guarded([&] { service->onDataLoaded(); });
    }
}

Steplet ServiceStarter::waitForLobby() {
    // One start time serves all services. If the first takes 3 seconds and the second allows 2,
    // the second is given up at its first check unless it is ready.
    double since = Time::unscaled();
    // This walks services_ itself across frames, so make() must not add to it until the wait is
    // over; Loader makes the lobby's services afterwards.
    for (auto& [name, service] : services_) {
        StartLog::Part part(name);
        while (service && !service->isReadyForLobby()) {
            if (Time::unscaled() - since >= service->longestWait()) {
                DebugConsole::log("Loader", "the lobby comes without " + name, LogType::Warning);
                break;
            }
            co_yield nullptr;
        }
    }
}

}
