/*
 * Asks the game server about a file's newest version, and fetches files from full addresses in a
 * routine that ends in either success or fail.
 */
#include "net/CommonUpdateFileApi.h"

#include "core/log/DebugConsole.h"
#include "core/steplets/StepletRunner.h"
#include "engine/libs/Web.h"

#include <filesystem>

namespace game {

void CommonUpdateFileApi::downloadMetafile(const std::string& fileName, ServerApiCallbacks callbacks) {
    // For "data/levels.json" the server is asked for "/levels.meta".
    std::string name = std::filesystem::path(fileName).stem().string();
    sendNetworkRequest("/" + Web::escape(name) + ".meta", RequestType::GET, {}, std::move(callbacks));
}

void CommonUpdateFileApi::downloadFile(const std::string& fileUrl, Action<std::string> success,
                                       Action<ServerApiError> fail) {
    StepletRunner::immortalInstance()->runSteplet(download(fileUrl, std::move(success), std::move(fail)));
}

// The arguments are taken by value because the routine goes on after downloadFile has returned,
// when the caller's string may be gone.
Steplet CommonUpdateFileApi::download(std::string fileUrl, Action<std::string> success,
                                      Action<ServerApiError> fail) {
    WebRequest request = Web::get(fileUrl).limit(NetworkRequest::longestAnswer).send();
    co_yield request;
    std::string error = request.errorText();
    // A file without bytes counts as a failure though the request itself reports no error.
    if (error.empty() && !request.bytes().empty()) {
        success(request.text());
        co_return;
    }
    DebugConsole::log(error.empty() ? "empty file! file url:" + fileUrl : error, LogType::Warning);
    fail({error, ""});
}

}
