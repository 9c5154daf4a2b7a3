// For when it matters whether there is a number: JSONNode::asInt() and its like read anything else as 0.
#pragma once

#include "core/json/JSONNode.h"

namespace game {

class JSONNumbers {
public:
    // An integer, float or double, or nothing. 5.0 is a whole number, too: some servers write it so.
    template<class T> static std::optional<T> parse(const JSONNode& node);
};

}
