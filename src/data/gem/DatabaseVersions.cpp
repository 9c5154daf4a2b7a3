#include "data/gem/DatabaseVersions.h"

namespace game {

DESCRIBE(DatabaseVersions) {
    d.base<Assetlet>();
    d.field("GemsVersion", &DatabaseVersions::gemsVersion);
    d.field("AdaptivityLvlsVersion", &DatabaseVersions::adaptivityLvlsVersion);
    d.field("OffersVersion", &DatabaseVersions::offersVersion);
}

}
