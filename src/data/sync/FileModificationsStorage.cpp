#include "data/sync/FileModificationsStorage.h"

#include "core/settings/DeviceIDHelper.h"
#include "core/util/Crc32.h"
#include "core/util/Sha256.h"
#include "data/resources/Gift.h"
#include "data/resources/Growth.h"
#include "engine/base/PrivateTexts.h"

namespace game {

namespace {

// In place of its number, 1: a server that has lost it won't hear of it again.
constexpr int unknownGift = 2;

// By which a device is known again, and nobody can log in.
std::string traceOf(const std::string& device) { return Sha256::of("trace of " + device); }

}

FileModificationsStorage::FileModificationsStorage(std::shared_ptr<GEUserDataFileStorage> progress)
    : progress_(std::move(progress)), deviceID_(DeviceIDHelper::get()) {}

void FileModificationsStorage::store(const UDModification& modification, UDChange change) {
    if (!isKept()) return;
    ModificationInfo info(modification, change, nextID());
    if (info.model_type.empty()) return;
    add(info);
    if (dynamic_cast<const Growth*>(&modification))
        unsynced()[Text::toText(info.id)][grownKey] = change.delta.value_or(0);
    if (info.id % mergeInterval == 0) merge();
}

JSONClass FileModificationsStorage::toJson(const ModificationInfo& info) const {
    return info.toJson(isGift(info) ? info.device_id : deviceID_);
}

void FileModificationsStorage::add(const ModificationInfo& info) {
    unsynced()[Text::toText(info.id)] = toJson(info);
    progress_->data()[nextIdKey] = info.id + 1;
}

void FileModificationsStorage::storeModification(const UDModification& modification,
                                                 const GEUDFieldNumeric& field, int64_t before) {
    if (field.strategy() == SyncStrategy::Delta) {
        if (field.value() != before) store(modification, {.delta = field.value() - before});
    } else if (field.value() != before || field.strategy() == SyncStrategy::LastChange) {
        store(modification, {.value = field.value()});
    }
}

int64_t FileModificationsStorage::unsentGrowth(const std::string& resource) const {
    int64_t growth = 0, spent = 0;
    for (auto& change : unsynced().childs()) {
        ModificationInfo info(change);
        if (info.model_name != resource || info.field_name != ResourceUserData::valueFieldName) continue;
        if (int64_t grown = change[grownKey].asLong()) {
            int64_t again = std::clamp<int64_t>(grown, 0, spent);
            growth += grown - again;
            spent -= again;
        } else {
            spent = std::max<int64_t>(0, spent - change["field_delta"].asLong());
        }
    }
    return growth;
}

bool FileModificationsStorage::takeGift(const Gift& gift) {
    std::string name = std::string(giftPrefix) + gift.mark + ":" + gift.model_name_id;
    if (latestApplied().containsKey(name) || untoldGifts().containsKey(name)) return false;
    if (isKept())
        storeGift(name, gift, gift.change);
    else
        untoldGifts()[name] = gift.change.delta.value_or(0);
    return true;
}

// Until it is sent it has a number of this device: so it is known what came before and after it.
void FileModificationsStorage::storeGift(const std::string& name, const UDModification& modification,
                                         UDChange change) {
    latestApplied()[name] = 1;
    ModificationInfo info(modification, change, nextID());
    info.device_id = name;
    info.apply_time = 0;
    add(info);
}

JSONClass FileModificationsStorage::untoldGifts() const {
    JSONNode gifts = progress_->data()[untoldGiftsKey];
    if (gifts.isArray()) { // earlier versions kept the changes, and each name a second time
        JSONClass amounts;
        for (auto& gift : gifts.childs()) {
            std::string name = gift["device_id"].value();
            amounts[name] = gift["field_delta"].asLong();
            latestApplied().remove(name);
        }
        progress_->data()[untoldGiftsKey] = amounts;
    }
    return progress_->data()[untoldGiftsKey].asObject();
}

int64_t FileModificationsStorage::storeUntoldGifts(const UDModification& modification) {
    int64_t sum = 0;
    if (modification.field_name != ResourceUserData::valueFieldName) return sum;
    JSONNode untold = untoldGifts();
    for (auto& [name, amount] : untold.members()) {
        if (!name.ends_with(":" + modification.model_name_id)) continue;
        sum += amount.asLong();
        storeGift(name, modification, {.delta = amount.asLong()});
        untold.remove(name);
    }
    return sum;
}

void FileModificationsStorage::storeAll(const GEUserData& userData) {
    auto model = userData.model();
    for (GEUDField* field : userData.fields()) {
        if (model->isNonSynced()) continue;
        auto modification =
            UDModification::createUDModification(Type::of(*model), model->name(), field->name(), {});
        int64_t given = storeUntoldGifts(*modification);
        if (field->isDefault() && !given) continue;
        modification->applyTime = field->lastModificationTime();
        if (auto* number = dynamic_cast<GEUDFieldNumeric*>(field)) {
            storeModification(*modification, *number, number->defaultValue() + given);
        } else {
            modification->isString = true;
            modification->string_value = dynamic_cast<GEUDFieldString&>(*field).value();
            storeModification(*modification);
        }
    }
}

static std::string fieldOf(const JSONNode& modification) {
    return modification["model_type"].value() + "/" + modification["model_name"].value() + "/" +
           modification["field_name"].value();
}

// A server refuses what is too long, and all that comes with it. So a long text that is a short one now goes as that.
JSONArray FileModificationsStorage::takeForSending() {
    constexpr size_t isLong = 100'000;
    std::map<std::string, JSONNode> texts; // by field
    for (auto& one : unsynced().childs())
        if (one["is_string"].asBool()) texts[fieldOf(one)] = one["field_value"];
    JSONArray oldest;
    for (auto& [id, modification] : unsynced().members()) {
        if (oldest.count() == mostAtOnce) break;
        if (modification["field_value"].value().size() > isLong)
            if (auto& now = texts[fieldOf(modification)]; now.value().size() <= isLong)
                modification["field_value"] = now;
        ModificationInfo info(modification);
        if (isGift(info)) info.id = 1;
        oldest.add(toJson(info)); // what was read from a file is all texts
        progress_->data()[firstUnsentIdKey] = modification["id"].asInt() + 1;
    }
    return oldest;
}

bool FileModificationsStorage::deleteModificationsFromStorage(const JSONArray& modifications) {
    for (auto& modification : modifications.childs()) {
        if (isGift(ModificationInfo(modification))) {
            for (auto& [id, one] : unsynced().members())
                if (one["device_id"].value() == modification["device_id"].value()) unsynced().remove(id);
            continue;
        }
        unsynced().remove(modification["id"].value());
        noteArrival(modification["id"].asInt());
    }
    return isEmpty() && progress_->data().remove(tellsAllKey) != nullptr;
}

void FileModificationsStorage::noteArrival(int id) {
    progress_->data()[lastArrivedKey] = std::max(number(lastArrivedKey), id);
}

void FileModificationsStorage::deleteAllModificationsFromStorage() {
    if (isKept()) keep();
    for (auto* key : {lastArrivedKey, tellsAllKey, untoldGiftsKey}) progress_->data().remove(key);
    for (auto& name : latestApplied().getKeys())
        if (isGift(name)) latestApplied().remove(name); // they are given anew
    takePostponed();
}

FileModificationsStorage::LatestIDs FileModificationsStorage::getLatestAppliedIDs() const {
    LatestIDs ids;
    for (auto& [device, id] : latestApplied().members()) ids[device] = id.asInt();
    auto unsent = unsynced().members();
    ids[deviceID_] = (unsent.empty() ? nextID() : unsent.front().second["id"].asInt()) - 1;
    return ids;
}

uint32_t FileModificationsStorage::sumOfGifts() const {
    std::set<std::string> gifts;
    for (auto& [name, id] : latestApplied().members())
        if (isGift(name) && id.asInt() != unknownGift) gifts.insert(name);
    for (auto& change : unsynced().childs()) gifts.erase(change["device_id"].value());
    Crc32 sum;
    for (auto& name : gifts)
        for (std::string_view part : {std::string_view(name), std::string_view("\n")})
            sum.update({reinterpret_cast<const uint8_t*>(part.data()), part.size()});
    return sum.result();
}

void FileModificationsStorage::hideDevices() const {
    for (auto& device : latestApplied().getKeys())
        if (!isGift(device)) PrivateTexts::add(device);
}

std::vector<JSONNode> FileModificationsStorage::takeNew(const std::vector<JSONNode>& received,
                                                        LatestIDs latest) {
    std::vector<JSONNode> added;
    std::vector<ModificationInfo> displaced;
    std::set<std::pair<std::string, int>> seen;
    int lastArrived = 0, lastOwn = 0;
    for (auto& json : received) {
        ModificationInfo info(json);
        if (info.device_id.empty() || info.field_name.empty()) continue;
        if (info.id <= latest[info.device_id] || !seen.emplace(info.device_id, info.id).second) continue;
        if (info.device_id == deviceID_) {
            noteArrival(info.id);
            lastOwn = std::max(lastOwn, info.id);
            progress_->data()[nextIdKey] = std::max(nextID(), info.id + 1);
            if (JSONNode own = unsynced().remove(Text::toText(info.id)); own != nullptr) {
                if (ModificationInfo(own) == info) { // it has arrived
                    lastArrived = std::max(lastArrived, info.id);
                    continue;
                }
                displaced.emplace_back(own);
            }
        } else {
            latestApplied()[info.device_id] = std::max(latestApplied()[info.device_id].asInt(), info.id);
        }
        added.push_back(json);
    }
    for (auto& [id, one] : unsynced().members()) // so have the gifts that were sent before
        if (ModificationInfo info(one); isGift(info) && info.id < lastArrived) unsynced().remove(id);
    // Merged changes leave gaps: a number from there is lower than what the other devices know, and they'd never ask for it.
    for (auto& [id, one] : unsynced().members())
        if (ModificationInfo info(one); !isGift(info) && info.id < lastOwn) {
            displaced.push_back(info);
            unsynced().remove(id);
        }
    hideDevices();
    std::ranges::sort(displaced, {}, &ModificationInfo::id);
    for (auto& info : displaced) {
        info.id = nextID();
        add(info);
    }
    return added;
}

// The changes from here on are never merged with earlier ones.
void FileModificationsStorage::expectServerProgress(ServerProgress progress, bool mayBeEmpty,
                                                    bool isSamePlayer) {
    JSONClass expected;
    JSONNode earlier = isExpected(progress) ? JSONNode(progress_->data()[expectedKey]) : JSONNode();
    expected["as"] = int(progress);
    expected["from"] = earlier.isObject() ? earlier["from"].asInt() : nextID();
    expected["isSamePlayer"] = isSamePlayer && (!earlier.isObject() || earlier["isSamePlayer"].asBool());
    expected["mayBeEmpty"] = mayBeEmpty;
    progress_->data()[expectedKey] = expected;
    progress_->data()[firstUnsentIdKey] = nextID();
}

bool FileModificationsStorage::isExpectedProgress(const std::vector<JSONNode>& received) const {
    JSONNode expected = progress_->data()[expectedKey];
    if (received.empty()) return expected["mayBeEmpty"].asBool();
    int arrived = expected["isSamePlayer"].asBool() ? number(lastArrivedKey) : 0;
    return !arrived || std::ranges::any_of(received, [&](const JSONNode& change) {
        return change["device_id"].value() == deviceID_ && change["id"].asInt() >= arrived;
    });
}

bool FileModificationsStorage::isRefused(const std::vector<JSONNode>& received) const {
    JSONNode expected = progress_->data()[expectedKey];
    if (expected["mayBeEmpty"].asBool() || !isExpected(ServerProgress::Replaces)) return false;
    auto all = received;
    for (auto& change : unsynced().childs()) // what comes on top
        if (change["id"].asInt() >= expected["from"].asInt()) all.push_back(change);
    return isShorter(all);
}

bool FileModificationsStorage::isShorter(const std::vector<JSONNode>& progress) const {
    std::set<std::string> won;
    for (auto& change : progress)
        if (ModificationInfo info(change); info.winsLevel()) won.insert(info.model_name);
    return won.size() < wonLevels().size();
}

std::set<std::string> FileModificationsStorage::wonLevels() const {
    std::set<std::string> won;
    for (auto& [name, level] : progress_->data()["lvls"].members())
        if (level["state"].asInt() >= ModificationInfo::levelWonState) won.insert(name);
    return won;
}

bool FileModificationsStorage::isServerNew(int wonLevelsThere) const {
    if (wonLevelsThere || !hasEverArrived() || isServerProgressExpected()) return false;
    auto won = wonLevels();
    for (auto& change : unsynced().childs())
        if (ModificationInfo info(change); info.winsLevel()) won.erase(info.model_name);
    return !won.empty();
}

void FileModificationsStorage::askWhetherServerIsEmpty() {
    expectServerProgress(ServerProgress::Replaces, true, true);
    for (const char* key : {"isOnlyAsking", "staysIfEmpty"}) progress_->data()[expectedKey][key] = true;
}

void FileModificationsStorage::refuseProgress() {
    if (progress_->data()[expectedKey]["isSamePlayer"].asBool()) keepProgress();
}

bool FileModificationsStorage::hasEverArrived() const {
    return number(lastArrivedKey) ||
           std::ranges::any_of(latestApplied().getKeys(), [](auto& device) { return !isGift(device); });
}

bool FileModificationsStorage::setPlayer(const std::string& userId) {
    player_ = userId;
    if (userId.empty()) return false;
    JSONNode data = progress_->data();
    std::string owner = data[ownerKey].value();
    if (owner == userId) { // the device has never gone over
        if (isServerProgressExpected() && !isExpected(ServerProgress::Replaces)) keepProgress();
        // The game has ended before all had arrived, and another device may have told it since.
        if (!data.containsKey(tellsAllKey) || isTelling_) return false;
    }
    if (isServerProgressExpected()) return false;
    if (owner.empty() && hasEverArrived()) {
        data[ownerKey] = userId;
        return true;
    }
    expectServerProgress(hasEverArrived() ? ServerProgress::TakesTurn : ServerProgress::Joins, true, false);
    data[expectedKey]["staysIfEmpty"] = true;
    return true;
}

bool FileModificationsStorage::stay() {
    keepProgress();
    progress_->data()[ownerKey] = player_;
    if (!hasEverArrived()) return false;
    progress_->data()[tellsAllKey] = isTelling_ = true;
    keep();
    for (auto& device : latestApplied().getKeys())
        if (isGift(device))
            latestApplied()[device] = unknownGift;
        else
            latestApplied().remove(device);
    progress_->data().remove(lastArrivedKey);
    return true;
}

void FileModificationsStorage::recognise(const std::vector<JSONNode>& received, bool isOfOtherAccount) {
    if (!staysIfServerIsEmpty()) return;
    int lastThere = 0;
    int64_t time = 0;
    for (auto& change : received)
        if (ModificationInfo own(change); own.device_id == deviceID_) {
            lastThere = std::max(lastThere, own.id);
            time = std::max(time, own.apply_time);
        }
    // Since then nothing was earned or spent here, but for what grows by itself.
    bool isOlderCopy =
        lastThere >= nextID() && !isShorter(received) &&
        std::ranges::none_of(progress_->data()["resources"].childs(), [=](auto& resource) {
            return resource[ResourceUserData::lastRestoreStartTimeFieldName] == nullptr &&
                   resource[ResourceUserData::lastChangeValueTimeFieldName]["v"].asLong() > time;
        });
    if (isOfOtherAccount ? lastThere > 0 : isOlderCopy)
        progress_->data()[expectedKey]["as"] = int(ServerProgress::TakesTurn);
    else if (!isOfOtherAccount)
        progress_->data()[expectedKey]["as"] = int(ServerProgress::Joins);
}

bool FileModificationsStorage::knowsAll(const std::vector<JSONNode>& received) const {
    LatestIDs latest = getLatestAppliedIDs();
    latest[deviceID_] = nextID() - 1;
    return !received.empty() && std::ranges::all_of(received, [&](const JSONNode& change) {
        return change["id"].asInt() <= latest[change["device_id"].value()];
    });
}

std::vector<ModificationInfo> FileModificationsStorage::givenUp() const {
    std::vector<ModificationInfo> changes;
    if (!isExpected(ServerProgress::Replaces)) return changes;
    int from = progress_->data()[expectedKey]["from"].asInt();
    for (auto& change : unsynced().childs())
        if (change["id"].asInt() < from) changes.emplace_back(change);
    return changes;
}

std::vector<JSONNode> FileModificationsStorage::startAnewFrom(const std::vector<JSONNode>& received) {
    JSONNode data = progress_->data();
    if (isExpected(ServerProgress::Replaces)) {
        int from = data[expectedKey]["from"].asInt();
        for (auto& [id, modification] : unsynced().members())
            if (modification["id"].asInt() < from) unsynced().remove(id);
    } else {
        JSONNode left = data[leftBehindKey].asObject();
        if (isExpected(ServerProgress::TakesTurn) && unsynced().count())
            left[data[ownerKey].value()] = unsynced();
        JSONNode own = left.remove(player_);
        data[unsyncedKey] = own.isObject() ? own : JSONNode(JSONClass());
        data[firstUnsentIdKey] = nextID(); // the server may have some of them
        takeOver(received);
    }
    if (!player_.empty()) data[ownerKey] = player_;
    data[latestAppliedKey] = JSONClass();
    for (auto* key : {lastArrivedKey, tellsAllKey}) data.remove(key);
    takePostponed();
    keepProgress();

    // What comes on top may have arrived already: then it is among the received ones, which takeNew() leaves out.
    std::vector<JSONNode> own = unsynced().childs(), all = takeNew(received, {});
    for (auto& change : own) {
        ModificationInfo info(change);
        if (isGift(info) && latestApplied()[info.device_id].asInt()) continue;
        if (isGift(info)) latestApplied()[info.device_id] = 1;
        all.push_back(change);
    }
    return all;
}

// Since somebody else has deleted what was here, they bear a trace of the id that this device had.
void FileModificationsStorage::takeOver(const std::vector<JSONNode>& received) {
    std::set<std::pair<std::string, int>> arrived;
    for (auto& change : received) arrived.emplace(traceOf(change["device_id"].value()), change["id"].asInt());
    for (auto& [id, change] : unsynced().members()) {
        ModificationInfo info(change);
        if (isGift(info) || info.device_id == deviceID_) continue;
        if (arrived.contains({info.device_id, info.id}))
            unsynced().remove(id);
        else
            unsynced()[id] = toJson(info);
    }
}

JSONClass FileModificationsStorage::ofOthers() const {
    JSONNode left = JSONNode::parse(progress_->data()[leftBehindKey].toString());
    if (!left.count()) return nullptr;
    for (auto& changes : left.childs())
        for (auto& change : changes.childs())
            if (change["device_id"].value() == deviceID_) change["device_id"] = traceOf(deviceID_);
    JSONClass document;
    document[leftBehindKey] = left;
    document[nextIdKey] = nextID(); // so that no later change has the number of one of them
    return document;
}

// A text and a new value replace what was before, amounts add up. What the server may have stays as it is.
//
// The number is that of the first. This device counts as knowing all of its own changes up to the oldest unsent one; were that a
// later one, an older copy that was put back would never ask for what it lacks.
void FileModificationsStorage::merge() const {
    std::map<std::string, std::pair<std::string, JSONNode>> merged; // by field
    int firstUnsent = number(firstUnsentIdKey);
    for (auto& [id, modification] : unsynced().members()) {
        if (modification["id"].asInt() < firstUnsent || isGift(ModificationInfo(modification))) continue;
        auto& [firstID, earlier] = merged[fieldOf(modification)];
        if (earlier == nullptr) {
            firstID = id;
        } else {
            JSONNode delta = modification["field_delta"];
            if (!delta.value().empty())
                delta.setValue(Text::toText(delta.asLong() + earlier["field_delta"].asLong()));
            unsynced().remove(id);
            modification["id"] = earlier["id"].asInt();
            unsynced()[firstID] = modification;
        }
        earlier = modification;
    }
}

}
