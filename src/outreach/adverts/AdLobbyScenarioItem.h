// Puts the icon of a film that brings gold beside the island, while there is one to be had.
#pragma once

#include "goods/adverts/AdsAvailabilityValidator.h"
#include "lobby/scenarios/AbstractScenarioItem.h"
#include "ui/bundles/AssetReference.h"

namespace game {

class AdLobbyScenarioItem : public AbstractScenarioItem {
public:
    static constexpr const char* ad = "ad"; // the icon

    AssetReference link;
    Ref<AdsAvailabilityValidator> validatableSceneNodes;

    bool isRemovable() const override { return true; }
    bool checkCondition() override { return true; }
    void execute() override;

    void onCreate() override { validatableSceneNodes->init(); }
    static void describe(Describe<AdLobbyScenarioItem>&);
};

}
