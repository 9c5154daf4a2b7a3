// Six boots on a palm. The second one opens at the first noon after the feast began for this player, each later one a day
// after the one before.
#pragma once

#include "live/events/episodes/EpisodesEvent.h"

namespace game {

class ChristmasEvent : public EpisodesEvent {
public:
    static void describe(Describe<ChristmasEvent>&);

protected:
    DateTime openingOf(int episode) const override;
    std::optional<DateTime> endOf(DateTime) const override { return {}; }
};

}
