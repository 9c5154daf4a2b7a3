// Finds names, and changes what it finds in them.
#pragma once

#include "core/game.h"

namespace game {

class INameWorker {
public:
    virtual ~INameWorker() = default;
    virtual bool isWantedName(const std::string& name) const = 0;
    // The first `count` places; -1: all.
    virtual std::string replace(const std::string& name, const std::string& replacer,
                                int count = -1) const = 0;
};

}
