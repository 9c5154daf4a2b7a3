// Links to assets out of data: lists of short name, path and bundle, or objects with these as "s", "f" and "b".
#pragma once

#include "core/util/PathAndBundleNamePair.h"
#include "data/parameters/GameParametersCollection.h"

namespace game {

class PathAndBundleNamePairExtensions {
public:
    static PathAndBundleNamePair fromGameParameters(const GameParametersCollection& list) {
        return {list.getString(0), list.getString(1), list.getString(2)};
    }
    static PathAndBundleNamePair fromJson(const JSONArray& json) {
        return {json[0].value(), json[1].value(), json[2].value()};
    }
    static PathAndBundleNamePair fromJson(const JSONClass& json) {
        return {json["s"].value(), json["f"].value(), json["b"].value()};
    }
};

}
