/*
 * Gathers every mechanic's popup provider once, at creation, sorted by order, then answers each
 * question with the first name that isn't empty.
 */
#include "presentation/popups/MechanicPopupsProvidersContainer.h"

#include "core/registry/ComponentProvider.h"
#include "core/registry/Subclasses.h"

namespace game {

DESCRIBE(MechanicPopupsProvidersContainer) { d.base<Scriptlet>(); }

void MechanicPopupsProvidersContainer::onCreate() {
    ComponentProvider::registerComponent<MechanicPopupsProvidersContainer>(this);
    mechanicPopupProviders_ = Subclasses<IMechanicPopupProvider>::make();
    // Orders are read only here. Providers with equal orders keep the sequence in which they were
    // made: 0, -1, 0 becomes -1, then both zeros.
    std::ranges::stable_sort(mechanicPopupProviders_, {}, [](auto& one) { return one->order(); });
}

std::string MechanicPopupsProvidersContainer::getMechanicPopupName(IMechanicPopupProvider::GameState state,
                                                                   const LvlModel& level,
                                                                   PopupArguments* arguments) const {
    for (auto& provider : mechanicPopupProviders_) {
        std::string name = provider->getPopupName(state, level);
        if (name.empty()) continue;
        // Asked right after the name, of the same provider. Without a name from anyone, the
        // caller's arguments stay untouched.
        if (arguments) *arguments = provider->popupArguments();
        return name;
    }
    return "";
}

}
