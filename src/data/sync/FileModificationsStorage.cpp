#include "data/sync/FileModificationsStorage.h"

#include "core/util/DeviceIDHelper.h"
#include "data/sync/ModificationInfo.h"
#include "engine/device/Prefs.h"

namespace game {

FileModificationsStorage::FileModificationsStorage(std::shared_ptr<GEUserDataFileStorage> progress)
    : progress_(std::move(progress)), deviceID_(DeviceIDHelper::Get()) {}

// From 1 on: 0 stands for no change at all. The settings know better when the progress was damaged and an older copy took
// its place.
int FileModificationsStorage::nextID() const {
    return std::max({1, number(NEXT_ID), Prefs::getInt(NEXT_ID)});
}

void FileModificationsStorage::store(const UDModification& modification, UDChange change) {
    if (!IsKept()) return;
    int id = nextID();
    JSONClass json = ModificationInfo::ToJson(modification, change, id, deviceID_);
    if (json == nullptr) return;
    if (int expected = std::max(1, number(NEXT_ID)); id > expected) {
        lost()[Text::toText(expected)] = id;
        progress_->Data()[FIRST_UNSENT_ID] = id;
    }
    progress_->Data()[NEXT_ID] = id + 1;
    latestApplied()[deviceID_] = id;
    unsynced()[Text::toText(id)] = json;
    if (id % MERGE_INTERVAL == 0) merge();
}

void FileModificationsStorage::StoreModification(const UDModification& modification,
                                                 const GEUDFieldNumeric& field, int before) {
    if (field.Strategy() == SyncStrategy::Delta) {
        if (field.Value() != before) store(modification, {.delta = field.Value() - before});
    } else if (field.Value() != before || field.Strategy() == SyncStrategy::LastChange) {
        store(modification, {.value = field.Value()});
    }
}

void FileModificationsStorage::StoreAll(const GEUserData& userData) {
    auto model = userData.Model();
    for (GEUDField* field : userData.Fields()) {
        if (field->IsDefault() || model->IsNonSynced()) continue;
        auto modification =
            UDModification::createUDModification(Type::of(*model), model->Name(), field->Name(), {});
        modification->applyTime = field->LastModificationTime();
        if (auto* number = dynamic_cast<GEUDFieldNumeric*>(field)) {
            StoreModification(*modification, *number, number->DefaultValue());
        } else {
            modification->isString = true;
            modification->string_value = dynamic_cast<GEUDFieldString&>(*field).Value();
            StoreModification(*modification);
        }
    }
}

JSONArray FileModificationsStorage::TakeForSending() {
    JSONArray oldest;
    for (auto& [id, modification] : unsynced().Members()) {
        if (oldest.Count() == MOST_AT_ONCE) break;
        oldest.Add(modification);
        progress_->Data()[FIRST_UNSENT_ID] = modification["id"].AsInt() + 1;
    }
    if (oldest.Count()) {
        Prefs::setInt(NEXT_ID, nextID());
        Prefs::save();
    }
    return oldest;
}

void FileModificationsStorage::DeleteModificationsFromStorage(const JSONArray& modifications) {
    for (auto& modification : modifications.Childs()) unsynced().Remove(modification["id"].Value());
}

void FileModificationsStorage::DeleteAllModificationsFromStorage() {
    if (IsKept()) Keep();
    TakePostponed();
}

FileModificationsStorage::LatestIDs FileModificationsStorage::GetLatestAppliedIDs() const {
    LatestIDs ids;
    for (auto& [device, id] : latestApplied().Members()) ids[device] = id.AsInt();
    for (auto& [first, end] : lost().Members())
        ids[deviceID_] = std::min(ids[deviceID_], *Text::parse<int>(first) - 1);
    return ids;
}

bool FileModificationsStorage::IsApplied(const std::string& device, int id) const {
    if (device == deviceID_)
        for (auto& [first, end] : lost().Members())
            if (*Text::parse<int>(first) <= id && id < end.AsInt()) return false;
    return id <= latestApplied()[device].AsInt();
}

void FileModificationsStorage::SetLatestAppliedIDs(const LatestIDs& ids) {
    for (auto& [device, id] : ids) latestApplied()[device] = id;
    latestApplied()[deviceID_] = nextID() - 1;
    progress_->Data()[NEXT_ID] = nextID();
    progress_->Data().Remove(LOST);
}

// A text and a new value replace what was before, amounts add up. What the server may have stays as it is.
void FileModificationsStorage::merge() const {
    std::map<std::string, std::pair<std::string, JSONNode>> latest; // by field
    int firstUnsent = number(FIRST_UNSENT_ID);
    for (auto& [id, modification] : unsynced().Members()) {
        if (modification["id"].AsInt() < firstUnsent) continue;
        std::string field = modification["model_type"].Value() + "/" + modification["model_name"].Value() +
                            "/" + modification["field_name"].Value();
        auto& [earlierID, earlier] = latest[field];
        if (earlier != nullptr) {
            JSONNode delta = modification["field_delta"];
            if (!delta.Value().empty())
                delta.SetValue(Text::toText(delta.AsLong() + earlier["field_delta"].AsLong()));
            unsynced().Remove(earlierID);
        }
        std::tie(earlierID, earlier) = std::tie(id, modification);
    }
}

}
