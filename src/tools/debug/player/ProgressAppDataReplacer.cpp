/*
 * Loads the save whose name the pref holds, then drops the pref, so that it is loaded once.
 */
#include "tools/debug/player/ProgressAppDataReplacer.h"

#include "tools/debug/player/AppDataProcessor.h"

namespace game {

void ProgressAppDataReplacer::replace() {
    if (!Prefs::has(key)) return;
    AppDataProcessor(additionalStringKeys).load(Prefs::getText(key));
    Prefs::remove(key);
    Prefs::saveNow();
}

}
