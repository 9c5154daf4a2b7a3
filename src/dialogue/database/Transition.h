// Leads from a quest to one that may begin after it.
#pragma once

#include "dialogue/database/DialogueModel.h"

namespace game {

class QuestModel;

class Transition : public DialogueModel {
public:
    static constexpr const char *srcName = "src", *dstName = "dst";

    using DialogueModel::DialogueModel;
    std::string src, dst;
    std::weak_ptr<QuestModel> sourceQuest, destinationQuest; // once all are there

    bool areValuesEqual(const DialogueModel& other) const override;
    static void describe(Describe<Transition>&);
};

}
