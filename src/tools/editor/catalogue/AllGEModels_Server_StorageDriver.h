// The whole catalogue as an editor's server has it, without the boards. When the server says nothing for 10 s, there is no data.
#pragma once

#include "data/providers/AbstractModelProviderStorageDriver.h"
#include "tools/editor/server/IServerAPI.h"

namespace game::editor {

class AllGEModels_Server_StorageDriver : public AbstractModelProviderStorageDriver {
public:
    explicit AllGEModels_Server_StorageDriver(std::shared_ptr<IServerAPI> serverApi)
        : serverApi_(std::move(serverApi)) {}

    void beginLoadData(const ModelFilters&, Action<Value> answer) override {
        serverApi_->loadAllModels(
            [answer](const std::string& text, const std::shared_ptr<IServerError>& error) {
                answer(error ? Value() : Value(text));
            });
    }

private:
    const std::shared_ptr<IServerAPI> serverApi_;
};

}
