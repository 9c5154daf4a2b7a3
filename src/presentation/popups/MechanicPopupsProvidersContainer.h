// Popups that other mechanics put between the end of a level and what follows, such as a running tournament that counts
// it. They register here; the first that has something to say is heard.
#pragma once

#include "core/registry/Service.h"
#include "engine/scene/Scriptlet.h"
#include "models/catalogue/LvlModel.h"

namespace game {

class IMechanicPopupProvider {
public:
    enum class GameState { Prelose, Win };

    virtual ~IMechanicPopupProvider() = default;
    virtual std::string getPopupName(GameState state, const LvlModel& level) = 0; // empty: none
};

class MechanicPopupsProvidersContainer : public Scriptlet {
public:
    void registerProvider(Service<IMechanicPopupProvider> provider);
    void unregisterProvider(const Service<IMechanicPopupProvider>& provider);
    std::string getMechanicPopupName(IMechanicPopupProvider::GameState state, const LvlModel& level) const;

    void onCreate() override;
    static void describe(Describe<MechanicPopupsProvidersContainer>&);

private:
    std::vector<Service<IMechanicPopupProvider>> mechanicPopupProviders_;
};

}
