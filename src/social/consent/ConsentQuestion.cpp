/*
 * Fetches the words for the consent card and then keeps the card open until consent is no longer
 * due. Both steps wait by yielding, and areWordsAwaited_ ties them together: ask() doesn't go on
 * until fetchWords() has run to its end. If no words came, the card is given an empty text.
 */
#include "social/consent/ConsentQuestion.h"

#include "core/log/DebugConsole.h"
#include "core/ports/IPlayerConsent.h"
#include "core/registry/ComponentProvider.h"
#include "core/settings/CustomBuildSettings.h"
#include "engine/libs/Web.h"
#include "engine/scene/Time.h"
#include "social/consent/GDPRStartPopup.h"
#include "social/consent/TermsOfUse.h"
#include "ui/popups/IPopupManager.h"

namespace game {

bool ConsentQuestion::isOpen() const {
    auto consent = D::i<IPlayerConsent>();
    return consent && consent->isDue();
}

// The steplet holds the question by a shared pointer, so it stays alive while the server is
// awaited.
Steplet ConsentQuestion::fetchWords(std::shared_ptr<ConsentQuestion> question, double patience) {
    while (!D::i<IPlayerConsent>()) co_yield nullptr;
    std::string server = CustomBuildSettings::instance()->assetServerUrl();
    if (question->isOpen() && !server.empty()) {
        WebRequest request = Web::get(server + "/" + TermsOfUse::jsonName).send();
        // The time runs from the sending, not from the wait for IPlayerConsent. With a patience of
        // 3, a request sent at 10.0 is aborted at about 13.0.
        for (double end = Time::real() + patience; !request.done() && Time::real() < end;) co_yield nullptr;
        if (!request.done())
            request.abort();
        else if (request.status() == 200)
            question->words_ = request.text();
    }
    // Reached with words, without them or with no request made, so that a silent server can't hold
    // up the card for good.
    question->areWordsAwaited_ = false;
}

// A change of the scene takes popups along, so it is opened again where that comes in between.
Steplet ConsentQuestion::ask() {
    while (areWordsAwaited_) co_yield nullptr;
    auto popups = D::i<IPopupManager>();
    while (isOpen() && popups) {
        if (!popups->isPopupOpened(popup_))
            popups->openPopup(popup_, {.opened = [words = words_](const Ref<Popup>& popup) {
                                  if (auto card = popup.as<GDPRStartPopup>()) card->init(words);
                              }});
        co_yield nullptr;
    }
    while (popups && popups->isPopupOpenedOrOpening()) co_yield nullptr;
}

}
