// The list of tasks: pays for them, leads to what is being built, and plays off those that are over. Then their bar fills,
// their rewards come one after the other, and the next quests may speak.
//
// All of it runs in real time: the game's stands as long as the list is open.
#pragma once

#include "engine/base/Lock.h"
#include "engine/ui/Layout.h"
#include "quests/questlog/CollectableLifesQuestLogController.h"
#include "quests/questlog/QuestLogAnimationController.h"
#include "quests/questlog/QuestTemplateExtended.h"

namespace game {

class Popup;

class UIQuestLogWindowExtended : public Scriptlet {
public:
    static constexpr const char *hintPref = "QuestLogWindowHint", *lackStarsPopup = "notEnoughStarsPopup";

    Ref<Popup> popup;
    Ref<SceneNode> questTemplate, adsQuest; // blueprints of rows; the second one comes last
    Ref<UiRect> panel;                      // as high as its rows, if there is room for them
    Ref<LayoutGroup> layoutGroup;
    Ref<SceneNode> playLevelsDescription, storyIsOverDescription; // in place of rows
    Ref<QuestLogAnimationController> animationController; // "StarFly", "Progress", "HideTemplate", "hint"
    Ref<CollectableLifesQuestLogController> collectableLifes;

    const std::vector<Ref<QuestTemplateExtended>>& questObjects() const { return questObjects_; }
    // As long as a token lives, the list stays open and its buttons do nothing. A touch while it clears itself of what is done
    // counts right after it.
    [[nodiscard]] Lock lock() { return locks_.lock(); }
    bool isDoingSomething() const { return locks_.isLocked(); }
    Steplet collapseQuests(); // the rows that are left move up

    void onPopupAppeared();

    void onStart() override;
    static void describe(Describe<UIQuestLogWindowExtended>&);

private:
    using Row = Ref<QuestTemplateExtended>;

    using Deed = void (UIQuestLogWindowExtended::*)(const Row&);

    bool isFreeFor(Deed deed, const Row& row);
    bool isEmpty() const { return questObjects_.empty() && collectableLifes->currentTemplates().empty(); }
    void showQuests();
    void addRow(const CustomQuestInfo& info);
    void fitPanel(bool isAnimated);
    void onAdsRowChanged();
    void makeQuest(const Row& row);
    void playLevel(const Row& row); // for the star that is missing
    Steplet finishMaking(Row row);
    void rush(const Row& row);
    void followRush(Ref<Popup> closed);
    void goTo(const Row& row);
    Steplet abandonSuccessQuests(std::vector<Row> rows);
    Steplet giveRewards();
    void teach();
    Steplet showHint(Row row);
    Steplet animate(const char* name, const std::vector<Row>& rows);
    void close();

    std::vector<Row> questObjects_;
    Ref<SceneNode> adsRow_;
    Row rushed_; // whose build the player has been asked about
    Lockable locks_;
    std::function<void()> wish_; // what was touched meanwhile
    bool isClearing_ = false;
};

}
