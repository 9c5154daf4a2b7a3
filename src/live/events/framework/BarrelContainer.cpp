/*
 * Fills in a popup's decoration: it switches the node on, sets the title, ties the buttons to the
 * actions it is given, and tells the caller whether to hide its own content.
 */
#include "live/events/framework/BarrelContainer.h"

#include "core/i18n/Localization.h"
#include "engine/base/Text.h"

namespace game {

DESCRIBE(BarrelContainer) {
    d.base<Scriptlet>();
    d.field("lvlTitleLabel", &BarrelContainer::lvlTitleLabel);
    d.field("playButton", &BarrelContainer::playButton);
    d.field("closeButton", &BarrelContainer::closeButton);
    d.field("hideDefaultBarrelContainer", &BarrelContainer::hideDefaultBarrelContainer);
    d.field("LevelTitleLocalizationKey", &BarrelContainer::levelTitleLocalizationKey);
}

bool BarrelContainer::setup(const std::string& lvlTitle, const Action<>& onPlay, const Action<>& onClose) {
    node()->setActive(true);
    if (lvlTitleLabel)
        lvlTitleLabel->text = Text::format(Localization::get(levelTitleLocalizationKey), lvlTitle);
    if (playButton) playButton->onClick.add(onPlay);
    if (closeButton) closeButton->onClick.add(onClose);
    // Called last, so that a derived class finds the title and buttons ready.
    afterSetup();
    return hideDefaultBarrelContainer;
}

}
