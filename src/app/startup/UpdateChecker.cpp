/*
 * Finds out whether the server names a newer version than the installed one, and keeps such an
 * answer in the prefs so that the next start knows of it without asking. check() fetches it in the
 * background and shows a toast; askForUpdate() holds the player at a question while it keeps
 * asking the server. Both store answers through keepAnswer(), and isUpdateRequired() judges from
 * what is stored.
 */
#include "app/startup/UpdateChecker.h"

#include "core/i18n/Localization.h"
#include "core/json/JSON.h"
#include "core/log/DebugConsole.h"
#include "core/ports/Toast.h"
#include "core/registry/ComponentProvider.h"
#include "core/settings/CustomBuildSettings.h"
#include "core/util/StringTools.h"
#include "core/util/VersionNumbers.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "engine/device/Prefs.h"
#include "engine/libs/Web.h"
#include "engine/scene/Time.h"
#include "ui/popups/QuestionPopupInvoker.h"

namespace game {

DESCRIBE(UpdateChecker) { d.base<Scriptlet>().implements<IStartService>(); }

namespace {

constexpr const char* newestVersion = "newestVersion"; // the server's last answer, as it came

bool isNewer(const std::string& text) {
    try {
        JSONNode answer = JSONNode::parse(text);
        auto newest = versionNumbers(answer["version"].value());
        // If no version can be read on either side, the result is false, so an odd answer never
        // forces an update.
        auto installed = versionNumbers(StringTools::tryExtractVersion(Device::appVersion()).value_or(""));
        if (!newest)
            DebugConsole::log("UpdateChecker", "no version in " + text.substr(0, 200), LogType::Warning);
        return newest && installed && *installed < *newest;
    } catch (const JSONError& error) {
        DebugConsole::log("UpdateChecker", std::string("Failed to parse answer: ") + error.what(),
                          LogType::Warning);
        return false;
    }
}

WebRequest askServer() {
    return Web::get(CustomBuildSettings::instance()->assetServerUrl() + "/android_version.json").send();
}

void keepAnswer(const WebRequest& request) {
    // A failed request or an answer with an error leaves the stored one untouched; only a proper
    // answer may replace or clear it.
    if (request.status() != 200 || !JSON::isNull(JSON::objectOf(request.text()), "error")) return;
    Prefs::setText(newestVersion, isNewer(request.text()) ? request.text() : "");
    Prefs::save();
}

std::string messageOf(const std::string& text) {
    // Without a message in the player's language the general text key is used.
    std::string message = JSONNode::parse(text)["message"][Localization::language()].value();
    return message.empty() ? "update_required" : message;
}

}

bool UpdateChecker::isUpdateRequired() {
    std::string answer = Prefs::getText(newestVersion);
    // The stored answer is compared with the installed version again, so it stops counting once
    // the player has updated. Offline, or without a store address, no update is demanded.
    return !answer.empty() && !CustomBuildSettings::instance()->storeUrl.empty() && Device::online() &&
           isNewer(answer);
}

Steplet UpdateChecker::askForUpdate() {
    std::vector<std::string> texts{messageOf(Prefs::getText(newestVersion)), "update_game"};
    auto asker = D::i<QuestionPopupInvoker>();
    auto question = asker->localizedAsk(texts);
    auto popups = D::i<IPopupManager>();
    std::optional<WebRequest> request;
    // The first request goes out at once; each further one waits retryInterval after the previous
    // one is done, so there is one at a time.
    for (double next = Time::real(); question.steplet().isRunning(); co_yield nullptr) {
        if (!request && Time::real() >= next) request = askServer();
        if (request && request->done()) {
            keepAnswer(*request);
            request.reset();
            next = Time::real() + retryInterval;
        }
        // The requirement can vanish while the question is open, by a new answer or a lost
        // connection. Closing the popup is meant to end the question and with it this loop; the
        // name check keeps other popups open.
        if (!isUpdateRequired() && popups->isPopupActive(asker->popupName))
            popups->closePopup(popups->activePopup());
    }
    // Checked once more, since the question may have been closed because the update is no longer
    // needed. While it still is, the loop in RuxaSimpleLoaderView::leave() asks again after the
    // store was opened.
    if (isUpdateRequired()) openStore();
}

void UpdateChecker::openStore() { Device::openAddress(CustomBuildSettings::instance()->storeUrl); }

void UpdateChecker::startChecking() {
    auto settings = CustomBuildSettings::instance();
    if (settings->storeUrl.empty() || settings->assetServerUrl().empty()) return;
    if (state_ == CheckerState::Idle) return void(startSteplet(check()));
    DebugConsole::log("UpdateChecker", "Cant start update checking, checker is not in idle state",
                      LogType::Error);
}

void UpdateChecker::abortChecking() {
    // Only marks the wish; check() sees it when it next runs, aborts the request and returns to
    // Idle. Until then startChecking() logs an error and starts nothing.
    if (state_ == CheckerState::GettingInfo) state_ = CheckerState::ToBeAborted;
}

Steplet UpdateChecker::check() {
    state_ = CheckerState::GettingInfo;
    WebRequest request = askServer();
    while (!request.done() && state_ == CheckerState::GettingInfo) co_yield nullptr;
    // Read before the state is reset, or the abort would be forgotten.
    bool isAborted = state_ == CheckerState::ToBeAborted;
    state_ = CheckerState::Idle;
    if (isAborted) {
        request.abort();
    } else if (request.status() == 200) {
        keepAnswer(request);
        if (isUpdateRequired())
            Toast::log(Localization::get(messageOf(request.text())), Toast::LogLevel::Warning, 4);
    }
}

}
