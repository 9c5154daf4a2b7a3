// Whether the player has opened an episode.
#pragma once

#include "data/entities/GEUserData.h"

namespace game {

class EpisodeUserData : public GEUserData {
public:
    using GEUserData::GEUserData;

    bool isOpened() const; // and all before it
    UDModifications createModificationsOnUnlocking() const;

    static void describe(Describe<EpisodeUserData>&);

private:
    GEUDFieldNumeric isOpenedField{*this, "is_opened", 0, SyncStrategy::Max};
};

}
