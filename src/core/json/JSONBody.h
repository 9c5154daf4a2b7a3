// What the handles of one JSON node share. Only for the files of this folder.
#pragma once

#include "core/json/JSONMembers.h"

namespace game {

// Stands for a member that isn't there yet and knows its place. Without a key: at the end of an array.
struct JSONLazyCreator {
    JSONNode parent;
    JSONKeyRef key;
};
using JSONElements = std::vector<JSONNode>;

struct JSONNode::Body {
    template<class Content> explicit Body(Content&& content, bool quote = false)
        : quote(quote), content(std::forward<Content>(content)) {}

    std::atomic<int> users = 1;
    bool quote; // of a scalar
    std::variant<JSONLazyCreator, std::string, JSONElements, JSONMembers> content;
};

template<class T> T* JSONNode::get() const { return body_ ? std::get_if<T>(&body_->content) : nullptr; }

// The node under a member or element that isn't there yet becomes real and takes its place.
template<class Content> void JSONNode::become(Content content, bool quote) const {
    auto missing = std::move(*get<JSONLazyCreator>());
    body_->content = std::move(content);
    body_->quote = quote;
    if (missing.key)
        missing.parent.add(missing.key->text, *this);
    else
        missing.parent.add(*this);
}

}
