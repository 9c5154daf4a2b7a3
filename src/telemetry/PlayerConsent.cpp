/*
 * Answers whether the player agreed, from the stored answer or the reports folder of this run, and
 * raises changed only when the answer flips.
 */
#include "telemetry/PlayerConsent.h"

#include "core/registry/ComponentProvider.h"
#include "engine/device/Prefs.h"
#include "telemetry/ReportsFolder.h"

namespace game {

DESCRIBE(PlayerConsent) { d.implements<IStartService>().creates<IStartService>(); }

void PlayerConsent::make() { ComponentProvider::registerComponent<IPlayerConsent>(shared_from_this()); }

bool PlayerConsent::isGiven() const {
    return !ReportsFolder::path.empty() || Prefs::getInt(prefKey, -1) == 1;
}

void PlayerConsent::give() {
    if (isGiven()) return;
    Prefs::setInt(prefKey, 1);
    Prefs::save();
    changed.raise(true);
}

void PlayerConsent::withdraw() {
    if (!isGiven()) return;
    // The folder goes too, since isGiven() stays true while its path is set.
    ReportsFolder::path.clear();
    Prefs::remove(prefKey);
    Prefs::save();
    changed.raise(false);
}

}
