// A thing of the story. In this game each is a quest.
#pragma once

#include "dialogue/database/Asset.h"
#include "engine/assets/Sprite.h"
#include "ui/bundles/AssetReference.h"

namespace game::parlivo {

class Item : public Asset {
public:
    static constexpr int baseTexPpu = 100;

    AssetReference imageSourcePath;

    bool isItem() const { return Field::lookupBool(fields, "Is Item"); }
    Ref<Sprite> itemSprite() const; // loaded when first asked for
    int reverseTextureScale() const;

    static void describe(Describe<Item>&);
};

}
