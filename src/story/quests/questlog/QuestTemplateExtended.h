// A row of the list of tasks. What it shows depends on how far its quest has come.
#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "story/quests/questlog/CustomQuestInfo.h"

namespace game {

class QuestTemplateExtended : public Scriptlet {
public:
    Ref<Image> questImage;
    Ref<SceneNode> payableCard, openCard, doneCard; // one of them lies below it
    Ref<Label> heading, about, starsLabel;
    Ref<SceneNode> open, building,
        done; // what is seen of one that can be done, that is being built, that is over
    Ref<SceneNode> stars, starObject;      // the price; where the star lands
    Ref<Button> abandonButton, poorButton; // does it; the same for who lacks a star
    Ref<Button> rushButton, gotoButton;    // finishes its build now; leads to what is ready
    Ref<Image> buildBar, subProgressBar;
    Ref<Label> time;

    Event<Ref<QuestTemplateExtended>> doItClicked, rushClicked, gotoClicked;

    void show(const CustomQuestInfo& info, bool canBePaid);
    const CustomQuestInfo& info() const { return info_; }
    void applyDisappearAnimation(); // then it is inactive
    void applyButtonAnimation(Action<> onEnd);

    void onCreate() override;
    void onFrame() override;
    static void describe(Describe<QuestTemplateExtended>&);

private:
    void showBuild();

    CustomQuestInfo info_;
};

}
