/*
 * Describes the provider with nothing beyond what its base has.
 */
#include "goods/spare/DisabledAdsProvider.h"

namespace game {

DESCRIBE(DisabledAdsProvider) { d.base<BaseAdvertisementProvider>(); }

}
