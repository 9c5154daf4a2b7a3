#include "live/events/episodes/HalloweenEvent.h"

#include "core/steplets/DateTimeProvider.h"

namespace game {

using std::chrono::minutes;

DESCRIBE(HalloweenEvent) { d.base<EpisodesEvent>(); }

DateTime HalloweenEvent::openingOf(int) const {
    return DateTimeProvider::now() + minutes(runParameters().getInt("coolDownDuration", 240));
}

std::optional<DateTime> HalloweenEvent::endOf(DateTime opened) const {
    return opened + minutes(runParameters().getInt("episodeDuration", 1440));
}

}
