// Blocks that generator cells drop first, in a fixed order.
#pragma once

#include "core/json/JSONNode.h"

namespace game {

struct GenerationQueueSettingsModel {
    static constexpr int UNKNOWN_ROW = -1;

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
    JSONArray ToJson() const; // without those that queue nothing

    const GenerationQueueSettingsModel* GetGenerationQueueSettings(int column, int row) const;
    void SetGenerationQueueSettings(
        const GenerationQueueSettingsModel& newSettings); // replaces the one at its place

    // Older levels don't say the row: it is that of the highest generator cell.
    void Fix(const class InGameModel& inGameModel);
};

}
