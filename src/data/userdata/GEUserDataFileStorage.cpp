#include "data/userdata/GEUserDataFileStorage.h"

#include "core/files/FileUtils.h"
#include "core/files/FileWriter.h"
#include "core/i18n/Localization.h"
#include "core/json/JSON.h"
#include "core/log/DebugConsole.h"
#include "core/ports/Toast.h"
#include "data/userdata/GEUserDataPartialModelProvider.h"
#include "engine/base/Files.h"
#include "engine/base/Workers.h"

namespace game {

struct GEUserDataFileStorage::Stored {
    JSONNode data;
    bool isDamaged = false;
};

namespace {

const std::string& sectionOf(const Type& userDataType) {
    const std::string& section = userDataType.tag(GEUserDataSection);
    return section.empty() ? userDataType.name() : section;
}

// The parser takes whatever there is of a text that was cut off.
bool isWhole(std::string_view text) {
    int depth = 0;
    bool isQuoted = false;
    for (size_t i = 0; i < text.size(); i++) {
        char c = text[i];
        if (isQuoted) {
            if (c == '\\') i++;
            isQuoted = c != '"';
        } else {
            isQuoted = c == '"';
            depth += (c == '{' || c == '[') - (c == '}' || c == ']');
        }
    }
    return !isQuoted && depth == 0;
}

JSONNode parse(const std::optional<std::string>& text) {
    if (!text || !isWhole(*text)) return {};
    try {
        return JSONNode::Parse(*text).AsObject();
    } catch (const JSONError&) {
        return {};
    }
}

// Old files have texts in apostrophes, which are taken off. A text with apostrophes of its own gets a second pair.
bool hasApostrophes(const std::string& text) {
    return text.size() > 2 && text.front() == '\'' && text.back() == '\'';
}

JSONNode toJson(const GEUDField& field) {
    if (auto* number = dynamic_cast<const GEUDFieldNumeric*>(&field)) return number->Value();
    auto& text = dynamic_cast<const GEUDFieldString&>(field);
    JSONClass json;
    json["v"] = hasApostrophes(text.Value()) ? "'" + text.Value() + "'" : text.Value();
    json["lm"] = text.LastModificationTime();
    return json;
}

void readField(GEUDField& field, const JSONNode& json) {
    if (auto* number = dynamic_cast<GEUDFieldNumeric*>(&field)) return number->Init(json.AsInt());
    std::string text = json["v"].Value();
    if (hasApostrophes(text)) text = text.substr(1, text.size() - 2);
    dynamic_cast<GEUDFieldString&>(field).Init(std::move(text), json["lm"].AsInt());
}

}

GEUserDataFileStorage::GEUserDataFileStorage(const std::string& fileName, UserDataTypes userDataTypes)
    : path_(FileUtils::GetSandBoxPathToFile(fileName)), userDataTypes_(std::move(userDataTypes)) {}

void GEUserDataFileStorage::init() {
    Workers::run([path = path_] { return readFile(path); },
                 {this, [this](const JobResult<Stored>& stored) { onRead(*stored); }});
}

GEUserDataFileStorage::Stored GEUserDataFileStorage::readFile(const std::filesystem::path& path) {
    std::error_code error;
    std::filesystem::path copy = path.string() + ".copy";
    auto text = FileWriter::Read(path, &error);
    if (error == std::errc::no_such_file_or_directory) return {};
    if (JSONNode data = parse(text); data != nullptr) {
        Files::replace(copy, *text);
        return {data};
    }
    std::filesystem::rename(path, path.string() + ".damaged", error);
    return {parse(FileWriter::Read(copy)), true};
}

void GEUserDataFileStorage::onRead(const Stored& stored) {
    if (stored.isDamaged) {
        DebugConsole::Log(path_.string() + " is damaged", LogType::Error);
        Toast::Log(Localization::Get("progress_damaged"), Toast::LogLevel::Error, 10);
    }
    data_ = stored.data == nullptr ? JSONClass() : stored.data;
    for (auto& [modelType, type] : userDataTypes_)
        if (!data_[sectionOf(*type)].IsObject()) data_[sectionOf(*type)] = JSONClass();
    loaded_.raise();
    loaded_.clear();
}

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
    for (const GEUDField* field : userData.Fields())
        if (!field->IsDefault()) json[field->Name()] = toJson(*field);
    JSONNode section = data_[sectionOf(Type::of(userData))];
    if (json.Count())
        section[model->Name()] = json;
    else
        section.Remove(model->Name());
}

void GEUserDataFileStorage::Clear() {
    for (auto& [modelType, type] : userDataTypes_) data_[sectionOf(*type)] = JSONClass();
}

void GEUserDataFileStorage::Save(Action<bool> done) {
    FileWriter::Write(path_, data_.ToString(), {this, [this, done = std::move(done)](std::error_code error) {
                                                    onSaved(error, done);
                                                }});
}

void GEUserDataFileStorage::onSaved(std::error_code error, const Action<bool>& done) {
    if (error && !std::exchange(hasFailed_, true)) {
        const char* key = error == std::errc::no_space_on_device ? "no_room_on_device" : "error_db_readonly";
        Toast::Log(Localization::Get(key), Toast::LogLevel::Error, 10);
    }
    if (!error) hasFailed_ = false;
    done(!error);
}

std::shared_ptr<AbstractModelProvider> GEUserDataFileStorage::GetPartialModelProvider(const Type& modelType) {
    return std::make_shared<GEUserDataPartialModelProvider>(shared_from_this(), modelType,
                                                            sectionOf(*userDataTypes_.at(&modelType)));
}

}
