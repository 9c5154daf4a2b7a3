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
inline constexpr DateTime noDate = std::chrono::sys_days(std::chrono::year(1) / 1 / 1);

class ProfileJson {
    struct AnyVisitor {
        template<class T> void operator()(const char*, T&) const {}
    };
    template<class T> static constexpr bool isRecord = requires(T& record) { record.fields(AnyVisitor()); };

public:
    template<class T> static JSONNode write(T& value) {
        if constexpr (isRecord<T>) {
            JSONClass json;
            value.fields([&](const char* key, auto& field) {
                if (JSONNode member = write(field); member != nullptr) json[key] = member;
            });
            return json;
        } else if constexpr (requires { value.push_back(value[0]); } && !std::same_as<T, std::string>) {
            JSONArray json;
            for (auto& element : value) json.add(write(element));
            return json;
        } else if constexpr (requires { typename T::mapped_type; }) {
            JSONClass json;
            for (auto& [key, element] : value) json[key] = write(element);
            return json;
        } else if constexpr (requires { value.has_value(); }) {
            return value ? write(*value) : nullptr;
        } else {
            return value;
        }
    }

    template<class T> static void read(const JSONNode& json, T& value) {
        if constexpr (isRecord<T>) {
            value.fields([&](const char* key, auto& field) {
                if (!JSON::isNull(json, key)) read(json[key], field);
            });
        } else if constexpr (requires { value.push_back(value[0]); } && !std::same_as<T, std::string>) {
            value.clear();
            for (auto& child : json.childs()) readElement(child, value);
        } else if constexpr (requires { typename T::mapped_type; }) {
            value.clear();
            for (auto& [key, member] : json.members())
                if (!JSON::isNull(member)) read(member, value[key]);
        } else if constexpr (requires { value.has_value(); }) {
            read(json, value.emplace());
        } else if constexpr (std::same_as<T, DateTime>) {
            value = readDate(json.value());
        } else if constexpr (std::same_as<T, bool>) {
            value = json.asBool();
        } else if constexpr (std::same_as<T, int>) {
            value = json.asInt();
        } else if constexpr (std::same_as<T, int64_t>) {
            value = json.asLong();
        } else if constexpr (std::same_as<T, float>) {
            value = json.asFloat();
        } else {
            value = json.value();
        }
    }

    // In the usual forms, and as month/day/year with a time of 12 or 24 hours.
    static DateTime readDate(const std::string& text);

private:
    template<class List> static void readElement(const JSONNode& json, List& list) {
        typename List::value_type element{};
        try {
            read(json, element);
            list.push_back(std::move(element));
        } catch (const BadValue&) {
        }
    }
};

}
