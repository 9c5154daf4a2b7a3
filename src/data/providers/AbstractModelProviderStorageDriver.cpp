/*
 * Refuses to save for drivers that don't override it, logging an error and answering false at
 * once.
 */
#include "data/providers/AbstractModelProviderStorageDriver.h"

#include "core/log/DebugConsole.h"

namespace game {

void AbstractModelProviderStorageDriver::beginSaveData(const Value&, Action<bool> answer) {
    DebugConsole::log("these models are only read", LogType::Error);
    answer(false);
}

}
