/*
 * Shows a feast's episodes in two steps: first as the player last saw them, then with what has
 * changed since. The gift is given in objectiveInit(), before anything is drawn; gift_ and the
 * frozen counters_ keep it for the show. showAll() draws the old picture, and play() moves it to
 * the present one, shows the gift, notes what has been seen and draws again. A change in the feast
 * while the window is open runs play() once more.
 */
#include "live/events/episodes/EpisodesMainPopup.h"

#include "core/i18n/Localization.h"
#include "core/registry/ComponentProvider.h"
#include "engine/base/Awaited.h"
#include "engine/motion/Tween.h"
#include "engine/ui/UiRect.h"
#include "goods/views/FlyingRewardDestinationsContainer.h"
#include "lobby/panels/PopupRewardObject.h"
#include "presentation/popups/LevelTargetsPopup.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(EpisodesMainPopup) {
    using P = EpisodesMainPopup;
    d.base<SinglePlayerEventMainPopup>();
    d.field("episodes", &P::episodes);
    d.field("bubble", &P::bubble);
    d.field("bubbleTail", &P::bubbleTail);
    d.field("bubbleGoods", &P::bubbleGoods);
    d.field("bubbleThing", &P::bubbleThing);
    d.field("bubbleEdge", &P::bubbleEdge);
    d.field("episodeTimerView", &P::episodeTimerView);
    d.field("buttonText", &P::buttonText);
    d.field("finalObjects", &P::finalObjects);
    d.field("missedWords", &P::missedWords);
    d.field("rewardBlueprint", &P::rewardBlueprint);
    d.field("lessons", &P::lessons);
}

void EpisodesMainPopup::objectiveInit(const PopupArguments& arguments) {
    SinglePlayerEventMainPopup::objectiveInit(arguments);
    feast_ = singleEvent().as<EpisodesEvent>();
    if (!feast_) return;
    // Both have to happen before completeEpisode(): the counters must stop at the old amounts, and
    // currentReward() speaks of the next episode once the feast has gone on.
    if (feast_->isEpisodeWon() && feast_->currentReward())
        counters_ = FlyingRewardDestination::container()->freeze(
            feast_->currentReward()->applicableModifications()); // until it has flown
    gift_ = feast_->completeEpisode();
    for (auto& lesson : lessons) lesson->setup(feast_);
    // It listens only from here on, so that a change made by completeEpisode() doesn't start
    // play() before the first picture is drawn.
    listen(feast_->somethingChangedEvent, {this, &EpisodesMainPopup::onChanged});
    missedWords.off();
    showAll();
}

// The special value is a base plus the number of the episode that came next, and the one to show
// is the one before it. So 103 means that episode 2 was completed, and 203 that it was missed. At
// exactly 100 or 200, or with 0, there is nothing past to show and the present episode is taken.
int EpisodesMainPopup::seenEpisode() const {
    int animation = feast_->specialAnimationValue();
    int next = animation > EpisodesEvent::newAnimation ? animation - EpisodesEvent::newAnimation
                                                       : animation - EpisodesEvent::completedAnimation;
    bool isPast = animation > EpisodesEvent::completedAnimation && animation != EpisodesEvent::newAnimation;
    return isPast ? next - 1 : feast_->currentEpisodeIndex();
}

// What the feast holds now, not what is drawn. A completed episode is full() by its own view's
// measure; one that is neither completed nor present gives 0, and so does one that was missed.
int EpisodesMainPopup::stateOf(int episode) const {
    auto& completed = feast_->completedEpisodes();
    if (episode < int(completed.size()) && completed[size_t(episode)])
        return episodes[size_t(episode)]->full();
    return episode == feast_->currentEpisodeIndex() ? std::max(0, feast_->levelsProgress()) : 0;
}

// As the player knows it: what is new comes in play().
void EpisodesMainPopup::showAll() {
    int seen = seenEpisode(), present = feast_->currentEpisodeIndex();
    for (int i = 0; i < int(episodes.size()); ++i) {
        auto& view = episodes[size_t(i)];
        // The stored lamps don't serve for an episode that has been filled and left behind. It is
        // drawn two states below full, 3 where full() is 5, so that play() finds a difference to
        // animate.
        bool isFilledNow = i == seen && i < present && stateOf(i) == view->full();
        int state = isFilledNow ? view->full() - 2 : i == seen ? feast_->shownProgress() : stateOf(i);
        view->show(state, i == seen && feast_->unfinishedLevelsExists());
    }
    // While a past episode is still to be shown the final picture waits, and comes with the
    // showAll() at the end of play().
    bool isFinal = !feast_->unfinishedLevelsExists() && seen == present;
    isFinal ? finalObjects.on() : finalObjects.off();
    bool canPlay = !feast_->isCoolDown();
    buttonText->key = canPlay ? "play" : "good";
    buttonText->setValue(Localization::get(buttonText->key));
    showBubble();
}

