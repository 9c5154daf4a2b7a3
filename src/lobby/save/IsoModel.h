// A named thing or person of the island, as a game entity: what the player has made of it is in its IsoModelUserData.
#pragma once

#include "data/entities/GEModel.h"

namespace game {

class IsoModelUserData;

class IsoModel : public GEModel {
public:
    static constexpr const char *isoAlive = "iso_alive", *isoStatic = "iso_static",
                                *isoTransparent = "iso_transparent",
                                *compositeIsoStatic = "composite_iso_static",
                                *backgroundObject = "background_object",
                                *animSaveableIsoAlive = "anim_saveable_iso_alive";

    explicit IsoModel(int id = 0, std::string name = {}, std::string type = isoStatic)
        : GEModel(id, std::move(name)), type(std::move(type)) {}

    std::string type; // one of these

    std::shared_ptr<IsoModelUserData> isoUserData() const; // null until the player's data was loaded

    static void describe(Describe<IsoModel>&);
};

}
