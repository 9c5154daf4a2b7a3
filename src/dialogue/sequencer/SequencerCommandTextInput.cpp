/*
 * Announces a text input with TextInputShown and opens its popup, then leaves the command running
 * until the popup is closed or aborted. Without a popup manager it stops at once, so the sequence
 * does not hang.
 */
#include "dialogue/sequencer/SequencerCommandTextInput.h"

#include "core/eventbus/GameEvents.h"
#include "data/parameters/GameParameters.h"
#include "dialogue/Events.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(SequencerCommandTextInput) { d.base<SequencerCommand>(); }

void SequencerCommandTextInput::play(const Value&) {
    auto popups = D::i<IPopupManager>();
    if (!popups) return stop();
    auto parameters = D::i<GameParameters>();
    bool mustBeFilled = parameters && parameters->data().getBool("requireNotEmptyInput");
    std::string variable = getParameter(2);
    // The greatest length is 20 unless the fourth argument gives another.
    PopupArguments arguments{getParameter(1), variable, getParameterAsInt(3, 20), getParameter(4) == "clear",
                             mustBeFilled};
    TextInputShown news;
    // "Harbour|3" gives "Harbour"; without a "|" the whole text is the name.
    news.conversationName = fromEntryInfo.substr(0, fromEntryInfo.find('|'));
    news.variableName = variable;
    notify(news);
    // The arguments are captured by value, so they outlast play().
    popups->openPopup(popupName,
                      {.opened = [arguments](const Ref<Popup>& popup) { popup->objectiveInit(arguments); },
                       .closed = {this, &SequencerCommandTextInput::stop},
                       .aborted = {this, &SequencerCommandTextInput::stop}});
}

}
