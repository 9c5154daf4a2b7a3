#include "lobby/life/IslandCast.h"

#include "core/registry/ComponentProvider.h"
#include "core/steplets/StepletRunner.h"
#include "dialogue/database/DialogueDatabaseController.h"
#include "dialogue/running/DialogueManager.h"
#include "goods/views/FlyingRewardDestination.h"
#include "lobby/life/BarkCast.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(IslandCast::Arrival) {
    d.base<StorySpan>();
    d.field("name", &IslandCast::Arrival::name);
    d.field("x", &IslandCast::Arrival::x);
    d.field("y", &IslandCast::Arrival::y);
    d.field("angle", &IslandCast::Arrival::angle);
}
DESCRIBE(IslandCast) {
    d.base<Assetlet>();
    d.field("arrivals", &IslandCast::arrivals);
}

bool IslandCast::isAway(const std::string& person) const {
    bool hasLeft = false;
    for (const Arrival& arrival : arrivals) {
        if (arrival.name != person) continue;
        if (arrival.isNow()) return false;
        hasLeft |= arrival.isOver();
    }
    return hasLeft;
}

bool IslandCast::areAllHereFor(const std::string& talk) {
    auto stories = DialogueDatabaseController::instance();
    auto conversation = stories ? stories->masterDatabase()->getConversation(talk) : nullptr;
    return !conversation || std::ranges::none_of(BarkCast(*stories->masterDatabase(), *conversation).names,
                                                 [](auto& name) { return instance()->isAway(name); });
}

// The purse counts in peace what has just flown there: a talk would lie over it.
static Steplet tellWhenCounted(std::string talk, Action<> done) {
    if (FlyingRewardDestination::isAnyExpecting()) {
        Lock screen = D::i<IUILocker>()->lockGui();
        while (FlyingRewardDestination::isAnyExpecting()) co_yield nullptr;
    }
    DialogueManager::startConversation(talk, std::move(done));
}

void IslandCast::tell(const std::string& talk, Action<> done) {
    bool isPossible =
        !talk.empty() && DialogueManager::conversationHasValidEntry(talk) && areAllHereFor(talk);
    if (!isPossible) return done();
    StepletRunner::instance()->runSteplet(tellWhenCounted(talk, std::move(done)));
}

}
