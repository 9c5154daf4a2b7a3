// Its sign is a picture.
#pragma once

#include "dialogue/barks/AbstractBarkIntentionBlob.h"
#include "dialogue/barks/BubbleWidget.h"
#include "engine/ui/Image.h"
#include "ui/bundles/AssetsStorage.h"

namespace game {

class UIBarkIntentionBlob : public AbstractBarkIntentionBlob {
public:
    Ref<BubbleWidget> bubble;
    Ref<Image> icon;
    Ref<SpritesStorage> spritesStorage; // by the names of the signs

    void hide() override { bubble->disappear(); }
    static void describe(Describe<UIBarkIntentionBlob>&);

protected:
    void setupBlob() override;
};

// Over the head of somebody on the island.
class IsoUIBarkIntentionBlob : public UIBarkIntentionBlob {
public:
    static void describe(Describe<IsoUIBarkIntentionBlob>&);

protected:
    void setupFollowTarget() override;
};

// Its sign is a copy of a template.
class UIBarkIntentionBlobFromBlueprint : public IsoUIBarkIntentionBlob {
public:
    Ref<AssetsStorage> blueprints; // by the names of the signs
    static void describe(Describe<UIBarkIntentionBlobFromBlueprint>&);

protected:
    void setupBlob() override;
};

}
