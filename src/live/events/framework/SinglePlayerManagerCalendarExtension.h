// Begins what the calendar says, one event of each group at a time.
#pragma once

#include "live/events/framework/SinglePlayerManagerExtension.h"

namespace game {

class SinglePlayerManagerCalendarExtension : public SinglePlayerManagerExtension {
public:
    void tryActivateEvents() override;
    static void describe(Describe<SinglePlayerManagerCalendarExtension>&);
};

}
