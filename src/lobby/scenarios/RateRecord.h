// What is stored of the player's ratings, in the persistent pref "RateUsersPrefs". All values are texts.
#pragma once

#include "core/json/JSONNode.h"

namespace game {

struct RateRecord {
    static constexpr const char* serverSettings = "RateSettings"; // a parameter of the game
    static constexpr const char *prefsKey = "RateUsersPrefs", *showTime = "RateLastRatePopupShowTime",
                                *questsPassed = "RateQuestsPassedFromLastShow",
                                *shownAtLevel = "RateWasShownAtLevel", *showCount = "RateShoWCount",
                                *lastStars = "RateLastStars", *neverAsk = "RateNeverAsk",
                                *buttonClicked = "RateButtonClicked";

    static int number(const JSONNode& record, const char* key) {
        return Text::parse<int>(record[key].value()).value_or(0);
    }
    static void setNumber(const JSONNode& record, const char* key, int value) {
        record.add(key, std::to_string(value));
    }
};

}
