#include "live/events/episodes/ChristmasEvent.h"

#include "core/steplets/DateTimeProvider.h"

namespace game {

using namespace std::chrono;

DESCRIBE(ChristmasEvent) { d.base<EpisodesEvent>(); }

DateTime ChristmasEvent::openingOf(int episode) const {
    DateTime noon = floor<days>(eventStartDateTime()) + hours(12);
    if (eventStartDateTime() >= noon) noon += days(1);
    return std::min(noon + days(episode - 1),
                    DateTimeProvider::now() + days(1)); // also where the clock was ahead
}

}
