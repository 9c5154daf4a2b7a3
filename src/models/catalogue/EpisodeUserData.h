// Whether the player has opened an episode.
#pragma once

#include "data/userdata/GEUserData.h"

namespace game {

class EpisodeUserData : public GEUserData {
public:
    using GEUserData::GEUserData;

    bool IsOpened() const; // and all before it
    UDModifications CreateModificationsOnUnlocking() const;

    static void describe(Describe<EpisodeUserData>&);

private:
    GEUDFieldNumeric IsOpenedField{*this, "is_opened", 0, SyncStrategy::Max};
};

}
