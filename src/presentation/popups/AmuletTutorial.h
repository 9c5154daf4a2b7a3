// Introduces one of a popup's boosts: a light on it and a hint. The boost is chosen at once; any touch ends the talk.
#pragma once

#include "core/i18n/UILocalize.h"
#include "presentation/popups/PreingameBoostController.h"

namespace game {

class AmuletTutorial : public Scriptlet {
public:
    Ref<SceneNode> buttonBackgroud; // the light
    Ref<UILocalize> hintLocalize;

    // For a level with which a boost opens: the player gets some of it. Once for each boost.
    static void TryGive(const std::vector<Ref<PreingameBoostController>>& boosts, const LvlModel& level,
                        const Ref<SceneNode>& blueprint);
    // For a lost level: the strongest boost that the player has. Once for each level, and only in the first ones.
    static void TryOffer(const std::vector<Ref<PreingameBoostController>>& boosts, const LvlModel& level,
                         const Ref<SceneNode>& blueprint);

    void OnClick() { destroy(node()); }

    static void describe(Describe<AmuletTutorial>&);

private:
    static void start(const Ref<SceneNode>& blueprint, const Ref<PreingameBoostController>& boost,
                      const std::string& hint);
};

}
