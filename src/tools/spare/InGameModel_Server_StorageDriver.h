// The boards of levels and selectors, from an editor server. Whose board is wanted is the filter: a LvlModel, an
// InGameSelectorModel, or the name of one of `models`.
#pragma once

#include "data/entities/AbstractGEModelManager.h"
#include "data/providers/AbstractModelProviderStorageDriver.h"
#include "tools/editor/server/IIngameModelProviderServerApi.h"

namespace game::editor {

class InGameModel_Server_StorageDriver : public AbstractModelProviderStorageDriver {
public:
    explicit InGameModel_Server_StorageDriver(std::shared_ptr<IIngameModelProviderServerApi> serverApi,
                                              std::weak_ptr<AbstractGEModelManager> models = {})
        : serverApi_(std::move(serverApi)), models_(std::move(models)) {}
    void beginLoadData(const ModelFilters& wanted, Action<Value> answer) override;

    // Reads boards through such a driver.
    static std::shared_ptr<AbstractModelProvider> createServerSelectorModelProvider(
        std::shared_ptr<IIngameModelProviderServerApi> serverApi,
        std::weak_ptr<AbstractGEModelManager> models = {});

private:
    std::shared_ptr<GEModel> ownerOf(const Value& filter) const;

    const std::shared_ptr<IIngameModelProviderServerApi> serverApi_;
    const std::weak_ptr<AbstractGEModelManager> models_;
};

}
