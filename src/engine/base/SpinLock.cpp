/*
 * Gives the processor away between two tries for the lock.
 */
#include "engine/base/SpinLock.h"

#include <thread>

namespace engine {

void SpinLock::letOthersRun() { std::this_thread::yield(); }

}
