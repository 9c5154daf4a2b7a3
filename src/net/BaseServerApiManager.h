// Holds the endpoints of the game server; IServerApiManager finds them.
#pragma once

#include "core/ports/IServerApiManager.h"

namespace game {

class BaseServerApiManager : public IServerApiManager {
public:
    void registrateServerApi(std::shared_ptr<IServerApi> serverApi) {
        serverApis_.push_back(std::move(serverApi));
    }

protected:
    const std::vector<std::shared_ptr<IServerApi>>& serverApis() const override { return serverApis_; }

private:
    std::vector<std::shared_ptr<IServerApi>> serverApis_;
};

}
