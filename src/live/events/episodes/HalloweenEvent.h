// Five pumpkins on the pier. Each can be lit for some time, and stays dark after it; the next one follows a full one after a
// pause, one that was missed at once.
//
//   "halloween": {"episodeDuration": 2880, "coolDownDuration": 240}       minutes
#pragma once

#include "live/events/episodes/EpisodesEvent.h"

namespace game {

class HalloweenEvent : public EpisodesEvent {
public:
    static void describe(Describe<HalloweenEvent>&);

protected:
    DateTime openingOf(int episode) const override;
    std::optional<DateTime> endOf(DateTime opened) const override;
};

}
