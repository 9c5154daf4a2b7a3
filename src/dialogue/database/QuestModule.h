// Brings quests and conversations of the story, and what joins them, among the game's entities.
#pragma once

#include "data/gem/GEModule.h"

namespace game {

class QuestModule : public GEModule {
public:
    Types modelTypes() const override;
    std::shared_ptr<AbstractModelProvider> createModelProvider() const override;
    void linkModels(const AbstractGEModelManager& manager) const override;
    static void describe(Describe<QuestModule>&);
};

}
