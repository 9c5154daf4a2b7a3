#include "data/parameters/GameParametersCollection.h"

#include "core/steplets/TimeUtils.h"
#include "core/util/StringTools.h"
#include "engine/device/Device.h"

namespace game {

namespace {

const char* platformSuffix() {
    switch (Device::platform()) {
    case Platform::Android:
        return "_android";
    case Platform::Iphone:
        return "_ios";
    case Platform::Windows:
        return "_win";
    default:
        return "";
    }
}

}

JSONNode GameParametersCollection::find(std::string_view key) const {
    if (!data_.IsObject()) return {};
    std::string own = std::string(key) + platformSuffix();
    if (data_.ContainsKey(own)) return data_[own];
    return data_.ContainsKey(key) ? JSONNode(data_[key]) : JSONNode();
}

std::string GameParametersCollection::GetString(std::string_view key, const std::string& defaultValue) const {
    return GameParametersCollection(find(key)).AsString(defaultValue);
}

std::string GameParametersCollection::GetString(int index, const std::string& defaultValue) const {
    return (*this)[index].AsString(defaultValue);
}

int GameParametersCollection::GetInt(std::string_view key, int defaultValue) const {
    return Text::parse<int>(GetString(key)).value_or(defaultValue);
}

float GameParametersCollection::GetFloat(std::string_view key, float defaultValue) const {
    return StringTools::FloatTryParse(GetString(key)).value_or(defaultValue);
}

bool GameParametersCollection::GetBool(std::string_view key, bool defaultValue) const {
    return GameParametersCollection(find(key)).AsBool(defaultValue);
}

DateTime GameParametersCollection::GetDateTime(std::string_view key, const std::string& defaultValue) const {
    try {
        return TimeUtils::ParseMySQLDateTime(GetString(key, defaultValue));
    } catch (const BadValue&) {
        return TimeUtils::ParseMySQLDateTime(defaultValue);
    }
}

std::string GameParametersCollection::AsString(const std::string& defaultValue) const {
    return data_.Value().empty() ? defaultValue : data_.Value();
}

int GameParametersCollection::AsInt(int defaultValue) const {
    return Text::parse<int>(data_.Value()).value_or(defaultValue);
}

bool GameParametersCollection::AsBool(bool defaultValue) const {
    return data_.IsData() ? data_.AsBool() : defaultValue;
}

GameParametersCollection GameParametersCollection::operator[](std::string_view key) const {
    return GameParametersCollection(find(key));
}

GameParametersCollection GameParametersCollection::operator[](int index) const {
    bool isThere = data_.IsArray() && index >= 0 && index < data_.Count();
    return isThere ? GameParametersCollection(data_[index]) : GameParametersCollection();
}

bool GameParametersCollection::HasKey(std::string_view key) const {
    return data_.IsObject() && data_.ContainsKey(key);
}

std::vector<std::string> GameParametersCollection::GetKeys() const {
    return data_.IsObject() ? data_.getKeys() : std::vector<std::string>();
}

int GameParametersCollection::Count() const { return data_ == nullptr ? 0 : data_.Count(); }

JSONNode GameParametersCollection::ToJson() const {
    return data_.IsData() ? JSONNode(data_.Value()) : JSONNode::Parse(data_.ToString());
}

}
