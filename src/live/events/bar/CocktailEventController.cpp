/*
 * Tells the talks at the start and end of the cocktail event and gives out the rewards between
 * them. init registers the controller, so that others can get it from the ComponentProvider. The
 * overridden steps each take a callback and have to call it on every path, at once or after the
 * talk, so that whoever waits for it can go on.
 */
#include "live/events/bar/CocktailEventController.h"

#include "core/eventbus/GameEvents.h"
#include "core/ports/IPersistentPrefs.h"
#include "core/registry/ComponentProvider.h"
#include "dialogue/running/DialogueManager.h"
#include "lobby/life/IslandCast.h"
#include "lobby/panels/PopupRewardObject.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(CocktailEventController) {
    d.base<SinglePlayerEventWithSubTargets>();
    d.field("firstStartScreenplay", &CocktailEventController::firstStartScreenplay).tag("names", "talks");
    d.field("nextStartScreenplay", &CocktailEventController::nextStartScreenplay).tag("names", "talks");
    d.field("loseScreenplay", &CocktailEventController::loseScreenplay).tag("names", "talks");
    d.field("rewardBlueprint", &CocktailEventController::rewardBlueprint);
    d.field("winScreenPlays", &CocktailEventController::winScreenPlays).tag("names", "talks");
}

void CocktailEventController::init() {
    SinglePlayerEventWithSubTargets::init();
    ComponentProvider::registerComponent<CocktailEventController>(this);
}

void CocktailEventController::debugSetProgress(int progress) {
    setLevelsProgress(progress);
    onSceneChanged();
}

std::string CocktailEventController::startTalk() const {
    return D::i<IPersistentPrefs>()->getInt(firstCocktailHappens, 0) ? nextStartScreenplay
                                                                     : firstStartScreenplay;
}

bool CocktailEventController::hasStart() const {
    // Below 0 no reward has been given yet; from the first one on, the start isn't told again.
    return lastRewardedLevel() < 0 && IslandCast::areAllHereFor(startTalk());
}

void CocktailEventController::showStart(Action<> done) {
    DialogueManager::startConversation(startTalk(),
                                       {this, [this, done] {
                                            // Set only in the callback of the talk, so until then
                                            // startTalk still gives the first one.
                                            D::i<IPersistentPrefs>()->setInt(firstCocktailHappens, 1);
                                            markStartShown();
                                            done();
                                        }});
}

void CocktailEventController::showEnd(Action<> done) {
    // Who has the reward of the last level has not lost, so there is no talk.
    if (lastRewardedLevel() == maxProgress()) return done();
    IslandCast::tell(loseScreenplay, std::move(done));
}

// No window: the player sees what he gets, and then hears how it tasted.
void CocktailEventController::openRewardPopup(Action<> onClosed) {
    auto* due = dueReward();
    // due points into subRewards, so its distance from the start is its index: the third reward
    // gives 2 and is followed by winScreenPlays[2].
    auto step = size_t(due - subRewards.data());
    auto popups = D::i<IPopupParentProvider>();
    auto reward =
        PopupRewardObject::create(rewardBlueprint, popups ? popups->popupParent() : nullptr, due->product());
    // The object is made before the reward is received. If receiving fails, it is destroyed
    // without being shown, nothing is notified, and onClosed still runs.
    if (!receiveCurrentReward()) {
        destroy(reward->node());
        return onClosed();
    }
    notify(CocktailRewardEvent{due->productName});
    reward->show({this, [this, step, onClosed] {
                      // There may be fewer talks than rewards; a reward without one just closes.
                      if (step >= winScreenPlays.size()) return onClosed();
                      IslandCast::tell(winScreenPlays[step], onClosed);
                  }});
}

}
