/*
 * Stores the time of the first start in the device's prefs; every later start finds the key and
 * leaves the stored value as it is.
 */
#include "app/startup/InstallDate.h"

#include "core/steplets/DateTimeProvider.h"
#include "engine/base/Describe.h"
#include "engine/base/Text.h"
#include "engine/device/Prefs.h"

namespace game {

DESCRIBE(InstallDate) { d.implements<IStartService>().creates<IStartService>(); }

void InstallDate::make() {
    constexpr const char* key = "InstallDate"; // milliseconds since 1970, as text
    if (Prefs::has(key)) return;
    Prefs::setText(key, Text::toText(int64_t(DateTimeProvider::now().time_since_epoch().count())));
    Prefs::save();
}

}
