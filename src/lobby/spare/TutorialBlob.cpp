/*
 * Fills a bubble with a text and reports its end from a tap or a timer. Each init replaces the
 * callback, text, tap listener and timer of the one before, so a bubble can serve several steps in
 * turn. init doesn't touch blobContainer: setActive shows and hides it.
 */
#include "lobby/spare/TutorialBlob.h"

namespace game {

DESCRIBE(TutorialBlob) {
    d.base<Scriptlet>();
    d.field("localize", &TutorialBlob::localize);
    d.field("blobContainer", &TutorialBlob::blobContainer);
    d.field("tapToContinue", &TutorialBlob::tapToContinue);
    d.field("additionalDark", &TutorialBlob::additionalDark);
    d.field("closeButton", &TutorialBlob::closeButton);
}

void TutorialBlob::init(const std::string& localizationKey, bool showAdditionalDark, Action<> callback,
                        bool useBlobClick, float autoCloseDelay) {
    callback_ = std::move(callback);
    if (additionalDark) additionalDark->setActive(showAdditionalDark);
    localize->setEnabled(false);
    localize->key = localizationKey;
    localize->setEnabled(true);
    if (tapToContinue) tapToContinue->setActive(useBlobClick);
    if (closeButton) {
        // Removed first, so a second init with useBlobClick doesn't add the listener twice.
        closeButton->onClick.remove({this, &TutorialBlob::onCloseButton});
        closeButton->interactable = useBlobClick;
        if (useBlobClick) closeButton->onClick.add({this, &TutorialBlob::onCloseButton});
    }
    // A timer left from an earlier init would end this text too early.
    stopSteplet(closing_);
    if (autoCloseDelay > 0) closing_ = startSteplet(closeLater(autoCloseDelay));
}

Steplet TutorialBlob::closeLater(float delay) {
    co_yield Seconds{delay};
    onCloseButton();
}

void TutorialBlob::setActive(bool isActive) {
    if (blobContainer) blobContainer->setActive(isActive);
}

// callback_ is emptied before the call, so it can't run twice, and a new one set by an init inside
// it is kept.
void TutorialBlob::onCloseButton() { std::exchange(callback_, {})(); }

}
