/*
 * Keeps the user data as one JSON document in memory, with a section for each data type, in it an
 * entry for each model name, and in that the fields that differ from their defaults. init() reads
 * the document, and callers of Load() wait until it is there. Read() and Write() work on the
 * document alone and need it loaded.
 */
#include "data/userdata/GEUserDataFileStorage.h"

#include "core/files/FileUtils.h"
#include "core/files/SavedDocument.h"
#include "core/json/JSON.h"
#include "data/userdata/GEUserDataPartialModelProvider.h"

namespace game {

namespace {

const std::string& sectionOf(const Type& userDataType) {
    const std::string& section = userDataType.tag(GEUserDataSection);
    return section.empty() ? userDataType.name() : section;
}

// Old files have texts in apostrophes, which are taken off. A text with apostrophes of its own gets a second pair.
bool hasApostrophes(const std::string& text) {
    return text.size() > 2 && text.front() == '\'' && text.back() == '\'';
}

JSONNode valueToJson(const GEUDField& field) {
    if (auto* number = dynamic_cast<const GEUDFieldNumeric*>(&field)) return number->Value();
    const std::string& text = dynamic_cast<const GEUDFieldString&>(field).Value();
    // 'abc' is written as ''abc'', and readField() takes one pair off again. Without the second
    // pair the text would come back as abc.
    return hasApostrophes(text) ? "'" + text + "'" : text;
}

// A number without a time stands alone.
JSONNode toJson(const GEUDField& field) {
    JSONNode value = valueToJson(field);
    if (!field.LastModificationTime() && !value.quote()) return value;
    JSONClass json;
    json["v"] = value;
    json["lm"] = field.LastModificationTime();
    return json;
}

void readField(GEUDField& field, const JSONNode& json) {
    int time = json.IsObject() ? json["lm"].AsInt() : 0;
    if (auto* number = dynamic_cast<GEUDFieldNumeric*>(&field))
        return number->Init(json.IsObject() ? json["v"].AsInt() : json.AsInt(), time);
    // Texts are looked for under "v" only, so toJson() must go on wrapping them even when they
    // have no time.
    std::string text = json["v"].Value();
    if (hasApostrophes(text)) text = text.substr(1, text.size() - 2);
    dynamic_cast<GEUDFieldString&>(field).Init(std::move(text), time);
}

}

GEUserDataFileStorage::GEUserDataFileStorage(const std::string& fileName, UserDataTypes userDataTypes)
    : path_(FileUtils::GetSandBoxPathToFile(fileName)), userDataTypes_(std::move(userDataTypes)) {}

void GEUserDataFileStorage::init() { SavedDocument::Read(path_, {this, &GEUserDataFileStorage::onRead}); }

void GEUserDataFileStorage::onRead(const JSONClass& document) {
    data_ = document;
    // Read() and Write() index into the sections without checking, so each has to be an object
    // before anyone is told that the document is loaded.
    for (auto& [modelType, type] : userDataTypes_)
        if (!data_[sectionOf(*type)].IsObject()) data_[sectionOf(*type)] = JSONClass();
    loaded_.raise();
    loaded_.clear();
}

// done may run before this returns, so a caller has to be ready for the answer beforehand.
void GEUserDataFileStorage::Load(Action<> done) {
    if (data_ == nullptr)
        loaded_.add(std::move(done));
    else
        done();
}

void GEUserDataFileStorage::Read(GEUserData& userData) const {
    JSONNode section = data_[sectionOf(Type::of(userData))], json = section[userData.Model()->Name()];
    for (GEUDField* field : userData.Fields())
        if (!JSON::IsNull(json, field->Name())) readField(*field, json[field->Name()]);
}

void GEUserDataFileStorage::Write(const GEUserData& userData) {
    auto model = userData.Model();
    if (!model) return;
    JSONClass json;
    // The entry is built anew and replaces the old one, so a field that is back at its default
    // vanishes from it.
    for (const GEUDField* field : userData.Fields())
        if (!field->IsDefault()) json[field->Name()] = toJson(*field);
    JSONNode section = data_[sectionOf(Type::of(userData))];
    if (json.Count())
        section[model->Name()] = json;
    else
        section.Remove(model->Name());
}

void GEUserDataFileStorage::Clear() {
    // Empty objects take the place of the sections, so that Read() and Write() go on working.
    for (auto& [modelType, type] : userDataTypes_) data_[sectionOf(*type)] = JSONClass();
}

std::shared_ptr<AbstractModelProvider> GEUserDataFileStorage::GetPartialModelProvider(const Type& modelType) {
    // shared_from_this() needs a storage that is owned by a shared_ptr, and at() throws for a
    // model type that was not registered.
    return std::make_shared<GEUserDataPartialModelProvider>(shared_from_this(), modelType,
                                                            sectionOf(*userDataTypes_.at(&modelType)));
}

}
