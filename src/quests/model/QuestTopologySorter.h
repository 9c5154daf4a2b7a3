// Orders the quests of the story: each one comes after all that it leads to. Read from the end, it is the order in which
// they can be played. Circles are cut, with a warning.
#pragma once

#include "dialogue/database/DialogueDatabase.h"

namespace game {

class QuestTopologySorter {
public:
    using Quest = std::shared_ptr<QuestModel>;

    explicit QuestTopologySorter(const parlivo::DialogueDatabase& database);

    const std::vector<Quest>& black() const { return black_; }

private:
    void visit(const Quest& quest);

    std::vector<Quest> black_;
    std::set<Quest> onTheWay_, visited_;
};

}
