/*
 * Puts a copy of the blueprint into the boost's popup, moves the light onto the boost, sets the
 * hint's key and switches the boost on. A click destroys the copy.
 */
#include "presentation/popups/AmuletTutorial.h"

#include "ui/popups/Popup.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(AmuletTutorial) {
    d.base<Scriptlet>();
    d.field("buttonBackgroud", &AmuletTutorial::buttonBackgroud);
    d.field("hintLocalize", &AmuletTutorial::hintLocalize);
    d.call("OnClick", &AmuletTutorial::close);
}

void AmuletTutorial::start(const Ref<SceneNode>& blueprint, const Ref<PreingameBoostController>& boost,
                           const std::string& localizationKey) {
    // The boost has to sit below a Popup, and the blueprint has to carry an AmuletTutorial.
    auto tutorial = instantiate(blueprint, boost->node()->inParents<Popup>()->node())->get<AmuletTutorial>();
    tutorial->buttonBackgroud->setPosition(boost->node()->position());
    tutorial->hintLocalize->key = localizationKey;
    boost->setBoostUsage(true);
    AudioManager::instance()->soundController().play("star");
}

}
