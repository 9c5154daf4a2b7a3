/*
 * Two scriptlets pass the text of a described field to the popup manager unchanged: one each time
 * "onBtn" is called, the other once, when it starts.
 */
#include "tools/spare/PopupTestSpawner.h"

#include "core/registry/ComponentProvider.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(PopupTestSpawner) {
    d.base<Scriptlet>();
    d.field("popupName", &PopupTestSpawner::popupName);
    d.call("onBtn", &PopupTestSpawner::onBtn);
}
DESCRIBE(TestPopupCall) {
    d.base<Scriptlet>();
    d.field("popupResourcePath", &TestPopupCall::popupResourcePath);
}

void PopupTestSpawner::onBtn() { D::i<IPopupManager>()->openPopup(popupName); }
void TestPopupCall::onStart() { D::i<IPopupManager>()->openPopup(popupResourcePath); }

}
