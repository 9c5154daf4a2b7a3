// The named things and people of the island, by place. The packer writes it from the scenes that have any.
#pragma once

#include "core/registry/SingletonAssetlet.h"
#include "lobby/save/IsoModel.h"

namespace game {

class IsoObjectsModelCollection : public Assetlet {
public:
    struct Entry {
        std::string name, type = IsoModel::isoStatic;
        static void describe(Describe<Entry>&);
    };
    struct LocationModelCollection {
        std::string locationName;
        std::vector<Entry> models;
        static void describe(Describe<LocationModelCollection>&);
    };
    std::vector<LocationModelCollection> locationCollections;

    static Ref<IsoObjectsModelCollection> mainInstance(); // an empty one when the content has none

    // New ones, and the two that only keep texts of the story.
    std::vector<std::shared_ptr<IsoModel>> getIsoModels() const;

    static void describe(Describe<IsoObjectsModelCollection>&);
};

}
