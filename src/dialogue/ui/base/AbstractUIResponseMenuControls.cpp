/*
 * Fills the menu before it appears: first the line being answered, then the old buttons are
 * cleared and the new ones set.
 */
#include "dialogue/ui/base/AbstractUIResponseMenuControls.h"

#include "engine/base/Describe.h"

namespace game {

DESCRIBE_ENUM(ResponseButtonAlignment, ToFirst, ToLast);

DESCRIBE(AbstractUIResponseMenuControls) {
    d.field("buttonAlignment", &AbstractUIResponseMenuControls::buttonAlignment);
    d.field("showUnusedButtons", &AbstractUIResponseMenuControls::showUnusedButtons);
}

void AbstractUIResponseMenuControls::showResponses(const std::shared_ptr<Subtitle>& subtitle,
                                                   const Responses& responses, const Ref<SceneNode>& target) {
    if (responses.empty()) return hide();
    subtitleReminder().showSubtitle(subtitle);
    clearResponseButtons();
    // Without a line, or without an entry for it, the buttons are set as for an ordinary view.
    setResponseButtons(responses, target,
                       subtitle && subtitle->dialogueEntry && subtitle->dialogueEntry->customView);
    show();
}

}
