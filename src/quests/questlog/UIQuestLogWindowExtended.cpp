/*
 * Builds the list of quests, sizes the panel to it and carries out what the rows' buttons ask for.
 * Longer sequences are steplets that hold a lock while they run, and the popup refuses to close in
 * that time, so each lets go of it before it closes the window or starts a deed. On start, quests
 * that are over are cleared away first: their rows play out, the rewards are given, and the window
 * closes if nothing is left. A press made during the clearing is kept and carried out after it. A
 * rushed build is remembered until its popup has gone, and then leads to the finished site.
 */
#include "quests/questlog/UIQuestLogWindowExtended.h"

#include "core/log/DebugConsole.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "data/prefs/PersistentPrefsManager.h"
#include "data/userdata/DelayedChanges.h"
#include "dialogue/database/QuestModel.h"
#include "engine/motion/Tween.h"
#include "engine/ui/CanvasGroup.h"
#include "goods/claims/PlayerWallet.h"
#include "lobby/camera/CameraController.h"
#include "lobby/objects/IsoFieldController.h"
#include "lobby/ports/IPlayButton.h"
#include "quests/model/QuestController.h"
#include "quests/model/QuestRewardUtility.h"
#include "quests/model/QuestSceneManager.h"
#include "quests/model/StoryDay.h"
#include "quests/questlog/AdsQuestTemplate.h"
#include "quests/questlog/AfterStory.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(UIQuestLogWindowExtended) {
    using T = UIQuestLogWindowExtended;
    d.base<Scriptlet>();
    d.field("popup", &T::popup);
    d.field("questTemplate", &T::questTemplate);
    d.field("adsQuest", &T::adsQuest);
    d.field("panel", &T::panel);
    d.field("layoutGroup", &T::layoutGroup);
    d.field("playLevelsDescription", &T::playLevelsDescription);
    d.field("storyIsOverDescription", &T::storyIsOverDescription);
    d.field("animationController", &T::animationController);
    d.field("collectableLifes", &T::collectableLifes);
}

static constexpr double fitTime = 0.25; // seconds

// Full ones whose reward the player has yet to get.
static std::vector<std::shared_ptr<parlivo::Location>> dueDays() {
    auto days = StoryDay::full();
    std::erase_if(days, [](auto& day) { return QuestRewardUtility::isRewardReceived(*day); });
    return days;
}

void UIQuestLogWindowExtended::onStart() {
    listen(D::i<IPopupManager>()->popupClosed, {this, &UIQuestLogWindowExtended::followRush});
    showQuests();
    // The first fit is a jump, since there is no earlier size worth moving from.
    fitPanel(false);
    std::vector<Row> over;
    std::ranges::copy_if(questObjects_, std::back_inserter(over), [](const Row& row) {
        return row->info().questState == QuestState::ReadyToBeAbandoned;
    });
    // A full day can be due with no quest over. The clearing then runs with an empty list, just to
    // give that reward.
    if (!over.empty() || !dueDays().empty()) startSteplet(abandonSuccessQuests(over));
}

void UIQuestLogWindowExtended::showQuests() {
    constexpr int listed = int(QuestState::CanBeDone) | int(QuestState::BuildingInProcess) |
                           int(QuestState::FinalState) | int(QuestState::ReadyToBeAbandoned);
    auto quests = D::i<QuestController>();
    std::vector<CustomQuestInfo> infos;
    UDModifications seen;
    for (auto& quest : quests->getAllQuestModelsByState(listed)) {
        // Quests that belong to a parent get no row of their own, nor do those without a database
        // record.
        if (!quest->databaseRecord || quest->parentQuest.lock()) continue;
        infos.push_back(CustomQuestInfo::of(*quest));
        // The marks are gathered here and applied together after the loop, as one change.
        if (auto data = quest->questUserData(); data && !data->seen.value())
            std::ranges::copy(data->createQuestSeenModification(1), std::back_inserter(seen));
    }
    // Sorted before the rows are made, because each row is added to the layout group as it is
    // created.
    std::ranges::sort(infos, &CustomQuestInfo::comesBefore);
    for (auto& info : infos) addRow(info);
    collectableLifes->addCollectableLifes();
    adsRow_ = instantiate(adsQuest, layoutGroup->node());
    adsRow_->inChildren<AdsQuestTemplate>(Inactive::Include)
        ->rowChanged.add({this, &UIQuestLogWindowExtended::onAdsRowChanged});
    if (!seen.empty()) PlayerWallet::apply(seen);
    // The mask takes in all states but Abandoned, so the story is over when no quest is left in
    // another state. Of the two texts below at most one is shown, and neither when the list has
    // something in it.
    bool isStoryOver = quests->getAllQuests(~int(QuestState::Abandoned)).empty();
    playLevelsDescription->setActive(isEmpty() && !isStoryOver);
    storyIsOverDescription->setActive(isEmpty() && isStoryOver);
}

