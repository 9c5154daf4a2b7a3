// Seasons, episodes, levels and selectors as the game server and level packs write them: ids of what isn't there are left
// out, and a board stands within its level or selector, as a text.
#pragma once

#include "data/json/GEModelJsonModelProviderStrategy.h"

namespace game {

class GEModel_Server_ModelProviderStrategy : public GEModelJsonModelProviderStrategy {
public:
    // Throws when the board can't be read.
    std::shared_ptr<BaseModel> parseJson(const JSONNode& modelJson, const Type& modelType,
                                         const Value& arg = {}) const override;
    JSONNode convertModelInJson(const BaseModel& model) const override;
};

}
