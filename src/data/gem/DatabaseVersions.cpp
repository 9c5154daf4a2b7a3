#include "data/gem/DatabaseVersions.h"

namespace game {

DESCRIBE(DatabaseVersions) {
    d.base<Assetlet>();
    d.field("GemsVersion", &DatabaseVersions::GemsVersion);
    d.field("AdaptivityLvlsVersion", &DatabaseVersions::AdaptivityLvlsVersion);
    d.field("OffersVersion", &DatabaseVersions::OffersVersion);
}

}
