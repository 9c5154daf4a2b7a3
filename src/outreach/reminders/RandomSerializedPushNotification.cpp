/*
 * Builds the text keys of a reminder from a prefix and a drawn number. title() and message() share
 * number(), which draws once and keeps the result, so both belong to the same text.
 */
#include "outreach/reminders/RandomSerializedPushNotification.h"

#include "core/i18n/Localization.h"
#include "engine/base/Describe.h"
#include "engine/base/Random.h"

#include <random>

namespace game {

DESCRIBE(RandomSerializedPushNotification) {
    using T = RandomSerializedPushNotification;
    d.base<SerializedPushNotification>();
    d.field("count", &T::count);
    d.field("locPrefix", &T::locPrefix);
    d.field("titlePrefix", &T::titlePrefix);
}

// Not by the game's own chance, which decides about the levels.
std::string RandomSerializedPushNotification::number() const {
    static Random chance{std::random_device()()};
    // Below 0 means not drawn yet. A count of 3 gives the bounds 1 and 4; a count of 0 is treated
    // as 1.
    if (randomNum_ < 0) randomNum_ = chance.range(1, std::max(1, count) + 1);
    return Text::toText(randomNum_);
}

std::string RandomSerializedPushNotification::title() const {
    return Localization::get(locPrefix + titlePrefix + number());
}
std::string RandomSerializedPushNotification::message() const {
    return Localization::get(locPrefix + number());
}

JSONNode RandomSerializedPushNotification::toJson() const {
    auto json = SerializedPushNotification::toJson();
    // By this mark SerializedPushNotification::fromJson() knows which class to make.
    json.add("type", typeName);
    json.add("locPrefix", locPrefix);
    json.add("titlePrefix", titlePrefix);
    json.add("count", Text::toText(count));
    return json;
}

void RandomSerializedPushNotification::read(const JSONNode& json) {
    // The base reads its own fields first, from the same node.
    SerializedPushNotification::read(json);
    locPrefix = json["locPrefix"].value();
    titlePrefix = json["titlePrefix"].value();
    count = json["count"].asInt();
}

}
