/*
 * Decides whether a line is shown or the group emptied, and keeps currentSubtitle in step with
 * that.
 */
#include "dialogue/ui/base/AbstractUISubtitleControls.h"

#include "engine/base/Describe.h"

namespace game {

DESCRIBE(AbstractUISubtitleControls) {
    d.field("dontHideContinueButton", &AbstractUISubtitleControls::dontHideContinueButton);
}

void AbstractUISubtitleControls::showSubtitle(const std::shared_ptr<Subtitle>& subtitle) {
    bool isForPlayer = subtitle && subtitle->listenerInfo && subtitle->listenerInfo->isPlayer();
    if (!subtitle || (!subtitle->hasText() && !isForPlayer)) {
        currentSubtitle = nullptr;
        clearSubtitle();
        hide();
        return;
    }
    currentSubtitle = subtitle;
    setSubtitle(subtitle);
    show();
    // Raised last, so listeners find the line set and shown. A line that led to hiding raises
    // nothing.
    showSubtitleEvent.raise(subtitle);
}

}
