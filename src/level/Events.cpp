/*
 * Lists the fields of the level's events under string keys, which in places differ from the member
 * names. A derived event with fields of its own names its base first, so that shared fields are
 * written down once. Events that declare no describe, such as SessionStarted, use the one they
 * inherit.
 */
#include "level/Events.h"

#include "core/eventbus/OptionalField.h"

namespace game {

DESCRIBE(SessionEvent) {
    d.field("lvlId", &SessionEvent::lvlId);
    d.field("lastLvlNumber", &SessionEvent::lastLvlNumber);
}
DESCRIBE(SessionResumed) {
    d.base<SessionEvent>();
    d.field("lvl", &SessionResumed::lvl);
}
DESCRIBE(StepFinished) {
    d.base<SessionEvent>();
    d.field("lvl", &StepFinished::lvl);
    d.field("count", &StepFinished::count);
}
DESCRIBE(InGameResourceRestored) { d.field("name", &InGameResourceRestored::name); }
// Has four keys in common with BoostClicked but no shared base, so a field meant for both must be
// added twice.
DESCRIBE(BoostUsed) {
    d.field("boostName", &BoostUsed::boostName);
    d.field("lvlTitle", &BoostUsed::lvlTitle);
    d.field("isPreInGameBoost", &BoostUsed::isPreInGameBoost);
    d.field("isAutoActivatedBoost", &BoostUsed::isAutoActivatedBoost);
    d.field("amount", &BoostUsed::amount);
}
DESCRIBE(BoostClicked) {
    d.field("boostName", &BoostClicked::boostName);
    d.field("lvlTitle", &BoostClicked::lvlTitle);
    d.field("isPreInGameBoost", &BoostClicked::isPreInGameBoost);
    d.field("isAutoActivatedBoost", &BoostClicked::isAutoActivatedBoost);
}
// Serves BlobDisplayed and BlobHidden as well, which add no fields and differ in eventName.
DESCRIBE(BlobEvent) {
    d.field("lvlTitle", &BlobEvent::lvlTitle);
    d.field("blobType", &BlobEvent::blobType);
    d.field("blobName", &BlobEvent::blobName);
    d.field("controllerType", &BlobEvent::controllerType);
    d.field("controllerName", &BlobEvent::controllerName);
}
DESCRIBE(LevelEvent) {
    d.field("lvlTitle", &LevelEvent::lvlTitle);
    d.field("episodeName", &LevelEvent::episodeName);
    d.field("currentScore", &LevelEvent::currentScore);
    d.field("difficulty", &LevelEvent::difficulty);
    d.field("isMainSeason", &LevelEvent::isMainSeason);
    // Both members are std::optional and so go through optionalField.
    optionalField(d, "questStars", &LevelEvent::questStars);
    optionalField(d, "DoNotTrack", &LevelEvent::doNotTrack);
}
DESCRIBE(LevelStarted) {
    d.base<LevelEvent>();
    d.field("episodeTitle", &LevelStarted::episodeTitle);
}
DESCRIBE(LevelWon) {
    d.base<LevelEvent>();
    d.field("isFirstLevelComplete", &LevelWon::isFirstLevelComplete);
    optionalField(d, "currentStarCount", &LevelWon::currentStarCount);
    // The key is one dotted string and has nothing of the member's name but its last word.
    optionalField(d, "inGameResourceStepType.left", &LevelWon::movesLeft);
}
// LevelLeft inherits this description. The vector reasons goes under a singular key.
DESCRIBE(LevelLost) {
    d.base<LevelEvent>();
    d.field("progress", &LevelLost::progress);
    d.field("reason", &LevelLost::reasons);
}

}
