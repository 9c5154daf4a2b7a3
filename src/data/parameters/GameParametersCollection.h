// A part of the game's tunable values: an object, a list or a single value. What is missing or can't be read gives the
// caller's default.
//
//   auto popup = D::i<GameParameters>()->data()["goldWinPopup"];
//   int coins = popup.getInt("hardLvl", 2);
//
// Where a document has "hardLvl_android" beside "hardLvl", players on that platform get the former.
#pragma once

#include "core/json/JSONNode.h"

namespace game {

class GameParametersCollection {
public:
    using Path = std::vector<std::string>; // keys from this part down

    GameParametersCollection() = default;
    explicit GameParametersCollection(JSONNode data) : data_(std::move(data)) {}

    std::string getString(std::string_view key, const std::string& defaultValue = {}) const;
    std::string getString(int index, const std::string& defaultValue = {}) const;
    std::string getString(const Path& path,
                          const std::string& defaultValue = {}) const; // an empty text counts
    int getInt(std::string_view key, int defaultValue = 0) const;
    float getFloat(std::string_view key, float defaultValue = 0) const;
    bool getBool(std::string_view key, bool defaultValue = false) const;
    DateTime getDateTime(std::string_view key,
                         const std::string& defaultValue) const; // "2020-01-31 12:00:00"
    DateTime getDateTime(const Path& path, const std::string& defaultValue) const;

    // Of the part itself.
    std::string asString(const std::string& defaultValue = {}) const;
    int asInt(int defaultValue = 0) const;
    bool asBool(bool defaultValue = false) const;

    GameParametersCollection operator[](std::string_view key) const; // empty when there is none
    GameParametersCollection operator[](int index) const;
    bool hasKey(std::string_view key) const; // of any platform
    std::vector<std::string> getKeys() const;
    int count() const;

    std::string toString() const { return data_.toString(); }
    // A copy of an object's member, or of the whole part.
    JSONNode toJson(std::string_view key = {}) const;

private:
    JSONNode find(std::string_view key) const; // the platform's own comes first

    JSONNode data_;
};

}
