// The things of several kinds in "offers.json". Each is written as {"type": "Sales.OfferProduct", "data": {…}}, and its fields
// with a stored name are the keys of the data. They must be there, unless they bear the tag optionalKey.
#pragma once

#include "core/json/BaseModel.h"

namespace game {

inline constexpr const char* optionalKey = "optional";

class IJsonParsable : public Described {
public:
    virtual JSONNode classDataToJson() const;
    virtual bool initFromJson(const JSONNode& json); // false: the data can't be used, and the log says why

    static void describe(Describe<IJsonParsable>&);
};

class JsonParsableUtility {
public:
    static constexpr const char *typeKey = "type", *dataKey = "data";

    static std::shared_ptr<IJsonParsable> fromJson(const JSONNode& json); // null for what can't be read
    static JSONNode toJson(const IJsonParsable& object);

    // All elements of an array, which have to be of that kind. Nothing when one isn't, with `complaint` in the log.
    template<class T>
    static std::optional<std::vector<std::shared_ptr<T>>> listFromJson(const JSONNode& json,
                                                                       std::string_view complaint) {
        std::vector<std::shared_ptr<T>> list;
        if (!json.isArray()) return logError("json is not array"), std::nullopt;
        for (auto& element : json.childs()) {
            list.push_back(std::dynamic_pointer_cast<T>(fromJson(element)));
            if (!list.back()) return logError(complaint), std::nullopt;
        }
        return list;
    }

    static bool checkJsonForFields(const JSONNode& json,
                                   const std::vector<std::string>& names); // logs each gap
    static void logError(std::string_view text);
};

}
