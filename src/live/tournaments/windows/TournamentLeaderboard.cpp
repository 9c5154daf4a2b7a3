/*
 * Builds the rows of the group, plays the player's climb and then hands out full chests for as
 * long as the window lives. show() takes both places from the controller and starts live(), which
 * runs the climb first and the chests after it. Meanwhile onFrame() compares the shown people with
 * the controller's list and rebuilds the rows when they differ, but not during a climb.
 * isClimbing_ and isRewardShown_ keep these parts out of each other's way. onHide() stores the
 * place that was seen, from which the next climb starts.
 */
#include "live/tournaments/windows/TournamentLeaderboard.h"

#include "core/ports/IPersistentPrefs.h"
#include "core/registry/ComponentProvider.h"
#include "engine/device/Device.h"
#include "lobby/scenarios/AbstractLobbyTutorial.h"
#include "ui/sound/AudioManager.h"

namespace game {

static constexpr float above = 10; // the first row

DESCRIBE(TournamentLeaderboard) {
    using T = TournamentLeaderboard;
    d.base<TournamentPopup>();
    d.field("opponent", &T::opponent);
    d.field("player", &T::player);
    d.field("pinned", &T::pinned);
    d.field("fade", &T::fade);
    d.field("scrollView", &T::scrollView);
    d.field("results", &T::results);
    d.field("chests", &T::chests);
    d.field("offline", &T::offline);
    d.field("rewardBlueprint", &T::rewardBlueprint);
    d.field("tutorial", &T::tutorial);
    d.field("tweenSpeed", &T::tweenSpeed);
    d.call("OpenTargetInfo", &T::openTargetInfo);
}

double TournamentLeaderboard::climbTime(int places, double speed) {
    // The run takes between 0.33 and 2 seconds, plus both eases: at speed 2, three places take 1.5
    // + 0.33 = 1.83 seconds, and ten take 2.33. So animatePlaceChange() has at least 0.33 seconds
    // left between its eases.
    return std::clamp(places / speed, 0.33, 2.0) + 2 * easeTime;
}

static float yOf(int index) { return -above - TournamentLeaderboard::rowHeight * (float(index) + 0.5f); }
static void setY(const Ref<TournamentPlayerBoardView>& row, float y) {
    row->node()->get<UiRect>()->setAnchoredPosition({0, y});
}

void TournamentLeaderboard::show() {
    myPlace_ = controller()->myPlace();
    // Cut to the size of the group, since myPrevPlace_ - 1 is used as the index of a row, and the
    // group may be smaller than at the last look.
    myPrevPlace_ = std::min(controller()->myPrevPlace, int(controller()->teamStat().teamStat().size()));
    makeLeaderboardView();
    showTimer();
    auto tournament = controller().as<TournamentControllerWithSubTargets>();
    bool hasChests = tournament && !tournament->subTargets().teamTargetsAwardSettings().empty();
    chests->node()->setActive(hasChests);
    if (hasChests) chests->show(*tournament);
    isOffline_ = !Device::online();
    life_ = startSteplet(live());
}

// Another window may have covered the board meanwhile.
void TournamentLeaderboard::onPopupAppeared() {
    TournamentPopup::onPopupAppeared();
    // A steplet that still runs is left alone, or two would open chests side by side. If a climb
    // was cut off, it plays again from its start, as myPrevPlace_ is only levelled after it.
    if (!life_.isRunning()) life_ = startSteplet(live());
}

void TournamentLeaderboard::makeLeaderboardView() {
    for (auto& row : std::exchange(rows_, {})) destroy(row->node());
    if (pinnedRow_) destroy(pinnedRow_);
    // A copy is kept, so that onFrame() can tell when the controller's list has changed.
    auto& team = people_ = controller()->teamStat().teamStat();
    scrollView->content->setSizeDelta({0, rowHeight * float(team.size()) + 2 * above});
    for (int i = 0; i < int(team.size()); ++i) {
        rows_.push_back(makePlayerBoardView(i, team[size_t(i)].thisPlayer ? player : opponent));
        // Before a climb the rows lie as they did at the last look. From place 6 to 3, the rows
        // with index 3, 4 and 5 start one higher, at 2, 3 and 4, and the own row, index 2, starts
        // at 5.
        bool isOvertaken = showsClimb() && i >= myPlace_ && i < myPrevPlace_;
        setY(rows_.back(), yOf(isOvertaken ? i - 1 : i));
    }
    if (!myPlace_) return;
    pinnedRow_ = makePlayerBoardView(myPlace_ - 1, player)->node();
    pinnedRow_->setParent(pinned);
    pinnedRow_->get<UiRect>()->setAnchorMin({0.5f, 0.5f});
    pinnedRow_->get<UiRect>()->setAnchorMax({0.5f, 0.5f});
    pinnedRow_->get<UiRect>()->setAnchoredPosition({0, 0});
    if (showsClimb()) {
        setY(rows_[size_t(myPlace_ - 1)], yOf(myPrevPlace_ - 1));
        // Drawn last, the own row passes over the others.
        rows_[size_t(myPlace_ - 1)]->node()->toLast();
    }
    scrollTo(showsClimb() ? myPrevPlace_ - 1 : myPlace_ - 1, 0);
}

Ref<TournamentPlayerBoardView> TournamentLeaderboard::makePlayerBoardView(
    int index, const Ref<TournamentPlayerBoardView>& like) {
    auto row = instantiate(like->node(), like->node()->parent())->get<TournamentPlayerBoardView>();
    row->node()->setActive(true);
    row->initFields(people_[size_t(index)], index);
    return row;
}

void TournamentLeaderboard::showTimer() {
    bool isOver = controller()->is(States::Counting) || controller()->is(States::Rewarding);
    results->setActive(isOver);
    timerView->node()->setActive(!isOver);
    if (!isOver) countTo(controller()->endOfTournament());
}

Steplet TournamentLeaderboard::live() {
    // Set before the pause, so that onFrame() can't rebuild the rows while the climb is about to
    // start.
    isClimbing_ = showsClimb();
    co_yield RealSeconds{0.5};
    if (isClimbing_) co_yield animatePlaceChange();
    isClimbing_ = false;
    // From here showsClimb() is false, and a steplet started later goes straight to the chests.
    myPrevPlace_ = myPlace_;
    while (true) { // the others fill them, too
        co_yield openChests();
        co_yield nullptr;
    }
}

Steplet TournamentLeaderboard::animatePlaceChange() {
    double time = climbTime(myPrevPlace_ - myPlace_, tweenSpeed);
    // Up is the greater y: the row first dips 5.39 below its old place, then rises as far above
    // the new one and settles back.
    float overshoot = rowHeight * 0.07f, from = yOf(myPrevPlace_ - 1), to = yOf(myPlace_ - 1);
    AudioManager::instance()->soundController().play("row_climbs");
    scrollTo(myPlace_ - 1, time);
    auto own = rows_[size_t(myPlace_ - 1)];
    auto move = [](const Ref<TournamentPlayerBoardView>& row, float start, float end, double seconds) {
        return Tween::value(row->node(), start, end, seconds, {row.get(), [row](float y) { setY(row, y); }})
            .realTime();
    };
    // Each row that was overtaken moves down by one during the whole climb, into the gap that the
    // own row leaves.
    for (int i = myPlace_; i < myPrevPlace_; ++i)
        move(rows_[size_t(i)], yOf(i - 1), yOf(i), time).ease(Ease::InOutQuad);
    Tween::scale(own->node(), 1.04f, easeTime).realTime();
    move(own, from, from - overshoot, easeTime).ease(Ease::OutQuad);
    co_yield RealSeconds{easeTime};
    move(own, from - overshoot, to + overshoot, time - 2 * easeTime).ease(Ease::InOutQuad);
    co_yield RealSeconds{time - 2 * easeTime};
    move(own, to + overshoot, to, easeTime).ease(Ease::InOutQuad);
    Tween::scale(own->node(), 1, easeTime).realTime();
    co_yield RealSeconds{easeTime};
}

// Chests that are full, one after the other.
Steplet TournamentLeaderboard::openChests() {
    auto tournament = controller().as<TournamentControllerWithSubTargets>();
    // An earlier run of this steplet may have been stopped while its reward was on show. That one
    // has to close before the chests are drawn again or the next is opened.
    if (isRewardShown_) {
        while (isRewardShown_) co_yield nullptr;
        chests->show(*tournament);
    }
    while (tournament && tournament->rewardIsWaiting()) {
        // Number and product are taken before the reward is claimed, because claiming may move the
        // tournament on to its next chest.
        int number = tournament->currentTeamTarget();
        auto reward =
            PopupRewardObject::create(rewardBlueprint, node(), tournament->subTargets().getAwardProduct());
        // If the claim fails, the prepared view is thrown away and the chest stays shut. live()
        // comes back in the next frame.
        if (!tournament->getCurrentTargetReward()) {
            destroy(reward->node());
            co_return;
        }
        isRewardShown_ = true;
        chests->open(number);
        reward->show({this, [this] { isRewardShown_ = false; }}, SceneNode::create("Place", node()));
        while (isRewardShown_) co_yield nullptr;
        chests->show(*tournament);
    }
}

// That row is the third one from the top.
void TournamentLeaderboard::scrollTo(int index, double seconds) {
    auto content = scrollView->content;
    float room = std::max(0.f, content->sizeDelta().y - scrollView->node()->get<UiRect>()->size().y);
    // Index 6 scrolls to 77 * 4 = 308. The first rows would give a negative value and stay at 0,
    // and the last ones stop at the end of the content.
    float to = std::clamp(rowHeight * float(index - 2), 0.f, room);
    Action<float> scroll{this, [content](float y) { content->setAnchoredPosition({0, y}); }};
    if (seconds <= 0) return scroll(to);
    Tween::value(node(), content->anchoredPosition().y, to, seconds, scroll).ease(Ease::InOutQuad).realTime();
}

// The places are those that the server has told last, who has just got in sees the group, and whoever looks on at the end the
// results.
void TournamentLeaderboard::onFrame() {
    // A rebuild during the climb would destroy the rows that are being moved.
    if (controller() && !isClimbing_ && people_ != controller()->teamStat().teamStat()) refresh();
    offline->setActive(isOffline_ || (controller() && controller()->isServerSilent()));
    updatePinned();
    updateFade();
}

// Whoever is reading further down goes on there.
void TournamentLeaderboard::refresh() {
    int place = controller()->myPlace();
    bool isSamePlace = !rows_.empty() && place == myPlace_;
    auto position = scrollView->content->anchoredPosition();
    myPlace_ = place;
    // With no previous place there is no climb: a change that arrives while the board is open is
    // shown at once.
    myPrevPlace_ = 0;
    makeLeaderboardView();
    // makeLeaderboardView() has scrolled to the own row, so the old position is put back, unless
    // the place has changed.
    if (isSamePlace) scrollView->content->setAnchoredPosition(position);
    auto tournament = controller().as<TournamentControllerWithSubTargets>();
    if (tournament && chests->node()->isActive() && !isRewardShown_) chests->show(*tournament);
}

void TournamentLeaderboard::updateFade() {
    auto& content = scrollView->content;
    float below =
        content->sizeDelta().y - scrollView->node()->get<UiRect>()->size().y - content->anchoredPosition().y;
    // Fades out over the last row's height: with 38.5 left to scroll, it is half transparent.
    fade->colour.a = std::clamp(below / rowHeight, 0.f, 1.f);
}

void TournamentLeaderboard::updatePinned() {
    constexpr size_t allSeen = 5;
    bool isWanted = myPlace_ && !isClimbing_ && rows_.size() > allSeen;
    // The distance of the own row's centre from the visible top. For place 10, scrolled by 300, it
    // is 741.5 - 300 = 441.5, which is below a view 400 high, so the copy lies at the lower edge.
    float y = isWanted ? -yOf(myPlace_ - 1) - scrollView->content->anchoredPosition().y : 0;
    float height = scrollView->node()->get<UiRect>()->size().y;
    bool isAbove = y<0, isBelow = y> height;
    pinned->setActive(isWanted && (isAbove || isBelow));
    auto rect = pinned->get<UiRect>();
    rect->setAnchorMin({0.5f, isAbove ? 1.f : 0.f});
    rect->setAnchorMax({0.5f, isAbove ? 1.f : 0.f});
    rect->setAnchoredPosition({0, isAbove ? -40.f : 40.f});
    pinned->child("Edge")->setLocalScale({1, isAbove ? -1.f : 1.f, 1});
}

void TournamentLeaderboard::openTargetInfo() {
    if (!isRewardShown_) controller()->openTargetInfoPopup();
}

void TournamentLeaderboard::onCloseButton() {
    // The window stays open while a reward is on show.
    if (isRewardShown_) return;
    auto tournament = controller();
    bool isPrizeDue = tournament && tournament->is(States::Rewarding);
    // Must come before closePopup(), as the lesson appears through the handler that runs when this
    // window hides.
    if (tournament && tournament->is(States::Main)) showTutorial();
    closePopup(false, true);
    if (isPrizeDue) tournament->openRewardPopup({}, {});
}

void TournamentLeaderboard::showTutorial() {
    static constexpr const char* shownKey = "userInfoTutorialShown";
    auto prefs = D::i<IPersistentPrefs>();
    auto chests = controller().as<TournamentControllerWithSubTargets>();
    if (!tutorial || !prefs || !prefs->isReady() || prefs->getInt(shownKey, 0) ||
        (chests && chests->rewardIsWaiting()))
        return;
    // Placed beside the board, not in it, so that it doesn't vanish along with it.
    auto lesson = instantiate(tutorial, node()->parent());
    lesson->get<AbstractLobbyTutorial>()->showTutorial(); // nothing else opens meanwhile
    hidePopupEventHandler.add([lesson] {
        if (lesson) lesson->setActive(true);
    });
    prefs->setInt(shownKey, 1);
}

void TournamentLeaderboard::onHide(PopupState previous, bool isSilent) {
    if (controller() && myPlace_) {
        controller()->myPrevPlace = myPlace_;
        controller()->showLeaderboard = false; // an answer that came meanwhile has told of this place, too
    }
    TournamentPopup::onHide(previous, isSilent);
}

}
