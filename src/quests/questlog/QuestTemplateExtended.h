// A row of the list of tasks. What it shows depends on how far its quest has come.
#pragma once

#include "engine/ui/Image.h"
#include "lobby/objects/AbstractIsoStaticObject.h"
#include "quests/questlog/CustomQuestInfo.h"
#include "quests/questlog/QuestTemplate.h"

namespace game {

class QuestTemplateExtended : public QuestTemplate {
public:
    Ref<Image> questImage;
    Ref<SceneNode> payableCard, openCard, doneCard; // one of them lies below it
    Ref<Label> about, starsLabel;
    Ref<SceneNode> open, building,
        done; // what is seen of one that can be done, that is being built, that is over
    Ref<SceneNode> stars, starObject; // the price; where the star lands
    // In place of the other one for who lacks a star: plays the next level, if there is one.
    Ref<Button> poorButton;
    Ref<Button> rushButton, gotoButton; // finishes its build now; leads to what is ready
    Ref<Image> buildBar, subProgressBar;
    Ref<Label> time;
    bool useSelfBlackOut = false; // the island goes dark for a moment once the task is paid

    Event<Ref<QuestTemplateExtended>> doItClicked, playClicked, rushClicked, gotoClicked;

    void show(const CustomQuestInfo& info, bool canBePaid);
    const CustomQuestInfo& info() const { return info_; }
    bool canBeRushed() const { return waitTarget_ && waitTarget_->canBeRushed(); }
    void applyButtonAnimation(Action<> onEnd);

    void onCreate() override;
    void onFrame() override;
    static void describe(Describe<QuestTemplateExtended>&);

private:
    void showBuild();

    CustomQuestInfo info_;
    Ref<AbstractIsoStaticObject> waitTarget_; // that is being built
};

}
