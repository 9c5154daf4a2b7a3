#include "presentation/popups/MechanicPopupsProvidersContainer.h"

#include "core/registry/ComponentProvider.h"
#include "core/registry/Subclasses.h"

namespace game {

DESCRIBE(MechanicPopupsProvidersContainer) { d.base<Scriptlet>(); }

void MechanicPopupsProvidersContainer::onCreate() {
    ComponentProvider::registerComponent<MechanicPopupsProvidersContainer>(this);
    mechanicPopupProviders_ = Subclasses<IMechanicPopupProvider>::make();
}

std::string MechanicPopupsProvidersContainer::getMechanicPopupName(IMechanicPopupProvider::GameState state,
                                                                   const LvlModel& level) const {
    for (auto& provider : mechanicPopupProviders_)
        if (std::string name = provider->getPopupName(state, level); !name.empty()) return name;
    return "";
}

}
