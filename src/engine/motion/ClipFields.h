// Which fields a set of clips changes, and which of them each clip's tracks are about.
#pragma once

#include "engine/base/Type.h"
#include "engine/motion/Clip.h"

namespace engine {

class ClipFields {
public:
    struct Entry {
        std::string node;      // as in a track
        const Type* component; // null: the field is one of the node
        const Field* field;
    };

    void add(const Ref<Clip>& clip);
    const std::vector<Entry>& entries() const { return entries_; }
    // The entry of each track; -1 for a field that this version doesn't know.
    const std::vector<int>& tracks(const Clip& clip) const;

private:
    int find(const Clip::Track& track);

    std::vector<Entry> entries_;
    std::vector<std::pair<Ref<Clip>, std::vector<int>>> tracks_;
};

}
