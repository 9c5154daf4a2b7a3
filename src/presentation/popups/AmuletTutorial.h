// Introduces a boost of a popup: a light on it and a hint. The boost is chosen at once; any touch ends the talk.
#pragma once

#include "core/i18n/UILocalize.h"
#include "presentation/popups/PreingameBoostController.h"

namespace game {

class AmuletTutorial : public Scriptlet {
public:
    Ref<SceneNode> buttonBackgroud; // the light
    Ref<UILocalize> hintLocalize;

    static void start(const Ref<SceneNode>& blueprint, const Ref<PreingameBoostController>& boost,
                      const std::string& localizationKey);
    void close() { destroy(node()); }

    static void describe(Describe<AmuletTutorial>&);
};

}
