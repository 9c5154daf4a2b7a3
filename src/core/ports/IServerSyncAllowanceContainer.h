// Says whether the player's data may change now by what other devices sent. Asked every frame while such changes
// wait. Without this service they may.
#pragma once

namespace game {

class IServerSyncAllowanceContainer {
public:
    virtual ~IServerSyncAllowanceContainer() = default;
    virtual bool isServerSyncAllowed() const = 0;
    // Whether the values of the game may change, too: nothing is open or being said that shows them.
    virtual bool isParametersUpdateAllowed() const = 0;
};

}
