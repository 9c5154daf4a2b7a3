// Gives its node another place and size on another type of screen. What the scene says is for phones, unless a preset
// says otherwise.
#pragma once

#include "engine/scene/SceneNode.h"
#include "ui/view/UIScreenTypeManager.h"

namespace game {

class ScreenByTypeAdjuster : public Scriptlet {
public:
    struct ConservableTransform {
        ScreenType screenType = ScreenType::Tablet;
        Vec3 scale{1, 1, 1};
        Quat rotation{};
        Vec3 position{}; // of a node without a UiRect
        Vec2 anchorMin{0.5f, 0.5f}, anchorMax{0.5f, 0.5f}, pivot{0.5f, 0.5f}, anchor{}, sizeDelta{100, 100};
        static void describe(Describe<ConservableTransform>&);
    };
    std::vector<ConservableTransform> conservableTransforms;

    void changeTransform(ScreenType inGameScreenType);
    void saveCurrentTransform(ScreenType inGameScreenType);

    void onEnable() override;
    static void describe(Describe<ScreenByTypeAdjuster>&);

private:
    ConservableTransform* presetFor(ScreenType type);
};

}
