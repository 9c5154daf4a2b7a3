/*
 * Sets the times of the episodes in minutes: a pause of 240 by default, counted from now, and an
 * episode of 1440, a day, counted from its opening.
 */
#include "live/events/episodes/HalloweenEvent.h"

#include "core/steplets/DateTimeProvider.h"

namespace game {

using std::chrono::minutes;

DESCRIBE(HalloweenEvent) { d.base<EpisodesEvent>(); }

DateTime HalloweenEvent::openingOf(int) const {
    return DateTimeProvider::now() +
           minutes(GameParametersCollection(progress_).getInt("coolDownDuration", 240));
}

std::optional<DateTime> HalloweenEvent::endOf(DateTime opened) const {
    return opened + minutes(GameParametersCollection(progress_).getInt("episodeDuration", 1440));
}

}
