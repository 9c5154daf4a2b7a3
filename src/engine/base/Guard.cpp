/*
 * Rethrows the current exception to learn its type, so it must be called inside a catch block.
 */
#include "engine/base/Guard.h"

#include "engine/base/Log.h"

namespace engine {

void reportException() noexcept {
    try {
        throw;
    } catch (const std::exception& error) {
        Log::exception(error);
    } catch (...) {
        Log::write(Log::Level::Exception, "something that is no std::exception was thrown");
    }
}

}
