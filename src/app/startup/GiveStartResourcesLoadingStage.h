// Gives each player what they begin with: once, on however many devices.
#pragma once

#include "app/startup/LoadingStage.h"
#include "data/entities/Resources.h"

namespace game {

struct ResourceItem {
    std::string resourceName;
    int amount = 0;
    static void describe(Describe<ResourceItem>&);
};

class GiveStartResourcesLoadingStage : public LoadingStage {
public:
    std::string prefsName = "startResources";
    std::vector<ResourceItem> resources = {{Resources::goldResourceName, 300}};
    bool startsByItself = false; // in the lobby, for who begins anew while the game runs

    void startStage() override;
    void onStart() override {
        if (startsByItself) startStage();
    }
    static void describe(Describe<GiveStartResourcesLoadingStage>&);
};

}
