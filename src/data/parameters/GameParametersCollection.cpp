#include "data/parameters/GameParametersCollection.h"

#include "core/json/JSONNumbers.h"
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

DateTime readDate(const std::string& text, const std::string& defaultValue) {
    try {
        return TimeUtils::parseMySQLDateTime(text.empty() ? defaultValue : text);
    } catch (const BadValue&) {
        return TimeUtils::parseMySQLDateTime(defaultValue);
    }
}

}

JSONNode GameParametersCollection::find(std::string_view key) const {
    if (!data_.isObject()) return {};
    std::string own = std::string(key) + platformSuffix();
    if (data_.containsKey(own)) return data_[own];
    return data_.containsKey(key) ? JSONNode(data_[key]) : JSONNode();
}

std::string GameParametersCollection::getString(std::string_view key, const std::string& defaultValue) const {
    return GameParametersCollection(find(key)).asString(defaultValue);
}

std::string GameParametersCollection::getString(int index, const std::string& defaultValue) const {
    return (*this)[index].asString(defaultValue);
}

std::string GameParametersCollection::getString(const Path& path, const std::string& defaultValue) const {
    JSONNode node = data_;
    for (const std::string& key : path) node = GameParametersCollection(node).find(key);
    return node == nullptr ? defaultValue : node.value();
}

int GameParametersCollection::getInt(std::string_view key, int defaultValue) const {
    return GameParametersCollection(find(key)).asInt(defaultValue);
}

float GameParametersCollection::getFloat(std::string_view key, float defaultValue) const {
    return StringTools::floatTryParse(getString(key)).value_or(defaultValue);
}

bool GameParametersCollection::getBool(std::string_view key, bool defaultValue) const {
    return GameParametersCollection(find(key)).asBool(defaultValue);
}

DateTime GameParametersCollection::getDateTime(std::string_view key, const std::string& defaultValue) const {
    return readDate(getString(key), defaultValue);
}

DateTime GameParametersCollection::getDateTime(const Path& path, const std::string& defaultValue) const {
    return readDate(getString(path), defaultValue);
}

std::string GameParametersCollection::asString(const std::string& defaultValue) const {
    return data_.value().empty() ? defaultValue : data_.value();
}

int GameParametersCollection::asInt(int defaultValue) const {
    return JSONNumbers::parse<int>(data_).value_or(defaultValue);
}

bool GameParametersCollection::asBool(bool defaultValue) const {
    return data_.isData() ? data_.asBool() : defaultValue;
}

GameParametersCollection GameParametersCollection::operator[](std::string_view key) const {
    return GameParametersCollection(find(key));
}

GameParametersCollection GameParametersCollection::operator[](int index) const {
    bool isThere = data_.isArray() && index >= 0 && index < data_.count();
    return isThere ? GameParametersCollection(data_[index]) : GameParametersCollection();
}

bool GameParametersCollection::hasKey(std::string_view key) const {
    return data_.isObject() && data_.containsKey(key);
}

std::vector<std::string> GameParametersCollection::getKeys() const {
    return data_.isObject() ? data_.getKeys() : std::vector<std::string>();
}

int GameParametersCollection::count() const { return data_ == nullptr ? 0 : data_.count(); }

JSONNode GameParametersCollection::toJson(std::string_view key) const {
    if (!key.empty() && data_.isObject())
        return GameParametersCollection(hasKey(key) ? JSONNode(data_[key]) : JSONNode()).toJson();
    return data_.isData() ? JSONNode(data_.value()) : JSONNode::parse(data_.toString());
}

}
