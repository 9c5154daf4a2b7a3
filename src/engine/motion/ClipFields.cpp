/*
 * Gives each field that a set of clips changes one number, which the clips share. Where one clip
 * changes p and q and the next q and r of the same node, their tracks get 0, 1 and 1, 2.
 */
#include "engine/motion/ClipFields.h"

#include "engine/scene/SceneNode.h"

namespace engine {

void ClipFields::add(const Ref<Clip>& clip) {
    if (!clip || !tracks(*clip).empty()) return;
    std::vector<int> places;
    for (const Clip::Track& track : clip->tracks) places.push_back(find(track));
    tracks_.emplace_back(clip, std::move(places));
}

const std::vector<int>& ClipFields::tracks(const Clip& clip) const {
    static const std::vector<int> none;
    // Clips are told apart by address. The list found belongs to tracks_, so the reference lasts
    // only until the next add().
    for (auto& [known, places] : tracks_)
        if (known == &clip) return places;
    return none;
}

int ClipFields::find(const Clip::Track& track) {
    const Type* component = track.component.empty() ? nullptr : Type::find(track.component);
    if (!component && !track.component.empty()) return -1;
    const Field* field = (component ? *component : Type::of<SceneNode>()).field(track.field);
    if (!field) return -1;
    auto isSame = [&](const Entry& entry) { return entry.node == track.node && entry.field == field; };
    auto known = std::find_if(entries_.begin(), entries_.end(), isSame);
    // Goes in at the end, so the numbers given before stay right.
    if (known == entries_.end()) known = entries_.insert(known, {track.node, component, field});
    return int(known - entries_.begin());
}

}
