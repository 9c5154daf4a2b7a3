// Small values that belong to the player and go with them to other devices. Before the player's data is loaded they
// can't be relied on: isReady tells.
#pragma once

#include "core/game.h"
#include "engine/base/Event.h"

namespace game {

class IPersistentPrefs {
public:
    virtual ~IPersistentPrefs() = default;
    virtual bool isReady() const = 0;
    virtual Event<>& ready() = 0;
    virtual int getInt(const std::string& name, int fallback) const = 0;
    virtual std::string getString(const std::string& name, const std::string& fallback) const = 0;
    virtual void setInt(const std::string& name, int value) = 0;
    virtual void setString(const std::string& name, const std::string& value) = 0;

    // A sum to which all devices of the player add, also without a network: none replaces what another one has added.
    virtual int getSum(const std::string& name) const = 0;
    virtual void addToSum(const std::string& name, int amount) = 0;
};

}
