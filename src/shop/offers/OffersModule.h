// Brings the offers of the chain among the game's entities.
#pragma once

#include "data/gem/GEModule.h"

namespace game {

class OffersModule : public GEModule {
public:
    Types modelTypes() const override;
    std::shared_ptr<AbstractModelProvider> createModelProvider() const override;
    void linkModels(const AbstractGEModelManager& manager) const override;
    static void describe(Describe<OffersModule>&);
};

}
