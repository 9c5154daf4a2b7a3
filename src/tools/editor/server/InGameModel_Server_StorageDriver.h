// The boards of levels and selectors, from an editor server. Whose board is wanted is the filter: a LvlModel or an
// InGameSelectorModel.
#pragma once

#include "data/providers/AbstractModelProviderStorageDriver.h"
#include "tools/editor/server/IIngameModelProviderServerApi.h"

namespace game::editor {

class InGameModel_Server_StorageDriver : public AbstractModelProviderStorageDriver {
public:
    explicit InGameModel_Server_StorageDriver(std::shared_ptr<IIngameModelProviderServerApi> serverApi)
        : serverApi_(std::move(serverApi)) {}
    void beginLoadData(const ModelFilters& wanted, Action<Value> answer) override;

    // Reads boards through such a driver.
    static std::shared_ptr<AbstractModelProvider> createServerSelectorModelProvider(
        std::shared_ptr<IIngameModelProviderServerApi> serverApi);

private:
    const std::shared_ptr<IIngameModelProviderServerApi> serverApi_;
};

}
