/*
 * Stores today's date as the first day, once the data is loaded or a new progress begins, unless
 * the progress has one already.
 */
#include "social/profile/FirstDay.h"

#include "core/ports/IPersistentPrefs.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/DateTimeProvider.h"
#include "social/profile/PlayerFigures.h"

namespace game {

DESCRIBE(FirstDay) { d.implements<IStartService>().creates<IStartService>(); }

void FirstDay::onDataLoaded() {
    auto prefs = D::i<IPersistentPrefs>();
    // A date that is there is kept, however often this runs. PlayerFigures::count() parses this
    // text again.
    if (prefs->getString(PlayerFigures::firstDayPref, "").empty())
        prefs->setString(PlayerFigures::firstDayPref, toText(DateTimeProvider::now(), "yyyy-MM-dd"));
}

}
