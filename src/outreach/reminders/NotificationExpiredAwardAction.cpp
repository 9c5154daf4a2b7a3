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
    if (prefs && prefs->getInt(levelWonKey, 1) == 0) prefs->setInt(levelWonKey, 1);
}

bool NotificationExpiredAwardAction::isEarned() {
    bool hasWonAny = Player::level() > 1;
    return hasWonAny && D::i<IPersistentPrefs>()->getInt(levelWonKey, 1) != 0;
}

void NotificationExpiredAwardAction::doAction(Action<> callback) {
    actionOnFinish_ = std::move(callback);
    if (!isEarned()) return finish();
    isDue_ = true;
    listen(SceneLoaderManager::instance()->sceneLoaded, {this, &NotificationExpiredAwardAction::offer});
    offer();
}

// Again with each visit of the lobby, until it was seen. What has ended meanwhile is summed up first.
void NotificationExpiredAwardAction::offer() {
    auto queue = isDue_ ? S::di<LobbyIdleScenario>() : nullptr;
    if (!queue) return;
    auto isDue = [self = Ref(this)] { return self && self->isDue_ && isEarned(); };
    queue->addIdle(std::make_shared<AsyncScenarioItem>(
        LobbyTurn::Order, isDue, Action<Action<>>{this, &NotificationExpiredAwardAction::open}));
}

void NotificationExpiredAwardAction::open(const Action<>& done) {
    auto closed = [this, done] {
        finish();
        done();
    };
    D::i<IPopupManager>()->openPopup(newAwardPopupName,
                                     {.opened = {this, &NotificationExpiredAwardAction::onOpened},
                                      .closed = {this, closed},
                                      .aborted = {this, [done] { done(); }}});
}

// The gold and the mark that it was given come together, when the window closes.
void NotificationExpiredAwardAction::onOpened(const Ref<Popup>& popup) const {
    Claim claim{.together = {UDModification::createStringUDModification<PersistentPrefModel>(
                    levelWonKey, PersistentPrefUserData::dataFieldName, "0")}};
    popup->objectiveInit({Value(awardCount), Value(claim)});
}

void NotificationExpiredAwardAction::finish() {
    isDue_ = false;
    std::exchange(actionOnFinish_, {})();
}

}
