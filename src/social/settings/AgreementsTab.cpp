/*
 * Opens the two documents and the deletion popup, and fetches the address of the player's data
 * copy from the game server. The fetch is a steplet that locks the screen, sends the request and
 * waits frame by frame until an answer comes or the patience is over. Its result goes through
 * openCopy, which decides whether the address may be opened; if not, the player gets a message.
 */
#include "social/settings/AgreementsTab.h"

#include "core/log/DebugConsole.h"
#include "core/ports/IServerApiManager.h"
#include "core/registry/ComponentProvider.h"
#include "core/settings/CustomBuildSettings.h"
#include "engine/base/Awaited.h"
#include "engine/device/Device.h"
#include "engine/scene/Time.h"
#include "net/UserInteractionServerApi.h"
#include "social/consent/Deletion.h"
#include "social/consent/DocumentPopup.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(AgreementsTab) {
    d.base<PopupTabContent>();
    d.field("serverLines", &AgreementsTab::serverLines);
    d.call("TermsOfUseClick", &AgreementsTab::termsOfUseClick);
    d.call("PrivacyPolicy", &AgreementsTab::privacyPolicy);
    d.call("UnloadMyData", &AgreementsTab::unloadMyData);
    d.call("DeleteMyData", &AgreementsTab::deleteMyData);
}

namespace {

std::shared_ptr<UserInteractionServerApi> server() { return serverApi<UserInteractionServerApi>(); }

}

void AgreementsTab::onShowed() {
    // Asked anew each time the page is shown, so the lines follow whether there is a server api at
    // that moment.
    for (auto& line : serverLines) line->setActive(bool(server()));
}

void AgreementsTab::termsOfUseClick() { DocumentPopup::open(DocumentPopup::terms); }
void AgreementsTab::privacyPolicy() { DocumentPopup::open(DocumentPopup::privacy); }
void AgreementsTab::deleteMyData() { D::i<IPopupManager>()->openPopup(deleteDataPopup); }

void AgreementsTab::unloadMyData() {
    // A second tap while a fetch is running does nothing, so there is one request and one screen
    // lock at a time.
    if (!fetching_.isRunning()) fetching_ = startSteplet(fetchCopy());
}

Steplet AgreementsTab::fetchCopy() {
    Lock screen = D::i<IUILocker>()->lockGui(false);
    Awaited<std::string> address; // empty: it can't be had
    ServerApiCallbacks callbacks;
    // The callbacks hold address by value, so they don't depend on the steplet's frame if the
    // answer comes after the wait has ended.
    callbacks.success = [address](const JSONNode& answer) { address(answer["url"].value()); };
    callbacks.fail = [address](const ServerApiError& error) {
        DebugConsole::log("no copy of the player's data: " + error.description, LogType::Warning);
        address("");
    };
    server()->getUserGDPRInfoFromServer(callbacks, patience);
    // The loop has its own deadline besides the one given to the request, so the screen gets free
    // even if neither callback is ever called.
    double end = Time::real() + patience;
    while (!address.hasCome() && Time::real() < end) co_yield nullptr;
    // The screen is released before the browser or the message opens, so that neither comes up
    // under the lock.
    screen.release();
    // A failure, a timeout and an address that openCopy refuses all end here with the same
    // message.
    if (!openCopy(address.valueOr(""))) Deletion::sayNoInternet();
}

// Only the game server has one: whatever else it may name isn't opened.
bool AgreementsTab::openCopy(const std::string& url) {
    const std::string& host = CustomBuildSettings::instance()->serverUrl();
    bool isPath = url.starts_with("/");
    // The slash after the host is part of the check: if the host is H, then H/copy passes, but a
    // longer host name that merely begins with H doesn't. A bare path such as /copy passes too and
    // is opened as H/copy.
    if (!isPath && !url.starts_with(host + "/")) return false;
    Device::openAddress(isPath ? host + url : url);
    return true;
}

}
