// Whether a level still counts. Those of a live event do until it is over; whoever has such levels registers this. For one
// that doesn't count any more nothing is sold.
#pragma once

#include "core/registry/ComponentProvider.h"
#include "models/catalogue/LvlModel.h"

namespace game {

class ILevelTime {
public:
    virtual ~ILevelTime() = default;

    static bool isOver(const LvlModel& level) {
        auto time = D::i<ILevelTime>();
        return time && time->hasRunOut(level);
    }

protected:
    virtual bool hasRunOut(const LvlModel& level) const = 0;
};

}
