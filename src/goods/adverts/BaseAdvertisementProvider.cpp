/*
 * Starts a provider on the first initialize() and ignores later calls.
 */
#include "goods/adverts/BaseAdvertisementProvider.h"

namespace game {

DESCRIBE(BaseAdvertisementProvider) { d.base<Scriptlet>(); }

void BaseAdvertisementProvider::initialize() {
    if (!std::exchange(initialized_, true)) doInitialize();
}

}
