// What the handles of one JSON node share. Only for the files of this folder.
#pragma once

#include "core/json/JSONMembers.h"

namespace game {

// Stands for a member that isn't there yet and knows its place. Without a key: at the end of an array.
struct JSONLazyCreator {
    JSONNode parent;
    std::string key;
};
using JSONElements = std::vector<JSONNode>;

struct JSONNode::Body {
    using Content = std::variant<JSONLazyCreator, std::string, JSONElements, JSONMembers>;

    explicit Body(Content content, bool quote = false) : quote(quote), content(std::move(content)) {}

    std::atomic<int> users = 0;
    bool quote; // of a scalar
    Content content;
};

template<class T> T* JSONNode::get() const { return body_ ? std::get_if<T>(&body_->content) : nullptr; }

}
