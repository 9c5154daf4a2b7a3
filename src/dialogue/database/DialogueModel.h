// The base of the story's game entities: quests, conversations, and what joins them.
#pragma once

#include "data/entities/GEModel.h"

namespace game {

class DialogueModel : public GEModel {
public:
    explicit DialogueModel(int id = 0, std::string name = {}) : GEModel(id, std::move(name)) {}

    virtual bool areValuesEqual(const DialogueModel& other) const;

    static void describe(Describe<DialogueModel>&);
};

}
