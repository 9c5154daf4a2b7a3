/*
 * Converts between the fields of user data and JSON records in which each field holds its value as
 * text beside the time of its last change. Loading matches records to the given entities by name
 * and writes into the data these already have; the returned list shares those objects.
 */
#include "data/spare/GEUserDataJsonModelProviderStrategy.h"

#include "core/json/JSON.h"

namespace game {

namespace {

constexpr const char *valueKey = "value", *timeKey = "lastModification";

}

GEUserDataModelProviderStrategy::UserDataList GEUserDataJsonModelProviderStrategy::loadModels(
    const Type& userDataType, const JSONNode& records, const GEModels& models) const {
    const std::string& nameField = getGEModelNameFieldName(userDataType);
    auto wanted = byModelName(userDataType, models);
    UserDataList loaded;
    for (const JSONNode& record : records.childs()) {
        auto found = wanted.find(record[nameField].value());
        // Records of entities that weren't asked for are skipped.
        if (found == wanted.end()) continue;
        for (GEUDField* field : found->second->fields()) {
            if (JSON::isNull(record, field->name())) continue;
            JSONNode stored = record[field->name()];
            fill(*field, stored[valueKey].value(), stored[timeKey].asLong());
        }
        // Two records of one name fill the same object in turn, so the later wins and the object
        // is listed twice.
        loaded.push_back(found->second);
    }
    return loaded;
}

JSONArray GEUserDataJsonModelProviderStrategy::prepareModels(const UserDataList& list) const {
    JSONArray records;
    for (auto& userData : list) {
        JSONClass record;
        record[getGEModelNameFieldName(Type::of(*userData))] = modelNameOf(*userData);
        for (const GEUDField* field : userData->fields()) {
            record[field->name()][valueKey] = toText(*field);
            record[field->name()][timeKey] = field->lastModificationTime();
        }
        records.add(record);
    }
    return records;
}

}
