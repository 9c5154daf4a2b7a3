#include "engine/base/Guard.h"

#include "engine/base/Error.h"

namespace engine {

void reportException() noexcept {
    try {
        throw;
    } catch (const Error& error) {
        std::fprintf(stderr, "%s\n%s", error.what(), error.stack().c_str());
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
    } catch (...) {
        std::fprintf(stderr, "unknown exception\n");
    }
}

}
