// A quest as the list of tasks shows it. One that consists of parts has its own texts, and the state and the price of the
// first part that isn't over.
#pragma once

#include "core/game.h"
#include "dialogue/QuestScene.h"
#include "dialogue/QuestState.h"
#include "engine/base/Ref.h"

namespace engine {
class Sprite;
}

namespace game {

class QuestModel;

struct CustomQuestInfo {
    std::string name; // of the quest, or of that part
    std::string title, about, picture;
    QuestState questState = QuestState::Unassigned;
    int sortingNum = 0, requiredStars = 0;
    std::string waitTarget; // the thing that is being built
    QuestScene questScene = QuestScene::mainLobby;
    std::optional<float> subQuestsProgress; // 0 to 1

    static CustomQuestInfo of(const QuestModel& quest);
    Ref<Sprite> loadPicture() const;                      // one with letters is another one in Russian
    bool comesBefore(const CustomQuestInfo& other) const; // in the list
};

}
