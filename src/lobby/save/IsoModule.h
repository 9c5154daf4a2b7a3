// Brings the things and people of the island among the game's entities.
#pragma once

#include "data/gem/GEModule.h"

namespace game {

class IsoModule : public GEModule {
public:
    Types modelTypes() const override;
    std::shared_ptr<AbstractModelProvider> createModelProvider() const override;
    static void describe(Describe<IsoModule>&);
};

}
