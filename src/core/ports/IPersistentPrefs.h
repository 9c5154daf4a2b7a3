// Small values that belong to the player and go with them to other devices. Before the player's data is loaded they
// can't be relied on: IsReady tells.
#pragma once

#include "core/game.h"
#include "engine/base/Event.h"

namespace game {

class IPersistentPrefs {
public:
    virtual ~IPersistentPrefs() = default;
    virtual bool IsReady() const = 0;
    virtual Event<>& Ready() = 0;
    virtual int GetInt(const std::string& name, int fallback) const = 0;
    virtual std::string GetString(const std::string& name, const std::string& fallback) const = 0;
    virtual void SetInt(const std::string& name, int value) = 0;
    virtual void SetString(const std::string& name, const std::string& value) = 0;
};

}
