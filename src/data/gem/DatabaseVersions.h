// The versions of the shipped data. A higher one makes the game replace its copy of the older data.
#pragma once

#include "core/registry/SingletonAssetlet.h"

namespace game {

class DatabaseVersions : public SingletonAssetlet<DatabaseVersions> {
public:
    int GemsVersion = 1; // of the static entities
    int AdaptivityLvlsVersion = 1;
    int OffersVersion = 1;

    static void describe(Describe<DatabaseVersions>&);
};

}
