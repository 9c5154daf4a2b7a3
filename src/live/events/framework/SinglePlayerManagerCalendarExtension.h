#pragma once

#include "live/events/framework/SinglePlayerManagerExtension.h"

namespace game {

// Begins what the calendar says, one event of each group at a time.
class SinglePlayerManagerCalendarExtension : public SinglePlayerManagerExtension {
public:
    void tryActivateEvents() override;
    static void describe(Describe<SinglePlayerManagerCalendarExtension>&);
};

}
