// Blocks that generator cells drop first, in a fixed order.
#pragma once

#include "core/json/JSONNode.h"

namespace game {

struct GenerationQueueSettingsModel {
    static constexpr int unknownRow = -1;

    std::vector<std::string> views;
    int column = 0, row = 0; // of the generator cell, in the whole grid
    int repeat = 0;          // below 0: for ever
    bool show = false;       // the generator shows what comes

    friend bool operator==(const GenerationQueueSettingsModel&,
                           const GenerationQueueSettingsModel&) = default;
};

class GenerationQueuesModel {
public:
    std::vector<GenerationQueueSettingsModel> elements;

    GenerationQueuesModel() = default;
    explicit GenerationQueuesModel(const JSONNode& json);
    JSONArray toJson() const; // without those that queue nothing

    const GenerationQueueSettingsModel* getGenerationQueueSettings(int column, int row) const;
    // Replaces the one at its place.
    void setGenerationQueueSettings(const GenerationQueueSettingsModel& newSettings);

    // Older levels don't say the row: it is that of the highest generator cell.
    void fix(const class InGameModel& inGameModel);
};

}
