/*
 * Describes DisabledAdsProvider to the scene, with no fields beyond its base.
 */
#include "goods/adverts/DisabledAdsProvider.h"

namespace game {

DESCRIBE(DisabledAdsProvider) { d.base<BaseAdvertisementProvider>(); }

}
