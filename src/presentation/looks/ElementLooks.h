// How the elements of the board look and sound, by the view that their models name. One that isn't told here shows the
// picture of its own name, blocks/<view>.
#pragma once

#include "core/registry/SingletonAssetlet.h"
#include "engine/assets/Sprite.h"

namespace game {

struct ElementLook {
    std::vector<std::string> views;
    // By the lives left, the first for the last one; what can't be hit takes turns.
    std::vector<Ref<Sprite>> sprites;
    Ref<Sprite> icon_; // away from the board; none: as it is there
    std::string view;  // the template of its picture; none: the plain one of blocks or cells
    // Of an area that it forms with others of its kind: the upper side, the upper left corner, and that where the area
    // turns around it. They are turned for the other sides.
    std::vector<Ref<Sprite>> edges;
    int order = 0;                   // a higher one lies over a lower one in the same place
    std::vector<Ref<Sprite>> shards; // fly about at its end, most of them the first; none: a puff of smoke
    Ref<Sprite> thrown;              // flies off with each hit that it survives; or none
    Ref<Sprite> glow;                // in it before the last hit, for a view that shows one
    std::string trail;               // that it draws in a swap; or none
    std::string sound;               // of a hit; blocks that match are heard as a whole

    Ref<Sprite> spriteFor(int lives) const {
        return sprites.empty() ? nullptr : sprites[size_t(std::clamp(lives, 1, int(sprites.size())) - 1)];
    }
    Ref<Sprite> icon(int lives) const { return icon_ ? icon_ : spriteFor(lives); }
    static void describe(Describe<ElementLook>&);
};

class ElementLooks : public SingletonAssetlet<ElementLooks> {
public:
    std::vector<ElementLook> looks;

    const ElementLook* find(const std::string& view); // null: nothing is to be seen
    // These take the place of the usual ones, until the next call.
    void dress(const std::vector<ElementLook>& looks);

    void onLoaded() override;
    static void describe(Describe<ElementLooks>&);

private:
    std::unordered_map<std::string, std::shared_ptr<const ElementLook>> byView_, dressed_;
};

}
