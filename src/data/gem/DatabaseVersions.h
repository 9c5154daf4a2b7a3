// The versions of the shipped data: sums, by the packer. Another one makes the game replace its copy.
#pragma once

#include "core/registry/SingletonAssetlet.h"

namespace game {

class DatabaseVersions : public SingletonAssetlet<DatabaseVersions> {
public:
    int gemsVersion = 1; // of the static entities
    int adaptivityLvlsVersion = 1;
    int offersVersion = 1;

    static void describe(Describe<DatabaseVersions>&);
};

}
