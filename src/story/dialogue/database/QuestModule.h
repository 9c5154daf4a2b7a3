#pragma once

#include "data/gem/GEModule.h"

namespace game {

// Brings the quests of the story among the game's entities.
class QuestModule : public GEModule {
public:
    Types modelTypes() const override;
    std::shared_ptr<AbstractModelProvider> createModelProvider() const override;
    static void describe(Describe<QuestModule>&);
};

}
