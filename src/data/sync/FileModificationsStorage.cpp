#include "data/sync/FileModificationsStorage.h"

#include "core/settings/DeviceIDHelper.h"
#include "data/sync/ModificationInfo.h"
#include "engine/device/Prefs.h"

namespace game {

FileModificationsStorage::FileModificationsStorage(std::shared_ptr<GEUserDataFileStorage> progress)
    : progress_(std::move(progress)), deviceID_(DeviceIDHelper::get()) {}

// From 1 on: 0 stands for no change at all. The settings know better when the progress was damaged and an older copy took
// its place.
int FileModificationsStorage::nextID() const {
    return std::max({1, number(nextIdKey), Prefs::getInt(nextIdKey)});
}

void FileModificationsStorage::store(const UDModification& modification, UDChange change) {
    if (!isKept()) return;
    int id = nextID();
    JSONClass json = ModificationInfo::toJson(modification, change, id, deviceID_);
    if (json == nullptr) return;
    if (int expected = std::max(1, number(nextIdKey)); id > expected) {
        lost()[Text::toText(expected)] = id;
        progress_->data()[firstUnsentIdKey] = id;
    }
    progress_->data()[nextIdKey] = id + 1;
    latestApplied()[deviceID_] = id;
    unsynced()[Text::toText(id)] = json;
    if (id % mergeInterval == 0) merge();
}

void FileModificationsStorage::storeModification(const UDModification& modification,
                                                 const GEUDFieldNumeric& field, int before) {
    if (field.strategy() == SyncStrategy::Delta) {
        if (field.value() != before) store(modification, {.delta = field.value() - before});
    } else if (field.value() != before || field.strategy() == SyncStrategy::LastChange) {
        store(modification, {.value = field.value()});
    }
}

void FileModificationsStorage::storeAll(const GEUserData& userData) {
    auto model = userData.model();
    for (GEUDField* field : userData.fields()) {
        if (field->isDefault() || model->isNonSynced()) continue;
        auto modification =
            UDModification::createUDModification(Type::of(*model), model->name(), field->name(), {});
        modification->applyTime = field->lastModificationTime();
        if (auto* number = dynamic_cast<GEUDFieldNumeric*>(field)) {
            storeModification(*modification, *number, number->defaultValue());
        } else {
            modification->isString = true;
            modification->string_value = dynamic_cast<GEUDFieldString&>(*field).value();
            storeModification(*modification);
        }
    }
}

JSONArray FileModificationsStorage::takeForSending() {
    JSONArray oldest;
    for (auto& [id, modification] : unsynced().members()) {
        if (oldest.count() == mostAtOnce) break;
        oldest.add(modification);
        progress_->data()[firstUnsentIdKey] = modification["id"].asInt() + 1;
    }
    if (oldest.count()) {
        Prefs::setInt(nextIdKey, nextID());
        Prefs::save();
    }
    return oldest;
}

void FileModificationsStorage::deleteModificationsFromStorage(const JSONArray& modifications) {
    for (auto& modification : modifications.childs()) unsynced().remove(modification["id"].value());
}

void FileModificationsStorage::deleteAllModificationsFromStorage() {
    if (isKept()) keep();
    takePostponed();
}

FileModificationsStorage::LatestIDs FileModificationsStorage::getLatestAppliedIDs() const {
    LatestIDs ids;
    for (auto& [device, id] : latestApplied().members()) ids[device] = id.asInt();
    for (auto& [first, end] : lost().members())
        ids[deviceID_] = std::min(ids[deviceID_], *Text::parse<int>(first) - 1);
    return ids;
}

bool FileModificationsStorage::isApplied(const std::string& device, int id) const {
    if (device == deviceID_)
        for (auto& [first, end] : lost().members())
            if (*Text::parse<int>(first) <= id && id < end.asInt()) return false;
    return id <= latestApplied()[device].asInt();
}

void FileModificationsStorage::setLatestAppliedIDs(const LatestIDs& ids) {
    for (auto& [device, id] : ids) latestApplied()[device] = id;
    latestApplied()[deviceID_] = nextID() - 1;
    progress_->data()[nextIdKey] = nextID();
    progress_->data().remove(lostKey);
}

// A text and a new value replace what was before, amounts add up. What the server may have stays as it is.
void FileModificationsStorage::merge() const {
    std::map<std::string, std::pair<std::string, JSONNode>> latest; // by field
    int firstUnsent = number(firstUnsentIdKey);
    for (auto& [id, modification] : unsynced().members()) {
        if (modification["id"].asInt() < firstUnsent) continue;
        std::string field = modification["model_type"].value() + "/" + modification["model_name"].value() +
                            "/" + modification["field_name"].value();
        auto& [earlierID, earlier] = latest[field];
        if (earlier != nullptr) {
            JSONNode delta = modification["field_delta"];
            if (!delta.value().empty())
                delta.setValue(Text::toText(delta.asLong() + earlier["field_delta"].asLong()));
            unsynced().remove(earlierID);
        }
        std::tie(earlierID, earlier) = std::tie(id, modification);
    }
}

}
