#include "presentation/popups/MechanicPopupsProvidersContainer.h"

#include "core/log/DebugConsole.h"
#include "core/registry/ComponentProvider.h"

namespace game {

DESCRIBE(MechanicPopupsProvidersContainer) { d.base<Scriptlet>(); }

void MechanicPopupsProvidersContainer::onCreate() {
    ComponentProvider::registerComponent<MechanicPopupsProvidersContainer>(this);
}

void MechanicPopupsProvidersContainer::registerProvider(Service<IMechanicPopupProvider> provider) {
    if (std::ranges::count(mechanicPopupProviders_, provider))
        return DebugConsole::log("provider already exists", LogType::Error);
    mechanicPopupProviders_.push_back(std::move(provider));
}

void MechanicPopupsProvidersContainer::unregisterProvider(const Service<IMechanicPopupProvider>& provider) {
    if (!std::erase(mechanicPopupProviders_, provider))
        DebugConsole::log("container doesn't contain the provider", LogType::Error);
}

std::string MechanicPopupsProvidersContainer::getMechanicPopupName(IMechanicPopupProvider::GameState state,
                                                                   const LvlModel& level) const {
    for (auto& provider : mechanicPopupProviders_)
        if (std::string name = provider ? provider->getPopupName(state, level) : ""; !name.empty())
            return name;
    return "";
}

}
