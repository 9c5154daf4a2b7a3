// An endpoint of the game server. IServerApiManager finds each by its class or interface.
#pragma once

namespace game {

class IServerApi {
public:
    virtual ~IServerApi() = default;
};

}
