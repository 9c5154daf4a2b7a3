// Keeps one background across scenes, as it is and drawn through an effect. Until somebody gives one it is the default.
#pragma once

#include "core/game.h"
#include "engine/assets/Material.h"
#include "engine/scene/Scriptlet.h"
#include "ui/bundles/ImageAssetReference.h"

namespace game {

class ImmortalUI : public Scriptlet {
public:
    Ref<Material> material; // the effect; none: both are the same
    ImageAssetReference defaultBackGroundLink;

    void setBackGround(const Ref<Texture>& texture);
    void resetBackGround();
    Ref<Sprite> background() { return background_ ? background_ : defaultSprite(); }
    Ref<Sprite> modifiedBackground();
    Ref<Sprite> defaultSprite() { return defaultBackGroundLink.sprite(); } // absent without a link

    void onCreate() override;
    static void describe(Describe<ImmortalUI>&);

private:
    Ref<Sprite> background_, modified_;
};

}
