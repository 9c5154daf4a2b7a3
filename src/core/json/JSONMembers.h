// The members of one JSON object, in the order in which they were added.
//
// Keys are shared: a document that names a member ten thousand times holds the name once. Each key carries a hash
// that differs from run to run, so that no text from outside can make look-ups slow.
#pragma once

#include "core/json/JSONNode.h"

namespace game {

struct JSONKey {
    explicit JSONKey(std::string_view text) : JSONKey(text, hashOf(text)) {}
    JSONKey(std::string_view text, uint32_t hash) : text(text), hash(hash) {}
    static uint32_t hashOf(std::string_view text);

    const std::string text;
    const uint32_t hash;
};
using JSONKeyRef = std::shared_ptr<const JSONKey>;

class JSONMembers {
public:
    struct Member {
        JSONKeyRef key;
        JSONNode value;
    };

    const std::vector<Member>& list() const { return list_; }
    JSONNode& value(int place) { return list_[place].value; }
    int find(std::string_view key) const; // -1: none
    int find(const JSONKey& key) const { return find(key.text, key.hash); }
    void add(JSONKeyRef key, JSONNode value); // one that isn't there yet
    void removeAt(int place);

private:
    int find(std::string_view text, uint32_t hash) const;
    void buildTable(size_t size);
    void enter(int place);

    std::vector<Member> list_;
    std::unique_ptr<std::vector<int>> table_; // places by hash, -1 where free; only for many members
};

}