// It stays within the window, also over the last one.
void EpisodesMainPopup::showBubble() {
    int present = feast_->currentEpisodeIndex();
    auto reward = feast_->currentReward();
    bool isShown = reward && seenEpisode() == present;
    bubble->setActive(isShown);
    episodeTimerView->node()->setActive(isShown && feast_->episodeTimer()->isActive());
    if (!isShown) return;
    auto& view = episodes[size_t(present)];
    float x = view->node()->localPosition().x;
    auto things = reward->applicableModifications();
    float width = float(things.size()) * bubbleThing + 44;
    bubble->get<UiRect>()->setSizeDelta({width, bubble->get<UiRect>()->sizeDelta().y});
    // The bubble is held within bubbleEdge, and its tail makes up the difference. Two things make
    // it 2 * 84 + 44 = 212 wide, so its middle may go to 364; over an episode at 400 the tail
    // moves 36 to the right. The width must not exceed twice bubbleEdge, or the bounds of clamp()
    // would cross: ten things take 884 of 940.
    float inside = std::clamp(x, width / 2 - bubbleEdge, bubbleEdge - width / 2);
    bubble->setLocalPosition({inside, bubble->localPosition().y, 0});
    bubbleTail->setLocalPosition({x - inside, bubbleTail->localPosition().y, 0});
    for (auto& good : goods_) destroy(good->node());
    goods_ = bubbleGoods->buildModificationView(things, bubbleGoods->node());
    episodeTimerView->init(feast_->episodeTimer());
    auto clock = episodeTimerView->node();
    clock->setLocalPosition({std::min(x, bubbleEdge - 60), clock->localPosition().y, 0});
}

void EpisodesMainPopup::onChanged() {
    if (!feast_->isFinished()) keepBusy(play());
}

void EpisodesMainPopup::onPopupAppeared() {
    SinglePlayerEventMainPopup::onPopupAppeared();
    if (feast_) keepBusy(play());
}

// Covered by another window it breaks off, and comes again with this one.
Steplet EpisodesMainPopup::play() {
    int seen = seenEpisode();
    // Kept from the start, since the special value is reset before missedWords needs it.
    bool isMissed = feast_->specialAnimationValue() > EpisodesEvent::newAnimation;
    if (seen < int(episodes.size())) {
        auto& view = episodes[size_t(seen)];
        // Compared before change() moves the view. Lamps that go dark because the time ran out
        // don't count as put out by a loss.
        feast_->haveLightsGoneOut |= !isMissed && stateOf(seen) < view->state();
        if (stateOf(seen) != view->state()) co_yield view->change(stateOf(seen));
    }
    if (gift_) co_yield giveReward();
    // These notes come after the waits above, so a show that broke off leaves them as they were
    // and can start again. They have to precede showAll(), which reads both, while giveReward()
    // still needs the old special value for its place.
    feast_->setShownProgress(feast_->levelsProgress());
    feast_->resetSpecialAnimation();
    showAll();
    if (isMissed) missedWords.on();
    if (isOver()) co_return;
    for (auto& lesson : lessons) {
        lesson->run();
        if (lesson->isTutorialRunned() || lesson->isLeft()) break;
    }
}

Steplet EpisodesMainPopup::giveReward() {
    // The exchange empties gift_, so that a later play() doesn't show the same gift again.
    auto reward = PopupRewardObject::create(rewardBlueprint, node(), std::exchange(gift_, nullptr));
    auto place = SceneNode::create("Place", bubble->parent());
    constexpr float room = 220; // at either side, for many things
    float x = episodes[size_t(seenEpisode())]->node()->localPosition().x;
    place->setLocalPosition({std::clamp(x, -room, room), 0, 0});
    Awaited<> end;
    reward->show(end, place);
    counters_.release(); // the reward holds them now
    co_yield end;
}

bool EpisodesMainPopup::onPlayButtonClicked() {
    if (isBusy()) return false;
    auto level = feast_ ? feast_->levelToPlay() : nullptr;
    // During a pause levelToPlay() is null, and the button, which then reads "good", just closes
    // the window.
    if (!level) {
        onCloseButton();
        return false;
    }
    D::i<IPopupManager>()->openPopup(LevelTargetsPopup::blueprintName,
                                     {.opened = LevelTargetsPopup::level(level)});
    return true;
}

// The player sees what he has, also when nothing has flown there.
void EpisodesMainPopup::onDestroy() {
    counters_.release();
    SinglePlayerEventMainPopup::onDestroy();
}

}
