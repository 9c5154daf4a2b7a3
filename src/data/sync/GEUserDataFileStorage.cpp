#include "data/sync/GEUserDataFileStorage.h"

#include "core/files/FileUtils.h"
#include "core/files/FileWriter.h"
#include "core/files/SavedDocument.h"
#include "core/json/JSON.h"
#include "core/steplets/DateTimeProvider.h"
#include "data/sync/GEUserDataPartialModelProvider.h"

namespace game {

namespace {

const std::string& sectionOf(const Type& userDataType) {
    const std::string& section = userDataType.tag(geUserDataSection);
    return section.empty() ? userDataType.name() : section;
}

// Old files have texts in apostrophes, which are taken off. A text with apostrophes of its own gets a second pair.
bool hasApostrophes(const std::string& text) {
    return text.size() > 2 && text.front() == '\'' && text.back() == '\'';
}

JSONNode valueToJson(const GEUDField& field) {
    if (auto* number = dynamic_cast<const GEUDFieldNumeric*>(&field)) return number->value();
    const std::string& text = dynamic_cast<const GEUDFieldString&>(field).value();
    return hasApostrophes(text) ? "'" + text + "'" : text;
}

// A number without a time stands alone.
JSONNode toJson(const GEUDField& field) {
    JSONNode value = valueToJson(field);
    if (!field.lastModificationTime() && !value.quote()) return value;
    JSONClass json;
    json["v"] = value;
    json["lm"] = field.lastModificationTime();
    return json;
}

void readField(GEUDField& field, const JSONNode& json) {
    int64_t time = json.isObject() ? json["lm"].asLong() : 0;
    if (auto* number = dynamic_cast<GEUDFieldNumeric*>(&field))
        return number->init(json.isObject() ? json["v"].asLong() : json.asLong(), time);
    std::string text = json["v"].value();
    if (hasApostrophes(text)) text = text.substr(1, text.size() - 2);
    dynamic_cast<GEUDFieldString&>(field).init(std::move(text), time);
}

}

GEUserDataFileStorage::GEUserDataFileStorage(const std::string& fileName, UserDataTypes userDataTypes)
    : path_(FileUtils::getSandBoxPathToFile(fileName)), userDataTypes_(std::move(userDataTypes)) {}

void GEUserDataFileStorage::init() { SavedDocument::read(path_, {this, &GEUserDataFileStorage::onRead}); }

void GEUserDataFileStorage::onRead(const JSONClass& document) {
    data_ = document;
    for (auto& [modelType, type] : userDataTypes_)
        if (!data_[sectionOf(*type)].isObject()) data_[sectionOf(*type)] = JSONClass();
    loaded_.raise();
    loaded_.clear();
}

void GEUserDataFileStorage::load(Action<> done) {
    if (data_ == nullptr)
        loaded_.add(std::move(done));
    else
        done();
}

void GEUserDataFileStorage::read(GEUserData& userData) const {
    JSONNode section = data_[sectionOf(Type::of(userData))], json = section[userData.model()->name()];
    for (GEUDField* field : userData.fields())
        if (!JSON::isNull(json, field->name())) readField(*field, json[field->name()]);
}

void GEUserDataFileStorage::write(const GEUserData& userData, const JSONNode& document) {
    auto model = userData.model();
    if (!model) return;
    JSONClass json;
    for (const GEUDField* field : userData.fields())
        if (!field->isDefault()) json[field->name()] = toJson(*field);
    const std::string& section = sectionOf(Type::of(userData));
    if (json.count())
        document[section].asObject()[model->name()] = json;
    else if (document[section].isObject())
        document[section].remove(model->name());
}

void GEUserDataFileStorage::clear() {
    for (auto& [modelType, type] : userDataTypes_) data_[sectionOf(*type)] = JSONClass();
}

void GEUserDataFileStorage::copy(Action<bool> done) const {
    auto pathAt = [&](DateTime date) { return path_.string() + toText(date, ".yyyy-MM-dd-HH-mm-ss"); };
    DateTime now = DateTimeProvider::utcNow();
    for (auto& old : FileUtils::getFiles(path_.parent_path(), {path_.filename().string() + ".2*"}))
        if (old < pathAt(now - std::chrono::days(30))) FileWriter::deleteFile(old);
    FileWriter::write(pathAt(now), data_.toString(),
                      [done = std::move(done)](std::error_code error) { done(!error); });
}

std::shared_ptr<AbstractModelProvider> GEUserDataFileStorage::getPartialModelProvider(const Type& modelType) {
    return std::make_shared<GEUserDataPartialModelProvider>(shared_from_this(), modelType,
                                                            sectionOf(*userDataTypes_.at(&modelType)));
}

}
