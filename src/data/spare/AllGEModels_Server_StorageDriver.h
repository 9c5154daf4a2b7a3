// All entities as the game server has them, for a build that ships none.
#pragma once

#include "core/json/JSONNode.h"
#include "data/providers/AbstractModelProviderStorageDriver.h"

namespace game {

class AllGEModels_Server_StorageDriver
    : public AbstractModelProviderStorageDriver,
      public std::enable_shared_from_this<AllGEModels_Server_StorageDriver> {
public:
    // Asks the server; calls one of the two.
    using LoadAllModels = std::function<void(Action<JSONNode> success, Action<> fail)>;
    static constexpr double retryInterval = 1; // seconds

    AllGEModels_Server_StorageDriver(LoadAllModels loadAllModels, bool retryOnLoadingFail)
        : loadAllModels_(std::move(loadAllModels)), retryOnLoadingFail_(retryOnLoadingFail) {}

    void beginLoadData(const ModelFilters& wanted, Action<Value> answer) override;

private:
    const LoadAllModels loadAllModels_;
    const bool retryOnLoadingFail_;
};

}
