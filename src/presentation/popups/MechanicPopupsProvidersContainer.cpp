#include "presentation/popups/MechanicPopupsProvidersContainer.h"

#include "core/log/DebugConsole.h"
#include "core/registry/ComponentProvider.h"

namespace game {

DESCRIBE(MechanicPopupsProvidersContainer) { d.base<Scriptlet>(); }

void MechanicPopupsProvidersContainer::onCreate() {
    ComponentProvider::RegisterComponent<MechanicPopupsProvidersContainer>(this);
}

void MechanicPopupsProvidersContainer::RegisterProvider(Service<IMechanicPopupProvider> provider) {
    if (std::ranges::count(mechanicPopupProviders_, provider))
        return DebugConsole::Log("provider already exists", LogType::Error);
    mechanicPopupProviders_.push_back(std::move(provider));
}

void MechanicPopupsProvidersContainer::UnregisterProvider(const Service<IMechanicPopupProvider>& provider) {
    if (!std::erase(mechanicPopupProviders_, provider))
        DebugConsole::Log("container doesn't contain the provider", LogType::Error);
}

std::string MechanicPopupsProvidersContainer::GetMechanicPopupName(IMechanicPopupProvider::GameState state,
                                                                   const LvlModel& level) const {
    for (auto& provider : mechanicPopupProviders_)
        if (std::string name = provider ? provider->GetPopupName(state, level) : ""; !name.empty())
            return name;
    return "";
}

}
