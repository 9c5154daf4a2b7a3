/*
 * Follows one level session at a time. onBegun fetches the session, gathers its required goals and
 * resets the counters; after that, changes of the goals, the result, the steps and the popups each
 * lead to an event. reported_ is both the number of milestones completed and the index of the one
 * now open. sendProgress and sendDesign read session_ without a check, so the handlers that can
 * run before a level has begun test it first.
 */
#include "telemetry/analytics/IngameEventsTracker.h"

#include "core/eventbus/DesignEventArgs.h"
#include "core/eventbus/GameEvents.h"
#include "core/log/DebugConsole.h"
#include "core/registry/SceneComponentProvider.h"
#include "level/bubbles/GameStateBlobs.h"
#include "level/goals/InGameResource.h"
#include "level/goals/WinCondition.h"
#include "models/catalogue/EpisodeModel.h"
#include "telemetry/Events.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(IngameEventsTracker) { d.base<Scriptlet>(); }

void IngameEventsTracker::onStart() {
    subscribe<SessionResumed>({this, &IngameEventsTracker::onBegun});
    subscribe<BlobDisplayed>({this, &IngameEventsTracker::onBlob});
    subscribe<InGameResourceRestored>({this, &IngameEventsTracker::onRestored});
    if (auto popups = D::i<IPopupManager>())
        listen(popups->setPopupEventHandler, {this, &IngameEventsTracker::onPopup});
}

void IngameEventsTracker::onDestroy() {
    auto events = D::i<GameEventManager>();
    // The event manager can be gone before this scriptlet, and then there is nothing to
    // unsubscribe from.
    if (!events) return;
    events->unsubscribe<SessionResumed>({this, &IngameEventsTracker::onBegun});
    events->unsubscribe<BlobDisplayed>({this, &IngameEventsTracker::onBlob});
    events->unsubscribe<InGameResourceRestored>({this, &IngameEventsTracker::onRestored});
}

void IngameEventsTracker::onBegun() {
    auto session = S::di<AbstractInGameCycleController>();
    if (!session) return;
    // The event can come again for the same session. Handlers are added only for a new one, as a
    // second set would count each step twice.
    if (session != session_) {
        session_ = session;
        session->currentGameResultChangeEventHandler.add({this, &IngameEventsTracker::onGameResultChange});
        session->finishStepEvent.add({this, &IngameEventsTracker::onFinishStep});
    }
    winConditions_.clear();
    for (auto& goal : session_->currentWinConditions()) {
        // Optional goals are left out of both sums in progress, so they neither speed up nor hold
        // back a milestone.
        if (!goal->winConditionModel->required) continue;
        winConditions_.push_back(goal);
        goal->progressChanged.add({this, &IngameEventsTracker::onWinConditionProgressChanged});
    }
    reported_ = 0;
    userStep_ = 0;
    sendDesign("LevelTargetsPopup"); // the player has just seen the goals
    // Opens the first milestone, which onWinConditionProgressChanged later completes before it
    // opens the next.
    sendProgress("Start", 0);
}

// Adds up all required goals before dividing, so a large goal weighs more than a small one: 5 of
// 10 and 10 of 30 make 15 of 40, or 0.375.
float IngameEventsTracker::progress() const {
    int done = 0, required = 0;
    for (auto& goal : winConditions_) {
        done += goal->currentValue();
        required += goal->requiredValue();
    }
    if (required > 0) return float(done) / float(required);
    DebugConsole::log("whoops, totalRequiredValue == 0, check winConditions", LogType::Error);
    return 0;
}

// One milestone at a time: the next change reports the next one.
void IngameEventsTracker::onWinConditionProgressChanged() {
    // The size is tested first: after the last milestone reported_ is 4, which would read past the
    // end of the array.
    if (reported_ == winConditionProgressMilestones.size() ||
        progress() < winConditionProgressMilestones[reported_])
        return;
    // The index is used before it is raised. At a quarter of the goals this completes Progress25,
    // and the lines below start Progress50.
    sendProgress("Complete", reported_++);
    if (reported_ < winConditionProgressMilestones.size())
        sendProgress("Start", reported_);
    else
        sendDesign("Final");
}

void IngameEventsTracker::onGameResultChange(GameResult, GameResult current) {
    if (current != GameResult::loss) return;
    // When all milestones are done, reported_ lies one past the end; the cap then names the last
    // one, Progress100.
    size_t open = std::min(reported_, winConditionProgressMilestones.size() - 1);
    // The score is the exact share in percent, so 0.375 gives 38, while the milestone only tells
    // which stretch was open.
    sendProgress("Fail", open, int(std::lround(progress() * 100)));
}

void IngameEventsTracker::onFinishStep() { notify(MoveCounted{Text::toText(++userStep_)}); }

void IngameEventsTracker::onPopup(Ref<Popup> popup) {
    if (!session_) return;
    // Popups are told apart by the exact name of their type, so renaming a popup class silently
    // ends its event.
    std::string kind = Type::of(*popup).name();
    if (kind == "WinPopup") sendDesign("WinPopup", "Progression", "INIME"); // known by this name
    if (kind == "LosePopup") sendDesign("LosePopup");
    if (kind == "PreLosePopup") sendDesign("Prelose");
}

void IngameEventsTracker::onBlob(const BlobDisplayed& event) {
    // Other controllers show blobs too; only the one for steps says something about the moves
    // left.
    if (!session_ || event.controllerType != Type::of<StepsBlobController>().fullName()) return;
    if (auto moves = InGameResource::movesOf(session_->currentInGameResources()))
        sendDesign(Text::format("{0}MovesLeft", moves->amount()));
}

void IngameEventsTracker::onRestored(const InGameResourceRestored&) {
    if (!session_) return;
    auto& resources = session_->currentInGameResources();
    // The event itself isn't read: a resource counted in seconds among those of the session marks
    // the level as one played for time.
    if (std::ranges::any_of(resources, [](auto& one) { return one->isSeconds(); }))
        sendDesign("TimeBought", "Prelose");
}

// milestone is an index into the array and must be below its size; the callers see to that.
void IngameEventsTracker::sendProgress(const std::string& status, size_t milestone,
                                       std::optional<int> score) const {
    auto level = session_->currentLvl();
    auto episode = level->episode();
    int percent = int(std::lround(winConditionProgressMilestones[milestone] * 100));
    notify(LevelProgress{.status = status,
                         .episode = episode ? episode->name() : "",
                         .level = level->title(),
                         .milestone = Text::format("Progress{0}", percent),
                         .score = score});
}

void IngameEventsTracker::sendDesign(const std::string& subCategory, const std::string& category,
                                     const std::string& eventId) const {
    auto level = session_->currentLvl();
    auto episode = level->episode();
    // The label joins episode and level. A level without an episode keeps the separator, as in
    // "_name".
    sendDesignEvent(eventId, category, subCategory,
                    Text::format("{0}_{1}", episode ? episode->name() : "", level->name()));
}

}
