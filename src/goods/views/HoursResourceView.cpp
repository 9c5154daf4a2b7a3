/*
 * Writes amounts from one day to two days as whole hours and leaves all others to the base class.
 */
#include "goods/views/HoursResourceView.h"

#include "core/i18n/Localization.h"
#include "core/steplets/TimeUtils.h"
#include "engine/base/Text.h"

namespace game {

DESCRIBE(HoursResourceView) { d.base<VexelUIInfiniteResourceView>(); }

std::string HoursResourceView::getAmountStr(float amount) const {
    long seconds = std::lrint(amount);
    // Both ends count as hours: 86400 seconds give 24 and 172800 give 48. A begun hour is dropped,
    // so 91000 gives 25.
    if (seconds < TimeUtils::daySeconds || seconds > 2 * TimeUtils::daySeconds)
        return VexelUIInfiniteResourceView::getAmountStr(amount);
    return Text::format(shownTemplate(), seconds / TimeUtils::hourSeconds,
                        Localization::get(hoursLocalizationKey));
}

}
