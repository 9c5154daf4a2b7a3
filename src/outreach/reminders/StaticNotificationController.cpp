/*
 * Keeps the known reminders by id, and a list of those that were sent with their arrival in Unix
 * time. sendNotification() finds a free arrival by day, enters it in the list, hands it to the
 * device and saves the list; load() reads the list back, and sendRelevantNotifications() hands
 * over what still lies ahead. An entry stays after its arrival until it is cancelled or replaced,
 * and checkIfExpired() relies on that. The state is static, so load() has to empty it before it
 * fills it.
 */
#include "outreach/reminders/StaticNotificationController.h"

#include "core/steplets/DateTimeProvider.h"
#include "core/steplets/TimeUtils.h"
#include "engine/base/Log.h"
#include "engine/device/Prefs.h"
#include "outreach/reminders/LocalNotification.h"
#include "outreach/reminders/NotificationsCollection.h"

namespace game {

// The catalogue holds over stored copies.
void StaticNotificationController::load() {
    idToNotification_.clear();
    added_.clear();
    variables_.clear();
    notificationOn = false;
    auto collection = NotificationsCollection::instance();
    for (auto& one : collection->pushNotifications)
        idToNotification_[one.id] = std::make_shared<SerializedPushNotification>(one);
    for (auto& one : collection->randomPushNotifications)
        idToNotification_[one.id] = std::make_shared<RandomSerializedPushNotification>(one);
    // Runs after the catalogue is in, because addNotification() gives back a known reminder of the
    // same name and so drops the stored copy.
    for (auto& stored : JSONNode::parse(Prefs::getText(storageKey, "{}")).childs())
        addNotification(SerializedPushNotification::fromJson(stored));
    // Comes last, since the saved entries hold only ids, and those unknown by now are left out
    // with a warning.
    loadRelevantNotifications();
}

auto StaticNotificationController::getNotification(int id) -> Notification {
    auto found = idToNotification_.find(id);
    return found == idToNotification_.end() ? nullptr : found->second;
}

auto StaticNotificationController::getNotification(const std::string& name) -> Notification {
    auto found = std::ranges::find(idToNotification_, name, [](auto& entry) { return entry.second->name; });
    return found == idToNotification_.end() ? nullptr : found->second;
}

auto StaticNotificationController::addNotification(Notification added) -> Notification {
    if (auto known = getNotification(added->name)) return known;
    constexpr int firstFree = 1000; // far from those of the catalogue
    // An id of zero or one already taken is replaced: if the highest is 57 the new one is 1000, if
    // it is 1004 the new one is 1005. The object passed in is changed, so its owner sees the id.
    if (!added->id || idToNotification_.contains(added->id))
        added->id =
            std::max(firstFree, idToNotification_.empty() ? 0 : idToNotification_.rbegin()->first + 1);
    idToNotification_[added->id] = added;
    added_.insert(added->id);
    saveAdded();
    return added;
}

auto StaticNotificationController::removeNotification(const std::string& name) -> Notification {
    auto removed = getNotification(name);
    if (!removed) return nullptr;
    cancelNotification(removed->id);
    idToNotification_.erase(removed->id);
    // One from the catalogue is gone only until the next load(), as just the added ones are
    // stored.
    if (added_.erase(removed->id)) saveAdded();
    return removed;
}

void StaticNotificationController::saveAdded() {
    JSONClass stored;
    for (int id : added_)
        if (auto* one = dynamic_cast<SerializedPushNotification*>(idToNotification_[id].get()))
            stored.add(Text::toText(id), one->toJson());
    if (Prefs::getText(storageKey, "{}") == stored.toString()) return;
    Prefs::setText(storageKey, stored.toString());
    Prefs::save();
}

static DateTime outOfNight(DateTime local) {
    using namespace std::chrono;
    constexpr hours from(StaticNotificationController::dndUserHourFrom),
        to(StaticNotificationController::dndUserHourTo);
    auto day = floor<days>(local);
    auto time = local - day;
    if (time >= from && time < to) return local;
    // The seconds within the minute are kept: 03:20:05 becomes 10:00:05 of that day, 23:15:40
    // becomes 10:00:40 of the next. 22:00 itself is already night, 10:00 is not.
    return DateTime(day) + (time < from ? hours(0) : hours(24)) + from + time % minutes(1);
}

std::optional<int64_t> StaticNotificationController::arrivalOf(const IPushNotification& notification) {
    constexpr int mostRounds = 5, distance = 900; // seconds
    if (notification.delay < 1) return {};
    const auto now = DateTimeProvider::now();
    auto local = now + std::chrono::seconds(notification.delay);
    // A shift may end in the night or near another entry, so a round without a shift has to
    // confirm the time. With an entry at 10:05, 23:00 becomes 10:00, then 10:15, then 10:30, which
    // the third round accepts. After five rounds with shifts there is no arrival.
    for (int round = 0; round < mostRounds; ++round) {
        local = outOfNight(local);
        bool isMoved = false;
        for (auto& node : relevantNotifications_) {
            // Its own earlier entry doesn't count, or a reminder sent again would be pushed away
            // from itself.
            if (node.notification->id == notification.id ||
                std::abs(node.arriveTimeStamp - TimeUtils::localToUnixTimeStamp(local)) >= distance)
                continue;
            local += std::chrono::seconds(distance);
            isMoved = true;
        }
        if (isMoved) continue;
        // The limit counts from now, like the delay: at 21:30 a delay of 3600 is moved from 22:30
        // to 10:00 the next day, so a latest of 7200 gives nothing.
        bool isTooLate = notification.latest && local > now + std::chrono::seconds(*notification.latest);
        return isTooLate ? std::nullopt : std::optional(TimeUtils::localToUnixTimeStamp(local));
    }
    return {};
}

void StaticNotificationController::sendNotification(int id) {
    auto notification = getNotification(id);
    if (!notification) return Log::error("Notification with id " + Text::toText(id) + " not exists!");
    if (!notificationOn) return;
    auto arrival = arrivalOf(*notification);
    if (!arrival) return cancelNotification(id); // the earlier one isn't true any more
    // An arrival within one second of the known one changes nothing, not even the text on the
    // device; rePushNotification() gets past that by cancelling first.
    auto known =
        std::ranges::find(relevantNotifications_, id, [](auto& node) { return node.notification->id; });
    if (known == relevantNotifications_.end())
        known = relevantNotifications_.emplace(known);
    else if (std::abs(known->arriveTimeStamp - *arrival) <= 1) // the same, but for the parts of a second
        return;
    *known = {notification, TimeUtils::getUnixTimeStamp(), *arrival};
    handToDevice(*known, known->timeStamp);
    saveRelevantNotifications();
}

void StaticNotificationController::handToDevice(const RelevantNotificationNode& node, int64_t now) {
    // The device gets the seconds left, not the arrival: a reminder due at 4600 and handed over at
    // 1600 gets 3000.
    LocalNotification::sendNotification(*node.notification, node.arriveTimeStamp - now,
                                        substituteVariables(node.notification->message()));
}

void StaticNotificationController::cancelNotification(int id) {
    LocalNotification::cancelNotification(id);
    if (std::erase_if(relevantNotifications_, [&](auto& node) { return node.notification->id == id; }))
        saveRelevantNotifications();
}

void StaticNotificationController::forgetAll() {
    // Walks over the list, so it has to come before the clearing.
    cancelAllNotifications();
    relevantNotifications_.clear();
    saveRelevantNotifications();
}

void StaticNotificationController::cancelAllNotifications() {
    for (auto& node : relevantNotifications_) LocalNotification::cancelNotification(node.notification->id);
}

void StaticNotificationController::sendRelevantNotifications() {
    int64_t now = TimeUtils::getUnixTimeStamp();
    for (auto& node : relevantNotifications_)
        if (notificationOn && node.arriveTimeStamp > now) handToDevice(node, now);
}

void StaticNotificationController::cancelDue(int64_t from, int64_t until) {
    // Goes through a copy, because cancelNotification() erases from the list itself. What is
    // dropped here no longer counts as arrived, so checkExpiredActions() will not run its action.
    for (auto& node : std::vector(relevantNotifications_))
        if (node.arriveTimeStamp > from && node.arriveTimeStamp <= until)
            cancelNotification(node.notification->id);
}

bool StaticNotificationController::checkIfExpired(int id) {
    return std::ranges::any_of(relevantNotifications_, [&](auto& node) {
        return node.notification->id == id && node.arriveTimeStamp <= TimeUtils::getUnixTimeStamp();
    });
}

// Reads letter by letter: with lives set to 5, "{lives} left" gives "5 left". An unknown name
// stands for itself, and a name without its closing brace ends with the message. A backslash takes
// the next letter as it is, and one at the very end vanishes.
std::string StaticNotificationController::substituteVariables(const std::string& message) {
    std::string text, name;
    bool isName = false;
    auto endName = [&] {
        auto known = variables_.find(name);
        text += known == variables_.end() ? name : known->second;
        name.clear();
        isName = false;
    };
    for (size_t i = 0; i < message.size(); ++i) {
        char letter = message[i];
        if (letter == '\\') {
            if (++i < message.size()) (isName ? name : text) += message[i];
        } else if (isName && letter == '}') {
            endName();
        } else if (!isName && letter == '{') {
            isName = true;
        } else {
            (isName ? name : text) += letter;
        }
    }
    if (isName) endName();
    return text;
}

void StaticNotificationController::saveRelevantNotifications() {
    JSONArray nodes;
    for (auto& node : relevantNotifications_) {
        // Only the id and the times are stored; the text is made anew from the reminder at each
        // handing over.
        JSONClass json;
        json.add("sended_time", Text::toText(node.timeStamp));
        json.add("id", Text::toText(node.notification->id));
        json.add("arriving_time", Text::toText(node.arriveTimeStamp));
        nodes.add(json);
    }
    Prefs::setText(prefsKey, nodes.toString());
    Prefs::save();
}

void StaticNotificationController::loadRelevantNotifications() {
    relevantNotifications_.clear();
    for (auto& json : JSONNode::parse(Prefs::getText(prefsKey, "[]")).childs()) {
        int id = json["id"].asInt();
        if (auto notification = getNotification(id))
            relevantNotifications_.push_back(
                {notification, json["sended_time"].asLong(), json["arriving_time"].asLong()});
        else
            Log::warning("No notification with id : " + Text::toText(id));
    }
}

}
