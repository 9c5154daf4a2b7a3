/*
 * Asks the server for the newest version of a file and fetches it when it is newer than the one in
 * the sandbox. The work runs as a steplet: first the small meta answer, then the file, then the
 * write. Failed requests and bad answers are logged and lead to finish as well, so the provider
 * goes on with the file it has.
 */
#include "data/filemanager/WebFileProvider.h"

#include "core/files/FileWriter.h"
#include "core/json/JSON.h"
#include "core/log/DebugConsole.h"
#include "core/steplets/StepletRunner.h"
#include "engine/libs/Web.h"
#include "net/NetworkRequest.h"

namespace game {

void WebFileProvider::onBundleChecked() {
    StepletRunner::immortalInstance()->runSteplet(
        update(std::static_pointer_cast<WebFileProvider>(shared_from_this())));
}

// Takes the shared pointer by value: the copy in the coroutine keeps the provider alive across the
// pauses, and with it the name referred to below.
Steplet WebFileProvider::update(std::shared_ptr<WebFileProvider> self) {
    const std::string& name = self->fileName();
    auto fail = [&](const std::string& reason) {
        DebugConsole::log(Text::format("copy {0} from web : fail ({1})", name, reason), LogType::Warning);
        self->finish();
    };

    std::string metafile = std::filesystem::path(name).replace_extension(".meta").string();
    WebRequest meta = Web::get(self->serverAddress_ + "/" + metafile).send();
    co_yield meta;
    if (meta.status() != 200) co_return fail(meta.errorText());
    JSONNode json;
    try {
        json = JSONNode::parse(meta.text());
    } catch (const JSONError&) {
    }
    if (JSON::isNull(json, "fileVersion") || JSON::isNull(json, "fileUrl"))
        co_return fail("bad json! json:" + meta.text());
    int version = json["fileVersion"].asInt();
    // With version 5 in the sandbox, an offer of 5 or 4 ends the update here, while 6 goes on to
    // the download.
    if (self->isThere() && self->sandboxFileVersion() >= version) co_return self->finish();

    WebRequest file = Web::get(json["fileUrl"].value()).limit(NetworkRequest::longestAnswer).send();
    co_yield file;
    if (file.status() != 200 || file.bytes().empty()) co_return fail(file.errorText());
    FileWriter::write(FileUtils::getSandBoxPathToFile(name), file.text(),
                      {self.get(), [=](std::error_code error) {
                           // Noted only after a successful write; otherwise the next update would
                           // take the old file for the new version and skip it.
                           if (!error) self->setSandboxFileVersion(version);
                           self->finish();
                       }});
}

}
