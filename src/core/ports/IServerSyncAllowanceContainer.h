// Says whether the player's data may change now by what other devices sent. Asked every frame while such changes
// wait. Without this service they may.
#pragma once

namespace game {

class IServerSyncAllowanceContainer {
public:
    virtual ~IServerSyncAllowanceContainer() = default;
    virtual bool isServerSyncAllowed() const = 0;
};

}