// After the story the list is full without it: then it takes the place of the thanks.
void UIQuestLogWindowExtended::onAdsRowChanged() {
    if (auto rest = storyIsOverDescription->get<AfterStory>(); storyIsOverDescription->isActive())
        rest->thanks->setActive(!adsRow_->isActive());
    // The height counts active children only, so it changes when this row comes or goes.
    fitPanel(true);
}

void UIQuestLogWindowExtended::addRow(const CustomQuestInfo& info) {
    auto quests = D::i<BaseQuestController>();
    auto row = instantiate(questTemplate, layoutGroup->node())->get<QuestTemplateExtended>();
    // Whether it can be paid is asked only for a quest that can be done. Rows in other states get
    // false.
    row->show(info, info.questState == QuestState::CanBeDone &&
                        quests->isAbleToComplete(quests->getQuest(info.name)));
    row->doItClicked.add({this, &UIQuestLogWindowExtended::makeQuest});
    row->playClicked.add({this, &UIQuestLogWindowExtended::playLevel});
    row->rushClicked.add({this, &UIQuestLogWindowExtended::rush});
    row->gotoClicked.add({this, &UIQuestLogWindowExtended::goTo});
    questObjects_.push_back(row);
}

void UIQuestLogWindowExtended::fitPanel(bool isAnimated) {
    constexpr float head = 131, foot = 31, gap = 9, margin = 16;
    float height = head + foot;
    // Three rows of 100 give 131 + 31 + 3 * 109 = 489. On a screen 1000 high with the panel at y =
    // 50 the limit is 500 + 50 - 16 = 534, so a fourth row, which would make 598, is cut to 534.
    for (auto& child : layoutGroup->node()->children())
        if (child->isActive()) height += child->get<UiRect>()->size().y + gap;
    float screen = panel->node()->parent()->get<UiRect>()->size().y;
    height = std::min(height, screen / 2 + panel->anchoredPosition().y - margin); // the rest can be scrolled
    Vec2 size = panel->size();
    if (!isAnimated) return panel->setSizeDelta({size.x, height});
    // Starts from the present height and changes that alone: the width is captured once.
    Tween::value(panel->node(), size.y, height, fitTime,
                 {this,
                  [this, width = size.x](float now) {
                      panel->setSizeDelta({width, now});
                  }})
        .ease(Ease::InOutSine)
        .realTime();
}

bool UIQuestLogWindowExtended::isFreeFor(Deed deed, const Row& row) {
    // During the clearing the deed is kept, and a later press replaces an earlier one. In other
    // busy moments the press is simply lost. The row is checked again when the wish is carried
    // out, as it may have been destroyed by then.
    if (isClearing_)
        wish_ = [this, deed, row] {
            if (row) (this->*deed)(row);
        };
    return !isDoingSomething();
}

void UIQuestLogWindowExtended::makeQuest(const Row& row) {
    if (!isFreeFor(&UIQuestLogWindowExtended::makeQuest, row)) return;
    auto quests = D::i<BaseQuestController>();
    // The attempt itself decides. If it fails, the popup about missing stars opens with the price.
    if (quests->makeQuest(row->info().name))
        startSteplet(finishMaking(row));
    else
        D::i<IPopupManager>()->openPopup(
            lackStarsPopup, {.opened = [stars = row->info().requiredStars](const Ref<Popup>& popup) {
                popup->objectiveInit({stars});
            }});
}

void UIQuestLogWindowExtended::playLevel(const Row& row) {
    auto button = S::di<IPlayButton>();
    // The button is looked up before anything closes, so without one the window stays open.
    if (!isFreeFor(&UIQuestLogWindowExtended::playLevel, row) || !button) return;
    popup->closePopup();
    button->hardClick();
}

// The row is taken by value, since a reference could dangle once the steplet has paused.
Steplet UIQuestLogWindowExtended::finishMaking(Row row) {
    Lock busy = lock();
    co_yield animate("StarFly", std::vector(1, row));
    // Must come before close(), which the popup would otherwise refuse while the window is busy.
    busy.release();
    close();
}

Steplet UIQuestLogWindowExtended::animate(const char* name, const std::vector<Row>& rows) {
    std::vector<Ref<SceneNode>> nodes;
    for (auto& row : rows) nodes.push_back(row->node());
    return animationController->play(name, nodes);
}

void UIQuestLogWindowExtended::close() { popup->onCloseButton(); }

void UIQuestLogWindowExtended::rush(const Row& row) {
    if (!isFreeFor(&UIQuestLogWindowExtended::rush, row)) return;
    // Set before the popup opens, as followRush looks for it when a popup closes.
    rushed_ = row;
    S::di<IsoFieldController>()->showRushPopup(row->info().waitTarget);
}

void UIQuestLogWindowExtended::goTo(const Row& row) {
    if (!isFreeFor(&UIQuestLogWindowExtended::goTo, row)) return;
    auto scenes = D::i<QuestSceneManager>();
    // A quest of another scene loads that scene, and the camera is left alone: its target isn't
    // looked for here.
    if (scenes && !scenes->isThisCurrentScene(row->info().questScene)) {
        scenes->loadScene(row->info().questScene);
        return close();
    }
    auto thing = S::di<IsoFieldController>()->getIsoFieldObjectByName(row->info().waitTarget);
    auto camera = S::di<CameraController>();
    if (thing && camera) camera->tryFocusOnObjectSmooth(thing->focusTransform());
    close();
}

