/*
 * Sends one request and blocks the calling thread until it is done or patience runs out. The
 * result is the parsed JSON, or an empty Value with the reason in the log; only missing settings
 * are passed over silently.
 */
#include "tools/spare/NotRunTimeServerStorageDriver.h"

#include "core/log/DebugConsole.h"
#include "engine/libs/Web.h"
#include "tools/editor/server/BaseServerApi.h"

#include <thread>

namespace game::editor {

Value NotRunTimeServerStorageDriver::ask(const std::string& path) const {
    if (!serverApiSettings_) return {};
    auto fail = [](const std::string& why) {
        DebugConsole::log("Чет пошло не так, попробуй VPN подрубить что ли", LogType::Error);
        DebugConsole::log(why, LogType::Error);
        return Value();
    };
    std::string address = serverApiSettings_->url + BaseServerApi::urlPath + path;
    // Checked before login and password are joined on, so a refused address never gets them.
    if (!BaseServerApi::isSafe(address)) return fail("there is no safe way to " + serverApiSettings_->name);

    // Both are escaped so that an "&" inside them can't split the query. The path must already
    // hold a "?".
    WebRequest request = Web::get(address + "&login=" + Web::escape(serverApiSettings_->login) +
                                  "&password=" + Web::escape(serverApiSettings_->password));
    request.limit(NetworkRequest::longestAnswer).send();
    // The machine's time: that of the engine stands still meanwhile.
    auto end = std::chrono::steady_clock::now() + std::chrono::duration<double>(patience_);
    while (!request.done()) {
        if (std::chrono::steady_clock::now() > end) {
            request.abort();
            return fail("the editor's server says nothing");
        }
        // Keeps the loop from spinning: with the default 10 seconds it makes at most about 2000
        // rounds.
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
    }
    // A connection error counts as status 0, whatever status the request reports.
    NetworkResponse response{request.isConnectionError() ? 0 : request.status(), request.text(),
                             request.errorText()};
    auto error = ServerResponce::errorOf(response);
    return error ? fail(error->msg()) : Value(JSONNode::parse(response.answer));
}

}
