/*
 * Offers a gift in the lobby after a reminder has expired, and reports back through the callback
 * given to doAction(). An unearned gift ends at once; otherwise offer() puts an item into the
 * lobby's idle queue, open() shows the popup and finish() calls back. Two stored values steer it:
 * whether a level was won since the last gift, and how many gifts there were.
 */
#include "outreach/reminders/NotificationExpiredAwardAction.h"

#include "app/scenes/SceneLoaderManager.h"
#include "core/eventbus/GameEvents.h"
#include "core/ports/IPersistentPrefs.h"
#include "core/registry/SceneComponentProvider.h"
#include "data/entities/Player.h"
#include "data/prefs/PersistentPrefModel.h"
#include "goods/claims/Claims.h"
#include "level/Events.h"
#include "lobby/scenarios/LobbyIdleScenario.h"
#include "outreach/reminders/StaticNotificationController.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(NotificationExpiredAwardAction) {
    d.base<NotificationExpiredAction>();
    d.field("newAwardPopupName", &NotificationExpiredAwardAction::newAwardPopupName).tag("names", "popups");
    d.field("awardCount", &NotificationExpiredAwardAction::awardCount);
}

void NotificationExpiredAwardAction::onCreate() {
    subscribe<LevelWon>({this, &NotificationExpiredAwardAction::onLevelWon});
}

void NotificationExpiredAwardAction::onLevelWon() {
    auto prefs = D::i<IPersistentPrefs>();
    // A missing value counts as 1, so there is something to write only after a gift has set it to
    // 0.
    if (prefs && prefs->getInt(levelWonKey, 1) == 0) prefs->setInt(levelWonKey, 1);
}

bool NotificationExpiredAwardAction::isEarned() {
    // Whoever is still at level 1 gets nothing, although the missing mark alone would allow it.
    bool hasWonAny = Player::level() > 1;
    return hasWonAny && D::i<IPersistentPrefs>()->getInt(levelWonKey, 1) != 0;
}

static int giftsSoFar() {
    return D::i<IPersistentPrefs>()->getInt(NotificationExpiredAwardAction::giftsKey, 0);
}

void NotificationExpiredAwardAction::doAction(Action<> callback) {
    actionOnFinish_ = std::move(callback);
    // Remembered so that a gift given meanwhile, here or on another device, shows as a changed
    // count.
    giftsBefore_ = giftsSoFar();
    if (!isEarned()) return finish();
    // The action may be done more than once, but must listen to the scenes just once.
    if (!std::exchange(isListening_, true))
        listen(SceneLoaderManager::instance()->sceneLoaded, {this, &NotificationExpiredAwardAction::offer});
    offer();
}

// Another gift may have taken its place meanwhile: then its reminder is planned anew.
bool NotificationExpiredAwardAction::isDue() const {
    // The callback is empty once finish() has run, so an item still in the queue then fails its
    // condition.
    return actionOnFinish_ && giftsSoFar() == giftsBefore_ &&
           StaticNotificationController::checkIfExpired(id) && isEarned();
}

// Again with each visit of the lobby, until it was seen, or another device has given it.
void NotificationExpiredAwardAction::offer() {
    if (giftsSoFar() != giftsBefore_) return finish();
    // Nothing due or no lobby in this scene: the callback is kept, and the next loaded scene tries
    // again.
    auto queue = isDue() ? S::di<LobbyIdleScenario>() : nullptr;
    if (!queue) return;
    // The queue may ask after this object is gone, so the condition holds a Ref and tests it
    // first.
    queue->addIdle(std::make_shared<AsyncScenarioItem>(
        LobbyTurn::Earned, [self = Ref(this)] { return self && self->isDue(); },
        Action<Action<>>{this, &NotificationExpiredAwardAction::open}));
}

void NotificationExpiredAwardAction::open(const Action<>& done) {
    // Closing ends the whole action. An aborted popup only frees the queue through done(), so the
    // gift can be offered again.
    auto closed = [this, done] {
        finish();
        done();
    };
    D::i<IPopupManager>()->openPopup(newAwardPopupName,
                                     {.opened = {this, &NotificationExpiredAwardAction::onOpened},
                                      .closed = {this, closed},
                                      .aborted = {this, [done] { done(); }}});
}

// The gold and the mark that it was given come together, when the window closes. Gifts are counted, so that this one has the same
// name on all devices of the player.
void NotificationExpiredAwardAction::onOpened(const Ref<Popup>& popup) const {
    auto change = [](const char* pref, int value) {
        return UDModification::createStringUDModification<PersistentPrefModel>(
            pref, PersistentPrefUserData::dataFieldName, Text::toText(value));
    };
    // After 2 gifts this is number 3 and the claim is "cameBack.3". The count becomes 3 and the
    // level mark 0 along with the claim.
    int number = giftsBefore_ + 1;
    std::string gift = Text::format("cameBack.{0}", number);
    popup->objectiveInit(
        {Value(awardCount),
         Value(Claim{
             .id = gift, .mark = gift, .together = {change(levelWonKey, 0), change(giftsKey, number)}})});
}

// The member is emptied before the call, so a callback that starts the action anew doesn't lose
// its new callback.
void NotificationExpiredAwardAction::finish() { std::exchange(actionOnFinish_, {})(); }

}
