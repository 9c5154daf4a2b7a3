/*
 * Stores a reminder as JSON, makes it again from there and looks up its texts. toJson() and read()
 * are virtual, so the random kind adds its own fields to those of the base. What is stored are the
 * keys of the texts, and title() and message() look them up when they are asked.
 */
#include "outreach/reminders/SerializedPushNotification.h"

#include "core/i18n/Localization.h"
#include "engine/base/Describe.h"
#include "outreach/reminders/RandomSerializedPushNotification.h"

namespace game {

DESCRIBE(SerializedPushNotification) {
    using T = SerializedPushNotification;
    d.field("id", &T::id);
    d.field("name", &T::name);
    // The described names differ from the members: "title" and "message" hold keys, not finished
    // texts.
    d.field("title", &T::titleKey);
    d.field("message", &T::messageKey).tag("names", "texts");
    d.field("delay", &T::delay);
    d.field("periodic", &T::periodic);
    d.field("timeOut", &T::timeOut);
}

std::string SerializedPushNotification::title() const { return Localization::get(titleKey); }
std::string SerializedPushNotification::message() const { return Localization::get(messageKey); }

JSONNode SerializedPushNotification::toJson() const {
    // Turns a colour part from 0 to 1 into 0 to 255, rounded: 0.5 gives 127.5 and so 128.
    auto part = [](float value) { return int(std::lround(value * 255)); };
    JSONClass json;
    // These names begin with capitals, unlike the described ones above. read() looks for the same
    // spelling, so both have to change together.
    json.add("Id", Text::toText(id));
    json.add("Message", messageKey);
    json.add("Title", titleKey);
    json.add("Delay", Text::toText(delay));
    json.add("Periodic", Text::toText(periodic));
    json.add("TimeOut", Text::toText(timeOut));
    json.add("Name", name);
    json.add("Color", Text::format("RGBA({0}, {1}, {2}, {3})", part(color.r), part(color.g), part(color.b),
                                   part(color.a)));
    json.add("Sound", Text::toText(sound));
    json.add("Vibrate", Text::toText(vibrate));
    json.add("Lights", Text::toText(lights));
    json.add("Icon", icon);
    return json;
}

std::shared_ptr<SerializedPushNotification> SerializedPushNotification::fromJson(const JSONNode& json) {
    // Without a "type", as the base class writes it, the plain kind is made.
    bool isRandom = json["type"].value() == RandomSerializedPushNotification::typeName;
    auto made = isRandom ? std::make_shared<RandomSerializedPushNotification>()
                         : std::make_shared<SerializedPushNotification>();
    // The call is virtual: a random reminder also reads its prefixes and its count.
    made->read(json);
    return made;
}

void SerializedPushNotification::read(const JSONNode& json) {
    id = json["Id"].asInt();
    messageKey = json["Message"].value();
    titleKey = json["Title"].value();
    delay = json["Delay"].asLong();
    periodic = json["Periodic"].asBool();
    timeOut = json["TimeOut"].asLong();
    name = json["Name"].value();
    sound = json["Sound"].asBool();
    vibrate = json["Vibrate"].asBool();
    lights = json["Lights"].asBool();
    icon = json["Icon"].value();
}

}
