// The endpoints of the game server.
#pragma once

#include "core/log/DebugConsole.h"
#include "core/ports/IServerApi.h"
#include "core/registry/ComponentProvider.h"
#include "engine/base/TypeName.h"

namespace game {

class IServerApiManager {
public:
    virtual ~IServerApiManager() = default;

    // The first one of this class or interface, or null. A required one that is missing is logged.
    template<std::derived_from<IServerApi> T> std::shared_ptr<T> getServerApi(bool required = false) const {
        for (auto& api : serverApis())
            if (auto found = std::dynamic_pointer_cast<T>(api)) return found;
        if (required)
            DebugConsole::log("can not find " + typeName(typeid(T)) + " server api", LogType::Warning);
        return nullptr;
    }

protected:
    // In order of registration.
    virtual const std::vector<std::shared_ptr<IServerApi>>& serverApis() const = 0;
};

// Null without a game server, too.
template<std::derived_from<IServerApi> T> std::shared_ptr<T> serverApi(bool required = false) {
    auto servers = D::i<IServerApiManager>();
    return servers ? servers->getServerApi<T>(required) : nullptr;
}

}
