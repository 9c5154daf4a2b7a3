// What must hold before something of the story may happen.
#pragma once

#include "core/json/JSONNode.h"
#include "dialogue/QuestState.h"
#include "engine/scene/SceneNode.h"

namespace game {

// The quest is in one of these states; without a name it always holds.
struct QuestCondition {
    std::string questName = {};
    int questState = 0; // of QuestState, any number of them

    bool isTrue() const;
    static void describe(Describe<QuestCondition>&);
};

struct Condition {
    std::vector<std::string> luaConditions = {};
    std::vector<QuestCondition> questConditions = {};
    std::vector<std::string> acceptedTags = {}; // of who sets it off, if there is somebody
    std::vector<Ref<SceneNode>> acceptedSceneNodes = {};

    bool isTrue(Ref<SceneNode> interactor = {}) const;

    // How entities store it: the Lua conditions alone. An empty text leaves them as they are.
    JSONNode toJson() const;
    void parseJson(const std::string& text);
    static void describe(Describe<Condition>&);
};

}
