/*
 * Compares what missing() counts now with provided_, its value at the last decision; when more is
 * missing, begin starts a pass. onFrame does so once the grid is quiet, isChoosing as soon as a
 * generator wants a block. Either way onDecided closes the pass, resets the wait and takes the new
 * count as provided for.
 */
#include "level/adaptive/search/AdaptiveRefill.h"

#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "engine/base/Text.h"
#include "engine/scene/Time.h"
#include "level/adaptive/karma/AdaptivityVersionController.h"
#include "level/adaptive/karma/UserProfileKarmaController.h"
#include "level/collapse/CollapseSolver.h"

namespace game {

DESCRIBE(AdaptiveRefill) { d.base<GridBuilderExtension>().tag("place", "13"); }

void AdaptiveRefill::build(const InGameModel&) {
    // start needs the finished board. Until it has run, adaptivity_ is null and onFrame does
    // nothing.
    if (D::i<AdaptivityVersionController>()) grid()->buildComplete.add({this, &AdaptiveRefill::start});
}

void AdaptiveRefill::start() {
    session_ = S::di<AbstractInGameCycleController>();
    adaptivity_ = Adaptivity::create(session_, true);
    adaptivity_->didMagicEvent.add({this, &AdaptiveRefill::onDecided});
    session_->finishStepEvent.add({this, [this](UserIntervention) { cyclesWithoutPlayer_ = 0; }});
    session_->startStep.add({this, [this] { provided_ = missing(); }});
    session_->collapseSolver()->refillChooser = this;
    SceneComponentProvider::registerComponent<ISearchReport>(this);
}

std::string AdaptiveRefill::searchReport() const {
    return Text::format("at karma {0}: {1} passes, {2} searches, {3} late answers, {4} boards", karma_,
                        adaptivity_->passes, adaptivity_->searches, lateAnswers_,
                        adaptivity_->statesConsidered);
}

// So many blocks will have to come for which no choice has been made.
int AdaptiveRefill::missing() const {
    int count = 0;
    for (auto& position : session_->grid()->currentSector().allCellPositionList()) {
        // Blocks already queued are taken off: 5 empty cells and a generator with 2 in its queue
        // give 3. Doomed blocks count as gone.
        if (position->generator) count -= int(position->generator->generationBlockQueue.size());
        count += position->hasCell() && (!position->block() || Adaptivity::isDoomed(*position));
    }
    return count;
}

// One frame after the last hit: what is hit together is refilled together.
void AdaptiveRefill::onFrame() {
    if (!adaptivity_) return;
    long changes = session_->grid()->changes();
    // The exchange stands first so that seenChanges_ is renewed in each frame, even during a
    // search.
    if (std::exchange(seenChanges_, changes) == changes && !adaptivity_->isSearching() &&
        missing() > provided_)
        begin();
}

void AdaptiveRefill::begin() {
    // Counts 0 to 5 get through, so six passes can run before a finished step sets the count back
    // to 0.
    if (cyclesWithoutPlayer_ > turnOffAdaptivityAfter || session_->currentGameResult() != GameResult::unknown)
        return;
    karma_ = UserProfileKarmaController::karmaFor(*session_->currentLvl());
    // Where levels lend a hand more blocks go at once, and their refills would set off more cascades than usual.
    adaptivity_->additionalCollapsePenalty =
        0.04f * float(cyclesWithoutPlayer_++) + 0.025f * std::max(0.f, karma_);
    // The penalty has to be set before this call, which copies it into the search. In the third
    // pass at karma 4 it is 0.08 + 0.1 = 0.18.
    adaptivity_->doMagic(karma_);
}

// Also runs after a failed search; since provided_ is renewed then too, the same gap doesn't start
// another one.
void AdaptiveRefill::onDecided() {
    lateAnswers_ += waited_ > longestWait;
    waited_ = 0;
    provided_ = missing();
}

// One that has just gone ahead: the next must follow without a gap.
static bool hasLeader(const BlockGeneratorCell& generator) {
    auto& next = generator.cellPosition->cpFallTo;
    return next && next->block() && next->block()->isCollapsing();
}

bool AdaptiveRefill::isChoosing(const BlockGeneratorCell& generator) {
    if (!generator.forcedGenerationBlockQueue.empty() || !generator.generationBlockQueue.empty() ||
        hasLeader(generator))
        return false;
    // begin may decline, so isSearching is asked again below.
    if (!adaptivity_->isSearching() && missing() > provided_) begin();
    if (!adaptivity_->isSearching() || waited_ > longestWait) return false;
    // Several generators may ask in one frame, yet it counts once.
    if (std::exchange(waitedIn_, long(Time::frame())) != long(Time::frame())) ++waited_;
    return waited_ <= longestWait;
}

void AdaptiveRefill::onDropped(const BlockGeneratorCell& generator, const BlockGeneratorCell::Stack& stack) {
    if (!stack.empty()) adaptivity_->countDrop(*generator.cellPosition, stack.front());
}

}
