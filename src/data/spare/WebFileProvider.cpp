/*
 * Asks the server for a description of the file once the bundled one has been dealt with, and
 * downloads the text if it is newer. Control passes from onBundleChecked to onMetafile to
 * onDownloaded, each called with the answer to the step before. The paths end in finish(),
 * failures too, so trouble with the server leaves the file as it was.
 */
#include "data/spare/WebFileProvider.h"

#include "core/files/FileWriter.h"
#include "core/json/JSON.h"
#include "core/log/DebugConsole.h"

namespace game {

void WebFileProvider::onBundleChecked() {
    server_->downloadMetafile(fileName(),
                              {{this, &WebFileProvider::onMetafile},
                               {this, [this](const ServerApiError& error) { fail(error.toString()); }}});
}

void WebFileProvider::onMetafile(const JSONNode& json) {
    if (JSON::isNull(json, "fileVersion") || JSON::isNull(json, "fileUrl"))
        return fail("bad json! json:" + json.toString());
    int version = json["fileVersion"].asInt();
    // With version 5 in the sandbox, a server that tells 5 ends it here, while 6 starts a
    // download.
    if (isThere() && sandboxFileVersion() >= version) return finish();
    server_->downloadFile(json["fileUrl"].value(),
                          {this, [this, version](const std::string& text) { onDownloaded(text, version); }},
                          {this, [this](const ServerApiError& error) { fail(error.toString()); }});
}

void WebFileProvider::onDownloaded(const std::string& text, int version) {
    FileWriter::write(FileUtils::getSandBoxPathToFile(fileName()), text,
                      {this, [this, version](std::error_code error) {
                           // Only after a successful write: a version recorded for a text that
                           // wasn't stored would keep the next run from fetching it again.
                           if (!error) setSandboxFileVersion(version);
                           finish();
                       }});
}

void WebFileProvider::fail(const std::string& reason) {
    DebugConsole::log(Text::format("copy {0} from web : fail ({1})", fileName(), reason), LogType::Warning);
    finish();
}

}
