#pragma once

#include "dialogue/QuestScene.h"

namespace game {

// Leads to the scene in which a quest happens. As long as nobody is registered, all happen in the present one.
class IQuestSceneManager {
public:
    virtual ~IQuestSceneManager() = default;

    virtual bool isThisCurrentScene(QuestScene scene) const = 0;
    virtual void loadScene(QuestScene scene) = 0;
};

}
