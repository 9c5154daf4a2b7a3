#include "live/events/episodes/HalloweenEvent.h"

#include "core/steplets/DateTimeProvider.h"

namespace game {

using std::chrono::minutes;

DESCRIBE(HalloweenEvent) { d.base<EpisodesEvent>(); }

DateTime HalloweenEvent::openingOf(int) const {
    return DateTimeProvider::now() + minutes(getParameters().getInt("coolDownDuration", 240));
}

std::optional<DateTime> HalloweenEvent::endOf(DateTime opened) const {
    return opened + minutes(getParameters().getInt("episodeDuration", 1440));
}

}
