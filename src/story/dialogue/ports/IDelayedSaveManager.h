// Holds back all changes of the player's data while a conversation runs, so that a kill in its middle leaves everything as
// it was before. With the last release they are written in one save.
#pragma once

#include "data/entities/UDModification.h"
#include "engine/base/Lock.h"
#include "engine/base/Value.h"

namespace game {

class IDelayedSaveManager {
public:
    virtual ~IDelayedSaveManager() = default;

    [[nodiscard]] virtual Lock lockSaves() = 0;
    virtual void cancelRequests() = 0; // a conversation that was broken off: as if it had not been

    virtual int currentBalance() const = 0; // the player's gold, as if all had been written
    // Gives or takes gold. False when there is too little.
    virtual bool requestGold(int change) = 0;
    virtual void requestAddModifications(const UDModifications& modifications) = 0;
    virtual void requestLuaVariableChange(const std::string& name, const Value& value) = 0;
};

}
