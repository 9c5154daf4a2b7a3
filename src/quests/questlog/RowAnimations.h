// Effects of single rows of the list of tasks; their node is the row's.
#pragma once

#include "quests/questlog/QuestLogAnimation.h"
#include "quests/questlog/QuestLogOnQuestHint.h"
#include "quests/questlog/QuestLogProgressView.h"

namespace game {

class HideTemplateQuestLogAnimation : public QuestLogAnimation {
public:
    void startAnimation(Ref<SceneNode> row) override;
    static void describe(Describe<HideTemplateQuestLogAnimation>&);
};

// The day's bar fills by what the row's quest adds.
class ProgressViewQuestLogAnimation : public QuestLogAnimation {
public:
    Ref<QuestLogProgressView> progressBar;

    void startAnimation(Ref<SceneNode> row) override;
    static void describe(Describe<ProgressViewQuestLogAnimation>&);

private:
    Steplet fill();
};

// The first lesson. It ends when the player has pressed the row's button.
class HintQuestLogAnimation : public QuestLogAnimation {
public:
    Ref<QuestLogOnQuestHint> hint;

    void startAnimation(Ref<SceneNode> row) override;
    static void describe(Describe<HintQuestLogAnimation>&);
};

}
