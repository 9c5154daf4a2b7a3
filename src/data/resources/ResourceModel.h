// A resource of the game: lives, gold, boosts. What the player has of it is in its ResourceUserData.
#pragma once

#include "data/entities/GEModel.h"

namespace game {

class ResourceUserData;

class ResourceModel : public GEModel {
public:
    explicit ResourceModel(int id = 0, std::string name = {}, bool isNonSynced = false)
        : GEModel(id, std::move(name)), isNonSynced_(isNonSynced) {}

    // What a new player's data starts with; see ResourceUserData.
    int defaultMaxValue = 0;
    int defaultRestorePeriod = 0; // seconds
    int defaultRestoreDeltaValue = 0;
    int defaultIncrementalMaxValue = 0;

    // Null until the player's data was loaded.
    std::shared_ptr<ResourceUserData> resourceUserData() const;
    bool isAvailable() const; // the player has some, or it is unlimited now
    bool isNonSynced() const override { return isNonSynced_; }

    // Spent together with this one, in their order.
    const std::vector<std::shared_ptr<ResourceModel>>& bonusResourcesModels() const {
        return bonusResources_;
    }
    void setBonusResourcesModels(std::vector<std::shared_ptr<ResourceModel>> models) {
        bonusResources_ = std::move(models);
    }

    static void describe(Describe<ResourceModel>&);

private:
    const bool isNonSynced_;
    std::vector<std::shared_ptr<ResourceModel>> bonusResources_;
};

}
