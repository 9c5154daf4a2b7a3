/*
 * Decides when the question for a rating is due and keeps the record that this rests on. Events
 * feed it between questions: a closed CompleteLocationPopup marks a good moment, and quests that
 * turn Abandoned are counted in the persistent prefs. checkCondition weighs these against the
 * game's parameters and the last answer. execute starts the count and the clock anew before it
 * hands over to RateUsPopup, whose closing or abort ends the item.
 */
#include "lobby/scenarios/RatePopupScenarioItem.h"

#include "core/eventbus/GameEvents.h"
#include "core/registry/SceneComponentProvider.h"
#include "core/steplets/DateTimeProvider.h"
#include "core/steplets/StoredMoment.h"
#include "data/entities/Player.h"
#include "data/parameters/GameParameters.h"
#include "data/prefs/PersistentPrefsManager.h"
#include "engine/device/Device.h"
#include "level/Events.h"
#include "level/session/LobbyToInGamePasser.h"
#include "lobby/scenarios/RateUsPopup.h"
#include "models/catalogue/ILevelsProfile.h"
#include "models/catalogue/LvlModel.h"
#include "ui/Events.h"

namespace game {

DESCRIBE(RatePopupScenarioItem) {
    d.base<AbstractScenarioItem>();
    d.field("ratingPopupName", &RatePopupScenarioItem::ratingPopupName).tag("names", "popups");
}

void RatePopupScenarioItem::onCreate() {
    SceneComponentProvider::registerComponent<RatePopupScenarioItem>(this);
    subscribe<QuestStateChanged>({this, &RatePopupScenarioItem::onQuestStateChanged});
    subscribe<PopupClosed>({this, [this](const PopupClosed& event) {
                                // The mark lasts until execute clears it, so a good moment isn't
                                // lost while other conditions still fail.
                                if (event.popupType == "CompleteLocationPopup") isDayOver_ = true;
                            }});
    auto prefs = D::i<PersistentPrefsManager>();
    std::string settings = serverSettings().toString();
    if (prefs && serverSettings().count() && prefs->get(RateRecord::serverSettings) != settings)
        prefs->set(RateRecord::serverSettings, settings);
}

void RatePopupScenarioItem::onDestroy() {
    if (auto events = D::i<GameEventManager>())
        events->unsubscribe<QuestStateChanged>({this, &RatePopupScenarioItem::onQuestStateChanged});
}

bool RatePopupScenarioItem::isHappyMoment() const {
    if (isDayOver_) return true;
    auto passer = LobbyToInGamePasser::instance();
    auto result = passer ? passer->lastInGameResultEventArgs() : nullptr;
    auto level = result ? passer->lastRunnedLvl : nullptr;
    auto tries = D::i<ILevelsProfile>();
    if (!level || !tries || result->getArg("eventId").as<std::string>() != LevelWon::eventName) return false;
    auto episode = level->episode();
    // The level won last counts only if no attempt at it was lost.
    return tries->lostAttempts(level->title(), episode ? episode->name() : "") == 0;
}

JSONNode RatePopupScenarioItem::serverSettings() {
    auto parameters = D::i<GameParameters>();
    return parameters ? parameters->data().toJson(RateRecord::serverSettings) : JSONClass();
}

void RatePopupScenarioItem::saveUserPrefs(const JSONNode& record) {
    D::i<PersistentPrefsManager>()->set(RateRecord::prefsKey, record.toString());
}

void RatePopupScenarioItem::onQuestStateChanged(const QuestStateChanged& event) {
    if (event.questState != QuestState::Abandoned) return;
    JSONNode record = D::i<PersistentPrefsManager>()->getJSON(RateRecord::prefsKey);
    RateRecord::setNumber(record, RateRecord::questsPassed,
                          RateRecord::number(record, RateRecord::questsPassed) + 1);
    saveUserPrefs(record);
}

// Since the last time.
int RatePopupScenarioItem::questsNeeded(int level) {
    // Level 90 still needs 9 quests, 91 to 165 need 6, 166 to 220 need 4, and from 221 on it is 6
    // again.
    if (level <= 90) return 9;
    if (level <= 165) return 6;
    return level <= 220 ? 4 : 6;
}

bool RatePopupScenarioItem::checkCondition() {
    constexpr const char* platforms[] = {"Editor", "Android", "Iphone", "Windows", "Other"};
    auto prefs = D::i<PersistentPrefsManager>();
    JSONNode settings = serverSettings();
    int level = Player::level();
    // The platform's number is the index into the names above, so their order must follow the
    // enum. A missing RemoteCondition reads as 0 and so sets no real lower level.
    if (!isHappyMoment() || !prefs || !prefs->isReady() ||
        !settings[platforms[int(Device::platform())]].asBool() ||
        level < RateRecord::number(settings, remoteCondition))
        return false;

    JSONNode record = prefs->getJSON(RateRecord::prefsKey);
    int stars = RateRecord::number(record, RateRecord::lastStars);
    if (RateRecord::number(record, RateRecord::neverAsk) > 0 || stars > 3) return false;
    auto lastTime = parseDateTime(record[RateRecord::showTime].value());
    if (!lastTime) return true; // the first time
    // A corrected time is stored at once, so that later checks count the pause from the same
    // moment.
    if (StoredMoment::correct(*lastTime, DateTimeProvider::now())) {
        record.add(RateRecord::showTime, toText(*lastTime));
        saveUserPrefs(record);
    }
    // With no stars on record the next question waits 2 days, after one to three stars 7. With 2
    // stars at level 100 that means 7 days and 6 quests.
    auto pause = std::chrono::days(stars < 1 ? 2 : 7);
    return DateTimeProvider::now() - *lastTime >= pause &&
           RateRecord::number(record, RateRecord::questsPassed) >= questsNeeded(level);
}

void RatePopupScenarioItem::execute() {
    isDayOver_ = false;
    JSONNode record = D::i<PersistentPrefsManager>()->getJSON(RateRecord::prefsKey);
    record.add(RateRecord::showTime, toText(DateTimeProvider::now()));
    RateRecord::setNumber(record, RateRecord::questsPassed, 0);
    RateRecord::setNumber(record, RateRecord::shownAtLevel, Player::level());
    RateRecord::setNumber(record, RateRecord::showCount,
                          RateRecord::number(record, RateRecord::showCount) + 1);
    // ask reads the record from the prefs again and stores it at closing, so the new time and
    // counts must be there first.
    saveUserPrefs(record);
    RateUsPopup::ask(ratingPopupName, {this, &RatePopupScenarioItem::finishExecute});
}

}
