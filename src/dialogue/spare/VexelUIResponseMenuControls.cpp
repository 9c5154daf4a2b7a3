/*
 * Makes a button for each answer from a template and removes them again. buttons holds the fixed
 * ones first and the made ones last, while instantiated_ holds only the made ones. The removal
 * relies on this order, and it runs before new buttons are made. Listeners of onContentChanged
 * hear of both changes.
 */
#include "dialogue/spare/VexelUIResponseMenuControls.h"

#include "engine/base/Describe.h"
#include "engine/ui/Ui.h"

namespace game {

DESCRIBE(VexelUIResponseMenuControls::Frame) { describePanel(d); }

DESCRIBE(VexelUIResponseMenuControls) {
    d.base<ResponseMenuControls>();
    d.field("frame", &VexelUIResponseMenuControls::frame);
    d.field("buttonTemplate", &VexelUIResponseMenuControls::buttonTemplate);
    d.field("buttonTemplateHolder", &VexelUIResponseMenuControls::buttonTemplateHolder);
}

void VexelUIResponseMenuControls::setActive(bool value) {
    ResponseMenuControls::setActive(value);
    // The template is there to be copied, so it is off even while the menu is shown.
    if (buttonTemplate) buttonTemplate->node()->setActive(false);
    value ? frame.showPanel() : frame.hidePanel();
}

void VexelUIResponseMenuControls::clearResponseButtons() {
    // Goes first, so that the base class deals only with the fixed buttons.
    destroyInstantiatedButtons();
    ResponseMenuControls::clearResponseButtons();
}

void VexelUIResponseMenuControls::setResponseButtons(const Responses& responses, const Ref<SceneNode>& target,
                                                     bool) {
    destroyInstantiatedButtons();
    if (buttonTemplate && buttonTemplateHolder) {
        for (size_t i = 0; i < responses.size(); ++i)
            instantiated_.push_back(
                instantiate(buttonTemplate->node(), buttonTemplateHolder)->get<ResponseButton>());
        // The made ones must stay at the end: 2 fixed buttons and 3 answers give 5, the last 3 of
        // them made.
        buttons.insert(buttons.end(), instantiated_.begin(), instantiated_.end());
    }
    ResponseMenuControls::setResponseButtons(responses, target, false);
    // The second time in this call: the removal above has already raised it once for the shorter
    // list.
    onContentChanged.raise();
}

void VexelUIResponseMenuControls::destroyInstantiatedButtons() {
    // Cuts off the tail: of 5 buttons with 3 made, the 2 fixed ones stay. Anything added behind
    // the made ones would be cut in their place.
    buttons.resize(buttons.size() - instantiated_.size());
    for (auto& button : instantiated_) destroy(button->node());
    instantiated_.clear();
    onContentChanged.raise();
}

void VexelUIResponseMenuControls::autoFocus() {
    // Answers that can't be clicked are passed over; if none can, the selection stays as it is.
    auto first = std::ranges::find_if(buttons, [](auto& button) { return button->clickable(); });
    if (first != buttons.end()) Ui::select((*first)->node());
}

}
