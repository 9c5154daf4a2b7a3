// Reads and writes the records of the player's profile. Each record names its stored fields once:
//
//   template<class Visit> void fields(Visit visit) {
//       visit("Date", Date);
//       visit("Price", Price);
//   }
//
// A missing member keeps its value. A date that is none throws BadValue; in a list such a record is left out.
#pragma once

#include "core/json/JSON.h"

namespace game {

// Stands for a date that isn't known.
inline constexpr DateTime NO_DATE = std::chrono::sys_days(std::chrono::year(1) / 1 / 1);

class ProfileJson {
    struct AnyVisitor {
        template<class T> void operator()(const char*, T&) const {}
    };
    template<class T> static constexpr bool isRecord = requires(T& record) { record.fields(AnyVisitor()); };

public:
    template<class T> static JSONNode Write(T& value) {
        if constexpr (isRecord<T>) {
            JSONClass json;
            value.fields([&](const char* key, auto& field) {
                if (JSONNode member = Write(field); member != nullptr) json[key] = member;
            });
            return json;
        } else if constexpr (requires { value.push_back(value[0]); } && !std::same_as<T, std::string>) {
            JSONArray json;
            for (auto& element : value) json.Add(Write(element));
            return json;
        } else if constexpr (requires { typename T::mapped_type; }) {
            JSONClass json;
            for (auto& [key, element] : value) json[key] = Write(element);
            return json;
        } else if constexpr (requires { value.has_value(); }) {
            return value ? Write(*value) : nullptr;
        } else {
            return value;
        }
    }

    template<class T> static void Read(const JSONNode& json, T& value) {
        if constexpr (isRecord<T>) {
            value.fields([&](const char* key, auto& field) {
                if (!JSON::IsNull(json, key)) Read(json[key], field);
            });
        } else if constexpr (requires { value.push_back(value[0]); } && !std::same_as<T, std::string>) {
            value.clear();
            for (auto& child : json.Childs()) readElement(child, value);
        } else if constexpr (requires { typename T::mapped_type; }) {
            value.clear();
            for (auto& [key, member] : json.Members()) Read(member, value[key]);
        } else if constexpr (requires { value.has_value(); }) {
            Read(json, value.emplace());
        } else if constexpr (std::same_as<T, DateTime>) {
            value = ReadDate(json.Value());
        } else if constexpr (std::same_as<T, bool>) {
            value = json.AsBool();
        } else if constexpr (std::same_as<T, int>) {
            value = json.AsInt();
        } else if constexpr (std::same_as<T, float>) {
            value = json.AsFloat();
        } else {
            value = json.Value();
        }
    }

    // In the usual forms, and as month/day/year with a time of 12 or 24 hours.
    static DateTime ReadDate(const std::string& text);

private:
    template<class List> static void readElement(const JSONNode& json, List& list) {
        typename List::value_type element{};
        try {
            Read(json, element);
            list.push_back(std::move(element));
        } catch (const BadValue&) {
        }
    }
};

}