// All that is over is one change of the player's data: the rewards, those of full days included, and the quests' end. Who
// leaves before finds it all again.
Steplet UIQuestLogWindowExtended::giveRewards() {
    auto quests = D::i<QuestController>();
    // Held to the end of the steplet, early returns included.
    Lock together = D::i<DelayedChanges>()->lock();
    auto over = quests->getAllQuests(int(QuestState::ReadyToBeAbandoned), true);
    for (auto& name : over) {
        auto quest = quests->getQuest(name);
        if (!QuestRewardUtility::isRewardReceived(*quest)) co_yield QuestRewardUtility::giveReward(*quest);
        // Tests whether the reward has really arrived. If not, it stops before any quest is
        // abandoned, so all of them are still found as over next time, and those already rewarded
        // skip the giving.
        if (!QuestRewardUtility::isRewardReceived(*quest)) co_return; // next time
    }
    for (auto& day : dueDays()) {
        co_yield QuestRewardUtility::giveReward(*day);
        if (!QuestRewardUtility::isRewardReceived(*day)) co_return;
    }
    // Last on purpose: an abandoned quest would no longer be found among those that are over, and
    // a reward that failed could not be tried again.
    for (auto& name : over) quests->abandonQuest(name);
}

// They go at once, if others are left: whoever has read these finds them where they stay.
Steplet UIQuestLogWindowExtended::abandonSuccessQuests(std::vector<Row> rows) {
    constexpr double before = 0.4, after = 0.9; // seconds
    Lock busy = lock();
    isClearing_ = true;
    auto film = adsRow_->get<CanvasGroup>(); // it moves to where the finger sees a task
    film->takesTouches = false;
    co_yield RealSeconds{before};
    // Not waited for here, so the bar fills while the rows disappear. The wait for it comes
    // further down.
    auto progress = startSteplet(animate("Progress", rows));
    // Done before the tests of isEmpty(), which ask what remains. The rows themselves live on in
    // the steplet's own list.
    std::erase_if(questObjects_, [&](const Row& row) { return std::ranges::count(rows, row) > 0; });
    // With nothing else in the list the rows stay as they are, and the window closes over them at
    // the end.
    if (!isEmpty()) {
        co_yield animate("HideTemplate", rows);
        co_yield collapseQuests();
    }
    co_yield progress;
    co_yield RealSeconds{after};
    co_yield giveRewards();
    isClearing_ = false;
    film->takesTouches = true;
    // Both the flag and the lock must be gone before the wish runs. Otherwise isFreeFor would
    // store it again and refuse.
    busy.release();
    if (isEmpty())
        close();
    else if (wish_)
        std::exchange(wish_, {})();
}

Steplet UIQuestLogWindowExtended::collapseQuests() {
    fitPanel(true);
    // As long as the tween that fitPanel starts, and in real time like it.
    co_yield RealSeconds{fitTime};
}

void UIQuestLogWindowExtended::onPopupAppeared() {
    // The lesson is for an ordinary opening. After a rush the window looks after the build and
    // forgets it, so the next appearance can teach.
    if (!rushed_) return teach();
    followRush({}); // the payment may have been saved only now
    rushed_ = {};
}

// The popup for it has lain above the list, which isn't seen again when the build was paid for. At the end of the scene both
// go, and maybe the island first.
void UIQuestLogWindowExtended::followRush(Ref<Popup>) {
    // Runs for any popup that closes. While the build can still be rushed nothing happens and the
    // row is kept. Once it can't, rushed_ is emptied before goTo, so a further closing doesn't
    // lead there again.
    if (rushed_ && S::di<IsoFieldController>() && !rushed_->canBeRushed()) goTo(std::exchange(rushed_, {}));
}

// The first time, for the first task that can be paid.
void UIQuestLogWindowExtended::teach() {
    auto prefs = D::i<PersistentPrefsManager>();
    if (isDoingSomething() || !prefs || prefs->hasKey(hintPref)) return;
    // The button counts as payable only if its parents are active too. If no row has one, the mark
    // isn't written, and the lesson waits for another time.
    auto row = std::ranges::find_if(
        questObjects_, [](const Row& one) { return one->abandonButton->node()->isActiveInTree(); });
    if (row == questObjects_.end()) return;
    // Written before the hint begins, so the lesson isn't repeated even if the window goes away in
    // the middle.
    prefs->set(hintPref, "1");
    startSteplet(showHint(*row));
}

Steplet UIQuestLogWindowExtended::showHint(Row row) {
    Lock busy = lock();
    co_yield animate("hint", std::vector(1, row));
    // Without this makeQuest would find the window busy and drop the press that the player has
    // just learned.
    busy.release();
    makeQuest(row);
}

}
