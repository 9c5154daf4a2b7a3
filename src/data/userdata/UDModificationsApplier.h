// Applies modifications to the player's data: finds the entities or makes them, lets each field take its change by its
// own rule, and notes for the game server what has come of it. Main thread only.
#pragma once

#include "data/entities/AbstractGEModelManager.h"
#include "data/entities/AbstractGEUserDataManager.h"
#include "data/sync/FileModificationsStorage.h"

namespace game {

class ResourceUserData;

class UDModificationsApplier {
public:
    using UserDataTypes = GEUserDataFileStorage::UserDataTypes;
    using UserDatas = std::unordered_set<std::shared_ptr<GEUserData>>;

    UDModificationsApplier(std::shared_ptr<AbstractGEModelManager> models, UserDataTypes userDataTypes,
                           FileModificationsStorage& unsent)
        : models_(std::move(models)), userDataTypes_(std::move(userDataTypes)), unsent_(unsent) {}

    // In order. An error in one is logged, and the others are applied. Gives the data that they concern.
    UserDatas apply(const UDModifications& modifications, const UDApplyOptions& options) const;
    bool check(const UDModifications& modifications) const;

    std::shared_ptr<GEModel> findModel(const UDModification& modification) const; // or null
    // Whether its entity is there, or comes into being with it.
    bool isApplicable(const UDModification& modification) const;
    // What becomes of the text that is here and another one, where each holds more than one thing.
    UDModification::Pointer join(const GEUserData& userData, UDModification::Pointer received) const;

private:
    std::shared_ptr<GEModel> createModel(const UDModification& modification) const;
    void apply(std::shared_ptr<UDModification> modification, const UDApplyOptions& options,
               UserDatas& changed) const;
    void setNumber(GEUserData& userData, const UDModification& modification, bool serverSync,
                   bool isGift) const;

    const std::shared_ptr<AbstractGEModelManager> models_;
    const UserDataTypes userDataTypes_;
    FileModificationsStorage& unsent_;
};

}
