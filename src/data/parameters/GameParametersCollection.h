// A part of the game's tunable values: an object, a list or a single value. What is missing or can't be read gives the
// caller's default.
//
//   auto popup = D::I<GameParameters>()->Data()["goldWinPopup"];
//   int coins = popup.GetInt("hardLvl", 2);
//
// Where a document has "hardLvl_android" beside "hardLvl", players on that platform get the former.
#pragma once

#include "core/json/JSONNode.h"

namespace game {

class GameParametersCollection {
public:
    GameParametersCollection() = default;
    explicit GameParametersCollection(JSONNode data) : data_(std::move(data)) {}

    std::string GetString(std::string_view key, const std::string& defaultValue = {}) const;
    std::string GetString(int index, const std::string& defaultValue = {}) const;
    int GetInt(std::string_view key, int defaultValue = 0) const;
    float GetFloat(std::string_view key, float defaultValue = 0) const;
    bool GetBool(std::string_view key, bool defaultValue = false) const;
    DateTime GetDateTime(std::string_view key,
                         const std::string& defaultValue) const; // "2020-01-31 12:00:00"

    // Of the part itself.
    std::string AsString(const std::string& defaultValue = {}) const;
    int AsInt(int defaultValue = 0) const;
    bool AsBool(bool defaultValue = false) const;

    GameParametersCollection operator[](std::string_view key) const; // empty when there is none
    GameParametersCollection operator[](int index) const;
    bool HasKey(std::string_view key) const; // of any platform
    std::vector<std::string> GetKeys() const;
    int Count() const;

    std::string ToString() const { return data_.ToString(); }
    JSONNode ToJson() const; // a copy

private:
    JSONNode find(std::string_view key) const; // the platform's own comes first

    JSONNode data_;
};

}
